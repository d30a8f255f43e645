// The player's formations on this device: one file a player, beside the device's own settings. The formations that
// count are the server's (LayoutModel.h); here are copies for the screens, how often each has won, and which one he
// plays with.
//
//     auto& store = UserSettingInfo::getInstance();
//     store.readUserDefaultInfo();                     // once it is known who plays
//     store.m_nSelectLayout = 2;
//     store.writeUserDefaultInfo();
//
// Only the selection is read back. A file that names a number of formations comes from an old version, which kept
// them nowhere else: `oldLayouts` has them, and they stay in the file, until the server has them too, or newer ones.
#pragma once

#include <string>
#include <vector>

#include "engine/base/Value.h"
#include "game/board/model/Layout.h"
#include "game/shared/CXSingleton.h"

namespace game {

struct chessLayout {
    std::string name{};
    std::string time{};  // "2015-07-10"
    std::string scene{};
    std::int32_t result = 0;  // of the last game with it; -1: he left
    std::int32_t winTimes = 0;
    double origin = 0;
    Layout cells{};
};

class UserSettingInfo : public CXSingleton<UserSettingInfo> {
public:
    UserSettingInfo() { readUserDefaultInfo(); }
    static UserSettingInfo& getInstance() { return GetInstance(); }
    static void purgeSharedUserDefault() { Release(); }
    static std::string getSettingsFile();  // of the player who is logged in

    void readUserDefaultInfo();  // without a file: the three formations that everybody begins with
    void writeUserDefaultInfo();

    // The one he plays with; none, or no name, where there is no such formation.
    const Layout* getSelectedLayout() const;
    std::string getSelectedLayoutName() const;

    int getLayoutWinTimes(int index) const;
    void IncreaseLayoutWinTimes(int index);  // and store it
    void ResetLayoutWinTimes(int index);

    void clearAllLayourInfo();
    void setChessBoardRecentInfo(std::vector<chessLayout> layouts) {
        m_recentLayoutInfo = std::move(layouts);
    }

    const std::vector<chessLayout>& oldLayouts() const { return oldLayouts_; }
    void forgetOldLayout(int slot);
    static bool isUsual(const Layout& cells);  // one of those that everybody begins with

    std::vector<chessLayout> m_layoutInfo;
    std::vector<chessLayout> m_recentLayoutInfo;  // the first is the latest
    std::int32_t m_nSelectLayout = 0;
    std::int32_t m_nLayoutNumber = 0;

private:
    void resetAllUserDefaultInfo();
    const chessLayout* find(int index) const;
    void setWinTimes(int index, std::int32_t (*change)(std::int32_t times));

    std::vector<chessLayout> oldLayouts_;
};

}  // namespace game

// The player's formations, as the server keeps them in numbered slots. Some slots have to be unlocked.
//
//     auto& layouts = LayoutModel::GetInstance();
//     layouts.ReqLayoutInfo();
//     layouts.ReqUpdateLayout(2, "稳扎稳打", cells);
//
// Each answer is told as "NOTIFY_ON_LAYOUT_FUNCTION"; `GetResLayoutData` has it. What is saved becomes one of the
// player's formations once the server has agreed. Layout.h in the board's model tells how the cells are counted.
#pragma once

#include <deque>
#include <optional>
#include <string>
#include <vector>

#include "game/board/model/Layout.h"
#include "game/config/ConfigTable.h"
#include "game/models/NetModel.h"
#include "messages/community/LogicSvc_LayoutOperation.h"

namespace game {

// A slot that isn't everybody's from the beginning.
struct TUnlockChessboardLayoutCfg {
    static constexpr const char* kFile = "UnlockChessboardLayoutCfg.bytes";
    std::int32_t slot = 0;
    std::string text{};
    std::int32_t level = 0;
    std::int32_t currency = 0;
    std::int32_t price = 0;
    std::int32_t key() const { return slot; }
    void read(ReadBuffer& in) { in.value(slot).text(text, 128).value(level).value(currency).value(price); }
};
using UnlockChessboardLayoutCfgLoader = CfgLoader<TUnlockChessboardLayoutCfg>;

struct ServerLayout {
    std::string name{};
    Layout cells{};
    bool unlocked = false;
    bool operator==(const ServerLayout&) const = default;
};

class LayoutModel : public NetModel<LayoutModel> {
public:
    enum Function { Fetch = 1, Unlock = 2, Save = 3 };
    using Reply = LogicSvc_LayoutOperation::CRspChessboardLayout;

    void Init() override;
    void forgetPlayer() override;

    void ReqLayoutInfo();
    void ReqUnlockLayout(int slot);
    void ReqUpdateLayout(int slot, std::string_view name, const Layout& cells);    // and fetch them all again
    const Reply* GetResLayoutData() const { return reply_ ? &*reply_ : nullptr; }  // the latest answer

    const std::vector<ServerLayout>& GetLayouts() const { return layouts_; }  // as the server has them
    int GetLayoutNum() const { return int(layouts_.size()); }
    const TUnlockChessboardLayoutCfg* GetLayoutCfg(int slot) const {
        return configTable<UnlockChessboardLayoutCfgLoader>().find(slot);
    }
    bool CheckUnlockLayout(int level) const;  // whether reaching this level opens a new slot

    // Formations that an old version kept on this device go to the server, one after the other. False: there are none.
    bool UpdateOldLayoutDataToServer();

    // Whether this is what was last sent to be saved, and not refused.
    bool IsRecent(int slot, const Layout& cells) const {
        return slot == recent_.slot && cells == recent_.cells;
    }
    bool savedFromEditor = false;  // the formation editor still owes the player a word

private:
    friend NetModel;
    static std::span<const Route> routes();
    void OnResLayoutFunction(const Reply& reply);
    void OnNoAnswerToUnlock(const Unanswered& question);
    void TellOfSlot(bool unlocked);
    void take(const LogicSvc_LayoutOperation::CRspFetchLayout& reply);
    void takeSaved(bool agreed);
    void moveNextOldLayout();

    struct Saved {
        int slot = -1;
        std::string name{};
        Layout cells{};
    };
    std::vector<ServerLayout> layouts_;
    std::deque<Saved> saving_;  // sent, and not answered yet
    Saved recent_;
    std::optional<Reply> reply_;
    std::optional<std::size_t> moving_;  // the old formation that is on its way
};

}  // namespace game

// The player's formations, as the server keeps them in numbered slots. Some slots have to be unlocked.
//
//     auto& layouts = LayoutModel::GetInstance();
//     layouts.ReqLayoutInfo();
//     layouts.ReqUpdateLayout(2, "稳扎稳打", cells);
//
// Each answer is told as "NOTIFY_ON_LAYOUT_FUNCTION"; `GetResLayoutData` has it. What is being saved counts as his at once,
// wherever he plays with it. Where no answer comes, the list is asked for, and what is missing there is sent again; who has
// saved it in the editor is told instead. Layout.h in the board's model tells how the cells are counted.
#pragma once

#include <map>
#include <optional>
#include <string>
#include <vector>

#include "game/board/model/Layout.h"
#include "game/config/ConfigTable.h"
#include "game/models/NetModel.h"
#include "game/shell/screens/EmptyList.h"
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

struct TCMD_LAYOUT_FUNCTION;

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

    void forgetPlayer() override;

    void ReqLayoutInfo();
    void ReqUnlockLayout(int slot);
    void ReqUpdateLayout(int slot, std::string_view name,
                         const Layout& cells);  // he is told what becomes of it
    // He has rearranged his pieces on the board, and reads only if that can't be kept.
    void KeepLayout(int slot, const Layout& cells);
    const Reply* GetResLayoutData() const { return reply_ ? &*reply_ : nullptr; }  // the latest answer

    const std::vector<ServerLayout>& GetLayouts() const { return layouts_; }  // as the server has them
    std::vector<ServerLayout> GetWantedLayouts() const;                       // and what is on its way there
    ListNews GetListNews() const;
    int GetLayoutNum() const { return int(layouts_.size()); }
    bool Has(int slot) const { return slot >= 0 && slot < GetLayoutNum(); }
    const TUnlockChessboardLayoutCfg* GetLayoutCfg(int slot) const {
        return configTable<UnlockChessboardLayoutCfgLoader>().find(slot);
    }
    bool CheckUnlockLayout(int level) const;  // whether reaching this level opens a new slot

private:
    friend NetModel;
    static std::span<const Route> routes();
    void OnResLayoutFunction(const Reply& reply, const Answer& answer);
    void OnNoLayoutFunction(const Unanswered& question);
    void TellOfSlot(bool unlocked);
    void take(const LogicSvc_LayoutOperation::CRspFetchLayout& reply);
    void takeSaved(const TCMD_LAYOUT_FUNCTION& saved, bool agreed);

    // What he wants to have in a slot.
    struct Wish {
        enum { Editor, Board, OldVersion } from;
        ServerLayout layout;
        int attempts = 0;
    };
    void save(int slot, Wish wish);
    void send(int slot);
    void UpdateOldLayoutDataToServer();
    void sendMissing();
    void giveUp(int slot);
    bool isSaving(std::optional<int> slot = {}) const;
    bool isWanted(const TCMD_LAYOUT_FUNCTION& saved) const;

    std::vector<ServerLayout> layouts_;
    std::map<int, Wish> wishes_;  // by slot, until the server has agreed or refused
    std::optional<Reply> reply_;
};

}  // namespace game

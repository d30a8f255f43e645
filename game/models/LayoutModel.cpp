#include "game/models/LayoutModel.h"

#include <algorithm>

#include "game/bridge/community/CommunityCommands.h"
#include "game/models/items/ItemModel.h"
#include "game/notices/Formations.h"
#include "game/settings/player/UserSettingInfo.h"
#include "game/shell/screens/MessageBoxUILayer.h"
#include "game/shell/screens/ways/Formations.h"
#include "game/text/StringParser.h"
#include "hall/platform/text/Utf8.h"

namespace game {
namespace {

ServerLayout layoutOf(const LogicSvc_LayoutOperation::ChessBoardLayout& stored) {
    ServerLayout layout{.name = std::string(stored.text_szName()), .unlocked = stored.chIsUnlock != 0};
    std::ranges::transform(stored.szLayout, layout.cells.begin(), [](std::int8_t piece) {
        return piece >= CHESS_FLAG && piece <= CHESS_ENGINEER ? CHESS_TYPE(piece) : CHESS_EMPTY;
    });
    return layout;
}

}  // namespace

std::span<const LayoutModel::Route> LayoutModel::routes() {
    static constexpr Route kRoutes[] = {route<SC_TAMBOHALL_LAYOUT_FUNCTION, &LayoutModel::OnResLayoutFunction,
                                              &LayoutModel::OnNoAnswerToUnlock>};
    return kRoutes;
}

void LayoutModel::Init() {
    NetModel::Init();
    recent_ = {};
    savedFromEditor = false;
}

void LayoutModel::forgetPlayer() {
    layouts_.clear();
    reply_.reset();
    moving_.reset();
    saving_.clear();
    recent_ = {};
    savedFromEditor = false;
}

// --- questions

void LayoutModel::ReqLayoutInfo() {
    request(CS_TAMBOHALL_LAYOUT_FUNCTION, {.iCmdID = Fetch});
}

void LayoutModel::ReqUnlockLayout(int slot) {
    request(CS_TAMBOHALL_LAYOUT_FUNCTION, {.iCmdID = Unlock, .iIndex = slot});
}

void LayoutModel::ReqUpdateLayout(int slot, std::string_view name, const Layout& cells) {
    TCMD_LAYOUT_FUNCTION command{.iCmdID = Save, .iIndex = slot};
    ZKGPlatform::CutUtf8(name, command.szName.size() - 1).copy(command.szName.data(), command.szName.size());
    std::ranges::copy(cells, command.szLayout.begin());
    saving_.push_back(recent_ = {slot, command.szName.data(), cells});
    request(CS_TAMBOHALL_LAYOUT_FUNCTION, command);
}

// --- answers

void LayoutModel::OnResLayoutFunction(const Reply& reply) {
    reply_ = reply;
    if (reply.iRet == 0 && reply.nCmdID == Fetch) take(reply.stRspData.stRspFetch);
    if (reply.nCmdID == Save) {
        takeSaved(reply.iRet == 0);
        if (moving_)
            moveNextOldLayout();
        else if (reply.iRet == 0)
            ReqLayoutInfo();
    }
    if (reply.nCmdID == Unlock) TellOfSlot(reply.iRet == 0);
    engine::notices().post(NOTIFY_ON_LAYOUT_FUNCTION);
}

void LayoutModel::TellOfSlot(bool unlocked) {
    ReqLayoutInfo();
    ItemModel::AskWhatHeHas(SC_TAMBOHALL_LAYOUT_FUNCTION);
    if (!unlocked) return MessageBoxUILayer::ShowMessage(textOf("LayoutUnlockFailed2"));
    openScreen(ways::FormationUnlocked);
}

// The slot costs coupons.
void LayoutModel::OnNoAnswerToUnlock(const Unanswered& question) {
    if (question.question.get(CS_TAMBOHALL_LAYOUT_FUNCTION)->iCmdID != Unlock) return;
    ItemModel::GetInstance().TellOfNoAnswer(question);
    if (question.end != End::NotSent) ReqLayoutInfo();
}

void LayoutModel::take(const LogicSvc_LayoutOperation::CRspFetchLayout& fetched) {
    saving_.clear();  // an answer that is still missing was lost with the line
    const auto stored = fetched.stChessBoardLayoutGroup.list_astChessBoardLayout();
    if (stored.empty()) return;  // nobody loses those that he has
    layouts_.clear();
    std::ranges::transform(stored, std::back_inserter(layouts_), layoutOf);
}

// The answer doesn't say which one it was.
void LayoutModel::takeSaved(bool agreed) {
    if (!agreed) recent_ = {};
    if (saving_.empty()) return;
    const Saved saved = saving_.front();
    saving_.pop_front();
    if (!agreed || saved.slot < 0 || saved.slot >= GetLayoutNum()) return;
    layouts_[saved.slot].name = saved.name;
    layouts_[saved.slot].cells = saved.cells;
}

bool LayoutModel::CheckUnlockLayout(int level) const {
    return std::ranges::any_of(configTable<UnlockChessboardLayoutCfgLoader>().rows(), [&](auto& row) {
        return row.second.level == level && row.second.slot >= GetLayoutNum();
    });
}

// --- formations of an old version

bool LayoutModel::UpdateOldLayoutDataToServer() {
    if (UserSettingInfo::getInstance().oldLayouts().empty()) return false;
    moving_ = 0;
    moveNextOldLayout();
    return true;
}

// They stay in the player's file until the last is answered: a link that is lost meanwhile loses none. An empty one
// holds its slot, but isn't sent.
void LayoutModel::moveNextOldLayout() {
    auto& store = UserSettingInfo::getInstance();
    const auto& old = store.oldLayouts();
    while (moving_ && *moving_ < old.size()) {
        const int slot = int((*moving_)++);
        if (old[slot].cells != Layout{}) return ReqUpdateLayout(slot, old[slot].name, old[slot].cells);
    }
    moving_.reset();
    store.forgetOldLayouts();
    ReqLayoutInfo();
}

}  // namespace game

/*
 * Keeps the player's formations twice: layouts_ as the server last gave them, and wishes_, by
 * slot, what he wants there and the server hasn't yet settled. A save stores a wish and sends it;
 * an agreed answer moves it into layouts_, a refusal drops it. If an answer is lost, the list is
 * fetched, and take compares it with the wishes left, to send them again or give up.
 */
#include "game/models/LayoutModel.h"

#include <algorithm>

#include "game/bridge/community/CommunityCommands.h"
#include "game/models/items/ItemModel.h"
#include "game/notices/Formations.h"
#include "game/playing/Playing.h"
#include "game/settings/player/UserSettingInfo.h"
#include "game/shell/screens/AtHome.h"
#include "game/shell/screens/TipsLayer.h"
#include "game/shell/screens/ways/Formations.h"
#include "game/text/StringParser.h"
#include "hall/platform/text/Utf8.h"

namespace game {
namespace {

ServerLayout layoutOf(const LogicSvc_LayoutOperation::ChessBoardLayout& stored) {
    ServerLayout layout{.name = std::string(stored.text_szName()), .unlocked = stored.chIsUnlock != 0};
    // A value outside the range from CHESS_FLAG to CHESS_ENGINEER becomes an empty cell.
    std::ranges::transform(stored.szLayout, layout.cells.begin(), [](std::int8_t piece) {
        return piece >= CHESS_FLAG && piece <= CHESS_ENGINEER ? CHESS_TYPE(piece) : CHESS_EMPTY;
    });
    return layout;
}

}  // namespace

std::span<const LayoutModel::Route> LayoutModel::routes() {
    static constexpr Route kRoutes[] = {route<SC_TAMBOHALL_LAYOUT_FUNCTION, &LayoutModel::OnResLayoutFunction,
                                              &LayoutModel::OnNoLayoutFunction>};
    return kRoutes;
}

// Without this, sendMissing would write one player's wishes into the slots of the next.
void LayoutModel::forgetPlayer() {
    layouts_.clear();
    wishes_.clear();
    reply_.reset();
}

std::vector<ServerLayout> LayoutModel::GetWantedLayouts() const {
    std::vector<ServerLayout> layouts = layouts_;
    for (const auto& [slot, wish] : wishes_)
        if (Has(slot)) layouts[std::size_t(slot)] = wish.layout;
    return layouts;
}

// --- questions

void LayoutModel::ReqLayoutInfo() {
    request(CS_TAMBOHALL_LAYOUT_FUNCTION, {.iCmdID = Fetch});
}

ListNews LayoutModel::GetListNews() const {
    const auto fetches = [](const TCMD_LAYOUT_FUNCTION& open) { return open.iCmdID == Fetch; };
    return {.isKnown = !layouts_.empty(), .isAsked = isOpen(CS_TAMBOHALL_LAYOUT_FUNCTION, fetches)};
}

void LayoutModel::ReqUnlockLayout(int slot) {
    ItemModel::GetInstance().Order(CS_TAMBOHALL_LAYOUT_FUNCTION, {.iCmdID = Unlock, .iIndex = slot});
}

void LayoutModel::ReqUpdateLayout(int slot, std::string_view name, const Layout& cells) {
    save(slot, {Wish::Editor, {std::string(name), cells, true}});
}

void LayoutModel::KeepLayout(int slot, const Layout& cells) {
    if (!Has(slot)) return;
    // Starting from the wanted layout keeps the slot's name. The exchange puts the new cells in
    // and gives the former ones, so an unchanged board sends nothing.
    Wish wish{Wish::Board, GetWantedLayouts()[std::size_t(slot)]};
    if (std::exchange(wish.layout.cells, cells) != cells) save(slot, std::move(wish));
}

void LayoutModel::save(int slot, Wish wish) {
    // One byte stays free for the closing zero. The wish holds the cut name too, or isWanted would
    // not find it equal to the one sent.
    wish.layout.name = ZKGPlatform::CutUtf8(wish.layout.name, TCMD_LAYOUT_FUNCTION().szName.size() - 1);
    wishes_[slot] = std::move(wish);
    send(slot);
}

void LayoutModel::send(int slot) {
    Wish& wish = wishes_[slot];
    ++wish.attempts;
    TCMD_LAYOUT_FUNCTION command{.iCmdID = Save, .iIndex = slot};
    wish.layout.name.copy(command.szName.data(), command.szName.size());
    std::ranges::copy(wish.layout.cells, command.szLayout.begin());
    request(CS_TAMBOHALL_LAYOUT_FUNCTION, command);
}

bool LayoutModel::isSaving(std::optional<int> slot) const {
    return isOpen(CS_TAMBOHALL_LAYOUT_FUNCTION, [&](const TCMD_LAYOUT_FUNCTION& open) {
        // Without a slot the index is compared with itself, so any open save counts.
        return open.iCmdID == Save && open.iIndex == slot.value_or(open.iIndex);
    });
}

// Not yet changed once more.
bool LayoutModel::isWanted(const TCMD_LAYOUT_FUNCTION& saved) const {
    const auto wish = wishes_.find(saved.iIndex);
    return wish != wishes_.end() && wish->second.layout.name == saved.szName.data() &&
           std::ranges::equal(wish->second.layout.cells, saved.szLayout);
}

// --- answers

void LayoutModel::OnResLayoutFunction(const Reply& reply, const Answer& answer) {
    reply_ = reply;
    const bool agreed = reply.iRet == 0;
    if (reply.nCmdID == Fetch && agreed) take(reply.stRspData.stRspFetch);
    if (reply.nCmdID == Unlock) TellOfSlot(agreed);
    if (reply.nCmdID == Save) {
        if (answer.question) takeSaved(*answer.question->get(CS_TAMBOHALL_LAYOUT_FUNCTION), agreed);
        // With several saves under way the list is asked for only when none is open any more, so
        // that it shows them all.
        if (!isSaving() && agreed) ReqLayoutInfo();
    }
    engine::notices().post(NOTIFY_ON_LAYOUT_FUNCTION);
}

void LayoutModel::TellOfSlot(bool unlocked) {
    ReqLayoutInfo();
    ItemModel::AskWhatHeHas(SC_TAMBOHALL_LAYOUT_FUNCTION);
    if (!unlocked) return tellOutcome(textOf("LayoutUnlockFailed2"));
    // Who chooses a formation at the table sees it there.
    isPlayed(Play::Game) ? openAtHome(ways::FormationUnlocked) : void(openScreen(ways::FormationUnlocked));
}

void LayoutModel::OnNoLayoutFunction(const Unanswered& question) {
    const auto& command = *question.question.get(CS_TAMBOHALL_LAYOUT_FUNCTION);
    if (command.iCmdID == Fetch) return askAgain(question);
    if (command.iCmdID == Unlock) ItemModel::GetInstance().TellOfNoAnswer(question);  // it costs coupons
    // isWanted has to come first: it proves that the wish exists, where [] would make an empty
    // one. Wishes from the board or an old version stay, for the list to settle.
    if (command.iCmdID == Save && isWanted(command) && wishes_[command.iIndex].from == Wish::Editor) {
        wishes_.erase(command.iIndex);  // he has it before him still, and may save it again
        tellPlayer(question);
    }
    // The server may have carried out the command though its answer was lost; the list tells.
    ReqLayoutInfo();
}

void LayoutModel::take(const LogicSvc_LayoutOperation::CRspFetchLayout& fetched) {
    const auto stored = fetched.stChessBoardLayoutGroup.list_astChessBoardLayout();
    if (stored.empty()) return;  // nobody loses those that he has
    layouts_.clear();
    std::ranges::transform(stored, std::back_inserter(layouts_), layoutOf);
    UpdateOldLayoutDataToServer();
    sendMissing();
}

// What has had no answer.
void LayoutModel::sendMissing() {
    constexpr int kMostAttempts = 3;
    // The loop runs over a copy because erase and giveUp take entries out of wishes_.
    for (const auto& [slot, wish] : std::map(wishes_)) {
        if (isSaving(slot) || !Has(slot)) continue;
        // Found in the list, the save has arrived after all. Otherwise it is sent again: save
        // makes the first attempt, two lists without it bring the second and third, and the next
        // such list gives up.
        if (layouts_[std::size_t(slot)] == wish.layout)
            wishes_.erase(slot);
        else if (wish.attempts < kMostAttempts)
            send(slot);
        else
            giveUp(slot);
    }
}

void LayoutModel::takeSaved(const TCMD_LAYOUT_FUNCTION& saved, bool agreed) {
    const int slot = saved.iIndex;
    if (!isWanted(saved)) return;  // he has changed it once more
    // Any answer settles the old formation, a refusal as well, so it isn't sent again at the next
    // fetch.
    UserSettingInfo::getInstance().forgetOldLayout(slot);
    if (!agreed) return giveUp(slot);
    // isWanted has found the wish, so extract can't give an empty node, whose mapped() would be
    // undefined.
    const Wish wish = wishes_.extract(slot).mapped();
    if (Has(slot)) layouts_[std::size_t(slot)] = wish.layout;
    if (wish.from == Wish::Editor) TipsLayer::showTips(textOf("successsavelayout"));
}

// The slot must have a wish. Formations of an old version are given up without a word to the
// player.
void LayoutModel::giveUp(int slot) {
    if (wishes_.extract(slot).mapped().from != Wish::OldVersion)
        TipsLayer::showTips(textOf("failsavelayout"));
}

bool LayoutModel::CheckUnlockLayout(int level) const {
    return std::ranges::any_of(configTable<UnlockChessboardLayoutCfgLoader>().rows(), [&](auto& row) {
        // With five layouts, slots 0 to 4, a row for this level counts from slot 5 on.
        return row.second.level == level && row.second.slot >= GetLayoutNum();
    });
}

// --- formations of an old version

// They go only where nothing of his own is, and stay in the player's file until each is answered: a link that is lost
// meanwhile loses none.
void LayoutModel::UpdateOldLayoutDataToServer() {
    auto& store = UserSettingInfo::getInstance();
    const auto old = store.oldLayouts();
    for (std::size_t slot = 0; slot < std::min(old.size(), layouts_.size()); ++slot) {
        const chessLayout& layout = old[slot];
        // If a wish already waits for the slot, the old formation stays in the file meanwhile.
        if (layout.cells == Layout{} || !UserSettingInfo::isUsual(layouts_[slot].cells))
            store.forgetOldLayout(int(slot));
        else if (!wishes_.contains(int(slot)))
            save(int(slot), {Wish::OldVersion, {layout.name, layout.cells, true}});
    }
}

}  // namespace game

/*
 * Shows one of many rank lists, chosen by three groups of tabs: game, circle and kind. A tab of
 * one group sets the groups below it and ends in OpenList, which asks for the list if need be and
 * places the rows. Answers come later through notices and are read from RankListManager by the
 * number that the tabs give at that moment, so an answer for another list does no harm. At most
 * eight rows exist; m_curShowIndex says which stretch of the list they show, and UpdateUI is where
 * it is brought back into range.
 */
#include "game/screens/ranks/RankListUILayer.h"

#include <algorithm>

#include "game/bridge/account/LoginInfoManager.h"
#include "game/models/player/PlayerModel.h"
#include "game/notices/Friends.h"
#include "game/notices/Players.h"
#include "game/shell/screens/LoadingLayer.h"
#include "game/shell/screens/ways/Login.h"
#include "game/shell/screens/ways/Players.h"
#include "game/shell/widgets/Grid.h"
#include "game/text/StringParser.h"

namespace game {
namespace {

// The rows move on by less than their own count, so five of the eight players stay in view of the
// list after a full step.
constexpr int kRows = 8, kStep = 3;
constexpr int kCounted = 120;  // places of the world, though fewer may be shown
constexpr float kGap = 8;
constexpr std::int32_t kWorld = 1000, kFriends = 2000;

// By RankKind: the numbers of its lists in their circle, what the player has himself, and what that is called.
constexpr struct {
    // Added to the number of the circle: matches among friends are 2000 + 11 = 2011. Where both
    // numbers are the same, the two games share a list.
    std::int32_t siguo, fanfan;
    // Used where the ranking itself has no value to give for the player.
    std::int64_t (*mine)(const PlayerOnlineInfo& me, bool fanfan);
    const char* name;
} kKinds[] = {
    {2, 10, [](auto& me, bool fanfan) -> std::int64_t { return fanfan ? me.iFFQWinWeekInc : me.iWinWeekInc; },
     "CURRENT_RECORD"},
    {1, 9, [](auto& me, bool fanfan) -> std::int64_t { return fanfan ? me.iFFQWinGame : me.iWinGame; },
     "CURRENT_RECORD"},
    {6, 6, [](auto& me, bool) -> std::int64_t { return me.iMoneyWeekInc; }, "CURRENT_WEALTH"},
    {5, 5, [](auto& me, bool) { return me.llCoin; }, "CURRENT_WEALTH"},
    {7, 8,
     [](auto& me, bool fanfan) -> std::int64_t {
         return fanfan ? me.iFFQMilitaryRankScore : me.iJQMilitaryRankScore;
     },
     "CURRENT_JUNXIAN_RANK"},
    {11, 11, [](auto& me, bool) -> std::int64_t { return me.stMatchInfo.astMatchInfoData[0].iMatchCurrRank; },
     "CURRENT_MATCH_RANK"},
};

bool isGuest() {
    return LoginInfoManager::GetInstance().getLoginType() == LoginType::Guest;
}

std::span<const RankedPlayer> playersOf(std::int32_t list) {
    return RankListManager::GetInstance().GetCommonRankDate(list);
}

}  // namespace

// Both kinds of answer go to one handler, which looks at the list on show and not at the notice. A
// change of coins touches the bottom line alone, so the rows stay as they are.
RankListUILayer::RankListUILayer()
    : UIBaseLayer({.type = UI_TYPE_RANK_LIST, .popUp = true, .bgNameForSideHide = "Sp_bg"},
                  {.layout = "UI/RankUI/RankLayer.csb",
                   .widgets = {{"Node_games", &m_zeroTab},
                               {"Node_circles", &m_firstTab},
                               {"Node_kinds", &m_secondTab},
                               {"ListView", &m_list},
                               {"BtnChangeAccount", opens(ways::GuestLogin)},
                               {"Btn_close", &RankListUILayer::OnBtnCloseClick}},
                   .notices = {{NOTIFY_RANKSUCCESSWORLD, &RankListUILayer::OnRankList},
                               {NOTIFY_RANKSUCCESS, &RankListUILayer::OnRankList},
                               {NOTIFY_RANKUPDATE_UI, &RankListUILayer::UpdateUI},
                               {NOTIFY_ON_COIN_CHANGE, &RankListUILayer::ShowBottomTips}}}) {}

void RankListUILayer::Start() {
    m_list->onEnd([this](engine::ScrollView&, engine::ScrollView::End end) { OnListViewScrollEvent(end); });
    PlayerModel::GetInstance().ReqGetCoin();
    engine::setText(FindChildNode("Text_0"),
                    textOf(PlayerModel::IsEnableLRVLogin() ? "ChangeTips" : "ChangeTipsIOS"));
    engine::setText(FindChildNode("Text_update"), textOf("gengxin"));
    // Comes last because it sets off the whole chain of tabs and opens the first list: game 0, the
    // world, military rank, which is 1008.
    m_zeroTab.setChecked(0);
}

void RankListUILayer::OnDestroy() {
    // OpenList may have put the loading layer up, and it is a layer of its own that would
    // otherwise outlast this screen.
    LoadingLayer::HideLoadingLayer();
}

// --- tabs

// There are matches in one of the games only.
void RankListUILayer::OnZeroTabClick(int) {
    engine::show(m_secondTab.getBox(int(RankKind::Match)), !IsFanfan());
    // Another game leads back to the world, whichever circle was open. The circle has to be set
    // before OnFirstTabClick, as OpenList reads it.
    m_firstTab.updateBox(0, false);
    m_firstTab.updateBox(1, true);
    OnFirstTabClick();
}

void RankListUILayer::OnFirstTabClick() {
    const RankKind first = IsFanfan() ? RankKind::Military : RankKind::Match;
    // Goes through all kinds so that just one stays checked. Tabs, kKinds and RankKind have to
    // keep the same order, for the index stands for all three.
    for (int kind = 0; kind < int(std::size(kKinds)); ++kind) m_secondTab.updateBox(kind, kind == int(first));
    OpenList();
}

std::int32_t RankListUILayer::TabToCheckId() const {
    const auto& kind = kKinds[int(GetKind())];
    return (IsWorld() ? kWorld : kFriends) + (IsFanfan() ? kind.fanfan : kind.siguo);
}

// --- the list

void RankListUILayer::OpenList() {
    const std::int32_t list = TabToCheckId();
    const bool isLocked = isGuest() && !IsWorld();
    // The list left behind may still have been waiting; this one decides anew.
    LoadingLayer::HideLoadingLayer();
    engine::show(FindChildNode("NodeChangeAccount"), isLocked);
    engine::show(m_list, !isLocked);
    // The first visit asks even if players are there already, to renew them; later visits ask only
    // while the list is empty. A locked list is not noted as asked, so it is still asked for once
    // the player has logged in.
    if (!isLocked && (m_asked.insert(list).second || playersOf(list).empty())) {
        RankListManager::GetInstance().refreshRankFromIndex(1, list, 100);
        if (playersOf(list).empty()) LoadingLayer::ShowLoadingLayer(5);
    }
    // Also needed for an empty list: it takes away the rows of the last one, and having no rows is
    // how OnRankList knows a first answer.
    ShowFromMyEntry();
}

// Whichever it was that has come.
void RankListUILayer::OnRankList() {
    if (playersOf(TabToCheckId()).empty()) return;
    LoadingLayer::HideLoadingLayer();
    // A first answer is placed around the player, a later one leaves him where he has scrolled to.
    m_rows.empty() ? ShowFromMyEntry() : UpdateUI();
}

// Among friends the player sees himself with those around him, in the world the best.
void RankListUILayer::ShowFromMyEntry() {
    constexpr int kBefore = 3;
    const auto players = playersOf(TabToCheckId());
    const auto me = std::ranges::find(players, PlayerModel::GetInstance().GetMyUin(), &RankedPlayer::uin);
    // An index from 0, not the place as told. A player who is not in the list is treated like the
    // world: from the top.
    const int place = IsWorld() || me == players.end() ? 0 : int(me - players.begin());
    m_curShowIndex = place - kBefore;
    // Must precede the jump, since it limits m_curShowIndex and makes the rows whose height is
    // measured.
    UpdateUI();
    m_list->jumpToTop();
    // One row is left visible above the player. At index 9 of 20 the rows start at 6, so 9 - 6 - 1
    // = 2 rows are scrolled past; at index 19 the start is held at 12 and it is 6.
    const int above = std::max(place - m_curShowIndex - 1, 0);
    m_list->jumpTo(m_list->inner().position() + engine::Vec2{0, GetRowHeight() * float(above)});
}

void RankListUILayer::UpdateUI() {
    const auto players = playersOf(TabToCheckId());
    const int rows = std::min(int(players.size()), kRows);
    // With 20 players the start lies between 0 and 12; with eight or fewer it can only be 0. An
    // empty list gives 0 to 0, and no row is read.
    m_curShowIndex = std::clamp(m_curShowIndex, 0, int(players.size()) - rows);
    EnsureGridCount(m_list, m_rows, rows);
    for (int row = 0; row < rows; ++row) m_rows[row]->SetData(players[m_curShowIndex + row], GetKind());
    ShowBottomTips();
}

// What the player sees stays where it is; there are only other rows before and after it.
void RankListUILayer::OnListViewScrollEvent(engine::ScrollView::End end) {
    const int before = m_curShowIndex;
    m_curShowIndex += end == engine::ScrollView::End::Bottom ? kStep : -kStep;
    UpdateUI();
    // At the true end of the list the limit has undone the step, and nothing may jump.
    if (m_curShowIndex == before) return;
    // Counts the rows really moved, not kStep: with 10 players a step from 0 to 3 is held at 2, so
    // the content shifts by two rows.
    const float moved = GetRowHeight() * float(m_curShowIndex - before);
    m_list->jumpTo(m_list->inner().position() - engine::Vec2{0, moved});
}

float RankListUILayer::GetRowHeight() const {
    return m_rows.empty() ? 0 : m_rows.front()->size().height + kGap;
}

void RankListUILayer::ShowBottomTips() {
    const RankKind kind = GetKind();
    const std::int32_t list = TabToCheckId();
    const Ranking& ranking = RankListManager::GetInstance().GetWorldRankData(list);
    // In the world a place counts up to 120 even if the list holds fewer players; among friends it
    // has to lie within the list.
    const int last = IsWorld() ? kCounted : int(playersOf(list).size());
    const PlayerOnlineInfo* me = PlayerModel::GetInstance().GetMyInfo();
    const bool isListed = ranking.myPlace > 0 && ranking.myPlace <= last;
    const auto& row = kKinds[int(kind)];
    // Among friends the value is the one the list was ranked by. Otherwise it comes from the
    // player's own data, or is 0 while there are none.
    const std::int64_t value = isListed && !IsWorld() ? ranking.myValue : me ? row.mine(*me, IsFanfan()) : 0;

    const bool isWeekly = kind == RankKind::WeekRecord || kind == RankKind::WeekWealth;
    engine::show(FindChildNode("Node_mine"), !isGuest() || IsWorld());
    engine::setText(FindChildNode("Text_rankNum"),
                    isListed ? textOf("MY_RANK", {ranking.myPlace}) : textOf("zanweishangbang"));
    engine::setText(FindChildNode("Text_current"), textOf(row.name) + rankValue(kind, value));
    engine::show(FindChildNode("Text_update"), isWeekly);
}

}  // namespace game

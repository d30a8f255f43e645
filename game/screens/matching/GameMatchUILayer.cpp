/*
 * Shows the search for a table. The player's own seat is filled, and the unknown ones change
 * through random heads until ShowMatchSuccess() is called. From then on CheckPlayerInfos() polls
 * until the others are known or its patience ends, ShowMatchPlayerEffect() shows them, and the end
 * of its animation runs the stored callback and hides the screen. Meanwhile timers close the way
 * back after three seconds and open it again when news fails to come. The seats in m_seats have to
 * exist before RefreshView(), and m_unknown marks the first that is still searched for.
 */
#include "game/screens/matching/GameMatchUILayer.h"

#include <random>

#include "engine/loop/Ticker.h"
#include "engine/scene/Action.h"
#include "game/models/MatchModel.h"
#include "game/models/friends/FriendModel.h"
#include "game/models/player/PlayerModel.h"
#include "game/models/room/GameModel.h"
#include "game/models/room/SelectFieldModel.h"
#include "game/models/room/TableScreen.h"
#include "game/notices/Table.h"
#include "game/playing/Playing.h"
#include "game/screens/common/VipLevelNode.h"
#include "game/shell/screens/MessageBoxUILayer.h"
#include "game/shell/screens/ways/AroundGame.h"
#include "game/shell/widgets/Head.h"
#include "game/sound/SoundManager.h"
#include "game/text/StringParser.h"

namespace game {
namespace {

using engine::show;

constexpr const char *kSearch = "UI/GameMatchUI/Radar.csb", *kSeek = "UI/GameMatchUI/Seek.csb";

// Names the nodes of one seat. effect is null for the player's own seat, which is never searched
// for.
struct SeatNodes {
    const char *head, *effect, *name, *level;
};
// The position of a row is the index of the seat in m_seats, here and in the table for four: 0 is
// the player himself, and the loops over the others start at 1.
constexpr SeatNodes kTwoSeats[] = {
    {"img_LeftHead", nullptr, "txt_LeftName", "txt_LevelLeft"},
    {"img_RightHead", "Panel_RightEffect", "txt_RightName", "txt_LevelRight"},
};
constexpr SeatNodes kFourSeats[] = {
    {"img_HeadFirst", nullptr, "txt_HeadName1", "txt_Level1"},
    {"img_HeadSecond", "Panel_Effect2", "txt_HeadName2", "txt_Level2"},
    {"img_HeadThird", "Panel_Effect3", "txt_HeadName3", "txt_Level3"},
    {"img_HeadFourth", "Panel_Effect4", "txt_HeadName4", "txt_Level4"},
};

bool isFlipVariant() {
    return isPlayed(Play::FlipVariant);
}
// The flip variant always has two seats, so the room type is asked only for other games.
bool isForFour() {
    return !isFlipVariant() && !isForTwo(TableSession::GetInstance().m_nGameRoomType);
}

// The friend with whom the player has come; he sits opposite.
std::uint32_t groupFriend() {
    // The uin is 0 when he has come alone, and callers test for that.
    return FriendModel::GetInstance().m_groupMember.dwUin;
}

// Null: nobody sits there, or nothing is known of him.
const PlayerOnlineInfo* playerAt(std::size_t seat) {
    PlayerModel& players = PlayerModel::GetInstance();
    if (!isFlipVariant()) return players.GetGamePlayerInfo(int(seat));
    // The flip variant has one opponent, so the seat number isn't used: the first uin that is
    // neither empty nor the player's own is his.
    for (const std::uint32_t uin : GameModel::GetInstance().m_adwSeatUin)
        if (uin != 0 && uin != players.GetMyUin()) return players.GetPlayerInfo(uin);
    return nullptr;
}

void comeIn(engine::Node& card, float after) {
    // The card starts at no size, grows a little beyond its own and settles back to it.
    card.setScale(0);
    card.run(seq(engine::delay(after), engine::scaleTo(0.2f, 1.08f), engine::scaleTo(0.1f, 1)));
}

std::string randomHead() {
    constexpr int kFirst = 3, kLast = 6;
    // Static, so the generator is seeded once and goes on from call to call. Both ends of the
    // range count, so the pictures 3, 4, 5 and 6 can come.
    static std::mt19937 random{std::random_device{}()};
    const int number = std::uniform_int_distribution(kFirst, kLast)(random);
    return "AtlasSiguo/randomHead_" + std::to_string(number) + ".png";
}

}  // namespace

// --- a player's place

void MatchSeatView::Show(const PlayerOnlineInfo& player) {
    showHead(head, player.strFacePath);
    vip->SetData(player.dwUin, false);
    vip->InitView();
    show(vip, true);
    name->setText(playerName(player.strDisplayNick, player.dwUin));
    level->setText("LV " + std::to_string(player.iLevel));
}

// Leaves the head alone. If nothing is known of a player at the end, his place keeps the last
// random picture, without name or level.
void MatchSeatView::Empty() {
    name->setText("");
    level->setText("");
    show(vip, false);
}

// --- the screen

GameMatchUILayer::GameMatchUILayer()
    : UIBaseLayer({.type = UI_TYPE_GAME_MATCH},
                  {.layout = isFlipVariant() ? "UI/GameMatchUI/GameMatchLayer2.csb"
                                             : "UI/GameMatchUI/GameMatchLayer.csb",
                   .widgets = {{"img_Back", &m_imgBack},
                               {"btn_Back", &m_btnBack, &GameMatchUILayer::OnBtnGoBackClick},
                               {"TextLossMoney", &m_txtFee}},
                   .notices = {{NOTIFY_ON_USER_ENTER_BEFORE_ME, &GameMatchUILayer::WaitForNews},
                               {NOTIFY_ON_USER_ENTER_AFTER_ME, &GameMatchUILayer::WaitForNews},
                               {NOTIFY_RECONNECTGAMEISFINISH, &GameMatchUILayer::OnGameIsOver}},
                   .grows = {{"img_Background", 1}}}) {}

void GameMatchUILayer::Start() {
    FriendModel::GetInstance().ForgetInvites();
    // Creates the seats, which RefreshView() fills right after, the first one without asking
    // whether it exists.
    InitControls();
    m_timeline = engine::play(m_pRootNode, kSearch, "once");
    // The opening part runs once and then hands over to the loop of the search. A missing timeline
    // is allowed; ShowMatchPlayerEffect() allows for it too.
    if (m_timeline) m_timeline->onEnd([this] { PlayMatchEffect(); });
    RefreshView();
    PlayTipsAnimation();
}

// The request for a seat that is still to come ends with the search.
void GameMatchUILayer::Hide() {
    GameModel::GetInstance().UnscheduleReqSitDown();
    SoundManager::stopMusic();
    UIBaseLayer::Hide();
}

void GameMatchUILayer::InitControls() {
    const bool four = isForFour();
    show(FindChildNode("TwoPlayer"), !four);
    // The flip variant has a layout of its own, so this node is not looked for there.
    if (!isFlipVariant()) show(FindChildNode("FourPlayer"), four);
    for (const SeatNodes& nodes : four ? std::span<const SeatNodes>(kFourSeats) : kTwoSeats) {
        MatchSeatView& seat = m_seats.emplace_back();
        bind(*this, *m_pRootNode,
             {.widgets = {{nodes.head, &seat.head}, {nodes.name, &seat.name}, {nodes.level, &seat.level}}});
        // The effect starts to run here but is only made visible by PlayMatchEffect(), when the
        // opening part has ended.
        if (nodes.effect) engine::play(seat.effect = FindChildNode(nodes.effect), kSeek, "loop", true);
        seat.vip = VipLevelNode::create(seat.head, {0, -2}, 0, false);
        // The seat just added is already counted, so the cards come in after 0.07, 0.14, 0.21 and
        // 0.28 seconds.
        comeIn(*seat.head->parent(), 0.07f * float(m_seats.size()));
    }
}

void GameMatchUILayer::RefreshView() {
    PlayerModel& players = PlayerModel::GetInstance();
    // With a friend at a table for four the seats 0 and 1 are settled and the search begins at 2,
    // otherwise at 1. Seats below this number get no random heads and no search effect.
    m_unknown = isForFour() && groupFriend() != 0 ? 2 : 1;
    for (MatchSeatView& seat : m_seats) seat.Empty();
    if (const PlayerOnlineInfo* me = players.GetMyInfo()) m_seats[0].Show(*me);
    // If nothing is known of the friend yet his seat stays empty, but it still isn't treated as
    // searched for.
    if (const PlayerOnlineInfo* mate = players.GetPlayerInfo(groupFriend()); mate && m_unknown == 2)
        m_seats[1].Show(*mate);
    // Called once by hand so that the places have heads at once and not only when the timer first
    // fires.
    updateRandomHead();
    engine::ticker().every(this, "updateRandomHead", 0.28f, [this](float) { updateRandomHead(); });
    engine::ticker().once(this, "CloseBackButton", 3, [this](float) { CloseBackButton(); });
}

// --- the search

void GameMatchUILayer::PlayMatchEffect() {
    // The handler is removed before the loop starts, so that no later end of the animation can
    // call this method again.
    m_timeline->onEnd({});
    m_timeline->play("loop", true);
    for (std::size_t seat = m_unknown; seat < m_seats.size(); ++seat) show(m_seats[seat].effect, true);
}

void GameMatchUILayer::PlayTipsAnimation() {
    const char* text = MatchModel::IsMatchMode() ? "GAME_MATCH_TIPS2" : "GAME_MATCH_TIPS";
    m_txtFee->setText(textOf(text, {SelectFieldModel::GetInstance().GetServerTax()}));
    // The text stays for two seconds, then rises by 100 while it fades for three, so it is gone
    // after five.
    m_txtFee->run(seq(engine::delay(2), together(engine::fadeOut(3), engine::moveBy(3, {0, 100}))));
}

void GameMatchUILayer::updateRandomHead() {
    for (std::size_t seat = m_unknown; seat < m_seats.size(); ++seat)
        showHead(m_seats[seat].head, randomHead());
}

void GameMatchUILayer::CloseBackButton() {
    show(m_imgBack, false);
    show(m_btnBack, false);
    // The wait for news starts here at the latest, so without any the way out opens again 48
    // seconds after the start, or 133 in a match.
    WaitForNews();
}

// Longer than the room may take to find him a seat. Nothing else would end a search whose game never comes.
void GameMatchUILayer::WaitForNews() {
    constexpr float kLongest = 45, kLongestInMatch = 130;
    constexpr const char* kTimer = "OpenWayOut";
    // Each player who enters starts the wait anew. Someone coming at second 40 moves the end from
    // 45 to 85.
    engine::ticker().cancel(this, kTimer);
    engine::ticker().once(this, kTimer, MatchModel::IsMatchMode() ? kLongestInMatch : kLongest,
                          [this](float) { OpenWayOut(); });
}

void GameMatchUILayer::OpenWayOut() {
    // Changes what the back button does: from now on it asks to leave the game instead of only
    // closing this screen.
    m_isOverdue = true;
    show(m_imgBack, true);
    show(m_btnBack, true);
}

void GameMatchUILayer::OnBtnGoBackClick() {
    // There are two ways back. When the search is overdue, in the flip variant or with a friend,
    // the game is asked to let him leave, and this method doesn't hide the screen itself.
    // Otherwise the table below is refreshed, if there is one, and only this screen closes.
    GameModel& table = GameModel::GetInstance();
    // The room may still keep a seat for him that he knows nothing of.
    if (m_isOverdue || isFlipVariant() || groupFriend() != 0) return table.ReqLeaveGame();
    if (TableScreen* screen = openTable()) screen->refreshGameLayer();
    Hide();
}

// --- its end

// A game of the flip variant that went while its players were introduced. Any other has its table below, which tells him.
void GameMatchUILayer::OnGameIsOver() {
    GameModel& table = GameModel::GetInstance();
    // Does nothing if no game is running or a table is open, so ReqLeaveGame() and the message
    // come only when no other screen would tell him.
    if (!table.isRunning() || openTable()) return;
    table.ReqLeaveGame();
    table.TellUnseenEnd();
}

void GameMatchUILayer::ShowMatchSuccess(std::function<void()> then) {
    // The game has been found, so the way back is shut while its players are introduced. The first
    // check comes after half a second, and the callback waits in its member until the closing
    // animation ends.
    engine::setEnabled(m_btnBack, false);
    m_successCallback = std::move(then);
    m_checkCount = 0;
    engine::ticker().every(this, "CheckPlayerInfos", 0.5f, [this](float) { CheckPlayerInfos(); });
}

// Who is slow to be known doesn't hold up the game for long.
void GameMatchUILayer::CheckPlayerInfos() {
    constexpr int kMostChecks = 4;
    // The count goes up with each check, so the first four may wait and the fifth goes on whoever
    // is missing. At two checks a second that is 2.5 seconds at most.
    if (m_checkCount++ < kMostChecks && !KnowsAll()) return;
    engine::ticker().cancel(this, "CheckPlayerInfos");
    ShowMatchPlayerEffect();
}

bool GameMatchUILayer::KnowsAll() const {
    if (isFlipVariant()) return true;
    // The player's own seat isn't asked about. For the others an entry alone is not enough: their
    // personal info must have come too, or the wait goes on.
    for (std::size_t seat = 1; seat < m_seats.size(); ++seat) {
        const PlayerOnlineInfo* player = playerAt(seat);
        if (!player || !player->bHasPersonalInfo) return false;
    }
    return true;
}

void GameMatchUILayer::ShowMatchPlayerEffect() {
    SoundManager::playSound(SOUND_MATCH_SUCCESS);
    // Stopped before the real heads are shown, because its next round would cover them with random
    // ones.
    engine::ticker().cancel(this, "updateRandomHead");
    for (std::size_t seat = 1; seat < m_seats.size(); ++seat) {
        show(m_seats[seat].effect, false);
        // Emptied first, so that a player who is still unknown shows no name, level or badge from
        // before.
        m_seats[seat].Empty();
        if (const PlayerOnlineInfo* player = playerAt(seat)) m_seats[seat].Show(*player);
    }
    const auto end = [this] {
        // The callback is taken out of its member before it runs, so it can't run twice even if
        // the end is reported again. It comes before Hide(), while this screen is still open.
        if (const auto then = std::exchange(m_successCallback, {})) then();
        Hide();
    };
    // Without a timeline no end would ever be reported, so the game goes on at once.
    if (!m_timeline) return end();
    // Set before the animation is played, in place of the handler that PlayMatchEffect() cleared
    // or, if the opening part is still running, of the one that would start the loop.
    m_timeline->onEnd(end);
    m_timeline->play("shan");
}

}  // namespace game

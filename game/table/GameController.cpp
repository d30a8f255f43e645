// What concerns the table at any time: its life, the line, the people.
#include "game/table/GameController.h"

#include "engine/loop/Ticker.h"
#include "engine/scene/Stage.h"
#include "game/board/messages/GameManager.h"
#include "game/log/Log.h"
#include "game/models/MatchModel.h"
#include "game/models/friends/FriendModel.h"
#include "game/models/player/DisplayNick.h"
#include "game/models/player/PlayerModel.h"
#include "game/models/room/GameModel.h"
#include "game/models/room/Refusal.h"
#include "game/models/room/SelectFieldModel.h"
#include "game/notices/App.h"
#include "game/notices/Formations.h"
#include "game/notices/Friends.h"
#include "game/notices/Items.h"
#include "game/notices/Network.h"
#include "game/notices/Players.h"
#include "game/screens/chat/ChatPaoPaoLayer.h"
#include "game/settings/MyUserDefault.h"
#include "game/settings/player/TableSession.h"
#include "game/settings/player/UserSettingInfo.h"
#include "game/shell/screens/MessageBoxUILayer.h"
#include "game/shell/screens/TipsLayer.h"
#include "game/shell/screens/UIManager.h"
#include "game/shell/screens/ways/AroundGame.h"
#include "game/shell/screens/ways/AtTable.h"
#include "game/shell/screens/ways/Formations.h"
#include "game/shell/screens/ways/Players.h"
#include "game/shell/screens/ways/Table.h"
#include "game/shell/widgets/FrameShape.h"
#include "game/sound/SoundManager.h"
#include "game/text/StringParser.h"

namespace game {
namespace {

ChessLogic& logic() {
    return ChessLogic::Singleton();
}

// The game, among those that he has played with his formations.
void markAsLeft() {
    constexpr int kLeft = -1;
    auto& recent = UserSettingInfo::getInstance().m_recentLayoutInfo;
    // The present game is taken to be the front entry; with an empty list there is nothing to
    // mark.
    if (!recent.empty()) recent.front().result = kLeft;
}

// Where a bubble's tail points at, from the middle of the speaker's head, and to which sides the bubble lies of it: on
// the felt, beside the board.
constexpr struct {
    // One row for each local seat, 0 to 3, read by showChatPaoPao().
    engine::Vec2 tail;
    bool isLeft, isBelow;
} kBubbles[] = {
    {{-60, -20}, true, false},
    {{88, -45}, false, true},
    {{10, 60}, false, false},
    {{85, -120}, true, true},
};

}  // namespace

// --- its life

GameController::GameController(MakeTableView makeView)
    : UIBaseLayer({.type = UI_TYPE_GAME_CONTROLLER, .showMask = false, .foregroundAutoLogin = true},
                  {.notices =
                       {
                           {NOTIFY_ONCLIENTONLINE,
                            [this] {
                                // The table catches up half a second after the app is online
                                // again, not within the notice itself.
                                engine::ticker().once(this, kComesBack, 0.5f,
                                                      [this](float) { enterForeground(); });
                            }},
                           {NOTIFY_ONDISCONNECT, [this] { line_.lose(); }},
                           {NOTIFY_RECONNECTFAILED, [this] { line_.giveUp(); }},
                           {NOTIFY_INGAME_WEAK_NETWORK_START, [this] { line_.weaken(); }},
                           {NOTIFY_INGAME_WEAK_NETWORK_END, [this] { line_.strengthen(); }},
                           {NOTIFY_RECONNECTOK_GAMECONTINUE, &GameController::NotifyConnConnect},
                           {NOTIFY_RECONNECTGAMEISFINISH, &GameController::NotifyConnConnectGameFinish},
                           {NOTIFY_RECONNECTOK_STOPMATCH, &GameController::NotifyOfflineStopMatch},
                           {NOTIFY_ONMULTILOGIN_INGAME, [this] { tellLoggedInElsewhere(this); }},

                           {NOTIFY_ONCHANGETABLESUCCESS, &GameController::NotifyChangeTableSuccess},
                           {NOTIFY_RECONNECTOK_PLAYERSTAND, &GameController::LoseCompany},
                           {NOTIFY_GAMEUSER_OFFLINE, &GameController::NotifyOtherUserOffline},
                           {NOTIFY_GAMEUSER_RELOGIN, &GameController::NotifyOtherUserReplay},
                           {NOTIFY_GETLRVHEADURL_SUCCESS, &GameController::UpdateLRVHead},
                           {NOTIFY_FRIEND_GROUP_MEMBER_ENTER_ROOM, &GameController::OnGroupMemberEnterRoom},
                           {NOTIFY_FRIEND_GROUP_MEMBER_LEAVE_ROOM, &GameController::OnGroupMemberLeaveRoom},
                           {NOTIFY_FRIEND_GROUP_MEMBER_READY, &GameController::InitGroupGameUI},
                           {NOTIFY_FRIEND_GROUP_SHOW_MATCHING, &GameController::OnGroupShowMatching},

                           {NOTIFY_ON_LAYOUT_FUNCTION,
                            [this] {
                                // A new formation is put up only between games; while one is
                                // played or its result is still to come, the notice is passed
                                // over.
                                if (logic().isIdle() && !awaitsResult()) TakeLayout();
                            }},

                           {send_chat_message, &GameController::sendChatMessage},
                           {NOTIFY_ONCALLPLAYER, &GameController::NotifySystemSendCoin},
                           {NOTIFY_RANKUP_DATA, &GameController::NotifyGetRankInfo},
                       }}),
      view_(makeView(*this)),
      clock_([this](int seat, auto secondsLeft) { view_->showStepClock(seat, secondsLeft); },
             [this] { SendPlayerTimeoutMessage(); }),
      line_(clock_, [this](auto secondsLeft) { view_->showReconnectTips(secondsLeft); }),
      again_(*view_, [this] { playerStartAction(); }) {}

// Puts the view on the layer and gives the logic a provisional side and the type of the chosen
// room. onGameInit() comes last, when all of that is in place.
void GameController::Start() {
    TableSession::GetInstance().setBattleRecordInfo({});
    SoundManager::stopMusic();
    UIManager::ClearTextureMemory();
    add(view_);
    logic().SetMySide(0);  // which one turns out later
    logic().SetRoomType(SelectFieldModel::GetInstance().m_eGameRoomType);
    onGameInit();
}

// Clock and line are ended first, since both report to the view through callbacks that hold this
// object. The music that Start() stopped is asked for again and plays if the player's switch is
// on.
void GameController::OnDestroy() {
    clock_.stop();
    line_.find();
    closeQuestions();
    closePanels();
    GameManager::GetInstance().forgetSavedGame();
    SoundManager::playMusic(SOUND_GAME_BG_MUSIC, true);
}

void GameController::closePanels() {
    for (const auto type : {UI_TYPE_CHAT, UI_TYPE_MARK_CHESS, UI_TYPE_RECORD_CHESS, UI_TYPE_PLAYER_INFO,
                            UI_TYPE_FRIEND_INVITE_LIST})
        UIManager::GetInstance().Close(type);
}

// The player has left the room, and comes back to the list that he chose it from.
void GameController::GameLeaveTransitionProcess() {
    // Runs once: the flag is set in the same step that reads it, so a second call, even one caused
    // by the closing below, returns here.
    if (std::exchange(isLeaving_, true)) return;
    // Before anything is cleared, so that no notice finds the table half taken down.
    IgnoreNotices();
    SetGameState(GAME_STATE_NONE);
    logic().ClearAllChess();
    TableSession::GetInstance().resetOtherPlayerOnlineInfo();
    for (const auto type : {UI_TYPE_GAME_RESULT, UI_TYPE_LAYOUT_POPUP}) UIManager::GetInstance().Close(type);
    SelectFieldModel::GetInstance().ShowSelectUI();
    Hide();
}

bool GameController::isRunning() {
    return GameModel::GetInstance().isRunning();
}

void GameController::SetGameState(GAME_STATE state) {
    GameModel::GetInstance().SetGameState(state);
}

void GameController::showTips(const std::string& text) {
    TipsLayer::showTips(text);  // the result may lie above the table
}

// --- the room

// What happens in a game that the player doesn't see yet waits for it.
void GameController::hear(const GameEvent& event) {
    // Moves, timeouts and the end of the game wait in early_ while startsSoon_ is set; other
    // events are handled at once, even when they came later. A waiting event is copied, because
    // the reference ends with this call. When it is run it passes through here again, so
    // startsSoon_ must be false by then or it is queued once more.
    const bool isTurn = std::holds_alternative<MOVE_RESULT>(event) ||
                        std::holds_alternative<NOTIFY_TIME_OUT>(event) ||
                        std::holds_alternative<NOTIFY_GAME_OVER>(event);
    if (startsSoon_ && isTurn) return early_.push_back([this, event] { hear(event); });
    // The type held in the event picks the overload of on(); a type without one doesn't compile.
    std::visit([this](const auto& e) { on(e); }, event);
}

// --- the line

void GameController::enterForeground() {
    OnBtnAutoPass();
    // Only a running game has moves to catch up with.
    if (isRunning()) GameManager::GetInstance().ReqReplayInfo();
}

// It runs, whatever the board shows by now: nothing else can be begun, and leaving has its price.
void GameController::WaitForGame() {
    line_.awaitGame();
    // The waiting above applies in either case. The rest is for a table that isn't in play yet: it
    // gets the state, loses the pieces of seat 0, and shows the panels of a game.
    if (isRunning()) return;
    SetGameState(GAME_STATE_PLAY);
    board_.takeAway(0);
    view_->SwitchPanelByState(true);
    InitDrawBtnStatus();
}

// The line counts as found before the wait for the game begins. The replay is asked for without a
// check of isRunning(), unlike in enterForeground(), because WaitForGame() has set the state to
// play by then.
void GameController::NotifyConnConnect() {
    line_.find();
    WaitForGame();
    OnBtnAutoPass();
    GameManager::GetInstance().ReqReplayInfo();
}

void GameController::NotifyConnConnectGameFinish() {
    line_.find();
    // Without a game in progress here there is no end to tell and nothing to mark; only the line
    // had to be put right.
    if (!isRunning()) return;
    leaveGame();
    markAsLeft();
    GameModel::GetInstance().TellUnseenEnd();
}

// It goes on without the player, or has ended so.
void GameController::leaveGame() {
    // Shared by a game that ended while the line was gone and by a lost seat. With startsSoon_
    // false, hear() no longer holds turns back, and with the state at none the table counts as
    // free.
    clock_.stop();
    startsSoon_ = false;
    UIManager::GetInstance().Close(UI_TYPE_GAME_MATCH);
    SetGameState(GAME_STATE_NONE);
    PlayerModel::GetInstance().ReqGetCoin();  // it has its price
}

// Between games this is the same as a match that was stopped. During one, the game is left first,
// and the message that follows ends in leaving the room.
void GameController::LoseSeat() {
    if (!isRunning()) return NotifyOfflineStopMatch();
    leaveGame();
    askToLeave("removed_from_seat");
}

// --- out

void GameController::OnBtnQuit() {
    // Leaves at once when no game runs and the player hasn't joined the next one; otherwise it
    // asks first. The formation is saved only outside a game.
    SoundManager::playSoundWithFilePath("music/back.wav");
    if (!isRunning()) SaveRecentLayout();
    if (!isRunning() && !again_.hasJoined()) return GameModel::GetInstance().ReqLeaveGame();
    // Two states are compared: the logic's is over when the player is out, while the room's game
    // may go on for the others. Being out is tested before the match, so a player who is out of a
    // match gets the plain question.
    const bool isOut = logic().m_gameState == GAME_STATE_OVER;
    const char* question = !isRunning()                ? "continueGameQuit"
                           : isOut                     ? "ConfirmLeaveRoomTips"
                           : MatchModel::IsMatchMode() ? "confirm_request_match_exit_tips"
                                                       : "confirm_request_exit_tips";
    MessageBoxUILayer::Ask(textOf(question), &leaveQuestion_, [this] { OnQuitRoom(); });
}

void GameController::OnQuitRoom() {
    markAsLeft();
    GameModel::GetInstance().ReqLeaveGame();
}

// A message rather than a choice: the answer ignores which button was pressed, so closing it by
// any of them asks the server to let the player go.
void GameController::askToLeave(std::string_view why) {
    SoundManager::playSound(SOUND_MENU_BUTTON);
    MessageBoxUILayer::ShowMessage(
        {.text = textOf(why), .answer = {this, [](int) { GameModel::GetInstance().ReqLeaveGame(); }}});
}

// --- the people

std::uint32_t GameController::playerOn(SIDE side) const {
    // Whoever has left is still found through the uin kept for his side, so his name can be shown
    // to the end of the game; 0 when neither is known.
    return players_[side] ? players_[side] : GameModel::GetInstance().m_adwSeatUinKept[side];
}

// Tries three sources in turn. In the tutorial the name is a text chosen by seat, so seat 2 reads
// newbie_nickname2; then comes the known player; last a blank record that carries only the uin,
// from which nameOf() has to make a name.
std::string GameController::nameOn(SIDE side) const {
    if (const auto seat = logic().GetSeatbySide(side); seat && isPlayed(Play::Tutorial))
        return textOf("newbie_nickname" + std::to_string(*seat));
    const std::uint32_t uin = playerOn(side);
    if (const PlayerOnlineInfo* player = PlayerModel::GetInstance().GetPlayerInfo(uin))
        return nameOf(*player);
    PlayerOnlineInfo unknown;
    unknown.dwUin = uin;
    return nameOf(unknown);
}

// The nickname as it was received, without the shortening for display. When there is none it falls
// back to nameOn(), so the result is the same as there.
std::string GameController::wholeNameOn(SIDE side) const {
    const PlayerOnlineInfo* player = PlayerModel::GetInstance().GetPlayerInfo(playerOn(side));
    return player && !player->strNickName.empty() ? player->strNickName : nameOn(side);
}

// Looks for the uin in the session, then, during a game, among the players of that side, and for
// the friend's seat in the group, whose member may not sit at the table yet. If it is still 0,
// nothing opens.
void GameController::OpenPlayerInfoView(int seat) {
    std::uint32_t uin = TableSession::GetInstance().getPlayerOnlineInfo(seat).dwUin;
    const auto side = logic().GetSideBySeat(seat);
    if (uin == 0 && side && isRunning()) uin = playerOn(*side);  // he ran away
    if (uin == 0 && seat == kFriendSeat) uin = FriendModel::GetInstance().m_groupMember.dwUin;
    if (uin != 0) openScreen(ways::PlayerInfo, uin);
}

// The state is stored in the session as well as shown, because UpdateLRVHead() draws the mark
// again from there. A side that has no seat on this screen is passed over.
void GameController::setOffline(SIDE side, bool offline) {
    const auto seat = logic().GetSeatbySide(side);
    if (!seat) return;
    TableSession::GetInstance().seats[side].offline = offline;
    view_->showOfflineMark(*seat, offline);
    // For a player who is out neither branch below may run: coming back online would otherwise
    // hide the tag that says so.
    if (round_.out[*seat]) return;  // his tag says more
    offline ? view_->ShowHeadTag(*seat, TableView::HeadTag::Offline) : view_->HideHeadTag(*seat);
}

void GameController::on(const NOTIFY_OFFLINE_INFO& info) {
    // Sides without a player are skipped, so an empty seat gets no mark.
    for (const SIDE side : logic().sides())
        if (GameModel::GetInstance().m_adwSeatUin[side] != 0) setOffline(side, info.offline[side]);
}

void GameController::NotifyOtherUserOffline(std::uint32_t uin) {
    showTips(textOf("playeroffline"));
    const int side = GameModel::GetInstance().GetServerSeat(uin);
    // GetServerSeat() gives a negative number for someone who isn't at this table; the tip above
    // is shown even then. Without any game state there is no mark either.
    if (side >= 0 && logic().m_gameState != GAME_STATE_NONE) setOffline(SIDE(side), true);
}

void GameController::NotifyOtherUserReplay(std::uint32_t uin) {
    const int side = GameModel::GetInstance().GetServerSeat(uin);
    if (side < 0) return;
    setOffline(SIDE(side), false);
    // The time left is asked for anew, as the player's return may have changed it.
    if (isRunning()) GameManager::GetInstance().ReqCurrentUserLeftTime();
}

// His mark lies on the picture, which has changed.
void GameController::UpdateLRVHead(int seat) {
    if (const TableSeat* his = TableSession::GetInstance().findSeat(seat))
        view_->showOfflineMark(seat, his->offline);
}

void GameController::on(const USER_EXIT& user) {
    const int seat = TableSession::GetInstance().GetLocalSeatByUin(user.uin);
    // Only the tag goes; the seat keeps its data, unlike after USER_KICKED.
    if (seat >= 0) view_->HideHeadTag(seat);
}

void GameController::on(const USER_KICKED& user) {
    const int seat = TableSession::GetInstance().GetLocalSeatByUin(user.uin);
    // Leaves out both -1, for someone unknown here, and 0, the player himself, who is told by
    // KICKED_OUT.
    if (seat < 1) return;
    TableSession::GetInstance().resetPlayerOnlineInfoBySeat(seat);
    board_.takeAway(seat);
    // After the seat has been emptied, because the heads are drawn from the session.
    view_->InitPlayerHeadView();
}

void GameController::on(const KICKED_OUT& me) {
    constexpr int kStepTime = 1235, kNotReady = 1236;
    TableSession::GetInstance().resetOtherPlayerOnlineInfo();
    // Running out of time only sets this flag, and not being ready asks at once. Any other reason
    // clears the others' seats and shows nothing here.
    ranOutOfTime_ = me.reason == kStepTime;  // he reads it behind the result
    if (me.reason == kNotReady) askToLeave("removed_not_ready");
}

// It seats nobody: a score may be told of who has just gone. What is the player's own is told better elsewhere.
void GameController::on(const GAME_PLAYER_INFO& player) {
    constexpr int kPlays = 2, kInGame = 3, kOffline = 4;
    TableSession& session = TableSession::GetInstance();
    const int seat = session.GetLocalSeatByUin(player.uin);
    if (seat < 1) return;
    // Being offline counts as playing: 3 and 4 both become 2, and other values are kept as they
    // came. That someone is offline is stored apart, by setOffline().
    const bool plays = player.status == kInGame || player.status == kOffline;
    session.findSeat(seat)->status = plays ? kPlays : player.status;

    PlayerOnlineInfo& known = PlayerModel::GetInstance().AddPlayerInfo(player.uin);
    // An empty nickname doesn't wipe out one that is known. The display name is made afterwards,
    // so it follows whichever of the two is left.
    if (!player.nickname.empty()) known.strNickName = oneLine(player.nickname);
    known.strDisplayNick = displayNick(known.strNickName);
    known.cGender = player.male ? 'M' : 'F';
    known.llCoin = player.money;
    known.iTotalGame = player.games;
    MyUserDefault::sharedUserDefault().flush();
    view_->InitPlayerHeadView();
}

// The result asks for it after each game.
void GameController::NotifyGetRankInfo(int place) {
    int& known = GameManager::GetInstance().gameData().friendRank;
    // Compared and noted before the new place is stored, since known refers to the stored value
    // itself.
    if (place != known)
        note("place among friends " + std::to_string(place) + ", before " + std::to_string(known));
    known = place;
}

// --- what is said, and given

void GameController::sendChatMessage(const std::string& text) {
    // say() refuses when the player talks too often; the text is then dropped and he gets the tip
    // instead.
    if (!talk_.say(text)) showTips(PlayerModel::GetInstance().getTips("OperatorTooOften"));
}

void GameController::on(const CHAT_MSG& chat) {
    // The seat for a game of two is tried first, and the session only when that is negative. A
    // speaker without a seat or without a head on the view gets no bubble.
    const int ofTwo = GameModel::Get2PlayerLocalSeat(chat.uin);
    const int seat = ofTwo >= 0 ? ofTwo : TableSession::GetInstance().GetLocalSeatByUin(chat.uin);
    if (const engine::Node* head = seat >= 0 ? view_->getEmojiRoot(seat) : nullptr)
        showChatPaoPao(seat, head->worldFrom({}), chat.text);
}

// An emoji is put on the head itself, while a text bubble is moved aside by the row of its seat.
// The text is set before anything is measured, as the size depends on it.
void GameController::showChatPaoPao(int seat, engine::Vec2 head, const std::string& text) {
    const auto bubble = createScreen<ChatPaoPaoLayer>();
    if (!bubble) return;
    bubble->setGender(TableSession::GetInstance().getPlayerOnlineInfo(seat).cGender);
    bubble->setString(text);
    if (!bubble->isEmoji()) {
        const auto& [tail, isLeft, isBelow] = kBubbles[seat];
        const engine::Size size = bubble->getPaoPaoSize();
        // The position is the bubble's lower left corner. For seat 1, a head at 500, 400 and a
        // bubble of 200 by 80, the tail is at 588, 355 and the corner at 588, 275.
        head = head + tail - engine::Vec2{isLeft ? size.width : 0, isBelow ? size.height : 0};
        // Keeps the right edge on the screen: in a frame 700 wide the 588 of that example becomes
        // 500.
        head.x = std::min(head.x, engine::stage().size().width - size.width);
        if (isLeft) bubble->setFlipX();
        if (isBelow) bubble->setFlipY();
    }
    bubble->setPosition(head);
    talk_.show(seat, *bubble);
}

void GameController::NotifySystemSendCoin(const CoinGift& gift) {
    // The times left are what remains after this gift: the first of 3 leaves 2.
    const CoinHandsel handsel{.coins = gift.amount, .timesLeft = gift.mostTimes - gift.times};
    if (awaitsResult())
        heldGift_ = handsel;
    else
        openScreen(ways::CoinGift, handsel);
}

// --- where others find it

GameController* UIManager::GetGameController() const {
    return GetUILayer<GameController>(UI_TYPE_GAME_CONTROLLER);
}

// Null while no table is open, so callers have to check it, as this does with the controller.
TableView* UIManager::GetGameLayer() const {
    const GameController* table = GetGameController();
    return table ? &table->getGameLayer() : nullptr;
}

}  // namespace game

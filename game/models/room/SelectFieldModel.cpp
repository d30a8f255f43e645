/*
 * Takes the player into a room, or back into a game he has left, and answers which rooms there are
 * and what they cost. ReqEnterGame, or a yes to AskForWayBack, calls beginEntry, which notes the
 * kind of entry in m_entry, starts a timer and moves the session to the new scene before the
 * server has answered. Success, refusal or the timer ends the wait, while a lock may let it go on.
 * The kind that endEntry hands back decides what follows, and Entry::None means that nobody was
 * waiting. m_nCurSceneId and m_eGameRoomType are references into TableSession and change with it.
 */
#include "game/models/room/SelectFieldModel.h"

#include "engine/loop/Ticker.h"
#include "game/bridge/HallRecords.h"
#include "game/bridge/account/QuickLogin.h"
#include "game/config/ConfigTable.h"
#include "game/flip/messages/CXGameLogic.h"
#include "game/models/MatchModel.h"
#include "game/models/friends/FriendModel.h"
#include "game/models/player/PlayerModel.h"
#include "game/models/room/GameModel.h"
#include "game/models/room/MatchingScreen.h"
#include "game/models/room/Refusal.h"
#include "game/models/room/TableScreen.h"
#include "game/notices/Login.h"
#include "game/notices/Network.h"
#include "game/notices/Rooms.h"
#include "game/notices/Table.h"
#include "game/shell/screens/LoadingLayer.h"
#include "game/shell/screens/TipsLayer.h"
#include "game/shell/screens/UIManager.h"
#include "game/shell/screens/ways/AroundGame.h"
#include "game/shell/screens/ways/AtTable.h"
#include "game/shell/screens/ways/Home.h"
#include "game/shell/screens/ways/Players.h"
#include "game/shell/screens/ways/Rooms.h"
#include "game/shell/screens/ways/Table.h"
#include "game/sound/SoundManager.h"
#include "game/text/StringParser.h"
#include "hall/core/InviteData.h"

namespace game {
namespace {

const PlayerOnlineInfo* myInfo() {
    return PlayerModel::GetInstance().GetMyInfo();
}

// No server may have told it yet. Then the room decides.
bool isTooLittle(std::int64_t mine, std::int64_t needed, LogicSvc_PersonalInfo::QueryInfoBitflag section) {
    // A zero counts only once the section it belongs to is known. 499 against 500 is too little in
    // any case, 0 against 500 only if the section has come.
    return mine < needed && (mine != 0 || PlayerModel::GetInstance().knowsOfMe(section));
}

// What a match costs a player of my rank.
int ticket() {
    // Without a record of the player the price is that of rank 0.
    const PlayerOnlineInfo* me = myInfo();
    return MatchModel::GetInstance().GetMatchCfgTicketByID(
        me ? me->stMatchInfo.astMatchInfoData[0].iMatchCurrRank : 0);
}

void goTo(std::int32_t scene) {
    TableSession::GetInstance().setCurGameSceneID(scene);
}

// Who was invited plays along with the friend from now on, unless only he himself has come in.
void takeGroup() {
    // An invitation that failed takes the same way as none: an earlier friend is dropped, and a
    // text is shown if there is one for this result.
    const auto& entry = SorvGame::GetInviteData();
    auto& friends = FriendModel::GetInstance();
    if (entry.invited && entry.result == 0) return friends.TakeFriend(entry.inviter);
    if (friends.m_groupMember.dwUin != 0) friends.LoseFriend();
    const std::string reason = textOf("GroupMemEnterRoomError" + std::to_string(entry.result));
    if (!reason.empty()) TipsLayer::showTips(reason);
}

// And hasn't answered. Whatever opens now must not cover the question.
bool isInvited() {
    return UIManager::GetInstance().GetUILayer(UI_TYPE_FRIEND_INVITE_NOTIFY);
}

// Scene 0 is no room, since ReqEnterGame refuses anything below 1. Outside a match the scene stays
// as it is.
void leaveMatch() {
    if (MatchModel::IsMatchMode()) goTo(0);
}

// -1 stands for no match: the scene is an ordinary room, or no match of type 0 is current.
std::int32_t matchOf(std::int32_t scene) {
    const auto* match =
        MatchModel::IsMatchScene(scene) ? MatchModel::GetInstance().GetCurMatchInfoByType(0) : nullptr;
    return match ? match->iMatchID : -1;
}

bool isInGame() {
    constexpr int kPlaying = 3;
    const auto* me = GameModel::meInRoom();
    return me && me->nPlayerStatus == kPlaying;
}

// Without a game the room has let him in as anybody else.
bool isFree() {
    // This is not the opposite of isInGame. While the room has no record of him both are false, so
    // a caller must not take one for the negation of the other.
    constexpr int kInLobby = 2;
    const auto* me = GameModel::meInRoom();
    return me && me->nPlayerStatus >= 0 && me->nPlayerStatus <= kInLobby;
}

// The table that he comes back to.
void waitForGame() {
    TableScreen* table = openTable();
    if (!table) return;
    // The table is set waiting first, so that it already waits when the notice says that the game
    // has finished.
    table->WaitForGame();
    if (isFree()) engine::notices().post(NOTIFY_RECONNECTGAMEISFINISH);
}

// The timer is found again by this key together with the model, so starting and cancelling must
// use the same one.
constexpr const char* kEntry = "OnEnterRoomTimeout";

}  // namespace

std::span<const SelectFieldModel::Route> SelectFieldModel::routes() {
    // Static, because the span that is returned only points to the array and must outlive the
    // call.
    static constexpr Route kRoutes[] = {
        route<SC_TAMBOHALL_ENTER_ROOM_SUCCESS, &SelectFieldModel::OnEnterRoomSuccess>,
        route<SC_TAMBOHALL_ENTER_ROOM_FAILED, &SelectFieldModel::OnEnterRoomFailed>,
        route<SC_TAMBOHALL_ROOM_LOCKED, &SelectFieldModel::OnEnterRoomLocked>,
    };
    return kRoutes;
}

void SelectFieldModel::Init() {
    NetModel::Init();
    SetFanfanMode(false);
}

void SelectFieldModel::SetFanfanMode(bool on) {
    // A repeated call changes nothing, so a Playing that is already held isn't built a second
    // time.
    if (on == flipVariant_.has_value()) return;
    if (on)
        flipVariant_.emplace(Play::FlipVariant);
    else
        flipVariant_.reset();
}

// --- the rooms

const TPVPMatchCfg* SelectFieldModel::GetMatchCfg(std::int32_t scene) const {
    return configTable<PVPMatchCfgLoader>().forScene(scene);
}

// roomKind is compared with the roomType of the configuration, which is one higher than the
// GameRoomType of the same room, as OnEnterRoomSuccess shows. The pointers lead into the table
// itself.
std::vector<const TPVPMatchCfg*> SelectFieldModel::GetMatchCfgVector(int roomKind) const {
    std::vector<const TPVPMatchCfg*> rooms;
    for (const auto& [id, room] : configTable<PVPMatchCfgLoader>().rows())
        if (room.roomType == roomKind) rooms.push_back(&room);
    return rooms;
}

std::string SelectFieldModel::GetSceneName(std::int32_t scene) const {
    const TPVPMatchCfg* room = GetMatchCfg(scene);
    return room ? room->sceneName : "";
}

// --- what a game costs

bool SelectFieldModel::JudgeCoinNum() const {
    constexpr int kLeast = 500;  // where the room itself asks for nothing
    const TPVPMatchCfg* room = GetMatchCfg(m_nCurSceneId);
    const bool isMatch = MatchModel::IsMatchMode();
    // With neither match nor known room there is no price to compare, so the answer is no and no
    // coins are offered.
    if (!isMatch && !room) return false;

    // A match asks for its ticket. A room asks for minCoins, and one with 0 there for 500, so that
    // 500 coins pass and 499 don't.
    const int needed = isMatch ? ticket() : room->minCoins ? room->minCoins : kLeast;
    const PlayerOnlineInfo* me = myInfo();
    if (!isTooLittle(me ? me->llCoin : 0, needed, LogicSvc_PersonalInfo::BIT_FLAG_QUERY_ECSYS)) return true;
    openScreen(ways::CoinsLack);
    return false;
}

int SelectFieldModel::GetServerTax() const {
    if (MatchModel::IsMatchMode()) return ticket();
    const TPVPMatchCfg* room = GetMatchCfg(m_nCurSceneId);
    // The cast cuts the fraction off: 12.9 would be charged as 12.
    return room ? int(room->feeRate * float(room->baseCoins)) : 0;
}

// --- lists of rooms

void SelectFieldModel::ShowSelectFieldLayer(GameRoomType type) {
    openScreen(ways::Rooms, {.roomType = type});
}

void SelectFieldModel::ShowSelectUI() {
    // Read before the mode is touched. A leftover flip mode is dropped here, so that the lists
    // below open without it.
    const bool isFlip = isPlayed(Play::FlipVariant);
    if (!isFlip) SetFanfanMode(false);
    if (isFlip)
        openScreen(ways::FlipRooms, {.roomType = ROOM_FANFAN});
    else if (MatchModel::IsMatchMode())
        MatchModel::ShowMatchUI();
    else
        ShowSelectFieldLayer(m_eGameRoomType);
    // The list has just opened over the question, so it is shown once more.
    if (isInvited()) FriendModel::GetInstance().ShowNextInvite();
}

// --- into a room

bool SelectFieldModel::CanEnterRoom(std::int32_t scene) const {
    const PlayerOnlineInfo* me = myInfo();
    const TPVPMatchCfg* room = GetMatchCfg(scene);
    // What isn't known here can't be judged, so the request may go out and the server decides.
    if (!me || !room) return true;
    if (!isTooLittle(me->iLevel, room->unlockLevel, LogicSvc_PersonalInfo::BIT_FLAG_QUERY_PLAYER_INFO))
        return true;
    TipsLayer::showTips(std::to_string(room->unlockLevel) + textOf("PlayerTypeLimitTip"));
    return false;
}

void SelectFieldModel::ReqEnterGame(std::int32_t scene, std::uint32_t inviterUin) {
    if (scene < 1 || !CanEnterRoom(scene)) return;
    beginEntry(Entry::Room, scene);
    // Written for an entry without a friend too, so that the 0 wipes out the inviter of an earlier
    // one.
    SorvGame::GetInviteData().inviterUin = inviterUin;
    // Server, room and scene of a friend's game are read from the accepted invitation, while the
    // session and the match go by the argument. The invitation must therefore be in place before
    // the call.
    const auto& invite = FriendModel::GetInstance().m_acceptedInvite;
    if (inviterUin == 0)
        request(CS_TAMBOHALL_ENTER_GAME, {.dwSceneID = std::uint32_t(scene), .iMatchID = matchOf(scene)});
    else
        request(CS_TAMBOHALL_ENTER_FRIEND_INVITE_ROOM, {.shSvrID = std::int16_t(invite.iSvrID),
                                                        .shRoomID = std::int16_t(invite.iRoomID),
                                                        .dwSceneID = std::uint32_t(invite.iSceneID),
                                                        .dwInviteUin = invite.dwSrcUin,
                                                        .iMatchID = matchOf(scene)});
    engine::notices().post(NotifyOnEnterRoomBegin);
}

void SelectFieldModel::beginEntry(Entry entry, std::int32_t scene) {
    constexpr float kPatience = 30;
    // Cancels the timer of an entry still under way, which would otherwise end the new one too
    // early.
    endEntry();
    m_entry = entry;
    // The loading layer gets 31 against the timer's 30, so the timeout comes first and takes the
    // layer down itself.
    LoadingLayer::ShowLoadingLayer(kPatience + 1);
    engine::ticker().once(this, kEntry, kPatience, [this](float) { OnEnterRoomTimeout(); });
    // Set ahead of the answer: the handlers read m_nCurSceneId as the place he is going to.
    goTo(scene);
    FriendModel::GetInstance().ClearGroupMemberInfo();
}

// Hands the kind of entry out once. Whoever calls again gets None, so a caller that needs it must
// keep the result.
SelectFieldModel::Entry SelectFieldModel::endEntry() {
    engine::ticker().cancel(this, kEntry);
    return std::exchange(m_entry, Entry::None);
}

void SelectFieldModel::ReqExitGame() {
    // Otherwise the timer could still report a timeout for an entry that he has given up.
    endEntry();
    request(CS_TAMBOHALL_LEAVE_ROOM);
}

void SelectFieldModel::OnEnterRoomSuccess() {
    // Comes before the branches, since the way back into a flip game calls joinGame on the room of
    // this same object.
    CXGameLogic::GetInstance().EnterRoom();
    const Entry entry = endEntry();
    const TPVPMatchCfg* room = GetMatchCfg(m_nCurSceneId);
    const bool isMatch = MatchModel::IsMatchMode();
    const bool isFlip = !isMatch && room && room->roomType == FlipVariant;
    const bool isOver = entry == Entry::RoomOfGame && isFree();  // and he has only asked for a room
    // RunningGame and LockedRoom count as playing even if he turns out to be free, and waitForGame
    // then reports the end. RoomOfGame with status 2 gives a fresh table, and a plain Room with
    // status 3 still leads into the game.
    const bool isPlaying = (leadsBack(entry) && !isOver) || isInGame();
    if (isFlip && isPlaying) return ComeBackToFlipGame();
    // Nobody asked for this entry, so an open table or search is kept. If neither is open, it goes
    // on like any other entry.
    if (entry == Entry::None && ComeBackToTable()) return;
    engine::notices().post(NotifyOnEnterRoomEnd);
    QuickLogin::GetInstance().takeInvitation();  // which he hasn't followed
    GameModel::GetInstance().ClearTable();

    // The configuration counts one higher than GameRoomType, hence the minus one. If the room is
    // unknown, the type of the last one stays.
    if (isMatch)
        TableSession::GetInstance().m_nGameRoomType = ROOM_SIGUO_ANQI;
    else if (room)
        TableSession::GetInstance().m_nGameRoomType = GameRoomType(room->roomType - 1);
    // m_eGameRoomType already shows the type written just above, so this must stay below it.
    SetFanfanMode(m_eGameRoomType == ROOM_FANFAN);
    if (isPlayed(Play::FlipVariant)) return engine::notices().post(NOTIFY_ON_ENTER_ROOM_SUCCESS);

    // Must be read before ClearAllUILayer, which takes the question away with the other layers.
    const bool isAsked = isInvited();  // on the way
    UIManager::GetInstance().ClearAllUILayer();
    takeGroup();
    SoundManager::stopMusic();
    openScreen(ways::Table);
    // Needs the table opened just above, for without one waitForGame does nothing.
    if (isPlaying) waitForGame();
    if (isAsked) FriendModel::GetInstance().ShowNextInvite();
    engine::notices().post(NOTIFY_ON_ENTER_ROOM_SUCCESS);
}

// After a lost line the hall goes back by itself. The table stands, or the search for one, and hears what has become of its
// game.
bool SelectFieldModel::ComeBackToTable() {
    // False tells OnEnterRoomSuccess to open a table as usual.
    if (!openTable() && !openMatching()) return false;
    GameModel& table = GameModel::GetInstance();
    // A game still running keeps its position on the board. Only a table without one is emptied,
    // and only there may the friend change.
    if (!table.isRunning()) table.ClearTable();
    if (!table.isRunning() && !isInGame()) takeGroup();
    if (isInGame()) waitForGame();
    return true;
}

// Its table waits for the position, and for who sits there. It also hears when the game is over by now.
void SelectFieldModel::ComeBackToFlipGame() {
    // A position that is still being played must survive the return.
    if (!GameModel::GetInstance().isRunning()) GameModel::GetInstance().ClearTable();
    TableSession::GetInstance().m_nGameRoomType = ROOM_FANFAN;
    SetFanfanMode(true);
    CXGameLogic::GetInstance().room().joinGame();
    waitForGame();
}

// --- a game that isn't over

void SelectFieldModel::OfferRunningGame(std::int32_t scene) {
    if (openTable() || openMatching()) return;  // it is the one that he plays
    if (m_entry == Entry::None) return AskForWayBack(Entry::RunningGame, scene);
    // Entry is ordered, and std::max only ever raises it: Room becomes RoomOfGame, while
    // RunningGame and LockedRoom stay. If he is on his way to another room, nothing is offered
    // now.
    if (scene == m_nCurSceneId) m_entry = std::max(m_entry, Entry::RoomOfGame);  // he is on his way there
}

// scene has to be a copy. OnEnterRoomFailed passes m_nCurSceneId, a reference into the session,
// which leaveMatch sets to 0 in a match.
void SelectFieldModel::AskForWayBack(Entry way, std::int32_t scene, std::string_view whyNotYet) {
    leaveMatch();
    // The reason is joined into the text at once and not captured, since a string_view may not
    // outlive the call. Until he says yes m_entry stays None, so a no needs no cleaning up.
    MessageBoxUILayer::Ask(std::string(whyNotYet) + textOf("room_locked"), this, [this, way, scene] {
        beginEntry(way, scene);
        if (way == Entry::LockedRoom)
            request(CS_TAMBOHALL_DEBLOCK_ROOM);
        else
            request(CS_TAMBOHALL_ENTER_GAME, {.dwSceneID = std::uint32_t(scene), .iMatchID = matchOf(scene)});
        engine::notices().post(NotifyOnEnterRoomBegin);
    });
}

// --- not into it

// What he is told now is the end of it. In the flip variant he logs in anew, unless a game waits for him.
void SelectFieldModel::OnEnterRoomTimeout() {
    // As unsigned this is 4294967295. OnEnterRoomFailed casts it back to -1, which isn't among its
    // codes for a lost line.
    constexpr std::uint32_t kNoAnswer = -1;
    request(CS_TAMBOHALL_LEAVE_ROOM);
    // m_entry must still be set here, because OnEnterRoomFailed reads it through stopWaiting to
    // choose between asking again and telling him.
    if (leadsBack(m_entry) || !isPlayed(Play::FlipVariant)) return OnEnterRoomFailed({kNoAnswer});
    stopWaiting();
    // The button is ignored: whichever way he closes the message, he leaves the game and logs out.
    MessageBoxUILayer::ShowMessage({.text = textOf("EnterRoomFaildTips"), .answer = [](int) {
                                        GameModel::GetInstance().ReqLeaveGame();
                                        engine::notices().post(REQUEST_LOGOUT_DIRECT);
                                    }});
}

void SelectFieldModel::OnEnterRoomFailed(const TCMD_ENTER_ROOM_FAILED& refusal) {
    constexpr int kNoLine[] = {-8, -11, -12};
    const Entry entry = stopWaiting();
    // A RoomOfGame is raised to RunningGame, as he is now told of the game. A LockedRoom stays
    // one, so the next yes asks for the unlocking again.
    if (leadsBack(entry))
        return AskForWayBack(std::max(entry, Entry::RunningGame), m_nCurSceneId,
                             refusalText(kNotEntered, refusal.dwResultID, refusal.stResult) + "\n");
    // A table tells of a lost line itself, and what has become of its game once the line is back. One that he has left for
    // a friend's doesn't.
    if (entry == Entry::None && openTable() && std::ranges::count(kNoLine, int(refusal.dwResultID))) return;
    showRefusal(kNotEntered, refusal.dwResultID, refusal.stResult,
                {this, &SelectFieldModel::OnEnterRoomFailedCallback});
}

// For the ways that end without a room. OnEnterRoomSuccess calls endEntry directly, as it needs
// the kind before it knows which notices to post.
SelectFieldModel::Entry SelectFieldModel::stopWaiting() {
    engine::notices().post(NotifyOnEnterRoomEnd);
    LoadingLayer::HideLoadingLayer();
    return endEntry();
}

void SelectFieldModel::OnEnterRoomFailedCallback(int button) {
    if (button == MessageBoxUILayer::kCancel) return;
    GameModel::GetInstance().SetGameState(GAME_STATE_NONE);
    UIManager& screens = UIManager::GetInstance();
    screens.Close(UI_TYPE_GAME_RESULT);
    // Close also tells whether the screen was open, so the list appears only for someone who was
    // sitting at a table.
    if (screens.Close(UI_TYPE_GAME_CONTROLLER)) ShowSelectUI();
    // If the list of flip rooms is still open behind the game, it isn't opened a second time.
    if (screens.Close(UI_TYPE_FANFAN_GAME) && !screens.GetUILayer(UI_TYPE_FANFAN_SELECT_FIELD))
        ShowSelectUI();
    // Last, because ShowSelectUI asks IsMatchMode to choose the screen, and scene 0 would send a
    // match player to the ordinary rooms.
    leaveMatch();
}

void SelectFieldModel::OnEnterRoomLocked(const TCMD_ROOM_LOCKED& lock) {
    constexpr int kOnSearch = 1;
    const std::int32_t scene = std::int32_t(lock.dwSceneID);
    // The entry goes on with its timer and loading layer, and success or refusal is still to come.
    // A lock that names another scene, or is of another kind, ends the entry and asks him.
    if (m_entry != Entry::None && lock.iKind == kOnSearch && scene == m_nCurSceneId) {  // he is let in
        m_entry = std::max(m_entry, Entry::RoomOfGame);
        return;
    }
    // The kind of the old entry doesn't matter any more, since the way back is a LockedRoom from
    // here on.
    stopWaiting();
    engine::notices().post(NOTIFY_ONENTERROOM_LOCKED);
    AskForWayBack(Entry::LockedRoom, scene);
}

}  // namespace game

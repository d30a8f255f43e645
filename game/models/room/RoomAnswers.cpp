// What the room tells of the people at the table, and what becomes of the player's own wishes.
#include "game/board/model/ChessLogic.h"
#include "game/bridge/HallRecords.h"
#include "game/bridge/UserReport.h"
#include "game/bridge/room/UserManager.h"
#include "game/flip/messages/CXGameLogic.h"
#include "game/log/Log.h"
#include "game/models/friends/FriendModel.h"
#include "game/models/player/PlayerModel.h"
#include "game/models/room/GameModel.h"
#include "game/models/room/MatchingScreen.h"
#include "game/models/room/Refusal.h"
#include "game/models/room/SelectFieldModel.h"
#include "game/models/room/TableScreen.h"
#include "game/notices/Login.h"
#include "game/notices/Rooms.h"
#include "game/notices/Table.h"
#include "game/shell/screens/TipsLayer.h"
#include "game/shell/screens/ways/AroundGame.h"
#include "game/shell/screens/ways/Home.h"
#include "game/shell/screens/ways/Rooms.h"
#include "game/shell/screens/ways/Table.h"
#include "game/text/StringParser.h"
#include "hall/core/TamboHall.h"
#include "hall/room/MainSvrProtocolManagerImp.h"
#include "messages/room/BexoGameSvr.h"
#include "messages/runtime/Exchange.h"
#include "sdk/IOrvoAccountService.h"

namespace game {
namespace {

using namespace LogicSvc_PersonalInfo;

constexpr std::int32_t kMe = BIT_FLAG_QUERY_FACE_NICK | BIT_FLAG_QUERY_AVATAR | BIT_FLAG_QUERY_PLAYER_INFO |
                             BIT_FLAG_QUERY_SCENE_INFO | BIT_FLAG_QUERY_ZANK_VIP_INFO |
                             BIT_FLAG_QUERY_ONLINE_STATUS;
constexpr std::int32_t kOther = kMe | BIT_FLAG_QUERY_ECSYS | BIT_FLAG_QUERY_MATCH_INFO;
constexpr int kPlaying = 3;  // the status of who is in a running game

ChessLogic& board() {
    return ChessLogic::Singleton();
}

// What happens to a line while the app is away says nothing about the network.
void reportLine(const char* siguo, const char* fanfan) {
    if (!NetManager::sharedNetManager().isJustBack())
        UserReport::PostPLWReportEvent(isPlayed(Play::FlipVariant) ? fanfan : siguo);
}

}  // namespace

std::span<const GameModel::Route> GameModel::routes() {
    static constexpr Route kRoutes[] = {
        route<SC_TAMBOHALL_USER_LIST, &GameModel::OnUserEnterBeforeMe>,
        route<SC_TAMBOHALL_USER_ENTER, &GameModel::OnUserEnterAfterMe>,
        route<SC_TAMBOHALL_USER_EXIT, &GameModel::OnPlayerExit>,
        route<SC_TAMBOHALL_PLAYER_MONEY_CHANGE, &GameModel::OnPlayerMoneyChange>,
        route<SC_TAMBOHALL_PLAYER_OFFLINE, &GameModel::OnPlayerOffline>,
        route<SC_TAMBOHALL_PLAYER_RELOGIN, &GameModel::OnPlayerReplay>,
        route<SC_TAMBOHALL_SIT_DOWN_FAILED, &GameModel::OnSitdownFailed>,
        route<SC_TAMBOHALL_USER_READY, &GameModel::OnUserReady>,
        route<SC_TAMBOHALL_LEAVE_ROOM, &GameModel::OnLeaveRoom>,
        route<SC_TAMBOHALL_RECONNECT_STATE, &GameModel::OnDisconnectInGame>,
        route<SC_TAMBOHALL_CALL_PLAYER, &GameModel::OnCallPlayer>,
        route<SC_TAMBOHALL_GAME_MSG, &GameModel::OnGameMsg>,
        route<SC_TAMBOHALL_CHAT_MSG, &GameModel::OnChatMsg>,
    };
    return kRoutes;
}

// --- who comes

const BexoGameSvr::TPlayerDetailInfoBXG* GameModel::meInRoom() {
    auto* hall = SorvGame::GetTamboHallInstance();
    return hall ? &hall->part<SorvGame::CMainSvrProtocolManagerImp>().getPlayerDetailInfo() : nullptr;
}

// The first to be told of is the player himself, so that the others find their places on the drawn table.
void GameModel::OnUserEnterBeforeMe(const BexoGameSvr::TPlayerDetailInfoBXG& user) {
    const auto side = TakeSeat(user);
    if (!side) return;
    const bool isMe = user.dwPlayerUin == PlayerModel::GetInstance().GetMyUin();
    engine::notices().post(NOTIFY_ON_USER_ENTER_BEFORE_ME);
    if (isPlayed(Play::FlipVariant)) return SitAtFlipTable(user);

    GameManager& game = GameManager::GetInstance();
    if (!isMe) return game.HandleGameEvent(USER_ENTER{user.dwPlayerUin});
    game.HandleGameEvent(PLAYER_INFO{*side});
    if (user.nPlayerStatus != kPlaying) return engine::notices().post(NOTIFY_ONCHANGETABLESUCCESS);
    game.ReqReplayInfo();  // not every room tells the position by itself
}

void GameModel::OnUserEnterAfterMe(const BexoGameSvr::TPlayerDetailInfoBXG& user) {
    if (!TakeSeat(user)) return;
    engine::notices().post(NOTIFY_ON_USER_ENTER_AFTER_ME);
    if (!isPlayed(Play::FlipVariant))
        GameManager::GetInstance().HandleGameEvent(USER_ENTER{user.dwPlayerUin});
}

// The player is ready as soon as he sits, unless he comes back to a game that still runs. Its position leads to its table.
void GameModel::SitAtFlipTable(const BexoGameSvr::TPlayerDetailInfoBXG& user) {
    if (user.dwPlayerUin != PlayerModel::GetInstance().GetMyUin()) return;
    if (user.nPlayerStatus == kPlaying) return CXGameLogic::GetInstance().RequestGameInfo();
    for (const auto type : {UI_TYPE_FANFAN_SELECT_FIELD, UI_TYPE_HOME}) UIManager::GetInstance().Close(type);
    requestReady();
}

std::optional<SIDE> GameModel::TakeSeat(BexoGameSvr::TPlayerDetailInfoBXG user) {
    if (user.nSeatID < 0 || user.nSeatID >= SideCount) return std::nullopt;
    const SIDE side = SIDE(ToNewSeatId(user.nSeatID));
    user.nSeatID = side;
    const std::uint32_t uin = user.dwPlayerUin;
    PlayerModel& players = PlayerModel::GetInstance();
    TableSession& session = TableSession::GetInstance();
    const bool isMe = uin == players.GetMyUin();
    if (isMe) {
        board().SetMySide(side);
        m_bStandsUp = false;
    }
    session.m_adwSeatUin[side] = session.m_adwSeatUinKept[side] = uin;
    session.seats[side] = {.status = user.nPlayerStatus};
    UserManager::sharedUserManager().AddUser(user);
    players.AddPlayerFromProtocol(user);
    players.ReqPersonalInfo(uin, isMe ? kMe : kOther);
    return side;
}

// --- who goes

void GameModel::OnPlayerExit(const TCMD_NOTIFY_USEREXIT& exit) {
    constexpr int kNoSeat = 127;  // I have stood up
    TableSession& session = TableSession::GetInstance();
    const int side = exit.iSeatID == kNoSeat ? -1 : ToNewSeatId(exit.iSeatID);
    note("GameModel::OnPlayerExit cmd->nReason=" + std::to_string(exit.iReason) + ", nSeatID=" +
         std::to_string(exit.iSeatID) + ", m_myShSeat=" + std::to_string(session.GetMyServerSeat()));
    if (side < 0 || side == session.GetMyServerSeat()) return LoseSeat();
    if (side >= SideCount) return;
    UserManager::sharedUserManager().DeleteUserByUin(std::exchange(session.m_adwSeatUin[side], 0));
    const auto seat = seatOf(side);
    // He stands up from there himself, and may look for others already.
    if (!seat || (m_bStandsUp && !isRunning())) return;
    engine::notices().post(NOTIFY_RECONNECTOK_PLAYERSTAND, *seat);
    isPlayed(Play::FlipVariant) ? LoseOpponent() : LoseCompany(*seat, exit.iReason);
}

// I have stood up, or the room has done it.
void GameModel::LoseSeat() {
    const bool hadSeat = TableSession::GetInstance().GetMyServerSeat() >= 0;
    const bool isWish = std::exchange(m_bStandsUp, false);
    StandAlone();
    if (hadSeat) engine::notices().post(NOTIFY_RECONNECTOK_PLAYERSTAND, 0);
    if (isPlayed(Play::FlipVariant) && hadSeat && !isWish) return LeaveLostFlipTable();
    TableScreen* table = openTable();
    if (!table) return;
    table->InitPlayerHeadView();
    if (hadSeat) isWish ? table->LookForAnotherTable() : table->LoseSeat();
    if (!isWish || !isRunning() || isPlayed(Play::FlipVariant)) return;
    // A game that has begun here since I asked for it isn't mine.
    UIManager::GetInstance().Close(UI_TYPE_GAME_MATCH);
    table->refreshGameLayer();
    table->showTips(textOf("somebodyExit"));
}

std::optional<int> GameModel::seatOf(int side) const {
    if (!isPlayed(Play::FlipVariant)) return board().GetSeatbySide(side);
    return side < 0 ? std::nullopt
                    : std::optional(side == TableSession::GetInstance().GetMyServerSeat() ? 0 : 1);
}

void GameModel::EmptySeats() {
    UserManager::sharedUserManager().CleanUsers();
    TableSession::GetInstance().m_adwSeatUin = {};
}

void GameModel::StandAlone() {
    EmptySeats();
    FriendModel::GetInstance().ClearGroupMemberInfo();
}

// Nobody waits at a table of the flip variant: whose game doesn't come about, or goes on without him, chooses a room anew.
void GameModel::LeaveLostFlipTable() {
    if (GetGameState() != GAME_STATE_READY && !isRunning()) return;
    ReqLeaveGame();
    MessageBoxUILayer::ShowMessage(textOf("OnLeaveRoomErr0"));
}

// A game that he leaves ends by a word of its own.
void GameModel::LoseOpponent() {
    if (GetGameState() != GAME_STATE_READY) return;
    UIManager::GetInstance().GetUILayer(UI_TYPE_GAME_RESULT) ? GiveUpSeat() : LeaveFlipTable("somebodyExit");
}

void GameModel::LeaveFlipTable(const char* why) {
    ReqLeaveGame();
    TipsLayer::showTips(textOf(why));
}

// A game that runs goes on.
void GameModel::LoseCompany(int seat, int reason) {
    constexpr int kLeft = 0, kChangedTable = 6, kNoWord = 8;
    // In a game that screen introduces the players, and then lets it begin.
    const bool wasMatching = !isRunning() && UIManager::GetInstance().Close(UI_TYPE_GAME_MATCH);
    if (GetGameState() == GAME_STATE_READY) return LookForCompany(wasMatching);
    TableScreen* table = openTable();
    if (!table || reason == kChangedTable || reason == kNoWord) return;
    if (reason != kLeft) return table->showTips(textOf("ERR_STAND_UP"));
    if (!isRunning()) return;
    table->removeChessSprite(seat);
    table->InitPlayerHeadView();
}

// Without him no game comes about, and all look for another table.
void GameModel::LookForCompany(bool wasMatching) {
    GiveUpSeat();
    TableScreen* table = openTable();
    if (table) table->refreshGameLayer();
    if (UIManager::GetInstance().GetUILayer(UI_TYPE_GAME_RESULT)) return;
    if (table) return table->showTips(textOf("somebodyExit"));
    if (wasMatching) SelectFieldModel::GetInstance().ShowSelectUI();
}

void GameModel::GiveUpSeat() {
    StandAlone();
    SetGameState(GAME_STATE_NONE);
    requestStand();
}

// --- what else is told of them

void GameModel::OnPlayerMoneyChange(const TCMD_PLAYER_MONEY_CHANGE& change) {
    constexpr int kNewLevel = 7;
    const int side = ToNewSeatId(change.nSeatID);
    PlayerModel& players = PlayerModel::GetInstance();
    if (change.nReason == kNewLevel && seatOf(side) == 0) players.setLevelUpReward(change.llChange);
    if (side < 0 || side >= SideCount) return;
    PlayerOnlineInfo* player = players.GetPlayerInfo(m_adwSeatUinKept[side]);
    if (!player) return;
    player->llCoin = change.llMoney;
    if (seatOf(side) == 0)
        note("OnPlayerMoneyChange reason = " + std::to_string(change.nReason) +
             ", change = " + std::to_string(change.llChange) + ", money = " + std::to_string(change.llMoney));
    engine::notices().post(NOTIFY_ON_GAME_PLAYER_MONEY_CHANGED);
}

void GameModel::OnPlayerOffline(const TCMD_PLAYER& player) {
    engine::notices().post(NOTIFY_GAMEUSER_OFFLINE, GetUinByPlayerId(player.iPlayerID));
}

void GameModel::OnPlayerReplay(const TCMD_PLAYER& player) {
    engine::notices().post(NOTIFY_GAMEUSER_RELOGIN, GetUinByPlayerId(player.iPlayerID));
}

void GameModel::OnChatMsg(const TCMD_CHAT_MSG& message) {
    const int size =
        std::clamp<std::int32_t>(message.iDataLen, kChatHead, std::int32_t(message.abyData.size()));
    const TableChat chat{.uin = GetUinByPlayerId(message.iPlayerID),
                         .text = std::span(message.abyData).first(size).subspan(kChatHead)};
    GameManager::GetInstance().HandleUserChatMsg(chat.uin, chat.text);
    engine::notices().post(NOTIFY_ONCHATMSG, chat);
}

// --- refusals

void GameModel::OnSitdownFailed(const TCMD_SIT_DOWN_FAILED& refusal) {
    note("GameModel::OnSitdownFailed nResultID=" + std::to_string(int(refusal.dwResultID)));
    // A table that waits for its game has asked who sits there. His own seat he knows from the room's door, where he
    // also learns whether it still runs.
    if (openTable() && GetGameState() != GAME_STATE_READY) {
        if (const auto* me = meInRoom(); me && me->nPlayerStatus == kPlaying && isRunning())
            OnUserEnterBeforeMe(*me);
        return engine::notices().post(NOTIFY_RECONNECTFAILED);
    }
    FriendModel& friends = FriendModel::GetInstance();
    friends.m_readyMember.bReady = friends.m_groupMember.bReady = false;
    constexpr int kNoAnswer = -1;  // he may have got a seat
    if (int(refusal.dwResultID) == kNoAnswer && !isPlayed(Play::FlipVariant)) requestStand();
    StopWaiting();
    showRefusal(kNotSeated, refusal.dwResultID, refusal.stResult);
}

void GameModel::OnUserReady(const TCMD_NOTIFY_USERREADY& answer) {
    if (answer.iResultID == 0) return;  // the game's own message tells who is ready
    note("GameModel::OnUserReady nResultID=" + std::to_string(answer.iResultID) +
         ", nPlayerID=" + std::to_string(answer.iPlayerID));
    // A friend may have come meanwhile, and he waits for no stranger any more.
    if (FriendModel::GetInstance().m_groupMember.dwUin != 0 && GetGameState() != GAME_STATE_READY) return;
    StopWaiting();
    showRefusal(kNotReady, std::uint32_t(answer.iResultID), answer.stResult);
}

// He may try again.
void GameModel::StopWaiting() {
    if (isPlayed(Play::FlipVariant)) return ReqLeaveGame();
    SetGameState(GAME_STATE_NONE);
    UIManager::GetInstance().Close(UI_TYPE_GAME_MATCH);
    if (TableScreen* table = openTable()) {
        table->InitPlayerHeadView();
        table->InitGroupGameUI();
    }
}

// --- out of the room

void GameModel::OnLeaveRoom(const TCMD_LEAVE_ROOM& leaving) {
    constexpr int kLoggedInElsewhere = 3;
    EmptySeats();
    UnscheduleReqSitDown();
    // Its table may be about to open.
    if (isPlayed(Play::FlipVariant)) CXGameLogic::GetInstance().LeaveRoom();
    FriendModel::GetInstance().GroupPlayerEnterRoom();
    engine::notices().post(NOTIFY_ONLEAVEROOM);
    if (leaving.iReason != kLoggedInElsewhere) return OnLeaveGame(leaving.iReason, leaving.szReason);
    if (!openTable()) return tellLoggedInElsewhere(this);
    engine::notices().post(NOTIFY_ONMULTILOGIN_INGAME);
}

// The room's own words, where it has any, go before ours: it alone knows what has happened.
void GameModel::OnLeaveGame(int reason, std::string_view words) {
    constexpr int kLastKnown = 16, kLoginExpired = 8;
    if (reason == 0) return;
    const int known = reason > 0 && reason <= kLastKnown ? reason : 0;
    const std::string ours = textOf("OnLeaveRoomErr" + std::to_string(known));
    MessageBoxUILayer::ShowMessage({.text = words.empty() ? ours : std::string(words) + "\n" + ours,
                                    .answer = {this, [this](int) { DoLeaveGame(); }}});
    if (reason != kLoginExpired) return;
    if (auto* accounts = NOrvo::FindService<NOrvo::IOrvoAccountService>()) accounts->Logout();
}

// --- a lost line

void GameModel::OnDisconnectInGame(const TCMD_RECONNECT_STATE& reconnection) {
    using enum SorvGame::eumReconnect;
    auto& notices = engine::notices();
    switch (SorvGame::eumReconnect(reconnection.iState)) {
        case eStartRecon:
            notices.post(NOTIFY_ONDISCONNECT);
            return reportLine("NotifyOnNetworkDisconnectedInSiguoStartRecon",
                              "NotifyOnNetworkDisconnectedInFanfanStartRecon");
        case eEndRecon:
            if (TableScreen* table = openTable()) table->showTips(textOf("offlinefirst_tips"));
            if (isRunning()) notices.post(NOTIFY_RECONNECTFAILED);
            if (isPlayed(Play::FlipVariant) && openMatching())
                LeaveFlipTable("mattchFailed");  // the search is over with the line
            return reportLine("NotifyOnNetworkDisconnectedInSiguoEndRecon",
                              "NotifyOnNetworkDisconnectedInFanfanEndRecon");
        case eReconSuccess:
            if (isRunning())
                notices.post(NOTIFY_RECONNECTOK_PLAYERSTAND, -1);
            else
                notices.post(NOTIFY_RECONNECTOK_STOPMATCH);
            notices.post(NOTIFY_RECONNECTGAMEISFINISH);
            if (isPlayed(Play::FlipVariant) && GetGameState() == GAME_STATE_READY)
                LeaveFlipTable("mattchFailed");  // and so is the seat
            return reportLine("NotifyOnNetworkDisconnectedSiguoReconSucEndGame",
                              "NotifyOnNetworkDisconnectedFanfanReconSucEndGame");
        case eReconSuccessInGame:
            notices.post(NOTIFY_RECONNECTOK_GAMECONTINUE);
            return reportLine("NotifyOnNetworkDisconnectedSiguoReconSucInGame",
                              "NotifyOnNetworkDisconnectedFanfanReconSucInGame");
    }
}

// --- a word from the server

void GameModel::OnCallPlayer(const TCMD_CALL_PLAYER& call) {
    constexpr int kCoinGift = 3;
    const int size = call.iDataLen;  // which stands at an odd address there
    const auto data = std::span(call.abyData).first(std::clamp(size, 0, int(call.abyData.size())));
    if (call.nType != kCoinGift)
        return engine::notices().post(NOTIFY_FROM_SERVER,
                                      {{data.begin(), std::ranges::find(data, 0)}, call.nType});

    PlayerModel::GetInstance().ReqGetCoin();
    const auto gift = gemlo_pdx::readPush<BexoGameSvr::CNotifyPresentBeanPara>(data);
    if (gift)
        engine::notices().post(NOTIFY_ONCALLPLAYER, {gift->iRecvTime, gift->iBeanNum, gift->iMaxRecvTime});
}

}  // namespace game

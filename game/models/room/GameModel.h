// The table at which the player sits: who sits there with him, how far the game is, and his way in and out.
//
//     auto& table = GameModel::GetInstance();
//     table.requestSitDown();                       // what comes of it:
//
//     "NOTIFY_ON_USER_ENTER_BEFORE_ME"              each who sits there, the player first
//     "NOTIFY_ON_USER_ENTER_AFTER_ME"               somebody has come since
//     "NOTIFY_RECONNECTOK_PLAYERSTAND"              and somebody has gone
//     "NOTIFY_ON_GAME_PLAYER_MONEY_CHANGED"         somebody's coins
//     "NOTIFY_ONLEAVEROOM"                          the player is out of the room
//
// Of a refusal he has been told, and he can try again. Sides are the server's seats, which are the sides of the board;
// ChessLogic.h turns them into seats of the drawn table.
//
// The model hears the room for everybody. What happens on the board goes on to the table's screen (TableScreen.h);
// notices tell of it whoever else shows it.
#pragma once

#include "clocks/Clocks.h"
#include "game/board/messages/GameManager.h"
#include "game/board/messages/MoveNumbers.h"
#include "game/models/NetModel.h"
#include "game/models/room/FanfanRoom.h"
#include "game/models/room/TableQuestions.h"
#include "game/models/room/TipsCfg.h"
#include "game/playing/Playing.h"
#include "game/settings/player/TableSession.h"

namespace game {

class GameModel : public NetModel<GameModel>, public GameMessage {
public:
    using Uins = std::array<std::uint32_t, SideCount>;

    GameModel() { GameManager::GetInstance().connect(*this); }
    ~GameModel() override;
    void Init() override;
    void forgetPlayer() override;

    // --- The game. The table's board keeps how far it is, also for the flip variant.
    GAME_STATE GetGameState() const { return ChessLogic::Singleton().m_gameState; }
    void SetGameState(GAME_STATE state);
    bool isRunning() const;  // also when he is out of it
    const SIDE& m_order = GameManager::GetInstance().gameData().sideToMove;
    std::array<bool, SideCount> m_abReady{};
    std::array<bool, SideCount> m_abOut{};  // who has lost already

    void heard(const GameEvent& event) override;  // from GameManager.h
    TableQuestions questions;                     // of the others, to the player

    // --- Who sits where, by side. The session keeps it. 0: nobody
    const Uins& m_adwSeatUin = TableSession::GetInstance().m_adwSeatUin;
    const Uins& m_adwSeatUinKept = TableSession::GetInstance().m_adwSeatUinKept;  // or who sat there last
    int GetServerSeat(std::uint32_t uin) const;                                   // -1: he has not sat here
    static std::uint32_t GetUinByPlayerId(std::int32_t playerId);  // by the room's number of him
    bool CheckAllPlayerSitDown() const;                            // nobody is missing
    static const BexoGameSvr::TPlayerDetailInfoBXG* meInRoom();    // as its door has told; null: no hall
    static int ToNewSeatId(int chair);  // where only two sit, the room calls their seats 0 and 1
    static int Get2PlayerLocalSeat(std::uint32_t uin);  // whoever isn't me is the other; -1: more sit here
    void ClearTable();                  // for another room
    void EmptySeats();                  // the player has none, either

    // --- To the room server
    void requestSitDown(std::uint32_t inviteKey = 0);
    void ScheduleReqSitDown(float seconds, std::uint32_t inviteKey = 0);
    void UnscheduleReqSitDown();
    void requestReady() override { request(CS_TAMBOHALL_READY); }
    void requestStand();
    void SendGameMsg(std::span<const std::uint8_t> frame) override;
    void requestReconnectMainSvr() { request(CS_TAMBOHALL_RECONNECT_MAINSVR); }
    void requestTable() { request(CS_TAMBOHALL_START_REPLAY); }  // who sits there, and how their game stands
    void RequestGroupMemberReady() { request(CS_TAMBOHALL_GROUP_MEMBER_READY); }
    void SendChatMsg(std::string_view text) override;
    static void ReqGiveUp() { GameManager::GetInstance().ProcessGameSurrender(); }
    void OnGiveUpAgreeCallback(int button);  // to the partner who wants to give up

    void requestExitGame(bool clearTeam);  // out of the room; the screens stay
    void DoLeaveGame();                    // back to the list of rooms
    void ReqLeaveGame() { requestExitGame(true), DoLeaveGame(); }
    void TellUnseenEnd();  // of a game that was over before his line was back; his OK leads out of the room

    // --- The piece tracker: how many pieces a seat has lost, by the tracker's own codes for their kinds (0 to 31). The
    // player counts them, and the server keeps the counts of his opponents' seats, 2 and 3.
    bool m_bRecordChessOn = false;
    int GetRecordChess(int seat, int code) const;
    void AddRecordChess(int seat, int code) { ChangeRecordChess(seat, code, 1); }
    void MinusRecordChess(int seat, int code) { ChangeRecordChess(seat, code, -1); }
    void ClearOneRecordChess(int seat, int code) { ChangeRecordChess(seat, code, -GetMaxChessNum(code)); }
    void ClearRecordChess() { m_aiRecordChess = {}; }
    void InitRecordChess();  // all that can be counted of his opponents is gone
    static int GetMaxChessNum(int code);

    std::string m_strChatInput;  // of the chat panel: what is written but not sent

    static const TTipsCfg* GetTipsCfg(int id) { return configTable<TipsCfgLoader>().find(id); }  // null: none
    static std::tm GetCurTime() { return clocks::local(); }

private:
    friend NetModel;
    static std::span<const Route> routes();

    // --- what happens on the board
    void OnGameMsg(const TCMD_GAME_MSG& message);
    DEAD_COUNTS deadCounts() const override { return {m_aiRecordChess[2], m_aiRecordChess[3]}; }
    struct Hearing;

    // --- who comes and goes
    void OnUserEnterBeforeMe(const BexoGameSvr::TPlayerDetailInfoBXG& user);
    void OnUserEnterAfterMe(const BexoGameSvr::TPlayerDetailInfoBXG& user);
    std::optional<SIDE> TakeSeat(BexoGameSvr::TPlayerDetailInfoBXG user);
    void OnPlayerExit(const TCMD_NOTIFY_USEREXIT& exit);
    void OnPlayerMoneyChange(const TCMD_PLAYER_MONEY_CHANGE& change);
    void OnPlayerOffline(const TCMD_PLAYER& player);
    void OnPlayerReplay(const TCMD_PLAYER& player);
    void OnChatMsg(const TCMD_CHAT_MSG& message);

    // --- the player's own way
    void OnSitdownFailed(const TCMD_SIT_DOWN_FAILED& refusal);
    void OnUserReady(const TCMD_NOTIFY_USERREADY& answer);
    void StopWaiting();
    void SitAtFlipTable(const BexoGameSvr::TPlayerDetailInfoBXG& user);
    void OnLeaveRoom(const TCMD_LEAVE_ROOM& leaving);
    void OnLeaveGame(int reason, std::string_view words);
    void OnDisconnectInGame(const TCMD_RECONNECT_STATE& reconnection);
    void OnCallPlayer(const TCMD_CALL_PLAYER& call);

    void StandAlone();  // without the friend who played along
    void LoseSeat();
    void LoseOpponent();
    void LoseCompany(int seat, int reason);
    void LookForCompany(bool wasMatching);
    void GiveUpSeat();
    void LeaveLostFlipTable();
    void LeaveFlipTable(const char* why);
    bool hasStoodUp() const;
    void takeContext(const GAME_CONTEXT_DATA& context);
    std::optional<int> seatOf(int side) const;          // of the drawn table
    const PlayerOnlineInfo* playerOn(SIDE side) const;  // null: nobody, or a stranger
    void ChangeRecordChess(int seat, int code, int by);

    static constexpr int kChatHead = 11;  // of the chat's own, before the text

    FanfanRoom m_fanfanRoom;
    std::optional<Playing> game_;
    std::int64_t m_coinsBefore = 0;  // his coins before the latest game; 0 when unknown
    engine::Ref m_unseenEnd;         // owns the word on a game that has ended without him
    bool m_bStandsUp = false;        // he wants to, and the room hasn't answered yet
    MoveNumbers m_moves;
    SIDE m_chairGiveUp = 0;  // the partner who asks
    std::array<std::array<std::int8_t, 32>, SideCount> m_aiRecordChess{};
};

}  // namespace game

// A game of the flip variant between the room server and the table. What comes is read once and applied to the rules;
// then the table hears of it, and last a notice is posted for whoever else shows it. What the table asks for is built
// here.
//
//     auto& game = CXGameLogic::GetInstance();
//     game.OnGameMessage(frame);                    // from the model that hears the room
//     game.m_GameRule.at({2, 5});
//     game.RequestOpenChess({2, 5});
//
// Chairs are the server's, 0 and 1; who sits there, TableSession.h knows. The rules stay as they are when the game ends,
// for the result is shown above its last position.
#pragma once

#include "game/board/messages/MoveNumbers.h"
#include "game/flip/messages/FFGameEvents.h"
#include "game/flip/messages/FFGameRoom.h"

namespace game::inline ZankJQFFQ_NAMESPACE {

enum eFFResult : std::int32_t { FF_RESULT_NONE = -1, FF_RESULT_DRAW, FF_RESULT_WIN, FF_RESULT_LOSS };

class CXGameLogic {
public:
    static CXGameLogic& GetInstance();

    CXGameLogic();
    CXGameLogic(const CXGameLogic&) = delete;
    CXGameLogic& operator=(const CXGameLogic&) = delete;
    void connect(FFGameRoom& room) { m_pRoom = &room; }
    FFGameRoom& room() { return *m_pRoom; }

    // --- The game
    CXGameRule m_GameRule;
    std::array<FFLatestOpen, FFChairs> m_stLatestOpen{};  // while colours are sought
    std::array<bool, FFChairs> m_abOffline{};
    std::int32_t m_nCountDown = 0;  // seconds that were left when the whole position came
    FF_END_INFO m_stEndInfo;        // of the last game
    eFFResult m_MyResult = FF_RESULT_NONE;
    bool isPlaying() const { return m_GameRule.m_nGameState != FF_STATE_NONE; }
    bool isSideResolved() const { return m_GameRule.m_nGameState == FF_STATE_RESOLVED; }

    void Initialize();  // forgets the game
    void EnterRoom();
    void LeaveRoom();  // whatever the room still says is not heard

    // --- Who sits where; -1: nobody
    int GetMyChairID() const;
    int GetOppoChairID() const;
    eChessSide GetMySide() const;
    bool IsMyTurn() const { return GetMyChairID() == m_GameRule.m_ucCurChair; }
    bool IsMyStartTurn() const { return GetMyChairID() == m_GameRule.m_ucFirstChair; }

    // --- To the room server
    void RequestOpenChess(stBoardPos cell);
    void RequestMoveChess(stBoardPos from, stBoardPos to, std::span<const eDirection> path);
    void RequestGameAction(eFFAction action, std::uint8_t param);
    void RequestGameInfo();  // the whole position
    void OnReqDrawCallback(bool agrees);

    // --- From there
    void OnGameMessage(std::span<const std::uint8_t> frame);

private:
    void on(const tagXSettingData& setting);
    void on(const FF_STATE_INFO& state);
    void on(const FF_CHESS_STEPS& steps);
    void on(const FF_START_INFO& start);
    void on(const FF_SIDE_RESOLVE& resolved);
    void on(const FF_OPEN_CHESS& flip);
    void on(const FF_MOVE_CHESS& move);
    void on(const FF_GAME_ACTION& action);
    void on(const FF_END_INFO& end);
    void on(const FF_READY& ready);
    void on(const FF_OFFLINE& offline);
    void on(const FF_RECONNECT_INFO& reconnection);

    void StartGameUI();
    void turnPassed(bool isKnownGame);
    void warnOfRepeats();
    FFGameBoard* board();

    FFGameRoom* m_pRoom;
    std::array<bool, FFChairs> m_abReady{};  // for the next game
    MoveNumbers m_moves;                     // and flips
    bool m_bInRoom = true;
};

}  // namespace game::inline ZankJQFFQ_NAMESPACE

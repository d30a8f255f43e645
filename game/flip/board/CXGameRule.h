// A game of the flip variant: what stands where, whose turn it is, and what may be done. The referee decides: it deals,
// gives the colours out and ends the game. This applies what it says, and tells beforehand what it will refuse.
//
//     CXGameRule rule;
//     rule.InitChessBoard();
//     rule.StartGame(0);                                     // chair 0 begins
//     rule.OpenChess({2, 5}, FF_SIDE_RED, FF_CHESS_BOMB);
//     rule.ResolveSides({FF_SIDE_RED, FF_SIDE_BLUE});        // from now on pieces move
//     if (auto path = rule.CanMoveChess({2, 5}, {2, 6})) ...
//
// A referee has a rule of its own, and beside it what lies under the face-down pieces. Cells are those of the board;
// whoever has them from outside looks at `onBoard` first.
#pragma once

#include <optional>
#include <span>

#include "game/flip/board/FFBoardMap.h"

namespace game::inline ZankJQFFQ_NAMESPACE {

// What the room plays by. The limits at the end are the referee's.
struct tagXSettingData {
    std::int32_t nForbidBombOnFlag = 0;  // 1: no bomb goes against a flag that has mines left
    std::int32_t nLowestClearsMine = 0;  // 1: the lowest kind that is left may give itself for a mine
    std::int32_t nLowestTakesFlag = 0;   // 1: and only it takes the flag
    std::int32_t nMaxNoCaptureSteps = 0;
    std::int32_t nMaxSteps = 0;
    std::int32_t nMaxTimeouts = 0;
    std::int32_t nMaxRepeatMoves = 0;
};

enum eFFGameState : std::uint8_t {
    FF_STATE_NONE,
    FF_STATE_FLIPPING,  // nobody has a colour yet
    FF_STATE_RESOLVED,
};

class CXGameRule {
public:
    using Counts = std::array<std::array<std::uint8_t, FFChessTypes>, FFSides>;  // by colour and kind

    static constexpr std::array<std::uint8_t, FFChessTypes> m_ucChessCount = {3, 3, 3, 2, 2, 2,
                                                                              2, 1, 1, 3, 2, 1};

    tagXSettingData m_stSetting;
    std::array<std::array<stChessNode, FFRows>, FFColumns> m_astChessNode{};
    Counts m_ucOpenCount{};  // face-up on the board
    Counts m_ucDeadCount{};
    std::array<eChessSide, FFChairs> m_eChairSide = {FF_SIDE_UNKNOWN, FF_SIDE_UNKNOWN};
    std::vector<stChessStep> m_vecChessStep;
    eFFGameState m_nGameState = FF_STATE_NONE;
    std::uint8_t m_ucFirstChair = 0;
    std::uint8_t m_ucCurChair = 0;
    std::array<std::int32_t, FFChairs> m_nTurnCount{};

    stChessNode& at(stBoardPos cell) { return m_astChessNode[cell.x][cell.y]; }
    const stChessNode& at(stBoardPos cell) const { return m_astChessNode[cell.x][cell.y]; }
    eChessSide sideToMove() const { return m_eChairSide[m_ucCurChair]; }
    int minesLeft(eChessSide side) const;

    // --- The game goes on. Each tells whether the turn has gone to the other chair, as it does while a game runs.
    void InitChessBoard();  // all pieces face-down; the state stays
    void StartGame(std::uint8_t firstChair);
    void ResolveSides(std::array<eChessSide, FFChairs> sides);
    void EndGame() { m_nGameState = FF_STATE_NONE; }
    bool OpenChess(stBoardPos cell, eChessSide side, eChessType type);
    bool MoveChess(const stChessStep& move);
    bool Pass();
    bool Timeout();

    // --- What may be done
    bool CanOpenChess(stBoardPos cell) const;
    bool CanSelectChess(stBoardPos cell) const;  // it is his, and can move
    eChessNodeVSResult ChessNodeVS(stBoardPos from, stBoardPos to) const;
    std::optional<FFPath> CanMoveChess(stBoardPos from, stBoardPos to) const;  // the way there
    bool CanMoveChess(stBoardPos from, stBoardPos to, std::span<const eDirection> path) const;  // this way
    std::vector<stBoardPos> GetAllCanMovePos(stBoardPos from) const;  // whosever turn it is

    // --- What has happened
    const stChessStep* GetLastChessStep() const;  // null before the first
    struct Repeats {
        int count = 0;  // how often the last move was made, itself included
        int span = 0;   // within how many turns of that player
    };
    Repeats GetRepeatMoveCount() const;
    std::array<int, FFChessTypes> CountOpenChess(eChessSide side) const;  // face-up pieces of each kind
    bool CheckChessTypeNum(eChessSide side) const;  // no kind shows more often than there are pieces of it

private:
    bool NextTurn();
    void remove(stBoardPos cell);
    eChessType lowestLeft(eChessSide side) const;
    bool isMovable(stBoardPos cell) const;
    eChessNodeVSResult againstMine(const stChessNode& attacker) const;
    eChessNodeVSResult againstFlag(const stChessNode& attacker, eChessSide flag) const;

    bool isFreeRailway(stBoardPos cell) const;
    FFPath searchPath(stBoardPos from, stBoardPos to) const;  // empty: there is none
    FFPath searchStraight(stBoardPos from, stBoardPos to, eDirection direction) const;
    FFPath searchRailway(stBoardPos from, stBoardPos to) const;
};

}  // namespace game::inline ZankJQFFQ_NAMESPACE

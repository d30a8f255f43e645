/*
 * Applies to one game what the referee sends: the actions change the board and its counters, log a
 * step in m_vecChessStep and end in NextTurn(). They don't ask whether a move is legal; that is
 * left to the const queries, which change nothing. The dead counts kept by remove() feed back into
 * ChessNodeVS(), since taking mines and flags can depend on what is left. Call InitChessBoard()
 * before StartGame(), because it puts the chairs back to 0, and ResolveSides() before any piece
 * can be selected.
 */
#include "game/flip/board/CXGameRule.h"

#include <algorithm>
#include <functional>
#include <utility>

namespace game::inline ZankJQFFQ_NAMESPACE {
namespace {

constexpr bool canMove(eChessType type) {
    return type <= FF_CHESS_MARSHAL || type == FF_CHESS_BOMB;
}

// A capture is FF_VS_WIN as well; only toNode tells it from a walk onto an empty cell.
bool isPlainMove(const stChessStep& step) {
    return step.stepType == FF_STEP_MOVE && step.result == FF_VS_WIN && !step.toNode.bExist;
}

}  // namespace

// --- the game goes on

void CXGameRule::InitChessBoard() {
    for (const stBoardPos cell : FFCells) at(cell) = ffBoardMap().isCamp(cell) ? stChessNode{} : FFFaceDown;
    m_ucFirstChair = m_ucCurChair = 0;
    m_eChairSide = {FF_SIDE_UNKNOWN, FF_SIDE_UNKNOWN};
    m_vecChessStep.clear();
    m_ucOpenCount = m_ucDeadCount = {};
}

void CXGameRule::StartGame(std::uint8_t firstChair) {
    m_ucFirstChair = m_ucCurChair = firstChair;
    m_nTurnCount = {};
    m_nGameState = FF_STATE_FLIPPING;
}

void CXGameRule::ResolveSides(std::array<eChessSide, FFChairs> sides) {
    m_eChairSide = sides;
    m_nGameState = FF_STATE_RESOLVED;
}

// side and type index the counters, so both must be real ones, not the unknown values that
// remove() skips.
bool CXGameRule::OpenChess(stBoardPos cell, eChessSide side, eChessType type) {
    at(cell) = {.bExist = true, .nSide = side, .nType = type};
    m_vecChessStep.push_back({.stepType = FF_STEP_OPEN, .from = cell, .fromNode = at(cell)});
    // Set after the step is logged, so that fromNode keeps the piece as it was before it was
    // turned up.
    at(cell).bOpen = true;
    std::uint8_t& open = m_ucOpenCount[side][type];
    open = std::min<std::uint8_t>(open + 1, m_ucChessCount[type]);
    return NextTurn();
}

// Both cells are first written from the move itself, so the outcome rests on what the referee saw
// even if this board had drifted. FF_VS_LOSE takes only the attacker, FF_VS_BOTH_DIE both.
bool CXGameRule::MoveChess(const stChessStep& move) {
    at(move.from) = move.fromNode;
    at(move.to) = move.toNode;
    m_vecChessStep.push_back(move);
    if (move.result == FF_VS_WIN || move.result == FF_VS_BOTH_DIE) remove(move.to);
    if (move.result == FF_VS_LOSE || move.result == FF_VS_BOTH_DIE) remove(move.from);
    // Comes after remove(move.to), or the victor would be counted as dead in place of its victim.
    if (move.result == FF_VS_WIN) at(move.to) = std::exchange(at(move.from), {});
    return NextTurn();
}

// Unlike Timeout(), this logs its step even when no game runs; only the turn stays where it is.
bool CXGameRule::Pass() {
    m_vecChessStep.push_back({.stepType = FF_STEP_PASS});
    return NextTurn();
}

bool CXGameRule::Timeout() {
    if (m_nGameState == FF_STATE_NONE) return false;
    m_vecChessStep.push_back({.stepType = FF_STEP_TIMEOUT});
    return NextTurn();
}

bool CXGameRule::NextTurn() {
    if (m_nGameState == FF_STATE_NONE) return false;
    // Charged to the chair that has just acted, hence before the switch.
    ++m_nTurnCount[m_ucCurChair];
    m_ucCurChair = 1 - m_ucCurChair;
    return true;
}

void CXGameRule::remove(stBoardPos cell) {
    const stChessNode gone = std::exchange(at(cell), {});
    if (gone.nSide == FF_SIDE_UNKNOWN || gone.nType == FF_CHESS_UNKNOWN) return;
    std::uint8_t& open = m_ucOpenCount[gone.nSide][gone.nType];
    std::uint8_t& dead = m_ucDeadCount[gone.nSide][gone.nType];
    // A piece may be missing from the open count, and an unsigned 0 would wrap to 255. The cap on
    // dead keeps minesLeft() from falling below 0.
    if (open > 0) --open;
    dead = std::min<std::uint8_t>(dead + 1, m_ucChessCount[gone.nType]);
}

// --- what may be done

bool CXGameRule::isMovable(stBoardPos cell) const {
    return at(cell).bExist && at(cell).bOpen && canMove(at(cell).nType);
}

// onBoard() must come before at(), which indexes without a check.
bool CXGameRule::CanOpenChess(stBoardPos cell) const {
    return m_nGameState != FF_STATE_NONE && cell.onBoard() && at(cell).bExist && !at(cell).bOpen;
}

bool CXGameRule::CanSelectChess(stBoardPos cell) const {
    return m_nGameState == FF_STATE_RESOLVED && cell.onBoard() && isMovable(cell) &&
           at(cell).nSide == sideToMove();
}

int CXGameRule::minesLeft(eChessSide side) const {
    return m_ucChessCount[FF_CHESS_MINE] - m_ucDeadCount[side][FF_CHESS_MINE];
}

// Of all that are not gone, face-down ones included.
eChessType CXGameRule::lowestLeft(eChessSide side) const {
    // Relies on the kinds being numbered by rank from engineer to marshal. A bomb is the lowest
    // only once all of these are dead.
    for (int type = FF_CHESS_ENGINEER; type <= FF_CHESS_MARSHAL; ++type)
        if (m_ucDeadCount[side][type] < m_ucChessCount[type]) return eChessType(type);
    const bool hasBomb = m_ucDeadCount[side][FF_CHESS_BOMB] < m_ucChessCount[FF_CHESS_BOMB];
    return hasBomb ? FF_CHESS_BOMB : FF_CHESS_UNKNOWN;
}

// Judges the encounter alone, not the way there or whose turn it is; both cells must be on the
// board. An empty cell is settled before the camp test, so that a free camp can be entered.
eChessNodeVSResult CXGameRule::ChessNodeVS(stBoardPos from, stBoardPos to) const {
    const stChessNode &attacker = at(from), &target = at(to);
    if (!isMovable(from)) return FF_VS_FORBIDDEN;
    if (!target.bExist) return FF_VS_WIN;
    if (!target.bOpen || target.nSide == attacker.nSide || ffBoardMap().isCamp(to)) return FF_VS_FORBIDDEN;

    if (target.nType == FF_CHESS_BOMB) return FF_VS_BOTH_DIE;
    if (target.nType == FF_CHESS_MINE) return againstMine(attacker);
    if (target.nType == FF_CHESS_FLAG) return againstFlag(attacker, target.nSide);
    if (attacker.nType == FF_CHESS_BOMB || attacker.nType == target.nType) return FF_VS_BOTH_DIE;
    // A weaker attacker is refused rather than lost.
    return attacker.nType > target.nType ? FF_VS_WIN : FF_VS_FORBIDDEN;
}

eChessNodeVSResult CXGameRule::againstMine(const stChessNode& attacker) const {
    // Comes first, so that an engineer who is also the lowest left still survives the mine.
    if (attacker.nType == FF_CHESS_ENGINEER) return FF_VS_WIN;
    const bool givesItself =
        m_stSetting.nLowestClearsMine == 1 && attacker.nType == lowestLeft(attacker.nSide);
    return attacker.nType == FF_CHESS_BOMB || givesItself ? FF_VS_BOTH_DIE : FF_VS_FORBIDDEN;
}

eChessNodeVSResult CXGameRule::againstFlag(const stChessNode& attacker, eChessSide flag) const {
    const bool isBomb = attacker.nType == FF_CHESS_BOMB;
    const bool mayTake = minesLeft(flag) == 0 &&
                         (m_stSetting.nLowestTakesFlag != 1 || attacker.nType == lowestLeft(attacker.nSide));
    if (mayTake) return isBomb ? FF_VS_BOTH_DIE : FF_VS_WIN;
    // FF_VS_LOSE spends the bomb and leaves the flag. It also applies with no mines left, if
    // nLowestTakesFlag is 1 and the bomb isn't the lowest.
    return isBomb && m_stSetting.nForbidBombOnFlag != 1 ? FF_VS_LOSE : FF_VS_FORBIDDEN;
}

// --- what has happened

const stChessStep* CXGameRule::GetLastChessStep() const {
    // Points into the vector, so it may dangle once another step is logged.
    return m_vecChessStep.empty() ? nullptr : &m_vecChessStep.back();
}

CXGameRule::Repeats CXGameRule::GetRepeatMoveCount() const {
    // 64 bits wide, because 4 * limit below can exceed 32.
    const auto steps = std::int64_t(m_vecChessStep.size());
    const std::int64_t limit = m_stSetting.nMaxRepeatMoves;
    if (limit < 1 || steps == 0 || !isPlainMove(m_vecChessStep.back())) return {};

    // The piece's own way back, turn by turn of its player.
    const stChessStep& last = m_vecChessStep.back();
    stBoardPos cell = last.to;
    Repeats repeats;
    int turns = 0;
    // Turns alternate, so every second step is the same player's. With limit 3 and five steps a-b,
    // c-d, b-a, d-c, a-b, k runs 4, 2, 0; the first and last match, giving count 2 and span 3.
    for (std::int64_t k = steps - 1; k >= std::max<std::int64_t>(steps - 4 * limit, 0); k -= 2) {
        const stChessStep& step = m_vecChessStep[k];
        ++turns;
        // Still a turn for the span, but it brought no piece to a new cell.
        if (step.stepType != FF_STEP_MOVE || step.result != FF_VS_WIN) continue;
        // Follows this one piece back, so that a twin making the same move isn't counted.
        if (step.to == cell) cell = step.from;
        const bool isSame = isPlainMove(step) && step.from == cell && step.from == last.from &&
                            step.to == last.to && step.fromNode.nSide == last.fromNode.nSide &&
                            step.fromNode.nType == last.fromNode.nType;
        if (isSame) repeats = {repeats.count + 1, turns};
    }
    return repeats;
}

std::array<int, FFChessTypes> CXGameRule::CountOpenChess(eChessSide side) const {
    std::array<int, FFChessTypes> shown{};
    for (const stBoardPos cell : FFCells) {
        const stChessNode& node = at(cell);
        if (node.bExist && node.bOpen && node.nSide == side && node.nType < FFChessTypes) ++shown[node.nType];
    }
    return shown;
}

bool CXGameRule::CheckChessTypeNum(eChessSide side) const {
    // Compares kind by kind: two open marshals fail against the 1 there is.
    return std::ranges::equal(CountOpenChess(side), m_ucChessCount, std::less_equal());
}

}  // namespace game::inline ZankJQFFQ_NAMESPACE

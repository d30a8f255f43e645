/*
 * Deals the pieces from a seed and lets `rule_` judge and carry out what the chairs do. An action
 * from a chair that isn't on turn, or after a result is set, is refused before anything changes.
 * An accepted one changes `rule_` first; then `settle` looks at the position for the chair now on
 * turn, unless a taken flag or one timeout too many leads straight to `end`.
 */
#include "localserver/flip/FlipReferee.h"

#include <algorithm>

namespace localserver {

using namespace game;

namespace {

std::vector<stChessNode> allPieces() {
    std::vector<stChessNode> pieces;
    for (const eChessSide side : {FF_SIDE_RED, FF_SIDE_BLUE})
        for (int type = 0; type < FFChessTypes; ++type)
            pieces.insert(pieces.end(), CXGameRule::m_ucChessCount[type],
                          {.bExist = true, .nSide = side, .nType = eChessType(type)});
    return pieces;
}

}  // namespace

FlipReferee::FlipReferee(const tagXSettingData& setting, int firstChair, unsigned seed) {
    rule_.m_stSetting = setting;
    rule_.InitChessBoard();
    rule_.StartGame(std::uint8_t(firstChair));
    auto pieces = allPieces();
    std::ranges::shuffle(pieces, std::mt19937(seed));
    for (const stBoardPos cell : FFCells) {
        // Only cells that InitChessBoard has filled get a piece, so there must be no more of them
        // than `allPieces` returns.
        if (!rule_.at(cell).bExist) continue;
        dealt_[cell.x][cell.y] = pieces.back();
        pieces.pop_back();
    }
}

// --- what the players do

std::optional<stChessNode> FlipReferee::flip(int chair, stBoardPos cell) {
    if (!isTurnOf(chair) || !rule_.CanOpenChess(cell)) return std::nullopt;
    const stChessNode piece = dealt_[cell.x][cell.y];
    rule_.OpenChess(cell, piece.nSide, piece.nType);
    quietSteps_ = 0;
    // Comes after OpenChess, so that `latestFlips` finds this piece as the newest.
    if (rule_.m_nGameState == FF_STATE_FLIPPING) resolveSides(chair);
    settle();
    return piece;
}

std::optional<stChessStep> FlipReferee::move(int chair, stBoardPos from, stBoardPos to,
                                             std::span<const eDirection> way) {
    if (!isTurnOf(chair) || way.empty() || !from.onBoard() || !to.onBoard()) return std::nullopt;
    if (!rule_.CanMoveChess(from, to, way)) return std::nullopt;
    const stChessStep step{.stepType = FF_STEP_MOVE,
                           .result = rule_.ChessNodeVS(from, to),
                           .from = from,
                           .to = to,
                           .fromNode = rule_.at(from),
                           .toNode = rule_.at(to)};
    rule_.MoveChess(step);
    // A fight sets the count back even if the attacker loses it. Passes and timeouts leave the
    // count as it is.
    quietSteps_ = step.toNode.bExist ? 0 : quietSteps_ + 1;
    const bool isTaken = step.toNode.nType == FF_CHESS_FLAG && step.result != FF_VS_LOSE;
    isTaken ? end({End::FlagTaken, chairOf(step.toNode.nSide)}) : settle();
    return step;
}

bool FlipReferee::pass(int chair) {
    if (!isTurnOf(chair)) return false;
    rule_.Pass();
    settle();
    return true;
}

bool FlipReferee::runOutOfTime(int chair) {
    if (!isTurnOf(chair)) return false;
    rule_.Timeout();
    // Counted over the whole game, not in a row: with a limit of 3, the chair's third timeout
    // loses.
    if (++timeouts_[chair] >= rule_.m_stSetting.nMaxTimeouts)
        end({End::OutOfTime, chair});
    else
        settle();
    return true;
}

// --- the colours

// Every step gives the turn away, so each second one was his.
FlipReferee::Pieces FlipReferee::latestFlips(int chair) const {
    Pieces latest;
    auto next = latest.begin();
    const auto& steps = rule_.m_vecChessStep;
    // With first chair 1, steps 0 to 3 belong to chairs 1, 0, 1, 0, so chair 0 gets steps 3 and 1.
    // This holds only while each turn adds exactly one step.
    for (std::size_t i = steps.size(); i-- > 0 && next != latest.end();)
        if (steps[i].stepType == FF_STEP_OPEN && (rule_.m_ucFirstChair + i) % FFChairs == std::size_t(chair))
            *next++ = steps[i].fromNode;
    return latest;
}

void FlipReferee::resolveSides(int chair) {
    const auto [newest, previous] = latestFlips(chair);
    // Red and then blue decides nothing; a second blue in a row gives this chair blue and the
    // other one the opposite side.
    if (!previous.bExist || newest.nSide != previous.nSide) return;
    std::array<eChessSide, FFChairs> sides;
    sides[chair] = newest.nSide;
    sides[1 - chair] = opponentOf(newest.nSide);
    rule_.ResolveSides(sides);
}

// --- the end

bool FlipReferee::canAct(int chair) const {
    const eChessSide side = rule_.m_eChairSide[chair];
    return std::ranges::any_of(FFCells, [&](stBoardPos cell) {
        const stChessNode& piece = rule_.at(cell);
        return rule_.CanOpenChess(cell) || (piece.nSide == side && !rule_.GetAllCanMovePos(cell).empty());
    });
}

void FlipReferee::settle() {
    const tagXSettingData& limits = rule_.m_stSetting;
    const int next = rule_.m_ucCurChair;
    // The turn has passed on, so `1 - next` made the last step and loses by repeating it. A limit
    // of 0 counts as 1, or a count of 0 would end the game.
    if (rule_.GetRepeatMoveCount().count >= std::max(limits.nMaxRepeatMoves, 1))
        end({End::Repeated, 1 - next});
    else if (quietSteps_ >= limits.nMaxNoCaptureSteps)
        end({End::NothingTaken, {}});
    else if (std::ssize(rule_.m_vecChessStep) >= limits.nMaxSteps)
        end({End::TooLong, {}});
    else if (!canAct(next))
        end({End::CannotMove, next});
}

void FlipReferee::end(Result result) {
    // The first result stands, even if a chair leaves afterwards.
    if (result_) return;
    result_ = result;
    rule_.EndGame();
}

}  // namespace localserver

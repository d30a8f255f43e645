/*
 * Plays one side by rating each move its pieces can make, one move deep, and taking the best with
 * some chance mixed in. begin() sets up a board of its own, hear() keeps that board and the hints
 * in line with the game, and choose() rates moves from both. choose() does not carry out its move,
 * so the player must hear of his own moves as well. A hint belongs to a cell and is carried along
 * when the piece there moves.
 */
#include "game/board/referee/Opponent.h"

#include <algorithm>
#include <cstdlib>

#include "game/board/model/BoardMap.h"

namespace game {
namespace {

constexpr int kStrongest = 9;

int strengthOf(CHESS_TYPE type) {
    return type >= CHESS_MARSHAL && type < ChessTypes ? CHESS_ENGINEER - type + 1 : 0;
}

int distance(Tuple a, Tuple b) {
    // A diagonal step counts as one: from (0, 0) to (3, 5) it is 5.
    return std::max(std::abs(a.i - b.i), std::abs(a.j - b.j));
}

}  // namespace

Opponent::Opponent(SIDE side, const Layout& layout, GameRoomType room, unsigned seed)
    : side_(side), layout_(layout), random_(seed) {
    board_.SetMySide(side);
    board_.SetRoomType(room);
}

void Opponent::begin() {
    board_.m_layout = layout_;
    board_.SetGameForBegin();
    hints_ = {};
    quietMoves_ = 0;
}

void Opponent::hear(const Notice& notice) {
    if (auto* move = std::get_if<MOVE_RESULT>(&notice)) hear(*move);
    if (auto* over = std::get_if<NOTIFY_GAME_OVER>(&notice)) board_.ClearChessItem(over->side);
}

void Opponent::hear(const MOVE_RESULT& move) {
    Tuple from = board_.GetChessPosLocalByWND(move.from());
    Tuple to = board_.GetChessPosLocalByWND(move.to());
    const Chess *mover = board_.GetChess(from), *target = board_.GetChess(to);
    if (!mover) return;
    quietMoves_ = target ? 0 : quietMoves_ + 1;

    Hint moved = hints_[from.number()], stayed = hints_[to.number()];
    moved.hasMoved = true;
    // Taking a piece of strength 5 proves at least 6. The maximum keeps what an earlier fight has
    // shown.
    if (target && move.MoveType == MOVE_TAKES)
        moved.strength = std::max(moved.strength, strengthOf(target->type) + 1);
    if (target && move.MoveType == MOVE_LOSES)
        stayed.strength = std::max(stayed.strength, strengthOf(mover->type) + 1);

    board_.ApplyMove(move);
    // Both hints were copied above, so the cells can be overwritten now. The target cell gets the
    // mover's hint if he survives, an empty one if both fell, else the defender's.
    hints_[from.number()] = {};
    hints_[to.number()] = !losesMover(move.MoveType) ? moved : takesTarget(move.MoveType) ? Hint() : stayed;
}

std::optional<Opponent::Move> Opponent::choose() {
    std::uniform_real_distribution<double> whim(0, 3);
    std::optional<Move> best;
    double bestWorth = 0;
    for (const Chess& mine : board_.standing(side_)) {
        CellSet targets = board_.GetTargets(mine.at);
        if (targets.none()) continue;
        double before = distanceToFlags(mine.at);
        for (int cell = 0; cell < CellCount; ++cell) {
            if (!targets[cell]) continue;
            Tuple to = Tuple::of(cell);
            // Going from 6 to 4 cells away from a flag on open ground is worth 2, plus a whim
            // below 3 that can reverse close choices.
            double value = worth(mine, to) + before - distanceToFlags(to) + whim(random_);
            // Testing best first lets even a negative value win when there is nothing better.
            if (best && value <= bestWorth) continue;
            best = {board_.GetChessPosWNDByLocal(mine.at), board_.GetChessPosWNDByLocal(to)};
            bestWorth = value;
        }
    }
    return best;
}

// The way to the nearest headquarters that may hold an enemy's flag.
double Opponent::distanceToFlags(Tuple from) const {
    int nearest = BoardSize;
    for (SIDE side : board_.sides()) {
        if (board_.areFriends(side_, side)) continue;
        for (int index : Headquarters) {
            Tuple cell = layoutCell(*board_.GetSeatbySide(side), index);
            const Chess* chess = board_.GetChess(cell);
            // A headquarters that its owner no longer occupies cannot hold his flag and is no
            // goal.
            if (chess && chess->side == side) nearest = std::min(nearest, distance(from, cell));
        }
    }
    return nearest;
}

double Opponent::worth(const Chess& mine, Tuple to) {
    const Chess* other = board_.GetChess(to);
    // After 40 moves without a fight each attack gains 10, enough to make poor ones attractive.
    if (other) return attackWorth(mine, *other) + quietMoves_ / 4.0;
    // A piece in a headquarters never comes out again.
    if (boardMap().kind(to) == MAP_HEADQUARTERS) return -20;
    return boardMap().kind(to) == MAP_CAMP ? 1 : 0;
}

double Opponent::attackWorth(const Chess& mine, const Chess& other) {
    const Hint& hint = hints_[other.at.number()];
    int strength = strengthOf(mine.type);
    if (other.type == CHESS_FLAG) return 100;
    // Weak pieces go first: an engineer gets 29, a marshal 21.
    if (boardMap().kind(other.at) == MAP_HEADQUARTERS) return 30 - strength;
    if (mine.type == CHESS_BOMB) return hint.strength >= 6 ? hint.strength : -5;
    // An equal counts as a loss too, and the stronger the piece, the more it would cost.
    if (hint.strength >= strength) return -strength;
    // Mines do not move, so a piece that has moved is none. Strength 8 against an unknown piece
    // gets 8 - 4.5 = 3.5 if that has moved, else 0.5.
    bool mayBeMine = !hint.hasMoved;
    if (mine.type == CHESS_ENGINEER) return mayBeMine ? 4 : -2;
    // Of those that may be there, more are weaker than a strong piece; but mines stop it all the same.
    return strength - (kStrongest + hint.strength) / 2.0 - (mayBeMine && strength > 6 ? 3 : 0);
}

}  // namespace game

/*
 * Keeps the seats of a table and starts its next game. Both ways of sitting down go through
 * take(), which then calls seated(), and ready() collects the sides' consent until begin() can
 * run.
 */
#include "game/board/referee/TableHost.h"

#include <algorithm>

namespace game {

// --- the people

std::optional<SIDE> TableHost::freeSide() const {
    const auto side = std::ranges::find_if(sides_, [this](SIDE side) { return !seats_[side].isTaken; });
    return side == sides_.end() ? std::nullopt : std::optional(*side);
}

void TableHost::take(SIDE side, Seat seat) {
    seats_[side] = std::move(seat);
    seated(side);
}

void TableHost::seat(SIDE side, Player player) {
    take(side, {.player = std::move(player), .isTaken = true});
}

void TableHost::seatOpponent(SIDE side, Player player) {
    take(side, {.player = std::move(player), .isTaken = true, .isComputer = true});
}

void TableHost::stand(SIDE side) {
    // The seat is emptied only after this, so runAway() still finds its player there.
    if (isRunning()) runAway(side);
    seats_[side] = {};
}

void TableHost::setOnline(SIDE side, bool isOnline) {
    if (std::exchange(seats_[side].isOnline, isOnline) != isOnline) tellAll(offlineNotice());
}

bool TableHost::hasThought(Time thisTurn) {
    if (thisTurn < thinks_) return false;
    const Time typical = options_.thinkTime;
    // Drawn anew each time a wait is over: 4000 ms gives 2000 to 8000. The first wait is thinkTime
    // itself.
    thinks_ = Time(std::uniform_int_distribution(typical.count() / 2, 2 * typical.count())(random_));
    return true;
}

// --- the next game

bool TableHost::ready(SIDE side) {
    if (!mayBeReady(side)) return false;
    if (!std::exchange(seats_[side].isReady, true)) {
        onReady(side);
        tellAll(readyNotice(side));
    }
    // Each call readies one computer and leaves the rest to the next call, so the innermost call
    // begins the game.
    for (const SIDE other : sides_)
        if (seats_[other].isComputer && !seats_[other].isReady) return ready(other);
    if (!std::ranges::all_of(sides_, [this](SIDE other) { return seats_[other].isReady; })) return true;
    for (const SIDE other : sides_) seats_[other].isReady = false;
    begin();
    return true;
}

}  // namespace game

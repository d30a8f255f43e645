// The server's side of one table, whatever is played there: who sits at it, whose line is cut, and who is ready for the
// next game. It begins once all are. GameHost.h has the games of the cross-shaped board.
//
//     host.seat(0, {.uin = 10001, .nick = "Ann"});
//     host.seatOpponent(2, {.uin = 1, .nick = "Bot"});
//     host.ready(0);                     // simple opponents are ready as well
//     host.receive(0, frame);
//     while (watching) host.advance(16ms);
#pragma once

#include <chrono>
#include <functional>
#include <random>

#include "game/board/referee/Notices.h"
#include "game/board/referee/Player.h"

namespace game {

class TableHost {
public:
    using Time = std::chrono::milliseconds;
    using Send = std::function<void(SIDE to, const Frame& frame)>;

    struct Options {
        int players = 2;
        bool isOpen = false;                       // all see all pieces
        Time stepTime = std::chrono::seconds(20);  // as the clients show it
        Time patience = std::chrono::seconds(5);   // for a client that plays the last move's animation first
        Time thinkTime = std::chrono::seconds(4);  // of an opponent: now half of it, now twice as much
        unsigned seed = 1;
        std::int64_t stake = 200;  // coins, from the loser to the winner
    };

    TableHost(const Options& options, std::span<const SIDE> sides, Send send)
        : options_(options), send_(std::move(send)), sides_(sides), random_(options.seed) {}
    TableHost(const TableHost&) = delete;
    TableHost& operator=(const TableHost&) = delete;
    virtual ~TableHost() = default;

    // The table's own events, before the players' frames about them.
    std::function<void(SIDE side)> onReady = [](SIDE) {};
    std::function<void()> onBegin = [] {};
    std::function<void(NOTIFY_GAME_END&)> onEnd = [](NOTIFY_GAME_END&) {};  // who hears may add bonuses

    // --- The people
    std::span<const SIDE> sides() const { return sides_; }
    std::optional<SIDE> freeSide() const;
    void seat(SIDE side, Player player);
    void seatOpponent(SIDE side, Player player);
    void stand(SIDE side);  // in a running game he runs away
    void setOnline(SIDE side, bool isOnline);

    // --- The game
    bool isReady(SIDE side) const { return seats_[side].isReady; }
    virtual bool mayBeReady(SIDE) const { return !isRunning(); }
    bool ready(SIDE side);  // false when he may not be
    virtual bool isRunning() const = 0;
    virtual bool isIn(SIDE side) const = 0;  // the running game
    virtual void receive(SIDE from, std::span<const std::uint8_t> frame) = 0;
    virtual void advance(Time elapsed) = 0;  // an opponent makes at most one move a call

    // --- What a player is told who sits down, and who comes back
    virtual Frame welcome(SIDE side) const = 0;
    virtual Frame readyNotice(SIDE side) const = 0;
    virtual std::vector<Frame> snapshot(SIDE side) const = 0;  // before the position
    virtual void showPosition(SIDE to) = 0;

protected:
    struct Seat {
        Player player = {};
        bool isTaken = false;
        bool isComputer = false;
        bool isReady = false;
        bool isOnline = true;
    };

    virtual void seated(SIDE) {}  // somebody new
    virtual void begin() = 0;     // the next game
    virtual void runAway(SIDE side) = 0;
    virtual Frame offlineNotice() const = 0;

    void tellAll(const Frame& frame) const {
        for (const SIDE side : sides_) send_(side, frame);
    }

    bool hasThought(Time thisTurn);  // an opponent, who then makes his move

    const Options options_;
    const Send send_;
    std::array<Seat, SideCount> seats_;

private:
    void take(SIDE side, Seat seat);

    const std::span<const SIDE> sides_;
    std::mt19937 random_;
    Time thinks_ = options_.thinkTime;
};

}  // namespace game

// The server's side of one table: takes the players' frames, keeps the clock, lets simple opponents play, and
// tells everybody what happens. It plays one game after the other.
//
//     GameHost host({.players = 2}, [](SIDE to, const Frame& frame) { ... });
//     host.seat(0, {.uin = 10001, .nick = "Ann"});
//     host.seatOpponent(2, {.uin = 1, .nick = "Bot"});
//     host.receive(0, formationFrame);
//     host.ready(0);                     // the game begins once all are ready
//     while (watching) host.advance(16ms);
//
// To watch a game, seat opponents only and look at the frames for one of the sides.
#pragma once

#include <chrono>
#include <functional>
#include <memory>

#include "game/board/referee/GameRecord.h"
#include "game/board/referee/Opponent.h"

namespace game {

class GameHost {
public:
    using Time = std::chrono::milliseconds;
    using Send = std::function<void(SIDE to, const Frame& frame)>;

    struct Options {
        int players = 2;
        bool isOpen = false;                       // all see all pieces
        Time stepTime = std::chrono::seconds(20);  // as the clients show it
        Time patience = std::chrono::seconds(5);   // for a client that plays the last move's animation first
        Time thinkTime = std::chrono::milliseconds(2000);  // of an opponent
        unsigned seed = 1;
    };

    GameHost(const Options& options, Send send);
    GameHost(const GameHost&) = delete;
    GameHost& operator=(const GameHost&) = delete;

    // The table's own events, before the players' frames about them.
    std::function<void(SIDE side)> onReady = [](SIDE) {};
    std::function<void()> onBegin = [] {};
    std::function<void(const NOTIFY_GAME_END&)> onEnd = [](const NOTIFY_GAME_END&) {};

    std::span<const SIDE> sides() const { return sidesOf(room_); }
    std::optional<SIDE> freeSide() const;
    void seat(SIDE side, Player player);
    void seatOpponent(SIDE side, Player player);
    void stand(SIDE side);  // in a running game he runs away
    void setOnline(SIDE side, bool isOnline);

    bool isReady(SIDE side) const { return seats_[side].isReady; }
    bool mayBeReady(SIDE side) const;  // with a formation that the rules allow, before a game
    bool ready(SIDE side);             // false when he may not be
    void receive(SIDE from, std::span<const std::uint8_t> frame);
    void advance(Time elapsed);  // an opponent makes at most one move a call

    bool isRunning() const { return game_ && game_->isRunning(); }
    const Referee* game() const { return game_.get(); }  // the last one; null before the first

    Frame roomType(SIDE side) const;
    // What a player who comes back has to know before the position.
    std::vector<Frame> snapshot(SIDE side) const;
    void showPosition(SIDE to) { sendContext(to, {}); }

private:
    struct Seat {
        Player player = {};
        std::optional<Layout> layout = {};
        std::unique_ptr<Opponent> opponent = {};
        bool isTaken = false;
        bool isComputer = false;
        bool isReady = false;
        bool isOnline = true;
        SIGN_CONTEXT_DATA signs = {};
        NOTIFY_DEADCOUNT deadCounts = {};
    };
    using Data = std::span<const std::uint8_t>;
    struct Request;

    template <class Message>
    void tellAll(const Message& message) {
        for (SIDE side : sides()) send_(side, frameOf(message));
    }
    void announce(const Notices& notices);
    void begin();
    void end(const NOTIFY_GAME_END& result);

    void takeLayout(SIDE from, Data data);
    void takeMove(SIDE from, Data data);
    void takeTimeOut(SIDE from, Data data);
    void takePass(SIDE from, Data data);
    void takeSign(SIDE from, Data data);
    void takeDeadCounts(SIDE from, Data data);
    void takeContinue(SIDE from, Data data);
    void offerPeace(SIDE from, Data data);
    void answerPeace(SIDE from, Data data);
    void surrender(SIDE from, Data data);
    void answerSurrender(SIDE from, Data data);
    void sendContext(SIDE to, Data data);
    void sendLeftTime(SIDE to, Data data);
    NOTIFY_LEFT_TIME leftTime(SIDE side) const;

    Options options_;
    GameRoomType room_;
    Send send_;
    std::array<Seat, SideCount> seats_;
    std::unique_ptr<Referee> game_;
    std::unique_ptr<GameRecord> record_;
    Time thisTurn_{};
    int games_ = 0;
    std::optional<SIDE> peaceOfferedBy_;
    std::array<bool, SideCount> wantsPeace_{};
    std::optional<SIDE> surrenderProposedBy_;
};

}  // namespace game

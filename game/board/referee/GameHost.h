// The server's side of a table with the cross-shaped board: takes the players' frames, keeps the clock, lets simple
// opponents play, and tells everybody what happens. It plays one game after the other.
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

#include <memory>

#include "game/board/referee/Formations.h"
#include "game/board/referee/GameRecord.h"
#include "game/board/referee/Opponent.h"
#include "game/board/referee/TableHost.h"

namespace game {

class GameHost final : public TableHost {
public:
    GameHost(const Options& options, Send send);

    bool mayBeReady(SIDE side) const override;  // with a formation that the rules allow, before a game
    bool isRunning() const override { return game_ && game_->isRunning(); }
    bool isIn(SIDE side) const override { return isRunning() && game_->isIn(side); }
    void receive(SIDE from, std::span<const std::uint8_t> frame) override;
    void advance(Time elapsed) override;
    const Referee* game() const { return game_.get(); }  // the last one; null before the first

    Frame welcome(SIDE side) const override;  // to the room, and to his side
    Frame readyNotice(SIDE side) const override { return frameOf(GAME_USER_READY{side}); }
    std::vector<Frame> snapshot(SIDE side) const override;
    void showPosition(SIDE to) override { sendContext(to, {}); }

private:
    struct Army {
        std::optional<Layout> layout = {};
        std::unique_ptr<Opponent> opponent = {};
        SIGN_CONTEXT_DATA signs = {};
        NOTIFY_DEADCOUNT deadCounts = {};
    };
    using Data = std::span<const std::uint8_t>;
    struct Request;

    template <class Message>
    void tellAll(const Message& message) {
        TableHost::tellAll(frameOf(message));
    }
    void seated(SIDE side) override;
    void begin() override;
    void runAway(SIDE side) override { announce(game_->leave(side, GAME_OVER_ESCAPE)); }
    Frame offlineNotice() const override;
    void announce(const Notices& notices);
    void end(NOTIFY_GAME_END result);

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

    const GameRoomType room_;
    Formations formations_;  // of the opponents, another one for each game
    std::array<Army, SideCount> armies_;
    std::unique_ptr<Referee> game_;
    std::unique_ptr<GameRecord> record_;
    Time thisTurn_{};
    int games_ = 0;
    std::optional<SIDE> peaceOfferedBy_;
    std::array<bool, SideCount> wantsPeace_{};
    std::optional<SIDE> surrenderProposedBy_;
};

}  // namespace game

// Long games between two halls, with the turns and clocks of real ones, over lines that break again and again at a
// random byte. Whoever loses his line comes back to the server's position. What a break may cost him (a turn, or a move
// that he has to make again) is counted; where his line stands, nothing of that may happen.
//
//     ./localserver.play.test --gtest_filter='NoLostMove*'              a few games, and what they cost
//     GAMES=200 ./localserver.play.test --gtest_filter='NoLostMove*'    as many as you like
//     WATCH=1 ...                                                       prints them as they go
#include <gmock/gmock.h>

#include "game/board/referee/GameHost.h"
#include "localserver/play/HallProcess.h"
#include "localserver/testing/FaultyLine.h"

namespace localserver {
namespace {

using namespace std::chrono_literals;
using Fault = FaultyLine::Fault;
using Time = std::chrono::milliseconds;

constexpr Time kTick = 100ms;
constexpr Time kLongestWait = 1s;  // until a player sees what has happened, on a line that stands
constexpr int kMoves = 200;
constexpr std::pair<Fault, const char*> kFaults[] = {
    {Fault::Cut, "cut"}, {Fault::Reset, "reset"}, {Fault::Stall, "stall"}};

int option(const char* name, int otherwise) {
    const char* value = std::getenv(name);
    return value ? std::atoi(value) : otherwise;
}

const char* nameOf(Fault fault) {
    return std::ranges::find(kFaults, fault, &std::pair<Fault, const char*>::first)->second;
}

// What players complain of, by the fault of their line that was the last one.
struct Toll {
    std::vector<Time> absences;  // until they saw the right position again
    int lostTurns = 0;
    int lostMoves = 0;  // made, but not on the board: to be made again, or gone with the turn
};
using Tolls = std::map<Fault, Toll>;

void print(Tolls& tolls, int moves) {
    std::printf("in %d moves:\n%-8s %6s %9s %8s %11s %11s\n", moves, "fault", "times", "median s", "worst s",
                "lost turns", "lost moves");
    for (auto& [fault, toll] : tolls) {
        std::ranges::sort(toll.absences);
        const auto seconds = [&](std::size_t place) {
            return toll.absences.empty() ? 0.0 : toll.absences[place].count() / 1000.0;
        };
        std::printf("%-8s %6zu %9.1f %8.1f %11d %11d\n", nameOf(fault), toll.absences.size(),
                    seconds(toll.absences.size() / 2), seconds(toll.absences.size() - 1), toll.lostTurns,
                    toll.lostMoves);
    }
}

class Match {
public:
    struct Options {
        bool linesBreak = true;
        int swallowed = 0;  // each so-manieth move stays in the hall
    };

    Match(unsigned seed, Options options, Tolls& tolls) : options_(options), random_(seed), tolls_(tolls) {
        server_.rooms.patience = 1h;  // nobody else shall take a seat
        server_.rooms.onFrame = [this](const Guest& to, const game::Frame& frame) { hear(to, frame); };
        for (int i = 0; i < 2; ++i) {
            seats_[i].line = std::make_unique<FaultyLine>(server_.rooms.frames.port());
            seats_[i].line->onBroken = [this, i](Fault fault) { strike(seats_[i], fault); };
        }
        for (int i = 0; i < 2; ++i)
            seats_[i].player = std::make_unique<HallProcess>(server_, server_.world.players[i],
                                                             seats_[i].line->port(), options.swallowed);
    }

    // Until the last move has been made and seen. Gives what should not have happened.
    std::string play() {
        for (; now_ < 3h; now_ += kTick) {
            tick();
            if (!wrong_.empty()) return wrong_ + '\n' + state();
            if (!host()) continue;
            if (!std::exchange(isArmed_, true)) arm();
            for (Seat& seat : seats_) look(seat);
            const bool isOver = moves_ >= kMoves || !host()->isRunning();
            if (isOver && std::ranges::all_of(seats_, &Seat::seesAll)) return "";
        }
        return "the game does not end\n" + state();
    }
    int moves() const { return moves_; }

private:
    struct Seat {
        std::unique_ptr<FaultyLine> line;
        std::unique_ptr<HallProcess> player;
        Sight sight{};
        bool seesAll = false;

        std::optional<Fault> fault;  // of his line, until he sees all again
        Time brokenSince{};
        int connects = 0;             // until then; he is back only on a new link
        std::optional<Fault> excuse;  // a fault that has cost him time of this turn

        Time lastRight{};           // when he last saw the server's position
        std::optional<Time> waits;  // since he has made a move that the board does not show
    };

    Seat& seatOf(game::SIDE side) { return seats_[side == 0 ? 0 : 1]; }
    static game::SIDE sideOf(const Seat& seat, const Seat* first) { return &seat == first ? 0 : 2; }

    const game::Referee* host() const {
        const Guest* guest = server_.rooms.find(server_.world.players[0].uin);
        return guest && guest->table ? dynamic_cast<const game::GameHost&>(guest->table->host()).game() : nullptr;
    }

    // Everybody does what he can do at this moment, then the time goes on.
    void tick() {
        const bool isPlaying = host() && host()->isRunning() && moves_ < kMoves;
        wish_ = isPlaying ? nextMove(*host()) : std::nullopt;
        const game::SIDE mover = isPlaying ? host()->sideToMove() : game::NoSide;
        Time elapsed = kTick;
        for (int quiet = 0; quiet < 2;) {
            for (Seat& seat : seats_) {
                const bool isHisTurn = mover == sideOf(seat, seats_);
                const Sight before =
                    std::exchange(seat.sight, seat.player->step(elapsed, isHisTurn ? wish_ : std::nullopt));
                if (seat.sight.moves > before.moves) hasMoved(seat);
            }
            elapsed = {};
            bool moved = false;
            for (Seat& seat : seats_) moved |= seat.line->Update();
            server_.rooms.frames.Update(0ms);
            for (Seat& seat : seats_) moved |= seat.line->Update();
            quiet = moved ? 0 : quiet + 1;
        }
        server_.rooms.advance(kTick);
    }

    void strike(Seat& seat, Fault fault) {
        if (!seat.fault) seat.brokenSince = now_;
        seat.fault = seat.excuse = fault;
        seat.connects = seat.line->connects();
        note(seat, std::string("his line breaks: ") + nameOf(fault));
        arm();
    }

    void arm() {
        if (!options_.linesBreak) return;
        const std::size_t bytes = std::uniform_int_distribution<std::size_t>(1, 6000)(random_);
        seats_[random_() % 2].line->breakAfter(bytes, kFaults[random_() % 3].first);
    }

    void look(Seat& seat) {
        const game::SIDE side = sideOf(seat, seats_);
        const game::GAME_CONTEXT_DATA truth = host()->contextFor(side);
        const auto cellAt = [&](game::WndCell cell) {
            return std::pair(truth.at(cell).type, truth.at(cell).side);
        };
        seat.seesAll = !host()->isRunning() ||
                       (seat.sight.isPlaying && seat.sight.board == sightOf(side, truth.sideToMove, cellAt));
        if (seat.sight.isLost) complain(seat, "has lost his room");
        if (seat.seesAll) seat.lastRight = now_;
        if (seat.fault && seat.seesAll && seat.line->connects() > seat.connects) {
            tolls_[*seat.fault].absences.push_back(now_ - seat.brokenSince);
            seat.fault.reset();
            note(seat, "is back");
        }
        if (seat.fault) return;
        if (now_ - seat.lastRight > kLongestWait) complain(seat, "sees another position than the server");
        if (seat.waits && now_ - *seat.waits > kLongestWait && !seat.excuse)
            complain(seat, "has made a move that does not arrive");
    }

    // What the server tells the first player, who hears all that the other one does.
    void hear(const Guest& to, const game::Frame& frame) {
        if (to.side != 0) return;
        const auto event = game::readGameMsg(frame);
        if (!event) return;
        if (const auto* begin = std::get_if<game::NOTIFY_GAME_BEGIN>(&*event)) beginTurn(begin->firstSide);
        if (const auto* move = std::get_if<game::MOVE_RESULT>(&*event)) {
            Seat& seat = seatOf(move->cCurOrder == 0 ? 2 : 0);
            ++moves_;
            note(seat, "moves, " + std::to_string(moves_));
            if (wish_ != Move{{move->x, move->y}, {move->xTo, move->yTo}})
                complain(seat, "has moved what he did not want to");
            seat.waits.reset();
            beginTurn(move->cCurOrder);
        }
        if (const auto* timeOut = std::get_if<game::NOTIFY_TIME_OUT>(&*event)) {
            if (moves_ < kMoves) loseTurn(seatOf(timeOut->side));
            beginTurn(timeOut->nextSide);
        }
    }

    void beginTurn(std::optional<game::SIDE> side) {
        if (side) seatOf(*side).excuse = seatOf(*side).fault;
    }

    void hasMoved(Seat& seat) {
        if (seat.waits) loseMove(seat);
        seat.waits = now_;
    }
    void loseMove(Seat& seat) {
        if (!seat.excuse) return complain(seat, "has to make his move again");
        ++tolls_[*seat.excuse].lostMoves;
        note(seat, "has lost his move");
    }
    void loseTurn(Seat& seat) {
        if (!seat.excuse) return complain(seat, "loses his turn");
        ++tolls_[*seat.excuse].lostTurns;
        note(seat, "loses his turn");
        if (std::exchange(seat.waits, std::nullopt)) loseMove(seat);
    }

    std::string nameOfPlayer(const Seat& seat) const {
        return &seat == seats_ ? "the first player" : "the second player";
    }
    void complain(const Seat& seat, const std::string& what) {
        if (wrong_.empty()) wrong_ = nameOfPlayer(seat) + ' ' + what + ", though his line stands";
    }
    void note(const Seat& seat, const std::string& what) const {
        static const bool isWatched = option("WATCH", 0) != 0;
        if (isWatched)
            std::printf("%7.1f s  %s: %s\n", now_.count() / 1000.0, nameOfPlayer(seat).c_str(), what.c_str());
    }
    std::string state() const {
        std::string text =
            "after " + std::to_string(now_.count()) + " ms and " + std::to_string(moves_) + " moves";
        for (const std::string& refusal : server_.refusals) text += "\n" + refusal;
        return text;
    }

    const Options options_;
    std::mt19937 random_;
    Tolls& tolls_;
    LocalServer server_;
    Seat seats_[2];
    Time now_{};
    bool isArmed_ = false;
    std::optional<Move> wish_;  // of the one whose turn it is
    int moves_ = 0;
    std::string wrong_;
};

TEST(NoLostMove, OverLinesThatBreakAgainAndAgain) {
    Tolls tolls;
    int moves = 0;
    for (int seed = 1; seed <= option("GAMES", 3); ++seed) {
        Match match(seed, {}, tolls);
        ASSERT_EQ(match.play(), "") << "game " << seed;
        moves += match.moves();
    }
    print(tolls, moves);
}

TEST(NoLostMove, AHallThatSwallowsMovesIsFoundOut) {
    Tolls tolls;
    EXPECT_THAT(Match(1, {.linesBreak = false, .swallowed = 40}, tolls).play(),
                testing::HasSubstr("has made a move that does not arrive"));
}

}  // namespace
}  // namespace localserver

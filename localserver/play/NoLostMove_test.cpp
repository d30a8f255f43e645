// A recorded game of 200 moves between two halls, over lines that break again and again at a random byte. After
// each break both players come back to the server's position, and no move is lost or made twice.
//
//     ./localserver.test --gtest_filter='NoLostMove*'              a few games
//     GAMES=200 ./localserver.test --gtest_filter='NoLostMove*'    all of them, with a table of how long it takes
//     WATCH=1 ...                                                  prints the game as it goes
#include "localserver/play/FaultyLine.h"
#include "localserver/play/HallProcess.h"

namespace localserver {
namespace {

using namespace std::chrono_literals;
using Fault = FaultyLine::Fault;
using Time = std::chrono::milliseconds;

constexpr Time kTick = 100ms;
constexpr std::size_t kMoves = 200;
constexpr std::pair<Fault, const char*> kFaults[] = {
    {Fault::Cut, "cut"}, {Fault::Reset, "reset"}, {Fault::Stall, "stall"}};

int option(const char* name, int otherwise) {
    const char* value = std::getenv(name);
    return value ? std::atoi(value) : otherwise;
}

// How long it took from a fault until both saw the right position again: after one that came alone, and after
// several, of which the next struck before all was well.
using Recoveries = std::map<std::pair<bool, Fault>, std::vector<Time>>;

void print(Recoveries& recoveries) {
    std::printf("%-24s %6s %9s %8s\n", "fault", "times", "median s", "worst s");
    for (const bool again : {false, true}) {
        for (const auto& [fault, name] : kFaults) {
            auto& times = recoveries[{again, fault}];
            if (times.empty()) continue;
            std::ranges::sort(times);
            std::printf("%-24s %6zu %9.1f %8.1f\n",
                        (name + std::string(again ? ", one of several" : "")).c_str(), times.size(),
                        times[times.size() / 2].count() / 1000.0, times.back().count() / 1000.0);
        }
    }
}

class Match {
public:
    Match(const std::vector<RecordedMove>& recording, unsigned seed) : recording_(recording), random_(seed) {
        server_.rooms.options.stepTime = 1h;  // nobody shall lose a turn of the recorded game
        server_.rooms.patience = 1h;
        server_.rooms.onFrame = [this](const Guest& to, const game::Frame& frame) { watch(to, frame); };
        for (int i = 0; i < 2; ++i) {
            lines_[i] = std::make_unique<FaultyLine>(server_.rooms.frames.port());
            lines_[i]->onBroken = [this, i](Fault fault) { strike(i, fault); };
        }
        for (int i = 0; i < 2; ++i)
            players_[i] = std::make_unique<HallProcess>(server_, server_.world.players[i], lines_[i]->port(),
                                                        recording);
    }

    void play(Recoveries& recoveries) {
        for (; now_ < 3h; now_ += kTick) {
            tick();
            ASSERT_FALSE(sights_[0].isLost || sights_[1].isLost) << "a hall has given up at " << state();
            if (!host()) continue;
            if (!std::exchange(isArmed_, true)) arm();
            if (!bothAreRight()) continue;
            std::erase_if(broken_, [&](const Break& broken) {
                const bool isBack = lines_[broken.line]->connects() > broken.connects;
                if (isBack) recoveries[{broken.isOneOfSeveral, broken.fault}].push_back(now_ - broken.since);
                return isBack;
            });
            if (sights_[0].moves == std::ssize(recording_)) break;
        }
        ASSERT_TRUE(bothAreRight()) << "not at the end: " << state();
        expectEachMoveOnce();
        for (int i = 0; i < 2; ++i) EXPECT_LT(sights_[i].questions, lines_[i]->connects());  // one a return
    }

private:
    const game::Referee* host() const {
        const Guest* guest = server_.rooms.find(server_.world.players[0].uin);
        return guest && guest->table ? guest->table->host().game() : nullptr;
    }

    // Everybody does what he can do at this moment, then the time goes on.
    void tick() {
        Time elapsed = kTick;
        for (int quiet = 0; quiet < 2;) {
            for (int i = 0; i < 2; ++i) sights_[i] = players_[i]->step(elapsed);
            elapsed = {};
            bool moved = false;
            for (const auto& line : lines_) moved |= line->Update();
            server_.rooms.frames.Update(0ms);
            for (const auto& line : lines_) moved |= line->Update();
            quiet = moved ? 0 : quiet + 1;
        }
        server_.rooms.advance(kTick);
    }

    struct Break {
        Fault fault;
        Time since;
        int line;
        int connects;  // until then; he is back only on a new link
        bool isOneOfSeveral;
    };

    void strike(int line, Fault fault) {
        for (Break& other : broken_) other.isOneOfSeveral = true;
        broken_.push_back({fault, now_, line, lines_[line]->connects(), !broken_.empty()});
        if (option("WATCH", 0))
            std::printf("%7.1f s  the line of player %d breaks: %s\n", now_.count() / 1000.0, line + 1,
                        std::ranges::find(kFaults, fault, &std::pair<Fault, const char*>::first)->second);
        arm();
    }

    void arm() {
        const std::size_t bytes = std::uniform_int_distribution<std::size_t>(1, 6000)(random_);
        lines_[random_() % 2]->breakAfter(bytes, kFaults[random_() % 3].first);
    }

    bool bothAreRight() const {
        const game::Referee* game = host();
        if (!game) return false;
        StandIn truth;
        truth.board.SetMySide(1);
        truth.board.SetRoomType(game::ROOM_DANTIAO_ANQI);
        for (const game::SIDE side : game->sides())
            for (const auto& [type, cell] : game->piecesOf(side).pieces)
                truth.board.SetChessItem(truth.board.GetChessPosLocalByWND(cell), type, side);
        const std::uint64_t position = truth.position();
        return std::ranges::all_of(sights_, [&](const Sight& sight) {
            return sight.isPlaying && sight.moves == game->steps() && sight.position == position;
        });
    }

    void watch(const Guest& to, const game::Frame& frame) {
        if (to.side != 0 || frame[0] != game::SID_MOVE_RESULT) return;
        const auto move = std::get<game::MOVE_RESULT>(*game::readGameMsg(frame));
        made_.push_back(move);
        constexpr const char* kTypes[] = {"", ", takes", ", loses", ", both gone"};
        if (option("WATCH", 0))
            std::printf("%7.1f s  move %3d  %2d,%-2d -> %2d,%-2d%s\n", now_.count() / 1000.0, move.iSeqID,
                        move.x, move.y, move.xTo, move.yTo, kTypes[move.MoveType]);
    }

    void expectEachMoveOnce() const {
        ASSERT_EQ(made_.size(), recording_.size());
        for (std::size_t i = 0; i < made_.size(); ++i) {
            const game::WndCell from = {made_[i].x, made_[i].y}, to = {made_[i].xTo, made_[i].yTo};
            ASSERT_TRUE(from == recording_[i].from && to == recording_[i].to) << "move " << i + 1;
        }
    }

    std::string state() const {
        std::string text = std::to_string(now_.count()) + " ms, server " +
                           (host() ? std::to_string(host()->steps()) : "without a game");
        for (const Sight& sight : sights_)
            text += ", player " + std::to_string(sight.moves) + (sight.isPlaying ? "" : " waiting");
        for (const std::string& refusal : server_.refusals) text += "\n" + refusal;
        return text;
    }

    const std::vector<RecordedMove>& recording_;
    std::mt19937 random_;
    LocalServer server_;
    std::unique_ptr<FaultyLine> lines_[2];
    std::unique_ptr<HallProcess> players_[2];
    Sight sights_[2]{};
    Time now_{};
    bool isArmed_ = false;
    std::vector<Break> broken_;
    std::vector<game::MOVE_RESULT> made_;
};

TEST(NoLostMove, OverLinesThatBreakAgainAndAgain) {
    const std::vector<RecordedMove> recording = recordGame(kMoves);
    Recoveries recoveries;
    for (int seed = 1; seed <= option("GAMES", 3); ++seed) {
        SCOPED_TRACE("game " + std::to_string(seed));
        Match(recording, seed).play(recoveries);
        if (HasFatalFailure()) break;
    }
    print(recoveries);
}

}  // namespace
}  // namespace localserver

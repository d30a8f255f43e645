// For tests with two halls: there is one hall in a process, so each of them gets a process of its own. The test
// drives their clocks, and hears what their players see.
//
//     HallProcess player(server, account, line.port());      // before anyone has connected
//     const Sight sight = player.step(100ms, move);          // which he would like to make
#pragma once

#include <sys/prctl.h>
#include <sys/socket.h>
#include <sys/wait.h>

#include <csignal>

#include "localserver/play/NextMove.h"
#include "localserver/play/PlayingHall.h"

namespace localserver {

// What a player sees of the game.
struct Sight {
    std::uint64_t board;     // see `sightOf`
    std::int32_t moves;      // that he has made, whether they arrived or not
    std::int32_t questions;  // for the whole position, so far
    bool isPlaying;          // he waits for nothing
    bool isLost;             // the hall has given up
};

class HallProcess {
public:
    // He enters the room, sits down, and plays. Of his moves, the hall may swallow each so-manieth on the way out.
    HallProcess(LocalServer& server, const Player& player, std::uint16_t port, int swallowed = 0) {
        const Login login = server.logins.begin(player, SorvGame::LOGINTYPE_LURVI);
        int ends[2];
        if (::socketpair(AF_UNIX, SOCK_SEQPACKET, 0, ends)) throw std::runtime_error("no socket pair");
        process_ = ::fork();
        if (process_ == 0) {
            ::prctl(PR_SET_PDEATHSIG, SIGKILL);
            ::close(ends[0]);
            live(server, login, port, swallowed, ends[1]);
            ::_exit(0);
        }
        ::close(ends[1]);
        channel_ = ends[0];
    }
    HallProcess(const HallProcess&) = delete;
    HallProcess& operator=(const HallProcess&) = delete;
    ~HallProcess() {
        ::close(channel_);
        ::waitpid(process_, nullptr, 0);
    }

    Sight step(std::chrono::milliseconds elapsed, const std::optional<Move>& wish) {
        const Step step = {elapsed, wish};
        Sight sight{};
        if (::send(channel_, &step, sizeof step, MSG_NOSIGNAL) != sizeof step ||
            ::recv(channel_, &sight, sizeof sight, 0) != sizeof sight)
            throw std::runtime_error("a hall has crashed");
        return sight;
    }

private:
    static constexpr std::chrono::milliseconds kThinkTime{2000};

    struct Step {
        std::chrono::milliseconds elapsed;
        std::optional<Move> wish;
    };

    static void live(LocalServer& server, const Login& login, std::uint16_t port, int swallowed,
                     int channel) {
        PlayingHall hall(server, port);
        hall.account.uin = login.player.uin;
        hall.account.key = login.key;
        hall.account.signature = login.signature;
        hall.hall().SetLoginType(login.type);
        hall.logIn();
        hall.entry().EnterRoom({7, 3, 10087});

        StandIn& game = hall.game;
        bool isSeated = false, isReady = false;
        bool hasMoved = false;  // and waits to see it
        int moves = 0;
        std::chrono::milliseconds thought{};
        Step step{};
        while (::recv(channel, &step, sizeof step, 0) == sizeof step) {
            hall.stepHall(step.elapsed);
            if (!isSeated && game.hasHeard(room(game::SC_TAMBOHALL_PLAYER_MONEY_CHANGE))) {
                isSeated = true;
                game.sitDown();
            }
            if (!isReady && game.side != game::NoSide) {
                isReady = true;
                game.getReady();
            }
            // When he comes back and it is still his turn, he moves again.
            if (!game.isMyTurn()) hasMoved = false;
            const bool isThinking = game.isMyTurn() && step.wish && !hasMoved;
            thought = isThinking ? thought + step.elapsed : std::chrono::milliseconds(0);
            if (thought >= kThinkTime) {
                hasMoved = true;
                ++moves;
                if (!swallowed || moves % swallowed != 0) game.move(step.wish->from, step.wish->to);
            }
            const Sight sight = {game.sight(), moves, game.questions, game.isPlaying,
                                 game.hasHeard(reconnect(SorvGame::eumReconnect::eEndRecon))};
            ::send(channel, &sight, sizeof sight, MSG_NOSIGNAL);
        }
    }

    pid_t process_ = -1;
    int channel_ = -1;
};

}  // namespace localserver

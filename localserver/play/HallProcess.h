// For tests with two halls: there is one hall in a process, so each of them gets a process of its own. The test
// drives their clocks, and hears what their players see.
//
//     HallProcess player(server, 0, line.port(), moves);      // before anyone has connected
//     const Sight sight = player.step(100ms);
#pragma once

#include <sys/prctl.h>
#include <sys/socket.h>
#include <sys/wait.h>

#include <csignal>

#include "localserver/play/PlayingHall.h"
#include "localserver/play/Recording.h"

namespace localserver {

// What a player sees of the game.
struct Sight {
    std::uint64_t position;
    std::int32_t moves;
    std::int32_t questions;  // for the whole position, so far
    bool isPlaying;          // he waits for nothing
    bool isLost;             // the hall has given up
};

class HallProcess {
public:
    // He enters the room, sits down, and plays his side of the recorded game.
    HallProcess(LocalServer& server, const Player& player, std::uint16_t port,
                const std::vector<RecordedMove>& recording) {
        const Login login = server.logins.begin(player, SorvGame::LOGINTYPE_LURVI);
        int ends[2];
        if (::socketpair(AF_UNIX, SOCK_SEQPACKET, 0, ends)) throw std::runtime_error("no socket pair");
        process_ = ::fork();
        if (process_ == 0) {
            ::prctl(PR_SET_PDEATHSIG, SIGKILL);
            ::close(ends[0]);
            live(server, login, port, recording, ends[1]);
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

    Sight step(std::chrono::milliseconds elapsed) {
        const std::int64_t time = elapsed.count();
        Sight sight{};
        if (::send(channel_, &time, sizeof time, MSG_NOSIGNAL) != sizeof time ||
            ::recv(channel_, &sight, sizeof sight, 0) != sizeof sight)
            throw std::runtime_error("a hall has crashed");
        return sight;
    }

private:
    static constexpr std::int64_t kThinkTime = 500;

    static void live(LocalServer& server, const Login& login, std::uint16_t port,
                     const std::vector<RecordedMove>& recording, int channel) {
        PlayingHall hall(server, port);
        hall.account.uin = login.player.uin;
        hall.account.key = login.key;
        hall.account.signature = login.signature;
        hall.hall().SetLoginType(login.type);
        SorvGame::FindHallModule<SorvGame::IZankLoginInfo>()->OnLoginSuccess();
        hall.entry().EnterRoom({7, 3, 10087});

        StandIn& game = hall.game;
        bool isSeated = false, isReady = false;
        int sent = -1;  // the move that he has made, and waits to see
        std::int64_t elapsed = 0, thought = 0;
        while (::recv(channel, &elapsed, sizeof elapsed, 0) == sizeof elapsed) {
            hall.stepHall(std::chrono::milliseconds(elapsed));
            if (!isSeated && game.told.find("reconnect2") != std::string::npos) {
                isSeated = true;
                game.sitDown();
            }
            if (!isReady && game.side != game::NoSide) {
                isReady = true;
                game.getReady();
            }
            // When he comes back and it is still his turn, he moves again.
            if (!game.isPlaying) sent = -1;
            const auto next = static_cast<std::size_t>(game.moves);
            const bool isHisTurn = game.isPlaying && next < recording.size() &&
                                   recording[next].side == game.side && sent != game.moves;
            thought = isHisTurn ? thought + elapsed : 0;
            if (thought >= kThinkTime) {
                sent = game.moves;
                game.move(recording[next].from, recording[next].to);
            }
            const Sight sight = {game.position(), game.moves, game.questions, game.isPlaying,
                                 game.told.find("reconnect1") != std::string::npos};
            ::send(channel, &sight, sizeof sight, MSG_NOSIGNAL);
        }
    }

    pid_t process_ = -1;
    int channel_ = -1;
};

}  // namespace localserver

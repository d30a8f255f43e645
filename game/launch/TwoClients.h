// For tests of what two people do together: each has a whole client, and the servers are real. There is one client in a
// process, so the other one lives in another, and does there what the test tells it. Time goes by for both in step.
//
//     struct FriendshipTest : TwoClients {};
//     TEST_F(FriendshipTest, ...) {
//         press(UI_TYPE_HOME, "button_dantiao");                         // here, as ever
//         there([] { press(UI_TYPE_HOME, "button_dantiao"); });          // no captures: they share no memory
//         ASSERT_TRUE(together(5, [&] { return there([] { return isOpen(UI_TYPE_SELECT_FIELD); }); }));
//     }
#pragma once

#include <sys/prctl.h>
#include <sys/socket.h>
#include <sys/wait.h>

#include <csignal>
#include <cstdio>

#include "game/launch/LaunchedTest.h"
#include "game/shell/screens/ways/Home.h"

namespace game {

struct TwoClients : LaunchedTest {
    static constexpr std::uint32_t kOther = 10002;  // 小红

    TwoClients() {
        server.community.signIn.of(kOther).lastDay = localserver::SignIn::today();
        server.community.vipGifts.of(kOther).lastDay = localserver::SignIn::today();
        engine::files().addSearchPath("UI");
        engine::stage().reset();
        releaseShared();
        int ends[2];
        if (::socketpair(AF_UNIX, SOCK_SEQPACKET, 0, ends)) throw std::runtime_error("no socket pair");
        process_ = ::fork();
        if (process_ == 0) {
            ::close(ends[0]);
            liveAsOther(ends[1]);
        }
        ::close(ends[1]);
        channel_ = ends[0];
        frame({1136, 640});
        startClient();
        launch();
        awaitOther();
    }
    ~TwoClients() override {
        ::close(channel_);
        ::waitpid(process_, nullptr, 0);
    }

    template <class Act>
    auto there(Act) {
        static_assert(std::is_empty_v<Act>, "the other process doesn't see what it would hold");
        using Result = std::invoke_result_t<Act>;
        return Result(carryOut([]() -> std::int64_t {
            if constexpr (std::is_void_v<Result>)
                return Act()(), 0;
            else
                return std::int64_t(Act()());
        }));
    }

    const localserver::Guest& other() { return *server.rooms.find(kOther); }

    template <class Done>
    bool together(float time, Done done) {
        return live(time, [&] {
            there([] { liveOn(); });
            return done();
        });
    }

    // The other one's app ends without a word, and starts again.
    void restartOther() {
        there([] {
            here_->kill();
            here_->begin(kOtherPlayer);
        });
        awaitOther();
    }

private:
    static constexpr std::string_view kOtherPlayer = "lurvi-hong";
    using Order = std::int64_t (*)();

    [[noreturn]] void liveAsOther(int channel) {
        ::prctl(PR_SET_PDEATHSIG, SIGKILL);
        ::setenv("TMPDIR", phone.folder.c_str(), 1);  // so that what she leaves behind goes with his
        const localserver::LocalPhone hers(server);
        engine::files().setWritable(hers.folder.string());
        frame({1136, 640});
        startClient();
        begin(kOtherPlayer);
        here_ = this;
        for (Order order; ::recv(channel, &order, sizeof order, 0) == sizeof order;) {
            try {
                const std::int64_t result = order();
                ::send(channel, &result, sizeof result, MSG_NOSIGNAL);
            } catch (const std::exception& problem) {
                std::fprintf(stderr, "the other client: %s\n", problem.what());
                ::_exit(1);
            }
        }
        ::_exit(0);
    }
    static void liveOn() {
        frames();
        here_->clock += std::chrono::milliseconds(33);
    }
    void awaitOther() {
        if (!stepUntil([this] {
                return there([] {
                    engine::stage().step(0.0001f);
                    return isLoggedIn() && isOpen(UI_TYPE_HOME);
                });
            }))
            throw std::runtime_error("the other one has not logged in");
        together(1, [] { return false; });
    }

    std::int64_t carryOut(Order order) const {
        std::int64_t result = 0;
        if (::send(channel_, &order, sizeof order, MSG_NOSIGNAL) != sizeof order ||
            ::recv(channel_, &result, sizeof result, 0) != sizeof result)
            throw std::runtime_error("the other client has ended");
        return result;
    }

    static inline TwoClients* here_ = nullptr;  // in the other process
    int channel_ = -1;
    pid_t process_ = -1;
};

}  // namespace game

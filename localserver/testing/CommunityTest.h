// For tests of what a hall and the community server say to each other: a player has logged in, and the test hears and
// speaks at the server's end.
//
//     struct RoomLockTest : localserver::CommunityTest {
//         RoomLockTest() { logIn(); }
//     };
//     lock.RequestUnLock({2, 7, 13});
//     steps();
//     EXPECT_EQ(heard.back().body, bytes("..."));
//     say(2053, bytes("..."));                     // beside the server's own answers, unless it is silent
#pragma once

#include <gtest/gtest.h>

#include "localserver/testing/LocalHall.h"

namespace localserver {

class CommunityTest : public testing::Test {
protected:
    struct Heard {
        std::int16_t command;
        SorvGame::Bytes body;
    };

    void logIn() {
        hall.logIn("lurvi-ming");
        if (!hall.stepUntil([&] { return server.community.hasHeard(CommunityServer::kEndOfGreeting); }))
            throw std::runtime_error("not logged in");
        auto& frames = server.community.frames;
        frames.onMessage = [this, answer = frames.onMessage](const FrameServer::Request& request) {
            client_ = request.client;
            const auto& [head, body] = request.message;
            heard.push_back({head.shMsgID, {body.begin(), body.end()}});
            answer(request);
        };
    }

    void steps() {
        for (int i = 0; i < 60; ++i) hall.step();
    }
    void say(std::int16_t command, const SorvGame::Bytes& body) {
        server.community.frames.send(client_, {{.shMsgID = command, .type = 2}, body});
        steps();
    }

    LocalServer server;
    LocalHall hall{server};
    std::vector<Heard> heard;

private:
    int client_ = -1;
};

}  // namespace localserver

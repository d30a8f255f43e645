// The ground that tests of handlers and sessions stand on: a hall, a player who can log in, and a server on this
// machine that notes what it hears.
//
//     class SitDownTest : public ProtocolTest { ... };
//     logIn();
//     connect(sitDown);
//     sitDown.SitDown(request, 300);
//     ASSERT_TRUE(stepUntil([&] { return !heard.empty(); }));
//
// Time stands still until `timers.advance(15s)`.
#pragma once

#include <gtest/gtest.h>

#include <chrono>
#include <vector>

#include "hall/core/TestHall.h"
#include "hall/core/TestWait.h"
#include "hall/protocol/BaseProtocolHandlerImp.h"
#include "localserver/FrameServer.h"

namespace SorvGame {

class ProtocolTest : public testing::Test, TestHall {
protected:
    struct Heard {
        int client;
        _tagMsgHead head;
        Bytes body;
        std::int16_t dialogId;
        Bytes signature;
    };

    ProtocolTest() {
        server.onMessage = [this](const localserver::FrameServer::Request& request) {
            auto copy = [](BytesView bytes) { return Bytes(bytes.begin(), bytes.end()); };
            heard.push_back({request.client, request.message.head, copy(request.message.body),
                             request.package.sdialogID, copy(request.package.signature)});
            if (answer) server.reply(request, *answer);
        };
    }

    template <class... Handlers>
    void connect(Handlers&... handlers) {
        (link.RegisterProtocolHandler(handlers), ...);
        EXPECT_TRUE(link.ConnectToServer("127.0.0.1", server.port()));
        EXPECT_TRUE(stepUntil([&] { return link.IsBaseProtocolValid(); }));
    }

    void step() {
        hall().Update();
        server.Update(std::chrono::milliseconds(0));
    }
    void steps(int count = 20) {
        while (count--) step();
    }
    template <class Done>
    bool stepUntil(Done done) {  // for a few seconds at most
        return hall::waitFor(done, [this] { step(); });
    }

    using TestHall::account, TestHall::hall, TestHall::logIn, TestHall::tamboHall, TestHall::timers;
    localserver::FrameServer server{
        [this](std::uint32_t uin) { return uin == account.uin ? std::optional(account.key) : std::nullopt; }};
    std::vector<Heard> heard;
    std::optional<Bytes> answer;  // of the server to everything, if any
    CBaseProtocolHandlerImp link{hall()};
};

}  // namespace SorvGame

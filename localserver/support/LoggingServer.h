// The logging server: clients say hello here, and hear whether somebody wants to see their log, or has other settings for it.
//
//     server.logging.order = {.start = hour, .end = hour + 3600, .size = 100'000};    // the answer to the next hello
//     server.logging.document = "<Config>...</Config>";                               // or these settings
//     EXPECT_EQ(server.logging.hellos.back().account, "...");
#pragma once

#include "localserver/FrameServer.h"

namespace localserver {

class LoggingServer {
public:
    LoggingServer();

    struct Hello {
        std::uint32_t uin = 0;
        std::int32_t accountType = 0, gameId = 0;
        std::string account{};
        std::uint32_t bytesWritten = 0;
        std::int32_t level = 0;
    };
    std::vector<Hello> hellos;

    struct Order {
        std::uint32_t start = 0, end = 0, size = 0;
    };
    Order order;
    std::string document;

    FrameServer frames{[this](std::uint32_t uin) { return keyOf(uin); }};

private:
    void unseal(SorvGame::BytesView frame);
    std::optional<SorvGame::CryptKey> keyOf(std::uint32_t uin) const;
    void take(const FrameServer::Request& request);

    std::map<std::uint32_t, SorvGame::CryptKey> keys_;  // by uin
};

}  // namespace localserver

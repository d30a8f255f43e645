// The first words on a new link: they tell the gateway which of the room servers behind it is meant.
#pragma once

#include <optional>
#include <string>

#include "hall/protocol/Request.h"

namespace SorvGame {

// The text that goes ahead of all packages. None when the host is no host name.
std::optional<std::string> forwardHeader(std::uint16_t serverId, const std::string& gatewayHost,
                                         std::uint16_t gatewayPort);

struct BOOKROUTEPARAM {
    std::uint32_t unUin;
    std::uint16_t ushRouteType = 1;  // by the server's number
    std::uint16_t ushSvrType = 0;
    std::uint16_t ushSvrID;

    void write(CEncodeHelper& out) const;
};

// Nobody waits for it: the login behind it fails when there was no way.
struct BookRouterResult {
    std::uint32_t result = 0;

    static std::unique_ptr<BookRouterResult> read(BytesView body);
};

using CBookRouterProtocolHandler = Request<7601, 47, BOOKROUTEPARAM, BookRouterResult, 2>;

}  // namespace SorvGame

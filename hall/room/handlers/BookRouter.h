// The first words on a new link: they tell the gateway which of the room servers behind it is meant.
#pragma once

#include <optional>
#include <string>

#include "hall/protocol/Request.h"

namespace SorvGame {

// The text that goes ahead of all packages. None when the host is no host name.
std::optional<std::string> forwardHeader(std::uint16_t serverId, const std::string& gatewayHost,
                                         std::uint16_t gatewayPort);

struct BookRoute {
    std::uint32_t uin;
    std::uint16_t serverId;

    void write(CEncodeHelper& out) const;
};

// The login behind it tells whether it worked.
using CBookRouterProtocolHandler = Request<7601, 47, BookRoute, NoAnswer, 2>;

}  // namespace SorvGame

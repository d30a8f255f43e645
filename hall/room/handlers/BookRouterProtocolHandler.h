// The first words on a new link: they tell the gateway which of the room servers behind it is meant.
#pragma once

#include <optional>
#include <string>

#include "hall/room/Room.h"

namespace SorvGame {

// The text that goes ahead of all packages. None when the host is no host name.
std::optional<std::string> forwardHeader(std::uint16_t serverId, const std::string& gatewayHost,
                                         std::uint16_t gatewayPort);

class CBookRouterProtocolHandler final : public IProtocolHandler {
public:
    explicit CBookRouterProtocolHandler(Room& room) { room.link.RegisterProtocolHandler(*this); }

    bool ReqBookRouter(std::uint32_t uin, std::uint16_t serverId);

private:
    void replyIsMissing(std::int16_t /*command*/) override {}  // the login behind it tells more
};

}  // namespace SorvGame

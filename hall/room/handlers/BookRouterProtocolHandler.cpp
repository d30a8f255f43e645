#include "hall/room/handlers/BookRouterProtocolHandler.h"

#include <algorithm>

#include "hall/platform/device/SystemAPI.h"

namespace SorvGame {

std::optional<std::string> forwardHeader(std::uint16_t serverId, const std::string& gatewayHost,
                                         std::uint16_t gatewayPort) {
    constexpr std::size_t kLongest = 259;
    // The host comes from a file that was downloaded: a line break in it would begin a line of its own.
    const bool isHost =
        std::ranges::all_of(gatewayHost, [](unsigned char c) { return c > ' ' && c != 0x7F; });
    std::string header = "kvd_l7_forward\r\nHost: gamesvrid" + std::to_string(serverId) + '.' + gatewayHost +
                         ':' + std::to_string(gatewayPort) + "\r\n\r\n";
    return isHost && header.size() <= kLongest ? std::optional(std::move(header)) : std::nullopt;
}

bool CBookRouterProtocolHandler::ReqBookRouter(std::uint32_t uin, std::uint16_t serverId) {
    constexpr std::uint16_t kByServer = 1;
    constexpr std::uint16_t kRouteLength = 4;  // of the two fields behind it
    constexpr std::uint16_t kServerType = 0;
    CEncodeHelper body;
    body.EncodeInt32(uin);
    body.EncodeInt32(
        static_cast<std::uint32_t>(GetSystemFactoryInstance()->GetSystemAPI()->GetCurrentTime()));
    body.EncodeInt16(kByServer);
    body.EncodeInt16(kRouteLength);
    body.EncodeInt16(kServerType);
    body.EncodeInt16(serverId);
    return send({.shMsgID = 7601, .type = 2, .service = 47}, body);
}

}  // namespace SorvGame

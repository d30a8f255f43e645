#include "hall/room/handlers/BookRouter.h"

#include <algorithm>

#include "clocks/Clocks.h"
#include "hall/protocol/DecodeHelper.h"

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

void BOOKROUTEPARAM::write(CEncodeHelper& out) const {
    constexpr std::uint16_t kRouteLength = 4;  // of the two fields behind it
    out.EncodeInt32(unUin);
    out.EncodeInt32(std::uint32_t(clocks::uptime()));
    out.EncodeInt16(ushRouteType);
    out.EncodeInt16(kRouteLength);
    out.EncodeInt16(ushSvrType);
    out.EncodeInt16(ushSvrID);
}

// A number and two blocks follow, of no use to the client.
std::unique_ptr<BookRouterResult> BookRouterResult::read(BytesView body) {
    CDecodeHelper in(body);
    const std::uint32_t result = in.DecodeInt32();
    return in.isComplete() ? std::make_unique<BookRouterResult>(result) : nullptr;
}

}  // namespace SorvGame

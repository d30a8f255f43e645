#include "localserver/Otherwise.h"

namespace localserver {
namespace {

constexpr Manner kManners[] = {
    // --- Rooms and tables
    {"a step may take 30 s",
     [](LocalServer& server) { server.rooms.options.stepTime = std::chrono::seconds(30); }},

    // --- People

    // --- Money and goods

    // --- Login
};

}  // namespace

std::span<const Manner> manners() {
    return kManners;
}

void otherwise(LocalServer& server, std::string_view name) {
    const auto manner = std::ranges::find(kManners, name, &Manner::name);
    if (manner == std::end(kManners)) throw std::invalid_argument("no such manner: " + std::string(name));
    manner->adopt(server);
}

}  // namespace localserver

// What the readers of game frames have in common (GameEvents.cpp, and FFGameEvents.cpp of the flip variant): a route for each
// message, found by the frame's first byte.
//
//     struct Route {
//         GAME_SID id;
//         std::size_t size;                       // the least that the message must have behind the head
//         std::optional<GameEvent> (*read)(const Message&);
//     };
//     return readFrame(frame, XGAME_CMD_DATA::HeadSize, kRoutes, [&] { return Message{...}; });
#pragma once

#include <algorithm>
#include <bit>
#include <cstring>

#include "game/board/messages/GameEvents.h"

namespace game {

static_assert(std::endian::native == std::endian::little);

// Who reads beyond the size that the route names asks for the size first.
struct FrameBytes {
    std::span<const std::uint8_t> data;

    std::uint8_t operator[](std::size_t offset) const { return data[offset]; }
    template <class T>
    T at(std::size_t offset) const {
        T value;
        std::memcpy(&value, data.data() + offset, sizeof value);
        return value;
    }
    std::int32_t number(std::size_t offset) const { return at<std::int32_t>(offset); }
    template <class T>
    void read(T& field, std::size_t offset) const {
        field = at<T>(offset);
    }
    // One with a count that cannot be is none.
    void readRewards(std::span<GAME_REWARD> rewards, std::size_t offset) const;
};

void complainOfFrame(std::span<const std::uint8_t> frame);

// Nothing for a message that nobody knows, and for one that makes no sense, which is logged.
template <class Route, std::size_t count, class MessageOf>
auto readFrame(std::span<const std::uint8_t> frame, std::size_t head, const Route (&routes)[count],
               MessageOf messageOf) -> decltype(routes->read(messageOf())) {
    if (frame.empty()) return std::nullopt;
    const auto* route = std::ranges::find(routes, frame[0], &Route::id);
    if (route == std::end(routes)) return std::nullopt;
    auto event = frame.size() >= head + route->size ? route->read(messageOf()) : std::nullopt;
    if (!event) complainOfFrame(frame);
    return event;
}

}  // namespace game

// What the game asks for, and what it is told. TamboHallIds.def is the table. Each number knows its record, so that
// another one doesn't compile:
//
//     net.OnSendMessage(CS_TAMBOHALL_ENTER_GAME, {.dwSceneID = scene});
//     route<SC_TAMBOHALL_PING, &NetManager::OnNotifyPing>                // Parcel.h
#pragma once

#include <cstdint>

#define CALLBACK REQUEST
#define DECLARE(Space, Name) \
    namespace Space {        \
    struct Name;             \
    }
#define REQUEST(number, name, ...) __VA_OPT__(DECLARE(__VA_ARGS__))
#include "game/bridge/TamboHallIds.def"
#undef DECLARE
#undef REQUEST
#undef CALLBACK

namespace game {

template <class Command = void>
struct TamboHallRequestID {
    using Record = const Command;
    std::int32_t number;
    constexpr operator std::int32_t() const { return number; }
};

template <class Answer = void>
struct TamboHallCallbackID {
    using Record = Answer;  // who gets it first may change it for those behind him
    std::int32_t number;
    constexpr operator std::int32_t() const { return number; }
};

#define NAMED(Space, Name) Space::Name
#define REQUEST(number, name, ...) \
    inline constexpr TamboHallRequestID<__VA_OPT__(NAMED(__VA_ARGS__))> name{number};
#define CALLBACK(number, name, ...) \
    inline constexpr TamboHallCallbackID<__VA_OPT__(NAMED(__VA_ARGS__))> name{number};
#include "game/bridge/TamboHallIds.def"
#undef CALLBACK
#undef REQUEST
#undef NAMED

}  // namespace game

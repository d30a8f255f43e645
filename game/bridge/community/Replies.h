// The replies and pushes of the community server, a row each: the command on the wire, the number under which
// the game hears of it, and the record that it gets, just as the server sent it:
//
//     {14705, SC_TAMBOHALL_SERVER_TIME, pass<CRspGetServerTime>},
#pragma once

#include <cstdint>
#include <functional>
#include <span>

#include "game/bridge/TamboHallIds.h"
#include "messages/runtime/PdxBuffers.h"

namespace game {

// The record lives during the call only. Whoever gets it first may change it for those behind him.
using Tell = std::function<void(TamboHallCallbackID id, std::span<std::uint8_t> record)>;

struct Reply {
    std::int16_t command;
    TamboHallCallbackID id;

    // A body that cannot be read is dropped: nobody hears of it.
    void (*take)(const Reply& reply, gemlo_pdx::BytesView body, std::uint32_t myUin, const Tell& tell);
};

const Reply* findReply(std::int16_t command);

}  // namespace game

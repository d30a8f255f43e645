// The replies and pushes of the community server, a row each: the command on the wire, and the number under which the game
// hears of it. The record comes with the number, just as the server sent it:
//
//     {14705, pass<SC_TAMBOHALL_SERVER_TIME>},
#pragma once

#include <functional>
#include <optional>
#include <string>

#include "game/bridge/Parcel.h"
#include "messages/runtime/PdxBuffers.h"

namespace game {

// The record lives during the call only. Whoever gets it first may change it for those behind him.
using Tell = std::function<void(const Answer& answer)>;

struct Reply {
    std::int16_t command;

    struct Take {
        std::int32_t number;
        // What it is to who has asked; nothing yet when more pages follow. A body that cannot be read is dropped: nobody
        // hears of it.
        std::optional<End> (*take)(gemlo_pdx::BytesView body, std::uint32_t myUin, const Tell& tell);
        std::string (*summary)(const Answer& answer) = nullptr;  // for the log
    } as;
};

const Reply* findReply(std::int16_t command);

}  // namespace game

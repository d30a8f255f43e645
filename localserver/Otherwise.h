// What servers of another make do, and these don't by themselves: one table, a row each.
//
//     otherwise(server, "more than 20 s for a step");
//
// A row changes an option of the servers, or what they send (`amend`).
#pragma once

#include <span>
#include <string_view>

#include "localserver/LocalServer.h"
#include "messages/runtime/Exchange.h"

namespace localserver {

struct Manner {
    std::string_view name;
    void (*adopt)(LocalServer& server);
};
std::span<const Manner> manners();

void otherwise(LocalServer& server, std::string_view name);  // throws when no row has the name

// Each record of this command goes out as `change` leaves it.
template <class Record, class Change>
void amend(FrameServer& frames, std::int16_t command, Change change) {
    frames.rewrites[command] = [change](SorvGame::BytesView body) {
        const auto record = gemlo_pdx::readPush<Record>(body);
        if (!record) throw std::logic_error("not the record of this command");
        change(*record);
        return gemlo_pdx::packRequest(*record).value();
    };
}

}  // namespace localserver

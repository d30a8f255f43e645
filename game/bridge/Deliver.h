// Ends of routes: a member function gets the record that it asks for, or is merely called when it asks for none.
//
//     void NetManager::OnPing(const TCMD_PING& ping);
//
//     constexpr std::pair<int, bool (*)(NetManager&, std::span<const std::uint8_t>)> kRoutes[] = {
//         {SC_TAMBOHALL_PING, deliver<&NetManager::OnPing>},
//
// False when the bytes are another record.
#pragma once

#include "game/bridge/community/Record.h"

namespace game {

template <class Owner, class Record>
Record recordFor(void (Owner::*)(const Record&));

template <auto handler, class Owner>
bool deliver(Owner& owner, std::span<const std::uint8_t> bytes) {
    if constexpr (requires { (owner.*handler)(); }) {
        (owner.*handler)();
        return true;
    } else {
        const auto* record = recordOf<decltype(recordFor(handler))>(bytes);
        if (record) (owner.*handler)(*record);
        return record != nullptr;
    }
}

}  // namespace game

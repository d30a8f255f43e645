// How records travel inside the client: as the bytes of the structure itself, beside a number that tells
// which it is.
//
//     send(CS_TAMBOHALL_VIP_EVENT, bytesOf(TCMD_QUERY_VIP_EVENT{.iCmdID = 2}));
//     if (auto* event = recordOf<ZIVOVip::CRspVipEventPara>(bytes)) ...
#pragma once

#include <cstdint>
#include <span>

namespace game {

template <class Record>
std::span<const std::uint8_t> bytesOf(const Record& record) {
    return {reinterpret_cast<const std::uint8_t*>(&record), sizeof record};
}

// Whoever may change the record for those behind him.
template <class Record>
std::span<std::uint8_t> writableBytesOf(Record& record) {
    return {reinterpret_cast<std::uint8_t*>(&record), sizeof record};
}

// Null when it is another record by its size.
template <class Record>
const Record* recordOf(std::span<const std::uint8_t> bytes) {
    return bytes.size() == sizeof(Record) ? reinterpret_cast<const Record*>(bytes.data()) : nullptr;
}

}  // namespace game

// The units at the end of a record of the room server.
//
//     for (const auto& unit : unitsOf(reply, ETLV_GAME_LOGIC_MSG)) ...
//     if (const auto* me = findUnit(reply, ETLV_PLAYER_DETAIL)) ... me->stPlayerDetailInfo
//     addUnit(request, ETLV_MATCH_ID).stTMatchID.dwMatchID = 7;
#pragma once

#include <algorithm>
#include <ranges>
#include <span>

#include "messages/room/BexoGameSvr.h"

namespace BexoGameSvr {

template <class Record>
std::span<const TTLVUNIT> unitsOf(const Record& record) {
    return record.list_astTLVInfo();
}
inline std::span<const TTLVUNIT> unitsOf(const TGameEvent& event) {
    return event.list_astOtherInfo();
}

template <class Record>
auto unitsOf(const Record& record, TLVUnitType type) {
    return unitsOf(record) | std::views::filter([type](const auto& unit) { return unit.nType == type; });
}

// The value of the first one; null without any.
template <class Record>
const UTLVValue* findUnit(const Record& record, TLVUnitType type) {
    const auto units = unitsOf(record);
    const auto unit = std::ranges::find(units, type, &TTLVUNIT::nType);
    return unit == units.end() ? nullptr : &unit->stValue;
}

template <class Record>
UTLVValue& addUnit(Record& record, TLVUnitType type) {
    return record.add_astTLVInfo().choose_stValue(type);
}
inline UTLVValue& addUnit(TGameEvent& event, TLVUnitType type) {
    return event.add_astOtherInfo().choose_stValue(type);
}

}  // namespace BexoGameSvr

// The units at the end of a record.
//
//     for (const auto& unit : unitsOf(reply, ETLV_GAME_LOGIC_MSG)) ...
//     if (const auto* me = findUnit(reply, ETLV_PLAYER_DETAIL)) ... me->stPlayerDetailInfo
//     addUnit(request, ETLV_MATCH_ID).stTMatchID.dwMatchID = 7;
#pragma once

#include <algorithm>
#include <ranges>
#include <span>

#include "messages/room/BexoGameSvr.h"

namespace SorvGame {

template <class Record>
std::span<const BexoGameSvr::TTLVUNIT> unitsOf(const Record& record) {
    return {record.astTLVInfo, static_cast<std::size_t>(record.nTLVNum)};
}
inline std::span<const BexoGameSvr::TTLVUNIT> unitsOf(const BexoGameSvr::TGameEvent& event) {
    return {event.astOtherInfo, static_cast<std::size_t>(event.nOtherInfoNum)};
}

template <class Record>
auto unitsOf(const Record& record, BexoGameSvr::TLVUnitType type) {
    return unitsOf(record) | std::views::filter([type](const auto& unit) { return unit.nType == type; });
}

// The value of the first one; null without any.
template <class Record>
const BexoGameSvr::UTLVValue* findUnit(const Record& record, BexoGameSvr::TLVUnitType type) {
    const auto units = unitsOf(record);
    const auto unit = std::ranges::find(units, type, &BexoGameSvr::TTLVUNIT::nType);
    return unit == units.end() ? nullptr : &unit->stValue;
}

template <class Record>
BexoGameSvr::UTLVValue& addUnit(Record& record, BexoGameSvr::TLVUnitType type) {
    auto& unit = record.astTLVInfo[record.nTLVNum++];
    unit.nType = type;
    return unit.stValue;
}

}  // namespace SorvGame

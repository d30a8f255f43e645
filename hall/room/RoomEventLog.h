// The log's lines about what happens in a room: who came, who left, who was thrown out.
#pragma once

#include <string>

#include "hall/log/Log.h"
#include "messages/room/Units.h"

namespace SorvGame {

// By event, from 1 on.
constexpr const char* g_aszRoomEventErrLog[] = {
    "EGEID_LOGIN",
    "EGEID_LOGOUT",
    "EGEID_SITDOWN",
    "EGEID_STANDUP",
    "EGEID_GAME_START",
    "EGEID_GAME_END",
    "EGEID_READY",
    "EGEID_VIEW_SEAT",
    "EGEID_RELOGIN",
    "EGEID_OFFLINE",
    "EGEID_MONEY_CHANGE",
    "EGEID_KICKED",
    "EGEID_SCORE_CHANGE",
    "EGEID_ENTER_ROOM_UI_INIT_OK",
    "EGEID_COUNT_NORMAL_ITEM_CHANGE",
    "EGEID_PRESENT_BEAN_FAILED",
    "EGEID_CANCEL_VIEW_SEAT",
};

// Why he leaves the table, or what has come to his purse or gone from it.
inline std::string reasonOf(const BexoGameSvr::TGameEvent& event) {
    using namespace BexoGameSvr;
    if (const auto* exit = findUnit(event, ETLV_EXIT_PLAYER))
        return ", reason " + std::to_string(exit->stExitPlayerInfo.nNStandUpReason);
    const auto* unit = findUnit(event, ETLV_PLAYER_MONEY_CHANGE);
    if (!unit) return "";
    const auto& money = unit->stPlayerMoneyChangeInfo;
    return ", reason " + std::to_string(money.nMoneyChangeReason) + ": " +
           std::to_string(money.llMoneyChangeValue) + ", now " + std::to_string(money.llMoneyCurValue);
}

// False for an event that nobody knows.
inline bool noteEvent(const BexoGameSvr::TGameEvent& event) {
    const bool isKnown = event.iEventID >= 1 && event.iEventID <= std::ssize(g_aszRoomEventErrLog);
    if (isKnown)
        hall::log(hall::LogLevel::Info, "ROOM",
                  g_aszRoomEventErrLog[event.iEventID - 1] +
                      (" of player " + std::to_string(event.iPlayerID)) + ", table " +
                      std::to_string(event.nTableID) + ", seat " + std::to_string(event.nSeatID) +
                      reasonOf(event));
    else
        hall::log(hall::LogLevel::Error, "ROOM", "unknown room event " + std::to_string(event.iEventID));
    return isKnown;
}

}  // namespace SorvGame

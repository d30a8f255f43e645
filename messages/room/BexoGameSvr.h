// Everything that is said between the client and a room server.
//
// Most messages end in units, by which a server may add to a message what older clients skip:
//
//   TTLVUNIT unit{.nType = ETLV_MATCH_ID};
//   unit.stValue.stTMatchID.dwMatchID = 7;
#pragma once
#include <cstdint>

namespace BexoGameSvr {

// What a unit's stValue holds.
enum TLVUnitType : std::int16_t {
    ETLV_APPOINTMENT_KEY = 1,
    ETLV_COMPETE_BUFFER = 2,
    ETLV_CLIENT_INFO = 3,
    ETLV_MATCH_TICK_KEY = 4,
    ETLV_PLAYER_DETAIL = 10001,
    ETLV_PLAYER_VIEW_SEAT = 10003,
    ETLV_PLAYER_KICK_OUT = 10004,
    ETLV_TABLE_SIMPLE_INFO = 10005,
    ETLV_PLAYER_MONEY_CHANGE = 10006,
    ETLV_PLAYER_ITEM_CHANGE = 10007,
    ETLV_GAME_MSG = 10008,
    ETLV_LOCK_INFO = 10009,
    ETLV_BASE_GAME_CFG = 10010,
    ETLV_PLAYER_AVATAR_CHANGE = 10011,
    ETLV_PLAYER_CAPABILITY = 10012,
    ETLV_EXIT_PLAYER = 10013,
    ETLV_GAME_LOGIC_MSG = 10014,
    ETLV_GAME_SCORE = 10015,
    ETLV_TDT_MATCH = 10016,
    ETLV_GROUP_INVITE_UIN = 10017,
    ETLV_GROUP_INVITE_KEY = 10018,
    ETLV_GROUP_INVITE_LOGIN = 10019,
    ETLV_MATCH_ID = 10020,
};

// What a TGameEvent tells.
enum GameEventID : std::int32_t {
    EGEID_LOGIN = 1,
    EGEID_LOGOUT = 2,
    EGEID_SITDOWN = 3,
    EGEID_STANDUP = 4,
    EGEID_GAME_START = 5,
    EGEID_GAME_END = 6,
    EGEID_READY = 7,
    EGEID_VIEW_SEAT = 8,
    EGEID_RELOGIN = 9,
    EGEID_OFFLINE = 10,
    EGEID_MONEY_CHANGE = 11,
    EGEID_KICKED = 12,
    EGEID_SCORE_CHANGE = 13,
    EGEID_ENTER_ROOM_UI_INIT_OK = 14,
    EGEID_COUNT_NORMAL_ITEM_CHANGE = 15,
    EGEID_PRESENT_BEAN_FAILED = 16,
    EGEID_CANCEL_VIEW_SEAT = 17,
};

}  // namespace BexoGameSvr

#define RECORD_NAMESPACE BexoGameSvr
#define RECORD_LIST "messages/room/BexoGameSvr.def"
#include "messages/runtime/DeclareRecords.inc"

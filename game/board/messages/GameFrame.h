// The frames that the players at a table and the room server exchange: a head of 8 bytes (message id, side, two
// zeros, length of the rest), then the message. Numbers are little-endian, cells the server's.
//
//     XGAME_CMD_DATA frame(SID_REQ_PEACE, mySide);
//     relay.SendGameMsg(frame.bytes());
//
// What comes in is read by GameEvents.h.
#pragma once

#include <cstdint>
#include <span>
#include <vector>

#include "game/board/model/Chess.h"

namespace game {

enum GAME_SID : std::uint8_t {
    // to the server
    SID_GAME_LAYOUT = 0x10,
    SID_MOVE = 0x11,
    SID_SURRENDER = 0x12,
    SID_REQ_PEACE = 0x13,
    SID_PEACE_ANSWER = 0x14,
    SID_TIMEOUT = 0x15,
    SID_WATCH_SET = 0x1C,
    SID_SIGN = 0x23,
    SID_REQ_REPLAY = 0x27,
    SID_PASS = 0x65,
    SID_SAVE_SET = 0x67,
    SID_GIVE_UP_ANSWER = 0x7C,
    SID_REPORT_DEADCOUNT = 0x7E,
    // both ways
    SID_USER_LEFT_TIME = 0x24,
    SID_RES_CONTINUE = 0x25,
    // from the server
    SID_BATTLE_SCORE = 0x28,
    SID_RECONNECT_FINISH = 0x29,
    SID_MOVE_RESULT = 0x31,
    SID_PLAYER_TIME_OUT = 0x32,
    SID_ANSWER_GIVE_UP = 0x33,
    SID_DENY_PEACE = 0x34,
    SID_REQ_SETPEACE = 0x35,
    SID_NOTIFY_RESIT = 0x38,
    SID_NOTIFY_MSG = 0x39,
    SID_NOTIFY_KILL_TOTAL = 0x3A,
    SID_GAME_BEGIN = 0x3F,
    SID_GAME_OVER = 0x40,
    SID_GAME_END = 0x41,
    SID_SIGN_CONTEXT = 0x43,
    SID_GAME_CONTEXT = 0x44,
    SID_ANSWER_SAVE_GAME = 0x45,
    SID_SHOW_MY_CHESS = 0x46,
    SID_GAME_USER_READY = 0x47,
    SID_ROOM_TYPE = 0x49,
    SID_OFFLINE_STATUS = 0x78,
    SID_PEACE_STATUS = 0x79,
    SID_GIVE_UP_STATUS = 0x7A,
    SID_DENY_GIVE_UP = 0x7B,
    SID_REQ_GIVE_UP = 0x7D,
    SID_NOTIFY_DEADCOUNT = 0x7F,
    // from the server, but nothing to this client
    SID_DENY_QUIT = 0x36,
    SID_REQ_SETQUIT = 0x37,
    SID_GAME_WIN_INFO = 0x69,
};

class XGAME_CMD_DATA {
public:
    static constexpr std::size_t HeadSize = 8;
    static constexpr std::size_t MaxData = 1200;

    XGAME_CMD_DATA(GAME_SID cCmdID, SIDE cSide) : bytes_{cCmdID, cSide, 0, 0, 0, 0, 0, 0} {}

    // False when it is too long; the frame is then as before.
    bool SetData(std::span<const std::uint8_t> data);
    void setDataLen(std::int32_t length);  // where the server expects another than the real one

    std::span<const std::uint8_t> bytes() const { return bytes_; }

private:
    std::vector<std::uint8_t> bytes_;
};

}  // namespace game

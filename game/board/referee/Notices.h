// The room server's notices as frames: what GameEvents.h reads, this writes.
//
//     send(side, frameOf(NOTIFY_GAME_BEGIN{first}));
#pragma once

#include <cstdint>
#include <vector>

#include "game/board/messages/GameEvents.h"

namespace game {

using Frame = std::vector<std::uint8_t>;

// The argument's type picks the layout, and the caller owns the frame that comes back, header
// included. A new notice needs its own overload here.
Frame frameOf(const NOTIFY_ROOM_TYPE&);
Frame frameOf(const GAME_USER_READY&);
Frame frameOf(const NOTIFY_GAME_BEGIN&);
// The length varies: 16 bytes of data and two more for each cell of the path.
Frame frameOf(const MOVE_RESULT&);
Frame frameOf(const NOTIFY_TIME_OUT&);
Frame frameOf(const NOTIFY_GAME_OVER&);
Frame frameOf(const NOTIFY_GAME_END&);
Frame frameOf(const NOTIFY_GAME_CONTINUE&);
Frame frameOf(const GAME_CONTEXT_DATA&);
Frame frameOf(const SIGN_CONTEXT_DATA&);
// To the side itself, or as SID_NOTIFY_RESIT to others.
Frame frameOf(const SHOW_SIDE_CHESS&, GAME_SID id = SID_SHOW_MY_CHESS);
Frame frameOf(const SO_MSG_INFO&);
Frame frameOf(const STAT_INFO&);
Frame frameOf(const NOTIFY_SCORE&);
Frame frameOf(const NOTIFY_LEFT_TIME&);
Frame frameOf(const NOTIFY_OFFLINE_INFO&);
// Empty counts still give a frame of full length, filled with 0.
Frame frameOf(const NOTIFY_DEADCOUNT&);
Frame frameOf(GAME_PEACE_REASON);
Frame frameOf(const REQ_PEACE&);
Frame frameOf(const DENY_PEACE&);
Frame frameOf(const ANSWER_GIVE_UP&);
Frame frameOf(const DENY_GIVE_UP&);
Frame frameOf(const REQ_GIVE_UP&);
Frame frameOf(const GIVE_UP_STATUS&);
Frame frameOf(const RECONNECT_FINISH&);
// The receiver learns from the header's side byte whether more chunks follow.
Frame frameOf(const SAVE_GAME_CHUNK&);

}  // namespace game

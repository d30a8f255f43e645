/*
 * Describes the pictures of the flip rooms, each of which opens the screen itself. All but the
 * first tap away the hint to turn the phone before going on.
 */
#include "game/board/model/Room.h"
#include "game/shell/screens/Pictures.h"
#include "game/shell/screens/ways/Rooms.h"

namespace game {
namespace {

void showRooms() {
    openScreen(ways::FlipRooms, {.roomType = ROOM_FANFAN});
    tap("Button_mask");
}

const Pictures kFlipRooms = {
    "flip rooms",
    {
        {"turn the phone", [] { openScreen(ways::FlipRooms, {}); }, {.after = 2}},
        {"rooms", showRooms},
        {"more coins",
         [] {
             showRooms();
             tap("Button_more");
         }},
    },
};

}  // namespace
}  // namespace game

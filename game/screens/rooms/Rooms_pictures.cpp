#include "game/board/model/Room.h"
#include "game/shell/screens/Pictures.h"
#include "game/shell/screens/Ways.h"

namespace game {
namespace {

auto shows(GameRoomType type) {
    return [type] { openScreen(ways::Rooms, {.roomType = type}); };
}

const Pictures kRooms = {
    "rooms",
    {
        {"hidden pieces", shows(ROOM_SIGUO_ANQI)},
        {"open pieces", shows(ROOM_SIGUO_MINGQI)},
        {"two players", shows(ROOM_DANTIAO_ANQI)},
        {"coins lack", [] { openScreen(ways::CoinsLack); }},
        {"coins given", [] { openScreen(ways::CoinGift, {.coins = 500, .timesLeft = 2}); }},
    },
};

}  // namespace
}  // namespace game

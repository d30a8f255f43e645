/*
 * Sets up the screens around the choice of a room, each under the name of its picture. An entry
 * pairs that name with a function that brings the screen up; shows opens a list of rooms, while
 * entersWith also touches a card as a player of another level and purse.
 */
#include "engine/scene/Stage.h"
#include "game/board/model/Room.h"
#include "game/models/player/PlayerModel.h"
#include "game/shell/screens/Pictures.h"
#include "game/shell/screens/ways/AtTable.h"
#include "game/shell/screens/ways/Rooms.h"

namespace game {
namespace {

auto shows(GameRoomType type) {
    return [type] { openScreen(ways::Rooms, {.roomType = type}); };
}

// Another player touches the first room; I am myself again for what is drawn next.
auto entersWith(int level, int coins) {
    return [level, coins] {
        openScreen(ways::Rooms, {});
        engine::stage().step(1);
        auto& players = PlayerModel::GetInstance();
        PlayerOnlineInfo& me = players.AddPlayerInfo(players.GetMyUin());
        // A copy, not a reference: the lines below overwrite the record itself.
        const PlayerOnlineInfo known = me;
        me.iLevel = level;
        me.llCoin = coins;
        tap("ImageItem");
        me = known;
    };
}

// The purse that is too small holds 1 coin, since 0 would show the wait for the purse instead.
const Pictures kRooms = {
    "rooms",
    {
        {"hidden pieces", shows(ROOM_SIGUO_ANQI)},
        {"open pieces", shows(ROOM_SIGUO_MINGQI)},
        {"two players", shows(ROOM_DANTIAO_ANQI)},
        {"level too low", entersWith(1, 500)},
        {"too few coins", entersWith(9, 1)},
        {"coins lack", [] { openScreen(ways::CoinsLack); }},
        {"coins given", [] { openScreen(ways::CoinGift, {.coins = 500, .timesLeft = 2}); }},
    },
};

}  // namespace
}  // namespace game

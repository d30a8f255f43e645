/*
 * Describes two pictures of a game that plays itself, one with two players and one with four.
 */
#include "game/board/watch/GameWatch.h"
#include "game/shell/screens/Pictures.h"

namespace game {
namespace {

const Pictures kBoard = {
    "board",
    {
        {"two players", [] { watchGame(2); }, {.from = From::EmptyScene, .after = 20}},
        {"four players", [] { watchGame(4); }, {.from = From::EmptyScene, .after = 30}},
    },
};

}  // namespace
}  // namespace game

/*
 * Passes the name of the called handler to note and ignores the side, player or number that came
 * with it.
 */
#include "game/board/messages/WithoutEffect.h"

#include "game/log/Log.h"

namespace game {

void GameTableWithoutEffect::onSoMessageMyInfo(SIDE) {
    note("onSoMessageMyInfo");
}
void GameTableWithoutEffect::onSoMessageUserEnter(const GAME_PLAYER_INFO&) {
    note("onSoMessageUserEnter");
}
void GameTableWithoutEffect::onSoMessageUserExit(std::uint32_t) {
    note("onSoMessageUserExit");
}

}  // namespace game

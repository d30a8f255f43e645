#include "game/board/messages/WithoutEffect.h"

#include "hall/log/Log.h"

namespace game {
namespace {

void note(const char* call) {
    hall::log(hall::LogLevel::Info, "Zozuv", call);
}

}  // namespace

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

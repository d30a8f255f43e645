#include "game/table/TableTalk.h"

#include "clocks/Clocks.h"
#include "game/models/room/GameModel.h"

namespace game {

bool TableTalk::say(const std::string& text) {
    constexpr std::int64_t kPause = 3500;
    const std::int64_t now = clocks::milliseconds();
    if (now - last_ < kPause) return false;
    last_ = now;
    GameModel::GetInstance().SendChatMsg(text);
    return true;
}

}  // namespace game

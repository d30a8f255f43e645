/*
 * Sends a text only if 3500 ms have passed since the last one sent, and a refused text does not
 * restart that wait. A seat's former bubble is hidden only once the new one has been shown.
 */
#include "game/table/TableTalk.h"

#include "clocks/Clocks.h"
#include "game/models/room/GameModel.h"

namespace game {

bool TableTalk::say(const std::string& text) {
    constexpr std::uint64_t kPause = 3500;
    const std::uint64_t now = clocks::uptime();
    if (last_ && now - *last_ < kPause) return false;
    last_ = now;
    GameModel::GetInstance().SendChatMsg(text);
    return true;
}

void TableTalk::show(int seat, ChatPaoPaoLayer& bubble) {
    if (!bubble.Show()) return;
    const auto before = std::exchange(shown_[seat], &bubble);
    if (before) before.get()->Hide();
}

}  // namespace game

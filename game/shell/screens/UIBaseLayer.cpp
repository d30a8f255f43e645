#include "game/shell/screens/UIBaseLayer.h"

#include "game/playing/Playing.h"
#include "game/shell/screens/MessageBoxUILayer.h"

namespace game {

void UIBaseLayer::listenToPlayer() {
    Screen::listenToPlayer();
    onKey([this](int code) { releaseKey(code); });
}

void UIBaseLayer::releaseKey(int code) {
    if (isPlayed(Play::Tutorial)) return;
    if (!OnKeyReleased(code) && code == engine::kBackKey) MessageBoxUILayer::AskToQuit();
}

}  // namespace game

#include "game/shell/screens/UIBaseLayer.h"

#include "engine/loop/MainQueue.h"
#include "game/playing/Playing.h"
#include "game/shared/CXSingleton.h"
#include "game/shell/screens/MessageBoxUILayer.h"
#include "game/sound/SoundManager.h"

namespace game {
namespace {

// All open screens hear a key, the topmost first. Once one of them has used it, those below don't ask whether to quit.
struct UsedKey : CXSingleton<UsedKey> {
    bool isUsed = false;

    void use() {
        isUsed = true;
        engine::mainQueue().post([] { GetInstance().isUsed = false; });
    }
};

}  // namespace

void UIBaseLayer::OnBtnCloseClick() {
    SoundManager::playSound(SOUND_CLOSE);
    Hide();
}

void UIBaseLayer::OnBtnBackClick() {
    SoundManager::playSoundWithFilePath("music/back.wav");
    Hide();
}

void UIBaseLayer::listenToPlayer() {
    Screen::listenToPlayer();
    onKey([this](int code) { releaseKey(code); });
}

void UIBaseLayer::releaseKey(int code) {
    if (isPlayed(Play::Tutorial)) return;
    UsedKey& key = UsedKey::GetInstance();
    if (OnKeyReleased(code))
        key.use();
    else if (code == engine::kBackKey && !key.isUsed)
        MessageBoxUILayer::AskToQuit();
}

}  // namespace game

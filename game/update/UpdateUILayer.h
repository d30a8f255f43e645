// What the player sees before he logs in: whether there is something new, and how it arrives. NOTIFY_ON_UPDATE_END tells
// that he may log in; where nobody is asked for updates, at once.
#pragma once

#include "engine/ui/LoadingBar.h"
#include "engine/ui/Text.h"
#include "game/shell/screens/UIBaseLayer.h"
#include "game/update/VersionUpdate.h"

namespace game {

class UpdateUILayer : public UIBaseLayer {
public:
    UpdateUILayer();

    static std::string GetSize(std::uint64_t bytes);  // "1.5KB"

private:
    void Start() override;
    void Step();
    void ShowState();
    void ShowFailure();
    void OnFailureRead(int button);

    // --- A new program
    void ShowOffer();
    void CloseOffer();
    void OnBtnConfirmClick();
    void OnBtnCloseClick();
    void OnNoticeLoad();

    // --- What is loaded
    void ShowProgress(const Download& download);
    void ShowDisconnected();
    void Reconnect(int button);
    void End();

    VersionUpdate m_update;
    VersionUpdate::State m_shown = VersionUpdate::Checking;

    engine::Node *m_bot = nullptr, *m_loading = nullptr, *m_maskTips = nullptr;
    engine::Node* m_tip = nullptr;  // the offer; null when it is closed
    engine::Text *m_txtTip = nullptr, *m_txtLoaded = nullptr, *m_txtSize = nullptr, *m_txtSpeed = nullptr;
    engine::LoadingBar* m_bar = nullptr;
};

}  // namespace game

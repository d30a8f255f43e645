// How a player becomes a guest. No button leads here as long as the hall takes none: it is for hosts that have one.
#include "engine/scene/Stage.h"
#include "engine/ui/Layouts.h"
#include "engine/ui/Ui.h"
#include "game/bridge/account/AccountLogin.h"
#include "game/log/Log.h"
#include "game/models/NetStatusWatchModel.h"
#include "game/models/player/FeatureSwitches.h"
#include "game/screens/common/GuestLoginLayer.h"
#include "game/screens/login/LoginChooseLayer.h"
#include "game/sound/SoundManager.h"

namespace game {

using OBase::OrvoPlatform;

void LoginChooseLayer::ShowGuestLoginTipUI() {
    // Without consent MayBegin shows the tip and the box stays shut. The login itself starts in
    // Guest_callback, which the notice REQUEST_GUEST_LOGIN runs.
    if (MayBegin()) GuestLoginLayer::ShowGuestLogin(GuestLoginLayer::BeforeLogin);
}

void LoginChooseLayer::Guest_callback() {
    constexpr int kRequest = NetStatusWatchModel::kGuestLogin, kPatience = 8;
    // Missing switches and a failed network check end alike: the switches are requested again and
    // the player gets the message.
    if (!FeatureSwitches::GetInstance().m_bCgiReceived || !AccountLogin::checkCurNetworkState())
        return AskForFeatures();
    note("guest login " + std::to_string(++m_nLoginTryCount));
    NetStatusWatchModel::GetInstance().AddWatchInfo(kRequest, kRequest, kPatience);
    SoundManager::playSound(SOUND_MENU_BUTTON);
    Login(OrvoPlatform::Guest);
}

// --- the notice

void LoginChooseLayer::showAutoGuestLoginTips() {
    ShowGuestNotice(&LoginChooseLayer::continueAutoGuestLogin);
}
void LoginChooseLayer::guestcallback() {
    ShowGuestNotice(&LoginChooseLayer::LogInAsGuest);
}

void LoginChooseLayer::continueAutoGuestLogin() {
    cancelAutoGuestLogin();
    AccountLogin::autoPLSDKLogin();
}
void LoginChooseLayer::LogInAsGuest() {
    cancelAutoGuestLogin();
    // DelayLogin is the first here to look at the consent, so the notice itself can be read
    // without it.
    FeatureSwitches::GetInstance().m_bCgiReceived ? DelayLogin(OrvoPlatform::Guest) : AskForFeatures();
}
// Both of the notice's buttons pass through here, so the notice is gone before a login begins.
void LoginChooseLayer::cancelAutoGuestLogin() {
    SoundManager::playSound(SOUND_MENU_BUTTON);
    removeByTag(kGuestNotice);
}

// The start button runs the given method, the one thing in which showAutoGuestLoginTips and
// guestcallback differ. Without the layout nothing opens.
void LoginChooseLayer::ShowGuestNotice(void (LoginChooseLayer::*start)()) {
    constexpr int kAbove = 1000;
    const auto notice = engine::loadLayout("GuestNoticeScene/GuestScene.csb");
    if (!notice) return;
    engine::onClick(notice->find("ProjectNode_2/CancelBtn"), [this](engine::Widget&) { callback_cancel(); });
    engine::onClick(notice->find("ProjectNode_2/StartGameBtn"),
                    [this, start](engine::Widget&) { (this->*start)(); });
    const engine::Size stage = engine::stage().size();
    notice->setPosition({stage.width / 2, stage.height / 2});
    // Removes a notice that is still up, so that the tag stands for one at a time.
    removeByTag(kGuestNotice);
    add(notice, kAbove, kGuestNotice);
}

}  // namespace game

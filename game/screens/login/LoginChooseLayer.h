// Where the player chooses how to log in. A messaging service does it, outside of the game, and the account then goes to
// the hall (game/bridge/account/AccountLogin.h). NOTIFY_ONLOGINSUCCESS ends the screen.
//
//     openScreen<LoginChooseLayer>(LoginStart{.byItself = true});
//
// Without a touch it also logs in when a messaging service opens the app.
#pragma once

#include <memory>

#include "game/bridge/account/LoginRecord.h"
#include "game/shell/screens/UIBaseLayer.h"
#include "sdk/AccountRecords.h"

namespace game {

class LoginPrivacy;

// What the login screen does as soon as it is there.
struct LoginStart {
    bool byItself =
        false;  // logs in with the account of the last login, and tells what the operators have to say
    OBase::OrvoPlatform platform{};  // logs in with that service, and doesn't look for an earlier account
};

class LoginChooseLayer : public UIBaseLayer {
public:
    explicit LoginChooseLayer(LoginStart start = {});
    ~LoginChooseLayer() override;

    void ShowMenu();                                // the login has come to nothing
    void DelayLogin(OBase::OrvoPlatform platform);  // in a moment, as if the player had pressed its button

    // --- As a guest, GuestLogin.cpp. The box or the notice tells him first what guests lack.
    static constexpr int kGuestNotice = 11;  // the notice's tag
    void ShowGuestLoginTipUI();
    void Guest_callback();  // he goes on
    void guestcallback();
    void showAutoGuestLoginTips();
    void continueAutoGuestLogin();  // the notice's buttons
    void cancelAutoGuestLogin();
    void callback_cancel() { cancelAutoGuestLogin(); }

private:
    void Start() override;

    // The spinner takes the buttons' place while a login is under way. Without a result they are back after 25 seconds.
    void HideMenu();

    // --- the player does it
    void Zank_callback();
    void Lurvi_callback();
    void Press(OBase::OrvoPlatform platform);
    bool MayBegin();        // he has agreed to the terms, and can't take it back now
    void AskForFeatures();  // nobody logs in before they are known
    void ShowGuestNotice(void (LoginChooseLayer::*start)());
    void LogInAsGuest();
    void OntouchrightAge();
    void Login(OBase::OrvoPlatform platform);

    // --- the screen does it
    void Begin();
    void LogInByItself();
    void checkLoginHistory();
    void AnswerWakeUp();
    void TakeResult(const std::optional<OBase::_tagOrvoAccountInfo>& account,
                    LoginHandleType how = LoginHandleType::Asked);
    void OnChangeAccountOK(OBase::OrvoPlatform to);
    void OnChangeAccountCancel();
    void SetPrivacyState();

    const LoginStart m_start;
    engine::Node* m_pLoginMenu = nullptr;
    std::unique_ptr<LoginPrivacy> m_pPrivacy;
    int m_nLoginTryCount = 0;  // as a guest
};

}  // namespace game

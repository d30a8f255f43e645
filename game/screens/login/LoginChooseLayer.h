// Where the player chooses how to log in. The account service does it, outside of the game; its answer comes
// through OrvoLogin, and the account then goes to the hall (`Client::logIn`). The main controller replaces
// the scene once the player is in.
//
// Without a touch the screen logs in with the account of the last login: after the splash, after a change of
// the service, and when a messaging service has opened the app.
#pragma once

#include <memory>

#include "game/shell/scenes/MainController.h"

namespace game {

class LoginPrivacy;

class LoginChooseLayer : public LoginScreen {
public:
    explicit LoginChooseLayer(MainController& controller);
    ~LoginChooseLayer() override;

    void ShowMenu() override;
    void HideMenu() override;
    void DelayLogin(OBase::OrvoPlatform platform) override;
    void onEnterFinished() override;

private:
    void constructUI();
    void AddSparks();
    void FitFrame();
    void Observe();

    // --- the player does it
    void Zank_callback();
    void Lurvi_callback();
    void Press(OBase::OrvoPlatform platform);
    void OntouchrightAge();
    void Login(OBase::OrvoPlatform platform);

    // --- the screen does it
    void LogInByItself();
    void OrvoFirstAutoLogin();
    void checkLoginHistory();
    void AnswerWakeUp();
    void OnCheckOrvoLoginTimer();
    void TakeResult(bool success);
    void OnChangeAccountOK();
    void OnChangeAccountCancel();

    engine::Weak<MainController> m_pController;
    engine::Node* m_pLoginMenu = nullptr;
    std::unique_ptr<LoginPrivacy> m_pPrivacy;
};

}  // namespace game

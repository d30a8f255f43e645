// The papers of the login, above its screen: what the player is asked to agree to, and for whom the game is. A tap beside
// them does nothing; their links open web pages.
//
//     openScreen(ways::RightAge);
//
// Who refuses twice ends the game. Whether he has agreed is kept by the box at the foot of the login screen
// (LoginPrivacy.h), which hears of it where the paper says so.
#pragma once

#include "game/shell/screens/AbstractLayer.h"

namespace game {

class PrivacyLayer : public AbstractLayer {
protected:
    PrivacyLayer(eUIType type, std::string layout, std::vector<WidgetBinding> widgets, bool isModal = true);

    void Read();    // it need not be shown again
    void Agree();   // the login screen ticks its box
    void Refuse();  // he is asked whether he means it
    void Quit();
    void onCloseClicked() override { Read(); }

private:
    void onTouchOutside() override {}
};

// Asks for consent.
class LoginPrivacyTip1Layer : public PrivacyLayer {
public:
    LoginPrivacyTip1Layer();
};

// Asks again whoever has refused.
class LoginPrivacyTip2Layer : public PrivacyLayer {
public:
    LoginPrivacyTip2Layer();

private:
    void AskAgain();
};

// Asks for consent once and for all.
class LoginPrivacyTip3Layer : public PrivacyLayer {
public:
    LoginPrivacyTip3Layer();

private:
    void Decide(bool agrees);
};

// Tells that the terms have changed. The login screen beside it can be used.
class LoginPrivacyUpdateLayer : public PrivacyLayer {
public:
    LoginPrivacyUpdateLayer();
};

// Tells from which age on the game is suitable.
class LoginPrivacyRightAgeLayer : public PrivacyLayer {
public:
    LoginPrivacyRightAgeLayer();
};

}  // namespace game

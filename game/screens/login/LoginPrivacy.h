// The strip at the foot of the login screen: what the player agrees to, with links to it, and the box that he
// ticks. Nobody logs in before.
//
//     LoginPrivacy m_privacy{*strip};
//     if (m_privacy.PrivacyProcess()) return;     // he has not agreed, and is asked to
#pragma once

#include "engine/ui/CheckBox.h"

namespace game {

class LoginPrivacy {
public:
    explicit LoginPrivacy(engine::Node& strip);

    bool PrivacyProcess();   // true: there can be no login
    void SetPrivacyState();  // he has agreed elsewhere
    void Lock();             // for a moment, while a login starts

private:
    static void OnPrivacyCheckBoxClick(bool agreed);
    void AskToAgree();

    engine::Node* m_pPrivacyNode;
    engine::CheckBox* m_pPrivacyCheckBox;
};

}  // namespace game

/*
 * Keeps the player's consent in the user settings and shows it in the strip. PrivacyProcess
 * decides by the stored setting, not by the box; without consent it shows the tip and lets the box
 * nod. A tick and SetPrivacyState both store through OnPrivacyCheckBoxClick. The timers hang on
 * the strip's node and capture nodes, not the LoginPrivacy object.
 */
#include "game/screens/login/LoginPrivacy.h"

#include "engine/loop/Ticker.h"
#include "engine/scene/Action.h"
#include "engine/ui/Ui.h"
#include "game/bridge/WebPages.h"
#include "game/log/Log.h"
#include "game/settings/MyUserDefault.h"
#include "game/shell/screens/UIManager.h"

namespace game {
namespace {

using namespace engine;

constexpr struct {
    const char *button, *page;  // of config/pages.plist
} kLinks[] = {
    {"Btn_tip1", "userAgreement"},
    {"Btn_tip2", "privacyProtection"},
    {"Btn_tip3", "childrenProtection"},
    {"Btn_tip4", "sharedInformation"},
};

const char* yesOrNo(bool answer) {
    return answer ? "Yes" : "No";
}

}  // namespace

LoginPrivacy::LoginPrivacy(Node& strip)
    : m_pPrivacyNode(&strip), m_pPrivacyCheckBox(find<CheckBox>(&strip, "CheckBox")) {
    MyUserDefault& options = MyUserDefault::sharedUserDefault();
    note(std::string("LoginChooseLayer::InitLoginPrivacyUI:isAgree=") +
         yesOrNo(options.getIsAgreeLoginPrivacy()));
    note(std::string("LoginChooseLayer::InitLoginPrivacyUI:isFirstInstall=") +
         yesOrNo(options.getIsFirstTimeShowPrivacy()));
    // Cleared after the log line above, which still tells the old value.
    options.setIsFirstTimeShowPrivacy(false);
    Node* tip = find(&strip, "Middle_tip");
    UIManager::MoveOffsetForLowScreenRatio(tip, 0.5f);
    show(tip, false);
    for (const auto& link : kLinks)
        onClick(find(&strip, link.button), [page = link.page](Widget&) { openPage(page); });

    // The links work without a box, and consent can then still come through SetPrivacyState.
    if (!m_pPrivacyCheckBox) return;
    m_pPrivacyCheckBox->setSelected(options.getIsAgreeLoginPrivacy());
    m_pPrivacyCheckBox->onChange([](CheckBox&, bool agreed) { OnPrivacyCheckBoxClick(agreed); });
}

void LoginPrivacy::OnPrivacyCheckBoxClick(bool agreed) {
    note(std::string("LoginChooseLayer::OnPrivacyCheckBoxClick:") + (agreed ? "0" : "1"));
    MyUserDefault& options = MyUserDefault::sharedUserDefault();
    options.setIsAgreeLoginPrivacy(agreed);
    // Written at once, so the choice outlasts an app that is closed right after it.
    options.writeUserDefaultInfo();
}

void LoginPrivacy::SetPrivacyState() {
    OnPrivacyCheckBoxClick(true);
    setSelected(m_pPrivacyCheckBox, true);
}

bool LoginPrivacy::PrivacyProcess() {
    const bool agreed = MyUserDefault::sharedUserDefault().getIsAgreeLoginPrivacy();
    note(std::string("LoginChooseLayer::PrivacyProcess:isAgree=") + yesOrNo(agreed));
    show(find(m_pPrivacyNode, "Middle_tip"), !agreed);
    if (!agreed) AskToAgree();
    // Turned round on purpose for the callers: true means stop.
    return !agreed;
}

// The box itself nods, so that the eye finds it.
void LoginPrivacy::AskToAgree() {
    // Starts the two seconds anew: asked again after 1.5 seconds, the tip stays until 3.5.
    ticker().cancel(m_pPrivacyNode, "HidePrivacyTip");
    ticker().once(m_pPrivacyNode, "HidePrivacyTip", 2,
                  [strip = m_pPrivacyNode](float) { show(find(strip, "Middle_tip"), false); });
    if (!m_pPrivacyCheckBox) return;
    // A nod stopped halfway may leave the box enlarged, but each new one ends at scale 1. Three of
    // them take 3 × 0.24 = 0.72 seconds.
    m_pPrivacyCheckBox->stopActions();
    m_pPrivacyCheckBox->run(repeat(3, seq(scaleTo(0.12f, 1.35f), scaleTo(0.12f, 1))));
}

void LoginPrivacy::Lock() {
    setTouchable(m_pPrivacyCheckBox, false);
    // A second is longer than the half second DelayLogin waits, so the box is still locked when
    // that login starts.
    ticker().once(m_pPrivacyNode, "EnablePrivacyCheckBox", 1,
                  [box = m_pPrivacyCheckBox](float) { setTouchable(box, true); });
}

}  // namespace game

/*
 * Builds the login's privacy papers from a layout and a table of buttons each, while a shared base
 * class holds the answers the buttons can give. Reading or agreeing marks the paper as seen and
 * hides it. A refusal leads to a second paper, from which the player either goes back to the first
 * or ends the game. What lasts beyond a paper is kept in the user defaults, and quitting sets the
 * mark back so that the question counts as not yet shown.
 */
#include "game/screens/login/PrivacyLayers.h"

#include "engine/scene/Stage.h"
#include "game/bridge/WebPages.h"
#include "game/notices/Login.h"
#include "game/settings/MyUserDefault.h"
#include "game/shell/screens/ways/Login.h"

namespace game {
namespace {

MyUserDefault& options() {
    return MyUserDefault::sharedUserDefault();
}

// The lambda keeps the bare pointer and runs only at a tap, so the name must outlive the layer;
// string literals do.
auto page(const char* name) {
    return [name] { openPage(name); };
}

}  // namespace

// One flag drives both the mask and the blocking of touches, so a paper that is not modal leaves
// the screen beneath it usable.
PrivacyLayer::PrivacyLayer(eUIType type, std::string layout, std::vector<WidgetBinding> widgets, bool isModal)
    : AbstractLayer({.type = type, .popUp = true, .showMask = isModal, .blockAllTouch = isModal},
                    {.layout = std::move(layout), .widgets = std::move(widgets)}) {}

void PrivacyLayer::Read() {
    options().setIsFirstTimeShowPrivacy(false);
    Hide();
}

// Posts the notice first and then does all that Read does, so an agreement also marks the paper as
// seen.
void PrivacyLayer::Agree() {
    engine::notices().post(NOTIFY_ON_DADUVIDUVI_CHANGE_PRIVACY_AGREE_STATE);
    Read();
}

void PrivacyLayer::Refuse() {
    Hide();
    openScreen<LoginPrivacyTip2Layer>();
}

void PrivacyLayer::Quit() {
    // Undoes what an earlier Read may have set. It has to be written out before the stage ends.
    options().setIsFirstTimeShowPrivacy(true);
    options().writeUserDefaultInfo();
    Hide();
    engine::stage().end();
}

LoginPrivacyTip1Layer::LoginPrivacyTip1Layer()
    : PrivacyLayer(UI_TYPE_LOGIN_PRIVACY_TIP1, "UI/LoginPrivacyUI/PrivacyTip1Layer.csb",
                   {{"Btn_confirm", &LoginPrivacyTip1Layer::Read},
                    {"Btn_reject", &LoginPrivacyTip1Layer::Refuse},
                    {"Btn_tip1", page("userAgreement")},
                    {"Btn_tip2", page("privacyProtection")},
                    {"Btn_tip3", page("childrenProtection")},
                    {"Btn_tip_third1", page("sharedInformation")}}) {}

LoginPrivacyTip2Layer::LoginPrivacyTip2Layer()
    : PrivacyLayer(UI_TYPE_LOGIN_PRIVACY_TIP2, "UI/LoginPrivacyUI/PrivacyTip2Layer.csb",
                   {{"Btn_last_step", &LoginPrivacyTip2Layer::AskAgain},
                    {"Btn_reject", &LoginPrivacyTip2Layer::Quit}}) {}

// Leads to the first paper whichever one was refused, the update paper included.
void LoginPrivacyTip2Layer::AskAgain() {
    Hide();
    openScreen<LoginPrivacyTip1Layer>();
}

LoginPrivacyTip3Layer::LoginPrivacyTip3Layer()
    : PrivacyLayer(UI_TYPE_LOGIN_PRIVACY_TIP3, "UI/LoginPrivacyUI/PrivacyTip3Layer.csb",
                   {{"Btn_confirm", [this] { Decide(true); }},
                    {"Btn_reject", [this] { Decide(false); }},
                    {"Btn_tip1", page("privacyGuide")},
                    {"Btn_tip2", page("privacyProtection")},
                    {"Btn_tip4", page("userAgreement")}}) {}

void LoginPrivacyTip3Layer::Decide(bool agrees) {
    // Set before the branch, because Quit writes the settings out itself and would otherwise miss
    // this value.
    options().setIsFirstShowPanel(agrees);
    if (!agrees) return Quit();
    Agree();
    // Comes after Agree, so that the mark set in Read is written along with the panel flag.
    options().writeUserDefaultInfo();
}

LoginPrivacyUpdateLayer::LoginPrivacyUpdateLayer()
    : PrivacyLayer(UI_TYPE_LOGIN_PRIVACY_TIP1, "UI/LoginPrivacyUI/PrivacyUpdateTipLayer.csb",
                   {{"Btn_confirm", &LoginPrivacyUpdateLayer::Agree},
                    {"Btn_reject", &LoginPrivacyUpdateLayer::Refuse}},
                   false) {}

LoginPrivacyRightAgeLayer::LoginPrivacyRightAgeLayer()
    : PrivacyLayer(UI_TYPE_LOGIN_PRIVACY_TIP1, "UI/LoginPrivacyUI/PrivacyRightAgeLayer.csb",
                   {{"ButtonClose", &LoginPrivacyRightAgeLayer::onCloseClicked}}) {}

}  // namespace game

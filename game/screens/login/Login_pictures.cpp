/*
 * Lists the pictures of the login screens, each with a name, the action that leads to it and the
 * manner in which it is reached. Some actions open a page directly, others work on the login
 * screen that is already there. The small functions above the table set up the states that take
 * more than one call.
 */
#include "engine/scene/Stage.h"
#include "engine/ui/Ui.h"
#include "game/screens/login/DesktopLogin.h"
#include "game/screens/login/LoginChooseLayer.h"
#include "game/screens/login/LoginChooseUILayer.h"
#include "game/screens/login/PrivacyLayers.h"
#include "game/settings/MyUserDefault.h"
#include "game/shell/screens/Pictures.h"
#include "game/shell/screens/UIManager.h"
#include "game/shell/screens/ways/Login.h"

namespace game {
namespace {

void pressWithoutConsent() {
    // Has to come before the tap, which would otherwise start a login instead of showing the tip.
    MyUserDefault::sharedUserDefault().setIsAgreeLoginPrivacy(false);
    tap("Button_lurvi");
}

void readGuestNotice() {
    if (auto* screen = UIManager::GetInstance().GetUILayer<LoginChooseLayer>(UI_TYPE_LOGIN_CHOOSE))
        screen->guestcallback();
}

void offerTestAccounts() {
    // USER3 and USER4 get no account, so the picture shows enabled and disabled buttons side by
    // side.
    const engine::Value account{{"account", "123456789"}};
    if (engine::Node* menu = engine::find(engine::stage().scene(), "Node_menu"))
        constructUI_WIN32(*menu, {{"USER1", account}, {"USER2", account}});
}

constexpr Pictures::Manner kAtLogin{.from = From::Login};

// The last picture waits 0.7 seconds: the tip, up for two seconds, is still there, and the box has
// almost finished its three nods.
const Pictures kLogin = {
    "login",
    {
        {"login", {}, kAtLogin},
        {"from which age", [] { tap("Button_age"); }, kAtLogin},
        {"asked for consent", [] { openScreen<LoginPrivacyTip1Layer>(); }, kAtLogin},
        {"asked again", [] { openScreen<LoginPrivacyTip2Layer>(); }, kAtLogin},
        {"asked once and for all", [] { openScreen<LoginPrivacyTip3Layer>(); }, kAtLogin},
        {"new terms", [] { openScreen<LoginPrivacyUpdateLayer>(); }, kAtLogin},
        {"services", [] { openScreen<LoginChooseUILayer>(); }},
        {"as a guest", readGuestNotice, kAtLogin},
        {"on a desktop", offerTestAccounts, kAtLogin},
        {"without consent", pressWithoutConsent, {.from = From::Login, .after = 0.7f}},
    },
};

}  // namespace
}  // namespace game

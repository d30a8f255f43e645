#include "game/settings/MyUserDefault.h"
#include "game/shell/screens/Pictures.h"

namespace game {
namespace {

void pressWithoutConsent() {
    MyUserDefault::sharedUserDefault().setIsAgreeLoginPrivacy(false);
    tap("Button_lurvi");
}

const Pictures kLogin = {
    "login",
    {
        {"login", {}, {.from = From::Login}},
        {"without consent", pressWithoutConsent, {.from = From::Login, .after = 0.7f}},
    },
};

}  // namespace
}  // namespace game

#include "game/shell/screens/ScreenList.h"

#include <map>

#include "game/shared/CXSingleton.h"
#include "game/shell/screens/TipsLayer.h"
#include "game/text/StringParser.h"

namespace game {
namespace {

struct Openers : CXSingleton<Openers> {
    std::map<std::string, binding::Opener, std::less<>> byScreen;
};

}  // namespace

void binding::addOpener(std::string_view screen, Opener opener) {
    Openers::GetInstance().byScreen.insert_or_assign(std::string(screen), std::move(opener));
}

bool binding::hasOpener(std::string_view screen) {
    return Openers::GetInstance().byScreen.contains(screen);
}

bool binding::open(std::string_view screen, const char* name, const void* with) {
    const auto& openers = Openers::GetInstance().byScreen;
    const auto found = openers.find(screen);
    if (found != openers.end()) return Opener(found->second)(with);
    TipsLayer::showTips(textOf("ScreenToCome", {name}));
    return false;
}

void forgetScreens() {
    Openers::Renew();
}

}  // namespace game

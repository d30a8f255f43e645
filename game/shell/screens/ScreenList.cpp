/*
 * Maps the name of a screen to the function that opens it, so a caller needs only the name and a
 * pointer to pass on.
 */
#include "game/shell/screens/ScreenList.h"

#include <map>

#include "game/log/Log.h"
#include "game/shared/CXSingleton.h"

namespace game {
namespace {

struct Openers : CXSingleton<Openers> {
    std::map<std::string, binding::Opener, std::less<>> byScreen;
};

}  // namespace

void binding::addOpener(std::string_view screen, Opener opener) {
    // A later opener for the same name replaces the earlier one.
    Openers::GetInstance().byScreen.insert_or_assign(std::string(screen), std::move(opener));
}

bool binding::open(std::string_view screen, const void* with) {
    const auto& openers = Openers::GetInstance().byScreen;
    const auto found = openers.find(screen);
    // Calls a copy, which stays alive even if the opener changes or empties the map.
    if (found != openers.end()) return Opener(found->second)(with);
    warn("no screen stands at the end of the way to " + std::string(screen));
    return false;
}

void forgetScreens() {
    Openers::Renew();
}

}  // namespace game

// The ways to screens of other parts of the client:
//
//     openScreen(ways::Mail);
//     openScreen(ways::Store, STORE_TAB_BAG);
//     .widgets = {{"Button_mail", opens(ways::Mail)}}
//
// Each names the class that it leads to, and says what that screen must be told. The ways stand in ways/, a header for each
// section of the client: ways/Mail.h, ways/Store.h and so on, each with the numbers of its screens (eUIType.h).
//
// Which screen stands at the end of which way is told once, where the client is put together:
//
//     addScreen<MailUILayer>(ways::Mail);
//     addScreen<StoreUILayer>(ways::Store);      // created with what the way carries, a `StoreTab`
//     addScreen(ways::Login, [] { ...; return true; });
#pragma once

#include <functional>
#include <string_view>

#include "game/shell/screens/Screen.h"

namespace game {

template <class With = void>
struct Way {
    const char* screen;  // the class
};

namespace binding {

using Opener = std::function<bool(const void* with)>;  // whether something has opened
void addOpener(std::string_view screen, Opener opener);
bool open(std::string_view screen, const void* with);

}  // namespace binding

void forgetScreens();  // for tests

// --- the end of a way

template <class Open>
void addScreen(const Way<>& way, Open open) {
    binding::addOpener(way.screen, [open = std::move(open)](const void*) { return open(); });
}
template <class With, class Open>
void addScreen(const Way<With>& way, Open open) {
    binding::addOpener(way.screen, [open = std::move(open)](const void* with) {
        return open(*static_cast<const With*>(with));
    });
}
template <class Kind>
void addScreen(const Way<>& way) {
    addScreen(way, [] { return openScreen<Kind>() != nullptr; });
}
template <class Kind, class With>
void addScreen(const Way<With>& way) {
    addScreen(way, [](const With& with) { return openScreen<Kind>(with) != nullptr; });
}

// --- going it

// False: nothing has opened.
inline bool openScreen(const Way<>& way) {
    return binding::open(way.screen, nullptr);
}
template <class With>
bool openScreen(const Way<With>& way, const std::type_identity_t<With>& with) {
    return binding::open(way.screen, &with);
}

// For the widgets of a plan.
inline auto opens(const Way<>& way) {
    return [way] { openScreen(way); };
}
template <class With>
auto opens(const Way<With>& way, const std::type_identity_t<With>& with) {
    return [way, with] { openScreen(way, with); };
}

}  // namespace game

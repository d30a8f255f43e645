// Rows of a screen's tables: a name, and the member of the screen that it belongs to. UIBaseLayer.h shows
// them in use.
#pragma once

#include <functional>
#include <string>
#include <string_view>

#include "engine/ui/Widget.h"
#include "game/notices/Notices.h"

namespace game {

class UIBaseLayer;

namespace binding {

template <class Member>
struct Owner;
template <class Type, class Screen>
struct Owner<Type Screen::*> {
    using Class = Screen;
};

// Calls a member function with what has happened, or without it when the function doesn't want to know.
template <class Function, class... Event>
void call(UIBaseLayer& screen, Function function, Event&... event) {
    auto& self = static_cast<typename Owner<Function>::Class&>(screen);
    if constexpr (std::is_invocable_v<Function, decltype(self), Event&...>)
        std::invoke(function, self, event...);
    else
        std::invoke(function, self);
}

}  // namespace binding

// What a widget means to the screen: a member function hears its clicks, a data member keeps it (null when
// the scene file lacks it), and both may stand in one row.
struct WidgetBinding {
    template <class... Members>
    WidgetBinding(std::string_view widget, Members... members)
        : name(widget), bind([members...](UIBaseLayer& screen, engine::Node* node) {
              (give(screen, node, members), ...);
          }) {}

    std::string name;
    std::function<void(UIBaseLayer&, engine::Node*)> bind;

private:
    template <class Member>
    static void give(UIBaseLayer& screen, engine::Node* node, Member member) {
        if constexpr (std::is_member_function_pointer_v<Member>) {
            if (auto* clicked = engine::cast<engine::Widget>(node))
                clicked->onClick(
                    [&screen, member](engine::Widget& it) { binding::call(screen, member, it); });
        } else {
            auto*& kept = static_cast<typename binding::Owner<Member>::Class&>(screen).*member;
            kept = dynamic_cast<std::remove_reference_t<decltype(kept)>>(node);
        }
    }
};

struct NoticeBinding {
    template <class Carried, class Function>
    NoticeBinding(const engine::Notice<Carried>& notice, Function function)
        : observe([notice, function](UIBaseLayer& screen) {
              engine::notices().observe(&screen, notice, [&screen, function](const auto&... carried) {
                  binding::call(screen, function, carried...);
              });
          }) {}

    std::function<void(UIBaseLayer&)> observe;
};

}  // namespace game

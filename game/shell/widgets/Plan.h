// What is regular about a node: its scene file, what the widgets there mean to it, which notices it hears, what moves by
// itself. Any node says it as data, a screen to its base (game/shell/screens/Screen.h), a row, a page or the table's view
// in its constructor:
//
//     class FriendListViewItem : public engine::Panel {
//     public:
//         FriendListViewItem() {
//             build(*this, {.layout = "UI/FriendUI/FriendItemNode.csb",
//                           .widgets = {{"Text_name", &m_txtName},                                // kept
//                                       {"Node_top/Button_chat", &FriendListViewItem::OnChat},    // heard
//                                       {"Image_head", &m_imgHead, [this] { ShowProfile(); }}},   // both
//                           .notices = {{NOTIFY_GET_PLAYER_INFO, &FriendListViewItem::OnPlayerInfo}}});
//         }
//
// A widget is kept in a member, or in an element of an array. It is never null then: where the scene file lacks it, or
// has another kind, a hidden one takes its place and the log says so. What hears a widget is a member function or a
// lambda, and its arguments tell of what:
//
//     ()  (Widget&)              a click
//     (Widget&, TouchPhase)      a finger, from the press to its end
//     (bool selected)            a check box
//     (TextField&, Edit)         a text field
//
// A group takes all check boxes below the widget: {"Node_tabs", &m_tabs}.
#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/assets/Log.h"
#include "engine/loop/Notices.h"
#include "engine/ui/CheckBox.h"
#include "engine/ui/TextField.h"

namespace game {

namespace binding {

template <class Function>
struct Member;
template <class Type, class Owner>
struct Member<Type Owner::*> {
    using Class = Owner;
};

// Whether a member function or a lambda takes such arguments.
template <class Function, class... Event>
constexpr bool hears() {
    if constexpr (std::is_member_function_pointer_v<Function>)
        return std::is_invocable_v<Function, typename Member<Function>::Class&, Event&...>;
    else
        return std::is_invocable_v<const Function&, Event&...>;
}

template <class Function, class... Event>
void tell(engine::Ref& owner, const Function& function, Event&... event) {
    if constexpr (std::is_member_function_pointer_v<Function>)
        std::invoke(function, dynamic_cast<typename Member<Function>::Class&>(owner), event...);
    else
        function(event...);
}

template <class Function>
void listen(engine::Ref& owner, engine::Widget& widget, const Function& heard) {
    using namespace engine;
    if constexpr (hears<Function>()) {
        widget.onClick([&owner, heard](Widget&) { tell(owner, heard); });
    } else if constexpr (hears<Function, Widget>()) {
        widget.onClick([&owner, heard](Widget& it) { tell(owner, heard, it); });
    } else if constexpr (hears<Function, Widget, TouchPhase>()) {
        widget.onTouch([&owner, heard](Widget& it, TouchPhase phase) { tell(owner, heard, it, phase); });
    } else if constexpr (hears<Function, bool>()) {
        if (auto* box = cast<CheckBox>(&widget))
            box->onChange([&owner, heard](CheckBox&, bool selected) { tell(owner, heard, selected); });
    } else {
        static_assert(hears<Function, TextField, TextField::Edit>(), "no widget has such news to tell");
        if (auto* field = cast<TextField>(&widget))
            field->onEdit(
                [&owner, heard](TextField& it, TextField::Edit edit) { tell(owner, heard, it, edit); });
    }
}

// A widget as the scene file has it, or null.
struct Place {
    engine::Ref& owner;
    engine::Node& tree;
    engine::Node* widget;
    const std::string& name;

    void warn(const char* what) const;  // in the log, of the widget
    void addHidden(const engine::Own<engine::Node>& standIn) const;
};

template <class Meaning>
void give(const Place& place, const Meaning& meaning) {
    if constexpr (std::is_pointer_v<std::remove_pointer_t<Meaning>>) {
        using Kind = std::remove_pointer_t<std::remove_pointer_t<Meaning>>;
        *meaning = engine::cast<Kind>(place.widget);
        if (*meaning) return;
        if (place.widget) place.warn("is of another kind than the code expects");
        const auto standIn = engine::make<Kind>();
        place.addHidden(standIn);
        *meaning = standIn.get();
    } else if constexpr (requires { meaning->setContent(place.widget); }) {
        meaning->setContent(place.widget);
    } else if (auto* widget = engine::cast<engine::Widget>(place.widget)) {
        listen(place.owner, *widget, meaning);
    } else if (place.widget) {
        place.warn("is no widget and can't be pressed");
    }
}

}  // namespace binding

// A single one, for who works on it at once:
//
//     need(*this, "Node_privileges").add(m_privileges);
template <class Kind = engine::Node>
Kind& need(engine::Node& tree, std::string_view path) {
    const std::string name(path);
    Kind* widget = nullptr;
    binding::give(binding::Place{tree, tree, tree.find(path), name}, &widget);
    return *widget;
}

struct WidgetBinding {
    template <class... Meanings>
    WidgetBinding(std::string_view widget, Meanings... meanings)
        : name(widget),
          bind([meanings...](const binding::Place& place) { (binding::give(place, meanings), ...); }) {}

    std::string name;
    std::function<void(const binding::Place& place)> bind;
};

struct NoticeBinding {
    // The handler takes what the notice carries, or nothing.
    template <class Carried, class Function>
    NoticeBinding(const engine::Notice<Carried>& notice, Function heard)
        : observe([notice, heard](engine::Ref& owner) {
              engine::notices().observe(&owner, notice, [&owner, heard](const auto&... carried) {
                  if constexpr (binding::hears<Function, decltype(carried)...>())
                      binding::tell(owner, heard, carried...);
                  else
                      binding::tell(owner, heard);
              });
          }),
          ignore([notice](engine::Ref& owner) { engine::notices().remove(&owner, notice); }) {}

    std::function<void(engine::Ref&owner)> observe, ignore;
};

struct Timeline {
    std::string node{};  // empty: the whole scene file
    std::string file{};  // that has the animation; empty: the scene file itself
    std::string animation = "loop";
    bool loop = true;
};

struct Plan {
    std::string layout{};                  // the scene file
    std::vector<WidgetBinding> widgets{};  // "Node_top/Button_close" looks below "Node_top"
    std::vector<NoticeBinding> notices{};
    std::vector<Timeline> timelines{};
    // On tall frames (FrameShape.h): what rises, by which share of the height that came in addition; what grows with it.
    std::vector<std::pair<std::string, float>> rises{}, grows{};
};

// Loads the scene file as a child of the owner, who becomes as large if he has no size yet, and does all that the plan
// says. Null, with a line in the log, when there is no such file; the widgets are hidden ones then.
engine::Node* build(engine::Node& owner, const Plan& plan);

// The same in parts, for who hears notices at times only, or has a new tree for an old plan.
engine::Node* load(engine::Node& owner, const Plan& plan);  // all but the notices
void bind(engine::Ref& owner, engine::Node& tree, const Plan& plan);
void observe(engine::Ref& owner, const Plan& plan);
void ignore(engine::Ref& owner, const Plan& plan);

}  // namespace game

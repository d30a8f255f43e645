/*
 * Carries out a plan on a node. The scene file is loaded and hung below the owner, then names are
 * looked up in that tree to bind widgets, start timelines and register what follows the frame's
 * shape. Notices come last and apart, so an owner can hear them for a time only.
 */
#include "game/shell/widgets/Plan.h"

#include "engine/ui/Layouts.h"
#include "engine/ui/Text.h"
#include "engine/ui/Ui.h"
#include "game/shell/widgets/FrameShape.h"

namespace game {
namespace {

// The letters on buttons throw a shadow.
void shadeButtonTexts(engine::Node& node) {
    auto* text = engine::cast<engine::Text>(&node);
    if (text && text->name().find("TextForButton") != std::string::npos)
        text->setShadow({0, 0, 0, 153}, {0, -2});
    // It goes on below a text as well, since a text can have children of its own.
    for (auto& child : node.children()) shadeButtonTexts(*child);
}

}  // namespace

void binding::Place::warn(const char* what) const {
    engine::warn("\"" + name + "\" " + what);
}

void binding::Place::addHidden(const engine::Own<engine::Node>& standIn) const {
    standIn->setVisible(false);
    tree.add(standIn);
}

// Without a scene file no notice is observed.
engine::Node* build(engine::Node& owner, const Plan& plan) {
    engine::Node* root = load(owner, plan);
    if (root) observe(owner, plan);
    return root;
}

engine::Node* load(engine::Node& owner, const Plan& plan) {
    const engine::Own<engine::Node> root = engine::loadLayout(plan.layout);
    if (!root) {
        engine::warn("can't load layer " + plan.layout);
        const auto nothing = engine::make<engine::Node>();
        owner.add(nothing);
        bind(owner, *nothing, {.widgets = plan.widgets});
        return nullptr;
    }
    if (owner.size() == engine::Size{}) owner.setSize(root->size());
    owner.add(root);
    bind(owner, *root, plan);
    return root.get();
}

void bind(engine::Ref& owner, engine::Node& tree, const Plan& plan) {
    // An empty name means the tree's root, which is how a timeline without a node plays on the
    // whole scene.
    const auto find = [&tree](std::string_view name) { return name.empty() ? &tree : tree.find(name); };
    shadeButtonTexts(tree);
    for (const WidgetBinding& widget : plan.widgets)
        widget.bind({owner, tree, find(widget.name), widget.name});
    for (const Timeline& line : plan.timelines)
        engine::play(find(line.node), line.file.empty() ? plan.layout : line.file, line.animation, line.loop);
    for (const auto& [name, share] : plan.rises) FrameShape::MoveOffsetForLowScreenRatio(find(name), share);
    for (const auto& [name, share] : plan.grows) FrameShape::ScaleBgForLowScreenRatio(find(name), share);
}

void observe(engine::Ref& owner, const Plan& plan) {
    for (const NoticeBinding& notice : plan.notices) notice.observe(owner);
}

void ignore(engine::Ref& owner, const Plan& plan) {
    for (const NoticeBinding& notice : plan.notices) notice.ignore(owner);
}

}  // namespace game

/*
 * Puts a text on a layer that neither masks nor blocks what lies beneath, then animates and closes
 * it without the player's help. The text waits in m_strText until onCreate has a label to put it
 * in; onStart runs the animation, whose last step is Hide.
 */
#include "game/screens/common/ToastLayer.h"

#include "engine/scene/Action.h"
#include "game/shell/screens/ways/Everywhere.h"

namespace game {
namespace {

constexpr float kMargin = 80;

}  // namespace

void ToastLayer::show(std::string_view text) {
    openScreen<ToastLayer>(text);
}

ToastLayer::ToastLayer(std::string_view text)
    : AbstractLayer({.type = UI_TYPE_TOAST, .showMask = false, .blockAllTouch = false},
                    {.layout = "MainUI/ToastLayer.csb"}),
      m_strText(text) {}

void ToastLayer::onCreate() {
    setMessage(m_strText);
    // The fades act on the layer's opacity, so each node from the label up to the layer itself has
    // to pass it on.
    for (engine::Node* node = FindChildNode("Text"); node && node != parent(); node = node->parent())
        node->passOpacity(true);
}

void ToastLayer::setMessage(std::string_view message) {
    engine::Node *text = FindChildNode("Text"), *background = FindChildNode("Background");
    engine::setText(text, message);
    // A text 200 wide gets a background of 280.
    if (text && background) background->setSize({text->size().width + kMargin, background->size().height});
}

void ToastLayer::onStart() {
    using namespace engine;
    const Vec2 stand = position(), rise{0, 20};
    setOpacity(0);
    run(seq(place(stand - rise), together(moveTo(0.3f, stand), fadeIn(0.3f)), delay(2),
            together(moveTo(0.3f, stand + rise), fadeOut(0.3f)), call([this] { Hide(); })));
}

}  // namespace game

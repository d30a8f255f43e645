/*
 * Passes short calls from screens on to whichever kind of node they meet. Each function tests the
 * pointer or casts it to the kinds it knows, and the first cast that succeeds handles the call. A
 * node that is missing or of another kind falls through: setters do nothing, and queries return an
 * empty string or false.
 */
#include "engine/ui/Ui.h"

#include "engine/scene/Picture.h"
#include "engine/ui/Button.h"
#include "engine/ui/CheckBox.h"
#include "engine/ui/Image.h"
#include "engine/ui/LoadingBar.h"
#include "engine/ui/RichText.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Text.h"
#include "engine/ui/TextField.h"

namespace engine {

void show(Node* node, bool visible) {
    if (node) node->setVisible(visible);
}

void remove(Node* node) {
    if (node) node->removeFromParent();
}

void setText(Node* node, std::string_view text) {
    if (auto* label = cast<Text>(node)) return label->setText(text);
    if (auto* button = cast<Button>(node)) return button->setTitle(text);
    if (auto* field = cast<TextField>(node)) field->setText(text);
}

std::string textOf(const Node* node) {
    if (auto* label = cast<const Text>(node)) return label->text();
    if (auto* button = cast<const Button>(node)) return button->title();
    if (auto* field = cast<const TextField>(node)) return field->text();
    // A rich text has no single string, so its runs are joined in order, without their colours and
    // sizes. setText() has no counterpart for it.
    std::string text;
    if (auto* line = cast<const RichText>(node))
        for (const RichText::Run& run : line->runs()) text += run.text;
    return text;
}

void setColour(Node* node, Colour colour) {
    if (node) node->setColour(colour);
}

void setPicture(Node* node, std::string_view frameOrFile) {
    if (auto* sprite = cast<Picture>(node)) {
        sprite->show(frameOrFile);
        return;
    }
    if (auto* image = cast<Image>(node)) return image->load(frameOrFile);
    if (auto* button = cast<Button>(node)) return button->setNormal(frameOrFile);
    if (auto* bar = cast<LoadingBar>(node)) bar->load(frameOrFile);
}

// The value is passed on as it is; keeping it within bounds is left to the widget.
void setPercent(Node* node, float percent) {
    if (auto* bar = cast<LoadingBar>(node)) return bar->setPercent(percent);
    if (auto* slider = cast<Slider>(node)) slider->setPercent(percent);
}

void setSelected(Node* checkBox, bool selected) {
    if (auto* box = cast<CheckBox>(checkBox)) box->setSelected(selected);
}

bool isSelected(const Node* checkBox) {
    const auto* box = cast<const CheckBox>(checkBox);
    // Without a check box the answer is false, the same as for one that is not selected.
    return box && box->selected();
}

void setEnabled(Node* node, bool enabled) {
    if (auto* widget = cast<Widget>(node)) widget->setEnabled(enabled);
}

void setTouchable(Node* node, bool touchable) {
    if (auto* widget = cast<Widget>(node)) widget->setTouchable(touchable);
}

void onClick(Node* node, Widget::Click click) {
    if (auto* widget = cast<Widget>(node)) widget->onClick(std::move(click));
}

void onTouch(Node* node, Widget::TouchHandler handler) {
    if (auto* widget = cast<Widget>(node)) widget->onTouch(std::move(handler));
}

Own<Reel> play(Node* node, std::string_view sceneFile, std::string_view animation, bool loop) {
    // Without a node the scene file is not even loaded. Null comes back for a missing node as well
    // as for a reel that did not load, so callers must test the result before using it.
    auto reel = node ? Reel::load(sceneFile) : nullptr;
    if (!reel) return nullptr;
    // The node is given the reel before playing starts. The caller gets the same reel back and can
    // go on steering it.
    node->run(reel);
    reel->play(animation, loop);
    return reel;
}

Own<Reel> playFrom(Node* node, std::string_view sceneFile, int frame, bool loop) {
    auto reel = node ? Reel::load(sceneFile) : nullptr;
    if (!reel) return nullptr;
    node->run(reel);
    reel->playFrom(frame, loop);
    return reel;
}

}  // namespace engine

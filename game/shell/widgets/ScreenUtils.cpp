/*
 * Helpers without state of their own for screens built in code: they fit text into a width, put
 * buttons together from pictures named by convention, and answer small questions about nodes and
 * the frame. Text is fitted by measuring the label itself, so its content or scale changes on the
 * way.
 */
#include "game/shell/widgets/ScreenUtils.h"

#include <algorithm>

#include "base/Utf8.h"
#include "engine/draw/Texture.h"
#include "engine/loop/Random.h"
#include "engine/scene/Picture.h"
#include "engine/scene/Stage.h"
#include "engine/ui/Ui.h"

namespace game {
namespace {

std::string pictureOf(std::string_view name) {
    return "Common/" + std::string(name) + ".png";
}

}  // namespace

void Utils::adaptLabelForWidth(engine::Text& label, float width) {
    constexpr std::string_view kCut = "…";
    if (label.size().width <= width) return;
    // A copy, because the label's text is replaced in the loop while "rest", "longer" and "kept"
    // are views into the old one.
    const std::string text = label.text();
    std::string_view rest = text, kept;
    while (!rest.empty()) {
        // Takes one whole character off the front, so that the cut never falls inside a UTF-8
        // sequence.
        base::takeUtf8(rest);
        const std::string_view longer = std::string_view(text).substr(0, text.size() - rest.size());
        label.setText(std::string(longer).append(kCut));
        if (label.lineSize().width > width) break;
        kept = longer;
    }
    // The loop may have left a text that is too wide in the label, so the last one that fitted is
    // set again. If not even one character fitted, the ellipsis stands alone.
    label.setText(std::string(kept).append(kCut));
}

void Utils::setTextWithin(engine::Node* text, std::string_view words, float room) {
    engine::setText(text, words);
    // Words 200 wide in a room of 100 get scale 0.5, and shorter ones stay at 1. The lower bound
    // of 1 keeps an empty text from dividing by zero.
    if (text) text->setScale(std::min(1.f, room / std::max(text->size().width, 1.f)));
}

engine::Own<engine::Button> Utils::createButtonWithLabel(std::string_view name, std::string_view label) {
    return createButtonWithLabel(name, std::string(name) + "_pressed", label);
}

engine::Own<engine::Button> Utils::createButtonWithLabel(std::string_view name, std::string_view pressed,
                                                         std::string_view label) {
    auto button = engine::make<engine::Button>();
    button->setPictures(pictureOf(name), pictureOf(pressed));
    // No label means a button without letters, not an error.
    if (label.empty()) return button;
    const auto letters = engine::Picture::create(pictureOf("Label/" + std::string(label)));
    if (letters) letters->setPosition({button->size().width / 2, button->size().height / 2});
    button->add(letters);
    return button;
}

engine::Rect Utils::getSpriteRect(const engine::Node* node) {
    if (!node) return {};
    const auto [width, height] = node->size();
    // The position is that of the anchor: with anchor 0.5, a node 100 wide at x 200 begins at 150.
    return {node->position().x - node->anchor().x * width, node->position().y - node->anchor().y * height,
            width, height};
}

// Sheets stay, for the next screen may want another picture of them.
void Utils::removeUnusedTextureAfter(float) {
    static const std::string kAllSheets[] = {""};
    engine::sheets().dropUnused(kAllSheets);
}

bool Utils::isiPadAdaptation() {
    const auto [width, height] = engine::stage().frame();
    // Longer side by shorter, so turning the device changes nothing: 1024 by 768 gives 1.33 and
    // counts, 1920 by 1080 gives 1.78 and doesn't.
    return std::max(width, height) / std::min(width, height) < 1.6f;
}

std::string Utils::getTipsString() {
    // The last index follows from the table's size, so a tip can be added there alone.
    return std::string(m_tipsString[engine::dice().between(0, std::size(m_tipsString) - 1)]);
}

}  // namespace game

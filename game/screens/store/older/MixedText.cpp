/*
 * Sets text and pictures side by side and starts a new line below when the width is used up. Each
 * piece goes in at next_, which then moves on by the piece's width, while the node's size grows
 * with what it holds.
 */
#include "game/screens/store/older/MixedText.h"

#include "engine/ui/Image.h"
#include "engine/ui/Text.h"

namespace game {
namespace {

constexpr float kLetters = 24, kLine = 36;

}  // namespace

MixedText::MixedText(float width) : width_(width) {
    setAnchor({0.5f, 0.5f});
    setSize({0, kLine});
}

void MixedText::addText(std::string_view text, engine::Colour colour) {
    while (!text.empty()) {
        if (width_ - next_ < kLetters) breakLine();
        // Measured against what is left of this line. Only the first line of the result is set;
        // the rest goes round again with the whole width.
        const auto lines = engine::linesOf(text, {.size = kLetters, .area = {width_ - next_, 0}});
        const auto piece = engine::make<engine::Text>(text.substr(0, lines.front().end), kLetters);
        piece->setColour(colour);
        place(piece);
        if (lines.size() < 2) return;
        text.remove_prefix(lines[1].begin);
        breakLine();
    }
}

void MixedText::addPicture(std::string_view picture) {
    constexpr engine::Size kSize{34, 34};
    if (width_ - next_ < kSize.width) breakLine();
    const auto image = engine::make<engine::Image>(picture);
    image->setSize(kSize);
    place(image);
}

// What stands there already rises.
void MixedText::breakLine() {
    next_ = 0;
    // Up is positive: after two breaks the first line stands at 18 + 72 = 90, and the newest
    // always at 18.
    for (const auto& piece : children()) piece->setPosition(piece->position() + engine::Vec2{0, kLine});
    setSize({size().width, size().height + kLine});
}

void MixedText::place(engine::Own<engine::Node> piece) {
    piece->setAnchor({0, 0.5f});
    piece->setPosition({next_, kLine / 2});
    next_ += piece->size().width;
    setSize({std::max(size().width, next_), size().height});
    add(std::move(piece));
}

}  // namespace game

#include "game/screens/store/older/MixedText.h"

#include "engine/ui/Image.h"
#include "engine/ui/Text.h"

namespace game {
namespace {

constexpr float kLetters = 24, kLine = 36;

}  // namespace

void MixedText::addText(std::string_view text, engine::Colour colour) {
    while (!text.empty()) {
        if (width_ - next_.x < kLetters) breakLine();
        const auto lines = engine::linesOf(text, {.size = kLetters, .area = {width_ - next_.x, 0}});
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
    if (width_ - next_.x < kSize.width) breakLine();
    const auto image = engine::make<engine::Image>(picture);
    image->setSize(kSize);
    place(image);
}

void MixedText::breakLine() {
    next_ = {0, next_.y - kLine};
}

void MixedText::place(engine::Own<engine::Node> piece) {
    piece->setAnchor({0, 0.5f});
    piece->setPosition(next_ - engine::Vec2{0, kLine / 2});
    next_.x += piece->size().width;
    add(std::move(piece));
}

}  // namespace game

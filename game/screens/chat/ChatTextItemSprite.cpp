#include "game/screens/chat/ChatTextItemSprite.h"

#include "engine/ui/Text.h"

namespace game {

engine::Own<ChatTextItemSprite> ChatTextItemSprite::createMixWordItemWithData(std::string_view text,
                                                                              float lineWidth, float fontSize,
                                                                              float lineGap) {
    if (text.empty()) return nullptr;
    const auto lines = engine::linesOf(text, {.size = fontSize, .area = {lineWidth, 0}});
    const float step = fontSize + lineGap;
    auto item = engine::make<ChatTextItemSprite>();
    item->setSize({lineWidth, float(lines.size()) * step - lineGap});
    for (const engine::TextLine& line : lines) {
        const auto label =
            engine::make<engine::Text>(text.substr(line.begin, line.end - line.begin), fontSize);
        label->setColour({0x5a, 0x34, 0x16});
        label->setAnchor({0, 0.5f});
        label->setPosition({0, item->size().height - fontSize / 2 - float(item->lineCount()) * step});
        item->add(label);
    }
    return item;
}

}  // namespace game

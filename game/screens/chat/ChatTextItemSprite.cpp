/*
 * Breaks a text into labels, one for a line, and lays the pictures of faces over gaps left in
 * them. takeFaces() first puts a full-width space where a drawn face's word stood and notes its
 * offset; the lines are then broken over this changed text, so that a face wraps like a character.
 * Offsets of faces and lines are both bytes in the changed text, never in the words that came in.
 */
#include "game/screens/chat/ChatTextItemSprite.h"

#include "engine/scene/Picture.h"
#include "engine/ui/Text.h"
#include "game/text/ChatFaces.h"

namespace game {
namespace {

struct Face {
    std::size_t place;  // in the text, which leaves it the room of a character
    engine::Own<engine::Picture> picture;
};

std::string takeFaces(std::string_view text, std::vector<Face>& faces) {
    constexpr const char* kRoom = "　";
    std::string left;
    while (!text.empty()) {
        const ChatFace face = getFaceIndexByFaceWord(text);
        const auto picture = face.length > 0
                                 ? engine::Picture::create("chat_face_" + std::to_string(face.index) + ".png")
                                 : nullptr;
        if (picture) faces.push_back({left.size(), picture});
        // Without a picture one byte moves over. The bytes of a longer character follow one
        // another unchanged, so it comes out whole.
        const std::size_t length = picture ? face.length : 1;
        left += picture ? kRoom : text.substr(0, length);
        text.remove_prefix(length);
    }
    return left;
}

}  // namespace

engine::Own<ChatTextItemSprite> ChatTextItemSprite::createMixWordItemWithData(std::string_view words,
                                                                              float lineWidth, float fontSize,
                                                                              float lineGap) {
    if (words.empty()) return nullptr;
    std::vector<Face> faces;
    const std::string text = takeFaces(words, faces);
    const auto lines = engine::linesOf(text, {.size = fontSize, .area = {lineWidth, 0}});
    const float step = fontSize + lineGap;
    auto item = engine::make<ChatTextItemSprite>();
    // There is no gap below the last line: five lines of 22 with gaps of 10 make 5 * 32 - 10 =
    // 150.
    item->setSize({lineWidth, float(lines.size()) * step - lineGap});
    for (const engine::TextLine& line : lines) {
        const auto label =
            engine::make<engine::Text>(text.substr(line.begin, line.end - line.begin), fontSize);
        label->setColour({0x5a, 0x34, 0x16});
        label->setAnchor({0, 0.5f});
        // lineCount() is the number of labels added so far, and thus this line's index. The
        // position must therefore be set before add(label).
        label->setPosition({0, item->size().height - fontSize / 2 - float(item->lineCount()) * step});
        for (const auto& [place, picture] : faces) {
            if (place < line.begin || place >= line.end) continue;
            const std::string before = text.substr(line.begin, place - line.begin);
            picture->setAnchor({0, 0.5f});
            // The picture starts where the text before it ends: after three characters of 22 it
            // stands at x 66.
            picture->setPosition(
                {engine::measureText(before, {.size = fontSize}).width, label->size().height / 2});
            // As high as the letters: a picture 44 high at font size 22 is scaled by 0.5.
            picture->setScale(fontSize / picture->size().height);
            label->add(picture);
        }
        item->add(label);
    }
    return item;
}

}  // namespace game

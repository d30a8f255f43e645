/*
 * Turns a list of items into placed nodes. Changes to the items, the tag or the listener only set
 * dirty_, and the next update rebuilds everything. Layout first sorts the nodes into lines from
 * the left, and formatText then places the lines from the top down, once their heights are known.
 */
#include "game/screens/log/RichTextUI.h"

#include <algorithm>

#include "engine/scene/Picture.h"
#include "engine/scene/Scene.h"

namespace game {

using engine::make;
using engine::Node;
using engine::Own;

LinkLable::LinkLable(std::string_view text, const engine::TextStyle& style) : Text(text) {
    setStyle(style);
    setAnchor({0, 0});
}

// Takes the width the text has now, so text and style must be set before it.
void LinkLable::enableLinkLine(engine::Colour colour, float thickness) {
    const auto line = make<engine::ColourLayer>(colour, engine::Size{size().width, thickness});
    line->setPosition({0, -1});
    add(line);
}

// Fills lines from the left.
struct RichTextUI::Layout {
    const float width;
    const std::function<void(const std::string& link)>& pressed;
    // Starts with one empty line, since the methods below count on lines.back() being there.
    std::vector<Line> lines{1};
    float room = width;

    void breakLine() {
        lines.emplace_back();
        room = width;
    }
    // A node wider than the whole view stays on an empty line, as another break would gain
    // nothing. Null, such as a picture that wasn't made, is passed over.
    void append(Own<Node> node) {
        if (!node) return;
        if (node->size().width > room && !lines.back().empty()) breakLine();
        room -= node->size().width;
        lines.back().push_back(std::move(node));
    }
    // Cuts the text to the room left and goes on below. With a width of 100 and 60 taken, "司令军长"
    // at size 20 is measured against 40: "司令" goes here, and "军长" starts the next line with the
    // full 100.
    void place(const RichItem& item, const RichItemText& text) {
        std::string_view rest = text.text;
        while (!rest.empty()) {
            if (room <= 0) breakLine();
            engine::TextStyle style{.face = text.fontName, .size = text.fontSize, .area = {room, 0}};
            const std::vector<engine::TextLine> parts = linesOf(rest, style);
            // Not even the first piece fits, so it is measured again on a fresh line. On an empty
            // line it is taken anyway, which keeps the loop moving.
            if (parts[0].place.width > room && !lines.back().empty()) {
                breakLine();
                continue;
            }
            // The piece is already cut to fit, so its label gets no area to break it again.
            style.area = {};
            style.outline = text.outline;
            style.outlineColour = text.outlineColour;
            append(label(item, text, rest.substr(0, parts[0].end), style));
            if (parts.size() == 1) return;
            // Goes on where the second part begins, not where the first ends; what lies between
            // isn't drawn.
            rest.remove_prefix(parts[1].begin);
            breakLine();
        }
    }
    Own<Node> label(const RichItem& item, const RichItemText& text, std::string_view part,
                    const engine::TextStyle& style) const {
        const auto label = make<LinkLable>(part, style);
        label->setColour(item.colour);
        label->setOpacity(item.colour.a);
        if (text.linkLine <= 0) return label;
        label->enableLinkLine(text.linkLineColour, text.linkLine);
        // Copies the listener, since Layout is gone long before a press. That is why a new
        // listener needs a new layout.
        label->onClick([pressed = pressed, link = item.link](engine::Widget&) {
            if (pressed) pressed(link);
        });
        return label;
    }

    void operator()(const RichItem& item) {
        if (const auto* text = std::get_if<RichItemText>(&item.what)) return place(item, *text);
        if (const auto* image = std::get_if<RichItemImage>(&item.what))
            return append(engine::Picture::create(image->filePath));
        if (const auto* custom = std::get_if<RichItemCustom>(&item.what)) return append(custom->node);
        breakLine();
    }
};

// An index out of range is moved to the nearest end: -5 inserts at the front. removeElement
// ignores such an index instead.
void RichTextUI::insertElement(RichItem item, int index) {
    items_.insert(items_.begin() + std::clamp(index, 0, getElementsCount()), std::move(item));
    dirty_ = true;
}

void RichTextUI::removeElement(int index) {
    if (index < 0 || index >= getElementsCount()) return;
    items_.erase(items_.begin() + index);
    dirty_ = true;
}

void RichTextUI::clearAll() {
    items_.clear();
    dirty_ = true;
}

void RichTextUI::showItemByTag(int tag) {
    shownTag_ = tag;
    dirty_ = true;
}

void RichTextUI::addEventListenerRichText(std::function<void(const std::string& link)> pressed) {
    pressed_ = std::move(pressed);
    dirty_ = true;
}

// However much has changed, it is laid out once a frame.
void RichTextUI::update(float seconds) {
    // While the view is hidden dirty_ stays set, and the layout is made up for once it shows
    // again.
    if (dirty_ && visible()) formatText();
    ScrollView::update(seconds);
    wantUpdates();
}

void RichTextUI::formatText() {
    constexpr float kSpacing = 2;
    dirty_ = false;
    // Read before the rebuild changes the size. The inner part stands at 0 or above at its end,
    // and below 0 when the reader has scrolled back.
    const bool isAtEnd = inner().position().y >= 0;
    // Also frees the custom nodes, which their items keep and which are added again below.
    removeAllChildren();
    Layout layout{size().width, pressed_};
    for (const RichItem& item : items_)
        if (shownTag_ == 0 || item.tag == 0 || item.tag == shownTag_) layout(item);

    auto& lines = layout.lines;
    // The oldest go: of 203 lines the first three.
    if (lines.size() > kMostLines) lines.erase(lines.begin(), lines.end() - kMostLines);
    const auto height = [](const Line& line) {
        float highest = 0;
        for (const auto& node : line) highest = std::max(highest, node->size().height);
        return highest + kSpacing;
    };
    float whole = 0;
    for (const Line& line : lines) whole += height(line);
    setInnerSize({size().width, whole});

    // Starts from the inner height, which is at least the view's, and not from the sum, so a short
    // text begins at the top. In a view 300 high, a first line of nodes 20 high stands at 300 - 22
    // = 278.
    engine::Vec2 corner{0, inner().size().height};
    for (const Line& line : lines) {
        corner = {0, corner.y - height(line)};
        for (const auto& node : line) {
            node->setAnchor({0, 0});
            node->setPosition(corner);
            corner.x += node->size().width;
            add(node);
        }
    }
    if (followsEnd_ && isAtEnd) jumpToBottom();
}

}  // namespace game

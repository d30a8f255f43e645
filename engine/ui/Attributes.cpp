/*
 * Turns texts into calls of a node's setters. A fixed table pairs names with functions that cast
 * the node to the kind they serve, read the text as the setter's type and answer false for other
 * kinds. apply() walks the table, not the texts, so the table sets the order and decides between
 * entries of one name; a text that found its setter is dropped, and the rest goes back to the
 * caller.
 */
#include "engine/ui/Attributes.h"

#include <algorithm>
#include <charconv>
#include <sstream>

#include "engine/assets/Log.h"
#include "engine/base/Number.h"
#include "engine/scene/Picture.h"
#include "engine/ui/Button.h"
#include "engine/ui/CheckBox.h"
#include "engine/ui/Image.h"
#include "engine/ui/ListView.h"
#include "engine/ui/LoadingBar.h"
#include "engine/ui/PageView.h"
#include "engine/ui/Panel.h"
#include "engine/ui/RichText.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Text.h"
#include "engine/ui/TextField.h"

namespace engine {
namespace {

// --- values

template <class Value>
Value read(std::string_view text) {
    if constexpr (std::is_same_v<Value, std::string_view>) {
        return text;
    } else if constexpr (std::is_same_v<Value, bool>) {
        return numberOf<int>(text) != 0;
    } else if constexpr (std::is_same_v<Value, Colour>) {
        // White stays if there is no # or no hex digit after it. "#FF8000" becomes 0xFF8000, of
        // which part() cuts out 255, 128 and 0; the short "#FFF" is read as 0x000FFF, that is 0,
        // 15, 255.
        std::uint32_t rgb = 0xFFFFFF;
        if (text.starts_with('#')) std::from_chars(text.data() + 1, text.data() + text.size(), rgb, 16);
        const auto part = [rgb](int shift) { return static_cast<std::uint8_t>(rgb >> shift); };
        return {part(16), part(8), part(0)};
    } else {
        return numberOf<Value>(text);
    }
}

// The place of a word among those that an attribute may be; the first for any other.
template <class Choice>
Choice choose(std::string_view word, std::initializer_list<std::string_view> words) {
    // The place becomes the enum's value, so the words must stand in the order of the enumerators,
    // counted from 0: "centre" in {"left", "centre", "right"} gives 1.
    const auto found = std::ranges::find(words, word);
    return static_cast<Choice>(found == words.end() ? 0 : found - words.begin());
}

// --- what an attribute changes

using Set = std::function<bool(Node& node, std::string_view value)>;  // false: not for this kind of node

// For free functions and lambdas. A lambda needs its Kind spelt out, as in by<Node>(...), because
// it cannot be deduced through the conversion to a function pointer.
template <class Kind>
Set by(void (*set)(Kind&, std::string_view)) {
    return [set](Node& node, std::string_view value) {
        auto* kind = cast<Kind>(&node);
        if (kind) set(*kind, value);
        return kind != nullptr;
    };
}

// For setters of a class. The setter's parameter type picks how read() takes the text, so
// setTitleColour(Colour) gets a colour from "#FF0000". A virtual setter runs its override: "text"
// on a DigitLabel goes through DigitLabel::setText.
template <class Kind, class Value>
Set by(void (Kind::*set)(Value)) {
    return [set](Node& node, std::string_view value) {
        auto* kind = cast<Kind>(&node);
        if (kind) (kind->*set)(read<std::remove_cvref_t<Value>>(value));
        return kind != nullptr;
    };
}

// Whatever has letters.
Set byStyle(void (*change)(TextStyle&, std::string_view)) {
    return [change](Node& node, std::string_view value) {
        // The kinds are tried one by one, up to the first that fits. Working on a copy of the
        // present style keeps the other fields, so "font" and "size" add up.
        const auto restyle = [&](auto* kind) {
            if (!kind) return false;
            TextStyle style = kind->style();
            change(style, value);
            kind->setStyle(style);
            return true;
        };
        return restyle(cast<Text>(&node)) || restyle(cast<Button>(&node)) ||
               restyle(cast<TextField>(&node)) || restyle(cast<RichText>(&node));
    };
}

// A number of units, or a share of the parent's size: "50%", "100%-20".
Set inParent(std::optional<Share> Follow::*side, void (*set)(Node&, float units)) {
    return [side, set](Node& node, std::string_view value) {
        const auto percent = value.find('%');
        Follow follow = node.follows();
        // Cleared first, so that a plain number ends an earlier share; the other sides stay as
        // node.follows() had them. "100%-20" becomes the share 1 and -20 units.
        follow.*side = {};
        if (percent != value.npos)
            follow.*side = Share{numberOf<float>(value) / 100, numberOf<float>(value.substr(percent + 1))};
        node.follow(follow);
        if (!(follow.*side)) set(node, numberOf<float>(value));
        return true;
    };
}

template <class Kind>
void slice(Kind& kind, std::string_view value) {
    // What is missing stays 0: "10 20" sets left 10, top 20, right 0 and bottom 0.
    float left = 0, top = 0, right = 0, bottom = 0;
    std::istringstream(std::string(value)) >> left >> top >> right >> bottom;
    kind.setMargins(left, top, right, bottom);
}

template <class Kind>
void flip(Kind& kind, std::string_view value) {
    // Both directions are set each time, so "x" also undoes a flip in y.
    kind.setFlip(value.find('x') != value.npos, value.find('y') != value.npos);
}

void showSprite(Picture& sprite, std::string_view name) {
    if (sprite.show(name)) return;
    // A missing picture does not stop the scene: the node is given a plate of 64 by 64 under that
    // name, and the log tells of it.
    warn("Nobody has drawn this picture yet: " + std::string(name));
    sprite.show(sheets().plate(name, {64, 64}));
}

struct Attribute {
    std::string_view name;
    Set set;
};

// They are applied in this order, whatever the order in the file; of several with one name, the first that is
// for the node's kind.
const std::vector<Attribute>& attributes() {
    using Value = std::string_view;
    // Built at the first call and kept. Of two entries with one name the special kind must stand
    // before the general: were Node::setColour above Button::setTitleColour, it would take the
    // text for buttons too.
    static const std::vector<Attribute> table = {
        // What follows from a picture or text may be overruled by what stands further down.
        {"font", byStyle([](TextStyle& style, Value value) { style.face = value; })},
        {"size", byStyle([](TextStyle& style, Value value) { style.size = read<float>(value); })},
        {"align", byStyle([](TextStyle& style, Value value) {
             style.align = choose<Align>(value, {"left", "centre", "right"});
         })},
        {"valign", byStyle([](TextStyle& style, Value value) {
             style.valign = choose<VAlign>(value, {"top", "centre", "bottom"});
         })},
        {"outline", byStyle([](TextStyle& style, Value value) {
             // "2 #FF0000" gives a width of 2 and red; without a # the outline keeps its colour.
             style.outline = read<float>(value);
             if (const auto at = value.find('#'); at != value.npos)
                 style.outlineColour = read<Colour>(value.substr(at));
         })},
        {"length", by(&TextField::setMaxLength)},
        {"text", by(&Text::setText)},
        {"text", by(&Button::setTitle)},
        {"text", by(&TextField::setText)},
        {"hint", by(&TextField::setPlaceholder)},

        {"picture", by(&showSprite)},
        {"picture", by(&Image::load)},
        {"picture", by(&Button::setNormal)},
        {"picture", by(&LoadingBar::load)},
        {"picture", by(&CheckBox::setBox)},
        {"picture", by(&Slider::setBar)},
        {"pressed", by(&Button::setPressed)},
        {"disabled", by(&Button::setDisabled)},
        {"tick", by(&CheckBox::setTick)},
        {"filled", by(&Slider::setFilled)},
        {"thumb", by(&Slider::setThumb)},
        {"slices", by(&slice<Picture>)},
        {"slices", by(&slice<Image>)},
        {"slices", by(&slice<Button>)},
        {"slices", by(&slice<LoadingBar>)},
        {"slices", by(&slice<CheckBox>)},
        {"flip", by(&flip<Picture>)},
        {"flip", by(&flip<Image>)},

        {"name", by(&Node::setName)},
        {"tag", by(&Node::setTag)},
        {"z", by(&Node::setZ)},
        {"w", inParent(&Follow::width,
                       [](Node& node, float w) {
                           // Hands back the present height, so "w" and "h" work alone or together.
                           node.setSize({w, node.givenSize().height});
                       })},
        {"h", inParent(&Follow::height,
                       [](Node& node, float h) {
                           node.setSize({node.givenSize().width, h});
                       })},
        {"ax", by<Node>([](Node& node, Value value) {
             node.setAnchor({read<float>(value), node.anchor().y});
         })},
        {"ay", by<Node>([](Node& node, Value value) {
             node.setAnchor({node.anchor().x, read<float>(value)});
         })},
        {"x", inParent(&Follow::x,
                       [](Node& node, float x) {
                           node.setPosition({x, node.position().y});
                       })},
        {"y", inParent(&Follow::y,
                       [](Node& node, float y) {
                           node.setPosition({node.position().x, y});
                       })},
        {"rotation", by(&Node::setRotation)},
        {"scale", by<Node>([](Node& node, Value value) { node.setScale(read<float>(value)); })},
        {"scalex", by<Node>([](Node& node, Value value) {
             // "scale" stands above, so "scale" 2 with "scalex" 3 ends as 3 in x and 2 in y.
             node.setScale({read<float>(value), node.scale().y});
         })},
        {"scaley", by<Node>([](Node& node, Value value) {
             node.setScale({node.scale().x, read<float>(value)});
         })},
        {"opacity", by(&Node::setOpacity)},
        {"visible", by(&Node::setVisible)},
        {"colour", by(&Button::setTitleColour)},
        {"colour", by(&Node::setColour)},

        {"enabled", by(&Widget::setEnabled)},
        {"touch", by(&Widget::setTouchable)},
        {"swallow", by(&Widget::setSwallow)},
        {"press", by(&Widget::setPressScale)},
        {"tab", by(&CheckBox::setTab)},
        {"selected", by(&CheckBox::setSelected)},
        {"percent", by(&LoadingBar::setPercent)},
        {"percent", by(&Slider::setPercent)},

        {"way", by<ScrollView>([](ScrollView& view, Value value) {
             view.setWay(choose<ScrollView::Way>(value, {"down", "across", "both"}));
         })},
        {"way", by<Panel>([](Panel& panel, Value value) {
             // Starts a fresh Flow, which drops the gap and side of an earlier one; "way" must
             // therefore stand above "gap" and "side".
             panel.setFlow(Flow{.way = choose<Flow::Way>(value, {"down", "across"})});
         })},
        {"turn", by(&PageView::setTurnAfter)},
        {"gap", by(&ListView::setGap)},
        {"gap", by<Panel>([](Panel& panel, Value value) {
             // A panel that has no flow yet gets a default one, so "gap" alone gives it a flow.
             Flow flow = panel.flow().value_or(Flow{});
             flow.gap = read<float>(value);
             panel.setFlow(flow);
         })},
        {"side", by<ListView>([](ListView& list, Value value) {
             list.setSide(choose<Flow::Side>(value, {"start", "middle", "end"}));
         })},
        {"side", by<Panel>([](Panel& panel, Value value) {
             Flow flow = panel.flow().value_or(Flow{});
             flow.side = choose<Flow::Side>(value, {"start", "middle", "end"});
             panel.setFlow(flow);
         })},
        {"innerw", by<ScrollView>([](ScrollView& view, Value value) {
             view.setInnerSize({read<float>(value), view.inner().size().height});
         })},
        {"innerh", by<ScrollView>([](ScrollView& view, Value value) {
             view.setInnerSize({view.inner().size().width, read<float>(value)});
         })},
        {"bounce", by(&ScrollView::setBounce)},
        {"scrollbar", by(&ScrollView::setScrollBar)},
    };
    return table;
}

}  // namespace

// values is a copy, which shrinks as texts are used. What comes back still points into the
// caller's text and lasts no longer than that.
Attributes apply(Node& node, Attributes values) {
    for (const Attribute& attribute : attributes()) {
        const auto found = values.find(attribute.name);
        // Erasing after the first success keeps later entries of the same name from running.
        // "tick" on a button fits no entry and is given back.
        if (found != values.end() && attribute.set(node, found->second)) values.erase(found);
    }
    return values;
}

}  // namespace engine

#include "engine/ui/Layouts.h"

#include <tinyxml.h>

#include <algorithm>
#include <charconv>
#include <sstream>

#include "engine/assets/Files.h"
#include "engine/assets/Log.h"
#include "engine/scene/Picture.h"
#include "engine/ui/Button.h"
#include "engine/ui/CheckBox.h"
#include "engine/ui/DigitLabel.h"
#include "engine/ui/Image.h"
#include "engine/ui/ListView.h"
#include "engine/ui/LoadingBar.h"
#include "engine/ui/PageView.h"
#include "engine/ui/Panel.h"
#include "engine/ui/RichText.h"
#include "engine/ui/Slider.h"
#include "engine/ui/TextField.h"
#include "engine/ui/WebView.h"

namespace engine {
namespace {

// --- values

template <class Value>
Value read(const std::string& text) {
    if constexpr (std::is_same_v<Value, std::string_view>) {
        return text;
    } else if constexpr (std::is_same_v<Value, bool>) {
        return read<int>(text) != 0;
    } else if constexpr (std::is_same_v<Value, Colour>) {
        std::uint32_t rgb = 0xFFFFFF;
        if (text.starts_with('#')) std::from_chars(text.data() + 1, text.data() + text.size(), rgb, 16);
        const auto part = [rgb](int shift) { return static_cast<std::uint8_t>(rgb >> shift); };
        return {part(16), part(8), part(0)};
    } else {
        Value value{};
        std::from_chars(text.data(), text.data() + text.size(), value);
        return value;
    }
}

// The place of a word among those that an attribute may be; the first for any other.
template <class Choice>
Choice choose(const std::string& word, std::initializer_list<std::string_view> words) {
    const auto found = std::ranges::find(words, word);
    return static_cast<Choice>(found == words.end() ? 0 : found - words.begin());
}

// --- kinds

template <class Kind>
Own<Node> plain() {
    return make<Kind>();
}

struct Kind {
    std::string_view name;
    Own<Node> (*make)();
};
constexpr Kind kKinds[] = {
    {"node", plain<Node>},      {"layout", plain<Node>},       {"sprite", plain<Picture>},
    {"image", plain<Image>},    {"text", plain<Text>},         {"digits", plain<DigitLabel>},
    {"button", plain<Button>},  {"checkbox", plain<CheckBox>}, {"panel", plain<Panel>},
    {"list", plain<ListView>},  {"scroll", plain<ScrollView>}, {"pages", plain<PageView>},
    {"bar", plain<LoadingBar>}, {"slider", plain<Slider>},     {"field", plain<TextField>},
    {"rich", plain<RichText>},  {"web", plain<WebView>},
};

// --- attributes

using Set = std::function<bool(Node& node, const std::string& value)>;  // false: not for this kind of node

template <class Kind>
Set by(void (*set)(Kind&, const std::string&)) {
    return [set](Node& node, const std::string& value) {
        auto* kind = cast<Kind>(&node);
        if (kind) set(*kind, value);
        return kind != nullptr;
    };
}

template <class Kind, class Value>
Set by(void (Kind::*set)(Value)) {
    return [set](Node& node, const std::string& value) {
        auto* kind = cast<Kind>(&node);
        if (kind) (kind->*set)(read<std::remove_cvref_t<Value>>(value));
        return kind != nullptr;
    };
}

// Whatever has letters.
Set byStyle(void (*change)(TextStyle&, const std::string&)) {
    return [change](Node& node, const std::string& value) {
        const auto restyle = [&](auto* kind) {
            if (!kind) return false;
            TextStyle style = kind->style();
            change(style, value);
            kind->setStyle(style);
            return true;
        };
        return restyle(cast<Text>(&node)) || restyle(cast<Button>(&node)) || restyle(cast<TextField>(&node));
    };
}

template <class Kind>
void slice(Kind& kind, const std::string& value) {
    float left = 0, top = 0, right = 0, bottom = 0;
    std::istringstream(value) >> left >> top >> right >> bottom;
    kind.setMargins(left, top, right, bottom);
}

template <class Kind>
void flip(Kind& kind, const std::string& value) {
    kind.setFlip(value.find('x') != std::string::npos, value.find('y') != std::string::npos);
}

void showSprite(Picture& sprite, const std::string& name) {
    if (sprite.show(name)) return;
    warn("Nobody has drawn this picture yet: " + name);
    sprite.show(sheets().plate(name, {64, 64}));
}

struct Attribute {
    std::string_view name;
    Set set;
};

// They are applied in this order, whatever the order in the file; of several with one name, the first that is
// for the node's kind.
const std::vector<Attribute>& attributes() {
    using Value = const std::string&;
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
             style.outline = read<float>(value);
             if (const auto at = value.find('#'); at != std::string::npos)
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
        {"flip", by(&flip<Picture>)},
        {"flip", by(&flip<Image>)},

        {"name", by(&Node::setName)},
        {"tag", by(&Node::setTag)},
        {"z", by(&Node::setZ)},
        {"w", by<Text>([](Text& text, Value value) {
             text.setSize({read<float>(value), text.style().area.height});
         })},
        {"h", by<Text>([](Text& text, Value value) {
             text.setSize({text.style().area.width, read<float>(value)});
         })},
        {"w", by<Node>([](Node& node, Value value) {
             node.setSize({read<float>(value), node.size().height});
         })},
        {"h", by<Node>([](Node& node, Value value) {
             node.setSize({node.size().width, read<float>(value)});
         })},
        {"ax", by<Node>([](Node& node, Value value) {
             node.setAnchor({read<float>(value), node.anchor().y});
         })},
        {"ay", by<Node>([](Node& node, Value value) {
             node.setAnchor({node.anchor().x, read<float>(value)});
         })},
        {"x", by<Node>([](Node& node, Value value) {
             node.setPosition({read<float>(value), node.position().y});
         })},
        {"y", by<Node>([](Node& node, Value value) {
             node.setPosition({node.position().x, read<float>(value)});
         })},
        {"rotation", by(&Node::setRotation)},
        {"scale", by<Node>([](Node& node, Value value) { node.setScale(read<float>(value)); })},
        {"scalex", by<Node>([](Node& node, Value value) {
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
        {"selected", by(&CheckBox::setSelected)},
        {"percent", by(&LoadingBar::setPercent)},
        {"percent", by(&Slider::setPercent)},

        {"way", by<ScrollView>([](ScrollView& view, Value value) {
             view.setWay(choose<ScrollView::Way>(value, {"down", "across", "both"}));
         })},
        {"way", by<Panel>([](Panel& panel, Value value) {
             panel.setFlow(Flow{.way = choose<Flow::Way>(value, {"down", "across"})});
         })},
        {"gap", by(&ListView::setGap)},
        {"gap", by<Panel>([](Panel& panel, Value value) {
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

// --- files

class Reader {
public:
    explicit Reader(std::string_view file) : file_(file) {}

    Own<Node> node(const TiXmlElement& element) const {
        Own<Node> made = create(element);
        decorate(*made, element);
        for (auto* child = element.FirstChildElement(); child; child = child->NextSiblingElement()) {
            const std::string& kind = child->ValueStr();
            if (kind == "sheet") {
                if (const char* sheet = child->Attribute("file")) sheets().add(sheet);
            } else if (kind != "anim" && kind != "track") {
                made->add(node(*child));
            }
        }
        return made;
    }

private:
    Own<Node> create(const TiXmlElement& element) const {
        const std::string& name = element.ValueStr();
        if (name == "file") {
            const std::string* source = element.Attribute(std::string("src"));
            Own<Node> part = source ? loadLayout(*source) : nullptr;
            if (part) return part;
            note(element, "names no scene file that is there");
            return make<Node>();
        }
        const auto kind = std::ranges::find(kKinds, name, &Kind::name);
        if (kind != std::end(kKinds)) return kind->make();
        note(element, "is an unknown kind");
        return make<Node>();
    }

    void decorate(Node& node, const TiXmlElement& element) const {
        std::map<std::string_view, const std::string*> open;
        for (auto* one = element.FirstAttribute(); one; one = one->Next())
            open.emplace(one->NameTStr(), &one->ValueStr());
        if (element.ValueStr() == "file") open.erase("src");
        for (const Attribute& attribute : attributes()) {
            const auto found = open.find(attribute.name);
            if (found != open.end() && attribute.set(node, *found->second)) open.erase(found);
        }
        for (const auto& [name, value] : open)
            note(element, "has no use for the attribute " + std::string(name));
    }

    void note(const TiXmlElement& element, const std::string& what) const {
        warn(file_ + ":" + std::to_string(element.Row()) + ": <" + element.ValueStr() + "> " + what);
    }

    std::string file_;
};

}  // namespace

Own<Node> loadLayout(std::string_view file) {
    if (!files().exists(file)) return nullptr;
    const std::string name(file);

    // A file that holds itself would never end.
    static std::vector<std::string> open;
    if (std::ranges::find(open, name) != open.end()) {
        warn("A scene file holds itself: " + name);
        return nullptr;
    }
    TiXmlDocument document;
    document.Parse(files().read(file).c_str(), nullptr, TIXML_ENCODING_UTF8);
    if (document.Error())
        warn(name + ":" + std::to_string(document.ErrorRow()) + ": " + document.ErrorDesc());
    const TiXmlElement* top = document.RootElement();
    if (!top) return nullptr;
    open.push_back(name);
    Own<Node> root = Reader(name).node(*top);
    open.pop_back();
    root->setSceneFile(name);
    return root;
}

}  // namespace engine

// A scrolling text in many colours, with pictures and links in it. Lines break where the view ends.
//
//     auto view = make<RichTextUI>();
//     view->setSize({400, 300});
//     view->pushBackElement({.colour = {255, 80, 60}, .what = RichItemText{.text = "红方获胜"}});
//     view->insertNewLine();
//     view->pushBackElement({.link = "replay:7", .what = RichItemText{.text = "再看一遍", .linkLine = 2}});
//     view->addEventListenerRichText([](const std::string& link) { openReplay(link); });
//
// engine/ui/RichText.h is the smaller one: a single line, without any of this.
#pragma once

#include <functional>
#include <string>
#include <variant>
#include <vector>

#include "engine/ui/ScrollView.h"
#include "engine/ui/Text.h"

namespace game {

struct RichItemText {
    std::string text{}, fontName{};
    float fontSize = 20;
    float outline = 0;
    engine::Colour outlineColour{};
    float linkLine = 0;  // above 0: it can be pressed, and a line of this thickness stands below it
    engine::Colour linkLineColour{};
};
struct RichItemImage {
    std::string filePath{};
};
struct RichItemCustom {
    engine::Own<engine::Node> node{};
};
struct RichItemNewLine {};

struct RichItem {
    int tag = 0;
    engine::Colour colour{};  // of the letters
    std::string link{};       // what a press tells
    std::variant<RichItemText, RichItemImage, RichItemCustom, RichItemNewLine> what{};
};

// A text that may be underlined.
class LinkLable : public engine::Text {
public:
    explicit LinkLable(std::string_view text, const engine::TextStyle& style);
    void enableLinkLine(engine::Colour colour, float thickness);
};

class RichTextUI : public engine::ScrollView {
public:
    static constexpr std::size_t kMostLines = 200;  // those before them are not shown

    RichTextUI() { wantUpdates(); }

    void pushBackElement(RichItem item) { insertElement(std::move(item), getElementsCount()); }
    void insertElement(RichItem item, int index);
    void removeElement(int index);
    void insertNewLine() { pushBackElement({.what = RichItemNewLine{}}); }
    void clearAll();
    int getElementsCount() const { return int(items_.size()); }
    void showItemByTag(int tag);  // these, and those without a tag; 0: all
    void followEnd() {
        followsEnd_ = true;
    }  // what comes last is in view, unless the player has scrolled back
    void addEventListenerRichText(std::function<void(const std::string& link)> pressed);

    void update(float seconds) override;

private:
    using Line = std::vector<engine::Own<engine::Node>>;
    struct Layout;
    void formatText();

    std::vector<RichItem> items_;
    std::function<void(const std::string& link)> pressed_;
    int shownTag_ = 0;
    bool dirty_ = false, followsEnd_ = false;
};

}  // namespace game

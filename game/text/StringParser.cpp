/*
 * Reads texts by key from XML and looks them up. Reader gathers the entries of one parse in a map
 * of its own, and initWithString decides whether that map takes the place of the current one; both
 * ways of loading end there. textOf asks the shared table, and fill puts in the values.
 */
#include "game/text/StringParser.h"

#include "engine/assets/Files.h"
#include "engine/assets/Sax.h"

namespace game {
namespace {

class Reader : public engine::Sax {
public:
    std::unordered_map<std::string, std::string> texts;

private:
    void opened(std::string_view element, const Attributes& attributes) override {
        if (element != "string") return;
        key_ = attributes["name"];
        text_.clear();
    }
    // Appended, as one element's text may arrive in several pieces.
    void text(std::string_view text) override { text_ += text; }
    void closed(std::string_view element) override {
        if (element != "string" || key_.empty()) return;
        // A text of nothing but blanks isn't stored, so its key counts as absent. Of two entries
        // with the same name the later one wins.
        if (text_.find_first_not_of(" \t\n") != text_.npos) texts[key_] = text_;
        key_.clear();
    }

    std::string key_, text_;
};

}  // namespace

bool StringParser::initWithFile(std::string_view fileName) {
    return engine::files().exists(fileName) && initWithString(engine::files().read(fileName));
}

bool StringParser::initWithString(std::string_view xml) {
    Reader reader;
    const bool whole = reader.parse(xml);
    // Even when a first, damaged text is taken in part, the answer stays false: the parse
    // functions below then give null, while a table loaded by its constructor keeps what was read.
    if (whole || texts_.empty()) texts_ = std::move(reader.texts);
    return whole;
}

std::unique_ptr<StringParser> StringParser::parseWithFile(std::string_view fileName) {
    auto texts = std::make_unique<StringParser>("");
    return texts->initWithFile(fileName) ? std::move(texts) : nullptr;
}

std::unique_ptr<StringParser> StringParser::parseWithString(std::string_view xml) {
    auto texts = std::make_unique<StringParser>("");
    return texts->initWithString(xml) ? std::move(texts) : nullptr;
}

const std::string* StringParser::getString(std::string_view key) const {
    const auto text = texts_.find(std::string(key));
    return text == texts_.end() ? nullptr : &text->second;
}

std::string textOf(std::string_view key) {
    const std::string* text = StringParser::getInstance().getString(key);
    return text ? *text : std::string();
}

std::string textOf(std::string_view key, std::initializer_list<PlaceholderValue> values) {
    return fill(textOf(key), values);
}

}  // namespace game

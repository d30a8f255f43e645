/*
 * Turns a Value into a property list and back. For reading, Reader hears the events of Sax::parse,
 * keeps a stack of the containers still open and puts each finished value into the innermost one;
 * the outermost becomes the result. For writing, print walks the value recursively and appends to
 * one string. read and write reach the disk through files().
 */
#include "engine/assets/DictFile.h"

#include <charconv>

#include "base/Utf8.h"
#include "engine/assets/Files.h"
#include "engine/assets/Log.h"
#include "engine/assets/Sax.h"
#include "engine/base/Number.h"

namespace engine {
namespace {

template <class Number>
std::string digits(Number value) {
    // Room enough: a 64-bit integer takes at most 20 characters and the shortest exact form of a
    // double at most 24. to_chars writes no terminating zero, so its end pointer bounds the
    // string.
    char text[32];
    return {text, std::to_chars(std::begin(text), std::end(text), value).ptr};
}

class Reader : public Sax {
public:
    Value result;

private:
    struct Open {
        Value::Dictionary entries;
        Value::Array items;
        // Set from a closed key until its value arrives.
        std::optional<std::string> key;
    };

    void opened(std::string_view element, const Attributes&) override {
        // Drops the blanks before this tag. An empty element brings no text event, so without this
        // the line feed before <string></string> would become its content.
        text_.clear();
        if (element == "dict" || element == "array") open_.emplace_back();
    }
    void text(std::string_view text) override { text_ = text; }
    void closed(std::string_view element) override {
        if (element == "dict") close([](Open& done) { return Value(std::move(done.entries)); });
        if (element == "array") close([](Open& done) { return Value(std::move(done.items)); });
        if (element == "key" && !open_.empty()) open_.back().key = text_;
        if (element == "string") put(text_);
        if (element == "integer") put(numberOf<std::int64_t>(text_));
        if (element == "real") put(numberOf<double>(text_));
        if (element == "true") put(true);
        if (element == "false") put(false);
        text_.clear();
    }

    template <class Make>
    void close(Make make) {
        // The container is taken from the top of the stack before the pop destroys it, and put
        // only after the pop, so that it lands in its parent and not in itself.
        Value whole = make(open_.back());
        open_.pop_back();
        put(std::move(whole));
    }
    // An item counts for both; the element that closes says which of the two is meant.
    void put(Value value) {
        if (open_.empty()) {
            result = std::move(value);
        } else if (!open_.back().key) {
            open_.back().items.push_back(std::move(value));
        } else {
            // Takes the key and leaves none, so each key serves one value.
            open_.back().entries[*std::exchange(open_.back().key, {})] = std::move(value);
        }
    }

    std::vector<Open> open_;
    std::string text_;
};

// Tab, line feed and carriage return don't come here: printText deals with them first.
constexpr bool fitsXml(char32_t code) {
    return (code >= ' ' && code < 0xD800) || (code > 0xDFFF && code < base::kNoCharacter) ||
           (code > 0xFFFF && code <= 0x10FFFF);
}

void printText(std::string& out, std::string_view text) {
    while (!text.empty()) {
        // Takes one character off the front, which is what ends the loop.
        const char32_t code = base::takeUtf8(text).code;
        switch (code) {
            case '&':
                out += "&amp;";
                break;
            case '<':
                out += "&lt;";
                break;
            case '>':
                out += "&gt;";
                break;
            case '\r':
                out += "&#13;";
                break;  // would come back as a line feed
            case '\t':
            case '\n':
                out += char(code);
                break;
            default:
                fitsXml(code) ? base::appendUtf8(out, code) : out.push_back('?');
        }
    }
}

void print(std::string& out, const Value& value) {
    if (value.is<Value::Dictionary>()) {
        out += "<dict>\n";
        for (const auto& [key, entry] : value.dictionary()) {
            out += "<key>";
            printText(out, key);
            out += "</key>";
            print(out, entry);
        }
        out += "</dict>\n";
    } else if (value.is<Value::Array>()) {
        out += "<array>\n";
        for (const Value& item : value.array()) print(out, item);
        out += "</array>\n";
    } else if (value.is<bool>()) {
        out += value.truth() ? "<true/>\n" : "<false/>\n";
    } else if (value.is<std::int64_t>()) {
        out += "<integer>" + digits(value.integer()) + "</integer>\n";
    } else if (value.is<double>()) {
        out += "<real>" + digits(value.real()) + "</real>\n";
    } else {
        // No line feed or indent inside the element: blanks there would be read back as part of
        // the text.
        out += "<string>";
        printText(out, value.text());
        out += "</string>\n";
    }
}

}  // namespace

Value DictFile::parse(std::string_view xml) {
    Reader reader;
    // After a fault the reader may hold a finished value already; it is dropped, so a broken
    // document never passes for a whole one.
    return reader.parse(xml) ? std::move(reader.result) : Value();
}

Value DictFile::read(std::string_view name) {
    const std::string xml = files().read(name);
    // A missing file and one without bytes end here silently; only content that yields nothing is
    // worth a warning.
    if (xml.empty()) return {};
    Value value = parse(xml);
    if (value.empty()) warn("not a stored dictionary: " + std::string(name));
    return value;
}

std::string DictFile::print(const Value& value) {
    std::string out = "<?xml version=\"1.0\" encoding=\"UTF-8\"?>\n<plist version=\"1.0\">\n";
    // The qualifier is needed: inside the member, a plain print would find only DictFile::print.
    engine::print(out, value);
    return out + "</plist>\n";
}

bool DictFile::write(const std::string& path, const Value& value) {
    return files().write(path, print(value));
}

}  // namespace engine

/*
 * Drives expat and passes what it finds to the virtual methods of the reader. parse creates the
 * parser and an Events for one call; expat hands the Events back to the static callbacks, which
 * gather text and count the depth. events_ points to it only during that call.
 */
#include "engine/assets/Sax.h"

#include <expat.h>

namespace engine {
namespace {

constexpr int kDeepest = 100;

}  // namespace

std::string_view Sax::Attributes::operator[](std::string_view name) const {
    for (const char** pair = pairs_; *pair; pair += 2) {
        if (name == pair[0]) return pair[1];
    }
    return {};
}

// The parser delivers a text in pieces, cut at references and line ends; they are kept until the next tag.
struct Sax::Events {
    Sax& reader;
    XML_Parser parser;
    std::string pending{};
    int depth = 0;

    void flush() {
        if (pending.empty()) return;
        reader.text(std::exchange(pending, {}));
    }
    static Events& of(void* self) { return *static_cast<Events*>(self); }

    static void opened(void* self, const char* name, const char** attributes) {
        of(self).flush();
        // Depth stays at 101 after the stop, which is how closed knows to ignore the event that
        // may still follow.
        if (++of(self).depth > kDeepest) return void(XML_StopParser(of(self).parser, false));
        of(self).reader.opened(name, Attributes(attributes));
    }
    static void closed(void* self, const char* name) {
        if (of(self).depth > kDeepest) return;  // one last event still comes after the end
        // The text goes out first, so the reader has it when the element closes.
        of(self).flush();
        --of(self).depth;
        of(self).reader.closed(name);
    }
    static void text(void* self, const char* bytes, int length) { of(self).pending.append(bytes, length); }
};

int Sax::line() const {
    return events_ ? int(XML_GetCurrentLineNumber(events_->parser)) : 0;
}

bool Sax::parse(std::string_view xml) {
    const std::unique_ptr<XML_ParserStruct, decltype(&XML_ParserFree)> parser(XML_ParserCreate(nullptr),
                                                                              XML_ParserFree);
    if (!parser) return false;
    Events events{*this, parser.get()};
    events_ = &events;
    XML_SetUserData(parser.get(), &events);
    XML_SetElementHandler(parser.get(), Events::opened, Events::closed);
    XML_SetCharacterDataHandler(parser.get(), Events::text);

    constexpr std::size_t kPiece = 1 << 20;  // the parser counts in int
    bool good = true;
    // Leaves the last piece for the final call: 2.5 MiB go as 1, 1 and 0.5.
    for (; good && xml.size() > kPiece; xml.remove_prefix(kPiece))
        good = XML_Parse(parser.get(), xml.data(), int(kPiece), false) == XML_STATUS_OK;
    good = good && XML_Parse(parser.get(), xml.data(), int(xml.size()), true) == XML_STATUS_OK;
    // Must come before events_ is cleared, or line() would answer 0.
    fault_ = good ? "" : std::to_string(line()) + ": " + XML_ErrorString(XML_GetErrorCode(parser.get()));
    events_ = nullptr;
    return good;
}

}  // namespace engine

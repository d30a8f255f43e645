// Reads XML as a row of events. Derive, override what you want to hear, and call `parse`:
//
//     class Texts : public Sax {
//         void opened(std::string_view element, const Attributes& attributes) override { key = attributes["name"]; }
//         void text(std::string_view text) override { table[key] = text; }
//     };
//
// The text between two tags comes as one event, with its references decoded and its blanks untouched. What
// was told before a fault in the file stands. Elements nested more than 100 deep are a fault too: whoever builds
// a tree of them would run out of stack.
#pragma once

#include <string>
#include <string_view>

namespace engine {

class Sax {
public:
    virtual ~Sax() = default;
    bool parse(std::string_view xml);                    // whether all of it was well-formed
    const std::string& fault() const { return fault_; }  // what was not, as "LINE: why"

protected:
    class Attributes {
    public:
        explicit Attributes(const char** pairs) : pairs_(pairs) {}
        std::string_view operator[](std::string_view name) const;  // "" when there is none
        bool empty() const { return !*pairs_; }
        template <class Visit>
        void each(Visit visit) const {
            for (const char** pair = pairs_; *pair; pair += 2)
                visit(std::string_view(pair[0]), std::string_view(pair[1]));
        }

    private:
        const char** pairs_;  // name, value, name, value, null
    };

    virtual void opened(std::string_view, const Attributes&) {}
    virtual void text(std::string_view) {}
    virtual void closed(std::string_view) {}
    int line() const;  // of the event that is being told

private:
    struct Events;
    Events* events_ = nullptr;  // while it parses
    std::string fault_;
};

}  // namespace engine

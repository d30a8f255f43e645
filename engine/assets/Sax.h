// Reads XML as a row of events. Derive, override what you want to hear, and call `parse`:
//
//     class Texts : public Sax {
//         void opened(std::string_view element, const Attributes& attributes) override { key =
//         attributes["name"]; } void text(std::string_view text) override { table[key] = text; }
//     };
//
// The text between two tags comes as one event, with its references decoded and its blanks untouched. What
// was told before a fault in the file stands.
#pragma once

#include <string_view>

namespace engine {

class Sax {
public:
    virtual ~Sax() = default;
    bool parse(std::string_view xml);  // whether all of it was well-formed

protected:
    class Attributes {
    public:
        explicit Attributes(const char** pairs) : pairs_(pairs) {}
        std::string_view operator[](std::string_view name) const;  // "" when there is none
        bool empty() const { return !*pairs_; }

    private:
        const char** pairs_;  // name, value, name, value, null
    };

    virtual void opened(std::string_view, const Attributes&) {}
    virtual void text(std::string_view) {}
    virtual void closed(std::string_view) {}

private:
    struct Events;
};

}  // namespace engine

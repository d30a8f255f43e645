/*
 * Walks through a text from one percent sign to the next, copying what lies between and handing
 * each place with its value to FillPlaceholders.
 */
#include "game/text/Format.h"

namespace game {

std::string fill(std::string_view text, std::initializer_list<PlaceholderValue> values) {
    std::string filled;
    for (auto value = values.begin();;) {
        const std::size_t percent = text.find('%');
        filled += text.substr(0, percent);
        if (percent == text.npos) return filled;
        text.remove_prefix(percent + 1);

        const std::size_t style = std::min(text.find_first_not_of("-+.0123456789"), text.size());
        // Length letters as in "%ld" are skipped and dropped, since the value knows its own type.
        const std::size_t letter = std::min(text.find_first_not_of("hlz", style), text.size());
        const bool place = letter < text.size() && std::string_view("dfisu").find(text[letter]) != text.npos;
        if (place && value != values.end()) {
            // Only the style survives: "%02ld" becomes "$@1s02$".
            const std::string numbered = "$@1s" + std::string(text.substr(0, style)) + "$";
            filled += ZKGPlatform::FillPlaceholders(numbered, {*value++});
            text.remove_prefix(letter + 1);
        } else {
            // Only the sign is written here. The rest of an unfilled place follows as ordinary
            // text, so "%s" comes out unchanged.
            filled += '%';
            if (text.starts_with('%')) text.remove_prefix(1);
        }
    }
}

}  // namespace game

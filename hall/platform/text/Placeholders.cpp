/*
 * Fills numbered placeholders in two passes. Split first cuts the text into pieces, with
 * ReadPlaceholder telling placeholders from plain text. FillPlaceholders then counts how many
 * values are usable, and for each piece either prints a value through ReadStyle and Print or puts
 * the source back. Pieces are views into the caller's text and own nothing.
 */
#include "hall/platform/text/Placeholders.h"

#include <charconv>
#include <cstdio>

#include "hall/platform/text/Gbk.h"

namespace ZKGPlatform {
namespace {

struct Style {
    std::string flags;
    int width = 0;
    // Negative means no precision given, which snprintf also understands when it gets it through
    // "*".
    int precision = -1;
};

// A stretch of plain text, or a placeholder.
struct Piece {
    // Exactly the characters read, so that an unfilled placeholder goes back unchanged.
    std::string_view source;
    unsigned number = 0;  // 0 for plain text
    char letter = 0;
    std::string_view style = {};
};

bool IsDigit(char c) {
    return c >= '0' && c <= '9';
}
char Lower(char c) {
    return c >= 'A' && c <= 'Z' ? c - 'A' + 'a' : c;
}

// Reads a placeholder at the beginning of the text; plain text of two characters when there is none.
Piece ReadPlaceholder(std::string_view text) {
    // Taking just "$@" when there is no placeholder keeps Split moving and lets it search the rest
    // again.
    Piece piece{text.substr(0, 2)};
    unsigned number = 0;
    const char* end = text.data() + text.size();
    const auto [letter, error] = std::from_chars(text.data() + 2, end, number);
    // A number too large for unsigned is an error here. The test for the end must come before
    // *letter is read.
    if (error != std::errc() || letter == end ||
        std::string_view("cdufls").find(Lower(*letter)) == std::string_view::npos)
        return piece;

    const std::size_t style = letter + 1 - text.data();
    // In "$@1d03$" the letter is at 3, the style starts at 4 and the closing "$" is at 6, which
    // leaves "03".
    const std::size_t close = text.find('$', style);
    if (close == text.npos) return piece;
    return {text.substr(0, close + 1), number, Lower(*letter), text.substr(style, close - style)};
}

std::vector<Piece> Split(std::string_view text) {
    std::vector<Piece> pieces;
    while (!text.empty()) {
        const std::size_t next = text.find("$@");
        pieces.push_back(next == 0 ? ReadPlaceholder(text) : Piece{text.substr(0, next)});
        text.remove_prefix(pieces.back().source.size());
    }
    return pieces;
}

std::optional<Style> ReadStyle(std::string_view text) {
    // Without digits the number keeps its value, so a width stays 0 and "." alone means precision
    // 0.
    const auto takeNumber = [&](int& number) {
        const std::size_t digits = std::ranges::find_if_not(text, IsDigit) - text.begin();
        std::from_chars(text.data(), text.data() + digits, number);
        text.remove_prefix(digits);
        return digits <= 3;
    };

    Style style;
    const std::size_t flags = std::min(text.find_first_not_of("-+ 0#"), text.size());
    style.flags = text.substr(0, flags);
    text.remove_prefix(flags);
    if (!takeNumber(style.width)) return std::nullopt;
    if (text.starts_with('.')) {
        text.remove_prefix(1);
        style.precision = 0;
        if (!takeNumber(style.precision)) return std::nullopt;
    }
    // Anything left over, such as "*" or "n", refuses the style, so only flags and checked numbers
    // get to snprintf.
    return text.empty() ? std::optional(style) : std::nullopt;
}

std::string PrintText(std::string_view text, const Style& style) {
    if (style.precision >= 0) text = GBK_HELPER::Cut(text, style.precision);
    const std::size_t width = style.width;
    const std::size_t blanks = width > text.size() ? width - text.size() : 0;
    std::string printed(text);
    printed.insert(style.flags.find('-') == style.flags.npos ? 0 : text.size(), blanks, ' ');
    return printed;
}

template <class Number>
std::string PrintNumber(Number number, const Style& style, char conversion) {
    // Style "03" gives "%0*.*d". The type of the number must fit the conversion; a float is
    // promoted to double.
    const std::string format = "%" + style.flags + "*.*" + conversion;
    std::array<char, 2048> printed;  // 309 digits and a precision of 999 at most
    std::snprintf(printed.data(), printed.size(), format.c_str(), style.width, style.precision, number);
    return printed.data();
}

std::string Print(const PlaceholderValue& value, char letter, const Style& style) {
    if (const auto* text = std::get_if<std::string_view>(&value)) return PrintText(*text, style);
    if (const auto* real = std::get_if<double>(&value)) {
        // The letter f rounds to float first, so 0.1 with ten decimals prints as 0.1000000015.
        return PrintNumber(letter == 'f' ? static_cast<float>(*real) : *real, style, 'f');
    }

    const auto* positive = std::get_if<unsigned>(&value);
    const unsigned number = positive ? *positive : std::get<int>(value);
    if (letter == 'c') return PrintText(std::string(1, static_cast<char>(number)), style);
    // An unsigned value stays unsigned for every letter but d and c, while an int becomes unsigned
    // only for u.
    if (letter == 'u' || (positive && letter != 'd')) return PrintNumber(number, style, 'u');
    return PrintNumber(static_cast<int>(number), style, 'd');
}

}  // namespace

std::string FillPlaceholders(std::string_view text, std::initializer_list<PlaceholderValue> values) {
    const std::vector<Piece> pieces = Split(text);
    // Counts the numbers used without a gap from 1 on. A text with 1 and 3 gives 1, so number 3
    // stays as text even if there are three values.
    unsigned filled = 0;
    while (filled < values.size() && std::ranges::count(pieces, filled + 1, &Piece::number)) ++filled;

    std::string result;
    for (const Piece& piece : pieces) {
        const bool fill = piece.number > 0 && piece.number <= filled;
        if (fill && piece.style.ends_with('#')) continue;

        const std::optional<Style> style = !fill                 ? std::nullopt
                                           : piece.letter == 'l' ? Style{}
                                                                 : ReadStyle(piece.style);
        // Both branches give a view; the printed temporary lives until the append is done.
        result += style ? Print(values.begin()[piece.number - 1], piece.letter, *style) : piece.source;
    }
    return result;
}

}  // namespace ZKGPlatform

#include "hall/platform/text/Url.h"

namespace ZKGPlatform {
namespace {

constexpr std::string_view kDigits = "0123456789ABCDEF";

bool StandsForItself(char c) {
    return (c >= '0' && c <= '9') || (c >= 'A' && c <= 'Z') || (c >= 'a' && c <= 'z');
}

// Whatever is no digit counts like a letter, as the servers' own decoder has it.
int DigitValue(char c) {
    if (c >= '0' && c <= '9') return c - '0';
    if (c >= 'a' && c <= 'f') return c - 'a' + 10;
    return c - 'A' + 10;
}

}  // namespace

std::string URLEncode(std::string_view text) {
    std::string coded;
    for (char c : text) {
        if (StandsForItself(c)) {
            coded += c;
        } else {
            const unsigned char byte = c;
            coded += {'%', kDigits[byte >> 4], kDigits[byte & 15]};
        }
    }
    return coded;
}

std::string URLDecode(std::string_view text) {
    std::string plain;
    for (std::size_t i = 0; i < text.size(); ++i) {
        if (text[i] == '%' && i + 2 < text.size()) {
            plain += static_cast<char>(DigitValue(text[i + 1]) * 16 + DigitValue(text[i + 2]));
            i += 2;
        } else {
            plain += text[i] == '+' ? ' ' : text[i];
        }
    }
    return plain;
}

}  // namespace ZKGPlatform

/*
 * Codes and decodes texts byte by byte, with the digits taken from Hex.h.
 */
#include "hall/platform/text/Url.h"

#include "hall/platform/text/Hex.h"

namespace ZKGPlatform {
namespace {

bool StandsForItself(char c) {
    return (c >= '0' && c <= '9') || (c >= 'A' && c <= 'Z') || (c >= 'a' && c <= 'z');
}

}  // namespace

std::string URLEncode(std::string_view text) {
    std::string coded;
    for (char c : text) {
        if (StandsForItself(c)) {
            coded += c;
        } else {
            // Unsigned, so that both halves lie between 0 and 15: 0xC3 gives 12 and 3, printed as
            // "C3".
            const unsigned char byte = c;
            coded += {'%', toHex(byte >> 4), toHex(byte & 15)};
        }
    }
    return coded;
}

std::string URLDecode(std::string_view text) {
    std::string plain;
    for (std::size_t i = 0; i < text.size(); ++i) {
        if (text[i] == '%' && i + 2 < text.size()) {
            // For "%4a" this is 4 * 16 + 10 = 74, the letter J.
            plain += static_cast<char>(fromHex(text[i + 1]) * 16 + fromHex(text[i + 2]));
            // Skips the two digits; the loop itself steps over the "%".
            i += 2;
        } else {
            plain += text[i] == '+' ? ' ' : text[i];
        }
    }
    return plain;
}

}  // namespace ZKGPlatform

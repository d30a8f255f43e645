/*
 * Checks reading against texts that are whole, cut off, in long forms or no UTF-8 at all, and
 * writing with one character for each length from one to four bytes.
 */
#include "base/Utf8.h"

#include <gtest/gtest.h>

namespace base {
namespace {

TEST(Utf8, ReadsWholeCharactersAndTheRestByteByByte) {
    const struct {
        const char* text;
        std::vector<char32_t> codes;
    } cases[] = {
        {"a·中😀", {U'a', U'·', U'中', U'😀'}},
        {"\xD6\xD0z", {kNoCharacter, kNoCharacter, U'z'}},    // another encoding
        {"中\xE4\xB8", {U'中', kNoCharacter, kNoCharacter}},  // cut off
        {"\xE0\x82\xB7", {U'·'}},                             // a long form
        {"\xC0\xAF", {kNoCharacter, kNoCharacter}},           // a slash in disguise
        {"\xF8\x80\x80\x80\x80", std::vector(5, kNoCharacter)},
    };
    // Besides the codes, the pieces are joined again: no byte may be lost or taken twice, even in
    // broken text. The five bytes after F8 come singly, as a length of 5 is not accepted.
    for (const auto& [text, codes] : cases) {
        std::vector<char32_t> read;
        std::string bytes;
        for (std::string_view rest = text; !rest.empty();) {
            const Utf8Character next = takeUtf8(rest);
            read.push_back(next.code);
            bytes += next.bytes;
        }
        EXPECT_EQ(read, codes) << text;
        EXPECT_EQ(bytes, text);
    }
}

TEST(Utf8, WritesTheShortestForm) {
    std::string text;
    for (const char32_t code : {U'a', U'·', U'中', U'😀'}) appendUtf8(text, code);
    EXPECT_EQ(text, "a·中😀");
}

}  // namespace
}  // namespace base

/*
 * Converts between GBK and Unicode with one table that serves both directions: an entry's unicode
 * field is looked up by GBK code, its gbk field by Unicode character. The constructors fill it
 * from the built-in data, and a file may then replace it. Encoding goes through AppendGbk and
 * decoding through DecodeGbk, which only read the table.
 */
#include "hall/platform/text/TextCodec.h"

#include <fstream>

#include "hall/platform/text/Utf8.h"

namespace ZKGPlatform {
namespace {

#include "hall/platform/text/CodePage936.inc"

constexpr std::size_t kEntries = 65536;
constexpr char32_t kEuro = 0x20AC;
constexpr char kEuroByte = '\x80';

// The first byte is the low one, so the bytes D6 D0 give 0xD0D6.
constexpr std::uint16_t Index(unsigned char first, unsigned char second) {
    return first | second << 8;
}

// Codes without a character stand for private ones. Three blocks are set aside for users and come first, each
// row by row; the codes left over between the characters follow.
struct PrivateBlock {
    // Ranges of lead and trail bytes, both ends included; next is the private character to hand
    // out next.
    unsigned char first, last, from, to;
    char16_t next;

    bool Holds(unsigned char lead, unsigned char trail) const {
        return lead >= first && lead <= last && trail >= from && trail <= to;
    }
};

}  // namespace

std::vector<ZKGTextCodec::Entry> ZKGTextCodec::CodePage936() {
    // A character that gets no code below is encoded as "?".
    std::vector<Entry> table(kEntries, Entry{0, '?'});
    for (std::uint16_t ascii = 0; ascii < 0x80; ++ascii) table[ascii].gbk = ascii;

    // The order matters, because the last block covers every code and takes what the others leave.
    // Each start follows from the size before it: 6 rows of 94 are 0x234, 7 rows of 94 are 0x292,
    // and 7 rows of 96, without 0x7F, are 0x2A0.
    std::array<PrivateBlock, 4> privates{{{0xAA, 0xAF, 0xA1, 0xFE, 0xE000},
                                          {0xF8, 0xFE, 0xA1, 0xFE, 0xE234},
                                          {0xA1, 0xA7, 0x40, 0xA0, 0xE4C6},
                                          {0x81, 0xFE, 0x40, 0xFE, 0xE766}}};
    auto character = kCharacters.begin();
    for (unsigned lead = 0x81; lead <= 0xFE; ++lead) {
        for (unsigned trail = 0x40; trail <= 0xFE; ++trail) {
            // The character list has no item for this trail byte, so it must be skipped before the
            // iterator moves.
            if (trail == 0x7F) continue;
            char16_t unicode = *character++;
            if (unicode == u'.') {
                unicode =
                    std::ranges::find_if(privates, [&](auto& b) { return b.Holds(lead, trail); })->next++;
            }
            table[Index(lead, trail)].unicode = unicode;
            table[unicode].gbk = Index(lead, trail);
        }
    }
    // The first of each pair borrows the code of the second, which the loop above must have set.
    // Decoding still gives the second.
    for (std::size_t i = 0; i < kLookAlikes.size(); i += 2) {
        table[kLookAlikes[i]].gbk = table[kLookAlikes[i + 1]].gbk;
    }
    // 0xFF in the high byte marks a single-byte code: the euro sign becomes 0x80, and 0xF8F5
    // becomes 0xFF.
    table[kEuro].gbk = 0xFF80;
    table[0xF8F5].gbk = 0xFFFF;
    return table;
}

ZKGTextCodec::ZKGTextCodec() : table_(CodePage936()) {}

ZKGTextCodec::ZKGTextCodec(const std::filesystem::path& tableFile) : ZKGTextCodec() {
    // When the file cannot be read, the built-in table set by the delegated constructor stays.
    InitCodeTableFromFile(tableFile);
}

bool ZKGTextCodec::InitCodeTableFromFile(const std::filesystem::path& tableFile) {
    std::vector<unsigned char> bytes(kEntries * 4);
    std::ifstream file(tableFile, std::ios::binary);
    // All 262144 bytes are read before table_ is touched, so a short file changes nothing.
    if (!file.read(reinterpret_cast<char*>(bytes.data()), bytes.size())) return false;

    for (std::size_t i = 0; i < kEntries; ++i) {
        const unsigned char* entry = &bytes[4 * i];
        table_[i] = {Index(entry[0], entry[1]), Index(entry[2], entry[3])};
    }
    return true;
}

bool ZKGTextCodec::CheckGBKString(std::string& gbk) {
    if (gbk.empty()) return false;
    GBK_HELPER::GBKStringCheker(gbk);
    return true;
}

void ZKGTextCodec::AppendGbk(std::string& out, char32_t character) const {
    // The table ends at 0xFFFF; emoji and other characters above it become "?".
    const std::uint16_t gbk = character < kEntries ? table_[character].gbk : '?';
    out += static_cast<char>(gbk & 0xFF);
    const unsigned char second = gbk >> 8;
    // A high byte of 0 means ASCII and 0xFF a single byte from 0x80 on; neither is written.
    if (second != 0 && second != 0xFF) out += static_cast<char>(second);
}

// Hands each two-byte code to character as Unicode, and each byte that belongs to none to byte.
template <class Character, class Byte>
void ZKGTextCodec::DecodeGbk(std::string_view gbk, Character character, Byte byte) const {
    for (std::size_t i = 0; i < gbk.size(); ++i) {
        const unsigned char first = gbk[i];
        // The last byte is paired with 0 instead of reading past the end.
        const unsigned char second = i + 1 < gbk.size() ? gbk[i + 1] : 0;
        if (GBK_HELPER::IsGBK(first, second)) {
            character(table_[Index(first, second)].unicode);
            ++i;
        } else if (gbk[i] == kEuroByte) {
            // The test above compares gbk[i] and not first, since '\x80' is -128 where char is
            // signed and would not equal 128.
            character(kEuro);
        } else {
            byte(first);
        }
    }
}

std::string ZKGTextCodec::UTF8ToGB2312(std::string_view utf8) const {
    std::string gbk;
    gbk.reserve(utf8.size());
    while (!utf8.empty()) {
        const base::Utf8Character next = base::takeUtf8(utf8);
        if (next.valid) {
            AppendGbk(gbk, next.code);
        } else {
            // Bytes that are no valid UTF-8 are copied as they are.
            gbk += next.bytes;
        }
    }
    return gbk;
}

std::string ZKGTextCodec::GB2312ToUTF8(std::string_view gbk) const {
    std::string utf8;
    // Two GBK bytes usually become three in UTF-8.
    utf8.reserve(gbk.size() * 3 / 2);
    DecodeGbk(
        gbk, [&](char32_t code) { base::appendUtf8(utf8, code); }, [&](char byte) { utf8 += byte; });
    return utf8;
}

std::string ZKGTextCodec::UnicodeToGB2312(std::u32string_view text) const {
    std::string gbk;
    for (char32_t character : text) AppendGbk(gbk, character);
    return gbk;
}

std::u32string ZKGTextCodec::GB2312ToUnicode(std::string_view gbk) const {
    std::u32string text;
    const auto append = [&](char32_t code) { text += code; };
    // Single bytes use the same function, so each becomes the character with its own value.
    DecodeGbk(gbk, append, append);
    return text;
}

}  // namespace ZKGPlatform

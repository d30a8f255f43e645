// Small things that screens do with texts. All are UTF-8 unless a name says otherwise, and lengths count
// characters:
//
//     Utils::CutUTF8String(nick, 7)                 // its first 7 characters
//     Utils::string_replace(text, "{0}", "600")
//
// A text ends at a byte that cannot begin a character.
#pragma once

#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Geometry.h"
#include "game/text/Format.h"
#include "hall/platform/text/Hex.h"
#include "hall/platform/text/Url.h"

namespace game::Utils {

using ZKGPlatform::fromHex;
using ZKGPlatform::toHex;
using ZKGPlatform::URLDecode;
using ZKGPlatform::URLEncode;

int getUtf8Length(std::string_view text);
std::string CutUTF8String(std::string_view text, int count);           // at least one, if there is one
std::string ShortenUTF8String(std::string_view text, int count);       // and "..." when there are more
std::string CutUTF8StringWithWidth(std::string_view text, int width);  // and "..." from `width` characters on
std::string FilterEmojp(std::string_view text);                        // blanks for emoji; at most 128 bytes

// The servers' encoding. A zero follows the text and counts in its length.
std::string UTF_8ToGB2312(std::string_view text);
std::string GB2312ToUTF_8(std::string_view gbk);

void string_replace(std::string& text, std::string_view from, std::string_view to);
void string_split(std::string_view text, std::string_view separator, std::vector<std::string>& pieces);

engine::Colour ccc3FromRGBValue(int rgb);  // 0xRRGGBB

// A line in the log for code that tells its own place: 0 is a warning, 2 an error, all else goes its way.
void _log(int level, std::string_view file, int line, std::string_view tag, std::string_view format,
          std::initializer_list<PlaceholderValue> values = {});

// Copies a text and a zero behind it. False: there is no room for both, and nothing was copied.
bool StringToChar(std::string_view text, std::span<char> buffer);

}  // namespace game::Utils

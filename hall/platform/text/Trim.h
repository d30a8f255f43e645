// Trimming and splitting of texts that players typed or servers sent.
#pragma once

#include <cstddef>
#include <string>
#include <string_view>
#include <vector>

namespace ZKGPlatform {

// No text but spaces and tabs.
bool IsStringEmpty(std::string_view text);

// Removes the spaces around a GBK text and cuts it to maxBytes bytes between two characters. A maxBytes of 0
// and a text of spaces alone change nothing.
void StringTrim(std::string& gbk, std::size_t maxBytes);

// Removes the tags "/<x=...>" from the end of a text.
void CutTrailSpec(std::string& text);

// Changes nothing. StringTrim is the one that trims.
constexpr bool TrimString(std::string_view, std::string_view) {
    return true;
}

// Adds the pieces between the separators, but for empty ones. Tabs become spaces.
void split(std::string text, std::string_view separator, std::vector<std::string>& parts);

}  // namespace ZKGPlatform

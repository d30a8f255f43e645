// Trimming of texts that players typed or servers sent.
#pragma once

#include <cstddef>
#include <string>
#include <string_view>

namespace ZKGPlatform {

// No text but spaces and tabs.
bool IsStringEmpty(std::string_view text);

// Removes the spaces around a GBK text and cuts it to maxBytes bytes between two characters. A maxBytes of 0
// and a text of spaces alone change nothing.
void StringTrim(std::string& gbk, std::size_t maxBytes);

// Removes the tags "/<x=...>" from the end of a text.
void CutTrailSpec(std::string& text);

}  // namespace ZKGPlatform

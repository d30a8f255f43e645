/*
 * Trims, cuts and splits texts, changing the caller's string in place or adding to the caller's
 * list.
 */
#include "hall/platform/text/Trim.h"

#include "hall/platform/text/Gbk.h"

namespace ZKGPlatform {

bool IsStringEmpty(std::string_view text) {
    return text.find_first_not_of(" \t") == text.npos;
}

void StringTrim(std::string& gbk, std::size_t maxBytes) {
    const std::size_t first = gbk.find_first_not_of(' ');
    if (maxBytes == 0 || first == gbk.npos) return;

    // The end goes first, which leaves the position in first valid.
    gbk.erase(gbk.find_last_not_of(' ') + 1);
    gbk.erase(0, first);
    if (gbk.size() > maxBytes) gbk.resize(GBK_HELPER::Cut(gbk, maxBytes).size());
}

void CutTrailSpec(std::string& text) {
    for (;;) {
        const std::size_t close = text.find_last_not_of(' ');
        if (close == text.npos || text[close] != '>') return;

        const std::size_t slash = text.rfind('/', close);
        // The last slash must be followed by "<", one character and "=". A slash inside the value,
        // as in "/<f=b/c>", is found instead and keeps the tag.
        if (slash == text.npos || text.find('<', slash) != slash + 1 || text.find('=', slash) != slash + 3)
            return;
        text.resize(slash);
    }
}

void split(std::string text, std::string_view separator, std::vector<std::string>& parts) {
    std::ranges::replace(text, '\t', ' ');
    std::string_view rest = text;
    while (!rest.empty()) {
        // A separator at the very front gives end 0, an empty piece that is skipped.
        const std::size_t end = separator.empty() ? rest.npos : rest.find(separator);
        if (end != 0) parts.emplace_back(rest.substr(0, end));
        rest.remove_prefix(end == rest.npos ? rest.size() : end + separator.size());
    }
}

}  // namespace ZKGPlatform

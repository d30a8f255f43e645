/*
 * Turns key-value pairs and wake-up records into text of the form "name=value&...". Each ToString
 * appends to what the caller's string already holds.
 */
#include "sdk/AccountRecords.h"

namespace OBase {

OString replace(const OString& text, std::string_view from, std::string_view to) {
    OString result = text;
    // Going on behind the inserted text keeps "%" in "%25" from being found again. An empty from
    // would match without end.
    for (std::size_t at = 0; (at = result.find(from, at)) != result.npos; at += to.size())
        result.replace(at, from.size(), to);
    return result;
}

OString replaceOrvoString(OString& text) {
    // "%" must go first: after "&" it would turn "%26" into "%2526".
    return text = replace(replace(replace(text, "%", "%25"), "&", "%26"), "=", "%3d");
}

}  // namespace OBase

namespace NOrvo {

void _tagOrvoKVPair::ToString(OBase::OString& out) const {
    out += "key=" + key + "&value=" + value;
}

// The pairs are escaped twice: each by itself, and all of them as a field.
void _tagWakeupInfo::ToString(OBase::OString& out) const {
    OBase::OString pairs;
    for (const _tagOrvoKVPair& pair : ExtInfo) {
        OBase::OString text;
        pair.ToString(text);
        pairs += (pairs.empty() ? "" : ",") + OBase::replaceOrvoString(text);
    }
    // Only ExtInfo is escaped; an "&" in OpenId, for example, stays as it is.
    out += "Platform=" + std::to_string(int(Platform)) + "&State=" + std::to_string(State) +
           "&MediaTagName=" + MediaTagName + "&OpenId=" + OpenId + "&Lang=" + Lang + "&Country=" + Country +
           "&MessageExt=" + MessageExt + "&ExtInfo=" + OBase::replaceOrvoString(pairs);
}

}  // namespace NOrvo

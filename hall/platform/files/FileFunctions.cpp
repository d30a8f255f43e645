// What the library offers of this room to callers who know it by names alone. Whoever includes its headers makes the
// objects himself.
#include <utility>

#include "hall/platform/files/ConfigParser.h"
#include "hall/platform/files/ResManager.h"
#include "hall/platform/files/XMLParser.h"

#define EXPORT extern "C" [[gnu::visibility("default")]]

namespace SorvGame {
namespace {

template <class Object>
void release(Object** object) {
    const std::unique_ptr<Object> last(object ? std::exchange(*object, nullptr) : nullptr);
}

// A text for callers who don't free it. The next one takes its place.
template <std::size_t room>
const char* lend(const std::optional<std::string>& text, int length) {
    static thread_local std::string lent;
    const std::size_t most = std::clamp<int>(length, 1, room) - 1;
    lent = text.value_or("").substr(0, most);
    return lent.c_str();
}

}  // namespace

EXPORT NTMConfig* GetConfigParserInstance() {
    static NTMConfig config;
    return &config;
}

EXPORT int CreateResManager(CResManagerImp** out) {
    *out = std::make_unique<CResManagerImp>().release();
    return 1;
}
EXPORT void ReleaseResManager(CResManagerImp** texts) {
    release(texts);
}

EXPORT CTXMLParser* CreateXMLParser() {
    return std::make_unique<CTXMLParser>().release();
}
EXPORT void ReleaseXMLParser(CTXMLParser** xml) {
    release(xml);
}

EXPORT const char* GetTagName(const CTXMLParser* xml, int length) {
    return lend<512>(xml ? xml->GetTagName() : std::nullopt, length);
}
EXPORT const char* GetAttrib(const CTXMLParser* xml, const char* name, int length) {
    return lend<1024>(xml && name ? xml->GetAttrib(name) : std::nullopt, length);
}

}  // namespace SorvGame

#include "hall/protocol/DecodeHelper.h"

#include <algorithm>

#include "hall/platform/text/Gbk.h"

namespace SorvGame {
namespace {

std::string_view textIn(BytesView bytes) {
    const std::string_view text(reinterpret_cast<const char*>(bytes.data()), bytes.size());
    return text.substr(0, text.find('\0'));
}

}  // namespace

BytesView CDecodeHelper::DecodeBuffer(std::size_t length) {
    if (length > rest_.size()) {
        complete_ = false;
        rest_ = {};
        return {};
    }
    const BytesView bytes = rest_.first(length);
    rest_ = rest_.subspan(length);
    return bytes;
}

std::uint64_t CDecodeHelper::take(std::size_t width) {
    std::uint64_t value = 0;
    for (std::uint8_t byte : DecodeBuffer(width)) value = value << 8 | byte;
    return value;
}

std::string_view CDecodeHelper::text(std::size_t length) {
    return textIn(DecodeBuffer(std::min(length, rest_.size())));
}

std::string CDecodeHelper::DecodeString(std::size_t maxLength) {
    return std::string(GBK_HELPER::Cut(text(take(2)), maxLength));
}
std::string CDecodeHelper::DecodeStringWithCharHead(std::size_t maxLength) {
    return std::string(GBK_HELPER::Cut(text(take(1)), maxLength));
}
std::string CDecodeHelper::DecodeString_Ex(std::size_t maxLength) {
    return std::string(text(take(2)).substr(0, maxLength));
}

std::string CDecodeHelper::DecodeNetBufferToString(BytesView bytes, std::size_t room) {
    return std::string(bytes.size() < room ? textIn(bytes) : "");
}

}  // namespace SorvGame

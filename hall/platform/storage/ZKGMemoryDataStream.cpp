#include "hall/platform/storage/ZKGMemoryDataStream.h"

#include <algorithm>

namespace ZKGPlatform {

void ZKGMemoryDataStream::Copy(const ZKGMemoryDataStream& other) {
    if (this == &other) return;
    own_.assign(other.bytes_.begin(), other.bytes_.end());
    bytes_ = own_;
    position_ = other.position_;
    failed_ = other.failed_;
}

std::size_t ZKGMemoryDataStream::Read(std::span<std::uint8_t> bytes) {
    const std::size_t count = std::min(bytes.size(), rest().size());
    std::copy_n(rest().begin(), count, bytes.begin());
    position_ += count;
    return count;
}

std::size_t ZKGMemoryDataStream::Write(std::span<const std::uint8_t> bytes) {
    const std::size_t count = std::min(bytes.size(), rest().size());
    std::copy_n(bytes.begin(), count, rest().begin());
    position_ += count;
    if (count < bytes.size()) failed_ = true;
    return count;
}

std::span<std::uint8_t> ZKGMemoryDataStream::rest() const {
    return position_ < bytes_.size() ? bytes_.subspan(position_) : std::span<std::uint8_t>();
}

}  // namespace ZKGPlatform

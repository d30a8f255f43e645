// Memory of a fixed size as a stream of values.
#pragma once

#include <vector>

#include "hall/platform/storage/ZKGDataStream.h"

namespace ZKGPlatform {

class ZKGMemoryDataStream : public ZKGDataStream {
public:
    explicit ZKGMemoryDataStream(std::size_t size) : own_(size), bytes_(own_) {}
    explicit ZKGMemoryDataStream(std::span<std::uint8_t> bytes) : bytes_(bytes) {}  // they stay the caller's

    // A copy has bytes of its own.
    ZKGMemoryDataStream(const ZKGMemoryDataStream& other) : ZKGDataStream(other) { Copy(other); }
    ZKGMemoryDataStream& operator=(const ZKGMemoryDataStream& other) {
        Copy(other);
        return *this;
    }
    void Copy(const ZKGMemoryDataStream& other);

    std::size_t Read(std::span<std::uint8_t> bytes) override;
    std::size_t Write(std::span<const std::uint8_t> bytes) override;

    void Seek(std::uint64_t position) override { position_ = position; }
    std::uint64_t Tell() const override { return position_; }
    std::uint64_t Size() const override { return bytes_.size(); }

private:
    std::span<std::uint8_t> rest() const;

    std::vector<std::uint8_t> own_;
    std::span<std::uint8_t> bytes_;
    std::uint64_t position_ = 0;
};

}  // namespace ZKGPlatform

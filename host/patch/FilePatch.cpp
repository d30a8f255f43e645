#include "host/patch/FilePatch.h"

#include <bzlib.h>

#include <algorithm>
#include <array>
#include <cstdint>
#include <fstream>
#include <stdexcept>
#include <string_view>

#include "base/WholeFile.h"
#include "host/DeviceLog.h"

namespace host {
namespace {

namespace fs = std::filesystem;

constexpr std::string_view kMagic = "BSDIFF40";
constexpr std::size_t kHeader = 32;
constexpr std::int64_t kLargest = INT32_MAX;

[[noreturn]] void fail(const std::string& why) {
    throw std::runtime_error(why);
}
void require(bool isSound) {
    if (!isSound) fail("Corrupt patch");
}

std::string readWhole(const fs::path& path) {
    std::ifstream file(path, std::ios::binary);
    std::string bytes(std::istreambuf_iterator<char>(file), {});
    if (!file.is_open() || file.bad()) fail("can't read " + path.string());
    return bytes;
}

// Eight bytes, the lowest first; the highest bit is the sign.
std::int64_t numberAt(std::string_view bytes) {
    std::uint64_t value = 0;
    for (int i = 7; i >= 0; --i) value = value << 8 | std::uint8_t(bytes[std::size_t(i)]);
    const auto size = std::int64_t(value & INT64_MAX);
    return value >> 63 ? -size : size;
}

// A block of the patch, unpacked as far as it has been read.
class Block {
public:
    explicit Block(std::string_view packed) {
        stream_.next_in = const_cast<char*>(packed.data());
        stream_.avail_in = unsigned(packed.size());
        if (BZ2_bzDecompressInit(&stream_, 0, 0) != BZ_OK) fail("no memory to unpack");
    }
    Block(const Block&) = delete;
    Block& operator=(const Block&) = delete;
    ~Block() { BZ2_bzDecompressEnd(&stream_); }

    void read(char* to, std::size_t count) {
        stream_.next_out = to;
        stream_.avail_out = unsigned(count);
        while (stream_.avail_out > 0) {
            const unsigned in = stream_.avail_in, out = stream_.avail_out;
            step();
            require(!hasEnded_ || stream_.avail_out == 0);
            require(stream_.avail_in < in || stream_.avail_out < out);  // else it is cut
        }
    }
    // Its checksum comes last, so what isn't read to the end isn't proven.
    void close() {
        char none = 0;
        stream_.next_out = &none;
        stream_.avail_out = 1;
        if (!hasEnded_) step();
        require(hasEnded_);
    }
    std::int64_t number() {
        char bytes[8];
        read(bytes, sizeof bytes);
        return numberAt({bytes, sizeof bytes});
    }

private:
    void step() {
        const int result = BZ2_bzDecompress(&stream_);
        require(result == BZ_OK || result == BZ_STREAM_END);
        hasEnded_ = result == BZ_STREAM_END;
    }

    bz_stream stream_{};
    bool hasEnded_ = false;
};

struct Patch {
    explicit Patch(std::string_view bytes) {
        require(bytes.size() >= kHeader && bytes.starts_with(kMagic));
        const std::int64_t steps = numberAt(bytes.substr(8)), sums = numberAt(bytes.substr(16));
        size = numberAt(bytes.substr(24));
        const auto rest = std::int64_t(bytes.size() - kHeader);
        require(steps >= 0 && steps <= rest && sums >= 0 && sums <= rest - steps && size >= 0 &&
                size <= kLargest);
        bytes.remove_prefix(kHeader);
        stepBlock = bytes.substr(0, std::size_t(steps));
        sumBlock = bytes.substr(std::size_t(steps), std::size_t(sums));
        newBlock = bytes.substr(std::size_t(steps + sums));
    }

    std::int64_t size = 0;  // of the new file
    std::string_view stepBlock, sumBlock, newBlock;
};

// Bytes from the block, each with the old file's byte at its place added; beyond that file nothing is.
void copy(Block& from, std::int64_t count, std::ostream& to, std::string_view old = {}, std::int64_t at = 0) {
    std::array<char, 1 << 13> piece;
    while (count > 0) {
        const std::int64_t length = std::min<std::int64_t>(count, piece.size());
        from.read(piece.data(), std::size_t(length));
        for (std::int64_t i = std::max<std::int64_t>(0, -at); i < length && at + i < std::int64_t(old.size());
             ++i)
            piece[std::size_t(i)] = char(piece[std::size_t(i)] + old[std::size_t(at + i)]);
        to.write(piece.data(), length);
        count -= length;
        at += length;
    }
}

void apply(const Patch& patch, std::string_view old, std::ostream& to) {
    if (patch.size == 0) return;
    Block steps(patch.stepBlock), sums(patch.sumBlock), fresh(patch.newBlock);
    std::int64_t at = 0;
    for (std::int64_t left = patch.size; left > 0 && to;) {
        const std::int64_t summed = steps.number(), added = steps.number(), skipped = steps.number();
        require(summed >= 0 && summed <= left && added >= 0 && added <= left - summed);
        copy(sums, summed, to, old, at);
        copy(fresh, added, to);
        left -= summed + added;
        require(!__builtin_add_overflow(at + summed, skipped, &at) && at >= -kLargest && at <= kLargest);
    }
    for (Block* block : {&steps, &sums, &fresh}) block->close();
}

}  // namespace

bool patchFile(const fs::path& oldFile, const fs::path& newFile, const fs::path& patch) {
    const fs::path unfinished = newFile.string() + ".part";
    try {
        const std::string old = readWhole(oldFile), difference = readWhole(patch);
        std::ofstream out(unfinished, std::ios::binary);
        apply(Patch(difference), old, out);
        out.close();
        if (!out) fail("can't write " + unfinished.string());
        if (!base::putInPlace(unfinished, newFile)) fail("can't write " + newFile.string());
        return true;
    } catch (const std::exception& problem) {
        std::error_code none;
        fs::remove(unfinished, none);
        print(Priority::info, "apkRestore", problem.what());
        return false;
    }
}

}  // namespace host

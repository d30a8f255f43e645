/*
 * Cuts an archive into its named entries without copying them: the views in the result point into
 * the caller's bytes, which must outlive it. A head of three 32-bit numbers comes first, then a
 * block for the name and one for the data of each entry.
 */
#include "game/config/Archive.h"

#include "game/config/ReadBuffer.h"

namespace game {
namespace {

constexpr std::size_t kLongestName = 127;

// A block led by its length; nothing when it reaches beyond the end.
std::optional<std::string_view> takeBlock(std::string_view& rest) {
    std::uint32_t length = 0;
    if (!ReadBuffer(bytesOf(rest)).value(length)) return {};
    rest.remove_prefix(sizeof(length));
    if (length > rest.size()) return {};
    const std::string_view block = rest.substr(0, length);
    rest.remove_prefix(length);
    return block;
}

}  // namespace

std::optional<Archive> readArchive(std::string_view bytes) {
    std::uint32_t unused = 0, count = 0;
    Archive archive;
    if (!ReadBuffer(bytesOf(bytes)).value(unused).value(archive.version).value(count)) return {};

    bytes.remove_prefix(12);
    for (std::uint32_t i = 0; i < count; ++i) {
        const auto name = takeBlock(bytes);
        const auto data = name ? takeBlock(bytes) : std::nullopt;
        // One bad block spoils the whole archive; the entries read before it are dropped too.
        if (!data || name->size() > kLongestName) return {};
        // Of two entries with the same name the first stays.
        archive.entries.try_emplace(*name, *data);
    }
    return archive;
}

}  // namespace game

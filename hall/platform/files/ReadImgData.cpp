/*
 * Copies a whole file into the caller's buffer; a missing, empty or oversized file gives 0.
 */
#include "hall/platform/files/ReadImgData.h"

#include "base/WholeFile.h"

std::size_t ZKGPlatform::readImgDataFrom(const std::filesystem::path& path, std::span<std::uint8_t> buffer) {
    const std::string content = base::readFile(path).value_or("");
    if (content.size() > buffer.size()) return 0;
    std::ranges::copy(content, buffer.begin());
    return content.size();
}

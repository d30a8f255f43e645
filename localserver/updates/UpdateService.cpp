/*
 * Offers updates over the web: list.json names version, size, digest and address of each offer,
 * and the other names under kPath lead to the files. `fault` spoils the answers on request, while
 * the list goes on describing the intact files. archive and sampleOffer build contents to offer.
 */
#include "localserver/updates/UpdateService.h"

#include <json/writer.h>

#include <stdexcept>

#include "base/WholeFile.h"
#include "hall/platform/crypto/Digest.h"
#include "hall/platform/text/Hex.h"

namespace localserver {
namespace {

// Four bytes, lowest first: 258 becomes 2, 1, 0, 0.
std::string number(std::uint32_t value) {
    return {char(value), char(value >> 8), char(value >> 16), char(value >> 24)};
}

std::string packed(std::string_view version) {
    std::uint32_t value = 0;
    for (std::size_t at = 0; at < version.size(); at = std::min(version.find('.', at), version.size() - 1) + 1)
        value = value << 8 | std::uint32_t(std::stoul(std::string(version.substr(at))));
    return number(value);
}

std::string digestOf(const std::string& file) {
    SorvGame::Sha256 sum;
    sum.add(file);
    return ZKGPlatform::BufferToHexString(sum.digest());
}

}  // namespace

WebAnswer UpdateService::answer(const WebQuestion& question) {
    // Comes first, so that silence covers the list as well.
    if (fault.silent) return {.way = WebAnswer::Way::KeepSilent};
    const std::string name = question.path.substr(std::string_view(kPath).size());
    if (name == "list.json") return {.body = writeList()};
    const auto offer = offers_.find(name);
    if (offer == offers_.end() || fault.gone)  // with a page that never ends
        return {.status = 404, .body = std::string(1 << 20, ' '), .bytesPerSecond = 1000};

    std::string file = offer->second.file;
    // Notes where each download of a known file starts, even one that is refused with 416 below.
    begins.push_back(question.from);
    if (question.from >= file.size()) return {.status = 416};
    // Changes one bit in this copy: the size still fits the list, but the digest does not. The
    // check above guarantees a last byte.
    if (fault.lies) file.back() ^= 1;
    return {.status = question.from > 0 ? 206 : 200,
            .body = file.substr(question.from),
            .cutAfter = fault.cutAfter,
            .bytesPerSecond = fault.bytesPerSecond};
}

// Built anew for each request, digests included, so it follows any change of the offers.
std::string UpdateService::writeList() const {
    Json::Value list(Json::objectValue);
    for (const auto& [what, offer] : offers_) {
        Json::Value& release = list[what];
        release["version"] = offer.version;
        release["size"] = Json::UInt64(offer.file.size());
        release["sha256"] = digestOf(offer.file);
        release["url"] = address_ + kPath + what;
        release["forced"] = offer.forced;
    }
    return list.toStyledString();
}

// A zero, the version and the count come first, then each entry with a length before its name and
// before its data. One entry "a" with the data "xy" makes 12 + 4 + 1 + 4 + 2 = 23 bytes.
std::string archive(std::string_view version,
                    const std::vector<std::pair<std::string, std::string>>& entries) {
    std::string bytes = number(0) + packed(version) + number(std::uint32_t(entries.size()));
    for (const auto& [name, data] : entries)
        bytes += number(std::uint32_t(name.size())) + name + number(std::uint32_t(data.size())) + data;
    return bytes;
}

UpdateService::Offer sampleOffer(const std::string& what) {
    const std::string version = "1.47.0.0";
    if (what == "application") return {version, std::string(24 << 20, 'z')};
    const std::filesystem::path assets = LOCALSERVER_ASSETS;
    if (what == "configuration") {
        std::string packaged = base::readFile(assets / "config/config.dat").value();
        // Bytes 4 to 7 are where archive, too, puts the version. The length stays the same.
        return {version, packaged.replace(4, 4, packed(version))};
    }
    if (what != "resources") throw std::runtime_error("nobody can update " + what);
    std::string texts = base::readFile(assets / "strings.xml").value();
    constexpr std::string_view kEnd = "</strings>";
    // Goes in before the last closing tag. Without one, insert throws.
    texts.insert(texts.rfind(kEnd), "    <string name=\"AntiAddictionTips1\">新的资源已经生效。</string>\n");
    return {version, archive(version, {{"strings.xml", texts}})};
}

}  // namespace localserver

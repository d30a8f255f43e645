/*
 * Writes the request for a configuration file and reads the answer. The request carries its
 * variable part behind a length that is filled in afterwards. The answer is a list of files, some
 * of them packed, which readFile takes one by one while the body lasts. A refusal gives no reply
 * at all, whereas a damaged file is logged and costs only itself.
 */
#include "hall/community/messages/Stuff.h"

#include "clocks/Clocks.h"
#include "hall/log/Log.h"
#include "hall/platform/compress/Compresser.h"
#include "hall/platform/device/SystemAPI.h"
#include "hall/protocol/DecodeHelper.h"
#include "hall/protocol/EncodeHelper.h"

namespace SorvGame {
namespace {

constexpr std::uint16_t kRoomServers = 400;
constexpr std::uint16_t kOnlineNumbers = 35;
// 16 MiB, the most that a packed file may announce as its unpacked length.
constexpr std::size_t kLargestFile = 16 << 20;

std::int32_t deviceCode() {
    constexpr int kPhone = 4;
    return GetSystemFactoryInstance()->GetSystemAPI()->GetDeviceType() == kPhone ? 64 : 13;
}

// Says whether there may be more behind it. A file that is damaged is left out.
bool readFile(CDecodeHelper& in, std::vector<tagDirStuffInfo>& files) {
    in.Skip(4 + 4);  // tag and length
    tagDirStuffInfo file{.id = static_cast<std::uint16_t>(in.DecodeInt16())};
    in.Skip(2 + 4);
    // The count is taken as unsigned: 65,535 ids mean 262,140 bytes to skip, not a negative
    // length.
    in.Skip(std::size_t{4} * static_cast<std::uint16_t>(in.DecodeInt16()));  // sub ids
    in.Skip(std::tuple_size_v<Md5Digest>);
    const bool hasContent = in.DecodeInt16() == 1;
    const bool isPacked = in.DecodeInt16() == 1;
    const std::uint32_t packedLength = in.DecodeInt32();
    const std::uint32_t length = in.DecodeInt32();
    // What lies in the body is the packed form, so its length counts when the file is packed.
    const BytesView content = hasContent ? in.DecodeBuffer(isPacked ? packedLength : length) : BytesView();
    // Nothing of a file that breaks off is kept, and the caller stops here.
    if (!in.isComplete()) return false;

    if (hasContent && isPacked) {
        // The length is checked before unpacking. One that is too large leaves content empty, and
        // the file then counts as damaged.
        if (length <= kLargestFile) file.content = CCompresser::DeCompress(content, length);
    } else if (hasContent) {
        file.content.emplace(content.begin(), content.end());
    }
    // A file sent without content is passed on, as its empty content has a meaning; content that
    // was sent but could not be unpacked is not.
    if (!hasContent || file.content)
        files.push_back(std::move(file));
    else
        hall::log(hall::LogLevel::Warning, "Configuration",
                  "file " + std::to_string(file.id) + " is damaged");
    // Also after a damaged file: its bytes have been read over, so the next file begins at the
    // right place.
    return true;
}

}  // namespace

void StuffRequest::write(CEncodeHelper& out) const {
    constexpr std::int32_t kTag = 10001;
    constexpr std::int16_t kStamp = 2;
    // This one file depends on the kind of device too, so its request has a second parameter.
    const bool hasDevice = id == kOnlineNumbers;
    out.EncodeInt16(0);
    out.EncodeInt32(uin);
    // Cut to the low 32 bits.
    out.EncodeInt32(std::uint32_t(clocks::uptime()));
    out.EncodeInt16(1);
    out.EncodeInt32(kTag);

    const std::size_t length = out.GetCurrentPosition();
    // Holds the place of the length, which is not known before the entry is written.
    out.EncodeInt32(0);
    const std::size_t entry = out.GetCurrentPosition();
    out.EncodeInt16(id);
    out.EncodeInt16(kStamp);
    out.EncodeInt32(hasDevice);
    // The number of 32-bit values that follow: the game id, and for kOnlineNumbers the device
    // code.
    out.EncodeInt16(hasDevice ? 2 : 1);
    out.EncodeInt32(gameId);
    if (hasDevice) out.EncodeInt32(deviceCode());
    out.EncodeBuffer(digest);
    // Counts from the id to the end of the digest, without the length field itself. The device
    // code makes it 4 larger.
    out.EncodeInt32At(out.GetCurrentPosition() - entry, length);

    // Stands behind the measured part and is not in its length.
    if (id == kRoomServers) out.EncodeInt16(deviceCode());
}

std::unique_ptr<StuffReply> StuffReply::read(BytesView body) {
    CDecodeHelper in(body);
    // The body starts with a block that gives its own length and is skipped unread.
    in.Skip(static_cast<std::uint16_t>(in.DecodeInt16()));
    const std::int16_t result = in.DecodeInt16();
    in.Skip(4);
    std::uint16_t left = in.DecodeInt16();
    if (result != 0 || !in.isComplete()) return nullptr;
    // From here on a reply is returned in any case; a file that breaks off ends the loop, and
    // those before it stay.
    auto reply = std::make_unique<StuffReply>();
    while (left > 0 && readFile(in, reply->files)) --left;
    const std::uint16_t networkOperator = in.DecodeInt16();
    // Stays empty when the body ended before it, which includes a file that broke off.
    if (in.isComplete()) reply->networkOperator = networkOperator;
    return reply;
}

}  // namespace SorvGame

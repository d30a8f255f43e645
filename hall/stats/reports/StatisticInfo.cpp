/*
 * Turns statistics records into bytes, and stored ones back. One routine lays out the fields for
 * both the file and the server; the two differ in how a text is written and in the format number
 * that the stored form carries in front. Reading mirrors that layout field by field, so a change
 * to the order or width of a field has to be made on both sides. The report for command 1003 has a
 * layout of its own.
 */
#include "hall/stats/reports/StatisticInfo.h"

#include <algorithm>

#include "hall/platform/device/SystemAPI.h"
#include "hall/platform/text/Utf8.h"
#include "hall/protocol/DecodeHelper.h"

namespace SorvGame {
namespace {

constexpr std::int32_t kRecordSize = 1960;  // marks the format

// Only the texts look different on the line and in the file.
template <class WriteText>
void writeFields(CEncodeHelper& out, const tagStatisticInfo& info, WriteText writeText) {
    // The kind goes out twice; ConvertBufferToStatisticInfo reads the first and skips the second,
    // as it skips the closing zero.
    out.EncodeInt32(info.reportId);
    out.EncodeInt32(info.reportId);
    out.EncodeInt32(info.firstTime);
    out.EncodeInt32(info.secondTime);
    out.EncodeInt32(info.integers.size());
    for (const std::int32_t integer : info.integers) out.EncodeInt32(integer);
    out.EncodeInt32(info.strings.size());
    for (const std::string& text : info.strings) writeText(text);
    out.EncodeInt32(info.extension.size());
    out.EncodeBuffer(info.extension);
    out.EncodeInt32(0);
}

// Puts the running program's version into a stored record, which may date from before an update.
// The version is the fifth integer of these kinds; 20006 is not among them, as its fifth tells
// whether the channel has changed. A record with four integers or fewer stays as it is.
void useOwnVersion(tagStatisticInfo& info) {
    constexpr std::int32_t kKinds[] = {20001, 20002, 20003, 20004, 20007, 20008};
    constexpr std::size_t kVersion = 4;
    if (std::ranges::count(kKinds, info.reportId) == 0 || info.integers.size() <= kVersion) return;
    info.integers[kVersion] = GetSystemFactoryInstance()->GetSystemAPI()->GetGameVersion();
}

}  // namespace

// Works in place. What is to be read back from storage has to pass through here first, because
// ConvertBufferToStatisticInfo refuses a whole record with, say, 31 integers instead of shortening
// it.
void tagStatisticInfo::cutToLimits() {
    const auto cut = [](std::string& text, std::size_t most) { text = ZKGPlatform::CutUtf8(text, most); };
    integers.resize(std::min(integers.size(), kMostIntegers));
    strings.resize(std::min(strings.size(), kMostStrings));
    for (std::string& text : strings) cut(text, kLongestString);
    cut(extension, kLongestExtension);
}

Bytes ConvertStatisticInfoToBuffer(const tagStatisticInfo& info) {
    CEncodeHelper out;
    out.EncodeInt32(kRecordSize);
    writeFields(out, info, [&](const std::string& text) { out.EncodeString(text); });
    return out.bytes();
}

std::optional<tagStatisticInfo> ConvertBufferToStatisticInfo(BytesView buffer) {
    CDecodeHelper in(buffer);
    if (in.DecodeInt32() != kRecordSize) return std::nullopt;
    tagStatisticInfo info{.reportId = in.DecodeInt32()};
    in.Skip(4);
    info.firstTime = in.DecodeInt32();
    info.secondTime = in.DecodeInt32();

    // Held as unsigned, so that a damaged count of -1 becomes 4294967295 and fails the limit
    // before the loop starts. The same goes for the string count and the extension's length below.
    const std::uint32_t integers = in.DecodeInt32();
    if (integers > tagStatisticInfo::kMostIntegers) return std::nullopt;
    for (std::uint32_t i = 0; i < integers; ++i) info.integers.push_back(in.DecodeInt32());
    const std::uint32_t strings = in.DecodeInt32();
    if (strings > tagStatisticInfo::kMostStrings) return std::nullopt;
    for (std::uint32_t i = 0; i < strings; ++i)
        info.strings.push_back(in.DecodeString_Ex(tagStatisticInfo::kLongestString));
    const std::uint32_t extension = in.DecodeInt32();
    if (extension > tagStatisticInfo::kLongestExtension) return std::nullopt;
    const BytesView bytes = in.DecodeBuffer(extension);
    info.extension.assign(bytes.begin(), bytes.end());
    in.Skip(4);
    // The reads above are not checked one by one; a record that the decoder does not call complete
    // is dropped here as a whole.
    if (!in.isComplete()) return std::nullopt;
    useOwnVersion(info);
    return info;
}

void tagStatisticInfoCollection::write(CEncodeHelper& out) const {
    out.EncodeInt32(uin);
    out.EncodeInt32(time);
    out.EncodeInt32(records.size());
    for (const tagStatisticInfo& info : records)
        writeFields(out, info, [&](std::string text) {
            // On the line each text fills 129 bytes: "phone" is followed by 124 zeros, and one of
            // 128 bytes still has a zero at its end. The parameter is a copy, because it is
            // resized.
            text.resize(tagStatisticInfo::kLongestString + 1);
            out.EncodeBuffer(text);
        });
}

void tagStatisticBufferCollection::write(CEncodeHelper& out) const {
    out.EncodeInt32(uin);
    out.EncodeInt32(time);
    out.EncodeInt32(records.size());
    for (const Bytes& record : records) out.EncodeBuffer(record);
}

void OssStdSendStatisticInfo::write(CEncodeHelper& out) const {
    const auto text = [&](const std::string& text, std::size_t longest) {
        out.EncodeString(ZKGPlatform::CutUtf8(text, longest));
    };
    // Writes the shortened count and then that many entries, so that the two agree: 13 items go
    // out as a count of 12 and the first 12.
    const auto list = [&](const auto& entries, std::size_t most, const auto& writeEntry) {
        const std::size_t count = std::min(entries.size(), most);
        out.EncodeInt16(count);
        std::for_each_n(entries.begin(), count, writeEntry);
    };
    // The head and the texts are arrays of fixed size, so no count goes before them.
    for (const std::int32_t value : head) out.EncodeInt32(value);
    for (const std::string& entry : texts) text(entry, kLongestText);
    list(items, kMostItems, [&](const Item& item) {
        out.EncodeInt32(item.value1);
        out.EncodeChar(item.flag);
        text(item.text, Item::kLongestString);
        out.EncodeInt32(item.value2);
        list(item.integers, Item::kMostIntegers, [&](std::int32_t value) { out.EncodeInt32(value); });
        list(item.strings, Item::kMostStrings,
             [&](const std::string& entry) { text(entry, Item::kLongestString); });
        list(item.data, Item::kLongestData, [&](std::uint8_t byte) { out.EncodeChar(byte); });
    });
}

}  // namespace SorvGame

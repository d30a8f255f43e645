/*
 * Packs each event into a byte record in one of two bounded queues, prints it, and on a saving
 * shutdown writes a header and both queues as one file. The recording functions cut their input
 * and build two forms of it, bytes for the file and text for the console. Both go to add(), which
 * stamps them with time, frame, scene and section, and drops them while the service is off, so
 * Startup() comes first. One mutex guards the changing state; add() takes it itself, while
 * header() and save() rely on their caller holding it.
 */
#include "hall/logger/records/ZKGRecordService.h"

#include <algorithm>
#include <cstring>

#include "base/WholeFile.h"
#include "hall/platform/storage/ZKGDir.h"
#include "hall/platform/time/ZKGDateTime.h"

namespace ZKGLoggerSystem {
namespace {

using ZKGPlatform::ZKGDateTime;
using ZKGPlatform::ZKGDir;

constexpr std::size_t kLongestScene = 63, kLongestText = 1023, kLongestMessage = 4096, kLongestHttp = 1024,
                      kLongestTouch = 511;

// Numbers stand in the file as in memory.
template <class... Numbers>
std::string bytes(Numbers... numbers) {
    // Appends the numbers in argument order with no padding between them, so the order of
    // arguments is the layout of the file.
    std::string text;
    (text.append(reinterpret_cast<const char*>(&numbers), sizeof numbers), ...);
    return text;
}

// Puts a 16-bit length before the data. Callers cut their data first, since a size above 65535
// would wrap here.
std::string counted(std::string_view data) {
    return bytes(std::uint16_t(data.size())).append(data);
}
// Stops at the largest 16-bit number instead of wrapping: 70000 bytes are noted as 65535.
std::uint16_t lengthOf(std::string_view data) {
    return std::uint16_t(std::min<std::size_t>(data.size(), UINT16_MAX));
}

// Tokens travel in heads, forms and replies under many names.
bool mayHoldSecret(std::string text) {
    // Names are sought anywhere in the text and in any case, so "monkey" counts as holding "key".
    // The unsigned char keeps bytes above 127 from reaching tolower as negative numbers.
    std::ranges::transform(text, text.begin(), [](unsigned char c) { return char(std::tolower(c)); });
    constexpr std::string_view kNames[] = {"cookie", "token", "key", "sign", "password", "authorization"};
    return std::ranges::any_of(kNames, [&](std::string_view name) { return text.find(name) != text.npos; });
}

// The beginning of a file, of which the upload needs to know the player.
#pragma pack(push, 1)
struct Header {
    char magic[4] = {'R', 'E', 'C', 0};
    std::int32_t version = 4097;
    std::int64_t created = 0;
    std::int64_t uin = 0;
    char account[64] = {};
    std::uint32_t frame = 0;
    std::int32_t gameId = 0;
    std::int32_t unused = 0;
    std::int32_t accountType = 0;
    std::uint32_t dataRecords = 0;
    std::uint32_t infoRecords = 0;
};
#pragma pack(pop)
// The header is written and read as raw memory, so a change to its fields changes the file format.
static_assert(sizeof(Header) == 112);

// Returns nothing for a file that can't be read, is shorter than a header or begins otherwise. The
// cookie is built from the player and game in the header, so a file goes out under the account
// that made it, whoever plays now.
std::optional<LogArchive> readOld(const std::string& path) {
    const std::string file = base::readFile(path).value_or("");
    Header header;
    if (file.size() < sizeof header || !file.starts_with(std::string_view("REC\0", 4))) return {};
    std::memcpy(&header, file.data(), sizeof header);
    // An openid of 64 bytes fills the field and has no zero at its end, hence the bounded length.
    const std::string openid(header.account, strnlen(header.account, sizeof header.account));
    return LogArchive{.path = path.substr(0, path.rfind('.')),
                      .content = file,
                      .cookie = LogAccount{header.uin, openid, header.accountType}.cookie(header.gameId)};
}

}  // namespace

ZKGRecordService::ZKGRecordService(std::string folder, std::int32_t gameId, Limits limits)
    : folder_(std::move(folder)),
      gameId_(gameId),
      created_(ZKGDateTime::currentMSecsSinceEpoch()),
      data_{.limit = limits.data},
      info_{.limit = limits.info} {}

// What does not arrive waits for the next start.
void ZKGRecordService::SendOldRecords(LogUploads& uploads) const {
    // Each upload holds its own copy of the path, because found moves on to the next file. The
    // file is removed only on acceptance, and one that readOld() refuses stays where it is.
    ZKGDir found;
    found.FindFile(folder_ + "*.rec");
    while (found.findNextFile())
        if (!found.IsDirectory())
            uploads.send({.make = [path = found.GetFilePath()] { return readOld(path); },
                          .whenAccepted = [path = found.GetFilePath()] { ZKGDir::Remove(path); }});
}

void ZKGRecordService::Startup() {
    std::lock_guard lock(mutex_);
    isOn_ = true;
}

void ZKGRecordService::Shutdown(bool toFile) {
    std::lock_guard lock(mutex_);
    // The exchange switches recording off and tells whether it was on, so a second Shutdown(true)
    // writes no second file. Without toFile the records stay in memory.
    if (!std::exchange(isOn_, false) || !toFile) return;
    save();
}

void ZKGRecordService::SetLoginInfo(const LogAccount& account) {
    std::lock_guard lock(mutex_);
    account_ = account;
}
void ZKGRecordService::SetRecordScene(std::string_view scene) {
    std::lock_guard lock(mutex_);
    scene_ = scene.substr(0, kLongestScene);
}
void ZKGRecordService::SetRecordSection(std::uint32_t section) {
    std::lock_guard lock(mutex_);
    section_ = section;
}
void ZKGRecordService::NextFrame() {
    std::lock_guard lock(mutex_);
    ++frame_;
}

void ZKGRecordService::RecordInfo(std::string_view text) {
    text = text.substr(0, kLongestText);
    add(info_, Type::Text, counted(text), std::string(text));
}

void ZKGRecordService::Record(std::string_view text) {
    text = text.substr(0, kLongestText);
    add(data_, Type::Text, counted(text), std::string(text));
}

void ZKGRecordService::Record(std::uint16_t command, std::string_view data, bool isRequest, bool isSecret) {
    // A secret message keeps no bytes but still its length: one of 9 bytes is recorded with real
    // size 9 and data size 0.
    const std::string_view kept = data.substr(0, isSecret ? 0 : kLongestMessage);
    add(data_, Type::Message, bytes(std::uint8_t(isRequest), command, lengthOf(data)) + counted(kept),
        "request : " + std::to_string(isRequest) + ", cmd : " + std::to_string(command) +
            ", real size : " + std::to_string(data.size()) + ", data size : " + std::to_string(kept.size()));
}

void ZKGRecordService::RecordHttp(std::string_view data, bool isRequest) {
    // Short ones lose their last byte: the readers of these files take it for the end of a text.
    std::string_view kept = data.substr(
        0, data.size() <= kLongestHttp ? std::max<std::size_t>(data.size(), 1) - 1 : kLongestHttp);
    // The length is that of the whole data, though only a part is kept: 12 bytes give 12 and 11,
    // 2000 give 2000 and 1024. A single byte leaves nothing and counts as 0.
    const std::uint16_t length = kept.empty() ? 0 : lengthOf(data);
    // The whole data is searched, not just the kept part, and this comes after the length is
    // taken, so that the length survives.
    if (mayHoldSecret(std::string(data))) kept = {};
    add(data_, Type::Http, bytes(std::uint8_t(isRequest), length) + counted(kept),
        "request : " + std::to_string(isRequest) + ", real size : " + std::to_string(length) +
            ", data size : " + std::to_string(kept.size()) + ",data : " + std::string(kept));
}

void ZKGRecordService::Record(const Touch& touch, std::string_view message) {
    message = message.substr(0, kLongestTouch);
    const auto point = [](float x, float y) {
        return "(" + std::to_string(x) + ", " + std::to_string(y) + ")";
    };
    // The fields are written one by one, as the struct in memory may end in padding.
    add(data_, Type::Touch,
        bytes(touch.glX, touch.glY, touch.viewX, touch.viewY, touch.type) + counted(message),
        "OpenGL : " + point(touch.glX, touch.glY) + ", View : " + point(touch.viewX, touch.viewY) +
            ", Touch Type : " + std::to_string(touch.type) + ", msg : " + std::string(message));
}

void ZKGRecordService::add(List& list, Type type, const std::string& content, const std::string& told) {
    std::lock_guard lock(mutex_);
    if (!isOn_) return;
    // One reading of the clock serves both the printed line and the record.
    const std::int64_t now = ZKGDateTime::currentMSecsSinceEpoch();
    const auto moment = ZKGDateTime::fromMSecsSinceEpoch(now);
    const std::string parts[] = {moment.dateToString(),
                                 moment.timeToString(),
                                 std::to_string(frame_),
                                 scene_,
                                 std::to_string(section_),
                                 std::to_string(int(type)),
                                 told};
    std::string line = "[Record] ";
    for (const std::string& part : parts) line.append(&part == parts ? "" : "|").append(part);
    // The text goes in as an argument, so that percent signs in it are not taken for a format.
    console_.Print("%s", line.c_str());

    // Type 1, length 2, time 8, frame 4, the scene's count 2 and section 4 make 21 bytes. The text
    // "1" without a scene gives 21 + 0 + 3 = 24, as its content has a count of 2 bytes too.
    constexpr std::size_t kHead = 21;
    const auto length = std::uint16_t(kHead + scene_.size() + content.size());
    list.records.push_back(bytes(type, length, now, frame_) + counted(scene_) + bytes(section_) + content);
    list.size += length;
    // The size is taken off before the record is popped. A list stays below its limit, so a record
    // that alone reaches the limit empties the list and goes as well.
    for (; list.size >= list.limit && !list.records.empty(); list.records.pop_front())
        list.size -= list.records.front().size();
}

std::string ZKGRecordService::header() const {
    Header header;
    header.created = created_;
    header.uin = account_.uin;
    // Copies at most 64 bytes and adds no zero; the rest of the field is zero already.
    account_.openid.copy(header.account, sizeof header.account);
    header.frame = frame_;
    header.gameId = gameId_;
    header.accountType = account_.type;
    header.dataRecords = std::uint32_t(data_.records.size());
    header.infoRecords = std::uint32_t(info_.records.size());
    return bytes(header);
}

void ZKGRecordService::save() {
    const auto now = ZKGDateTime::currentDateTime();
    // Joins numbers without leading zeros and drops the separator after the last one: 2024, 3, 5
    // become "2024-3-5".
    const auto joined = [](char with, auto... numbers) {
        std::string text;
        ((text += std::to_string(numbers) + with), ...);
        text.pop_back();
        return text;
    };
    lastFile_ = std::to_string(gameId_) + "_" + joined('-', now.m_nYear, now.m_nMonth, now.m_nDay) + "_" +
                joined('-', now.m_nHour, now.m_nMinute, now.m_nSecond, now.m_nMSec) + ".rec";
    // The header counts the records, so it must be built before the loop empties the lists. Data
    // records come first, then info records, and the two counts tell a reader where one ends.
    std::string file = header();
    for (List* list : {&data_, &info_}) {
        for (const std::string& record : list->records) file += record;
        *list = {.limit = list->limit};
    }
    base::replaceFile(folder_ + lastFile_, file);
}

std::string ZKGRecordService::GetExtraInfo() const {
    std::lock_guard lock(mutex_);
    return "Account Type : " + std::to_string(account_.type) +
           ", Game Uin : " + std::to_string(account_.uin) + ", File Name : " + lastFile_;
}

}  // namespace ZKGLoggerSystem

/*
 * Keeps a list of game records in memory and in one file of fixed-size blocks. Save writes the
 * file before it touches the list, so a failed Save leaves the old one. Restore and Drop go
 * through Save too, but take over their list in memory even when it could not be written. The
 * order rests on the names: they are times with the year first, so comparing them as text compares
 * the times.
 */
#include "game/models/replays/ReviewFileSummary.h"

#include <algorithm>

#include "engine/assets/Files.h"
#include "game/models/replays/FixedFields.h"
#include "game/text/Format.h"

namespace game {
namespace {

using Record = ReviewFileSummaryRecord;

constexpr std::int32_t kVersion = 1;
constexpr std::size_t kHead = 8, kRecord = 1128;
constexpr std::size_t kFaces = 100, kFaceRoom = 256;

// The order is that of the file: six numbers from 40 on, ending at 64, where the weekday follows.
// The limits also hold the year between 1900 and 9999, four digits, so that names have one length
// and sort as text.
constexpr struct {
    int std::tm::*part;
    int least, most;
} kTimeParts[] = {{&std::tm::tm_sec, 0, 60},  {&std::tm::tm_min, 0, 59}, {&std::tm::tm_hour, 0, 23},
                  {&std::tm::tm_mday, 1, 31}, {&std::tm::tm_mon, 0, 11}, {&std::tm::tm_year, 0, 8099}};

// One layout for both directions: a FieldReader fills the record, a FieldWriter writes it out. So
// the record can't be const, and write hands in a copy.
void fields(const auto& block, Record& record) {
    block.number(0, record.result);
    block.number(4, record.roomType);
    block.text(8, 32, record.sceneName);
    std::size_t at = 40;
    for (const auto& row : kTimeParts) block.number(at, record.time.*row.part), at += sizeof(std::int32_t);
    block.number(64, record.time.tm_wday);
    block.number(68, record.time.tm_yday);
    block.number(72, record.time.tm_isdst);
    // tm_gmtoff is a long, whose width depends on the platform; the file has 64 bits for it.
    std::int64_t offset = record.time.tm_gmtoff;
    block.number(80, offset);
    record.time.tm_gmtoff = offset;
    block.number(96, record.players);
    for (std::size_t side = 0; side < record.faces.size(); ++side)
        block.text(kFaces + side * kFaceRoom, kFaceRoom, record.faces[side]);
}

bool isTime(const std::tm& time) {
    return std::ranges::all_of(kTimeParts, [&time](const auto& row) {
        return time.*row.part >= row.least && time.*row.part <= row.most;
    });
}

// None: it is no such file.
std::optional<ReviewFileSummary::Records> read(std::string_view file) {
    if (file.size() < kHead) return std::nullopt;
    std::int32_t version = 0;
    std::uint32_t count = 0;
    FieldReader{file}.number(0, version);
    FieldReader{file}.number(4, count);
    // The count is limited before it sizes the list, and the length must fit exactly: two records
    // make 8 + 2 * 1128 = 2264 bytes.
    if (version != kVersion || count > ReviewFileSummary::kMost || file.size() != kHead + count * kRecord)
        return std::nullopt;

    ReviewFileSummary::Records records(count);
    for (std::size_t i = 0; i < count; ++i)
        fields(FieldReader{file.substr(kHead + i * kRecord, kRecord)}, records[i]);
    return records;
}

std::string write(const ReviewFileSummary::Records& records) {
    std::string file(kHead, '\0');
    FieldWriter{file}.number(0, kVersion);
    FieldWriter{file}.number(4, std::int32_t(records.size()));
    for (Record record : records) {
        std::string block(kRecord, '\0');
        fields(FieldWriter{block}, record);
        file += block;
    }
    return file;
}

}  // namespace

std::string ReviewFileSummaryRecord::timeAs(const char* format) const {
    char text[32];
    return {text, std::strftime(text, sizeof text, format, &time)};
}

void ReviewFileSummary::Load(std::string path) {
    path_ = std::move(path);
    auto stored = read(engine::files().read(path_));
    // A missing file is a list not yet begun; one that is there but can't be read is damaged.
    isDamaged_ = !stored && engine::files().exists(path_);
    records_ = std::move(stored).value_or(Records{});
    // A game without a time has no name, and so no file.
    if (std::erase_if(records_, [](const Record& record) { return !isTime(record.time); })) isDamaged_ = true;
}

bool ReviewFileSummary::Save(Records records) {
    auto& files = engine::files();
    if (path_.empty()) return false;
    const std::string aside = path_ + ".damaged";
    if (isDamaged_ && !files.rename(path_, aside)) return false;
    if (!files.write(path_, write(records))) {
        // Back under its own name, the damaged file is where the next Load looks for it, and
        // isDamaged_ stays set for another try.
        if (isDamaged_) files.rename(aside, path_);
        return false;
    }
    isDamaged_ = false;
    records_ = std::move(records);
    return true;
}

void ReviewFileSummary::Restore(Records records) {
    std::ranges::stable_sort(records, std::greater(), &Record::name);
    records.resize(std::min(records.size(), kMost));
    if (!Save(records)) records_ = std::move(records);
}

void ReviewFileSummary::Drop(const std::function<bool(const Record&)>& isGone) {
    Records left = records_;
    if (std::erase_if(left, isGone) > 0 && !Save(left)) records_ = std::move(left);
}

bool ReviewFileSummary::has(const std::string& name) const {
    return std::ranges::find(records_, name, &Record::name) != records_.end();
}

ReviewFileSummary::Records withRecord(ReviewFileSummary::Records records, Record added) {
    // A record of the same name goes first: in a full list that already makes the room, and the
    // oldest stays. The pop has to come before the search, whose iterator it could invalidate.
    std::erase_if(records, [name = added.name()](const Record& record) { return record.name() == name; });
    if (records.size() >= ReviewFileSummary::kMost) records.pop_back();
    const auto place = std::ranges::find_if(
        records, [name = added.name()](const Record& record) { return record.name() <= name; });
    records.insert(place, std::move(added));
    return records;
}

}  // namespace game

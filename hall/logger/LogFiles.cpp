/*
 * Writes log lines into files named after the time of their first line, and reads them back by age
 * or by hour. The time at the start of a line decides the file: `write` opens a new one when the
 * hour is neither the current nor the one before. Because names begin with date and hour, sorting
 * and comparing them as text follows time. Readers collect from the newest file backwards until
 * they have enough bytes.
 */
#include "hall/logger/LogFiles.h"

#include <algorithm>
#include <ctime>
#include <filesystem>
#include <utility>
#include <vector>

#include "base/WholeFile.h"
#include "hall/platform/storage/ZKGDir.h"
#include "hall/platform/time/ZKGDateTime.h"

namespace ZKGLoggerSystem {
namespace {

using ZKGPlatform::ZKGDir;
using ZKGPlatform::ZKGFileDataStream;

// Only the lengths of these two samples are used: 13 characters up to the hour, 21 for a whole
// file name.
constexpr std::string_view kHour = "2024-03-05 09";
constexpr std::string_view kFileName = "2024-03-05_090705.log";
constexpr std::int64_t kDay = 86400;

// "2024-03-05 09:07:05 ..." becomes "2024-03-05_090705.log".
std::string fileName(std::string_view line) {
    std::string name(line.substr(0, std::string_view("2024-03-05 09:07:05").size()));
    std::erase(name, ':');
    std::ranges::replace(name, ' ', '_');
    return name + ".log";
}

// As the names of that hour's files begin.
std::string hourName(std::int64_t seconds) {
    const std::time_t time = seconds;
    std::tm fields{};
    gmtime_r(&time, &fields);
    char name[32] = {};
    std::strftime(name, sizeof name, "%Y-%m-%d_%H", &fields);
    return name;
}

// The length check leaves out the file of `latestFile`, whose name is 25 characters long, so
// `read` can cut its hour from a fixed place.
std::vector<std::string> newestFirst() {
    std::vector<std::string> paths;
    ZKGDir found;
    found.FindFile(LogFiles::folder() + "*.log");
    while (found.findNextFile())
        if (found.GetFileName().size() == kFileName.size()) paths.push_back(found.GetFilePath());
    std::ranges::sort(paths, std::greater());
    return paths;
}

std::string readEnd(const std::string& path, std::size_t size) {
    ZKGFileDataStream file;
    if (!file.Open(path, ZKGPlatform::OpenRead)) return "";
    std::string end(std::min<std::uint64_t>(file.Size(), size), '\0');
    file.Seek(file.Size() - end.size());
    // Cuts off what could not be read, so no zero bytes are left at the end.
    end.resize(file.Read({reinterpret_cast<std::uint8_t*>(end.data()), end.size()}));
    return end;
}

}  // namespace

std::string LogFiles::folder() {
    return ZKGDir::GetCachePath() + "Log" + ZKGDir::NATIVE_SEPARATOR;
}

void LogFiles::makeFolder() {
    const std::filesystem::path path = folder();
    // It is a relative one until the Java side has named the storage.
    if (!path.is_absolute()) return;
    std::error_code ignored;
    std::filesystem::create_directories(path, ignored);
}

std::string LogFiles::latestFile() {
    const std::string now = ZKGPlatform::ZKGDateTime::currentDateTime().toString();
    return folder() + fileName(now).substr(0, kHour.size()) + "_Lastest.log";
}

std::size_t LogFiles::write(std::string_view line) {
    const std::string_view hour = line.substr(0, kHour.size());
    // A late line from the hour before stays in the current file instead of opening another.
    if (hour != hour_ && hour != hourBefore_) open(line);
    return file_.Write({reinterpret_cast<const std::uint8_t*>(line.data()), line.size()});
}

void LogFiles::open(std::string_view line) {
    makeFolder();
    hourBefore_ = std::exchange(hour_, line.substr(0, kHour.size()));
    path_ = folder() + fileName(line);
    isOpen_ = file_.Open(path_, ZKGPlatform::OpenAppend | ZKGPlatform::OpenText);
}

void LogFiles::flush() {
    file_.Flush();
    // Forgetting the hours makes the next line differ from them, which leads `write` to `open`
    // again.
    if (!isOpen_) close();  // the next lines try again
}

void LogFiles::close() {
    file_.Close();
    hour_.clear();
    hourBefore_.clear();
}

std::string LogFiles::readLast(std::size_t size) {
    // These bounds enclose all file names: the empty text sorts before any hour, and "~" after the
    // digits.
    return read("", "~", size);
}

std::string LogFiles::readHours(std::int64_t start, std::int64_t end, std::size_t size) {
    constexpr std::int64_t kLongest = 168 * 3600;
    // Goes back at most 168 hours, seven days, from `end`, however early `start` is.
    return read(hourName(std::max(start, end - kLongest)), hourName(end), size);
}

std::string LogFiles::read(std::string_view first, std::string_view last, std::size_t size) {
    std::string content;
    for (const std::string& path : newestFirst()) {
        const auto hour = std::string_view(path).substr(path.size() - kFileName.size(), kHour.size());
        // Files come newest first, so after one that is too old only older ones follow.
        if (content.size() == size || hour < first) break;
        // Older text goes in front. With a size of 100 and 70 bytes in the newest file, the next
        // one gives its last 30.
        if (hour <= last) content.insert(0, readEnd(path, size - content.size()));
    }
    return content;
}

std::string LogFiles::readFirst(const std::string& path, std::size_t size) {
    std::string content = base::readFile(path).value_or("");
    content.resize(std::min(content.size(), size));
    return content;
}

void LogFiles::removeOld(int days) {
    // With 3 days, files last written 259200 seconds ago or earlier go.
    const std::int64_t limit = ZKGPlatform::ZKGDateTime::currentSecsSinceEpoch() - days * kDay;
    ZKGDir found;
    found.FindFile(folder() + "*.log");
    while (found.findNextFile()) {
        const std::int64_t written = found.GetLastWriteTime();  // 0: nobody knows
        if (!found.IsDirectory() && written != 0 && written <= limit) ZKGDir::Remove(found.GetFilePath());
    }
}

}  // namespace ZKGLoggerSystem

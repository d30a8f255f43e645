// The log files: lines go into one file for each hour, named after the time (UTC) of its first line.
//
//     Log/2024-03-05_090705.log
//
// Each line begins with its own time, "2024-03-05 09:07:05.042"; that decides where it goes.
#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "hall/platform/storage/ZKGFileDataStream.h"

namespace ZKGLoggerSystem {

class LogFiles {
public:
    static std::string folder();  // ends with a separator
    static void makeFolder();
    static std::string latestFile();  // for the lines that are left when the game crashes

    // Gives the bytes that were written. The rest is lost: there may be no folder, or no room.
    std::size_t write(std::string_view line);
    void flush();
    void close();
    const std::string& current() const { return path_; }  // the open file, or the one before

    // The last bytes of all log files together, oldest first; or only of the hours between two times, in seconds since
    // the epoch, and of no more than a week.
    static std::string readLast(std::size_t size);
    static std::string readHours(std::int64_t start, std::int64_t end, std::size_t size);
    static std::string readFirst(const std::string& path, std::size_t size);

    // Removes what was last written so many days ago or earlier.
    static void removeOld(int days);

private:
    static std::string read(std::string_view first, std::string_view last, std::size_t size);
    void open(std::string_view line);

    ZKGPlatform::ZKGFileDataStream file_;
    bool isOpen_ = false;
    std::string path_;
    std::string hour_;  // of the line that opened the file
    // Of the file before: threads may hand in its last lines late. A line of any other hour means that the clock was set.
    std::string hourBefore_;
};

}  // namespace ZKGLoggerSystem

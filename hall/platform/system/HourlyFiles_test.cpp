// What a logger does with the platform layer: two threads write stamped lines, every hour begins a new file
// in the folder that the Java side has named, and a listing finds the files again.
#include <gtest/gtest.h>
#include <unistd.h>

#include <atomic>
#include <filesystem>
#include <fstream>
#include <mutex>

#include "clocks/TestClock.h"
#include "hall/platform/storage/ZKGDir.h"
#include "hall/platform/storage/ZKGFileDataStream.h"
#include "hall/platform/threads/Worker.h"
#include "hall/platform/time/ZKGDateTime.h"
#include "host/Host.h"

namespace ZKGPlatform {
namespace {

class HourlyFiles {
public:
    explicit HourlyFiles(std::string folder) : folder_(std::move(folder)) {}

    void write(const std::string& line) {
        std::lock_guard lock(mutex_);
        const ZKGDateTime time = ZKGDateTime::currentDateTime();
        if (time.m_nHour != hour_) {
            hour_ = time.m_nHour;
            file_.Open(folder_ + time.dateToString() + "_" + std::to_string(hour_) + ".log",
                       OpenAppend | OpenText);
        }
        file_ << (time.toString() + " " + line + "\n").c_str();
    }
    void flush() { file_.Flush(); }

private:
    std::string folder_;
    std::mutex mutex_;
    ZKGFileDataStream file_;
    int hour_ = -1;
};

TEST(HourlyFiles, areWrittenByTwoThreadsAndFoundAgain) {
    const std::string storage = testing::TempDir() + "storage" + std::to_string(getpid()) + "/";
    host::deliver("com/varnok/zgame/dir/ZKGDir", "setSDPath", storage);
    std::filesystem::create_directories(ZKGDir::GetCachePath());
    const std::string folder = ZKGDir::GetCachePath() + "Log/";
    ASSERT_TRUE(ZKGDir::MakeDir(folder));
    std::ofstream(folder + "LogUserInfo.dat") << "no log";
    clocks::TestClock clock(1'709'629'625'042);  // 2024-03-05 09:07:05 UTC

    HourlyFiles files(folder);
    {
        std::atomic<int> left = 2000;
        Worker writers[2];
        for (int i = 0; i < 1000; ++i)
            for (Worker& writer : writers)
                writer.Post([&] {
                    files.write("line");
                    if (--left == 1000) clock += std::chrono::hours(1);
                });
        while (left > 0) std::this_thread::yield();
    }
    files.flush();

    std::map<std::string, std::size_t> lines;
    ZKGDir found;
    ASSERT_TRUE(found.FindFile(folder + "/*.log"));
    while (found.findNextFile()) {
        if (found.IsDirectory()) continue;
        std::ifstream file(found.GetFilePath());
        for (std::string line; std::getline(file, line);)
            lines[found.GetFileName()] += line.ends_with(" line");
    }
    ASSERT_EQ(lines.size(), 2u);
    EXPECT_EQ(lines["2024-03-05_9.log"] + lines["2024-03-05_10.log"], 2000u);
    std::filesystem::remove_all(storage);
}

}  // namespace
}  // namespace ZKGPlatform

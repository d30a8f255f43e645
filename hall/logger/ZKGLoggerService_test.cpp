#include "hall/logger/ZKGLoggerService.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>
#include <sys/wait.h>
#include <unistd.h>

#include <atomic>
#include <filesystem>
#include <fstream>
#include <map>
#include <sstream>
#include <thread>

#include "hall/platform/files/WholeFile.h"
#include "hall/platform/system/ZKGSystem.h"
#include "hall/platform/time/ZKGDateTime.h"
#include "host/DeviceLog.h"
#include "host/Host.h"

namespace ZKGLoggerSystem {
namespace {

using namespace std::chrono_literals;
using testing::ElementsAre;
using testing::EndsWith;
using testing::IsEmpty;
using testing::Pair;

constexpr std::int64_t kMoment = 1709629625042;  // 2024-03-05 09:07:05.042 UTC
constexpr std::int64_t kHour = 3600 * 1000;
std::atomic<std::int64_t> now;

class LoggerServiceTest : public testing::Test {
protected:
    LoggerServiceTest() {
        host::printTo([](auto...) {});
        host::deliver("com/varnok/zgame/dir/ZKGDir", "setSDPath", storage);
        now = kMoment;
        ZKGPlatform::ZKGDateTime::useClock([] { return now.load(); });
    }
    ~LoggerServiceTest() override {
        ZKGPlatform::ZKGDateTime::useClock(nullptr);
        host::printTo(nullptr);
        std::filesystem::remove_all(storage);
    }

    static void configure(const std::string& log) {
        LogFiles::makeFolder();
        SorvGame::ReplaceFile(LogFiles::folder() + "LogConfig.xml", "<c><log>" + log + "</log></c>");
    }
    static std::map<std::string, std::string> files(const std::string& extension = ".log") {
        std::map<std::string, std::string> found;
        if (!std::filesystem::exists(LogFiles::folder())) return found;
        for (const auto& entry : std::filesystem::directory_iterator(LogFiles::folder()))
            if (entry.path().extension() == extension)
                found[entry.path().filename()] = SorvGame::ReadFile(entry.path()).value_or("");
        return found;
    }
    static void log(ZKGLoggerService& service, std::string_view text,
                    hall::LogLevel level = hall::LogLevel::Info) {
        service.Trace({level, "NET", text, {}});
    }

    const std::string storage = testing::TempDir() + "zozuv-logger-" + std::to_string(getpid()) + "/";
};

TEST_F(LoggerServiceTest, theFileHoldsWhatTheCallbackGot) {
    configure("<FlushInterval>20</FlushInterval>");
    ZKGLoggerService service;
    std::string heard;
    std::string levels;
    service.SetLogCallback([&](int level, const std::string& line) {
        levels += std::to_string(level);
        heard += line;
    });
    using enum hall::LogLevel;
    for (auto level : {Trace, Debug, Info, Warning, Error, Fatal}) log(service, "%s 100%n", level);
    log(service, "one line\n");
    log(service, "two\n\n");
    log(service, "");
    log(service, std::string(5000, 'x'));
    EXPECT_EQ(levels, "1324442222");

    const std::string start = "2024-03-05 09:07:05.042 ";
    std::string expected;
    for (char letter : std::string("TDIEEE")) expected += start + letter + " NET(:0):%s 100%n\n";
    expected += start + "I NET(:0):one line\n" + start + "I NET(:0):two\n\n" + start + "I NET(:0):\n" +
                start + "I NET(:0):" + std::string(2046, 'x') + "\n";
    EXPECT_EQ(heard, expected);
    while (files().empty() || files().begin()->second.empty()) std::this_thread::sleep_for(1ms);
    EXPECT_THAT(files(), ElementsAre(Pair("2024-03-05_090705.log", expected)));
}

TEST_F(LoggerServiceTest, theFilesHoldWhatTheSettingsAskFor) {
    const std::pair<const char*, const char*> cases[] = {
        {"<Level>D</Level>", "IDE"},
        {"<Level>I</Level>", "IE"},
        {"<Level>O</Level>", ""},
        {"<Level>O</Level><ModuleSet><Module>UI</Module><Module>NET</Module></ModuleSet>", "IDE"},
    };
    for (const auto& [settings, letters] : cases) {
        std::filesystem::remove_all(storage);
        configure(settings);
        ZKGLoggerService service;
        std::string kept;
        for (auto level : {hall::LogLevel::Info, hall::LogLevel::Debug, hall::LogLevel::Error})
            log(service, "line", level);
        service.FlushLog();
        std::istringstream lines(files().empty() ? "" : files().begin()->second);
        for (std::string line; std::getline(lines, line);) kept += line[24];
        EXPECT_EQ(kept, letters) << settings;
    }
}

TEST_F(LoggerServiceTest, losesNoLineOfManyThreads) {
    constexpr int kThreads = 4, kLines = 10000;
    ZKGLoggerService service;
    std::atomic<int> heard = 0;
    std::atomic<int> left = kThreads;
    std::vector<std::thread> threads;
    for (int thread = 0; thread < kThreads; ++thread)
        threads.emplace_back([&, thread] {
            for (int i = 0; i < kLines; ++i) log(service, std::to_string(thread) + " " + std::to_string(i));
            --left;
        });
    while (left > 0) {
        service.SetLogCallback([&heard](int, const std::string&) { ++heard; });
        service.EnterBackground();
        service.SetLogCallback({});
        service.Stop();
    }
    for (auto& thread : threads) thread.join();
    service.FlushLog();

    int next[kThreads] = {};
    for (const auto& [name, content] : files()) {
        std::istringstream lines(content);
        for (std::string line; std::getline(lines, line);) {
            if (line.find(" I NET(:0):") == line.npos) continue;
            std::istringstream text(line.substr(line.find("):") + 2));
            int thread = 0, i = 0;
            ASSERT_TRUE(text >> thread >> i && text.eof()) << line;
            ASSERT_EQ(i, next[thread]++);
        }
    }
    EXPECT_THAT(next, testing::Each(kLines));
}

TEST_F(LoggerServiceTest, aNewHourBeginsOneFile) {
    ZKGLoggerService service;
    log(service, "9");
    now += kHour;
    log(service, "10");
    now -= kHour;
    log(service, "late");
    now += kHour + 1000;
    log(service, "10 again");
    const std::string all = service.GetLogContent(10000);
    EXPECT_THAT(files(), ElementsAre(Pair("2024-03-05_090705.log", EndsWith(":9\n")),
                                     Pair("2024-03-05_100705.log", EndsWith(":10 again\n"))));
    EXPECT_EQ(all, files().begin()->second + files().rbegin()->second);
    EXPECT_EQ(service.GetLogContent(150), all.substr(all.size() - 150));
}

TEST_F(LoggerServiceTest, aFullCacheIsWrittenAtOnce) {
    ZKGLoggerService service;
    for (int i = 0; i < 4; ++i) log(service, std::string(2046, 'x'));
    EXPECT_THAT(files(), IsEmpty());
    log(service, std::string(2045, 'x') + "!");
    while (files().empty() || !files().begin()->second.ends_with("!\n")) std::this_thread::sleep_for(1ms);
}

TEST_F(LoggerServiceTest, goesOnWithoutFolderOrRoom) {
    const std::string folder = storage.substr(0, storage.size() - 1);
    std::ofstream(folder) << "a file in its place";
    ZKGLoggerService service;
    log(service, "lost");
    service.FlushLog();
    std::filesystem::remove(folder);

    LogFiles::makeFolder();
    std::filesystem::create_symlink("/dev/full", LogFiles::folder() + "2024-03-05_090705.log");
    log(service, "lost too");
    service.EnterBackground();
    now += 1000;
    service.EnterForeground();
    log(service, "kept");
    service.Stop();
    std::filesystem::remove(LogFiles::folder() + "2024-03-05_090705.log");
    EXPECT_THAT(files(), ElementsAre(Pair("2024-03-05_090706.log", testing::HasSubstr(":kept\n"))));
}

TEST_F(LoggerServiceTest, removesLogsOfTwoDaysBefore) {
    LogFiles::makeFolder();
    const auto write = [](const std::string& name, std::chrono::seconds age) {
        const std::string path = LogFiles::folder() + name;
        std::ofstream(path) << "old";
        const std::chrono::sys_seconds written{std::chrono::seconds(kMoment / 1000) - age};
        std::filesystem::last_write_time(path, std::chrono::file_clock::from_sys(written));
    };
    write("two days.log", 48h);
    write("nearly.log", 48h - 1s);
    write("other.dat", 72h);
    write("unknown.log", std::chrono::seconds(kMoment / 1000));
    std::filesystem::create_directory(LogFiles::folder() + "folder.log");
    LogFiles::removeOld(2);
    EXPECT_THAT(files(),
                ElementsAre(Pair("folder.log", ""), Pair("nearly.log", "old"), Pair("unknown.log", "old")));
    EXPECT_THAT(files(".dat"), ElementsAre(Pair("other.dat", "old")));
}

TEST_F(LoggerServiceTest, keepsTheAccount) {
    const struct {
        std::int64_t uin;
        std::string openid;
        std::int32_t type;
        std::string file;
    } cases[] = {
        {77, "abc", 2, std::string("\x4D\0\0\0\0\0\0\0abc\0\2\0\0\0", 16)},
        {77, "", 2, std::string("\x4D\0\0\0\0\0\0\00077\0\2\0\0\0", 15)},
        {0, "\1\2\3\4\1\1\1\xFFxyz", 1, std::string("\2\3\4\3\0\0\0\0\1\2\3\4\1\1\1\xFFxyz\0\1\0\0\0", 24)},
        {0, "", 0, std::string("\0\0\0\0\0\0\0\0000\0\0\0\0\0", 14)},
    };
    ZKGLoggerService service;
    for (const auto& [uin, openid, type, file] : cases) {
        service.SetLoginAccount(uin, openid, type);
        EXPECT_EQ(files(".dat")["LogUserInfo.dat"], file);
        std::filesystem::remove(LogFiles::folder() + "LogUserInfo.dat");
        service.SetLoginAccount(uin, openid, type);
        EXPECT_THAT(files(".dat"), IsEmpty()) << "nothing new";
    }
}

TEST_F(LoggerServiceTest, tellsTheLatestAndTheKeyLines) {
    ZKGLoggerService service;
    for (int i = 0; i < 21; ++i) service.SaveKey("key " + std::to_string(i), {});
    log(service, "old");
    for (int i = 0; i < 5; ++i) log(service, std::string(2000, 'x'));
    service.WriteLatestLogContent();
    const std::string text = files()["2024-03-05_09_Lastest.log"];
    EXPECT_EQ(text.find("old"), text.npos);
    EXPECT_THAT(text, EndsWith("\n09:07:05.042  :0|key 20\n"));
    EXPECT_EQ(std::ranges::count(text, '\n'), 4 + 1 + 20);
    EXPECT_EQ(text.find("key 0\n"), text.npos);
    EXPECT_EQ(std::ranges::count(service.GetLatestLogContent(), '\n'), 1) << "only what came since";
}

TEST_F(LoggerServiceTest, sendsLogsWhenTheSettingsAskForIt) {
    const std::string until = "<Expired>" + std::to_string(kMoment / 1000 + 100) + "</Expired></Upload>";
    const struct {
        std::string upload;
        std::vector<std::uint64_t> lines;
    } cases[] = {
        {"<Upload><Strategy>FileSize</Strategy><Param>40</Param>" + until, {2, 2}},
        {"<Upload><Strategy>LogDuration</Strategy><Param>30</Param>" + until, {4}},
        {"<Upload><Strategy>LogDuration</Strategy>" + until, {}},
        {"<Upload><Strategy>FileSize</Strategy><Param>1</Param><Expired>1</Expired></Upload>", {}},
        {"", {}},
    };
    for (const auto& [upload, lines] : cases) {
        now = kMoment;
        configure(upload);
        std::vector<std::uint64_t> sent;
        std::atomic<std::size_t> count = 0;
        {
            ZKGLoggerService service;
            service.SetUploader([&](const std::string& path, std::uint64_t size) {
                EXPECT_EQ(path, LogFiles::folder() + "2024-03-05_090705.log");
                sent.push_back(size / std::string_view("2024-03-05 09:07:05.042 I NET(:0):a\n").size());
                ++count;
            });
            for (int i = 0; i < 5; ++i) {
                log(service, "a");
                service.FlushLog();
                now += 10000;
            }
            while (count < lines.size()) std::this_thread::yield();
        }
        EXPECT_EQ(sent, lines) << upload;
    }
}

TEST_F(LoggerServiceTest, theLastLineBeforeTheEndIsThere) {
    const ZKGPlatform::ZKGSystem system;
    const pid_t child = fork();
    if (child == 0) {
        CreatLoggerServiceInstance();
        hall::log(hall::LogLevel::Error, "GAME", "last words");
        std::exit(0);
    }
    int status = -1;
    waitpid(child, &status, 0);
    EXPECT_EQ(status, 0);
    EXPECT_THAT(files()["2024-03-05_090705.log"],
                testing::ContainsRegex("E GAME\\(ZKGLoggerService_test.cpp:[0-9]+\\):last words\n"));
}

}  // namespace
}  // namespace ZKGLoggerSystem

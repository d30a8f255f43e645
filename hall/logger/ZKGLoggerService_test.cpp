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

#include "base/WholeFile.h"
#include "clocks/TestClock.h"
#include "hall/core/TestWait.h"
#include "hall/logger/testing/OwnLog.h"
#include "hall/platform/system/ZKGSystem.h"
#include "host/DeviceLog.h"
#include "host/Host.h"
#include "localserver/LocalServer.h"

namespace ZKGLoggerSystem {
namespace {

using namespace std::chrono_literals;
using testing::ElementsAre;
using testing::EndsWith;
using testing::IsEmpty;
using testing::Pair;

constexpr std::int64_t kMoment = 1709629625042;  // 2024-03-05 09:07:05.042 UTC

class LoggerServiceTest : public testing::Test {
protected:
    LoggerServiceTest() {
        host::printTo([](auto...) {});
    }
    ~LoggerServiceTest() override {
        host::printTo(nullptr);
        std::filesystem::remove_all(storage);
    }

    static void configure(const std::string& log) {
        LogFiles::makeFolder();
        base::replaceFile(LogFiles::folder() + "LogConfig.xml", "<c><log>" + log + "</log></c>");
    }
    static std::map<std::string, std::string> files(const std::string& extension = ".log") {
        std::map<std::string, std::string> found;
        if (!std::filesystem::exists(LogFiles::folder())) return found;
        for (const auto& entry : std::filesystem::directory_iterator(LogFiles::folder()))
            if (entry.path().extension() == extension)
                found[entry.path().filename()] = base::readFile(entry.path()).value_or("");
        return found;
    }
    static void write(const std::string& name, std::chrono::seconds age) {
        const std::string path = LogFiles::folder() + name;
        std::ofstream(path) << "old";
        const std::chrono::sys_seconds written{std::chrono::seconds(kMoment / 1000) - age};
        std::filesystem::last_write_time(path, std::chrono::file_clock::from_sys(written));
    }
    static void log(ZKGLoggerService& service, std::string_view text,
                    hall::LogLevel level = hall::LogLevel::Info) {
        service.Trace({level, "NET", text, {}});
    }

    clocks::TestClock clock{kMoment};
    const std::string storage = testing::TempDir() + "zozuv-logger-" + std::to_string(getpid()) + "/";
    const OwnLog ownLog{storage};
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
    while (files().empty() || files().begin()->second.size() < expected.size())
        std::this_thread::sleep_for(1ms);
    EXPECT_THAT(files(), ElementsAre(Pair("2024-03-05_090705.log", expected)));
}

TEST_F(LoggerServiceTest, theFilesHoldWhatTheSettingsAskFor) {
    const std::pair<const char*, const char*> cases[] = {
        {"<Level>D</Level>", "IDE"},
        {"<Level>T</Level>", "IDE"},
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
    clock += 1h;
    log(service, "10");
    clock += -1h;
    log(service, "late");
    clock += 1h + 1s;
    log(service, "10 again");
    const std::string all = service.GetLogContent(10000);
    EXPECT_THAT(files(), ElementsAre(Pair("2024-03-05_090705.log", EndsWith(":9\n")),
                                     Pair("2024-03-05_100705.log", EndsWith(":10 again\n"))));
    EXPECT_EQ(all, files().begin()->second + files().rbegin()->second);
    EXPECT_EQ(service.GetLogContent(150), all.substr(all.size() - 150));

    clock += -24h;
    log(service, "the clock was wrong");
    service.FlushLog();
    EXPECT_THAT(files()["2024-03-04_100706.log"], EndsWith(":the clock was wrong\n"));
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
    clock += 1s;
    service.EnterForeground();
    log(service, "kept");
    service.Stop();
    std::filesystem::remove(LogFiles::folder() + "2024-03-05_090705.log");
    EXPECT_THAT(files(), ElementsAre(Pair("2024-03-05_090706.log", testing::HasSubstr(":kept\n"))));
}

TEST_F(LoggerServiceTest, removesLogsOfTwoDaysBefore) {
    LogFiles::makeFolder();
    write("two days.log", 48h);
    write("nearly.log", 48h - 1s);
    write("other.dat", 72h);
    write("unknown.log", std::chrono::seconds(kMoment / 1000));
    std::filesystem::create_directory(LogFiles::folder() + "folder.log");
    LogFiles::removeOld(2);
    EXPECT_THAT(files(),
                ElementsAre(Pair("folder.log", ""), Pair("nearly.log", "old"), Pair("unknown.log", "old")));
    EXPECT_THAT(files(".dat"), ElementsAre(Pair("other.dat", "old")));

    ZKGLoggerService service;
    service.FlushLog();
    EXPECT_TRUE(files().contains("nearly.log"));
    clock += 24h;
    service.FlushLog();
    EXPECT_FALSE(files().contains("nearly.log")) << "the app ran on over midnight";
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

// The game's makers, who take what is sent.
struct LoggerUploadTest : LoggerServiceTest {
    LoggerUploadTest() {
        makers.install(storage + "servers");
        GetLoggerSettings().uploadAddress = makers.web.address() + localserver::SupportService::kArchives;
        GetLoggerSettings().trustedCertificates =
            storage + "servers/" + localserver::LocalServer::kCertificate;
    }

    template <class Done>
    bool until(Done done) {
        return hall::waitFor(done, [this] { makers.Update(1ms); });
    }
    bool have(std::size_t count) {
        return until([&] { return makers.support.archives.size() >= count; });
    }

    localserver::LocalServer makers;
    const std::vector<localserver::SupportService::Archive>& archives = makers.support.archives;
};

TEST_F(LoggerUploadTest, sendsLogsWhenTheSettingsAskForIt) {
    const std::string quiet = "<Level>O</Level><ModuleSet><Module>NET</Module></ModuleSet>";
    const std::string until = "<Expired>" + std::to_string(kMoment / 1000 + 100) + "</Expired></Upload>";
    const struct {
        std::string upload;
        std::vector<std::string> texts;
    } cases[] = {
        {"<Upload><Strategy>FileSize</Strategy><Param>40</Param>" + until, {"01", "23"}},
        {"<Upload><Strategy>LogDuration</Strategy><Param>30</Param>" + until, {"0123"}},
        {"<Upload><Strategy>LogDuration</Strategy>" + until, {}},
        {"<Upload><Strategy>FileSize</Strategy><Param>1</Param><Expired>1</Expired></Upload>", {}},
        {"", {}},
    };
    for (const auto& [upload, texts] : cases) {
        SCOPED_TRACE(upload);
        std::filesystem::remove_all(LogFiles::folder());
        clock.set(kMoment);
        configure(quiet + upload);
        makers.support.archives.clear();
        write("old.log", 72h);
        std::atomic<int> arrived = 0;
        ZKGLoggerService service;
        service.SetLogCallback([&](int level, const std::string&) { arrived += level == 5; });
        EXPECT_TRUE(this->until([&] { return !files().contains("old.log"); })) << "its first look at them";
        for (int i = 0; i < 5; ++i) {
            const std::string text = std::to_string(i);
            log(service, text);
            service.FlushLog();
            const auto isSent = [&](const std::string& sent) { return sent.back() <= text[0]; };
            EXPECT_TRUE(this->until([&] { return arrived == std::ranges::count_if(texts, isSent); }));
            service.ClearLogCache();  // what the service itself says of it
            clock += 10s;
        }
        std::vector<std::string> sent;
        for (const auto& [cookie, name, content] : archives) {
            EXPECT_EQ(name, "2024-03-05_090705.log.zip");
            std::istringstream lines(content);
            sent.emplace_back();
            for (std::string line; std::getline(lines, line);) sent.back() += line.back();
        }
        EXPECT_EQ(sent, texts);
    }
}

TEST_F(LoggerUploadTest, theCurrentLogArrivesOfWhomeverItIs) {
    ZKGLoggerService service;
    std::atomic<int> arrived = 0;
    service.SetLogCallback(
        [&](int level, const std::string& line) { arrived += level == 5 && line == "nextLog"; });
    service.SetLoginAccount(10001, "abc", 2);
    log(service, "before nine is over");
    EXPECT_TRUE(service.UploadCurrFile());
    ASSERT_TRUE(until([&] { return arrived == 1; }));
    clock += 1h;
    log(service, "after ten");
    service.EnterBackground();
    clock += 1s;
    service.EnterForeground();
    EXPECT_TRUE(service.UploadCurrFile());
    EXPECT_TRUE(service.Upload(storage + "servers/" + localserver::LocalServer::kSettings, 5));
    ASSERT_TRUE(until([&] { return arrived == 3; }));

    const char* parts[][2] = {{"2024-03-05_090705.log.zip", "before nine is over\n"},
                              {"2024-03-05_100706.log.zip", "after ten\n"},
                              {"servers.json.zip", "{\n"}};
    for (int i = 0; i < 3; ++i) {
        EXPECT_EQ(archives[i].cookie,
                  "uin=10001; accounttype=2; clienttype=3; gameid=0; openid=abc; appid0;");
        EXPECT_EQ(archives[i].name, parts[i][0]);
        EXPECT_THAT(archives[i].content, testing::HasSubstr(parts[i][1]));
    }
    EXPECT_EQ(archives[2].content.size(), 5u);
    EXPECT_THAT(files(".zip"), IsEmpty());
    EXPECT_FALSE(service.Upload("", 5));
    EXPECT_FALSE(service.Upload("log", 0));
}

TEST_F(LoggerUploadTest, nobodyWaitsForAnUploadThatHangs) {
    ZKGLoggerService service;
    log(service, "line");
    const auto begin = std::chrono::steady_clock::now();
    for (int i = 0; i < 3; ++i) EXPECT_TRUE(service.UploadCurrFile());  // nobody steps the server
    service.FlushLog();
    service.SetLoginAccount(1, "abc", 1);
    service.EnterBackground();
    std::this_thread::sleep_for(50ms);
    service.Stop();
    EXPECT_LT(std::chrono::steady_clock::now() - begin, 2s);
    EXPECT_THAT(files(".zip"), IsEmpty());
}

TEST_F(LoggerUploadTest, whatIsRefusedLeavesNothingBehind) {
    for (const char* fault : {"broken", "drop"}) {
        makers.support.fault = localserver::webFaults().at(fault);
        ZKGLoggerService service;
        std::atomic<bool> hasEnded = false, hasArrived = false;
        service.SetLogCallback([&](int level, const std::string& line) {
            if (line.find("eEvent=3") != line.npos) hasEnded = true;
            if (level == 5) hasArrived = true;
        });
        log(service, "line");
        service.UploadCurrFile();
        EXPECT_TRUE(until([&] { return hasEnded.load(); })) << fault;
        service.Stop();
        EXPECT_FALSE(hasArrived) << fault;
        EXPECT_THAT(files(".zip"), IsEmpty()) << fault;
    }
}

// What the logging server has to say, without the server.
struct ServerNotebook : ILoggerNetwork {
    explicit ServerNotebook(std::string& told) : told(told) {}
    void SetCryptKey(const std::string& key) override { told += "key " + key + " "; }
    void SetAccount(std::uint32_t uin, const std::string& account, std::int32_t type) override {
        told += std::to_string(uin) + "/" + account + "/" + std::to_string(type) + " ";
    }
    bool SayLogHello() override {
        told += "hello ";
        return true;
    }
    void Shutdown() override { told += "bye "; }
    std::string& told;
};

TEST_F(LoggerUploadTest, theServerGetsTheHoursThatItAsksFor) {
    constexpr std::uint32_t kNow = kMoment / 1000;
    ZKGLoggerService service;
    for (const char* text : {"nine", "ten", "eleven", "twelve"}) {
        log(service, text);
        clock += 1h;
    }
    service.OnLogHelloResp(kNow + 3600, kNow + 7200, 1000, {}, "");
    service.OnLogHelloResp(0, kNow + 7200, 10, {}, "");
    service.OnLogHelloResp(kNow + 7200, kNow, 0xFFFFFFFF, {}, "");  // asks for nothing, in so many words
    ASSERT_TRUE(have(3));
    EXPECT_THAT(archives[0].content, testing::ContainsRegex("^[^\n]+:ten\n[^\n]+:eleven\n$"));
    EXPECT_EQ(archives[1].content, "0):eleven\n");
    EXPECT_EQ(archives[2].content, "");
}

TEST_F(LoggerUploadTest, anOldTrailLeavesWhenTheStartIsOver) {
    std::string told;
    {
        ZKGLoggerService service;
        service.SetLoginAccount(10001, "abc", 2);
        service.Startup(10240, std::make_unique<ServerNotebook>(told), 87, true);
        service.RecordText(std::string(1023, 'x'));
        service.RecordInfo(std::string(1022, 'y'), {});
        service.GetLatestLogContent();  // of a crash
    }
    ZKGLoggerService service;
    service.Startup(10240, std::make_unique<ServerNotebook>(told), 87);
    log(service, "line");
    clock += 2999ms;
    service.Process();
    service.UploadCurrFile();
    clock += 1ms;
    service.Process();
    service.Process();
    ASSERT_TRUE(have(2));
    EXPECT_THAT(archives[0].name, EndsWith(".log.zip"));
    EXPECT_EQ(std::ranges::count(archives[1].content, 'x'), 1022);
    EXPECT_TRUE(until([&] { return files(".rec").empty(); }));
}

TEST_F(LoggerServiceTest, settingsOfTheServerHoldAfterARestart) {
    struct Observer : ILoggerServiceObserver {
        void OnNotifyUpdateLogCfg(const std::string& path) override { paths.push_back(path); }
        std::vector<std::string> paths;
    } observer;
    const ZKGLoggerConfig::Digest digest{1, 2, 3};
    const auto isKept = [](ZKGLoggerService& service) {
        log(service, "line");
        return service.GetLogContent(1000).ends_with("line\n");
    };
    {
        ZKGLoggerService service;
        service.SetObserver(&observer);
        EXPECT_TRUE(isKept(service));
        service.OnLogHelloResp(0, 0, 0, {}, "");
        service.OnLogHelloResp(0, 0, 0, {}, "nonsense");
        EXPECT_TRUE(isKept(service));
        EXPECT_THAT(observer.paths, IsEmpty());
        service.OnLogHelloResp(0, 0, 0, digest, "<c><l><Level>O</Level></l></c>");
        EXPECT_THAT(observer.paths, ElementsAre(LogFiles::folder() + "LogConfig.xml"));
        std::filesystem::remove(LogFiles::folder() + "2024-03-05_090705.log");
        EXPECT_FALSE(isKept(service));
    }
    ZKGLoggerService restarted;
    EXPECT_FALSE(isKept(restarted));
    EXPECT_EQ(restarted.GetLogHello().digest, digest);
}

TEST_F(LoggerServiceTest, theServerIsToldThePlayerOfThisTimeAndOfTheLast) {
    std::string told;
    {
        ZKGLoggerService service;
        service.SetLoginAccount(77, "abc", 2);
        service.Startup(10240, std::make_unique<ServerNotebook>(told), 87);
        service.SetLoginAccount(77, "abc", 2);
        service.EnterBackground();
        service.EnterForeground();
        EXPECT_EQ(std::exchange(told, ""), "77/abc/2 hello bye hello ");
    }
    configure("</log><SKey>012c456789ab3def</SKey><log>");
    ZKGLoggerService restarted;
    restarted.Startup(10240, std::make_unique<ServerNotebook>(told), 87);
    restarted.SetLoginAccount(78, "", 1);
    EXPECT_EQ(told, "key 0123456789abcdef 77/abc/2 hello 78/78/1 hello ");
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

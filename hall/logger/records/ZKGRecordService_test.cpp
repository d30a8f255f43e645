/*
 * Checks the record files from outside: a Python program reads them back, and a local server
 * receives them as uploads. Each test starts with an empty folder, and what the service prints is
 * caught in a string, so both outputs can be compared with what was recorded. The tests cover the
 * layout and the cutting of long input, the dropping of the oldest records, and the sending of
 * files left behind.
 */
#include "hall/logger/records/ZKGRecordService.h"

#include <gmock/gmock.h>

#include <filesystem>
#include <fstream>

#include "base/WholeFile.h"
#include "hall/core/TestWait.h"
#include "hall/logger/LoggerSettings.h"
#include "hall/platform/files/TestFile.h"
#include "host/DeviceLog.h"
#include "localserver/LocalServer.h"

namespace ZKGLoggerSystem {
namespace {

class RecordServiceTest : public testing::Test {
protected:
    RecordServiceTest() {
        std::filesystem::remove_all(folder);
        std::filesystem::create_directories(folder);
        // The printer writes into this fixture, so the destructor must take it away before printed
        // is gone.
        host::printTo([this](auto, auto, std::string_view line) { printed.append(line).append("\n"); });
    }
    ~RecordServiceTest() override { host::printTo(nullptr); }

    std::vector<std::string> files() const {
        std::vector<std::string> found;
        for (const auto& entry : std::filesystem::directory_iterator(folder)) found.push_back(entry.path());
        return found;
    }
    // As another program reads it.
    std::string readBack() const {
        // Reads the first file found, so it suits a folder with exactly one; at(0) throws when
        // there is none.
        const std::string command =
            "python3 hall/logger/records/ZKGRecordService_test.py '" + files().at(0) + "'";
        const std::unique_ptr<FILE, int (*)(FILE*)> program(popen(command.c_str(), "r"), pclose);
        std::string text(100000, '\0');
        text.resize(std::fread(text.data(), 1, text.size(), program.get()));
        return text;
    }

    const std::string folder = TestFile("records/");
    std::string printed;
};

TEST_F(RecordServiceTest, ItsFileIsReadByOthersAndHoldsNoToken) {
    ZKGRecordService records(folder, 87, {});
    // Recorded before Startup(), so it must appear neither in the file nor in its counts.
    records.Record("before it is on");
    records.Startup();
    records.SetLoginInfo({10001, "abc", 2});
    records.Record("text");
    records.NextFrame();
    records.SetRecordScene(std::string(70, 's'));
    records.SetRecordSection(3);
    records.Record(15803, "sit down", true);
    records.Record(15801, "the token", true, true);
    records.RecordHttp("GET /picture", true);
    records.RecordHttp("GET /\r\nCookie: accesstoken=the token\r\n", true);
    records.RecordHttp("x", false);
    records.RecordHttp(std::string(2000, 'x'), false);
    records.Record({1, 2, 3, 4, 5}, std::string(600, 'm'));
    records.RecordInfo("info");
    records.Shutdown(true);
    // The service is already off, so this call writes nothing.
    records.Shutdown(true);

    // The scene of 70 bytes is cut to 63. After it comes the section, 3.
    const std::string scene = " 1 " + std::string(63, 's') + " 3 ";
    // The first line holds the player, the game 87, frame 1, and the counts of 8 data records and
    // 1 info record. In the lines below, the request with the cookie shows its 38 bytes but none
    // of its text, and the single byte "x" shows 0 and 0. The info record comes last, from its own
    // list.
    EXPECT_EQ(readBack(),
              "10001 abc 2 87 1 8 1\n"
              "1 0  0 4 text\n"
              "2" +
                  scene +
                  "1 15803 8 8 sit down\n"
                  "2" +
                  scene +
                  "1 15801 9 0 \n"
                  "3" +
                  scene +
                  "1 12 11 GET /pictur\n"
                  "3" +
                  scene +
                  "1 38 0 \n"
                  "3" +
                  scene +
                  "0 0 0 \n"
                  "3" +
                  scene + "0 2000 1024 " + std::string(1024, 'x') +
                  "\n"
                  "4" +
                  scene + "1.0 2.0 3.0 4.0 5 511 " + std::string(511, 'm') +
                  "\n"
                  "1" +
                  scene + "4 info\n");
    EXPECT_THAT(printed, testing::HasSubstr("|2|request : 1, cmd : 15803, real size : 8, data size : 8\n"));
    // The token must be missing from the console as well, not just from the file.
    EXPECT_THAT(printed, testing::Not(testing::HasSubstr("the token")));
}

TEST_F(RecordServiceTest, TheOldestMakeRoom) {
    ZKGRecordService records(folder, 87, {.data = 100, .info = 50});
    records.Startup();
    for (const char* text : {"1", "2", "3", "4", "5"}) records.Record(text);  // 24 bytes each
    for (const char* text : {"6", "7", "8"}) records.RecordInfo(text);
    records.Shutdown(true);
    // The fifth text brings the data list to 120 bytes, not below 100, so "1" goes and 96 remain.
    // The third info text makes 72 against 50, so "6" goes and 48 remain.
    EXPECT_THAT(readBack(), testing::EndsWith(" 4 2\n1 0  0 1 2\n1 0  0 1 3\n1 0  0 1 4\n1 0  0 1 5\n"
                                              "1 0  0 1 7\n1 0  0 1 8\n"));
    records.Startup();
    // This record has 21 + 2 + 200 = 223 bytes, more than the whole limit, so it does not stay in
    // the list. The shutdown without saving then leaves the one file from before.
    records.Record(std::string(200, 'x'));
    records.Shutdown(false);
    EXPECT_EQ(files().size(), 1u);
}

TEST_F(RecordServiceTest, TheNextStartSendsWhatIsThere) {
    localserver::LocalServer makers;
    makers.install(TestFile("makers"));
    GetLoggerSettings().uploadAddress = makers.web.address() + localserver::SupportService::kArchives;
    GetLoggerSettings().trustedCertificates =
        TestFile("makers") + "/" + localserver::LocalServer::kCertificate;
    ZKGRecordService records(folder, 87, {});
    records.Startup();
    // An openid of 64 bytes fills its field in the header to the last byte, and must come back
    // whole in the cookie.
    records.SetLoginInfo({10001, std::string(64, 'a'), 2});
    records.Shutdown(true);
    // Too short for a header, so it is never sent and must still lie there at the end.
    std::ofstream(folder + "short.rec") << "REC";

    LogUploads uploads([](auto, int) {});
    records.SendOldRecords(uploads);
    // One file left means that the good one was accepted and removed.
    EXPECT_TRUE(hall::waitFor([&] { return files().size() == 1; },
                              [&] { makers.Update(std::chrono::milliseconds(1)); }));
    EXPECT_THAT(files(), testing::ElementsAre(folder + "short.rec"));
    ASSERT_EQ(makers.support.archives.size(), 1u);
    EXPECT_EQ(
        makers.support.archives[0].cookie,
        "uin=10001; accounttype=2; clienttype=3; gameid=87; openid=" + std::string(64, 'a') + "; appid87;");
    // Nothing was recorded, so the file is the header alone.
    EXPECT_EQ(makers.support.archives[0].content.size(), 112u);
    GetLoggerSettings() = {};
}

}  // namespace
}  // namespace ZKGLoggerSystem

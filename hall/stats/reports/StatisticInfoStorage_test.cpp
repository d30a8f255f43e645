#include "hall/stats/reports/StatisticInfoStorage.h"

#include "base/WholeFile.h"
#include "hall/platform/files/TestFile.h"
#include "hall/platform/text/Hex.h"
#include "hall/stats/reports/StatisticsConfig.h"
#include "host/FunctionTable.h"

namespace SorvGame {
namespace {

struct StatisticInfoStorageTest : testing::Test {
    StatisticInfoStorageTest() {
        constexpr std::string_view kHelper = "com/zankgame/SorvSDK/SorvHelper";
        auto phone = std::make_shared<host::FunctionTable>();
        phone->add(kHelper, "GetSaveFilePath",
                   [folder = std::filesystem::path(path).parent_path().string()] { return folder; });
        phone->add(kHelper, "GetGameVersion", [] { return std::string("1.2.3"); });
        host::use(phone);
        GetStatisticsSettings().storageKey = "0123456789ABCDEF";
    }
    ~StatisticInfoStorageTest() override {
        GetStatisticsSettings() = {};
        host::use(nullptr);
    }

    std::string file() const { return base::readFile(path).value_or("none"); }
    // Stores these bytes as if they were records.
    std::size_t readEncrypted(BytesView plain, std::int32_t length) const {
        const Bytes cipher = CSymmetryCrypt().SymEnCrypt(plain, BytesView("0123456789ABCDEF").first<16>());
        std::string text(reinterpret_cast<const char*>(&length), 4);
        base::replaceFile(path, text.append(cipher.begin(), cipher.end()));
        return storage.ReadStatisticInfo().size();
    }

    const std::string path = TestFile("SIStorg.dat");
    const CStatisticInfoStorage storage{[](std::span<std::uint8_t> bytes) { std::ranges::fill(bytes, 0); }};
    const tagStatisticInfo inGame{.reportId = 20005, .integers = {87, 10001, 0}, .strings = {"dev"}};
};

TEST_F(StatisticInfoStorageTest, TheFileIsReadableForAllVersions) {
    const std::string expected =
        "410000001433efde127e96795d1ca12f76d9324d294ff5ea3a6434961f9c257a517ecc3e198f0d6dd7bd779b83935f76af36"
        "1d2b64fbd7"
        "274196d08b4691935d4ab61c8d5486ab63bec2ef0db45f55886e7fc8db";
    ASSERT_TRUE(storage.WriteStatisticInfo(10001, std::array{inGame}));
    EXPECT_EQ(ZKGPlatform::BufferToHexString(BytesView(file())), expected);
    EXPECT_FALSE(storage.WriteStatisticInfo(10001, {})) << "nothing to store";

    const auto records = storage.ReadStatisticInfo();
    ASSERT_EQ(records.size(), 1u);
    EXPECT_EQ(records[0].integers, inGame.integers);
    EXPECT_EQ(records[0].strings, inGame.strings);
    EXPECT_EQ(file(), "");
    EXPECT_TRUE(storage.ReadStatisticInfo().empty());
}

TEST_F(StatisticInfoStorageTest, OldRecordsNameTheVersionThatSendsThem) {
    const tagStatisticInfo login{.reportId = 20002, .integers = {1, 2, 3, 4, 5, 6}};
    const tagStatisticInfo channel{.reportId = 20006, .integers = {1, 2, 3, 4, 5, 6}};
    storage.WriteStatisticInfo(0, std::array{login, channel});
    const auto records = storage.ReadStatisticInfo();
    ASSERT_EQ(records.size(), 2u);
    EXPECT_EQ(records[0].integers, std::vector({1, 2, 3, 4, 0x01020003, 6}));
    EXPECT_EQ(records[1].integers, channel.integers);
}

TEST_F(StatisticInfoStorageTest, ADamagedFileGivesNothingAndIsGone) {
    storage.WriteStatisticInfo(10001, std::array{inGame});
    const std::string good = file();
    std::string otherLength = good;
    otherLength[0] = '\x40';
    for (const std::string& bytes : {good.substr(0, 1), good.substr(0, 4), good.substr(0, 60), otherLength}) {
        base::replaceFile(path, bytes);
        EXPECT_TRUE(storage.ReadStatisticInfo().empty()) << bytes.size();
        EXPECT_EQ(file(), "");
    }
    base::replaceFile(path, good);
    GetStatisticsSettings().storageKey = "another key.....";
    EXPECT_TRUE(storage.ReadStatisticInfo().empty());

    // Counts that lie: of the file's records, of a record's bytes, integers, strings and extension.
    const Bytes record = ConvertStatisticInfoToBuffer(inGame);
    for (const std::size_t count : {4u, 8u, 12u + 20u, 12u + 36u, 12u + 45u}) {
        CEncodeHelper plain;
        plain.EncodeInt32(10001);
        plain.EncodeInt32(1);
        plain.EncodeInt32(record.size());
        plain.EncodeBuffer(record);
        Bytes bytes = plain.bytes();
        GetStatisticsSettings().storageKey = "0123456789ABCDEF";
        EXPECT_EQ(readEncrypted(bytes, bytes.size()), 1u);
        bytes[count] = 0x80;
        EXPECT_EQ(readEncrypted(bytes, bytes.size()), 0u) << count;
    }
}

}  // namespace
}  // namespace SorvGame

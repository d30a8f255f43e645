/*
 * Tests the way from the bytes of an archive to the rows of a table, with both put together byte
 * by byte. The fixture writes one archive as the download and one as the package, and lets a model
 * of its own choose. `configTable` asks the shared `ConfigLoadModel` instead, so the tests that
 * use it call `Init` on that one, and what it has read outlives the test.
 */
#include <gtest/gtest.h>

#include "engine/assets/Files.h"
#include "game/config/ConfigTable.h"
#include "game/config/LanguageCfg.h"

namespace game {
namespace {

using namespace std::string_literals;

// The bytes as they lie in memory; `ReadBuffer` compiles only where that is little-endian.
std::string number(std::int32_t value) {
    return {reinterpret_cast<const char*>(&value), sizeof(value)};
}
// The length and then the data, as `takeBlock` expects them.
std::string block(const std::string& data) {
    return number(int(data.size())) + data;
}
// Looks into `text` without copying: from a temporary string it is good only until the end of the
// statement.
std::span<const std::uint8_t> bytesOf(const std::string& text) {
    return {reinterpret_cast<const std::uint8_t*>(text.data()), text.size()};
}

struct Entry {
    std::string name, data;
};
// `readArchive` skips the first number. The entries come in a vector rather than a map, so that a
// test can write the same name twice.
std::string archive(std::int32_t version, const std::vector<Entry>& entries) {
    std::string bytes = number(0) + number(version) + number(int(entries.size()));
    for (const Entry& entry : entries) bytes += block(entry.name) + block(entry.data);
    return bytes;
}

// Puts a folder of its own in front of the search path, so that "config/config.dat" is found there
// first. The paths are built from the members above them, so their order matters.
struct ArchiveTest : testing::Test {
    engine::Files& files = engine::files();
    std::string folder = files.writable() + "packaged/";
    std::string packaged = folder + "config/config.dat";
    std::string download = ConfigLoadModel::GetConfigFileName();
    ConfigLoadModel model;

    ArchiveTest() {
        files.makeFolder(folder + "config");
        files.addSearchPathInFront(folder);
    }
    // The folder stays in the search path, so its file has to go, or later tests would read it.
    ~ArchiveTest() override {
        for (const std::string& file : {packaged, download})
            if (files.exists(file)) files.remove(file);
    }

    std::string text(std::string_view entry) {
        const auto data = model.GetConfigFileData(entry);
        return {data.begin(), data.end()};
    }
    // What the model takes of the two.
    std::string chosen(const std::string& downloadedBytes, const std::string& packagedBytes) {
        // Both are written anew each time, because `Init` may have removed a damaged one.
        files.write(download, downloadedBytes);
        files.write(packaged, packagedBytes);
        model.Init();
        return text("from");
    }
};

// The entry "from" tells which archive was taken, and the version string confirms it.
TEST_F(ArchiveTest, TheNewerOneCountsAndTheDownloadWhenTheyAreEqual) {
    const auto choose = [&](std::int32_t downloaded, std::int32_t ours) {
        return chosen(archive(downloaded, {{"from", "download"}}), archive(ours, {{"from", "package"}}));
    };
    EXPECT_EQ(choose(0x012E0200, 0x012E0100), "download");
    EXPECT_EQ(model.GetVersionString(), "1.46.2.0");
    EXPECT_EQ(choose(0x012E0100, 0x012E0100), "download");
    EXPECT_EQ(choose(0x012E0100, 0x012E01C8), "package");
    EXPECT_EQ(model.GetVersionString(), "1.46.1.200");
}

// A whole download would win here with version 2 against 1, so "package" shows that the damage was
// noticed.
TEST_F(ArchiveTest, ADamagedDownloadGivesWayAndGoes) {
    const std::string whole = archive(2, {{"from", "download"}, {"more", "data"}});
    ASSERT_TRUE(ConfigLoadModel::IsValid(whole));
    // In order: more entries than there is data, a count and a name length of -1, which are read
    // as huge unsigned numbers, a name one byte above the longest, and an archive that its head
    // and lengths push over 2 MiB.
    std::vector<std::string> damaged{
        number(0) + number(2) + number(INT32_MAX),
        number(0) + number(2) + number(-1),
        number(0) + number(2) + number(1) + number(-1) + "name"s,
        archive(2, {{std::string(128, 'n'), ""}}),
        archive(2, {{"from", std::string(2 << 20, 'd')}}),
    };
    // The archive cut off after every possible length; even without its last byte the last block
    // reaches beyond the end.
    for (std::size_t length = 0; length < whole.size(); ++length) damaged.push_back(whole.substr(0, length));
    for (const std::string& bytes : damaged) {
        EXPECT_EQ(chosen(bytes, archive(1, {{"from", "package"}})), "package") << bytes.size();
        EXPECT_FALSE(files.exists(download));
    }
}

// The resources folder goes in front of the fixture's, so the damaged file is found first. It lies
// below the writable folder, therefore `Load` removes it and searches again. The download is
// empty, which counts as damaged too.
TEST_F(ArchiveTest, ADamagedInstalledOneUncoversThePackagedOne) {
    const std::string resources = ConfigLoadModel::GetDravoResourceUsePath();
    const std::string installed = resources + "config/config.dat";
    files.makeFolder(resources + "config");
    files.addSearchPathInFront(resources);
    files.write(installed, "damaged");
    EXPECT_EQ(chosen("", archive(1, {{"from", "package"}})), "package");
    EXPECT_FALSE(files.exists(installed));
}

// Of two equal names the first counts, upper and lower case differ, and an empty entry is still an
// entry.
TEST_F(ArchiveTest, EntriesAreFoundByTheirWholeName) {
    chosen(archive(1, {{"a", "first"}, {"a", "second"}, {"empty", ""}}), archive(0, {}));
    EXPECT_EQ(text("a"), "first");
    EXPECT_NE(model.GetConfigFileData("empty").data(), nullptr);
    EXPECT_EQ(model.GetConfigFileData("A").data(), nullptr);
}

// Four numbers take 16 bytes and 116 zeros lead up to 132, where the two parts of the offset
// stand; that makes a head of 140. `size` then cuts the table or fills it with zeros, so that it
// can contradict its own head.
std::string table(std::int32_t version, std::int32_t rowSize, std::int32_t rows, std::int32_t offset,
                  std::size_t size) {
    std::string bytes = number(0) + number(version) + number(rowSize) + number(rows) +
                        std::string(116, '\0') + number(offset) + number(0);
    bytes.resize(size);
    return bytes;
}

TEST(BinReader, ChecksTheHeadOfATable) {
    // The first row may lie inside the head: an offset of 100 leaves 70 bytes for 70 rows. With an
    // offset of -1 the 171 rows would match the difference of 171, so only the check of the offset
    // itself catches that case.
    const struct {
        std::string table;
        BinReader::Result result;
    } cases[] = {
        {table(7, 10, 3, 140, 170), BinReader::Fine},
        {table(7, 10, 3, 140, 171), BinReader::WrongLength},
        {table(6, 10, 3, 140, 170), BinReader::WrongVersion},
        {table(7, 10, 3, 140, 139), BinReader::WrongVersion},
        {table(7, 0x10000, 0x10000, 140, 140), BinReader::WrongLength},  // 0 in 32 bits
        {table(7, 1, 70, 100, 170), BinReader::Fine},
        {table(7, 1, 171, -1, 170), BinReader::WrongLength},
        {table(7, 1, -1, 171, 170), BinReader::WrongLength},
    };
    for (const auto& [bytes, result] : cases) {
        BinReader::Head head;
        EXPECT_EQ(BinReader::LoadFromMemory(bytesOf(bytes), head), result) << bytes.size();
    }
    BinReader::Head head;
    // No data at all is told apart from a table that is too short.
    EXPECT_EQ(BinReader::LoadFromMemory({}, head), -3);
}

// A row is 4 bytes of id, 1024 of text and 4 more. The zeros that fill it up end a shorter text;
// one of 1024 bytes has no zero and must be read to the full width.
std::string languageRow(int id, const std::string& text) {
    std::string row = number(id) + text;
    row.resize(1032);
    return row;
}

TEST(CfgLoader, KeepsTheFirstRowOfAnIdAndKnowsHowWideRowsAre) {
    const std::string rows =
        languageRow(5, "five") + languageRow(5, "again") + languageRow(1, std::string(1024, 'x'));
    LanguageCfgLoader texts;
    EXPECT_EQ(texts.ReadDataFromBinBuffer(bytesOf(table(7, 1032, 3, 140, 140) + rows)), BinReader::Fine);
    EXPECT_EQ(texts.find(5)->text, "five");
    EXPECT_EQ(texts.find(1)->text.size(), 1024u);

    // Each row is 4 bytes wider than what is read of it. The second is found only when the step is
    // the width in the head, 1036, and not the 1032 that were read.
    const std::string wider =
        table(7, 1036, 2, 140, 140) + languageRow(1, "one") + "more" + languageRow(2, "two") + "more";
    EXPECT_EQ(texts.ReadDataFromBinBuffer(bytesOf(wider)), BinReader::Fine);
    EXPECT_EQ(texts.find(2)->text, "two");
    // Both tables pass the check of the head, as 0 and 2000 bytes of rows agree with it. The first
    // row then ends too early: with 1000 bytes, 996 are left for a text of 1024.
    for (const int width : {0, 1000}) {
        const std::string narrower = table(7, width, 2, 140, 140) + rows.substr(0, std::size_t(width) * 2);
        EXPECT_EQ(texts.ReadDataFromBinBuffer(bytesOf(narrower)), BinReader::CutOff);
        EXPECT_TRUE(texts.rows().empty());
    }
    // The rows of the table before are gone even when the new one can't be read; keeping them is
    // up to `ConfigTable`.
    EXPECT_EQ(texts.ReadDataFromBinBuffer({}), BinReader::NoTable);
    EXPECT_TRUE(texts.rows().empty());
}

// An item is offered in several sizes.
struct Offer {
    static constexpr const char* kFile = "Offers.bytes";
    std::int32_t item = 0, id = 0;
    std::int16_t count = 0;
    // With the item's number as the key, the second offer for the same item would be dropped as a
    // duplicate.
    std::int32_t key() const { return id; }
    void read(ReadBuffer& in) { in.value(item).value(id).value(count); }
};
std::string offer(int item, int id, std::int16_t count) {
    return number(item) + number(id) + std::string(reinterpret_cast<const char*>(&count), sizeof(count));
}

TEST_F(ArchiveTest, ATableIsKeptUntilAGoodNewOneComes) {
    // 4 + 4 + 2 bytes, since the file has no padding; `sizeof(Offer)` would be larger.
    constexpr int kRow = 10, kHat = 7;
    const auto install = [&](int version, const std::string& offers) {
        files.write(packaged, archive(version, {{Offer::kFile, offers}}));
        ConfigLoadModel::GetInstance().Init();
    };
    const auto offers = []() -> auto& {
        return configTable<CfgLoader<Offer>>();
    };
    install(1, table(7, kRow, 2, 140, 140) + offer(kHat, 1, 30) + offer(kHat, 2, 365));
    ASSERT_EQ(offers().rows().size(), 2u) << "each is found by its own number, not by the item's";
    EXPECT_EQ(offers().find(2)->count, 365);
    // The same address both times: the edition hasn't changed, so the table wasn't replaced.
    EXPECT_EQ(offers().find(2), offers().find(2)) << "not read again";

    // The archive is whole and only the table in it is damaged. The edition goes up, yet the old
    // rows stay.
    install(2, "damaged");
    EXPECT_EQ(offers().rows().size(), 2u);
    // A good table replaces the old one entirely, so offer 1 is gone.
    install(3, table(7, kRow, 1, 140, 140) + offer(kHat, 2, 400));
    EXPECT_EQ(offers().rows().size(), 1u);
    EXPECT_EQ(offers().find(2)->count, 400);
}

// `Init` comes first, because an earlier test may have left its own archive in the shared model.
TEST(Config, TheArchiveOfThisBuildCanBeRead) {
    ConfigLoadModel::GetInstance().Init();
    EXPECT_EQ(ConfigLoadModel::GetInstance().GetVersionString(), "1.46.2.0");
    EXPECT_TRUE(Utils::GetStringFromCfgFileByKey(13).ends_with("！"));
    // Empty both for a missing row and for a row without text, so this doesn't tell which of them
    // it is.
    EXPECT_EQ(Utils::GetStringFromCfgFileByKey(15), "");
}

}  // namespace
}  // namespace game

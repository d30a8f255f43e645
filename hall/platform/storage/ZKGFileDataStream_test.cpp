#include "hall/platform/storage/ZKGFileDataStream.h"

#include <gtest/gtest.h>
#include <unistd.h>

#include <filesystem>
#include <fstream>
#include <sstream>

#include "hall/platform/storage/ZKGMemoryDataStream.h"

namespace ZKGPlatform {
namespace {

class FileDataStream : public testing::Test {
protected:
    ~FileDataStream() override { std::filesystem::remove(path); }
    void put(const std::string& bytes) { std::ofstream(path, std::ios::binary) << bytes; }
    std::string content() {
        std::ostringstream bytes;
        bytes << std::ifstream(path, std::ios::binary).rdbuf();
        return bytes.str();
    }

    const std::string path = testing::TempDir() + "stream" + std::to_string(getpid());
    ZKGFileDataStream file;
};

TEST_F(FileDataStream, valuesHaveTheirBytesAndComeBack) {
    ASSERT_TRUE(file.Open(path, OpenRead | OpenWrite | OpenTruncate));
    file << std::int64_t{77} << std::string("abc") << "xy" << true << std::int32_t{-2} << std::string("end");
    ASSERT_TRUE(file.Close());
    using namespace std::literals;
    EXPECT_EQ(content(),
              "\x4d\0\0\0\0\0\0\0abc\0xy\x01\xfe\xff\xff\xff"
              "end\0"s);

    std::int64_t uin = 0;
    std::string openid, last;
    char x = 0, y = 0;
    bool flag = false;
    std::int32_t type = 0;
    ASSERT_TRUE(file.Open(path, OpenRead));
    EXPECT_TRUE(file >> uin >> openid >> x >> y >> flag >> type >> last);
    EXPECT_EQ(std::tie(uin, openid, x, y, flag, type, last),
              std::make_tuple(77, "abc", 'x', 'y', true, -2, "end"));
}

TEST_F(FileDataStream, readingLoopsEndOnEmptyAndCutFiles) {
    const struct {
        std::string bytes;
        std::vector<std::string> texts;
    } cases[] = {
        {"", {}}, {std::string("a\0\0bc\0", 6), {"a", "", "bc"}}, {std::string("a\0bc", 4), {"a", "bc"}}};
    for (const auto& [bytes, texts] : cases) {
        put(bytes);
        ASSERT_TRUE(file.Open(path, OpenRead));
        std::vector<std::string> seen;
        for (std::string text; file >> text;) seen.push_back(text);
        EXPECT_EQ(seen, texts);
        EXPECT_TRUE(file.Eof());
    }
    put("abc");
    ASSERT_TRUE(file.Open(path, OpenRead));
    std::int32_t number = 5;
    EXPECT_FALSE(file >> number);
    EXPECT_EQ(number, 5);
}

TEST_F(FileDataStream, sizeAndEndStandStill) {
    put("abc");
    ASSERT_TRUE(file.Open(path, OpenRead | OpenWrite | OpenAppend));
    EXPECT_EQ(file.Tell(), 3u);
    EXPECT_EQ(file.Size(), 3u);
    file << "defg";
    EXPECT_EQ(file.Tell(), 7u);
    EXPECT_EQ(file.Size(), 3u);
    ASSERT_TRUE(file.Open(path, OpenRead));  // without a Close in between
    EXPECT_EQ(file.Size(), 7u);
    file.Seek(5);
    EXPECT_FALSE(file.Eof());
    file.Seek(6);
    EXPECT_TRUE(file.Eof());
}

TEST_F(FileDataStream, noticesWhatWasNotWritten) {
    ASSERT_TRUE(file.Open("/dev/full", OpenWrite));
    file << std::string("lost");
    EXPECT_FALSE(file.Close());
    EXPECT_FALSE(file.Open(path, OpenRead | OpenAppend));
    EXPECT_FALSE(file.Open(path, OpenRead));
    file << 1;
    EXPECT_FALSE(file);
}

TEST(MemoryDataStream, usesEveryByteAndNoneBeyond) {
    std::uint8_t bytes[10] = {};
    ZKGMemoryDataStream stream(bytes);
    stream << std::int32_t{7} << std::string("abcde");
    EXPECT_TRUE(stream);
    EXPECT_EQ(stream.Tell(), 10u);
    EXPECT_EQ(bytes[8], 'e');

    ZKGMemoryDataStream copy(1);
    copy = stream;
    stream.Seek(0);
    stream << std::int32_t{8};
    copy.Seek(0);
    std::int32_t number = 0;
    std::unique_ptr<char[]> text;
    copy >> number >> text;
    EXPECT_EQ(number, 7);
    EXPECT_STREQ(text.get(), "abcde");

    for (const std::uint64_t end : {10, 1000}) {
        copy.Seek(end);
        EXPECT_EQ(copy.Write(bytes), 0u);
        EXPECT_EQ(copy.Read(bytes), 0u);
    }
    EXPECT_FALSE(copy);
}

}  // namespace
}  // namespace ZKGPlatform

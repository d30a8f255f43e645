#include "host/patch/FilePatch.h"

#include <bzlib.h>
#include <gtest/gtest.h>

#include <fstream>

#include "host/DeviceLog.h"

namespace host {
namespace {

namespace fs = std::filesystem;

struct FilePatchTest : testing::Test {
    FilePatchTest() {
        fs::create_directories(folder);
        printTo([](auto...) {});
    }
    ~FilePatchTest() override {
        printTo(nullptr);
        fs::remove_all(folder);
    }

    static std::string read(const fs::path& path) {
        std::ifstream file(path, std::ios::binary);
        return {std::istreambuf_iterator<char>(file), {}};
    }
    static void write(const fs::path& path, std::string_view bytes) {
        std::ofstream(path, std::ios::binary) << bytes;
    }
    bool patch(std::string_view bytes) const {
        write(folder / "patch", bytes);
        return patchFile(old, made, folder / "patch");
    }
    bool leavesNothing() const {
        return !fs::exists(made) && std::distance(fs::directory_iterator(folder), {}) == 1;
    }

    static std::string number(std::int64_t value) {
        std::string bytes;
        std::uint64_t rest =
            value < 0 ? -std::uint64_t(value) | std::uint64_t(1) << 63 : std::uint64_t(value);
        for (int i = 0; i < 8; ++i, rest >>= 8) bytes += char(rest);
        return bytes;
    }
    static std::string packed(std::string bytes) {
        std::string out(bytes.size() + 1000, '\0');
        auto size = unsigned(out.size());
        BZ2_bzBuffToBuffCompress(out.data(), &size, bytes.data(), unsigned(bytes.size()), 1, 0, 0);
        return out.substr(0, size);
    }
    static std::string patchOf(const std::vector<std::int64_t>& steps, const std::string& sums,
                               const std::string& fresh, std::int64_t size) {
        std::string numbers;
        for (const std::int64_t step : steps) numbers += number(step);
        const std::string blocks[] = {packed(numbers), packed(sums), packed(fresh)};
        return "BSDIFF40" + number(std::int64_t(blocks[0].size())) + number(std::int64_t(blocks[1].size())) +
               number(size) + blocks[0] + blocks[1] + blocks[2];
    }

    const fs::path sample = fs::path(__FILE__).parent_path() / "test";
    const fs::path folder = testing::TempDir() + "patch" + std::to_string(::getpid());
    const fs::path old = sample / "old.txt", made = folder / "made";
};

TEST_F(FilePatchTest, RebuildsTheNewFile) {
    ASSERT_TRUE(patch(read(sample / "new.patch")));
    EXPECT_EQ(read(made), read(sample / "new.txt"));

    ASSERT_TRUE(patch(patchOf({}, "", "", 0)));
    EXPECT_TRUE(fs::exists(made));
    EXPECT_EQ(read(made), "");

    // From 2 bytes before the old file's end, which has no more to add.
    const std::string all = read(old);
    ASSERT_TRUE(
        patch(patchOf({0, 1, std::int64_t(all.size()) - 2, 4, 0, 0}, std::string(2, '\0') + "yz", "x", 5)));
    EXPECT_EQ(read(made), "x" + all.substr(all.size() - 2) + "yz");
}

TEST_F(FilePatchTest, ADamagedPatchMakesNoFile) {
    const std::string whole = read(sample / "new.patch");
    for (std::size_t length = 0; length < whole.size(); ++length) {
        EXPECT_FALSE(patch(whole.substr(0, length))) << length;
        EXPECT_TRUE(leavesNothing()) << length;
    }
}

TEST_F(FilePatchTest, AForgedPatchMakesNoFile) {
    constexpr std::int64_t k32 = std::int64_t(1) << 32;
    for (const std::int64_t forged : {std::int64_t(-1), -k32, -k32 + 16, k32, std::int64_t(9), INT64_MAX}) {
        SCOPED_TRACE(forged);
        EXPECT_FALSE(patch(patchOf({forged, 0, 0}, "12345678", "", 8)));
        EXPECT_FALSE(patch(patchOf({0, forged, 0}, "", "12345678", 8)));
        EXPECT_FALSE(
            patch(patchOf({4, 0, forged == 9 ? INT64_MAX : forged, 4, forged, 0}, "12345678", "", 8)));
        EXPECT_FALSE(patch(patchOf({0, 0, -1, 0, 0, -INT64_MAX, 8, 0, 0}, "12345678", "", 8)));
        for (const int field : {8, 16, 24}) {
            std::string patched = patchOf({8, 0, 0}, "12345678", "", 8);
            EXPECT_FALSE(patch(patched.replace(std::size_t(field), 8, number(forged)))) << field;
        }
        EXPECT_TRUE(leavesNothing());
    }
}

}  // namespace
}  // namespace host

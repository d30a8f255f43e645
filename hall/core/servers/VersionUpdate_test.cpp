/*
 * Checks how versions compare and what ParseVersionInfo() makes of whole, partial and broken
 * files. The fixture plays the phone: it names the test folder as save folder and 1.2.0 as the
 * game's version, on which the expected results rest. read() writes a file and parses it, and
 * file() wraps version elements in a complete document.
 */
#include "hall/core/servers/VersionUpdate.h"

#include "base/WholeFile.h"
#include "hall/platform/files/TestFile.h"
#include "host/FunctionTable.h"

namespace SorvGame {
namespace {

TEST(VersionUpdate, VersionsCompareByTheirNumbers) {
    // The result is the difference of the first parts that differ, so a case can expect 2: 2b
    // counts as 2 and b2, which begins with no digit, as 0. 1.10 is above 1.9 because 10 - 9 = 1.
    const struct {
        const char *a, *b;
        int expected;
    } cases[] = {
        {"1.46.2.0", "1.46.2.0", 0},
        {"1.46.3.0", "1.46.2.0", 1},
        {"1.45.9.9", "1.46.0.0", -1},
        {"1.10", "1.9", 1},
        {"1.2", "1.2.0", -1},
        {"1.2.0", "1.2", 1},
        {"1.3", "1.2.5", 1},
        {"2b", "b2", 2},
        {"", "", 0},
    };
    for (const auto& [a, b, expected] : cases)
        EXPECT_EQ(CVersionUpdate::CompareVer(a, b), expected) << a << " " << b;
}

struct VersionUpdateTest : testing::Test {
    VersionUpdateTest() {
        auto phone = std::make_shared<host::FunctionTable>();
        constexpr std::string_view kHelper = "com/zankgame/SorvSDK/SorvHelper";
        phone->add(kHelper, "GetSaveFilePath",
                   [folder = std::filesystem::path(TestFile("x")).parent_path().string()] { return folder; });
        phone->add(kHelper, "GetGameVersion", [] { return std::string("1.2.0"); });
        host::use(phone);
    }
    ~VersionUpdateTest() override { host::use(nullptr); }

    static std::optional<CUpdateInfo> read(const std::string& text) {
        base::replaceFile(TestFile("VersionUpgrade.xml"), text);
        return CVersionUpdate::ParseVersionInfo("VersionUpgrade.xml");
    }
    // Both descriptions are there with different words, so the text shows which one was chosen.
    static std::string file(const std::string& versions) {
        return "<Upgrade><Android>" + versions +
               "<CanUpdateDesc Value=\"may\"/><MustUpdateDesc Value=\"must\"/>"
               "<UpdateURL>https://a.test/</UpdateURL></Android></Upgrade>";
    }
};

TEST_F(VersionUpdateTest, TellsWhoMustAndWhoMay) {
    // The group names the game's own 1.2.0 second, so the search has to go past the first entry.
    // In the last case the group stands behind Version, which is then no longer found, and the
    // group alone decides.
    const std::string group = "<VersionGroup><ver v=\"1.1\"/><ver v=\"1.2.0\"/></VersionGroup>";
    const std::string current = "<Version MiniVersion=\"1.0.0\" CurrVersion=\"1.2.0\"/>";
    const struct {
        std::string versions;
        EUpdateType type;
    } cases[] = {
        {"<Version MiniVersion=\"1.3.0\" CurrVersion=\"1.0\"/>", UPDATE_REQUIRED},
        {"<Version MiniVersion=\"1.0.0\" CurrVersion=\"1.2.1\"/>", UPDATE_OFFERED},
        {current, UPDATE_NONE},
        {group + current, UPDATE_REQUIRED},
        {"<Version MiniVersion=\"1.0.0\" CurrVersion=\"1.2.1\"/>" + group, UPDATE_REQUIRED},
    };
    for (const auto& [versions, type] : cases) {
        const auto info = read(file(versions));
        EXPECT_EQ(info ? info->updateType : UPDATE_NONE, type) << versions;
        if (!info) continue;
        EXPECT_EQ(info->description, type == UPDATE_REQUIRED ? "must" : "may") << versions;
        EXPECT_EQ(info->updateUrl, "https://a.test/") << versions;
    }
}

TEST_F(VersionUpdateTest, ReadsWhatIsThere) {
    std::string words;
    // Each of these characters takes 3 bytes in UTF-8, 300 in all. The limit of 259 bytes falls
    // inside the 87th, so 86 whole ones remain: 86 * 3 = 258 bytes.
    for (int i = 0; i < 100; ++i) words += "新";
    const std::string version = "<Version MiniVersion=\"2\" CurrVersion=\"3\"/>";
    const auto info = read("<Upgrade><Android>" + version + "<MustUpdateDesc Value=\"" + words +
                           "\"/><Patch1.2.0>https://patch.test/</Patch1.2.0></Android></Upgrade>");
    ASSERT_TRUE(info);
    EXPECT_EQ(info->description, words.substr(0, 258)) << "no half character";
    EXPECT_EQ(info->updateUrl, "https://patch.test/");
    EXPECT_EQ(info->miniVersion + info->currVersion, "23");

    // In order: nothing, no XML, no Android element, no description, a text that breaks off inside
    // CanUpdateDesc, and a wrong root.
    for (const std::string& text : {std::string(), std::string("no xml"), std::string("<Upgrade/>"),
                                    "<Upgrade><Android>" + version + "</Android></Upgrade>",
                                    file(version).substr(0, 80), "<Other>" + file(version) + "</Other>"})
        EXPECT_FALSE(read(text)) << text;
    EXPECT_FALSE(CVersionUpdate::ParseVersionInfo("missing.xml"));
}

}  // namespace
}  // namespace SorvGame

#include "hall/core/settings/LocalSetting.h"

#include <filesystem>

#include "hall/platform/files/TestFile.h"
#include "hall/platform/files/WholeFile.h"
#include "host/FunctionTable.h"
#include "host/Host.h"

namespace SorvGame {
namespace {

TEST(LocalSetting, writesOnlyIntoASettingsFileThatIsThere) {
    const std::string file = TestFile("TamboHallSettings.xml");
    auto phone = std::make_shared<host::FunctionTable>();
    phone->add("com/zankgame/SorvSDK/SorvHelper", "GetSaveFilePath",
               [folder = std::filesystem::path(file).parent_path().string()] { return folder; });
    host::use(phone);

    EXPECT_FALSE(CLocalSetting::SetInt("MainSvr", "port", 0));
    EXPECT_FALSE(std::filesystem::exists(file));

    ReplaceFile(file, "<Settings><Other a=\"1\"/></Settings>");
    EXPECT_TRUE(CLocalSetting::SetInt("MainSvr", "port", 0));
    EXPECT_TRUE(CLocalSetting::SetInt("Other", "b", -2));
    std::string text = ReadFile(file).value_or("");
    std::erase_if(text, [](char c) { return c == '\n'; });
    EXPECT_THAT(text,
                testing::MatchesRegex(
                    "<Settings> *<Other a=\"1\" b=\"-2\" /> *<MainSvr port=\"0\">0</MainSvr></Settings>"));
    host::use(nullptr);
}

}  // namespace
}  // namespace SorvGame

/*
 * Follows one settings file from missing to filled: while it is missing, numbers are not kept and
 * no file appears; once it is there, new sections and attributes can be added and read back.
 */
#include "hall/core/settings/LocalSetting.h"

#include <filesystem>

#include "base/WholeFile.h"
#include "hall/platform/files/TestFile.h"
#include "host/FunctionTable.h"
#include "host/Host.h"

namespace SorvGame {
namespace {

TEST(LocalSetting, OnlyAFileThatIsThereKeepsNumbers) {
    const std::string file = TestFile("TamboHallSettings.xml");
    auto phone = std::make_shared<host::FunctionTable>();
    phone->add("com/zankgame/SorvSDK/SorvHelper", "GetSaveFilePath",
               [folder = std::filesystem::path(file).parent_path().string()] { return folder; });
    host::use(phone);

    EXPECT_FALSE(CLocalSetting::SetInt("MainSvr", "port", 0));
    EXPECT_FALSE(std::filesystem::exists(file));
    EXPECT_EQ(CLocalSetting::GetInt("MainSvr", "port", 1234), 1234);

    base::replaceFile(file, "<Settings><Other a=\"x\"/></Settings>");
    // The attribute is there, but its x is no number and reads as 0 instead of 1234.
    EXPECT_EQ(CLocalSetting::GetInt("Other", "a", 1234), 0);
    EXPECT_EQ(CLocalSetting::GetInt("Other", "b", 1234), 1234);
    EXPECT_TRUE(CLocalSetting::SetInt("MainSvr", "port", 8000));
    EXPECT_TRUE(CLocalSetting::SetInt("Other", "b", -2));
    // The section is found although its name is written in another case.
    EXPECT_EQ(CLocalSetting::GetInt("mainsvr", "port", 1234), 8000);
    EXPECT_EQ(CLocalSetting::GetInt("Other", "b", 1234), -2);
    host::use(nullptr);
}

}  // namespace
}  // namespace SorvGame

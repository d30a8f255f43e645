#include "hall/platform/device/SystemAPI.h"

#include <gtest/gtest.h>
#include <sys/stat.h>
#include <unistd.h>

#include <filesystem>

#include "hall/platform/device/DeviceInfo.h"
#include "hall/platform/device/Version.h"
#include "host/FunctionTable.h"

extern "C" {
void GetMd5ByteArrayJni(char* buffer, unsigned long size, unsigned long& length);
void GetDeviceNameJni(char* buffer, unsigned long size);
void GetDeviceLangJni(char* buffer, unsigned long size);
}

namespace SorvGame {
namespace {

constexpr std::string_view helper = "com/zankgame/SorvSDK/SorvHelper";

struct System : testing::Test {
    void SetUp() override { host::use(java); }
    void TearDown() override { host::use(nullptr); }
    void answer(std::string_view method, std::string text) {
        java->add(helper, method, [text] { return text; });
    }
    std::shared_ptr<host::FunctionTable> java = std::make_shared<host::FunctionTable>();
    ISystemAPI& system = *GetSystemFactoryInstance()->GetSystemAPI();
};

TEST(Version, ComparesAsANumber) {
    const std::pair<const char*, std::uint32_t> cases[] = {
        {"1.46.2.0", 0x012E0002}, {"8.1", 0x08010000},       {"10", 0x0A000000},          {"", 0},
        {"300.1.1", 0x2C010001},  {"2beta.x.5", 0x02000005}, {"1.300.70000", 0x012C1170},
    };
    for (const auto& [text, number] : cases) EXPECT_EQ(versionToUint(text), number) << text;
}

TEST_F(System, HasDefaultsWithoutTheJavaSide) {
    EXPECT_EQ(system.GetSaveFilePath(), "/data/data/com.varnok.kwpt.PembaZIVO/files");
    EXPECT_EQ(system.GetDeviceIMEI(), "00000000000001");
    EXPECT_EQ(system.Relative2AbsolutePath("a.xml"), "");
    EXPECT_EQ(system.GetGameVersion(), 0u);
    EXPECT_FALSE(system.PlayVibrate());
    EXPECT_GT(system.GetCurrentTime(), 0u);
}

TEST_F(System, AsksForTheGameVersionTwice) {
    int asked = 0;
    java->add(helper, "GetGameVersion", [&] { return std::string(++asked == 1 ? "" : "1.46.2.0"); });
    EXPECT_EQ(system.GetGameVersion(), 0x012E0002u);
}

TEST_F(System, NumbersTheNetworkByItsOperator) {
    EXPECT_EQ(system.GetNetWorkType(), 6);
    const std::pair<const char*, int> cases[] = {
        {"中国电信", 4}, {"中国移动", 3}, {"中国联通", 2}, {"中国", 6}, {"", 6}};
    for (const auto& [name, number] : cases) {
        answer("GetSimOperatorName", name);
        EXPECT_EQ(system.GetNetWorkType(), number) << name;
    }
    java->add(helper, "IsWifiActive", [] { return true; });
    EXPECT_EQ(system.GetNetWorkType(), 1);
}

TEST_F(System, HostsGetNoMoreThanTheirBuffersHold) {
    java->add(helper, "GetMd5Pwd", [] { return host::Bytes(20, 7); });
    answer("GetDeviceName", "phone");
    char buffer[] = "................";
    unsigned long length = 99;
    GetMd5ByteArrayJni(buffer, 4, length);
    EXPECT_EQ(length, 4u);
    EXPECT_STREQ(buffer, "\7\7\7\7............");
    GetDeviceNameJni(buffer, 0);
    EXPECT_EQ(buffer[0], '\7');
    GetDeviceNameJni(buffer, 6);
    EXPECT_STREQ(buffer, "phone");
    GetDeviceLangJni(buffer, 6);  // unknown
    EXPECT_STREQ(buffer, "phone");
    GetMd5ByteArrayJni(nullptr, 4, length);
    EXPECT_EQ(length, 0u);
}

TEST_F(System, VibratesOnlyWhereTheDeviceCan) {
    bool able = false;
    int played = 0;
    java->add(helper, "IsSupportVibrate", [&] { return able; });
    java->add(helper, "PlayVibrate", [&] { ++played; });
    EXPECT_FALSE(system.PlayVibrate());
    able = true;
    EXPECT_TRUE(system.PlayVibrate());
    EXPECT_EQ(played, 1);
}

TEST_F(System, MakesFoldersForTheUserAlone) {
    const std::string top =
        std::filesystem::temp_directory_path() / ("zozuv_system_" + std::to_string(getpid()));
    const std::string folder = top + "/" + std::string(200, 'a') + "/" + std::string(200, 'b');
    EXPECT_TRUE(system.EnsurePathExist(folder + "/file.txt"));
    struct stat status {};
    ASSERT_EQ(stat(folder.c_str(), &status), 0);
    EXPECT_EQ(status.st_mode & 0777, 0700u);
    EXPECT_FALSE(system.IsFileExist(folder + "/file.txt"));
    EXPECT_TRUE(system.EnsurePathExist("file.txt"));
    EXPECT_FALSE(system.EnsurePathExist("/dev/null/folder/file.txt"));
    std::filesystem::remove_all(top);
}

TEST_F(System, NamesTheDeviceInMessages) {
    answer("GetDeviceName", std::string(80, 'x'));
    answer("GetGameVersion", "9.9");
    CDeviceInfo& info = *CDeviceInfo::GetInstance();
    EXPECT_EQ(info.GetDeviceVersion(), std::string(63, 'x'));
    EXPECT_EQ(info.GetSoftwareVersion(), "");
    info.SetGameVersionString("1.46.2.0");
    EXPECT_EQ(info.GetSoftwareVersion(), "1.46.2.0");
    info.SetGameVersionString("");
}

}  // namespace
}  // namespace SorvGame

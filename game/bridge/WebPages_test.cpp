// Which addresses reach the player's browser.
#include "game/bridge/WebPages.h"

#include <gmock/gmock.h>

#include "engine/assets/Files.h"
#include "engine/media/Device.h"
#include "engine/scene/StageTest.h"
#include "game/bridge/account/LoginInfoManager.h"
#include "host/FunctionTable.h"
#include "sdk/IOrvoCommonService.h"

namespace game {
namespace {

struct WebPagesTest : engine::StageTest {};

TEST_F(WebPagesTest, OnlyWebPagesAreOpened) {
    NPlsdkAdapter::Install();
    auto& device = engine::recordDevice();
    auto& files = engine::files();
    // In front, so that the list written below is found before any other config/pages.plist.
    files.addSearchPathInFront(files.writable());
    files.makeFolder(files.writable() + "config");
    const std::string list = files.writable() + "config/pages.plist";
    files.write(list,
                "<plist><dict><key>rules</key><string>https://rules.example/flip</string>"
                "<key>file</key><string>file:///etc/passwd</string></dict></plist>");
    // The second address isn't one of the web and the third name isn't in the list, so one of
    // three arrives.
    for (const char* page : {"rules", "file", "nowhere"}) openPage(page);
    // Left in place, the list could answer for the real pages wherever this folder is searched.
    files.remove(list);
    EXPECT_THAT(device.addresses, testing::ElementsAre("https://rules.example/flip"));
}

TEST_F(WebPagesTest, TheGatewaysNumbersStandForAgreements) {
    NPlsdkAdapter::Install();
    auto& device = engine::recordDevice();
    // 0 and 4 lie just outside the agreements and must open nothing.
    for (int page = 0; page <= 4; ++page) showWebProtocol(page);
    EXPECT_THAT(device.addresses,
                testing::ElementsAre(pageAddress("userAgreement"), pageAddress("privacyProtection"),
                                     pageAddress("serviceAgreement")));
}

TEST_F(WebPagesTest, TheGroupKnowsTheGameByItsOwnNumber) {
    NPlsdkAdapter::Install();
    auto& device = engine::recordDevice();
    LoginInfoManager::GetInstance().setLoginType(LoginType::Zank);
    openLurviGroup();
    // The login type is shared, so it is reset before the ASSERT, which leaves the test at once
    // when it fails.
    LoginInfoManager::GetInstance().resetInfo(LogoutType::Both);
    ASSERT_EQ(device.addresses.size(), 1u);
    // The closing "&" keeps a longer number with the same beginning from passing.
    EXPECT_THAT(device.addresses[0],
                testing::HasSubstr("appid=" + LoginInfoManager::appidOf(LoginType::Lurvi) + "&"));
}

TEST_F(WebPagesTest, TheAppShowsTheHall) {
    std::vector<std::string> shown;
    const auto java = std::make_shared<host::FunctionTable>();
    java->add("com/varnok/kwpt/PembaZIVO/GameJNI", "showUrl",
              [&](const std::string& address) { shown.push_back(address); });
    showWebView("nobody hears it");
    host::use(java);
    // The session's "&" must arrive as %26, or it would start another parameter.
    showWebView("a&b");
    // The function writes to a local of this test, so the table is taken out before that is gone.
    host::use(nullptr);
    ASSERT_EQ(shown.size(), 1u);
    EXPECT_THAT(shown[0], testing::EndsWith("?sid=a%26b"));
}

}  // namespace
}  // namespace game

// Which addresses reach the player's browser.
#include "game/bridge/WebPages.h"

#include <gmock/gmock.h>

#include "engine/assets/Files.h"
#include "engine/media/Device.h"
#include "engine/scene/StageTest.h"
#include "sdk/IOrvoCommonService.h"

namespace game {
namespace {

struct WebPagesTest : engine::StageTest {};

TEST_F(WebPagesTest, OnlyWebPagesAreOpened) {
    NPlsdkAdapter::Install();
    auto& device = engine::recordDevice();
    auto& files = engine::files();
    files.addSearchPathInFront(files.writable());
    files.makeFolder(files.writable() + "config");
    const std::string list = files.writable() + "config/pages.plist";
    files.write(list,
                "<plist><dict><key>rules</key><string>https://rules.example/flip</string>"
                "<key>file</key><string>file:///etc/passwd</string></dict></plist>");
    for (const char* page : {"rules", "file", "nowhere"}) openPage(page);
    files.remove(list);
    EXPECT_THAT(device.addresses, testing::ElementsAre("https://rules.example/flip"));
}

}  // namespace
}  // namespace game

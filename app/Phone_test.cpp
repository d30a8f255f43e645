/*
 * Checks the joint between phone and client from both ends. Some tests play the Java side
 * themselves, by delivering calls or by installing a table of functions; others let startDesktop
 * answer and look at what the player would see. The fixture opens a window on SDL's dummy drivers
 * and connects it to a client. Its destructor takes back the backend, the log printer, the warning
 * handler and the keyboard's height, which are global and would reach into the next test.
 */
#include "app/Phone.h"

#include <gmock/gmock.h>

#include "engine/assets/Files.h"
#include "engine/assets/Log.h"
#include "engine/media/Device.h"
#include "engine/media/Keyboard.h"
#include "engine/scene/StageTest.h"
#include "engine/ui/Ui.h"
#include "game/bridge/account/AdsUtils.h"
#include "game/device/DeviceUtils.h"
#include "game/launch/AppDelegate.h"
#include "game/shell/screens/TipsLayer.h"
#include "game/shell/screens/UIManager.h"
#include "game/shell/widgets/KMHelper.h"
#include "game/text/StringParser.h"
#include "hall/log/Log.h"
#include "hall/platform/crypto/Base64.h"
#include "hall/platform/crypto/Digest.h"
#include "hall/platform/crypto/Tea.h"
#include "hall/platform/device/SystemAPI.h"
#include "hall/platform/storage/ZKGDir.h"
#include "host/DeviceLog.h"
#include "host/FunctionTable.h"

namespace app {
namespace {

using testing::StartsWith;

constexpr std::string_view kActivity = "com/varnok/kwpt/PembaZIVO/ActivityMain";

struct PhoneTest : engine::StageTest {
    PhoneTest() {
        // Both have to be set before the window opens, since SDL chooses its drivers when it
        // starts. No display or sound device is needed then.
        setenv("SDL_VIDEODRIVER", "dummy", 1);
        setenv("SDL_AUDIODRIVER", "dummy", 1);
        window = engine::Window::open("test", {1136, 640});
        connectPhone(*window, client);
    }
    ~PhoneTest() override {
        host::use(nullptr);
        host::printTo(nullptr);
        engine::onWarning(nullptr);
        engine::keyboard().cover(0);
    }

    static std::string tip() {
        // A tip is only posted when it is said, so the stage moves on by a step before the search.
        // Without a tip the result is empty.
        engine::stage().step(0.1f);
        auto* tips = km::KMHelper::findComponent<game::TipsLayer>(engine::stage().scene());
        return tips ? engine::textOf(km::KMHelper::findComponent<engine::RichText>(tips)) : "";
    }

    std::unique_ptr<engine::Window> window;
    game::AppDelegate client;
};

TEST_F(PhoneTest, TheAppTellsWhenThePlayerLeavesAndReturns) {
    // Leaving comes first, so that each round changes the state: paused after false, running again
    // after true.
    for (const bool front : {false, true}) {
        // The call comes from another thread, as it may on a phone. The join makes sure that it
        // has been delivered before the frame that has to act on it.
        std::thread([&] { host::deliver(kActivity, "notifyForeground", front); }).join();
        window->frame();
        EXPECT_EQ(engine::stage().paused(), !front);
    }
}

TEST_F(PhoneTest, TheAppTellsTheKeyboardsHeight) {
    std::thread([] { host::deliver(kActivity, "notifyKeyboardHeight", 300); }).join();
    // The height is only posted by the call, so it takes a frame until the keyboard knows it.
    window->frame();
    EXPECT_EQ(engine::keyboard().covered(), 300);
}

TEST_F(PhoneTest, Vibrates) {
    int vibrations = 0;
    const auto java = std::make_shared<host::FunctionTable>();
    java->add("com/zankgame/SorvSDK/SorvHelper", "IsSupportVibrate", [] { return true; });
    java->add("com/zankgame/SorvSDK/SorvHelper", "PlayVibrate", [&] { ++vibrations; });
    host::use(java);
    // The duration goes no further than Phone::vibrate, which ignores it; what counts is that
    // PlayVibrate is called once.
    engine::device().vibrate(0.5f);
    EXPECT_EQ(vibrations, 1);
}

TEST_F(PhoneTest, TheGamesLogHearsTheEnginesWarningsAndWhereTheyCameFrom) {
    std::string log;
    std::uint_least32_t line = 0;
    // The sink writes to local variables, so it is taken away again before they end.
    hall::setLogSink([&](const hall::LogEntry& entry) { log += entry.text, line = entry.where.line(); });
    engine::warn("a missing picture");
    // Has to stay directly below the warning: the expected line is this one less 1.
    const auto here = std::source_location::current().line();
    hall::setLogSink(nullptr);
    EXPECT_EQ(log, "a missing picture");
    EXPECT_EQ(line, here - 1);
}

TEST_F(PhoneTest, ADesktopHandsOverAllFolders) {
    const std::string folder = engine::files().writable() + "player/";
    startDesktop({1136, 640}, folder);
    using ZKGPlatform::ZKGDir;
    for (const std::string& path : {ZKGDir::GetWritablePath(), ZKGDir::GetCachePath(), ZKGDir::GetLogPath(),
                                    GetSystemFactoryInstance()->GetSystemAPI()->GetSaveFilePath()})
        EXPECT_THAT(path, StartsWith(folder));
    // startDesktop passes the engine's root on as the folder of resources, so the same path has to
    // come back.
    EXPECT_EQ(ZKGDir::GetAppPath(), engine::files().root());
}

TEST_F(PhoneTest, FilesAreWhereTheAppSays) {
    // The process number keeps runs at the same time apart, and the Chinese characters show that
    // such paths work too.
    const std::string folder = testing::TempDir() + "应用" + std::to_string(getpid()) + "/",
                      own = folder + "own/";
    engine::files().makeFolder(folder + "packaged");
    engine::files().write(folder + "packaged/word", "packaged");
    const auto java = std::make_shared<host::FunctionTable>();
    java->add("com/zankgame/SorvSDK/SorvHelper", "GetSaveFilePath", [own] { return own; });
    host::use(java);
    host::deliver("com/varnok/zgame/dir/ZKGDir", "setAppPath", folder + "packaged");
    // The table installed above counts as a phone's app, so startDesktop has to refuse and leave
    // it in place for findFiles.
    EXPECT_FALSE(startDesktop({1136, 640})) << "this is a phone";
    findFiles();
    // A bare name is found only if the root has moved to the packaged folder.
    EXPECT_EQ(engine::files().read("word"), "packaged");
    EXPECT_EQ(engine::files().writable(), own);
    std::filesystem::remove_all(folder);
}

// What stands in for the browser writes down what it was given.
TEST_F(PhoneTest, ADesktopShowsWebPagesInTheBrowser) {
    const std::string folder = engine::files().writable();
    startDesktop({1136, 640}, folder + "player/");
    // Copied into a string, because setenv may invalidate what getenv returned.
    const std::string path = std::getenv("PATH");
    // The search path now holds nothing but the test's folder, where there is no xdg-open yet. The
    // spawn fails, and the tip has to appear.
    setenv("PATH", folder.c_str(), 1);
    game::UIManager::GetInstance().EnterScene(open());
    engine::device().openAddress("https://example.org/");
    EXPECT_EQ(tip(), game::textOf("NoBrowser"));

    const std::string browser = folder + "xdg-open", asked = folder + "asked";
    // Writes a bar after each argument, so an address that was split in two would show a bar in
    // its middle.
    engine::files().write(browser, "#!/bin/sh\nprintf '%s|' \"$@\" >>'" + asked + "'\n");
    std::filesystem::permissions(browser, std::filesystem::perms::owner_all);
    // Full of characters that a shell would act on; they have to arrive unchanged and as one
    // argument.
    const std::string page = "https://example.org/?a=1&b=$(touch x);'\"";
    // The page comes last. Had either of the first two reached the browser, the file would hold
    // more than the page.
    for (const std::string& address : {std::string("file:///etc/passwd"), std::string("--help"), page})
        engine::device().openAddress(address);
    // The script runs in a process of its own, so its file is awaited for up to 500 times 10 ms,
    // five seconds.
    for (int i = 0; i < 500 && engine::files().read(asked).empty(); ++i)
        std::this_thread::sleep_for(std::chrono::milliseconds(10));
    setenv("PATH", path.c_str(), 1);
    EXPECT_EQ(engine::files().read(asked), page + "|");
}

TEST_F(PhoneTest, ADesktopSaysThatVideosNeedAPhone) {
    startDesktop({1136, 640}, engine::files().writable() + "player/");
    game::UIManager::GetInstance().EnterScene(open());
    game::AdsUtils::GetInstance().PlayAds({});
    EXPECT_EQ(tip(), "在手机上才能看视频领奖。");
}

TEST_F(PhoneTest, ADesktopEncryptsTheAccount) {
    startDesktop({1136, 640}, engine::files().writable() + "player/");
    const std::string account = "{\"zankopenid\":\"desktop\"}";
    const auto text = base64_decode(game::Utils::EncryptLoginInfo(account, "label", "key"));
    const auto read = [&](const char* secrets) {
        return SorvGame::CSymmetryCrypt().SymDeCrypt(text, SorvGame::Md5HashBuffer(std::string_view(secrets)));
    };
    const auto plain = read("labelkey").value();
    EXPECT_EQ(std::string(plain.begin(), plain.end()), account);
    // One wrong letter gives another MD5 and so another key, and decryption has to report failure
    // rather than return garbage.
    EXPECT_FALSE(read("labelkex"));
}

}  // namespace
}  // namespace app

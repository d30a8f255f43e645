/*
 * Joins the client to a phone's Java side or to a desktop that answers for it. startDesktop
 * installs the desktop's functions unless a backend is there already, findFiles asks whichever
 * side answers for the folders, and connectPhone passes events on to the client and the engine.
 * Tips and the keyboard's height go through the main queue, since their calls may come from other
 * threads.
 */
#include "app/Phone.h"

#include <cstdlib>

#include "app/Browser.h"
#include "engine/assets/Files.h"
#include "engine/assets/Log.h"
#include "engine/base/Single.h"
#include "engine/loop/MainQueue.h"
#include "engine/loop/Ticker.h"
#include "engine/media/Http.h"
#include "engine/media/Keyboard.h"
#include "engine/window/SystemDevice.h"
#include "game/launch/AppDelegate.h"
#include "game/shell/screens/TipsLayer.h"
#include "game/text/StringParser.h"
#include "hall/log/Log.h"
#include "hall/platform/crypto/Base64.h"
#include "hall/platform/crypto/Digest.h"
#include "hall/platform/crypto/Tea.h"
#include "hall/platform/device/SystemAPI.h"
#include "hall/platform/storage/ZKGDir.h"
#include "host/DeviceLog.h"
#include "host/FunctionTable.h"
#include "sdk/local/LocalSdk.h"

namespace app {
namespace {

constexpr std::string_view kActivity = "com/varnok/kwpt/PembaZIVO/ActivityMain";
constexpr std::string_view kGame = "com/varnok/kwpt/PembaZIVO/GameJNI";
constexpr std::string_view kVideos = "com/varnok/kwpt/PembaZIVO/AdsJNI";

class Phone : public engine::SystemDevice {
public:
    // The app knows how long.
    void vibrate(float) override { GetSystemFactoryInstance()->GetSystemAPI()->PlayVibrate(); }
    // The app shows web pages itself, and only them.
    void openAddress(std::string_view address) override {
        // An address that is no web page never gets as far as showUrl. It goes to the base class,
        // as does a page for which the call yields nothing.
        if (!engine::isWebAddress(address) || !host::call(kGame, "showUrl", address))
            SystemDevice::openAddress(address);
    }
};

// What only the phone's app can do ends with a word here. Any thread may say it.
void say(const char* text) {
    // Only the pointer is captured, so the text has to outlive the wait in the queue, as a literal
    // does.
    engine::mainQueue().post([text] { game::TipsLayer::showTips(game::textOf(text)); });
}

// Once he is home: the word would go with the login screen.
void sayThatNothingIsKept() {
    constexpr float kSeconds = 3;
    engine::ticker().once(&engine::single<engine::Ref>(), "NothingIsKept", kSeconds,
                          [](float) { say("NothingIsKept"); });
}

void showPage(const std::string& address) {
    const auto tell = [] { say("NoBrowser"); };
    // He is told once at most: when openInBrowser returns false, it has started no thread that
    // could call tell later.
    if (!openInBrowser(address, tell)) tell();
}

// As an app does it that keeps both texts secret.
std::string encryptUserData(const std::string& text, const std::string& label, const std::string& key) {
    // The cipher's key is the MD5 of label and key run together: "label" and "key" give that of
    // "labelkey". Base64 turns the encrypted bytes into text.
    return base64_encode(SorvGame::CSymmetryCrypt().SymEnCrypt(text, SorvGame::Md5HashBuffer(label + key)));
}

}  // namespace

bool startDesktop(engine::Size screen, const std::filesystem::path& folder) {
    // Taking the backend out is how to see whether there is one. If so, it is put straight back
    // and nothing else is changed.
    if (const auto java = host::use(nullptr)) {
        host::use(java);
        return false;
    }
    const auto java = host::startDesktop({.folder = folder,
                                          .screenWidth = int(screen.width),
                                          .screenHeight = int(screen.height),
                                          .resources = engine::files().root()});
    java->add(kActivity, "encryptUserData", encryptUserData);
    java->add(kGame, "showUrl", showPage);
    java->add(kVideos, "PlayAds", [](const std::string&, const std::string&) { say("VideosNeedPhone"); });
    whenLoginIsNotKept(sayThatNothingIsKept);
    whenFriendIsWrittenTo([] { say("LettersNeedPhone"); });
    // Setting the variable is enough to keep the log, even to an empty value, as getenv then
    // returns no null.
    if (!std::getenv("ZOZUV_LOG")) host::printTo([](auto...) {});
    return true;
}

void findFiles() {
    const std::string packaged = ZKGPlatform::ZKGDir::GetAppPath();
    if (packaged.empty())
        engine::warn("the app hasn't said where its files are");
    else
        engine::files().setRoot(packaged);
    // Done in either case: without a packaged folder the root stays as it was, but the player's
    // files still get theirs.
    engine::files().setWritable(GetSystemFactoryInstance()->GetSystemAPI()->GetSaveFilePath());
}

void connectPhone(engine::Window& window, game::AppDelegate& client) {
    // The client is held by reference, so it must live for as long as the window may call this.
    window.whenAway([&client](bool away) {
        away ? client.applicationDidEnterBackground() : client.applicationWillEnterForeground();
    });
    // Front is the opposite of away: false from the app becomes tellAway(true).
    host::onCall(kActivity, "notifyForeground", [](bool front) { engine::Window::tellAway(!front); });
    host::onCall(kActivity, "notifyKeyboardHeight", [](std::int32_t pixels) {
        engine::mainQueue().post([pixels] { engine::keyboard().cover(float(pixels)); });
    });
    engine::useDevice(std::make_unique<Phone>());
    engine::onWarning([](std::string_view text, std::source_location where) {
        hall::log(hall::LogLevel::Warning, "Engine", text, where);
    });
}

}  // namespace app

/*
 * Takes the client through launch, background, foreground and end by calling the `Client`, the
 * stage, the models and the sound in a fixed order. Launch goes from the frame's size over
 * services, network and search paths to the models, and then puts the splash on the stage. Going
 * to the background pauses stage and music; coming back resumes the stage, but the music only
 * under conditions.
 */
#include "game/shell/launch/AppDelegate.h"

#include "engine/assets/Files.h"
#include "engine/scene/Stage.h"
#include "game/config/ConfigLoadModel.h"
#include "game/notices/Notices.h"
#include "game/playing/Playing.h"
#include "game/settings/MyUserDefault.h"
#include "game/shell/client/Client.h"
#include "game/shell/models/CXModelManager.h"
#include "game/shell/scenes/SplashScene.h"
#include "game/shell/screens/UIManager.h"
#include "game/sound/SoundManager.h"
#include "hall/log/Log.h"
#include "sdk/Orvo.h"

namespace game {
namespace {

void startServices() {
    NPlsdkAdapter::Install();
    NOrvo::IOrvo::GetInstance().Initialize(1000, 102400, "PLSDK");
    client().startReports();
    NOrvo::IOrvo::GetInstance().RegisterCallback(0, [](int, std::string_view text) {
        hall::log(hall::LogLevel::Info, "Zozuv", "Orvo msg, msg = " + std::string(text));
    });
}

// What was downloaded goes before what was packaged.
void findResources() {
    auto& files = engine::files();
    const std::string downloaded = ConfigLoadModel::GetDravoResourceUsePath();
    files.makeFolder(downloaded);
    files.addSearchPathInFront(downloaded);
}

}  // namespace

void AppDelegate::applicationDidFinishLaunching() {
    client().keepFrameSize(engine::stage().frame());
    UIManager::FitDesign();
    client().createPlayer();
    startServices();
    engine::stage().setInterval(1 / 30.f);
    engine::files().addSearchPath("UI");
    engine::files().addSearchPath("UI/MainUI");
    client().startNetwork();
    // Must come before the models: their `Init` starts with the configuration, and a downloaded
    // file has to win over a packaged one by then.
    findResources();
    CXModelManager::GetInstance().Init();
    SoundManager::follow();
    client().reportInterruptedGame();

    const auto splash = engine::make<SplashScene>();
    splash->init();
    engine::stage().run(splash);
    client().dropOldLogs();
}

void AppDelegate::applicationDidEnterBackground() {
    // Called while the stage still runs; the launch test records "left late" otherwise.
    client().enterBackground();
    engine::stage().pause();
    SoundManager::pauseMusic();
    engine::notices().post(NOTIFY_ONCLIENTOFFLINE);
}

void AppDelegate::applicationWillEnterForeground() {
    engine::stage().resume();
    // While a table is being played the music stays paused, whatever the setting says.
    if (MyUserDefault::sharedUserDefault().getBgmusicEnable() && !isPlayed(Play::Table))
        SoundManager::resumeMusic();
    engine::notices().post(NOTIFY_ONCLIENTONLINE);
    client().enterForeground();
}

AppDelegate::~AppDelegate() {
    // As a member it would otherwise outlive this body, and still be listening while the services
    // below are stopped.
    accountEvents_.reset();
    client().forgetSeats();
    MyUserDefault::purgeSharedUserDefault();
    client().forgetFormations();
    client().stopNetwork();
    client().stopReports();
}

}  // namespace game

/*
 * Starts the game, connects the log to the debug panel, and handles leaving, returning and
 * shutting down. Construction installs models and screens; applicationDidFinishLaunching then runs
 * a fixed list of steps, from the engine to the splash scene, whose order matters. Log lines pass
 * through the main queue before they reach the panel. The destructor cuts off account events and
 * the log before it takes down the shared objects.
 */
#include "game/launch/AppDelegate.h"

#include "base/WholeFile.h"
#include "engine/assets/Files.h"
#include "engine/loop/MainQueue.h"
#include "engine/scene/Stage.h"
#include "game/bridge/NetManager.h"
#include "game/bridge/UserReport.h"
#include "game/bridge/account/AccountLogin.h"
#include "game/bridge/account/QuickLogin.h"
#include "game/config/ConfigLoadModel.h"
#include "game/launch/Screens.h"
#include "game/launch/SplashScene.h"
#include "game/log/Log.h"
#include "game/models/Models.h"
#include "game/models/payments/Payments.h"
#include "game/models/player/HeadPictures.h"
#include "game/models/sharing/Sharing.h"
#include "game/models/web/Feedback.h"
#include "game/notices/App.h"
#include "game/playing/Playing.h"
#include "game/settings/MyUserDefault.h"
#include "game/settings/player/UserSettingInfo.h"
#include "game/shell/models/CXModelManager.h"
#include "game/shell/screens/UIManager.h"
#include "game/sound/SoundManager.h"
#include "game/update/Resources.h"
#include "hall/logger/ZKGLoggerService.h"
#include "hall/platform/storage/ZKGDir.h"
#include "sdk/Orvo.h"

namespace game {
namespace {

void startEngine() {
    const engine::Size frame = engine::stage().frame();
    MyUserDefault::sharedUserDefault().setScreenWidth(int(frame.width));
    MyUserDefault::sharedUserDefault().setScreen(frame);
    UIManager::FitDesign();
    engine::stage().setInterval(1 / 30.f);
    engine::files().addSearchPath("UI");
    engine::files().addSearchPath("UI/MainUI");
}

void startServices() {
    // Goes first, so that the callback below is registered with an initialized instance.
    AppDelegate::initOrvo();
    NOrvo::IOrvo::GetInstance().RegisterCallback(
        0, [](int, std::string_view text) { note("Orvo msg, msg = " + std::string(text)); });
    AccountLogin::Renew();
    QuickLogin::Renew();
    // A payment or a letter may have been under way when the app was last closed.
    Payments::Renew();
    Sharing::Renew();
    Feedback::Renew();
    UserReport::GetInstance().Init();
}

// The last start may have been killed while it saved something.
void removeUnfinished() {
    for (const std::string& folder : {engine::files().writable(), ZKGPlatform::ZKGDir::GetCachePath()})
        base::removeUnfinished(folder);
}

// What was downloaded goes before what was packaged.
void findResources() {
    // Leftovers are cleared before settleResources runs, and the folder to use is asked for after
    // it, when the resources are settled.
    removeUnfinished();
    settleResources();
    auto& files = engine::files();
    const std::string downloaded = ConfigLoadModel::GetDravoResourceUsePath();
    // On a first start the folder may not exist yet.
    files.makeFolder(downloaded);
    // The search paths of startEngine are already in place, so adding this one at the end would
    // let packaged files win.
    files.addSearchPathInFront(downloaded);
}

void startModels() {
    CXModelManager::GetInstance().Init();
    SoundManager::follow();
}

void showSplash() {
    const auto splash = engine::make<SplashScene>();
    // The scene is set up before the stage runs it.
    splash->init();
    engine::stage().run(splash);
}

// An empty callback switches the forwarding off. Without a logger service the call does nothing.
void setLogCallback(ZKGLoggerSystem::ZKGLoggerService::LogCallback callback) {
    if (auto* logger = ZKGLoggerSystem::GetLoggerServiceInstance())
        logger->SetLogCallback(std::move(callback));
}

}  // namespace

AppDelegate::AppDelegate() {
    installModels();
    installScreens();
    // Comes last, so that account events find the models and screens installed.
    accountEvents_.emplace();
}

void AppDelegate::applicationDidFinishLaunching() {
    const struct {
        const char* name;
        std::function<void()> take;
    } kSteps[] = {
        {"engine", startEngine},
        {"services", startServices},
        {"network", [] { NetManager::sharedNetManager().Initialize(); }},
        {"log", [this] { hearLog(); }},
        {"resources", findResources},
        {"models", startModels},
        {"pictures", [] { HeadPictures::GetInstance().DropOld(); }},
        {"reports", [] { UserReport::ProcInGameFlag(); }},
        {"splash", showSplash},
    };
    // The name is noted before the step runs, so if a start breaks off, the last launch line tells
    // which step was under way.
    for (const auto& step : kSteps) {
        note(std::string("launch: ") + step.name);
        step.take();
    }
}

// --- the log panel

// Lines come from all threads. Some are still in the queue when this is gone; they go unread, for the panel is gone, too.
void AppDelegate::hearLog() {
    if (!debugInfo_) return;
    setLogCallback([this, info = engine::Weak(debugInfo_.get())](int level, const std::string& text) {
        // The text is copied into the lambda, since the reference may not outlast the logger's
        // call. The panel belongs to this object, so while the panel lives, the captured this is
        // valid, too.
        engine::mainQueue().post(info, [this, level, text](DebugInfo&) { onLoggerCallback(level, text); });
    });
}

void AppDelegate::onLoggerCallback(int level, const std::string& text) {
    constexpr int kError = 4;
    if (!debugInfo_) return;
    debugInfo_->addLog(level, text);
    // A line of level 4 opens the panel unless it is open already; one of level 3 is added and
    // nothing more.
    if (level != kError || debugInfo_->panel()) return;
    debugInfo_->showDebugPanel();
    debugInfo_->setCloseListener([this] { closeDebugPanel(); });
}

// Looks for the panel first, so the destructor can call it whether or not one is open.
void AppDelegate::closeDebugPanel() {
    if (debugInfo_ && debugInfo_->panel()) debugInfo_->hideDebugPanel();
}

// --- what others ask for

bool AppDelegate::initOrvo() {
    // Installed ahead of Initialize, so that the adapter is in place when the instance starts.
    NPlsdkAdapter::Install();
    NOrvo::IOrvo::GetInstance().Initialize(1000, 102400, "PLSDK");
    return true;
}

void AppDelegate::NotifyCancelDownLoadAPK() {
    engine::notices().post(NOTIFY_CANCELDOWNLOADAPK);
}

void AppDelegate::NotifyRequestVipInfo() {
    engine::notices().post(NOTIFY_REQUESTVIPINFO);
}

// --- the player leaves and comes back

void AppDelegate::applicationDidEnterBackground() {
    note("applicationDidEnterBackground");
    // The network is told first on leaving and last on return, so the notices about going offline
    // and coming back are both posted while it is in its background state.
    NetManager::sharedNetManager().enterBackground();
    engine::stage().pause();
    SoundManager::pauseMusic();
    engine::notices().post(NOTIFY_ONCLIENTOFFLINE);
}

void AppDelegate::applicationWillEnterForeground() {
    note("applicationWillEnterForeground");
    engine::stage().resume();
    // Leaving pauses the music without a condition, so the return has to check: it stays silent if
    // the player has switched music off or is at a table.
    if (MyUserDefault::sharedUserDefault().getBgmusicEnable() && !isPlayed(Play::Table))
        SoundManager::resumeMusic();
    engine::notices().post(NOTIFY_ONCLIENTONLINE);
    NetManager::sharedNetManager().enterForeground();
}

AppDelegate::~AppDelegate() {
    // Members are destroyed after this body. Resetting this one here keeps account events from
    // arriving while the shared objects below are taken down.
    accountEvents_.reset();
    // The logger's callback holds this object's address and must not be called once it is gone.
    // The condition is the same one under which hearLog set it.
    if (debugInfo_) setLogCallback({});
    closeDebugPanel();
    MyUserDefault::purgeSharedUserDefault();
    UserSettingInfo::purgeSharedUserDefault();
    NetManager::Finalize();
    UserReport::GetInstance().Destroy();
}

}  // namespace game

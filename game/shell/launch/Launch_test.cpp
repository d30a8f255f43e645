// The client from launch to its end, with everything that stands on the shell played by the test.
#include <gmock/gmock.h>

#include "engine/assets/Files.h"
#include "engine/media/Sound.h"
#include "engine/scene/Picture.h"
#include "engine/scene/StageTest.h"
#include "game/config/ConfigLoadModel.h"
#include "game/notices/Notices.h"
#include "game/playing/Playing.h"
#include "game/settings/MyUserDefault.h"
#include "game/shell/client/Client.h"
#include "game/shell/launch/AppDelegate.h"
#include "game/shell/models/CXModelManager.h"
#include "game/shell/scenes/MainController.h"
#include "game/shell/screens/ScreenList.h"
#include "game/shell/screens/UIBaseLayer.h"
#include "game/shell/screens/UIManager.h"
#include "game/shell/widgets/KMHelper.h"
#include "game/sound/SoundManager.h"

namespace game {
namespace {

using namespace engine;
using testing::ElementsAre;

using Calls = std::vector<std::string>;

// Writes a word into the test's list for each call, so that one comparison checks both which calls
// came and their order. It keeps only a reference to the list, and must be replaced before the
// list goes.
struct PlayedClient : Client {
    explicit PlayedClient(Calls& calls) : calls_(calls) {}

    void keepFrameSize(Size pixels) override { tell("frame " + std::to_string(int(pixels.width))); }
    void createPlayer() override { tell("player"); }
    void startReports() override { tell("reports"); }
    void startNetwork() override { tell("network"); }
    void reportInterruptedGame() override { tell("interrupted"); }
    void dropOldLogs() override { tell("logs"); }

    void requestSwitches() override { tell("switches?"); }
    void requestWhiteList() override { tell("white list?"); }
    void useDefaultSwitches() override {
        tell("defaults");
        // The base class posts the notice that ends the splash, which is why "defaults" stands
        // before "login screen" in the lists below.
        Client::useDefaultSwitches();
    }
    void logInStoredAccount() override { tell("login"); }

    // The stage must not be paused yet at this point; if it is, the word differs and the
    // comparison in `PausesAndResumes` fails.
    void enterBackground() override { tell(stage().paused() ? "left late" : "left"); }
    void enterForeground() override { tell("back"); }

    void forgetSeats() override { tell("no seats"); }
    void forgetFormations() override { tell("no formations"); }
    void stopNetwork() override { tell("no network"); }
    void stopReports() override { tell("no reports"); }

private:
    void tell(std::string what) { calls_.push_back(std::move(what)); }
    Calls& calls_;
};

struct Model : CXModelBase {
    explicit Model(Calls& calls) : calls_(calls) {}
    void Init() override { calls_.push_back("models"); }
    Calls& calls_;
};

// Sets up the shell with a played client, a single model and two screens that only leave a word in
// `calls`. The other model places stay empty, so "models" turns up once a launch.
struct LaunchTest : StageTest {
    LaunchTest() : model(calls), heard(recordSound()) {
        UIManager::Renew();
        CXModelManager::Renew();
        CXModelManager::GetInstance().Place(
            ModelPlace::Player, [this]() -> auto& { return model; });
        useClient(std::make_unique<PlayedClient>(calls));
        addScreen(UI_TYPE_LOGIN_CHOOSE, [this](auto&) { calls.push_back("login screen"); });
        addScreen(UI_TYPE_HOME, [this](auto&) { calls.push_back("home"); });
        app = std::make_unique<AppDelegate>();
    }
    ~LaunchTest() override {
        // The app goes first, because its destructor still calls the played client. Then the
        // client, the screens and the model's place are dropped, since they refer to members of
        // this fixture. Where a test has already reset the app, this does nothing.
        app.reset();
        useClient(nullptr);
        forgetScreens();
        CXModelManager::Renew();
        useSound(nullptr);
    }

    void launch(Size frame = {1136, 640}) {
        stage().setFrame(frame);
        app->applicationDidFinishLaunching();
        frames();
    }
    // Hands over the list and leaves it empty, so the next check sees only what has come since.
    Calls told() { return std::exchange(calls, {}); }
    static std::size_t pictures() { return km::KMHelper::findAllComponents<Picture>(stage().scene()).size(); }

    // Declared before `model`, which is built with a reference to it.
    Calls calls;
    Model model;
    SilentSound& heard;
    std::unique_ptr<AppDelegate> app;
};

TEST_F(LaunchTest, GoesThroughItsStepsInOrder) {
    const std::string& own = files().writable();
    launch({1920, 1080});
    // "switches?" is missing here because the splash asks for them only after a while.
    EXPECT_THAT(told(),
                ElementsAre("frame 1920", "player", "reports", "network", "models", "interrupted", "logs"));
    EXPECT_FLOAT_EQ(stage().interval(), 1 / 30.f);

    // What was downloaded goes first.
    files().write(own + "Resources/strings.xml", "new");
    files().purgePaths();
    // The folder was put in front of the search paths at launch, so a file written there later is
    // found first as well.
    EXPECT_EQ(files().fullPath("strings.xml"), ConfigLoadModel::GetDravoResourceUsePath() + "strings.xml");
    // Removed again, so that no later test finds it.
    files().remove(own + "Resources/strings.xml");
    files().purgePaths();

    app.reset();
    EXPECT_THAT(told(), ElementsAre("no seats", "no formations", "no network", "no reports"));
}

// The steps add up from launch: the second picture comes between 0.5 and 0.7 seconds, the two
// questions between 1.1 and 1.3, and the defaults between 4.1 and 4.4. So the splash waits about
// three seconds for an answer, and then helps itself.
TEST_F(LaunchTest, TheSplashHandsOverByItself) {
    launch();
    EXPECT_EQ(pictures(), 1u);
    seconds(0.5f);
    EXPECT_EQ(pictures(), 1u);
    seconds(0.2f);
    EXPECT_EQ(pictures(), 2u);
    told();
    seconds(0.4f);
    EXPECT_TRUE(told().empty());
    seconds(0.2f);
    EXPECT_THAT(told(), ElementsAre("switches?", "white list?"));

    seconds(2.8f);
    EXPECT_TRUE(told().empty());
    // Nobody has answered, and the main scene has not taken over yet.
    EXPECT_FALSE(UIManager::GetInstance().GetMainController());
    seconds(0.3f);
    EXPECT_THAT(told(), ElementsAre("defaults", "login screen", "login"));

    MainController* controller = UIManager::GetInstance().GetMainController();
    ASSERT_TRUE(controller);
    EXPECT_TRUE(controller->m_bAutoLoginOnEntry);
    EXPECT_EQ(UIManager::GetInstance().GetCurrentScene(), stage().scene());

    // The splash is gone by now. The notice must not start a second main scene, so the controller
    // has to be the same one afterwards.
    notices().post(NOTIFY_ON_HTTP_DOWNLOAD_LOGIN_CGI_SUCCESS);  // a late answer
    seconds(4);
    EXPECT_TRUE(told().empty());
    EXPECT_EQ(UIManager::GetInstance().GetMainController(), controller);
}

TEST_F(LaunchTest, AnAnswerEndsTheSplashEarly) {
    launch();
    // By 1.3 seconds the questions have been asked; `told()` then drops them and the words of the
    // launch.
    seconds(1.3f);
    told();
    notices().post(NOTIFY_ON_HTTP_DOWNLOAD_LOGIN_CGI_SUCCESS);
    EXPECT_FALSE(UIManager::GetInstance().GetMainController()) << "only once the new scene has entered";
    frames();
    EXPECT_THAT(told(), ElementsAre("login screen", "login"));
    // Longer than the splash would have waited. No "defaults" may follow, and no second login
    // screen.
    seconds(4);
    EXPECT_TRUE(told().empty());
}

// Here the test runs the main scene itself, for the game selection, as happens after a login. Only
// "home" may be told: neither the login screen nor a stored login.
TEST_F(LaunchTest, ASceneAfterTheLoginStartsNoOther) {
    launch();
    told();
    auto scene = make<MainScene>();
    scene->initWith(MAIN_SCENE_GAMESELECT);
    stage().run(scene);
    frames();
    EXPECT_THAT(told(), ElementsAre("home"));
}

TEST_F(LaunchTest, SplashPicturesFillEveryFrame) {
    // Two wide frames, with ratios of about 1.78, and a narrower one of 1.33. Only height and
    // vertical position are checked, so a picture may be wider or narrower than the stage.
    for (const Size frame : {Size{1136, 640}, Size{1920, 1080}, Size{1024, 768}}) {
        launch(frame);
        // Late enough for the second picture, so both are measured.
        seconds(0.7f);
        for (const Picture* picture : km::KMHelper::findAllComponents<Picture>(stage().scene())) {
            EXPECT_NEAR(picture->box().height, stage().size().height, 0.1f);
            EXPECT_NEAR(picture->box().y, 0, 0.1f);
        }
    }
}

TEST_F(LaunchTest, PausesAndResumes) {
    struct Listener : Ref {
    } listener;
    launch();
    for (const auto& notice : {NOTIFY_ONCLIENTOFFLINE, NOTIFY_ONCLIENTONLINE})
        notices().observe(&listener, notice, [this, name = notice.name] { calls.push_back(name); });
    // Sends the app away and back, and returns whether the music plays again. Stage and music must
    // be paused in between, and the stage must run afterwards in any case.
    const auto musicAfterReturn = [&] {
        app->applicationDidEnterBackground();
        EXPECT_TRUE(stage().paused() && heard.paused);
        app->applicationWillEnterForeground();
        EXPECT_FALSE(stage().paused());
        return !heard.paused;
    };
    auto& options = MyUserDefault::sharedUserDefault();
    options.setBgmusicEnable(true);
    SoundManager::playMusic(SOUND_GAME_BG_MUSIC, true);
    told();

    EXPECT_TRUE(musicAfterReturn());
    // The client hears of leaving before the observers do, but of the return after them.
    EXPECT_THAT(told(), ElementsAre("left", "NOTIFY_ONCLIENTOFFLINE", "NOTIFY_ONCLIENTONLINE", "back"));
    {
        // Counts as a game at the table for as long as it lives. The braces end it before the last
        // check, where the setting alone has to keep the music silent.
        const Playing table(Play::Table);
        EXPECT_FALSE(musicAfterReturn());
    }
    options.setBgmusicEnable(false);
    EXPECT_FALSE(musicAfterReturn());
}

}  // namespace
}  // namespace game

// The client from launch to its end: first without a network, then with the local servers.
#include <gmock/gmock.h>

#include <filesystem>
#include <thread>

#include "engine/assets/Files.h"
#include "engine/media/Http.h"
#include "engine/media/Sound.h"
#include "engine/scene/Picture.h"
#include "engine/ui/Button.h"
#include "game/bridge/testing/OnlineTest.h"
#include "game/bridge/testing/Reports.h"
#include "game/config/ConfigLoadModel.h"
#include "game/launch/AppDelegate.h"
#include "game/models/items/ItemModel.h"
#include "game/models/player/FeatureSwitches.h"
#include "game/models/player/PlayerModel.h"
#include "game/models/room/GameModel.h"
#include "game/notices/App.h"
#include "game/notices/Items.h"
#include "game/playing/Playing.h"
#include "game/screens/log/DebugPanel.h"
#include "game/settings/MyUserDefault.h"
#include "game/shell/screens/ScreenList.h"
#include "game/shell/screens/TipsLayer.h"
#include "game/shell/screens/UIManager.h"
#include "game/shell/screens/ways/Home.h"
#include "game/shell/screens/ways/Login.h"
#include "game/shell/widgets/KMHelper.h"
#include "game/sound/SoundManager.h"
#include "hall/core/login/GameLogin.h"
#include "hall/log/Log.h"
#include "sdk/IOrvoPayService.h"
#include "sdk/PayRecords.h"
#include "sdk/local/LocalSdk.h"

namespace game {
namespace {

using namespace engine;
using testing::Contains;
using testing::ElementsAre;
using testing::IsEmpty;

// The recorders for network and sound are set up as members, before the constructor's body creates
// the app, so the app meets them from its start. The destructor goes the other way: the app and
// its screens go first, and only then are sound and network taken away from under them.
struct LaunchTest : StageTest {
    // Both are shared by the whole process, so without renewal a test would find the screens and
    // switches of the one before.
    LaunchTest() {
        UIManager::Renew();
        FeatureSwitches::Renew();
        app.emplace();
    }
    ~LaunchTest() override {
        app.reset();
        forgetScreens();
        useSound(nullptr);
        useHttp(nullptr);
    }

    // The frame is set before the start, because the first scene is laid out for the size it
    // finds.
    void launch(Size frame = {1136, 640}) {
        stage().setFrame(frame);
        app->applicationDidFinishLaunching();
        frames();
    }
    static bool isOpen(eUIType type) { return UIManager::GetInstance().GetUILayer(type) != nullptr; }
    static std::size_t pictures() { return km::KMHelper::findAllComponents<Picture>(stage().scene()).size(); }
    auto questions(std::string_view service) const {
        return std::ranges::count_if(web.sent, [=](auto& it) { return it.url.find(service) != it.url.npos; });
    }

    HttpTable& web = recordHttp();
    SilentSound& heard = recordSound();
    std::optional<AppDelegate> app;
};

TEST_F(LaunchTest, StartsAndEndsTheHall) {
    const std::string& own = files().writable();
    launch({1920, 1080});
    EXPECT_TRUE(SorvGame::GetTamboHallInstance());
    EXPECT_FLOAT_EQ(stage().interval(), 1 / 30.f);

    // What was downloaded goes first.
    files().write(own + "Resources/strings.xml", "new");
    // Paths are purged after the file is written and again after it is removed, so that no lookup
    // relies on a place found earlier.
    files().purgePaths();
    EXPECT_EQ(files().fullPath("strings.xml"), ConfigLoadModel::GetDravoResourceUsePath() + "strings.xml");
    files().remove(own + "Resources/strings.xml");
    files().purgePaths();

    app.reset();
    EXPECT_FALSE(SorvGame::GetTamboHallInstance());
}

TEST_F(LaunchTest, WhatTheLastStartLeftUnfinishedGoes) {
    const std::string left = files().writable() + "settings.unfinished-a1B2c3";
    files().write(left, "half");
    launch();
    // No time passes after launch() here, so the file has to go during the start itself, while old
    // head pictures below are given two seconds.
    EXPECT_FALSE(files().exists(left));
}

TEST_F(LaunchTest, HeadPicturesOfLongAgoGo) {
    const std::string old = files().writable() + "10002.png";
    files().write(old, "picture");
    // The file was written just now, so its time is set back by 31 days to make it old.
    std::filesystem::last_write_time(old,
                                     std::filesystem::file_time_type::clock::now() - std::chrono::days(31));
    launch();
    seconds(2);
    EXPECT_FALSE(files().exists(old));
}

// Added up, the checks put the second picture between 0.5 and 0.7 seconds, the questions to the
// web between 1.1 and 1.3, and the login between 4.1 and 4.4, apart from the frames that launch()
// has run.
TEST_F(LaunchTest, TheSplashHandsOverByItself) {
    launch();
    EXPECT_EQ(pictures(), 1u);
    seconds(0.5f);
    EXPECT_EQ(pictures(), 1u);
    seconds(0.2f);
    EXPECT_EQ(pictures(), 2u);
    seconds(0.4f);
    EXPECT_EQ(questions("Common_QueryConfig"), 0);
    seconds(0.2f);
    EXPECT_EQ(questions("Common_QueryConfig"), 1);
    EXPECT_EQ(questions("WhiteList"), 1);

    seconds(2.8f);
    EXPECT_FALSE(isOpen(UI_TYPE_LOGIN_CHOOSE));
    seconds(0.3f);
    EXPECT_TRUE(isOpen(UI_TYPE_LOGIN_CHOOSE));
    EXPECT_EQ(UIManager::GetInstance().GetCurrentScene(), stage().scene());

    // Another change of scene would put a new scene here. Four seconds are longer than the splash
    // waits after its questions, so a second wait started by the late answer would show too.
    const Scene* scene = stage().scene();
    notices().post(NOTIFY_ON_HTTP_DOWNLOAD_LOGIN_CGI_SUCCESS);  // a late answer
    seconds(4);
    EXPECT_EQ(stage().scene(), scene);
}

TEST_F(LaunchTest, AnAnswerEndsTheSplashEarly) {
    launch();
    // At 1.3 seconds the questions are out, and without an answer the splash would stay until
    // after 4.1.
    seconds(1.3f);
    notices().post(NOTIFY_ON_HTTP_DOWNLOAD_LOGIN_CGI_SUCCESS);
    EXPECT_FALSE(isOpen(UI_TYPE_LOGIN_CHOOSE)) << "only once the new scene has entered";
    frames();
    EXPECT_TRUE(isOpen(UI_TYPE_LOGIN_CHOOSE));
}

TEST_F(LaunchTest, SplashPicturesFillEveryFrame) {
    for (const Size frame : {Size{1136, 640}, Size{1920, 1080}, Size{1024, 768}}) {
        launch(frame);
        // By 0.7 seconds the second picture has joined the first, so the loop checks both.
        seconds(0.7f);
        for (const Picture* picture : km::KMHelper::findAllComponents<Picture>(stage().scene())) {
            // Only height and position are checked, as the width cannot fit every frame: 1024 by
            // 768 is 4:3, the other two are about 16:9.
            EXPECT_NEAR(picture->box().height, stage().size().height, 0.1f);
            EXPECT_NEAR(picture->box().y, 0, 0.1f);
        }
    }
}

TEST_F(LaunchTest, PausesAndResumes) {
    Ref listener;
    std::vector<std::string> told;
    launch();
    for (const auto& notice : {NOTIFY_ONCLIENTOFFLINE, NOTIFY_ONCLIENTONLINE})
        notices().observe(&listener, notice, [&told, name = notice.name] { told.emplace_back(name); });
    // Goes to the background and back, and returns whether the sound runs again. The stage must
    // stop and resume each time; whether the music follows depends on the state set up before the
    // call.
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

    EXPECT_TRUE(musicAfterReturn());
    // This stands before the other round trips, since each adds two more notices and the list must
    // hold exactly one pair.
    EXPECT_THAT(told, ElementsAre(NOTIFY_ONCLIENTOFFLINE.name, NOTIFY_ONCLIENTONLINE.name));
    {
        // The table counts only while this object lives. After the block the player is no longer
        // at it, so the last check depends on the music option alone.
        const Playing table(Play::Table);
        EXPECT_FALSE(musicAfterReturn());
    }
    options.setBgmusicEnable(false);
    EXPECT_FALSE(musicAfterReturn());
}

TEST_F(LaunchTest, AnErrorBringsUpTheLogWhereItIsWatched) {
    const auto panel = [] { return km::KMHelper::findComponent<DebugPanel>(stage().scene()); };
    // The error comes from another thread, as a lost line may. Joining makes sure it is logged
    // before the frames run, and those give the panel time to appear.
    const auto fail = [] {
        std::thread([] { hall::log(hall::LogLevel::Error, "NET", "the line is lost"); }).join();
        frames(2);
    };
    launch();
    fail();
    EXPECT_FALSE(panel());

    // The first app did not watch the log, so it is replaced by a new one, which is told to watch
    // before it is launched.
    app.emplace();
    app->watchLog();
    launch();
    fail();
    ASSERT_TRUE(panel());
    // The tap closes the panel. The next check thus shows both that it has gone and that a mere
    // info does not bring it back, and the last one that closing it does not silence later errors.
    tap(*km::KMHelper::findComponent<Button>(panel()));
    hall::log(hall::LogLevel::Info, "NET", "connected");
    frames(2);
    EXPECT_FALSE(panel()) << "that is no error";
    fail();
    EXPECT_TRUE(panel());
}

TEST_F(LaunchTest, WhoQuitsInAGameIsCounted) {
    Reports reports;
    // This quit happens outside a game and must leave no report, which is why the list below has
    // exactly one entry.
    notices().post(NOTIFY_ON_QUIT);
    GameModel::GetInstance().SetGameState(GAME_STATE_PLAY);
    notices().post(NOTIFY_ON_QUIT);
    EXPECT_THAT(reports.take(),
                ElementsAre("NotifyOnNetworkDisconnectedQuit ApnType=APN_UNKNOWN GameState=GAME_STATE_PLAY"));
}

// --- with servers

struct PlayingTest : OnlineTest {
    static constexpr std::int16_t kTasks = 19700, kTime = 14705, kCharged = 16091;

    // The order matters: the hall exists only once the app has launched, so its key path is set
    // after that, and the login follows when the splash is over. Five seconds are enough, as it
    // ends by itself after about 4.4.
    PlayingTest() {
        NetManager::Finalize();  // the client starts its own
        app.emplace();
        app->applicationDidFinishLaunching();
        hall().SetPublicKeyPath(phone.publicKey());
        seconds(5);  // the splash, and nobody who tells which features are on
        AccountLogin::LoginWithOrvoInfo(accountOf(server.world.players[0]));
    }
    ~PlayingTest() override {
        app.reset();
        forgetScreens();
    }

    // The login goes on after the constructor has returned, so tests wait for this first. Coins
    // above zero are the sign that the player's data has come, which works only for a player who
    // owns some.
    static bool knowsMe() {
        const auto* me = PlayerModel::GetInstance().GetMyInfo();
        return me && me->llCoin > 0;
    }
    // The community server hears it after this.
    bool asks(std::int16_t command, const std::function<void()>& happens) {
        // Cleared before the event, so that a command sent during the login is not taken for its
        // result.
        server.community.heard.clear();
        happens();
        return stepUntil([&] { return std::ranges::count(server.community.heard, command) > 0; });
    }

    std::optional<AppDelegate> app;
};

TEST_F(PlayingTest, ALoginBringsThePlayerHome) {
    ASSERT_TRUE(stepUntil(knowsMe));
    EXPECT_TRUE(UIManager::GetInstance().GetUILayer(UI_TYPE_HOME));
    const PlayerOnlineInfo& me = *PlayerModel::GetInstance().GetMyInfo();
    EXPECT_EQ(me.dwUin, server.world.players[0].uin);
    // The client's figures are compared with the server's own books, not with fixed numbers, so
    // the test holds when the server's players change.
    EXPECT_EQ(me.llCoin, server.community.property.of(me.dwUin).coins);
    EXPECT_EQ(me.iLevel, server.community.players.career.level);
    EXPECT_THAT(server.refusals, IsEmpty());
}

TEST_F(PlayingTest, APurchaseIsTold) {
    ASSERT_TRUE(stepUntil(knowsMe));
    notices().post(NOTIFY_ONGOODSPAY, Purchase::Renewal);
    // No frame runs between the notice and this check, so the tip must be on the scene as soon as
    // post() returns.
    EXPECT_TRUE(km::KMHelper::findComponent<TipsLayer>(stage().scene()));
    EXPECT_TRUE(asks(kTasks, [] { notices().post(NOTIFY_ONBUYCARD); }));
}

// The app was closed before the pay service had an answer.
TEST_F(PlayingTest, APaymentOfTheLastStartStillCounts) {
    ASSERT_TRUE(stepUntil(knowsMe));
    // The order goes straight to the pay service, past the shop screens, so no screen is waiting
    // for the result when the client tells the server of it.
    EXPECT_TRUE(asks(kCharged, [] {
        const NOrvo::_tagPayInfo order;
        EXPECT_TRUE(NOrvo::FindService<NOrvo::IOrvoPayService>()->Pay(OBase::encode(order)));
    }));
}

TEST_F(PlayingTest, WhoComesBackGetsNewTokens) {
    ASSERT_TRUE(stepUntil(knowsMe));
    localSdk().account = accountOf(server.world.players[0]);
    localSdk().account.tokens = {{OBase::_tagOrvoToken::Access, "new", 0}};
    // After this the service holds the new token while the hall still has the one from its login,
    // and the loop below tells the two apart.
    NOrvo::FindService<NOrvo::IOrvoAccountService>()->Login(localSdk().account.platform);
    const auto& login = hall().part<SorvGame::CGameLogin>();
    const std::string old = login.GetAccessToken();
    // The case without renewal has to come first: once the hall has taken the new token, an
    // unchanged one could no longer be recognised. The time is asked for in both cases, so only
    // the token depends on the switch.
    for (const bool renews : {false, true}) {
        FeatureSwitches::GetInstance().m_bForegroundOrvoAutoLogin = renews;
        EXPECT_TRUE(asks(kTime, [&] {
            app->applicationDidEnterBackground();
            app->applicationWillEnterForeground();
        }));
        frames(2);
        EXPECT_EQ(login.GetAccessToken(), renews ? "new" : old);
    }
}

}  // namespace
}  // namespace game

// The tutorial as a new player goes through it, by touch and with real servers.
#include "engine/media/Sound.h"
#include "game/launch/GlobalEventListener.h"
#include "game/launch/LaunchedTest.h"
#include "game/models/friends/FriendModel.h"
#include "game/models/tutorial/FFNewbieModel.h"
#include "game/models/tutorial/NewbieModel.h"
#include "game/shell/screens/MessageBoxUILayer.h"
#include "game/shell/screens/ways/AroundGame.h"
#include "game/shell/screens/ways/Everywhere.h"
#include "game/shell/screens/ways/Home.h"
#include "game/shell/screens/ways/Items.h"
#include "game/shell/screens/ways/Login.h"
#include "game/shell/screens/ways/Players.h"
#include "game/shell/screens/ways/Rooms.h"
#include "game/shell/screens/ways/Settings.h"
#include "game/shell/screens/ways/Table.h"
#include "game/shell/screens/ways/Tutorials.h"
#include "game/text/StringParser.h"
#include "hall/log/Log.h"
#include "messages/community/AppStatus.h"
#include "messages/community/LogicSvc_NewbieTask.h"
#include "messages/testing/Bytes.h"
#include "sdk/Orvo.h"

namespace game {
namespace {

using localserver::NewbieTasks;

// Takes a player whose stored progress is due through the tutorial, by taps on the guide's screen,
// and compares what the servers then hold with what they held before. `begin` touches a card and
// steps until the guide exists; tests read its text with `shown` and answer it with `doAsTold`.
// These helpers look inside the guide without a check, so it has to be open when they run, whereas
// `isAskedToTap` may be polled at other times too. The hall's log is gathered in `log`, from which
// a test can tell what the client has asked for.
struct TutorialTest : LaunchedTest {
    static constexpr int kReward = 2000;

    TutorialTest() {
        progress() = GUIDE_DUE;
        hall::setLogSink([this](const hall::LogEntry& entry) { (log += entry.text) += "\n"; });
    }
    // The sink holds `this`. This body runs before the members are destroyed, so nothing logged
    // during the teardown is appended to a `log` that is gone.
    ~TutorialTest() override { hall::setLogSink(nullptr); }

    // A reference into the server's own record: assigning to it sets the stage, and reading it
    // later shows what the client has reported.
    std::int32_t& progress() { return server.community.tutorials.progress(uin(), NewbieTasks::Zozuv); }
    static Screen* guide() { return UIManager::GetInstance().GetUILayer(UI_TYPE_NEWBIE_GUIDE_VIEW); }
    static bool isHome() { return isOpen(UI_TYPE_HOME) && !guide(); }
    static bool isRewarded() { return isOpen(UI_TYPE_ITEM_GET); }
    bool begin(const char* card = "button_siguo") {
        press(UI_TYPE_HOME, card);
        return stepUntil([] { return guide() != nullptr; });
    }
    // The predicate counts its own calls and first holds at the 201st. The result is dropped,
    // since the point is to let time pass for messages on their way.
    void waitForServers() {
        stepUntil([frames = 0]() mutable { return ++frames > 200; });
    }

    // What he is to read: a speech or a slip of paper.
    static std::string shown() {
        // The speech comes first, so it wins if both panels are visible; with neither visible the
        // text is empty.
        for (const auto& [panel, text] :
             {std::pair{"PanelGuideCenter", "Title"}, {"PanelGuideTips", "TextContext"}})
            if (engine::Node* node = guide()->find(panel); node->visible())
                return engine::textOf(node->find(text));
        return "";
    }
    static bool isSpokenTo() { return guide()->find("PanelGuideCenter")->visible(); }
    // The guide is tested first, so this is false, not a crash, while there is no guide.
    static bool isAskedToTap() { return guide() && (isSpokenTo() || guide()->find("Finger")->visible()); }
    static void doAsTold() {
        // A speech is answered by its button. Otherwise the tap goes where the finger is, so the
        // finger has to be visible by then.
        isSpokenTo() ? tap(*guide()->find("BtnGo")) : tap(middle(*guide()->find("Finger")));
    }

    engine::SilentSound& sounds = engine::recordSound();
    // Copied when the fixture is built, while `estate()` is asked anew each time; the difference
    // is what the tutorial has brought in.
    const std::int64_t coins = estate().coins;
    std::string log;
};

// Away from what the guide points at. The same tap also closes the reward's screen.
constexpr engine::Vec2 kElsewhere{20, 620};

TEST_F(TutorialTest, LeadsFromTheFirstGameToTheHomeScreenByTapsAlone) {
    // Thirteen taps in order. Where `needsAim` holds, a tap elsewhere is tried first and must
    // leave the text as it was; the other steps are not put to that test. A text that stands twice
    // takes two taps.
    constexpr struct {
        const char* read;
        bool needsAim = true;
    } kSteps[] = {
        {"newbie_0_0"},        {"newbie_1_0", false}, {"", false},           {"newbie_3_0"}, {"newbie_4_0"},
        {"newbie_5_0", false}, {"newbie_6_0"},        {"newbie_7_0", false}, {"newbie_8_0"}, {""},
        {"newbie_11_0"},       {"newbie_11_0"},       {"newbie_13_0", false}};
    CXModelManager::GetInstance().Destroy();  // new configuration has come
    CXModelManager::GetInstance().Init();
    ASSERT_TRUE(begin());
    std::string told;
    for (const auto& step : kSteps) {
        ASSERT_TRUE(live(6, isAskedToTap)) << step.read;
        EXPECT_EQ(shown(), textOf(step.read));
        if (step.needsAim) tap(kElsewhere);
        EXPECT_EQ(shown(), textOf(step.read)) << "he has tapped elsewhere";
        // Read before the tap that leads on, so after the loop it is the tip of the last step.
        told = tip();
        doAsTold();
    }
    EXPECT_EQ(told, textOf("newbie_nickname3") + textOf("someone_flag_taken_tips"));
    EXPECT_TRUE(isOpen(UI_TYPE_GAME_RESULT));
    ASSERT_TRUE(stepUntil(isRewarded));
    // Two hundred steps later guide and reward must both still be there: his tap ends them, not
    // the passing of time.
    waitForServers();
    ASSERT_TRUE(guide() && isRewarded()) << "he takes his time";
    tap(kElsewhere);
    EXPECT_TRUE(isHome());
    for (const eUIType type : {UI_TYPE_GAME_CONTROLLER, UI_TYPE_GAME_RESULT, UI_TYPE_ITEM_GET})
        EXPECT_FALSE(isOpen(type));
    const auto hasAsked = [this](std::int32_t request) {
        // The line break belongs to the search: without it, a request 12 would be found in the
        // entry of a request 123.
        return log.find("cCmdID:" + std::to_string(request) + "\n") != log.npos;
    };
    EXPECT_TRUE(hasAsked(CS_TAMBOHALL_QUERY_NEWBIE_INFO));
    EXPECT_FALSE(hasAsked(CS_TAMBOHALL_GAME_MSG) || hasAsked(CS_TAMBOHALL_SIT_DOWN)) << "there is no room";

    EXPECT_EQ(progress(), GUIDE_REWARDED);
    EXPECT_EQ(estate().coins, coins + kReward);
    // Once he is rewarded, the same card no longer leads to the guide.
    seconds(1);
    press(UI_TYPE_HOME, "button_siguo");
    waitForServers();
    EXPECT_FALSE(guide());
}

TEST_F(TutorialTest, CanBeSkippedAndSeenAgain) {
    ASSERT_TRUE(begin("button_dantiao"));
    tap(*guide()->find("ImageSkip"));
    ASSERT_TRUE(stepUntil(isRewarded));
    tap(kElsewhere);
    EXPECT_TRUE(isHome());
    // The reward's screen can be there before the server has heard of it, so the record is waited
    // for.
    ASSERT_TRUE(stepUntil([this] { return progress() == GUIDE_REWARDED; }));

    // With the progress already at rewarded, this flag is what brings the guide back. Skipping it
    // then leads straight home, and the coins stay at one reward.
    NewbieModel::GetInstance().m_bReplay = true;
    NewbieModel::GetInstance().ReqNewbieInfo();
    ASSERT_TRUE(stepUntil([] { return guide() != nullptr; }));
    tap(*guide()->find("ImageSkip"));
    EXPECT_TRUE(stepUntil(isHome)) << "there is no reward to look at";
    EXPECT_EQ(estate().coins, coins + kReward);
}

// Three places times two tutorials make six passes. A null card stands for the home screen itself,
// which needs no press to get there.
TEST_F(TutorialTest, TheSettingsShowBothFromWhereverTheyAreOpened) {
    const struct {
        const char* card;
        eUIType screen;
        const char* head;
    } places[] = {{nullptr, UI_TYPE_HOME, "Button_head"},
                  {"button_dantiao", UI_TYPE_SELECT_FIELD, "Button_HeadBorder"},
                  {"button_match", UI_TYPE_MATCH, "Button_HeadBorder"}};
    engine::files().addSearchPath("UI");
    // Were the tutorial still due, the cards would lead to the guide and not to the screens whose
    // heads are pressed below.
    progress() = GUIDE_REWARDED;
    for (const auto& [card, screen, head] : places) {
        for (const auto& [button, tutorial] :
             {std::pair("RuleSiguo", UI_TYPE_NEWBIE_GUIDE_VIEW), {"Rule", UI_TYPE_FF_NEWBIE_WELCOME}}) {
            SCOPED_TRACE(std::string(card ? card : "home") + " " + button);
            if (card) press(UI_TYPE_HOME, card);
            press(screen, head);
            press(UI_TYPE_PLAYER_INFO, "BtnSetting");
            press(UI_TYPE_SETTINGS, button);
            EXPECT_TRUE(stepUntil([type = tutorial] { return isOpen(type); }));
            EXPECT_FALSE(isOpen(screen));
            switchMainScene(MAIN_SCENE_GAMESELECT);
            seconds(1);
        }
    }
}

TEST_F(TutorialTest, InterruptsNothing) {
    // Hands the model the servers' answer directly, so the guide has to open, or stay away,
    // without a step in between.
    const auto isDue = [] {
        LogicSvc_NewbieTask::CRspUpdateNewbieTask info{.iFinnishedFlag = GUIDE_DUE};
        NewbieModel::GetInstance().OnCommandDataRecv({SC_TAMBOHALL_NEWBIE_INFO, info});
    };
    for (const eUIType busy : {UI_TYPE_LOADING, UI_TYPE_MESSAGE_BOX, UI_TYPE_GAME_MATCH}) {
        auto* other = openScreen<UIBaseLayer>(Screen::Manner{.type = busy});
        isDue();
        EXPECT_FALSE(guide()) << busy;
        other->Hide();
    }
    isDue();
    ASSERT_TRUE(guide());
    doAsTold();
    // The same news again, in the middle of the tutorial: he must still read the second text and
    // not be back at the first.
    isDue();
    EXPECT_EQ(shown(), textOf("newbie_1_0")) << "it goes on";
}

// Whichever way it ends, message boxes, the back key and the music are there again.
TEST_F(TutorialTest, LeavesNothingBehind) {
    // By a change of scene, by closing the table and by closing the guide. Whichever is closed,
    // the other has to go with it.
    const std::function<void()> ends[] = {
        [] { switchMainScene(MAIN_SCENE_LOGIN); },
        [] { UIManager::GetInstance().Close(UI_TYPE_GAME_CONTROLLER); },
        [] { UIManager::GetInstance().Close(UI_TYPE_NEWBIE_GUIDE_VIEW); },
    };
    for (const auto& end : ends) {
        ASSERT_TRUE(begin());
        doAsTold();
        MessageBoxUILayer::ShowMessage("not now");
        EXPECT_FALSE(isOpen(UI_TYPE_MESSAGE_BOX));
        // Emptied just before the end, so that a name found there afterwards is of music started
        // by that end.
        sounds.music.clear();
        end();
        frames(2);
        EXPECT_FALSE(guide() || isOpen(UI_TYPE_GAME_CONTROLLER) || isPlayed(Play::Tutorial));
        EXPECT_NE(sounds.music, "");
        switchMainScene(MAIN_SCENE_GAMESELECT);
        seconds(1);
        // At home the back key asks a question in a message box, so this one check covers both the
        // key and the boxes that were held back during the tutorial.
        engine::stage().releaseKey(engine::kBackKey);
        EXPECT_TRUE(isOpen(UI_TYPE_MESSAGE_BOX));
        UIManager::GetInstance().Close(UI_TYPE_MESSAGE_BOX);
    }
}

TEST_F(TutorialTest, AFriendFromTheLastGameDoesNotWaitThere) {
    FriendModel::GetInstance().m_groupMember = {.dwUin = 20001, .bInGroup = true};
    ASSERT_TRUE(begin());
    EXPECT_FALSE(
        UIManager::GetInstance().GetUILayer(UI_TYPE_GAME_CONTROLLER)->find("BtnGroupPlayerReady")->visible());
}

TEST_F(TutorialTest, WhoIsLoggedOutMeanwhileComesBackToAWholeGame) {
    constexpr std::int16_t kOrder = 14710;
    constexpr std::int32_t kLogOut = 101;
    NPlsdkAdapter::Install();
    const GlobalEventListener listener;
    ASSERT_TRUE(begin());
    doAsTold();
    sounds.music.clear();
    AppStatus::TReLoginSpecInfo why{.bErrMsgCodeFormat = 1};
    why.set_szErrMsg("您已在别处登录");
    // Packed twice: the reason goes into the order as bytes, and the order into the message.
    AppStatus::CNotifyClientExeCommond order{.iFirstLvlCmd = kLogOut};
    order.set_szSpecInfo(messages::testing::packed(why));
    ASSERT_TRUE(server.community.tell(uin(), kOrder, messages::testing::packed(order)));
    ASSERT_TRUE(stepUntil([] { return isOpen(UI_TYPE_LOGIN_CHOOSE) && isOpen(UI_TYPE_MESSAGE_BOX); }));
    EXPECT_FALSE(guide() || isOpen(UI_TYPE_GAME_CONTROLLER) || isPlayed(Play::Tutorial));
    EXPECT_NE(sounds.music, "");
    press(UI_TYPE_MESSAGE_BOX, "Button_ok");

    logIn(kPlayer);
    ASSERT_TRUE(stepUntil([] { return isOpen(UI_TYPE_HOME); }));
    seconds(1);
    engine::stage().releaseKey(engine::kBackKey);
    ASSERT_TRUE(isOpen(UI_TYPE_MESSAGE_BOX));
    press(UI_TYPE_MESSAGE_BOX, "Button_cancel");
    EXPECT_TRUE(begin()) << "from the beginning";
}

TEST_F(TutorialTest, WhatTheServersHaveNotHeardIsToldAgain) {
    ASSERT_TRUE(begin());
    // The servers take the report of the skip without a word, so the client must go home by itself
    // and report again later; the coins show that the reward came once.
    server.community.isSilent = true;
    tap(*guide()->find("ImageSkip"));
    EXPECT_TRUE(live(20, isHome)) << "he isn't left on an empty table";
    EXPECT_EQ(progress(), GUIDE_DUE);
    server.community.isSilent = false;
    EXPECT_TRUE(live(40, [this] { return progress() == GUIDE_REWARDED; }));
    EXPECT_EQ(estate().coins, coins + kReward);

    constexpr int kLastStep = 38;
    std::int32_t& flip = server.community.tutorials.progress(uin(), NewbieTasks::Flip);
    flip = kLastStep - 1;
    server.community.isSilent = true;
    // Client and server agree on step 37 before 38 is reported into the silence. The client is
    // then killed, so the report has to outlast it and be sent after the next launch. `flip` stays
    // valid, as it refers to the server's record.
    FFNewbieModel::GetInstance().m_nFinishedFlag = flip;
    FFNewbieModel::GetInstance().ReportStep(kLastStep);
    kill();
    server.community.isSilent = false;
    launch();
    EXPECT_TRUE(live(5, [&flip] { return flip == kLastStep; })) << "the coins that he was promised";
}

TEST_F(TutorialTest, IsDueForNewAccounts) {
    for (const auto& player : server.world.players) {
        // The fixture has made the tutorial due for this player, so his record says nothing about
        // new accounts.
        if (player.uin == uin()) continue;
        const std::int32_t reached = server.community.tutorials.progress(player.uin, NewbieTasks::Zozuv);
        EXPECT_EQ(reached == GUIDE_DUE, player.nick == "小兵") << player.nick;
    }
}

}  // namespace
}  // namespace game

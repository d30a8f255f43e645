/*
 * Posts network notices and game states to UserReport and compares the lines it reports, with a
 * test clock in place of real time and a function table in place of the phone. The fixture points
 * the phone's storage at a folder under the engine's writable path, where a test can look for the
 * flag files of a running game. Durations come from moving the clock by hand between a begin and
 * an end. A killed app is played by marking a game as running, renewing the game logic and then
 * processing the flags.
 */
#include "game/bridge/UserReport.h"

#include <gmock/gmock.h>

#include <filesystem>

#include "clocks/TestClock.h"
#include "engine/assets/Files.h"
#include "game/board/model/ChessLogic.h"
#include "game/bridge/testing/Reports.h"
#include "game/notices/Network.h"
#include "game/playing/Playing.h"
#include "game/shared/CXSingleton.h"
#include "game/shell/screens/ScreenTest.h"
#include "game/shell/screens/ways/Table.h"
#include "host/FunctionTable.h"

namespace game {
namespace {

using namespace std::chrono_literals;
using engine::notices;
using engine::stage;
using testing::ElementsAre;
using testing::IsEmpty;

struct UserReportTest : ScreenTest {
    UserReportTest() {
        auto phone = std::make_shared<host::FunctionTable>();
        // Reads the member at each call, so a test that changes storage changes the phone's answer
        // from then on.
        phone->add("com/varnok/kwpt/PembaZIVO/ActivityMain", "getSDCardDirectory",
                   [this] { return storage; });
        host::use(phone);
        UserReport::GetInstance().Init();
    }
    ~UserReportTest() override {
        releaseShared();
        // The table's function holds this fixture's address, so it is taken out before the members
        // go.
        host::use(nullptr);
    }

    static void play(GAME_STATE state, bool flipVariant = false) {
        std::optional<Playing> flips;
        // Lives until the function returns, so the flag is set while the flip variant is still
        // being played.
        if (flipVariant) flips.emplace(Play::FlipVariant);
        ChessLogic::Singleton().m_gameState = state;
        UserReport::SetInGameFlag();
    }
    std::vector<std::string> launch() {
        // The renewed logic has forgotten the state that play set, which is why the reports below
        // say GAME_STATE_NONE after a game in GAME_STATE_PLAY.
        CXSingleton<ChessLogic>::Renew();
        UserReport::ProcInGameFlag();
        return reports.take();
    }

    std::string storage = engine::files().writable() + "card";
    clocks::TestClock clock;
    Reports reports;
};

TEST_F(UserReportTest, TellsHowLongItTook) {
    notices().post(NotifyOnLoginEnd);  // nobody knows when it began
    notices().post(NotifyOnEnterRoomEnd);
    EXPECT_THAT(reports.take(), IsEmpty());

    notices().post(NotifyOnLoginBegin);
    clock += 3256ms;
    // The login's 3256 ms are over when the room's entry begins, so 3.26 goes to the first and
    // only the later 500 ms, 0.50, to the second.
    notices().post(NotifyOnEnterRoomBegin);
    notices().post(NotifyOnLoginEnd);
    clock += 500ms;
    notices().post(NotifyOnEnterRoomEnd);
    // The first end has used up the login's begin, so this one reports nothing.
    notices().post(NotifyOnLoginEnd);
    EXPECT_THAT(reports.take(),
                ElementsAre("NotifyOnLoginEnd LoginCost=3.26", "NotifyOnEnterRoomEnd TimeCost=0.50"));

    UserReport::GetInstance().Destroy();
    notices().post(NotifyOnLoginBegin);
    notices().post(NotifyOnLoginEnd);
    EXPECT_THAT(reports.take(), IsEmpty());
}

TEST_F(UserReportTest, AReconnectionTellsWhetherATableIsWatched) {
    notices().post(NotifyOnNetworkReconnectBegin);
    const auto table = engine::make<UIBaseLayer>(Screen::Manner{.type = UI_TYPE_GAME_CONTROLLER});
    // One layer of this type is enough for inGame; no game has to run.
    UIManager::GetInstance().AddUILayer(*table, false);
    notices().post(NotifyOnNetworkReconnectBegin);
    // The layer stays, yet the pause outranks it: enterBackground takes the place of inGame.
    stage().pause();
    notices().post(NotifyOnNetworkReconnectBegin);
    stage().resume();
    EXPECT_THAT(reports.take(),
                ElementsAre("NotifyOnNetworkReconnectBegin ApnType=APN_UNKNOWN",
                            "NotifyOnNetworkReconnectBegin ApnType=APN_UNKNOWN GameState=inGame",
                            "NotifyOnNetworkReconnectBegin ApnType=APN_UNKNOWN GameState=enterBackground"));
}

TEST_F(UserReportTest, AHostMayTellHowLongTheLineWasAway) {
    auto& report = UserReport::GetInstance();
    report.OnNetworkReconnectEndSuccess();  // it was never away
    // The 2500 ms count from here. The first success tells them and ends the count, so the second
    // adds no report.
    report.OnNetworkDisconnected();
    clock += 2500ms;
    report.OnNetworkReconnectEndSuccess();
    report.OnNetworkReconnectEndSuccess();
    EXPECT_THAT(reports.take(), ElementsAre("NotifyOnNetworkReconnectEnd ApnType=APN_UNKNOWN TimeCost=2.50"));
}

TEST_F(UserReportTest, WhatNobodyHasNamedStaysEmpty) {
    const std::pair<int, std::string> kNetworks[] = {
        {0, "APN_UNREACHABLE"}, {1, "APN_WIFI"}, {7, ""}, {-1, ""}};
    for (const auto& [type, name] : kNetworks) EXPECT_EQ(UserReport::GetApnString(type), name) << type;
    const std::pair<int, std::string> kStates[] = {{4, "GAME_STATE_PLAY"}, {6, "GAME_STATE_REVIEW"}, {9, ""}};
    for (const auto& [state, name] : kStates) EXPECT_EQ(UserReport::GetGameStateString(state), name) << state;
}

TEST_F(UserReportTest, AGameThatTheAppDidNotSurviveIsReportedAtTheNextLaunch) {
    EXPECT_THAT(launch(), IsEmpty());
    play(GAME_STATE_LAYOUT);
    EXPECT_THAT(launch(), IsEmpty());

    constexpr const char* kSiguo =
        "NotifyOnNetworkDisconnectedKillSiguo ApnType=APN_UNKNOWN GameState=GAME_STATE_NONE";
    constexpr const char* kFanfan =
        "NotifyOnNetworkDisconnectedKillFanfan ApnType=APN_UNKNOWN GameState=GAME_STATE_NONE";
    play(GAME_STATE_PLAY);
    EXPECT_TRUE(std::filesystem::exists(storage + "/Log/JQFlagFileSiguo.flg"));
    EXPECT_THAT(launch(), ElementsAre(kSiguo));
    play(GAME_STATE_PLAY);
    // Now a Siguo mark and a Fanfan mark lie side by side. One launch reports Fanfan alone, and
    // the empty launch after it shows that the other isn't told later.
    play(GAME_STATE_PLAY, true);
    EXPECT_TRUE(std::filesystem::exists(storage + "/Log/JQFlagFileFanfan.flg"));
    EXPECT_THAT(launch(), ElementsAre(kFanfan)) << "both marks were there";
    EXPECT_THAT(launch(), IsEmpty());

    storage.clear();  // a phone without any
    play(GAME_STATE_PLAY);
    EXPECT_THAT(launch(), IsEmpty());
}

}  // namespace
}  // namespace game

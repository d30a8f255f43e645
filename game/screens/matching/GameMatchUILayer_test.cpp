// The search for opponents, from the start button to the game.
#include "game/screens/matching/GameMatchUILayer.h"

#include "engine/media/Sound.h"
#include "engine/ui/Ui.h"
#include "game/board/model/ChessLogic.h"
#include "game/models/friends/FriendModel.h"
#include "game/models/player/PlayerModel.h"
#include "game/models/room/GameModel.h"
#include "game/models/room/TableScreen.h"
#include "game/notices/Table.h"
#include "game/settings/player/TableSession.h"
#include "game/shell/screens/ScreenTest.h"
#include "game/shell/screens/ways/AroundGame.h"
#include "game/shell/screens/ways/Everywhere.h"
#include "game/shell/screens/ways/Table.h"

namespace game {
namespace {

using namespace engine;

// A table that only counts what the search asks of it: refreshes and leavings. The other calls do
// nothing.
struct TestTable : UIBaseLayer, TableScreen {
    TestTable() : UIBaseLayer({.type = UI_TYPE_GAME_CONTROLLER}) {}
    void InitPlayerHeadView() override {}
    void InitGroupGameUI() override {}
    void removeChessSprite(int) override {}
    void refreshGameLayer() override { ++refreshed; }
    void showTips(const std::string&) override {}
    void NotifyGameContinue() override {}
    void GameLeaveTransitionProcess() override { ++left; }
    int refreshed = 0, left = 0;
};

// Each test begins with the player's own profile known, side 0 as their own, a room for four and a
// table already open. The table has to be there first, because the way back out of the search is
// expected to refresh it.
struct MatchingTest : ScreenTest {
    static constexpr std::uint32_t kMe = 10001, kPartner = 10003;

    MatchingTest() {
        PlayerModel::GetInstance().SetMyUin(kMe);
        meet(kMe, "小明");
        ChessLogic::Singleton().SetMySide(0);
        session.m_nGameRoomType = ROOM_SIGUO_ANQI;
        table = openScreen<TestTable>();
    }
    // Makes a player known under this uin. An empty nick is allowed: the screen is then expected
    // to show "V" and the uin, as "V10003" for 10003.
    static void meet(std::uint32_t uin, std::string_view nick) {
        PlayerOnlineInfo& player = PlayerModel::GetInstance().AddPlayerInfo(uin);
        player.strDisplayNick = nick;
        player.iLevel = 7;
        player.bHasPersonalInfo = true;
    }
    // Opens the search and lets 1.5 seconds pass, so a test that goes on from here is still within
    // the three seconds of the way back. The missing names are taken once before the screen opens,
    // so that the check at the end covers this screen alone. ASSERT_TRUE needs the function to
    // return void.
    void search() {
        takeMissingNames();
        screen = openScreen<GameMatchUILayer>();
        ASSERT_TRUE(screen);
        seconds(1.5f);
        EXPECT_EQ(takeMissingNames(), std::vector<std::string>());
    }
    std::string text(std::string_view name) { return textOf(screen->find(name)); }
    bool shown(std::string_view name) { return screen->find(name)->visible(); }

    TableSession& session = TableSession::GetInstance();
    SilentSound& heard = recordSound();
    TestTable* table = nullptr;
    GameMatchUILayer* screen = nullptr;
};

TEST_F(MatchingTest, ShowsTheThreeOthersAndThenTheGameBegins) {
    search();
    EXPECT_EQ(text("txt_HeadName1"), "小明");
    EXPECT_EQ(text("txt_Level1"), "LV 7");
    EXPECT_EQ(text("txt_HeadName2"), "");
    for (const char* effect : {"Panel_Effect2", "Panel_Effect3", "Panel_Effect4"}) EXPECT_TRUE(shown(effect));
    EXPECT_FALSE(openScreen<GameMatchUILayer>()) << "one search at a time";

    session.m_adwSeatUin = {kMe, 10002, kPartner, 10004};
    meet(10002, "小红");
    meet(kPartner, "");
    meet(10004, "");
    int begun = 0;
    ASSERT_EQ(openMatching(), screen);
    openMatching()->ShowMatchSuccess([&] { ++begun; });
    // The names must not be there after 0.4 seconds but must be after 0.6, so the moment they
    // appear is held between the two.
    seconds(0.4f);
    EXPECT_EQ(text("txt_HeadName2"), "");
    seconds(0.2f);
    EXPECT_EQ(text("txt_HeadName2"), "V10003") << "the partner sits opposite, without a name";
    EXPECT_FALSE(shown("Panel_Effect3"));
    EXPECT_EQ(begun, 0);
    // Music is started here so that the empty name at the end shows it was stopped with the
    // search, and not that none was ever played.
    sound().playMusic("music/Matching.wav", true);
    seconds(3);
    EXPECT_EQ(begun, 1);
    EXPECT_FALSE(isOpen(UI_TYPE_GAME_MATCH));
    EXPECT_EQ(heard.music, "");
}

TEST_F(MatchingTest, APlayerWhoStaysUnknownDoesNotHoldUpTheGame) {
    session.m_nGameRoomType = ROOM_DANTIAO_ANQI;
    search();
    EXPECT_TRUE(shown("TwoPlayer"));
    EXPECT_FALSE(shown("FourPlayer"));
    bool begun = false;
    screen->ShowMatchSuccess([&] { begun = true; });
    // Nobody but the player is known here, so the effect outlasts the half second or so that known
    // players need. It must end between 2.4 and 2.6 seconds, and the game must begin within 3
    // more.
    seconds(2.4f);
    EXPECT_TRUE(shown("Panel_RightEffect"));
    seconds(0.2f);
    EXPECT_FALSE(shown("Panel_RightEffect"));
    seconds(3);
    EXPECT_TRUE(begun);
}

TEST_F(MatchingTest, WithoutItsPictureTheSearchLeadsToTheGameAllTheSame) {
    // An empty scene file takes the place of the radar's. The screen is opened directly, since
    // search() expects that no names are missing. The file is removed again at the end so that it
    // doesn't stay for the tests that follow.
    sceneFile("UI/GameMatchUI/Radar.csb", "");
    screen = openScreen<GameMatchUILayer>();
    bool begun = false;
    screen->ShowMatchSuccess([&] { begun = true; });
    seconds(3);
    files().remove(files().writable() + "UI/GameMatchUI/Radar.csb");
    EXPECT_TRUE(begun);
    EXPECT_FALSE(isOpen(UI_TYPE_GAME_MATCH));
}

TEST_F(MatchingTest, AFriendInTheGroupIsNotSearchedFor) {
    meet(kPartner, "老友");
    // The friend is set before the search opens, so that the second place is filled from the start
    // and the first unknown one is the third.
    FriendModel::GetInstance().m_groupMember.dwUin = kPartner;
    search();
    EXPECT_EQ(text("txt_HeadName2"), "老友");
    EXPECT_FALSE(shown("Panel_Effect2"));
    EXPECT_TRUE(shown("Panel_Effect3"));
}

TEST_F(MatchingTest, TheWayBackIsOpenForThreeSeconds) {
    search();
    tap(*screen->find("btn_Back"));
    EXPECT_EQ(table->refreshed, 1);
    EXPECT_FALSE(isOpen(UI_TYPE_GAME_MATCH));

    search();
    // With the 1.5 seconds of search() this makes 3.1, just past the three for which the way back
    // is open.
    seconds(1.6f);
    EXPECT_FALSE(shown("btn_Back"));
    // One search has to be closed before the next can open, as the first test shows.
    screen->Hide();

    search();
    // Only 1.5 seconds have passed, so it is the success and not the time that keeps the button
    // from leading out. The callback may be empty.
    screen->ShowMatchSuccess({});
    tap(*screen->find("btn_Back"));
    EXPECT_TRUE(isOpen(UI_TYPE_GAME_MATCH)) << "the game is coming";
}

TEST_F(MatchingTest, TheFlipVariantIsTurned) {
    const Playing upright(Play::FlipVariant);
    session.m_adwSeatUin = {10002, kMe};
    meet(10002, "小红");
    search();
    EXPECT_EQ(screen->find("Sp_bg")->rotation(), 270);
    screen->ShowMatchSuccess({});
    seconds(0.6f);
    EXPECT_EQ(text("txt_RightName"), "小红");
}

TEST_F(MatchingTest, AGameThatEndsWhileItsPlayersAreIntroducedIsToldOf) {
    const Playing upright(Play::FlipVariant);
    table->Hide();
    // The round without a begun game comes first: nothing here closes the message box that the
    // other round opens, and it would still count as open. Each round closes its own search so
    // that the next one can start.
    for (const bool hasBegun : {false, true}) {
        search();
        GameModel::GetInstance().SetGameState(hasBegun ? GAME_STATE_PLAY : GAME_STATE_READY);
        notices().post(NOTIFY_RECONNECTGAMEISFINISH);
        EXPECT_EQ(isOpen(UI_TYPE_MESSAGE_BOX), hasBegun);
        EXPECT_EQ(GameModel::GetInstance().GetGameState(), hasBegun ? GAME_STATE_NONE : GAME_STATE_READY);
        UIManager::GetInstance().Close(UI_TYPE_GAME_MATCH);
    }
}

}  // namespace
}  // namespace game

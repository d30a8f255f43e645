/*
 * Puts a SampleTable into the scene and checks what the player would see, by looking up nodes
 * under the view by path and reading their text, colour, place and visibility. The view is driven
 * in three ways: by direct calls, by posted notices and by taps, whose results come back through
 * the table's recorded actions. GameModel, TableSession and LoginInfoManager are singletons that
 * the view shares with the tests, so a test sets up what it wants the new table to find before it
 * opens one. A test that needs a second table takes the first out of the scene.
 */
#include <gmock/gmock.h>

#include "game/board/result/GameResultModel.h"
#include "game/bridge/account/LoginInfoManager.h"
#include "game/config/ConfigLoadModel.h"
#include "game/models/room/GameModel.h"
#include "game/notices/Network.h"
#include "game/notices/Table.h"
#include "game/shell/screens/ScreenTest.h"
#include "game/shell/screens/ways/Everywhere.h"
#include "game/table/view/SampleTable.h"

namespace game {
namespace {

using engine::find;
using engine::textOf;
using HeadTag = TableView::HeadTag;
using Button = TableView::Button;

// gtest builds this anew for each test, so the configuration is loaded before the test body opens
// its table.
struct GameLayerTest : ScreenTest {
    GameLayerTest() { ConfigLoadModel::GetInstance().Init(); }

    // The scene holds the table once it is added, so the reference outlives the local handle. Two
    // frames run before a test looks at anything.
    SampleTable& open(GameRoomType room, GAME_STATE state = GAME_STATE_PLAY) {
        const auto table = engine::make<SampleTable>(room, state);
        scene->add(table);
        frames(2);
        return *table;
    }
    static engine::Node* part(SampleTable& table, std::string_view path) {
        return find(table.view.get(), path);
    }
    // Climbs from the node to the view and asks each one on the way, so a visible tag inside a
    // hidden panel doesn't count as shown. What lies above the view isn't asked. A path that leads
    // nowhere gives false, therefore an EXPECT_FALSE also passes if the name is misspelt.
    static bool shows(SampleTable& table, std::string_view path) {
        const engine::Node* node = part(table, path);
        for (; node && node->visible(); node = node->parent())
            if (node == table.view.get()) return true;
        return false;
    }
};

TEST_F(GameLayerTest, SeatsEachPlayerAtHisArm) {
    SampleTable& four = open(ROOM_SIGUO_ANQI);
    EXPECT_EQ(textOf(part(four, "PanelHeadTop/TextName")), "千里走单骑...") << "side 2 sits opposite";
    // 20000 is the score that SampleTable gives to side 2, so the rank beside that name has to be
    // the one for this score.
    EXPECT_EQ(textOf(part(four, "PanelHeadTop/TextJunxian")),
              GameResultModel::GetInstance().GetMilitaryRankByScore(20000)->name);
    // Side 3 has an empty nick and the number 10100 + 3, which is shown as V10103. Exactly one of
    // the two side panels must bear it; the test leaves open which.
    int unnamed = 0;
    for (const char* name : {"PanelHeadLeft/TextName", "PanelHeadRight/TextName"})
        unnamed += textOf(part(four, name)) == "V10103";
    EXPECT_EQ(unnamed, 1);
    four.removeFromParent();

    // In a game of two the same side 2 sits at the top, and the panels to the left and right are
    // hidden.
    SampleTable& two = open(ROOM_DANTIAO_ANQI);
    EXPECT_TRUE(shows(two, "PanelHeadBottom"));
    EXPECT_EQ(textOf(part(two, "PanelHeadTop/TextName")), "千里走单骑...");
    EXPECT_FALSE(shows(two, "PanelHeadLeft"));
    EXPECT_FALSE(shows(two, "PanelHeadRight"));
}

TEST_F(GameLayerTest, WhoRunsAwayStaysToBeSeenUntilTheEnd) {
    SampleTable& table = open(ROOM_SIGUO_ANQI);
    TableSession& session = TableSession::GetInstance();
    // The copy has to be made before the seat is cleared, as it is what still tells who sat there.
    // With it the left head stays through PLAY and OVER and goes at NONE, while seat 3, who didn't
    // leave, is seen throughout.
    session.m_adwSeatUinKept = session.m_adwSeatUin;
    session.resetPlayerOnlineInfoBySeat(2);
    for (const GAME_STATE state : {GAME_STATE_PLAY, GAME_STATE_OVER, GAME_STATE_NONE}) {
        GameModel::GetInstance().SetGameState(state);
        table.view->InitPlayerHeadView();
        EXPECT_EQ(shows(table, "PanelHeadLeft"), state != GAME_STATE_NONE);
        EXPECT_TRUE(shows(table, "PanelHeadRight"));
    }
}

TEST_F(GameLayerTest, APupilSeesHisPartner) {
    // It needs a name: an unnamed temporary would be gone at the end of this line, before the
    // table opens.
    const Playing tutorial(Play::Tutorial);
    SampleTable& table = open(ROOM_SIGUO_ANQI);
    for (const char* head : {"PanelHeadTop/ImageHead", "PanelHeadLeft/ImageHead"})
        EXPECT_TRUE(shows(table, head));
}

TEST_F(GameLayerTest, TellsHowGoodTheLineIs) {
    SampleTable& table = open(ROOM_SIGUO_ANQI);
    // A second copy of the colours in TableBar.cpp, so a change there has to be made here too. The
    // cases below lie on both sides of its limits: 199 and 200, 699 and 700, 1000 and 1001.
    const engine::Colour green{139, 227, 92}, yellow{255, 210, 62}, red{255, 90, 69};
    const struct {
        int ping;
        const char* text;
        engine::Colour colour;
    } kCases[] = {{0, "0ms", green},      {199, "199ms", green},  {200, "200ms", yellow},
                  {500, "500ms", yellow}, {699, "699ms", yellow}, {700, "700ms", red},
                  {1000, "1000ms", red},  {1001, ">1s", red}};
    for (const auto& [ping, text, colour] : kCases) {
        engine::notices().post(NOTIFY_PING, ping);
        EXPECT_EQ(textOf(part(table, "Ping")), text);
        EXPECT_EQ(part(table, "Ping")->colour(), colour) << ping;
    }
    // The last case left 1001 on the label. Setting up the view again with another board must keep
    // that text.
    table.view->InitUI(*engine::make<NewChessBoardLayer>(ChessLogic::Singleton()), "");
    EXPECT_EQ(textOf(part(table, "Ping")), ">1s") << "a new board doesn't mend the line";
}

TEST_F(GameLayerTest, TracksLostPiecesWhereFourPlay) {
    GameModel& room = GameModel::GetInstance();
    room.m_bRecordChessOn = true;
    // Seat 3 is counted first, yet its dot comes last below, because the panel goes through the
    // opponents and not through the order of counting.
    room.AddRecordChess(3, 9);
    for (int i = 0; i < 3; ++i) room.AddRecordChess(2, 16);
    for (const GameRoomType type : {ROOM_SIGUO_ANQI, ROOM_DANTIAO_ANQI}) {
        SampleTable& table = open(type);
        EXPECT_FALSE(shows(table, "PanelRecordChess")) << "the server hasn't told yet";
        // The number is the kind being counted. 16 is a tracked kind, hence the frame
        // "ImageSelect" appears around its column.
        engine::notices().post(NOTIFY_ON_RECORD_CHESS, 16);
        EXPECT_EQ(shows(table, "PanelRecordChess"), !isForTwo(type));
        if (isForTwo(type)) break;
        EXPECT_TRUE(shows(table, "ImageSelect"));
        std::vector<engine::Vec2> dots;
        for (const auto& dot : part(table, "Image_7")->children()) dots.push_back(dot->position());
        // Three of kind 16 for the left opponent rise from 154 in steps of 20; the single 9 of the
        // right one starts at 56.
        EXPECT_THAT(dots, testing::ElementsAre(engine::Vec2{136, 154}, engine::Vec2{136, 174},
                                               engine::Vec2{136, 194}, engine::Vec2{9, 56}));
        table.removeFromParent();
    }
}

TEST_F(GameLayerTest, ShowsWhatHasBecomeOfAPlayer) {
    SampleTable& table = open(ROOM_SIGUO_ANQI);
    const struct {
        HeadTag tag;
        bool isOut;
    } kCases[] = {{HeadTag::Dead, true},
                  {HeadTag::Offline, false},
                  {HeadTag::Surrendered, true},
                  {HeadTag::RanAway, true}};
    // Taken before the first tag. The short scene adds a child to the panel, and after three
    // seconds the number must be the same again, while the tag itself stays.
    const std::size_t before = part(table, "PanelHeadLeft")->children().size();
    for (const auto& [tag, isOut] : kCases) {
        table.view->ShowHeadTag(2, tag);
        EXPECT_TRUE(shows(table, "PanelHeadLeft/Image_tag"));
        // Being offline leaves the arm bright, since that player is still in the game; the other
        // three tags darken it.
        EXPECT_EQ(shows(table, "ArmLeft/Dark"), isOut) << int(tag);
        EXPECT_FALSE(shows(table, "PanelHeadRight/Image_tag"));
        seconds(3);
        EXPECT_EQ(part(table, "PanelHeadLeft")->children().size(), before) << "what befell him is over";
        EXPECT_TRUE(shows(table, "PanelHeadLeft/Image_tag"));
    }
    table.view->HideHeadTag(2);
    EXPECT_FALSE(shows(table, "PanelHeadLeft/Image_tag"));
    EXPECT_FALSE(shows(table, "ArmLeft/Dark"));
    // There is no seat 200. Nothing is expected here but that the call returns.
    table.view->ShowHeadTag(200, HeadTag::Dead);
}

TEST_F(GameLayerTest, HandsOnWhatThePlayerTouches) {
    SampleTable& table = open(ROOM_SIGUO_ANQI);
    const auto touchAll = [&] {
        // Emptied first, so that each round reports its own taps. The words come in the order of
        // tapping, and the 2 at the end is the seat whose head was touched.
        table.actions.touched.clear();
        for (const char* name : {"BtnSkip", "BtnGiveUp", "BtnForPeace", "BtnChat", "PanelHeadLeft/ImageHead"})
            tap(*part(table, name));
        return table.actions.touched;
    };
    EXPECT_EQ(touchAll(), "pass surrender draw chat 2 ");
    table.view->lockButtons(true);
    EXPECT_EQ(touchAll(), "") << "the board is enlarged";
    table.view->lockButtons(false);
    table.view->Set3ButtonEnable(Button::Surrender, false);
    EXPECT_EQ(touchAll(), "pass draw chat 2 ");
}

TEST_F(GameLayerTest, MyClockIsSeenThoughTheEnlargedBoardCoversMe) {
    SampleTable& table = open(ROOM_SIGUO_ANQI);
    // Gives the seconds of the extra clock, or an empty text while it is hidden. It starts or
    // stops my clock on the way, so the order of the calls below matters.
    const auto secondsBeside = [&](std::optional<int> left) {
        table.view->showStepClock(0, left);
        return shows(table, "MyClock/TextSeconds") ? textOf(part(table, "MyClock/TextSeconds")) : "";
    };
    table.view->lockButtons(true);
    EXPECT_EQ(secondsBeside(12), "");
    table.board->boardNode().setPosition({568, 195});  // dragged over his head
    EXPECT_EQ(secondsBeside(11), "11");
    EXPECT_EQ(secondsBeside({}), "");
    EXPECT_EQ(secondsBeside(20), "20");
    // The clock still runs at 20 here; the extra one goes because the board is small again and no
    // longer covers my head.
    table.view->lockButtons(false);
    EXPECT_FALSE(shows(table, "MyClock"));
}

// In the place of the one opposite, who isn't there yet.
TEST_F(GameLayerTest, OffersToInviteAFriendBeforeAGameOfFour) {
    const struct {
        GameRoomType room;
        LoginType login;
        GAME_STATE state;
        bool offers;
    } kCases[] = {
        {ROOM_SIGUO_ANQI, LoginType::Zank, GAME_STATE_NONE, true},
        {ROOM_SIGUO_MINGQI, LoginType::Lurvi, GAME_STATE_OVER, true},
        {ROOM_SIGUO_ANQI, LoginType::Guest, GAME_STATE_NONE, false},
        {ROOM_DANTIAO_ANQI, LoginType::Zank, GAME_STATE_NONE, false},
        {ROOM_SIGUO_ANQI, LoginType::Zank, GAME_STATE_READY, false},
        {ROOM_SIGUO_ANQI, LoginType::Zank, GAME_STATE_PLAY, false},
    };
    // The login is set before the table opens, because the view decides during its setup. The last
    // four cases each differ from the first in one thing, be it login, room or state, and that
    // alone withdraws the offer.
    for (const auto& [room, login, state, offers] : kCases) {
        LoginInfoManager::GetInstance().setLoginType(login);
        SampleTable& table = open(room, state);
        EXPECT_EQ(shows(table, "Btn_InviteFriend"), offers) << room << ' ' << state;
        table.removeFromParent();
    }
}

TEST_F(GameLayerTest, RunsOneClockAndStopsIt) {
    SampleTable& table = open(ROOM_SIGUO_ANQI);
    table.view->showStepClock(3, 9);
    EXPECT_EQ(textOf(part(table, "PanelHeadRight/TextSeconds")), "9");
    EXPECT_TRUE(shows(table, "ArmRight/Light"));
    EXPECT_FALSE(shows(table, "PanelHeadLeft/Clock"));
    EXPECT_EQ(part(table, "PanelHeadRight/Second10")->opacity(), 0);
    EXPECT_EQ(part(table, "PanelHeadRight/Second9")->opacity(), 255);
    // Nobody calls showStepClock again: the ring plays on from 9 seconds left, and one second
    // later its 9 has faded.
    seconds(1);
    EXPECT_EQ(part(table, "PanelHeadRight/Second9")->opacity(), 0) << "it goes on by itself";
    table.view->showStepClock(3, std::nullopt);
    EXPECT_FALSE(shows(table, "PanelHeadRight/Clock"));
    EXPECT_FALSE(shows(table, "ArmRight/Light"));
}

TEST_F(GameLayerTest, HasAllThatItLooksFor) {
    // Drops the names that were sought in vain before this test, so that the list at the end
    // speaks of this table alone.
    engine::takeMissingNames();
    SampleTable& table = open(ROOM_SIGUO_ANQI);
    table.view->showRoundTimer(30);
    table.view->waitOtherPlayersJoin(true);
    table.view->showReconnectTips(15);
    // The second call finds the window open already, which is the usual case while the seconds
    // count down.
    table.view->showReconnectTips(14);
    EXPECT_TRUE(isOpen(UI_TYPE_LOBBY_RECONNECT));
    table.removeFromParent();
    frames(2);
    EXPECT_FALSE(isOpen(UI_TYPE_LOBBY_RECONNECT)) << "it goes with the table";
    EXPECT_EQ(engine::takeMissingNames(), std::vector<std::string>());
}

}  // namespace
}  // namespace game

/*
 * Tests the model in two ways. GameModelTest feeds records and frames straight into
 * OnCommandDataRecv and looks at the seats, the state, the message box and what the Table screen
 * wrote down. RoomModelTest logs in to a local room server and plays from the seat to the result,
 * collecting notices in story. Both work on global models, so what a test reads has to be set up
 * afresh: seatAll empties the table first, and the rows of a case table close the screens they
 * opened.
 */
#include "game/models/room/GameModel.h"

#include <gmock/gmock.h>

#include "engine/loop/Ticker.h"
#include "engine/ui/Ui.h"
#include "game/board/messages/TestHall.h"
#include "game/board/referee/Notices.h"
#include "game/bridge/testing/OnlineTest.h"
#include "game/config/ConfigLoadModel.h"
#include "game/models/Models.h"
#include "game/models/player/PlayerModel.h"
#include "game/models/room/SelectFieldModel.h"
#include "game/models/room/TableScreen.h"
#include "game/notices/Rooms.h"
#include "game/notices/Table.h"
#include "game/shell/models/CXModelManager.h"
#include "game/shell/screens/MessageBoxUILayer.h"
#include "game/shell/screens/ScreenTest.h"
#include "game/shell/screens/ways/AroundGame.h"
#include "game/shell/screens/ways/AtTable.h"
#include "game/shell/screens/ways/Everywhere.h"
#include "game/shell/screens/ways/Table.h"
#include "game/text/StringParser.h"

namespace game {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;

// Writes down what it is asked for.
struct Table : UIBaseLayer, TestTable, TableScreen {
    Table() : UIBaseLayer({.type = UI_TYPE_GAME_CONTROLLER}) {}
    // Notes the event and whether the models had the game in scope at that moment; the table must
    // hear even the end before that scope closes.
    void hear(const GameEvent& event) override {
        note(event);
        heardInGame = isPlayed(Play::Game);
    }
    void InitPlayerHeadView() override { asked += "heads "; }
    void InitGroupGameUI() override { asked += "group "; }
    void removeChessSprite(int seat) override { asked += "without " + std::to_string(seat) + " "; }
    void refreshGameLayer() override { asked += "anew "; }
    void NotifyGameContinue() override {}
    void showTips(const std::string& text) override { asked += text + " "; }
    void GameLeaveTransitionProcess() override { asked += "leave "; }
    // Each noted call leaves its words and a space, so the tests can compare the calls and their
    // order as one text.
    std::string asked;
    bool heardInGame = false;
};

struct Matching : UIBaseLayer {
    Matching() : UIBaseLayer({.type = UI_TYPE_GAME_MATCH}) {}
};

constexpr std::uint32_t kMe = 10001;

// --- without a server

struct GameModelTest : ScreenTest {
    GameModelTest() {
        ConfigLoadModel::GetInstance().Init();
        PlayerModel::GetInstance().SetMyUin(kMe);
        model().Init();
        table = openScreen<Table>();
        addScreen(ways::CoinsLack, [this] { return coinsLack = true; });
    }

    static GameModel& model() { return GameModel::GetInstance(); }
    // The record type is deduced from the message number alone, because type_identity_t keeps the
    // second argument out of it; so callers can write the record as a bare list in braces.
    template <class Record>
    static void come(TamboHallCallbackID<Record> number, std::type_identity_t<Record> record) {
        model().OnCommandDataRecv({number, record});
    }
    static void come(const Frame& frame) {
        TCMD_GAME_MSG message{.iDataLen = std::int32_t(frame.size())};
        std::ranges::copy(frame, message.abyData.begin());
        come(SC_TAMBOHALL_GAME_MSG, message);
    }
    // I sit on the first chair, the others behind me in their order.
    static void seatAll(GameRoomType room) {
        // ClearTable also drops the kept seats, or GetServerSeat would still find players of the
        // row before. Player ids run from 300 and uins from kMe: chair 1 gets 301 and 10002.
        model().ClearTable();
        TableSession::GetInstance().m_nGameRoomType = room;
        for (std::int16_t chair = 0; chair < std::int16_t(sidesOf(room).size()); ++chair)
            come(SC_TAMBOHALL_USER_LIST,
                 {.iPlayerID = 300 + chair, .dwPlayerUin = kMe + chair, .nSeatID = chair});
    }
    static std::string boxText() {
        auto* box = UIManager::GetInstance().GetUILayer<MessageBoxUILayer>(UI_TYPE_MESSAGE_BOX);
        return box ? engine::textOf(box->find("Text_tips")) : "";
    }

    Table* table = nullptr;
    bool coinsLack = false;
};

TEST_F(GameModelTest, TwoPlayersSitOppositeEachOther) {
    seatAll(ROOM_DANTIAO_ANQI);
    // The room calls the second chair 1; ToNewSeatId makes it side 2, opposite side 0.
    EXPECT_THAT(model().m_adwSeatUin, ElementsAre(kMe, 0, kMe + 1, 0));
    EXPECT_EQ(TableSession::GetInstance().GetLocalSeatByUin(kMe + 1), 1) << "at the top of the table";
    EXPECT_EQ(model().GetUinByPlayerId(301), kMe + 1);
    // The id is narrowed to 16 bits: 0x1012D becomes 0x012D, which is 301.
    EXPECT_EQ(model().GetUinByPlayerId(0x10000 + 301), kMe + 1);
    EXPECT_TRUE(model().CheckAllPlayerSitDown());
    EXPECT_THAT(table->calls(), HasSubstr("myInfo 0; enter 10002"));

    // Sides end at 3. Chair 4 is refused entirely, so the newcomer gets neither a seat nor a
    // player record.
    come(SC_TAMBOHALL_USER_ENTER, {.iPlayerID = 305, .dwPlayerUin = 20000, .nSeatID = 4});
    EXPECT_EQ(model().GetServerSeat(20000), -1);
    EXPECT_FALSE(PlayerModel::GetInstance().GetPlayerInfo(20000)) << "there is no such seat";
}

TEST_F(GameModelTest, SomebodyLeaves) {
    const std::string gone = textOf("somebodyExit") + " ";
    // A row is one exit: the chair, the reason, and the state before and after. If another leaves
    // while he waits for a game, all chairs are emptied and he is back at NONE; in a running game
    // or behind the result only the one chair is emptied. Chair 127 tells that he himself has
    // gone: the chairs are emptied too, but the state stays READY.
    const struct {
        const char* when;
        GameRoomType room;
        GAME_STATE state;
        int chair, reason;
        GAME_STATE then;
        std::array<std::uint32_t, 4> uins;
        std::string asked;
    } kCases[] = {
        {"while all wait for the game",
         ROOM_SIGUO_ANQI,
         GAME_STATE_READY,
         1,
         0,
         GAME_STATE_NONE,
         {},
         "anew " + gone},
        {"in a game of two",
         ROOM_DANTIAO_ANQI,
         GAME_STATE_PLAY,
         1,
         0,
         GAME_STATE_PLAY,
         {kMe},
         "without 1 heads "},
        {"in a game that goes on without me",
         ROOM_SIGUO_ANQI,
         GAME_STATE_OVER,
         3,
         0,
         GAME_STATE_OVER,
         {kMe, kMe + 1, kMe + 2},
         "without 3 heads "},
        {"in a game of four",
         ROOM_SIGUO_ANQI,
         GAME_STATE_PLAY,
         3,
         0,
         GAME_STATE_PLAY,
         {kMe, kMe + 1, kMe + 2},
         "without 3 heads "},
        {"behind the result", ROOM_DANTIAO_ANQI, GAME_STATE_NONE, 1, 0, GAME_STATE_NONE, {kMe}, ""},
        {"for another table", ROOM_DANTIAO_ANQI, GAME_STATE_READY, 1, 6, GAME_STATE_NONE, {}, "anew " + gone},
        {"removed", ROOM_DANTIAO_ANQI, GAME_STATE_READY, 1, 2, GAME_STATE_NONE, {}, "anew " + gone},
        {"removed behind the result",
         ROOM_DANTIAO_ANQI,
         GAME_STATE_NONE,
         1,
         2,
         GAME_STATE_NONE,
         {kMe},
         textOf("ERR_STAND_UP") + " "},
        {"without a word", ROOM_DANTIAO_ANQI, GAME_STATE_NONE, 1, 8, GAME_STATE_NONE, {kMe}, ""},
        {"I myself", ROOM_DANTIAO_ANQI, GAME_STATE_READY, 127, 0, GAME_STATE_READY, {}, "heads "},
    };
    for (const auto& row : kCases) {
        SCOPED_TRACE(row.when);
        seatAll(row.room);
        model().SetGameState(row.state);
        openScreen<Matching>();
        table->asked.clear();
        come(SC_TAMBOHALL_USER_EXIT, {.iSeatID = row.chair, .iReason = row.reason});
        // Here the exit arrives by uin, as a board event. By now that player has no seat, so the
        // row must come out as if it had been told once; for 127 the uin belongs to nobody.
        GameManager::GetInstance().HandleGameEvent(USER_EXIT{kMe + row.chair});  // the same once more
        EXPECT_EQ(model().m_adwSeatUin, row.uins);
        EXPECT_EQ(model().GetServerSeat(kMe + 1) >= 0, true) << "results and names need him";
        EXPECT_EQ(model().GetGameState(), row.then);
        EXPECT_EQ(table->asked, row.asked);
        // The search screen closes when another's exit reaches him outside a game; it stays in a
        // running game and when the exit is his own.
        EXPECT_EQ(isOpen(UI_TYPE_GAME_MATCH), row.chair == 127 || model().isRunning());
        UIManager::GetInstance().Close(UI_TYPE_GAME_MATCH);
    }
}

// All stand up when one does, and what the others do may come late.
TEST_F(GameModelTest, WhoeverLeavesTheLastTableEndsNoNewSearch) {
    seatAll(ROOM_SIGUO_ANQI);
    model().SetGameState(GAME_STATE_READY);
    come(SC_TAMBOHALL_USER_EXIT, {.iSeatID = 1});
    EXPECT_EQ(model().GetGameState(), GAME_STATE_NONE);
    model().SetGameState(GAME_STATE_READY);
    openScreen<Matching>();
    // The first exit emptied all four chairs, so this one meets an empty chair and the new search
    // goes on.
    come(SC_TAMBOHALL_USER_EXIT, {.iSeatID = 2});
    EXPECT_EQ(model().GetGameState(), GAME_STATE_READY);
    EXPECT_TRUE(isOpen(UI_TYPE_GAME_MATCH));
}

TEST_F(GameModelTest, ARefusalIsReadAndHeMayTryAgain) {
    const auto sitDown = [](int result, const char* text) {
        // The result is passed unsigned: -1 goes in as 4294967295 and must still be read as the
        // timeout.
        come(SC_TAMBOHALL_SIT_DOWN_FAILED, {std::uint32_t(result), std::string_view(text)});
    };
    const auto getReady = [](int result, const char* text) {
        come(SC_TAMBOHALL_USER_READY, {result, 300, std::string_view(text)});
    };
    // Words from the server are shown as they came; without them the text is chosen by the code,
    // and 77, which has no text of its own, gets a general one with the number in it.
    const struct {
        void (*refuse)(int result, const char* text);
        int result;
        const char* text;
        std::string read;
    } kCases[] = {
        {sitDown, 10611, "桌子已满", "桌子已满"},
        {sitDown, 10805, "", textOf("ERR_SITDOWN") + textOf("ERR_CODE", {10805})},
        {sitDown, 10611, "", textOf("ERR_SITDOWN") + textOf("ERR_CODE", {10611})},
        {sitDown, -1, "", textOf("ERR_SITDOWN_TIMEOUT")},
        {sitDown, 13002, "", textOf("mattchFailed")},
        {sitDown, 77, "", textOf("SitDownFail", {77})},
        {getReady, 10614, "请先布阵", "请先布阵"},
        {getReady, 10802, "", textOf("ERR_TABLE_READY2") + textOf("ERR_CODE", {10802})},
        {getReady, 77, "", textOf("ERR_TABLE_READY", {77})},
        {getReady, 10810, "", ""},
    };
    for (const auto& row : kCases) {
        SCOPED_TRACE(row.result);
        model().SetGameState(GAME_STATE_READY);
        openScreen<Matching>();
        row.refuse(row.result, row.text);
        EXPECT_EQ(boxText(), row.read);
        EXPECT_EQ(model().GetGameState(), GAME_STATE_NONE);
        EXPECT_FALSE(isOpen(UI_TYPE_GAME_MATCH));
        // An open box would keep its text for the next row, where boxText could read the old
        // refusal.
        UIManager::GetInstance().Close(UI_TYPE_MESSAGE_BOX);
    }
    EXPECT_TRUE(coinsLack);

    model().SetGameState(GAME_STATE_READY);
    getReady(0, "");
    EXPECT_EQ(model().GetGameState(), GAME_STATE_READY);
}

TEST_F(GameModelTest, WhomTheRoomPutsOutReadsItFirst) {
    constexpr int kByHimself = 0, kRemoved = 2, kUnheardOf = 99;
    table->asked.clear();
    model().ScheduleReqSitDown(5);
    come(SC_TAMBOHALL_LEAVE_ROOM, {.iReason = kByHimself});
    EXPECT_EQ(boxText(), "");
    // Six seconds go past the five of the scheduled request. Leaving the room must have cancelled
    // it, otherwise the state would be READY.
    seconds(6);
    EXPECT_EQ(model().GetGameState(), GAME_STATE_NONE) << "there is no seat to ask for";
    for (const int reason : {kRemoved, kUnheardOf}) {
        come(SC_TAMBOHALL_LEAVE_ROOM, {.iReason = reason});
        EXPECT_EQ(boxText(), textOf("OnLeaveRoomErr2"));
        // The table is left only after his OK, so that he can read the reason first; until the tap
        // it has been asked for nothing.
        EXPECT_EQ(table->asked, "");
        tap(*UIManager::GetInstance().GetUILayer(UI_TYPE_MESSAGE_BOX)->find("Button_ok"));
        frames();
        EXPECT_EQ(std::exchange(table->asked, ""), "leave ");
    }
    come(SC_TAMBOHALL_LEAVE_ROOM, {.iReason = kRemoved, .szReason = "系统维护"});
    EXPECT_EQ(boxText(), "系统维护\n" + textOf("OnLeaveRoomErr2"));
}

TEST_F(GameModelTest, WhoeverLooksForOpponentsReadsThatHisAccountIsInUseElsewhere) {
    constexpr int kLoggedInElsewhere = 3;
    // Holds until the test ends, and meanwhile isPlayed(Play::FlipVariant) is true, so the room's
    // word is handled as for a player of the flip variant.
    const Playing flip(Play::FlipVariant);
    openScreen<Matching>();
    come(SC_TAMBOHALL_LEAVE_ROOM, {.iReason = kLoggedInElsewhere});
    EXPECT_EQ(boxText(), textOf("login_multilogin"));
    tap(*UIManager::GetInstance().GetUILayer(UI_TYPE_MESSAGE_BOX)->find("Button_ok"));
    frames();
    EXPECT_FALSE(isOpen(UI_TYPE_GAME_MATCH));
}

TEST_F(GameModelTest, TheTableHearsOfAGameWhileTheModelsKnowIt) {
    come(frameOf(NOTIFY_GAME_BEGIN{}));
    EXPECT_TRUE(table->heardInGame);
    come(frameOf(NOTIFY_GAME_END{}));
    EXPECT_TRUE(table->heardInGame) << "its end, too";
    EXPECT_FALSE(isPlayed(Play::Game));
    EXPECT_EQ(table->calls(), "begin -1; end 0 0 0 0 0 0");
}

TEST_F(GameModelTest, CoinsGoToWhoeverSatThere) {
    seatAll(ROOM_DANTIAO_ANQI);
    come(SC_TAMBOHALL_USER_EXIT, {.iSeatID = 1});
    // The second player has left already, yet the coins still reach him through the kept seats.
    // The sum is beyond 32 bits, so a narrowing on the way would show.
    come(SC_TAMBOHALL_PLAYER_MONEY_CHANGE, {.nSeatID = 1, .llChange = 30, .llMoney = 5'000'000'000});
    // Reason 7 also puts the change of 40 into the level-up reward. Seat 200 below does not exist,
    // and its message changes nothing.
    come(SC_TAMBOHALL_PLAYER_MONEY_CHANGE, {.nSeatID = 0, .nReason = 7, .llChange = 40, .llMoney = 900});
    come(SC_TAMBOHALL_PLAYER_MONEY_CHANGE, {.nSeatID = 200, .llMoney = 1});
    PlayerModel& players = PlayerModel::GetInstance();
    EXPECT_EQ(players.GetPlayerInfo(kMe + 1)->llCoin, 5'000'000'000);
    EXPECT_EQ(players.GetMyInfo()->llCoin, 900);
    EXPECT_EQ(players.getLevelUpReward(), 40);
}

TEST_F(GameModelTest, PartnersGiveUpTogether) {
    seatAll(ROOM_SIGUO_ANQI);
    PlayerModel::GetInstance().GetPlayerInfo(kMe + 2)->strDisplayNick = "小红";
    PeaceQuestion asked;
    addScreen(ways::Peace, [&](const PeaceQuestion& question) {
        asked = question;
        return true;
    });
    come(frameOf(REQ_GIVE_UP{2}));
    EXPECT_EQ(asked.name + asked.text, "小红" + textOf("ReqGiveUpTip"));
    for (const std::string name : {"小红", "小红", ""}) {  // the third time he hears nothing of it
        // Emptied each time, so that a question he is spared leaves the name empty. The two
        // refusals that count are given in this loop; the question above got no answer.
        asked = {};
        come(frameOf(REQ_GIVE_UP{2}));
        EXPECT_EQ(asked.name, name);
        if (asked.answer) asked.answer(false);
    }
    come(frameOf(DENY_GIVE_UP{3}));
    // Side 3 is uin 10001 + 3 and has no nick here, so he is called V10004.
    EXPECT_EQ(boxText(), "V10004" + textOf("ResDenyGiveUpTip"));
    UIManager::GetInstance().Close(UI_TYPE_MESSAGE_BOX);
    come(frameOf(GIVE_UP_STATUS{3}));
    EXPECT_EQ(boxText(), "");
    come(frameOf(GIVE_UP_STATUS{1}));
    EXPECT_EQ(boxText(), textOf("PlayerOfflineTip"));
}

TEST_F(GameModelTest, CountsLostPiecesUpToTheirNumber) {
    constexpr int kGeneral = 9, kSmall = 2, kNoPiece = 0;
    DEAD_COUNTS kept;
    kept.third[kSmall] = 1;
    come(frameOf(NOTIFY_DEADCOUNT(kept)));
    // Code 2 starts at 1 and would reach 4, code 9 would reach 3; they stop at 2 and 1. Codes 0,
    // 32 and -1 have a maximum of 0 and are passed over.
    for (int i = 0; i < 3; ++i)
        for (int code : {kGeneral, kSmall, kNoPiece, 32, -1}) model().AddRecordChess(3, code);
    EXPECT_EQ(model().GetRecordChess(3, kGeneral), 1);
    EXPECT_EQ(model().GetRecordChess(3, kSmall), 2);
    EXPECT_EQ(model().GetRecordChess(3, kNoPiece), 0);
    model().ClearOneRecordChess(3, kSmall);
    model().MinusRecordChess(3, kSmall);
    EXPECT_EQ(model().GetRecordChess(3, kSmall), 0);
    EXPECT_EQ(model().GetRecordChess(4, kGeneral), 0);
    come(frameOf(NOTIFY_DEADCOUNT()));
    EXPECT_FALSE(model().m_bRecordChessOn);
}

// --- against the local room server

struct RoomModelTest : OnlineTest {
    RoomModelTest() {
        engine::files().setWritable(phone.folder.string());  // with the servers' key
        UIManager::GetInstance().EnterScene(open());
        installModels();
        CXModelManager::GetInstance().Init();
        // beginGame advances the rooms by this same second, so a game starts without a long wait.
        server.rooms.patience = std::chrono::seconds(1);
        server.rooms.onFrame = [this](const localserver::Guest&, const Frame& frame) { ++frames[frame[0]]; };
        addScreen(ways::Table, [this] { return (table = openScreen<Table>()) != nullptr; });
        const auto hear = [this](const auto& notice) {
            // The notice is held by reference, so only notices that outlive the fixture may be
            // passed to hear.
            engine::notices().observe(&ear, notice,
                                      [this, &notice] { story += notice.name + std::string(" "); });
        };
        hear(NOTIFY_ON_USER_ENTER_BEFORE_ME);
        hear(NOTIFY_ON_USER_ENTER_AFTER_ME);
        hear(NOTIFY_ON_GAME_CONTEXT);
        hear(NOTIFY_ON_MOVE_RESULT);
        hear(NOTIFY_ON_GAME_OVER);
        hear(NOTIFY_ON_GAMEEND);
        hear(NOTIFY_ON_GAME_PLAYER_MONEY_CHANGED);
        hear(NOTIFY_ONLEAVEROOM);
    }
    // The way to the table captures this fixture, so the screens are forgotten before its members
    // go.
    ~RoomModelTest() override { forgetScreens(); }

    static GameModel& model() { return GameModel::GetInstance(); }
    bool hears(const engine::Notice<>& notice) {
        // Looks through the whole story: a notice from earlier is found at once, so clear the
        // story where a new one is meant.
        return stepUntil([&] { return story.find(notice.name) != story.npos; });
    }
    bool is(GAME_STATE state) {
        return stepUntil([&] { return model().GetGameState() == state; });
    }

    void sitDown() {
        logIn("lurvi-ming");
        ASSERT_TRUE(stepUntil([&] { return PlayerModel::GetInstance().GetMyInfo() != nullptr; }));
        SelectFieldModel::GetInstance().ReqEnterGame(10087);
        ASSERT_TRUE(stepUntil([&] { return table != nullptr; }));
        model().ScheduleReqSitDown(5);
        engine::ticker().step(6);
        ASSERT_TRUE(hears(NOTIFY_ON_USER_ENTER_BEFORE_ME));
    }
    void beginGame() {
        ChessLogic::Singleton().SetRoomType(ROOM_DANTIAO_ANQI);
        ChessLogic::Singleton().LoadGameLayout();
        GameManager::GetInstance().SendGameLayout();
        // The layout has to be accepted first: he must be told as ready before the server's time
        // is moved on.
        ASSERT_TRUE(stepUntil([&] { return model().m_abReady[0]; }));
        server.rooms.advance(std::chrono::seconds(1));
        ASSERT_TRUE(is(GAME_STATE_PLAY));
    }
    void comeMove(std::int32_t id) {
        MOVE_RESULT move;
        move.cCurOrder = 2;
        move.iSeqID = id;
        move.path = {{}, {}};
        const Frame frame = frameOf(move);
        const int before = moves();
        server.rooms.tell(kMe, 15815, localserver::Table::gameData(frame));
        // Waits until this move has been told, so that the moves of a test are heard one by one in
        // the order given.
        ASSERT_TRUE(stepUntil([&] { return moves() > before; }));
    }
    int moves() const {
        int count = 0;
        // at goes one past the start of each find, or the same notice would be found forever.
        for (std::size_t at = 0; (at = story.find(NOTIFY_ON_MOVE_RESULT.name, at)) != story.npos; ++at)
            ++count;
        return count;
    }

    Table* table = nullptr;
    std::map<int, int> frames;
    engine::Ref ear;
    std::string story;
};

TEST_F(RoomModelTest, FromTheSeatToTheResultAndOut) {
    sitDown();
    EXPECT_EQ(model().GetGameState(), GAME_STATE_READY);
    beginGame();
    EXPECT_THAT(story, HasSubstr(NOTIFY_ON_USER_ENTER_AFTER_ME.name));
    EXPECT_TRUE(isPlayed(Play::Game));
    EXPECT_TRUE(model().CheckAllPlayerSitDown());

    story.clear();
    model().ReqGiveUp();
    ASSERT_TRUE(is(GAME_STATE_NONE));
    EXPECT_EQ(story,
              "NOTIFY_ON_GAME_OVER NOTIFY_ON_GAME_PLAYER_MONEY_CHANGED "
              "NOTIFY_ON_GAME_PLAYER_MONEY_CHANGED NOTIFY_ON_GAMEEND ");
    EXPECT_FALSE(isPlayed(Play::Game));
    EXPECT_THAT(model().m_abOut, testing::Each(false));
    EXPECT_EQ(PlayerModel::GetInstance().GetMyInfo()->llCoin, server.rooms.find(kMe)->money());

    model().ReqLeaveGame();
    EXPECT_TRUE(hears(NOTIFY_ONLEAVEROOM));
    EXPECT_THAT(table->asked, testing::EndsWith("leave "));
    EXPECT_EQ(TableSession::GetInstance().GetMyServerSeat(), -1);
    EXPECT_FALSE(MessageBoxUILayer::Asks(&model())) << "he knows that he has left";
}

TEST_F(RoomModelTest, ALostMoveIsAskedForOnce) {
    sitDown();
    beginGame();
    // 5 is taken as the first number and 6 follows it; 8 shows that 7 is missing, and the context
    // is asked for. Its arrival restarts the numbers, so 9 and 10 ask for nothing, and one such
    // request is counted.
    for (int id : {5, 6, 8}) comeMove(id);
    EXPECT_TRUE(hears(NOTIFY_ON_GAME_CONTEXT));
    for (int id : {9, 10}) comeMove(id);
    EXPECT_EQ(frames[SID_GAME_CONTEXT], 1);
}

TEST_F(RoomModelTest, ChatEndsWhereItsTextEnds) {
    sitDown();
    std::string longOne;
    // 700 characters of three bytes make 2100 bytes. The 1011 expected below are 337 whole
    // characters, as many as fit behind the chat's head.
    for (int i = 0; i < 700; ++i) longOne += "棋";
    table->calls();
    std::string heard;
    const auto says = [&](const std::string& text) {
        model().SendChatMsg(text);
        heard.clear();
        stepUntil([&] { return (heard += table->calls()).find("chat") != heard.npos; });
        return heard;
    };
    EXPECT_EQ(says(longOne), "chat 10001 " + longOne.substr(0, 1011)) << "no half characters";
    EXPECT_EQ(says("好"), "chat 10001 好");
    EXPECT_EQ(says(""), "chat 10001 ");
}

}  // namespace
}  // namespace game

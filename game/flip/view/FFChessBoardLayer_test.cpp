/*
 * Drives the real board, rules and game logic with touches and server messages, and compares what
 * reaches the test room: requests, tips and questions, besides the recorded sounds. The fixture
 * lays out a few pieces on an otherwise empty board, with red to move. Reading requests, calls or
 * sounds also empties them, so each check sees what has happened since the last one. Time passes
 * only through seconds() and frames(), which lets a test look at a move or an announcement half
 * way. The tests of the menu build on the same fixture, while the one of the table of pieces needs
 * none.
 */
#include "game/flip/view/FFChessBoardLayer.h"

#include <gmock/gmock.h>

#include "engine/media/Sound.h"
#include "game/flip/messages/TestFFRoom.h"
#include "game/flip/view/FFChessNumTableLayer.h"
#include "game/flip/view/FanfanMenu.h"
#include "game/playing/Playing.h"
#include "game/shell/screens/ScreenTest.h"
#include "game/shell/screens/ways/AtTable.h"
#include "game/text/StringParser.h"

namespace game {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

// The first and the third are neighbours, so a chosen kMarshal can reach kMine in one step; {1, 7}
// is a camp, on which the test of the explanations relies.
constexpr stBoardPos kMarshal{0, 6}, kRival{0, 3}, kMine{1, 6}, kFlag{1, 7}, kHidden{4, 0}, kEmpty{0, 5};

// I play red, and it is my turn. Most of the board is empty.
struct FFChessBoardTest : ScreenTest {
    static constexpr std::uint32_t kMe = 10001, kOpponent = 10002;

    FFChessBoardTest() {
        StringParser::getInstance().initWithString(
            "<resources><string name='FFCannotMoveMine'>fixed</string><string "
            "name='FFCannotMoveFlag'>flag</string>"
            "<string name='FFCannotAttackMine'>mine</string><string name='FFCannotAttackFlag'>%d "
            "mines</string>"
            "<string name='FFCannotAttackMine2'>lowest too</string>"
            "<string name='FFCannotAttackFlag2'>only the lowest</string>"
            "<string name='FFCannotAttackYing'>camp</string><string name='FFCanAttackFlag'>free</string>"
            "<string name='can_not_surrender'>{0} steps</string><string name='notselfturn'>his turn</string>"
            "<string name='can_not_request_peace'>{0} steps</string>"
            "<string name='FFGameStartTips'>colours</string><string "
            "name='FFReqSurrender'>surrender?</string></resources>");
        game.connect(room);
        room.gameTable.shown = board.get();
        Players::GetInstance().me = kMe;
        TableSession::GetInstance().m_adwSeatUin = {kMe, kOpponent, 0, 0};
        // The rules belong to the one shared game, so what an earlier test left on the board has
        // to go first.
        rule.m_astChessNode = {};
        rule.StartGame(0);
        rule.ResolveSides({FF_SIDE_RED, FF_SIDE_BLUE});
        put(kMarshal, FF_SIDE_RED, FF_CHESS_MARSHAL);
        put(kRival, FF_SIDE_BLUE, FF_CHESS_GENERAL);
        put(kMine, FF_SIDE_BLUE, FF_CHESS_MINE);
        put(kFlag, FF_SIDE_RED, FF_CHESS_FLAG);
        rule.at(kHidden) = FFFaceDown;
        board->setPosition({568, 320});
        scene->add(board);
        // The board was made as a member, before this body laid out the pieces; this makes it read
        // them.
        board->InitChessBoard();
        seconds(0.6f);  // until it is out of the dark
        // Throws away what the setting up itself has caused.
        room.calls();
    }
    void put(stBoardPos cell, eChessSide side, eChessType type) { rule.at(cell) = {true, true, side, type}; }
    void touch(stBoardPos cell) { tap(board->worldOf(cell)); }
    void hear(const std::string& hex) { game.OnGameMessage(bytesOf(hex)); }
    void passTheTurn() { hear("3a 00 0700  00 01 00"); }
    std::vector<std::string> sounds() { return std::exchange(heard.effects, {}); }

    TestFFRoom room;
    // The board's default argument takes the same instance, so changes to the rules here are seen
    // by the board.
    CXGameLogic& game = CXGameLogic::GetInstance();
    CXGameRule& rule = game.m_GameRule;
    engine::SilentSound& heard = engine::recordSound();
    engine::Own<FFChessBoardLayer> board = engine::make<FFChessBoardLayer>();
};

TEST_F(FFChessBoardTest, ATouchFlipsSelectsAndMoves) {
    touch(kHidden);
    EXPECT_THAT(room.requests(), ElementsAre("380006000400"));
    // With the answer due, neither another flip nor a choice followed by a move gets through.
    touch({4, 0});
    touch(kMarshal);
    touch(kEmpty);
    EXPECT_THAT(room.requests(), IsEmpty()) << "the answer is due";

    // The refusal of the flip makes the board listen again.
    hear("38 00 1000  00 00*7 01000000");  // refused
    touch(kMarshal);
    touch(kEmpty);
    ASSERT_EQ(room.requests().size(), 1);
    hear("39 00 1000  00 00*7 02000000");
    // After the refused move no second touch on the piece is needed: the request goes from {0, 6}
    // to {0, 3}.
    touch(kRival);  // it is still chosen
    EXPECT_EQ(room.requests().at(0).substr(0, 24), "39002a000006000303000000");

    passTheTurn();
    touch(kHidden);
    EXPECT_THAT(room.requests(), IsEmpty()) << "it is his turn";
}

TEST_F(FFChessBoardTest, BetweenCellsThereIsNothing) {
    const auto beside = [this](float x, float y) {
        // A step (x, y) on the picture is (-y, x) on the screen, because of the quarter turn.
        return board->worldOf(kHidden) + engine::Vec2{-y, x};  // the board is turned
    };
    // One beyond the half width of 48, then one beyond the half height of 22; the last point is
    // one inside both. The neighbouring cells begin further off, so the first two hit nothing.
    tap(beside(-49, 0));
    tap(beside(0, -23));
    EXPECT_THAT(room.requests(), IsEmpty());
    tap(beside(-47, -21));
    EXPECT_EQ(room.requests().size(), 1);
}

TEST_F(FFChessBoardTest, WhatMayNotBeDoneIsExplained) {
    const auto tipFor = [this](stBoardPos cell) {
        touch(cell);
        return room.calls();
    };
    EXPECT_EQ(tipFor(kFlag), "'flag' 2 ");
    // Without a chosen piece TryMoveChess() gives up before it looks for a reason.
    EXPECT_EQ(tipFor(kMine), "") << "nothing is chosen";
    touch(kMarshal);
    EXPECT_EQ(tipFor(kMine), "'mine' 2 ");

    put(kMine, FF_SIDE_BLUE, FF_CHESS_FLAG);
    // Two of the three mines are gone, so the text has to say 1.
    rule.m_ucDeadCount[FF_SIDE_BLUE][FF_CHESS_MINE] = 2;
    EXPECT_EQ(tipFor(kMine), "'1 mines' 2 ");
    // An open enemy in a camp is spared whatever its rank; it takes the cell of the red flag here.
    put({1, 7}, FF_SIDE_BLUE, FF_CHESS_ENGINEER);
    EXPECT_EQ(tipFor({1, 7}), "'camp' 2 ");
    EXPECT_THAT(room.requests(), IsEmpty());

    rule.m_ucDeadCount[FF_SIDE_BLUE][FF_CHESS_MINE] = 3;
    // All mines are gone, but now just the lowest piece may take the flag and a marshal is chosen,
    // so the reason changes. With the setting back at 0 the same touch becomes a request.
    rule.m_stSetting.nLowestTakesFlag = 1;
    EXPECT_EQ(tipFor(kMine), "'only the lowest' 2 ");
    EXPECT_THAT(room.requests(), IsEmpty());
    rule.m_stSetting.nLowestTakesFlag = 0;
    touch(kMine);
    EXPECT_EQ(room.requests().size(), 1);
}

TEST_F(FFChessBoardTest, AGuardedFlagIsNotMarkedForABomb) {
    put(kMarshal, FF_SIDE_RED, FF_CHESS_BOMB);
    put(kMine, FF_SIDE_BLUE, FF_CHESS_FLAG);
    const auto marks = [this](std::uint8_t minesGone) {
        rule.m_ucDeadCount[FF_SIDE_BLUE][FF_CHESS_MINE] = minesGone;
        touch(kMarshal);
        // Counts hidden nodes as well. The board's standing marks are there in both counts, so the
        // difference comes from the targets alone.
        const std::function<int(const engine::Node&)> count = [&count](const engine::Node& node) {
            int nodes = 1;
            for (const auto& child : node.children()) nodes += count(*child);
            return nodes;
        };
        return count(*board);
    };
    // With the third mine gone the flag becomes one more target. Choosing the piece again clears
    // the old targets, so the counts don't add up and may be taken in either order.
    EXPECT_EQ(marks(2) + 1, marks(3));
}

TEST_F(FFChessBoardTest, TheFirstFlipWaitsUntilTheTableIsPresented) {
    // Back to the flipping stage with no step made, the one situation in which SetCanStartOpen()
    // counts.
    rule.StartGame(0);
    board->SetCanStartOpen(false);
    touch(kHidden);
    EXPECT_THAT(room.requests(), IsEmpty());
    board->SetCanStartOpen(true);
    touch(kHidden);
    EXPECT_EQ(room.requests().size(), 1);
}

TEST_F(FFChessBoardTest, AMoveSoundsLikeWhatComesOfIt) {
    struct {
        const char* what;
        eChessNodeVSResult result;
        // FF_CHESS_UNKNOWN as a target stands for an empty cell. The same result, FF_VS_WIN, thus
        // covers a plain move, a capture and a cleared mine.
        eChessType attacker, target;  // of his piece, and of mine
        const char* sound;
    } const moves[] = {
        {"plain", FF_VS_WIN, FF_CHESS_BOMB, FF_CHESS_UNKNOWN, "music/move.mp3"},
        {"taken", FF_VS_WIN, FF_CHESS_BRIGADE, FF_CHESS_PLATOON, "music/eat.mp3"},
        {"mine cleared", FF_VS_WIN, FF_CHESS_ENGINEER, FF_CHESS_MINE, "music/diggled.mp3"},
        {"lost", FF_VS_LOSE, FF_CHESS_BOMB, FF_CHESS_FLAG, "music/eat.mp3"},
        {"my marshal", FF_VS_BOTH_DIE, FF_CHESS_BOMB, FF_CHESS_MARSHAL, "music/bomb40.mp3"},
        {"bombed", FF_VS_BOTH_DIE, FF_CHESS_BOMB, FF_CHESS_GENERAL, "music/bomb.mp3"},
        {"ran into a bomb", FF_VS_BOTH_DIE, FF_CHESS_GENERAL, FF_CHESS_BOMB, "music/bomb.mp3"},
        {"equals", FF_VS_BOTH_DIE, FF_CHESS_GENERAL, FF_CHESS_GENERAL, "music/dead.mp3"},
    };
    for (const auto& move : moves) {
        const stChessNode his{true, true, FF_SIDE_BLUE, move.attacker};
        const stChessNode mine{true, true, FF_SIDE_RED, move.target};
        sounds();
        // Handed straight to the board, past the rules: the sound depends on the step's own nodes,
        // not on the position.
        board->DoMoveChess({FF_STEP_MOVE,
                            move.result,
                            {4, 5},
                            {4, 6},
                            his,
                            move.target == FF_CHESS_UNKNOWN ? stChessNode{} : mine},
                           {FF_DIR_DOWN});
        EXPECT_THAT(sounds(), IsEmpty()) << "it is on its way";
        // One step takes 0.08 seconds, so by now it has arrived, and not before the check above.
        seconds(0.2f);
        EXPECT_THAT(sounds(), ElementsAre(move.sound)) << move.what;
    }
}

TEST_F(FFChessBoardTest, WhoTakesTheLastMineReadsThatTheFlagIsFree) {
    // Two mines are gone already; the move below takes the third. The tip waits for the arrival,
    // hence the pause after it.
    rule.m_ucDeadCount[FF_SIDE_BLUE][FF_CHESS_MINE] = 2;
    put(kMarshal, FF_SIDE_RED, FF_CHESS_ENGINEER);
    hear("39 00 1100  01 11 60 61 03 97 01 00 01000000 02");
    seconds(0.3f);
    EXPECT_EQ(room.calls(), "'free' 4 ");
}

TEST_F(FFChessBoardTest, OnceTheGameIsOverNobodyReadsThatTheFlagIsFree) {
    rule.m_ucDeadCount[FF_SIDE_BLUE][FF_CHESS_MINE] = 2;
    put(kMarshal, FF_SIDE_RED, FF_CHESS_ENGINEER);
    hear("39 00 1100  01 11 60 61 03 97 01 00 01000000 02");
    // Comes while the engineer is still walking, as no time has passed since the move. His arrival
    // then finds a game that is no longer played, and ShowTips() keeps silent.
    hear("3b 00 f800  03 01 00*242");  // the opponent has gone
    // Drops what the end of the game itself has caused, so that the last check sees the arrival
    // alone.
    room.calls();
    seconds(0.3f);
    EXPECT_EQ(room.calls(), "");
}

TEST_F(FFChessBoardTest, WhoBeginsIsAnnouncedOnceAGame) {
    rule.StartGame(0);
    // The second round shows that InitChessBoard() allows the announcement again.
    for (int game = 0; game < 2; ++game) {
        board->InitChessBoard();
        room.calls();
        board->PlayGameStartTipAction();
        seconds(1);
        // The first one ends after 1.6 seconds. Had this call started it anew, it would last until
        // 2.6 and the light would be missing at 2.
        board->PlayGameStartTipAction();
        EXPECT_EQ(room.calls(), "");
        seconds(1);
        EXPECT_EQ(room.calls(), "light ");
    }
    // No new game is needed for this one: it has a flag of its own, untouched by the announcement
    // of the first flip.
    rule.ResolveSides({FF_SIDE_RED, FF_SIDE_BLUE});
    board->PlayGameStartTipAction();
    // The announcement takes 4.1 seconds, and the tip follows it.
    seconds(4.5f);
    EXPECT_EQ(room.calls(), "'colours' 4 ");

    board->InitChessBoard();
    board->PlayGameStartTipAction();
    // Cuts the announcement short, and the tip comes at once, without any time passing.
    board->DoMoveChess({FF_STEP_MOVE, FF_VS_WIN, kMarshal, kEmpty, rule.at(kMarshal), {}}, {FF_DIR_UP});
    EXPECT_EQ(room.calls(), "'colours' 4 ") << "whoever begins has moved";
}

TEST(FFChessNumTableTest, PiecesStandBelowAndThoseThatAreGoneAbove) {
    CXGameRule::Counts open{}, dead{};
    open[FF_SIDE_BLUE][FF_CHESS_ENGINEER] = 1;
    dead[FF_SIDE_BLUE][FF_CHESS_ENGINEER] = 1;
    dead[FF_SIDE_BLUE][FF_CHESS_MARSHAL] = 1;
    // Of the other side, so the blue table must leave these two out: three marks are expected, not
    // five.
    open[FF_SIDE_RED][FF_CHESS_BOMB] = 2;
    const auto table = engine::make<FFChessNumTableLayer>(FF_SIDE_BLUE);
    std::vector<engine::Vec2> places;
    // Filled twice to show that the marks are replaced, not added to.
    for (int k = 0; k < 2; ++k) table->InitView(open, dead);
    for (const auto& mark : table->children()) places.push_back(mark->position());
    // The lost marshal has the column at 14 to himself and stands at the bottom; the two engineers
    // share the one at 222, one above the other.
    EXPECT_THAT(places, ElementsAre(engine::Vec2{14, 32}, engine::Vec2{222, 32}, engine::Vec2{222, 64}));
    table->InitView({}, {});
    EXPECT_THAT(table->children(), IsEmpty());
}

struct FanfanMenuTest : FFChessBoardTest {
    std::optional<Playing> isRunning{Play::Game};

    void choose(const char* button) {
        auto* menu = openScreen<FanfanMenu>();
        tap(*menu->find(button));
        // Gives the menu time to close, which it must do whatever was chosen.
        frames(2);
        EXPECT_FALSE(isOpen(UI_TYPE_FANFAN_MENU));
    }
};

TEST_F(FanfanMenuTest, NobodyGivesUpInTheOpeningOrInAnothersTurn) {
    // Twenty steps are still too few; the next test gets its question with 21.
    rule.m_vecChessStep.resize(20);
    choose("BtnGiveUp");
    choose("BtnForPeace");
    EXPECT_EQ(room.calls(), "'20 steps' 2 '20 steps' 2 ");
    // The number of steps is unchanged, yet the tip is now about the turn, so the turn is looked
    // at first.
    passTheTurn();
    choose("BtnGiveUp");
    EXPECT_EQ(room.calls(), "'his turn' 2 ");
    EXPECT_EQ(room.questions(), "");
}

TEST_F(FanfanMenuTest, AnAnswerCountsInTheTurnForWhichItWasAsked) {
    rule.m_vecChessStep.resize(21);
    choose("BtnGiveUp");
    EXPECT_EQ(room.questions(), "'surrender?' ");
    // Keeps the answer, so that it can be given twice: once in time and once after the turn has
    // passed, when it must send nothing.
    const auto yes = room.question;
    yes();
    EXPECT_THAT(room.requests(), ElementsAre("3a0006000501"));
    passTheTurn();
    yes();
    EXPECT_THAT(room.requests(), IsEmpty());

    choose("BtnQuit");
    room.question();
    EXPECT_NE(room.questions().find("leave"), std::string::npos);
}

TEST_F(FanfanMenuTest, AfterTheGameNothingIsAskedAnyMore) {
    rule.m_vecChessStep.resize(21);
    rule.EndGame();
    choose("BtnQuit");
    EXPECT_EQ(room.questions(), "'' ") << "he has come back to one whose position isn't known yet";
    // From here on no game is being played: giving up and asking for peace do nothing, and
    // quitting goes on to leaving.
    isRunning.reset();
    for (const char* button : {"BtnGiveUp", "BtnForPeace", "BtnQuit"}) choose(button);
    EXPECT_EQ(room.questions(), "leave ");
}

}  // namespace
}  // namespace game

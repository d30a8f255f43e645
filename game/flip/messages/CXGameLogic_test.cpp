/*
 * Plays the room server against CXGameLogic: frames written in hex go in through hear(), and the
 * tests look at the rules, the notices posted, the calls made on the table and the bytes sent
 * back. The fixture records notices in their order, and notices() hands them over and empties the
 * list, so each check sees only what came since the last one. The player normally sits on chair 0
 * and the opponent on chair 1. Besides whole games, the tests cover lost messages, frames with
 * impossible values and random damage.
 */
#include "game/flip/messages/CXGameLogic.h"

#include <gmock/gmock.h>

#include <random>

#include "game/flip/messages/TestFFRoom.h"
#include "game/notices/Flip.h"
#include "game/notices/Table.h"
#include "hall/log/Log.h"

namespace game {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

// In this notation a*n repeats a byte n times. 1000 is the length 16, low byte first, and the next
// byte lets chair 0 begin.
const std::string kStart = "36 00 1000  00 00*3 00*8";
// Chair 0 gets red, 0, and chair 1 blue, 1.
const std::string kColours = "37 00 0600  00 01";

// One of each message. A byte less, and it isn't heard.
struct Incoming {
    const char* what;
    std::string frame;
};
// Each frame holds just the bytes its reader demands, whatever length its header states: the
// settings state 416 (a001) but hold 8. The move has 16 bytes and its 2 directions. Anyone who
// changes a least size in kRoutes has to change the frame here too.
const Incoming kIncoming[] = {
    {"settings", "33 00 a001  00*4"},
    {"whole position", "34 00 a000  00*4 07000000 02 01 00 01 00  00*60  00*24 00*24 00 01 00  00*32"},
    {"steps", "35 00 0002  00000000"},
    {"start", kStart},
    {"colours", kColours},
    {"flip", "38 00 1000  01 00 0b 01 08 00*3 01000000"},
    {"move", "39 00 1200  01 11 10 12 83 00 02 00 02000000 02 03"},
    {"action", "3a 00 0700  01 02 03"},
    {"end", "3b 00 f800  00 01 00*242"},
    {"ready", "3c 00 0500  01"},
    {"offline", "3e 00 0600  00 01"},
    {"after a reconnection", "3f 00 0800  0000 0100"},
};

// A notice posted by the game but missing from this list goes unnoticed by the tests, so a new one
// must be added.
struct CXGameLogicTest : FFGameTest, engine::Ref {
    CXGameLogicTest() {
        for (const engine::Notice<>* notice :
             {&NOTIFY_ON_FF_GAME_SETTING, &NOTIFY_ON_FF_GAME_STATE_INFO, &NOTIFY_ON_FF_GAME_START,
              &NOTIFY_ON_FF_GAME_ACTION, &NOTIFY_ON_FF_GAME_END, &NOTIFY_ON_FF_SIDE_RESOLVE,
              &NOTIFY_ON_FF_OPEN_CHESS, &NOTIFY_ON_FF_MOVE_CHESS, &NOTIFY_ON_FF_CHESS_STEP,
              &NOTIFY_ON_FF_OFFLINE, &NotifyOnFanfanNextTurn, &NOTIFY_ENTERREADYLAYER,
              &NOTIFY_RECONNECTGAMEISFINISH})
            engine::notices().observe(this, *notice, [this, notice] { posted.push_back(notice->name); });
        // This notice carries a seat, so it needs an observer with an argument and can't join the
        // list above.
        engine::notices().observe(this, NOTIFY_QIPAO_SEATID,
                                  [this](int seat) { posted.push_back("ready " + std::to_string(seat)); });
    }
    std::vector<std::string> notices() { return std::exchange(posted, {}); }
    std::vector<std::string> posted;
};

// 2a00 is 42: 9 bytes before the path and 33 for it. Two directions are used, 04 and 03, and 31
// zero bytes fill the rest.
TEST_F(CXGameLogicTest, RequestsAreMadeByteForByte) {
    game.RequestOpenChess({3, 11});
    game.RequestMoveChess({0, 1}, {1, 5}, FFPath{FF_DIR_DOWN, FF_DIR_DOWN_RIGHT});
    game.OnReqDrawCallback(true);
    game.OnReqDrawCallback(false);
    game.RequestGameInfo();
    EXPECT_THAT(room.requests(), ElementsAre("38000600030b",
                                             "39002a00"
                                             "00010105"
                                             "02"
                                             "0403" +
                                                 std::string(62, '0'),
                                             "3a0006000401", "3a0006000400", "3d000400"));
}

TEST_F(CXGameLogicTest, AGameFromItsFirstFlipToItsEnd) {
    // With the table closed, the start has to open one, so no clearing of an old view appears
    // among the calls.
    room.shown = false;
    hear(kStart);
    EXPECT_EQ(room.calls(), "steps begin wait ");
    EXPECT_THAT(notices(), ElementsAre("NOTIFY_ON_FF_GAME_START"));
    EXPECT_TRUE(room.playing);
    EXPECT_TRUE(game.IsMyTurn());

    // After success come x 0, y 1, colour 0 and kind 8, and the number 5 at the end. A new game
    // takes its first number as it comes; 6 and 7 follow, which is why no request is expected at
    // the end.
    hear("38 00 1000  01 00 01 00 08 00*3 05000000");  // I flip my marshal,
    EXPECT_EQ(room.calls(), "turn 0,1 ");
    EXPECT_THAT(notices(), ElementsAre("NotifyOnFanfanNextTurn", "NOTIFY_ON_FF_OPEN_CHESS"));
    hear("38 00 1000  01 00 02 01 03 00*3 06000000");  // and he his battalion
    // Each flip is kept under the chair that made it, although the turn has passed by the time of
    // this check.
    EXPECT_EQ(game.m_stLatestOpen[0][0].nType, FF_CHESS_MARSHAL);
    EXPECT_EQ(game.m_stLatestOpen[1][0].nSide, FF_SIDE_BLUE);
    EXPECT_FALSE(game.isSideResolved());

    hear(kColours);
    EXPECT_EQ(game.GetMySide(), FF_SIDE_RED);
    EXPECT_EQ(room.calls(), "turn 0,2 hideTips colours begin refresh ");
    notices();

    // 11 is a move (low digit) that wins (high digit). 10 and 20 are the cells (0, 1) and (0, 2),
    // with y in the high digit. 37 is the blue battalion: its low four bits, 0111, say that it
    // exists, is open and is blue, and the high digit 3 is its kind. One direction follows, 04,
    // down.
    hear("39 00 1100  01 11 10 20 83 37 01 00 07000000 04");  // it takes the battalion
    EXPECT_EQ(room.calls(), "move 0,1 0,2 1 ");
    EXPECT_THAT(notices(), ElementsAre("NotifyOnFanfanNextTurn", "NOTIFY_ON_FF_MOVE_CHESS"));
    EXPECT_EQ(game.m_GameRule.at({0, 2}).nType, FF_CHESS_MARSHAL);
    EXPECT_EQ(game.m_GameRule.m_ucDeadCount[FF_SIDE_BLUE][FF_CHESS_BATTALION], 1);
    EXPECT_FALSE(game.IsMyTurn());

    // Chair 1 runs out of time. The tip has to name him although the turn is mine when the message
    // has been handled.
    hear("3a 00 0700  01 02 01");
    EXPECT_EQ(room.calls(), "overtime his 1 ");
    EXPECT_TRUE(game.IsMyTurn());
    // Two flips, a move and the timeout.
    EXPECT_EQ(game.m_GameRule.m_vecChessStep.size(), 4);

    notices();
    // Chair 1 has lost. The money is two numbers of 8 bytes, low byte first: 64 is 100, and 9c
    // followed by ff bytes is -100.
    hear("3b 00 f800  00 01 0000  64000000 00*4 9cffffff ff*4 00*224");
    EXPECT_EQ(game.m_MyResult, FF_RESULT_WIN);
    EXPECT_EQ(game.m_stEndInfo.lPlayerMoney, (std::array<std::int64_t, 2>{100, -100}));
    EXPECT_THAT(notices(), ElementsAre("NOTIFY_ON_FF_GAME_END"));
    EXPECT_FALSE(room.playing);
    EXPECT_THAT(room.requests(), IsEmpty());

    const auto getsReady = [this](const char* chair) { hear(std::string("3c 00 0500 ") + chair); };
    // The opponent's word comes twice and opens nothing, as my chair isn't ready. Mine then
    // completes the pair, and his third word posts only its seat.
    for (const char* chair : {"01", "01"}) getsReady(chair);
    EXPECT_THAT(notices(), ElementsAre("ready 1", "ready 1")) << "somebody else has taken his chair";
    for (const char* chair : {"00", "01"}) getsReady(chair);
    EXPECT_THAT(notices(), ElementsAre("ready 0", "NOTIFY_ENTERREADYLAYER", "ready 1"));
}

TEST_F(CXGameLogicTest, TheLogTellsWhatHappensByName) {
    std::string log;
    // The sink holds a reference to the local log, so it is taken away again before the test ends.
    hall::setLogSink([&](const hall::LogEntry& entry) { log.append(entry.text).append("\n"); });
    hear(kStart);
    game.RequestOpenChess({0, 1});
    hear("38 00 1000  01 00 01 00 08 00*3 05000000");
    hear(kColours);
    // A second red marshal, where only one exists: the log must name the count 2 and the limit 1.
    hear("38 00 1000  01 01 01 00 08 00*3 06000000");
    game.RequestMoveChess({0, 1}, {1, 2}, FFPath{FF_DIR_DOWN_RIGHT});
    hear("39 00 1100  01 11 10 20 83 37 01 00 06000000 04");
    hear("3b 00 f800  00 01 0000  64000000 00*4 9cffffff ff*4 00*224");
    hall::setLogSink({});
    for (const char* words :
         {"RequestOpenChess x=0, y=1, 铁路", "chessSide=红, chessType=司令",
          "chessType=司令, curNum=2, maxNum=1", "toX=1, toY=2, 兵营, 右下方",
          "toChessSide=蓝, toChessType=营长", "chair = 1, lPlayerMoney = -100", "EndType=0 m_MyResult=1"})
        EXPECT_THAT(log, testing::HasSubstr(words));
}

TEST_F(CXGameLogicTest, HowAGameEnds) {
    struct {
        std::uint8_t reason, loser;
        eFFResult result;
    } const ends[] = {{0, 0, FF_RESULT_LOSS}, {0, 1, FF_RESULT_WIN},   {3, 0, FF_RESULT_LOSS},
                      {4, 0, FF_RESULT_DRAW}, {12, 1, FF_RESULT_DRAW}, {10, 1, FF_RESULT_WIN}};
    for (const auto& end : ends) {
        // The start sets the result back to none, so a result left from the round before can't
        // pass for this one.
        hear(kStart);
        hear("3b 00 f800 " + hexOf(std::array{end.reason, end.loser}) + " 00*242");
        EXPECT_EQ(game.m_MyResult, end.result) << int(end.reason);
    }
}

TEST_F(CXGameLogicTest, WhoHasLeftHearsNoMore) {
    hear(kStart);
    notices();
    // Empty chairs leave me without one, so the end closes the game but gives no result and no
    // notice.
    sit(0, 0);  // at another table, perhaps
    hear("3b 00 f800  00 01 00*242");
    EXPECT_EQ(game.m_MyResult, FF_RESULT_NONE);
    EXPECT_THAT(notices(), IsEmpty());

    sit(kMe, kOpponent);
    hear(kStart);
    game.LeaveRoom();
    notices();
    // Closing the table first shows whether an unheard message opens it again, as a start or an
    // end would.
    room.shown = false;
    for (const Incoming& in : kIncoming) hear(in.frame);
    EXPECT_THAT(notices(), IsEmpty());
    EXPECT_FALSE(room.shown);

    game.EnterRoom();
    hear(kStart);
    EXPECT_TRUE(room.shown);
}

TEST_F(CXGameLogicTest, TheWholePositionComesBack) {
    hear(
        "34 00 a000  00*4 07000000 02 01 00 01 00"
        "  83 01 00*58"    // a red marshal, a face-down piece
        "  00*8 09 00*15"  // more marshals than there are
        "  00*9 02 00*14  00 00 01"
        "  00000000 08000000 00000000 0c000000  01000000 03000000 01000000 0c000000");
    // The bytes after the seconds, 02 01 00 01 00, mean: colours known, chair 1 began, chair 0 is
    // to move, chair 0 is blue and chair 1 red.
    EXPECT_EQ(game.m_nCountDown, 7);
    EXPECT_TRUE(game.isSideResolved());
    EXPECT_TRUE(game.IsMyTurn());
    EXPECT_EQ(game.GetMySide(), FF_SIDE_BLUE);
    EXPECT_EQ(game.m_GameRule.at({0, 0}).nType, FF_CHESS_MARSHAL);
    EXPECT_EQ(game.m_GameRule.at({0, 1}), FFFaceDown);
    // The frame says 9 red marshals, which is cut to the 1 that exists.
    EXPECT_EQ(game.m_GameRule.m_ucOpenCount[FF_SIDE_RED][FF_CHESS_MARSHAL], 1);
    EXPECT_EQ(game.m_GameRule.minesLeft(FF_SIDE_RED), 1);
    EXPECT_THAT(game.m_abOffline, ElementsAre(false, true));
    // The four pairs at the end are colour and kind, two pieces a chair. Kind 0c is face-down,
    // which here means no piece, so each chair has only its first.
    EXPECT_TRUE(game.m_stLatestOpen[1][0].bExist);
    EXPECT_FALSE(game.m_stLatestOpen[1][1].bExist);
    EXPECT_TRUE(room.playing);

    // 130 steps, of which the message holds 100
    hear("35 00 0002  82000000  01 10 00 00 00  11 10 20 83 00  02*490  00*4");
    // The first step claims a move but has no piece, so it is kept as a pass. That way the count
    // still comes to 100 and the marshal's move stays at index 1.
    EXPECT_EQ(game.m_GameRule.m_vecChessStep.size(), 100);
    EXPECT_EQ(game.m_GameRule.m_vecChessStep[1].fromNode.nType, FF_CHESS_MARSHAL);
    EXPECT_EQ(room.calls(), "steps ");
    // ffffffff is the count -1, which is read as 0. An empty list is below the limit, so it clears
    // the steps.
    hear("35 00 0002  ffffffff 00*504");
    EXPECT_THAT(game.m_GameRule.m_vecChessStep, IsEmpty());

    // Colours of nobody are accepted here because the state doesn't say that they are known.
    hear("34 00 a000  00*4 07000000 00 00 00 02 02 00*60 00*24 00*24 00*3 00*32");
    EXPECT_FALSE(room.playing) << "there is no game";
}

// He has seen 131 steps, and four more were made while he was away. The last of them he has heard of alone.
TEST_F(CXGameLogicTest, StepsThatTheMessageCannotHoldStayCounted) {
    constexpr int kSeen = 131, kMade = 135, kTold = 100;
    // The cells repeat after 60 steps, so step 95 looks like step 35. The told steps therefore fit
    // at two places, for 96 and for 36 steps, and only the longer fit gives the right total.
    const auto from = [](int step) {
        return stBoardPos{std::uint8_t(step % 5), std::uint8_t(step / 5 % 12)};
    };
    auto& steps = game.m_GameRule.m_vecChessStep;
    for (int step = 0; step < kSeen; ++step) steps.push_back({.stepType = FF_STEP_OPEN, .from = from(step)});
    // The lone step at the end, with 131 to 133 missing before it.
    steps.push_back({.stepType = FF_STEP_OPEN, .from = from(kMade - 1)});

    std::vector<std::uint8_t> frame(512);
    frame[0] = 0x35, frame[3] = 2, frame[4] = kTold;
    for (int k = 0; k < kTold; ++k) {
        const stBoardPos cell = from(kMade - kTold + k);
        frame[8 + 5 * k] = FF_STEP_OPEN;
        frame[9 + 5 * k] = std::uint8_t(cell.x | cell.y << 4);
    }
    // The whole position comes first and must not lose the steps, or the 35 oldest would be gone.
    hear("34 00 a000  00*4 07000000 02 01 00 01 00 00*60 00*24 00*24 00*3 00*32");
    game.OnGameMessage(frame);
    // 35 steps kept from before and 100 told.
    ASSERT_EQ(steps.size(), kMade);
    EXPECT_EQ(steps[0].from, from(0));
    EXPECT_EQ(steps.back().from, from(kMade - 1));
}

TEST_F(CXGameLogicTest, AfterALostResultItAsksForTheWholePosition) {
    auto refusal = [](int sequence) { return "38 00 1000 00 00*7 0" + std::to_string(sequence) + " 00*3"; };
    // 5 follows 4, but 7 leaves out 6 and brings one request. The later 9 leaves out 8, yet no
    // second request goes out.
    for (const int sequence : {4, 5, 7}) hear(refusal(sequence));
    EXPECT_THAT(room.requests(), ElementsAre("3d000400"));
    hear(refusal(9));
    hear("39 00 1000 00 00*7 0a000000");
    EXPECT_THAT(room.requests(), IsEmpty());
    EXPECT_EQ(room.calls(), "turnFail turnFail turnFail turnFail moveFail ");
}

// In these frames 03 offers a draw and 04 answers one. From chair 0, my own, neither counts; from
// chair 1 the offer asks me and the answer 00 tells of a refusal, while 01 shows nothing.
TEST_F(CXGameLogicTest, OnlyTheOpponentsWordOnADrawCounts) {
    hear("3a 00 0700  00 03 01");
    hear("3a 00 0700  00 04 00");
    EXPECT_EQ(room.questions(), "");
    hear("3a 00 0700  01 03 01");
    hear("3a 00 0700  01 04 00");
    hear("3a 00 0700  01 04 01");
    EXPECT_EQ(room.questions(), "draw? 10002 no draw 10002 ");
}

TEST_F(CXGameLogicTest, WarnsOfRepeatedMovesUntilTheLimit) {
    // Sets the limit of repeated moves to 4: the field stands at byte 328, after the first 8 bytes
    // and 320 more.
    hear("33 00 a001 00*4 00*320 04000000 00*84");
    hear(kStart);
    hear(kColours);
    const std::string there = "39 00 1000 01 11 10 20 83 00 00 00 00*4",
                      back = "39 00 1000 01 11 20 10 83 00 00 00 00*4";
    // His marshal is 87, blue, and goes between (4, 1) and (4, 2), clear of mine.
    const std::string his = "39 00 1000 01 11 14 24 87 00 00 00 00*4",
                      hisBack = "39 00 1000 01 11 24 14 87 00 00 00 00*4";
    // Throws away the calls of the start, so that only those of the moves are searched.
    room.calls();
    std::string tips;
    // The first round repeats nothing. In the second each of the four moves comes for the 2nd time
    // within 3, in the third for the 3rd time within 5. The fourth round reaches the limit of 4
    // and stays silent.
    for (int k = 0; k < 4; ++k) {
        for (const std::string& move : {there, his, back, hisBack}) {
            hear(move);
            const std::string calls = room.calls();
            if (const auto tip = calls.find("repeat"); tip != std::string::npos) tips += calls.substr(tip);
        }
    }
    EXPECT_EQ(tips,
              "repeat mine 2 3 repeat his 2 3 repeat mine 2 3 repeat his 2 3 "
              "repeat mine 3 5 repeat his 3 5 repeat mine 3 5 repeat his 3 5 ");
}

TEST_F(CXGameLogicTest, MessagesThatCannotBeChangeNothing) {
    for (const Incoming& in : kIncoming) {
        std::vector<std::uint8_t> frame = bytesOf(in.frame);
        game.OnGameMessage(frame);
        EXPECT_FALSE(notices().empty()) << in.what;
        frame.pop_back();
        game.OnGameMessage(frame);
        EXPECT_THAT(notices(), IsEmpty()) << in.what << ", a byte short";
    }
    // Most of these are long enough for their message, so it is the value that gets them refused.
    // The 255 directions are all there, for instance, and fail only because a path can't be so
    // long.
    const Incoming wrong[] = {
        {"nothing", ""},
        {"unknown message", "3d 00 0400"},
        {"state", "34 00 a000  00*4 00*4 03 00 00 00 01 00*143"},
        {"chair to act", "34 00 a000  00*4 00*4 02 00 02 00 01 00*143"},
        {"both red", "34 00 a000  00*4 00*4 02 00 00 00 00 00*143"},
        {"colours known, and of nobody", "34 00 a000  00*4 00*4 02 00 00 02 02 00*143"},
        {"first chair", "36 00 1000  c8 00*11"},
        {"both blue", "37 00 0600  01 01"},
        {"nobody's colours", "37 00 0600  02 02"},
        {"flip beyond the board", "38 00 1000  01 05 00 00 00 00*7"},
        {"flip below the board", "38 00 1000  01 00 0c 00 00 00*7"},
        {"flip of colour 3", "38 00 1000  01 00 00 03 00 00*7"},
        {"flip of kind 15", "38 00 1000  01 00 00 00 0f 00*7"},
        {"move from (15, 15)", "39 00 1000  01 11 ff 10 83 00 00*6"},
        {"move to (15, 15)", "39 00 1000  01 11 10 ff 83 00 00*6"},
        {"move of colour 3", "39 00 1000  01 11 10 20 8f 00 00*6"},
        {"move of kind 15", "39 00 1000  01 11 10 20 f3 00 00*6"},
        {"move onto kind 15", "39 00 1000  01 11 10 20 83 f7 00*6"},
        {"255 directions", "39 00 0f01  01 11 10 20 83 00 ff 00 00*4 00*255"},
        {"a direction too few", "39 00 1100  01 11 10 20 83 00 02 00 00*4 04"},
        {"direction 8", "39 00 1100  01 11 10 20 83 00 01 00 00*4 08"},
        {"chair of an action", "3a 00 0700  c8 01 00"},
        {"chair that has lost", "3b 00 f800  00 c8 00*242"},
        {"chair that is ready", "3c 00 0500  c8"},
    };
    for (const Incoming& in : wrong) {
        hear(in.frame);
        EXPECT_THAT(notices(), IsEmpty()) << in.what;
    }
}

TEST_F(CXGameLogicTest, BrokenFramesNeverHurt) {
    // The fixed seed makes every run damage the same bytes, so a failure can be repeated.
    std::mt19937 random(18);
    int heard = 0;
    for (int round = 0; round < 2000; ++round) {
        for (const Incoming& in : kIncoming) {
            std::vector<std::uint8_t> frame = bytesOf(in.frame);
            // Byte 0 stays whole, so the frame still reaches its own reader instead of failing as
            // an unknown message.
            for (int k = 0; k < 3; ++k) frame[1 + random() % (frame.size() - 1)] = std::uint8_t(random());
            // Every second round also cuts the frame, perhaps to nothing. resize keeps the old
            // storage, so reading past the new end would go unseen without the copy below.
            if (round % 2) frame.resize(random() % (frame.size() + 1));
            game.OnGameMessage({std::vector(frame)});  // an exact copy: any step beyond its end is seen
            heard += !notices().empty();
        }
    }
    // Of 24000 frames a good part must still be understood, or the test would exercise little but
    // refusals.
    EXPECT_GT(heard, 2000);
}

}  // namespace
}  // namespace game

/*
 * Feeds a GameManager with frames written in hex and compares two logs: the calls that
 * hall.gameTable writes down and the frames that pile up in hall.sent. Reading calls() empties it,
 * so an expectation sees only what came since the last reading, while hall.sent grows until a test
 * clears it. The frames of kIncoming serve three tests: as they stand, a byte short, and broken at
 * random. The requests are checked the other way round, from a method of the manager to the bytes
 * that leave.
 */
#include "game/board/messages/GameManager.h"

#include <gmock/gmock.h>

#include <random>

#include "game/board/messages/TestHall.h"

namespace game {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

struct Incoming {
    const char* what;
    std::string frame;
    std::string call;
};
// Eight bytes of head, the first of them the message and in some the second a side, then numbers
// with the low byte first: 29000000 is 41. In the first move the byte 91 is 10010001 in bits: type
// 1, side 2 to move, only the second flag shown; three cells of path follow, the last with y = 10.
// In the next move 3b gives order 7, which is no side and so is written -1. The counts of the step
// time are kept in bounds: 7fffffff becomes 65535 and a negative one 0.
const Incoming kIncoming[] = {
    {"step time", "24 00 00*6  0c000000 02000000 29000000 03000000", "left 12 2 41 3"},
    {"counts that nobody can count on from", "24 00 00*6  0c000000 ffffff7f 00000080 03000000", "left 12 65535 0 3"},
    {"battle score", "28 00 00*6  0a000000 feffffff 08000000", "score 10 -2 8"},
    {"a move that takes and shows a flag",
     "31 00 00*6  5f 91 08 0c 08 0a 00 00 10 09 0300 07000000 080c 080b 080a",
     "move 1 2 0 1 8 12 8 10 7 3 10 16"},
    {"a move to nobody's turn", "31 00 00*6  5f 3b 08 0c 08 0b 00*4 0000 08000000",
     "move 3 -1 0 0 8 12 8 11 8 0 0 0"},
    {"time-out", "32 02 00*6  03000000 04000000 01000000", "timeout 2 3 4 1"},
    {"time-out in the end", "32 02 00*6  ffffffff 04000000 01000000", "timeout 2 -1 4 1"},
    {"draw refused", "34 03 00*6", "denyPeace 3"},
    {"draw offered", "35 02 00*6", "reqPeace 2"},
    {"pieces revealed", "38 00 00*6  02000000 02000000  02 00 00 07  63 00 01 06",
     "show 2;  piece 2 0 7;  piece 0 1 6"},
    {"my pieces", "46 00 00*6  01000000 01000000  05 00 0a 0c", "show 1;  piece 5 10 12"},
    {"notice", "39 ff 00*6  6869 00 41*257 00000000", "info hi 0"},
    {"notice without a zero", "39 ff 00*6  41*260 05000000", "info " + std::string(260, 'A') + " 5"},
    {"kills", "3a 00 00*6  00000000 0300 05 06 0d", "kills 3 13"},
    {"game begins", "3f 00 00*6  00000000 01000000", "begin 1"},
    {"a side is out", "40 00 00*6  02 00*3 04000000 03000000", "over 2 4 3"},
    {"game ends",
     "41 00 00*6  00*4 05000000 00*24 07*8 01000000 00*12 00*32 00*8 00*32 00*8 02*8 00*16 00*208 00*128 "
     "00*8 03000000 00*4 09000000 00*4",
     "end 5 506381209866536711 1 144680345676153346 3 9"},
    {"another game", "25 00 00*6  02000000", "continue 2"},
    {"marks", "43 00 00*6  00 07 00*286 13", "signs 7 19"},
    {"whole position", "44 00 00*6  02 00*338 02 00 00*249 1f01 00*488 2a000000 00*52",
     "context 2 2 0 287 42 288"},
    {"ready", "47 00 00*6  02", "ready 2"},
    {"room type", "49 00 00*6  02000000 02000000 01000000 00000000", "roomType 2 2 1"},
    {"room type without a side", "49 00 00*6  01000000 ffffffff 00000000", "roomType 1 -1 0"},
    {"offline", "78 00 00*6  00 01 00 01", "offline 0 1 0 1"},
    {"draw not possible", "79 00 00*6  02000000", "reason 2"},
    {"tracker", "7f 00 00*6  01 03*32 04*32", "tracker"},
    {"empty tracker", "7f 00 00*6  00", "tracker"},
};

struct GameManagerTest : GameTest {
    std::string callsFor(std::vector<std::uint8_t> frame) {
        game.HandleUserGameMsg(frame);
        return hall.gameTable.calls();
    }
};

TEST_F(GameManagerTest, EachMessageMakesOneCall) {
    for (const Incoming& in : kIncoming) {
        EXPECT_EQ(callsFor(bytesOf(in.frame)), in.call) << in.what;
    }
    EXPECT_EQ(hall.events.size(), std::size(kIncoming));
    EXPECT_THAT(hall.sent, IsEmpty());
}

TEST_F(GameManagerTest, AFrameThatIsAByteShortMakesNone) {
    for (const Incoming& in : kIncoming) {
        auto frame = bytesOf(in.frame);
        // A room type of 24 bytes is read without its last four, so it is cut to 20 first; then
        // the missing byte is one of the third number.
        if (std::string(in.what).starts_with("room type")) frame.resize(20);  // its last number says nothing
        frame.pop_back();
        // Short moves also ask for the whole position, so hall.sent is not looked at here.
        EXPECT_EQ(callsFor(frame), "") << in.what;
    }
}

TEST_F(GameManagerTest, FramesThatCannotBeMakeNoCall) {
    // c8 is side 200. The frames with 26 pieces and 51 kills carry the bytes they promise, 26 * 4
    // = 104 and 51, so it is the count that is refused and not the length.
    const Incoming frames[] = {
        {"nothing", "", ""},
        {"side of step time", "24 00 00*6  00*12 c8000000", ""},
        {"side timed out", "32 c8 00*6  00*12", ""},
        {"side refusing", "34 c8 00*6", ""},
        {"side offering", "35 04 00*6", ""},
        {"side revealed", "38 00 00*6  00000000 c8000000", ""},
        {"negative side revealed", "38 00 00*6  00000000 ffffffff", ""},
        {"30,000 pieces", "38 00 00*6  30750000 00000000 00*100", ""},
        {"-1 pieces", "46 00 00*6  ffffffff 00000000 00*100", ""},
        {"26 pieces", "46 00 00*6  1a000000 00000000 00*104", ""},
        {"30,000 kills", "3a 00 00*6  00000000 3075 00*50", ""},
        {"-1 kills", "3a 00 00*6  00000000 ffff 00*50", ""},
        {"51 kills", "3a 00 00*6  00000000 3300 00*51", ""},
        {"side out", "40 00 00*6  c8 00*11", ""},
        {"side for another game", "25 00 00*6  c8000000", ""},
        {"side ready", "47 00 00*6  c8", ""},
        {"my side", "49 00 00*6  00000000 c8000000 01000000 00*4", ""},
        {"unknown message", "99 00 00*40", ""},
    };
    for (const Incoming& in : frames) EXPECT_EQ(callsFor(bytesOf(in.frame)), "") << in.what;
    EXPECT_THAT(hall.sent, IsEmpty());
}

TEST_F(GameManagerTest, AGameEndsWithAsManyItemsAsThereCanBe) {
    constexpr std::size_t kData = 520, kCount = XGAME_CMD_DATA::HeadSize + 160;
    // Eight is the most; 9 and -1 make it 0, but the end of the game must still be told.
    for (const int count : {0, 8, 9, -1}) {
        std::vector<std::uint8_t> frame(XGAME_CMD_DATA::HeadSize + kData);
        frame[0] = SID_GAME_END;
        frame[4] = kData % 256, frame[5] = kData / 256;
        std::memcpy(&frame[kCount], &count, sizeof count);
        // Read directly, because TestTable writes nothing of the rewards.
        const auto event = readGameMsg(frame);
        ASSERT_TRUE(event);
        EXPECT_EQ(std::get<NOTIFY_GAME_END>(*event).rewards[0].count, count == 8 ? 8 : 0) << count;
    }
}

TEST_F(GameManagerTest, AfterAnUnreadableMoveItAsksForTheWholePosition) {
    const std::string ask = "2701000000000000";
    // Ten bytes of move record; the number of path cells, the move's number and the path, two
    // bytes a cell, are put behind it.
    std::string head = "31 00 00*6  5f 00 08 0c 08 0b 00*4 ";
    EXPECT_EQ(callsFor(bytesOf(head + "ffff 00*4 00*1200")), "");
    // 0x56 is 86 cells, and their 172 bytes are there: the count is too high.
    EXPECT_EQ(callsFor(bytesOf(head + "5600 00*4 00*172")), "");
    // Two cells need four bytes, and only three are there.
    EXPECT_EQ(callsFor(bytesOf(head + "0200 00*4 00*3")), "");
    EXPECT_THAT(hall.sent, ElementsAre(ask, ask, ask));

    // 8 + 10 + 2 + 4 + 1276 = 1300 bytes, the longest move that is read; one more is dropped, and
    // no fourth request goes out.
    EXPECT_EQ(callsFor(bytesOf(head + "0000 00*4 00*1276")), "move 0 0 0 0 8 12 8 11 0 0 0 0");
    EXPECT_EQ(callsFor(bytesOf(head + "0000 00*4 00*1277")), "");
    EXPECT_EQ(hall.sent.size(), 3);
}

TEST_F(GameManagerTest, BrokenFramesNeverHurt) {
    // A fixed seed, so that a failure comes again in the next run.
    std::mt19937 random(20);
    int calls = 0;
    for (int round = 0; round < 4000; ++round) {
        for (const Incoming& in : kIncoming) {
            auto frame = bytesOf(in.frame);
            // The first 24 bytes hold the head and the counts of pieces, kills and path cells,
            // which the reader must not believe.
            for (int k = 0; k < 3; ++k)
                frame[random() % std::min<std::size_t>(frame.size(), 24)] = std::uint8_t(random());
            if (round % 2) frame.resize(random() % (frame.size() + 1));
            // An exact copy, so that the sanitizer sees any step beyond its end.
            calls += !callsFor({frame.begin(), frame.end()}).empty();
        }
        hall.sent.clear();
    }
    // Shows that many broken frames still get past the first checks; were they all refused at
    // once, the test would prove little.
    EXPECT_GT(calls, 1000);
}

// length is what the head says, size what really follows it; some of the lost records need them to
// differ. The second byte marks the last chunk.
std::vector<std::uint8_t> chunk(std::size_t size, bool last, std::int32_t length) {
    auto frame = bytesOf(last ? "45 ff 00*6" : "45 00 00*6");
    std::memcpy(&frame[4], &length, 4);
    frame.resize(8 + size, 0x77);
    return frame;
}

TEST_F(GameManagerTest, AssemblesTheSavedGame) {
    EXPECT_EQ(callsFor(chunk(100, false, 100)), "");
    EXPECT_EQ(callsFor(chunk(50, true, 50)), "saved 166");
    EXPECT_EQ(hexOf(std::span(hall.gameTable.savedGame).first(17)),
              "5a616e6b47616d65204a515300000101"
              "77");

    struct Lost {
        const char* what;
        std::vector<std::vector<std::uint8_t>> chunks;
    };
    // 16 + 1200 + 7000 = 8216 is over 8192, and so is 16 + 8190. In the second case the later
    // chunks of 20 would fit again, but the record stays lost until its last chunk.
    const Lost lost[] = {
        {"too large at its end", {chunk(1200, false, 1200), chunk(7000, true, 7000)}},
        {"too large before its end", {chunk(8190, false, 8190), chunk(20, false, 20), chunk(20, true, 20)}},
        {"a length of -1", {chunk(100, false, -1), chunk(20, true, 20)}},
        {"a length beyond the frame", {chunk(100, true, 101)}},
    };
    for (const Lost& game : lost) {
        for (const auto& frame : game.chunks) EXPECT_EQ(callsFor(frame), "") << game.what;
        EXPECT_EQ(callsFor(chunk(10, true, 10)), "saved 26") << "after " << game.what;
    }

    callsFor(chunk(100, false, 100));  // its end never comes
    // The begin of a game drops the 100 bytes; otherwise the next record would have 126 and not 16
    // + 10.
    callsFor(bytesOf("3f 00 00*6  00*8"));
    EXPECT_EQ(callsFor(chunk(10, true, 10)), "saved 26");
}

TEST_F(GameManagerTest, RequestsAreByteForByteWhatTheServerKnows) {
    auto sent = [this](auto request) {
        hall.sent.clear();
        request();
        return hall.sent.empty() ? "" : hall.sent.back();
    };
    // 11 is the move, 01 the player's side and 08 at the fifth byte the length of the data. In the
    // data the third byte is the side of the piece.
    EXPECT_EQ(sent([&] {
                  game.MakeMovePacket({8, 12}, {8, 11});
              }),
              "1101000008000000"
              "08000100080c080b");
    // No piece stands there, so the side is ff; the move goes out all the same.
    EXPECT_EQ(sent([&] {
                  game.MakeMovePacket({8, 8}, {8, 7});
              }),
              "1101000008000000"
              "0800ff0008080807");
    EXPECT_EQ(sent([&] {
                  game.MakeSignReqMsg({3, 6}, 19);
              }),
              "2301000008000000"
              "0306000013000000");
    EXPECT_EQ(sent([&] {
                  game.MakeSignReqMsg({3, 6}, -1);
              }),
              "2301000008000000"
              "03060000ffffffff");
    // The length says 0 though four bytes follow.
    EXPECT_EQ(sent([&] { game.ReqPeaceAnsw(true); }),
              "1401000000000000"
              "01000000");
    EXPECT_EQ(sent([&] { game.ReqPeaceAnsw(false); }),
              "1401000000000000"
              "00000000");
    EXPECT_EQ(sent([&] { game.ProcessGameCeasefire(); }), "1301000000000000");
    EXPECT_EQ(sent([&] { game.ProcessGamePass(); }), "6501000000000000");
    EXPECT_EQ(sent([&] { game.ProcessGameSurrender(); }), "1201000000000000");
    EXPECT_EQ(sent([&] { game.ReportContinueGame(); }), "2501000000000000");
    EXPECT_EQ(sent([&] { game.ReqCurrentUserLeftTime(); }), "2401000000000000");
    EXPECT_EQ(sent([&] { game.ReqReplayInfo(); }), "2701000000000000");

    EXPECT_EQ(sent([&] { game.SendPlayerTimeoutMessage(); }), "");
    game.gameData().sideToMove = 1;
    EXPECT_EQ(sent([&] { game.SendPlayerTimeoutMessage(); }), "1501000000000000");

    // Both go into one block of 64 bytes: second[1] becomes the ff, third[31] the 02 at the very
    // end, with 61 zeros between them.
    hall.tracker.second[1] = -1;
    hall.tracker.third[31] = 2;
    EXPECT_EQ(sent([&] { game.ReqReportDeadCount(); }),
              "7e0100004000000000ff" + std::string(122, '0') + "02");
}

TEST_F(GameManagerTest, SendsTheFormationOnlyWhenItIsComplete) {
    const std::string watch = "1c010000080000000100000000000000", save = "670100000100000000";
    game.SendGameLayout();
    // 1f is 31 bytes: a 10 and the 30 places of the formation. The order counts too: ready comes
    // last.
    EXPECT_THAT(hall.sent, ElementsAre(watch, save,
                                       "100100001f0000000a"
                                       "070b0a090c"
                                       "04000d0005"
                                       "0604000d09"
                                       "08000a000b"
                                       "0c07080d03"
                                       "0302030c0b",
                                       "ready"));
    hall.sent.clear();
    // A bomb in place of another piece makes the set incomplete, so only the two settings go out.
    board.m_layout[0] = CHESS_BOMB;
    game.SendGameLayout();
    EXPECT_THAT(hall.sent, ElementsAre(watch, save));
}

TEST_F(GameManagerTest, ReadsWhatTheHallTellsOfPlayers) {
    struct Other {
        std::string record;
        const char* call;
    };
    // The records of known commands are just as long as these need, so that one byte less, below,
    // is too short. In the long one the info begins at byte 16, with 41 letters of name up to the
    // M, and 1 + 2 + 3 = 6 games.
    const Other others[] = {
        {"01 00*15 00*4 02", "myInfo 2"},
        {"01 00*15 00*4 c8", ""},
        {"03 00*3 2a000000", "exit 42"},
        {"09 00*3 2a000000", "kicked 42"},
        {"1a 00*7 08000000 00*4 03000000 04000000", "massRoom 3 4"},
        {"1a 00*7 04000000 00*4 03000000 04000000", ""},
        {"11 00*15 2a000000 00*2 41*41 4d 00*12 02 03 00*5 05 3c 00*3 e8030000 00*4 01000000 02000000 "
         "03000000",
         "player 42 AAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAA 1 2 3 5 60 1000 6"},
        {"02 00*30", ""},
    };
    for (const Other& other : others) {
        auto record = bytesOf(other.record);
        game.OnOtherMsg(record);
        EXPECT_EQ(hall.gameTable.calls(), other.call) << other.record;
        record.pop_back();
        game.OnOtherMsg(std::vector(record));
        EXPECT_EQ(hall.gameTable.calls(), "") << other.record;
    }
}

TEST_F(GameManagerTest, HearsWhatThePlayersSay) {
    const auto said = bytesOf("6869 00 6869");
    const std::vector<std::uint8_t> longChat(1100, 'a');
    // The text ends at its first zero; the long one is cut from 1100 bytes to 1013.
    game.HandleUserChatMsg(42, said);
    game.HandleUserChatMsg(42, longChat);
    EXPECT_EQ(hall.gameTable.calls(), "chat 42 hi; chat 42 " + std::string(1013, 'a'));
}

TEST_F(GameManagerTest, KnowsWhoseTurnItIs) {
    // The order counts: each frame finds the side that the one before left. So ready keeps 3, and
    // the last frame, which names nobody, keeps 0.
    const std::pair<const char*, SIDE> frames[] = {
        {"3f 00 00*6  00000000 01000000", 1},                     // the game begins
        {"31 00 00*6  5f 13 08 0c 08 0b 00*4 0000 08000000", 2},  // a move
        {"32 02 00*6  03000000 04000000 01000000", 3},            // a time-out
        {"47 00 00*6  02", 3},                                    // somebody is ready
        {"40 00 00*6  02 00*3 04000000 00000000", 0},             // a side is out
        {"40 00 00*6  02 00*3 04000000 ffffffff", 0},             // in the end nobody moves
    };
    for (const auto& [frame, side] : frames) {
        game.HandleUserGameMsg(bytesOf(frame));
        EXPECT_EQ(game.gameData().sideToMove, side) << frame;
    }
}

}  // namespace
}  // namespace game

/*
 * Plays the room server against a real CRoomTable and compares what the listener was told and
 * which commands the server heard. Bodies are written in hex with the high byte first, as they
 * travel. Each test enters the room, sets answers or sends notices, and lets steps carry the
 * frames. Taking the told or heard text also empties it, so every check covers only what came
 * since the last one.
 */
#include "hall/room/RoomTable.h"

#include "hall/room/RoomTest.h"

namespace SorvGame {
namespace {

using namespace BexoGameSvr;
using namespace std::chrono_literals;
using messages::testing::bytes;

class RoomTableTest : public RoomTest {
protected:
    CRoomTable& table() { return session().table(); }
};

TEST_F(RoomTableTest, TakesASeatOrHearsWhyNot) {
    enterRoom();
    // Room 5, table 2 and seat 1 lead this part; the number of units follows behind it.
    const std::string seated = "0005 0002 0001 0004 0002 0000 ";
    const struct {
        std::string reply, told, heard;
        int status;
    } cases[] = {
        {"00000000 0000" + seated + "0002 2718 0003 0001 41 271E 0003 0001 42",
         "seat0 users2 game(A) game(B) ", "15803", 4},
        {"00002AFF 0000" + seated + "0000", "seat11007 ", "15803 15806", 4},  // a game is running
        {"00003205 0000" + seated + "0000", "seat12805 ", "15803", 6},        // looks on
        {"00000000 0000 0005 0002", "seat-1 ", "15803", 6},                   // cut ahead of the seat
        {"00000000 0000" + seated + "7530", "seat-1 ", "15803", 6},           // 30000 units
        {"00000000 0000" + seated + "FFFF", "seat-1 ", "15803", 6},
    };
    // The cases share one session, so a status can be left from an earlier row: the second keeps
    // the first one's 4, and the last three keep the 6 of the onlooker.
    for (const auto& c : cases) {
        answers[15803] = bytes(c.reply);
        table().RequestSitDown(0, 0);
        steps();
        EXPECT_EQ(takeTold(), c.told);
        EXPECT_EQ(takeHeard(), c.heard);
        EXPECT_EQ(session().getPlayerDetailInfo().nPlayerStatus, c.status);
    }

    // With no answer the wait runs its full 35 seconds, as the fixture's match number is -1. The
    // 15806 that times out first is still open from the second case, whose snapshot request was
    // not answered either.
    answers.erase(15803);
    table().RequestSitDown(0, 0);
    pass(35s);
    EXPECT_EQ(takeTold(), "timeout15806 timeout15803 seat-1 ");
}

TEST_F(RoomTableTest, ThatHeHasStoodUpIsNewsOfHisLatestSeatOnly) {
    enterRoom();
    answers[15803] = bytes("00000000 0000 0005 0002 0001 0004 0002 0000 0000");
    answers[15804] = bytes("00000000 0000 0000");
    table().RequestSitDown(0, 0);
    table().RequestStandUpActive();
    steps();
    EXPECT_EQ(takeTold(), "seat0 users0 stood0 ");

    // The server notes the request but keeps still, so its head can be used for an answer that
    // comes too late. It is copied because the next request overwrites lastHead.
    isSilent = true;
    table().RequestStandUpActive();
    steps();
    auto late = lastHead;
    isSilent = false;
    table().RequestSitDown(0, 0);
    steps();
    // The answer belongs to the request that RequestSitDown has made the handler forget, so nobody
    // hears of it.
    server.send(client, {late, answers[15804]});
    steps();
    EXPECT_EQ(takeTold(), "seat0 users0 ");
    late.type = 2;
    server.send(client, {late, answers[15804]});
    steps();
    EXPECT_EQ(takeTold(), "stood0 ") << "the room has put him out now, whatever number that has";
}

TEST_F(RoomTableTest, APrivateTableOpensWithTheAppointment) {
    enterRoom();
    hall().SetIsPrivateRoom(true);
    last().SetTableID(2);
    table().SetRoomOutDateInfo(TDateInfo{"AB", "C"});
    table().RequestSitDown(3, 1);
    steps();
    // Flag 1, room 5, table 2, seat 3, then one unit of type 1. Its 9 bytes are a length of 2
    // bytes and the 7 bytes of both keys.
    EXPECT_EQ(lastBody, bytes("00000001 0005 0002 0003 0001 0001 0009 0007 0200 4142 0100 43"));

    takeHeard();
    // A key of 31 characters is over the limit. The refusal is told without any steps, as it is
    // made on the spot.
    table().SetRoomOutDateInfo(TDateInfo{std::string(31, 'A'), "C"});
    table().RequestSitDown(3, 1);
    EXPECT_EQ(takeTold(), "seat-1 ");
    table().SetRoomOutDateInfo({});
    table().RequestSitDown(3, 1);
    EXPECT_EQ(takeTold(), "seat0 users0 ");
    steps();
    // Neither of the last two requests has reached the server.
    EXPECT_EQ(takeHeard(), "");
}

TEST_F(RoomTableTest, HostileNoticesChangeNothing) {
    enterRoom();
    // Player 1, three fields of -1 and no units; the event's number goes ahead of it.
    const std::string event = "00000001 FFFF FFFF FFFF 0000";
    const struct {
        int command;
        std::string body;
        int type = 2;
    } hostile[] = {
        {15809, "0021"},                                        // 33 events
        {15809, "FFFF"},                                        //
        {15809, "0001 00000012" + event},                       // an event that nobody knows
        {15809, "0001 00000007" + event, 0},                    // no notice
        {15815, "0003 000000"},                                 // no room for what stands ahead of the frame
        {127, "0001 0001 00000007 0001 41", 0},                 // no notice
        {15815, "1001"},                                        //
        {15822, "0002 0005 00000001 FFFFFFFF 0001 0001 0401"},  // a text of 1025 bytes
        {15814, "0001 FFFF"},                                   // a parcel with less than nothing in it
        {15814, "0001 7FFF 0000"},                              //
        {15814, "0001 0014 3DC6 0000 00000000 00 00 FFFF FFFF 0004 0001"},  // in another one
    };
    for (const auto& c : hostile) {
        notice(c.command, c.body, c.type);
        EXPECT_EQ(takeTold(), "") << c.command << ' ' << c.body;
    }
    // These valid notices show that the link still works after all the rows above. The length 6
    // covers the four bytes ahead of the frame and the two of OK.
    notice(15815, "0006 00000000 4F4B");
    // Event 18 is one past the known numbers. It is left out alone, and event 7 behind it in the
    // same notice still arrives.
    notice(15809, "0002 00000012" + event + "00000007" + event);
    notice(15822, "0002 0005 00000001 FFFFFFFF 0001 0001 0002 4F4B 0000");
    EXPECT_EQ(takeTold(), "game(OK) event7 talk2 ");

    const std::string event4 =
        "00000001 0001 41 00000002 FFFF 00000003 0000 00000004 0002 4243 00000005 0000";
    // The count says six, five are written and four are told. The lengths FFFF and 0000 both give
    // empty data.
    notice(127, "0009 0006" + event4);
    notice(127, "0009 FFFF");
    // The count says two, but there is only the start of one, which claims 32767 bytes and has a
    // single one. It is told as one event without data.
    notice(127, "0009 0002 00000001 7FFF 41");
    EXPECT_EQ(takeTold(), "table9(A,,,BC,) table9() table9(,) ");
}

TEST_F(RoomTableTest, AParcelHoldsSeveralMessages) {
    enterRoom();
    const std::string head = "0002 00000000 00 00 FFFF FFFF ";
    // A right length counts its own two bytes: 2 + 2 + 4 + 1 = 9. This one says 8.
    const std::string frame = "3DC7" + head + "0008 0005 00000000 41";  // 15815, wrongly long
    const std::string good = "3DC7" + head + "0009 0005 00000000 41";   // 15815
    const std::string unknown = "7000" + head + "0003 00";              //
    // The two messages in the middle are skipped by their outer lengths, 0011 and 0017, so the
    // last good one is still found.
    notice(15814, "0004 0017" + good + "0011" + unknown + "0017" + frame + "0017" + good);
    EXPECT_EQ(takeTold(), "game(A) game(A) ");
}

TEST_F(RoomTableTest, KeepsWhatThePlayerHas) {
    enterRoom();
    const auto money = [&](std::string player, std::string now) {
        notice(15809, "0001 0000000B" + player + "FFFF FFFF FFFF 0001 2716 0016 0000 0000000000000000" + now +
                          "00000000");
    };
    // 12C is 300, the player himself, and 12D is somebody else, whose 8 must not replace the 7.
    money("0000012C", "0000000000000007");
    money("0000012D", "0000000000000008");
    EXPECT_EQ(session().getPlayerDetailInfo().llMoney, 7);

    notice(15809, "0001 00000005 FFFFFFFF FFFF FFFF FFFF 0000");
    EXPECT_TRUE(last().IsLastLocalGameNotEnd());
    notice(15809, "0001 00000006 FFFFFFFF FFFF FFFF FFFF 0000");
    EXPECT_FALSE(last().IsLastLocalGameNotEnd());
}

TEST_F(RoomTableTest, OnlyWhoIsKickedLosesHisLine) {
    enterRoom();
    // Event 12 about player 301 leaves the link up; the same event about 300 ends it.
    notice(15809, "0001 0000000C 0000012D FFFF FFFF FFFF 0000");
    EXPECT_TRUE(session().IsBaseProtocolValid());
    notice(15809, "0001 0000000C 0000012C FFFF FFFF FFFF 0000");
    EXPECT_FALSE(session().IsBaseProtocolValid());
}

TEST_F(RoomTableTest, ThePositionComesInTheOrderThatTheGameExpects) {
    enterRoom();
    const std::string five =
        "2718 0003 0001 31 2718 0003 0001 32 2718 0003 0001 33 2718 0003 0001 34 271E 0003 0001 35";
    // All five units count as users. Four are game messages, of which the first is told third; the
    // fifth is a logic message and comes last.
    answers[15806] = bytes("00000000 0002 0005" + five);
    table().StartReplay();
    steps();
    EXPECT_EQ(takeTold(), "seat0 users5 game(2) game(3) game(1) reconnect3 game(4) game(5) ");

    // A failed snapshot gives the result alone, with no users and no reconnect event.
    answers[15806] = bytes("00000007 0002 0000");
    table().StartReplay();
    steps();
    EXPECT_EQ(takeTold(), "seat7 ");
}

}  // namespace
}  // namespace SorvGame

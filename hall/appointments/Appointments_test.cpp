/*
 * Plays appointments through against the local community server, which either answers by itself or
 * is silent while the test sends replies byte by byte. What the listener hears is gathered in
 * `told` as room and error, so "room3:0 " is room 3 without an error. Tests empty `told` between
 * steps, or an earlier event would show up in the next comparison.
 */
#include "hall/appointments/Appointments.h"

#include "localserver/testing/CommunityTest.h"
#include "messages/testing/Bytes.h"

namespace SorvGame {
namespace {

using namespace std::chrono_literals;
using messages::testing::bytes;

class AppointmentsTest : public localserver::CommunityTest, IGetDateEvent {
protected:
    AppointmentsTest() { logIn(); }

    std::string toldOf(std::int16_t command, const std::string& reply) {
        say(command, bytes(reply));
        return std::exchange(told, {});
    }
    void OnGetDateToEnterRoom(const TDateSvrInfo& server, int error) override {
        told += "room" + std::to_string(server.dwRoomID) + ":" + std::to_string(error) + " ";
    }

    CAppointments& appointments = hall.hall().part<CAppointments>();
    std::string told;
    // Comes after `appointments`, which it is made from, and after `told`, so that it is destroyed
    // before the string its events write to.
    hall::Subscription events = appointments.AddEventHandler(this);
};

// In the order of CAppointments::account: player 10001 (2711), game 87 (57), account type 1,
// platform 1, then the open ID after its length of ten bytes.
const std::string kAccount = "00002711 00000057 00000001 00000001 000A 6C757276692D6D696E67 ";
const std::string kRoom = "00000007 00000003 00000000 00002767";

TEST_F(AppointmentsTest, AreMadeAndFoundAgain) {
    appointments.FireGetDateToEnterRoom(10087);
    steps();
    EXPECT_EQ(heard.back().body, bytes(kAccount + "00002767 00000001 00015180 FFFFFFFF"));
    EXPECT_EQ(std::exchange(told, {}), "room3:0 ");
    const TDateInfo mine = appointments.GetRoomOutDateInfo();
    EXPECT_FALSE(mine.firstKey.empty());

    appointments.FireInviteToEnterRoom(mine);
    steps();
    EXPECT_EQ(std::exchange(told, {}), "room3:0 ");
    // The server does not know this key and answers 1, which takes the appointment away again; so
    // the invitation below has nothing to go out with.
    appointments.FireInviteToEnterRoom({"foreign", "key"});
    steps();
    EXPECT_EQ(told, "room0:1 ");
    EXPECT_TRUE(appointments.GetRoomOutDateInfo().firstKey.empty());
    EXPECT_FALSE(appointments.ReqFriendInvite({.friendUin = 10002}));
    // The message is evaluated on failure alone, so front() is not called on an empty list.
    EXPECT_TRUE(server.refusals.empty()) << server.refusals.front();
}

TEST_F(AppointmentsTest, OnlyAWholeAnswerInTimeLeadsToARoom) {
    server.community.isSilent = true;
    const std::string keys = "0001 41 0001 42 ";
    // A reply that ends too early gives -1 but keeps what was read: cut off after the second word
    // of the place, it still names room 3.
    const std::pair<std::string, std::string> answers[] = {
        {"0000 " + kAccount + keys + kRoom, "room3:0 "},
        {"0005 " + kAccount + keys + kRoom, "room3:5 "},
        {"0000 " + kAccount + keys + "00000007 00000003", "room3:-1 "},
        {"0000 " + kAccount, "room0:-1 "},
        {"", "room0:-1 "},
        {"0000 00002712 00000057 00000001 00000001 0000 " + keys + kRoom, ""},  // to another player
    };
    for (const auto& [answer, expected] : answers) {
        appointments.FireGetDateToEnterRoom(10087);
        steps();
        EXPECT_EQ(toldOf(16101, answer), expected) << answer;
        EXPECT_EQ(appointments.GetRoomOutDateInfo().firstKey, expected.ends_with(":0 ") ? "A" : "") << answer;
    }

    // The last answer above left the timer for a new appointment running. This request stops it,
    // so one timeout is heard and not two.
    appointments.FireInviteToEnterRoom({"A", "B"});
    hall.timers.advance(11s);
    EXPECT_EQ(told, "");
    hall.timers.advance(60s);
    EXPECT_EQ(std::exchange(told, {}), "room0:10 ");
    EXPECT_EQ(toldOf(16102, "0000 " + kAccount + kRoom), "") << "too late";
}

TEST_F(AppointmentsTest, AnInvitationBringsTheWholeKey) {
    server.community.isSilent = true;
    const std::string key(30, 'k'), digits = [] {
        std::string all;
        for (int i = 0; i < 30; ++i) all += "36 62 ";
        return all;
    }();
    appointments.FireInviteToEnterRoom({key, "\n"});
    steps();
    const Bytes first = heard.back().body;
    EXPECT_EQ(Bytes(first.begin(), first.begin() + 12), bytes("002A 0001 0001 0022 0000 001E"));
    hall.hall().part<CZankLoginInfoImp>().SetZankInfoNickName("中");
    EXPECT_TRUE(appointments.ReqFriendInvite({10002, -1, std::string(300, 'u')}));
    steps();
    // Number, length and text follow each other: 0000 0005 and the five digits of 10001. Keys go
    // as hexadecimal text, so 30 times k (6b) takes 003C, or 60, characters. The -1 for the words
    // comes out unsigned, as 4294967295.
    const Bytes parameters = bytes(
        "0000 0005 3130303031 0001 0002 3837 0002 0001 31 0003 0002 3634 0004 0002 3130 0005 000A "
        "6C757276692D6D696E67 "
        "0006 0002 3330 0007 003C " +
        digits +
        "0008 0001 31 0009 0002 3061 000A 0001 32 000B 0001 30 000C 0002 D6D0 "
        "000D 0000 000E 0016 " +
        std::string(44, '0') + "000F 000A 34323934393637323935 0010 0001 30");
    const Bytes& body = heard.back().body;
    ASSERT_GT(body.size(), parameters.size());
    EXPECT_EQ(Bytes(body.end() - parameters.size(), body.end()), parameters);
}

}  // namespace
}  // namespace SorvGame

/*
 * Feeds hand-built message bodies through a link into four rows of CommunityRequests and checks
 * what their handlers make of them. A test builds a body with CEncodeHelper, receive() wraps it in
 * a message and delivers it, and the handlers write a short account into a shared string that
 * receive() returns. An empty account means that no handler was called. Most cases probe the
 * edges: lists longer than the room for them, bodies cut short, and mails that are no invitations.
 * The last test calls a decoding function directly, without the link.
 */
#include "hall/community/CommunityRequests.h"

#include "hall/community/messages/Background.h"
#include "hall/community/messages/Invitations.h"
#include "hall/community/messages/MissionStatus.h"
#include "hall/community/messages/Missions.h"
#include "hall/protocol/ProtocolTest.h"
#include "messages/testing/Bytes.h"

namespace SorvGame {
namespace {

using namespace std::chrono_literals;
using messages::testing::bytes;

class CommunityRequestsTest : public ProtocolTest {
protected:
    // What is heard of a message.
    std::string receive(std::int16_t command, const CEncodeHelper& body) {
        // Only the account starts afresh with each message. The invitations pile up over all calls
        // within a test, so an index into them counts from the test's first message.
        told.clear();
        link.ReceiveMessage(writeMessage({{.shMsgID = command}, body.bytes()}));
        return told;
    }

    // Joins the numbers with colons and turns the last colon into a space: tell("mission", 9,
    // 3600, 2) adds "mission9:3600:2 ". It needs at least one number, or the space would replace
    // the last letter of the word.
    template <class... Numbers>
    void tell(const char* what, Numbers... numbers) {
        told += what;
        ((told += std::to_string(numbers) + ":"), ...);
        told.back() = ' ';
    }

    std::string told;
    std::vector<_FriendIviteData> invitations;
    _CRspFetchMissionStatus status;

    CommunityRequests::CQueryBackgroundProtocolHandler background{
        link, [this](const auto& list) { tell("background", list.result, list.unUin, list.items.size()); }};
    CommunityRequests::CInvitationNotice notify{link, [this](const auto& list) {
                                                    invitations.insert(invitations.end(), list.begin(),
                                                                       list.end());
                                                    tell("invitations", list.size());
                                                }};
    CommunityRequests::CFetchMissionStatusProtocolHandler missions{link, [this](const auto& reply) {
                                                                       tell("missions", reply.result);
                                                                       // Copied, because the test looks at the missions
                                                                       // after the handler has returned.
                                                                       status = reply;
                                                                   }};
    CommunityRequests::CNotifyMissionCompleteProtocolHandler completions{
        link, [this](const auto& notice) {
            tell("mission", notice.shMissionID, notice.unFinishTime, notice.shMissionStatus);
        }};
};

// The number announced and the number sent are set apart so that a body can promise more than it
// holds. Each picture takes two 32-bit numbers, hence twice as many as sent.
CEncodeHelper backgrounds(int result, int announced, int sent) {
    CEncodeHelper body;
    body.EncodeInt16(0);
    body.EncodeInt32(10001);
    body.EncodeInt32(0);
    body.EncodeInt16(result);
    body.EncodeInt16(announced);
    for (int i = 0; i < 2 * sent; ++i) body.EncodeInt32(i);
    return body;
}

TEST_F(CommunityRequestsTest, ReadPicturesAsFarAsTheyGo) {
    EXPECT_EQ(receive(9907, backgrounds(0, 2, 2)), "background0:10001:2 ");
    // Of 40 pictures announced and sent, 32 are kept, and the result is still the server's 0.
    EXPECT_EQ(receive(9907, backgrounds(0, 40, 40)), "background0:10001:32 ");
    EXPECT_EQ(receive(9907, backgrounds(5, 0, 0)), "background5:10001:0 ");
    // Three are announced and one is sent: the one is kept, but -1 takes the place of the server's
    // result.
    EXPECT_EQ(receive(9907, backgrounds(0, 3, 1)), "background-1:10001:1 ");
    // With no body at all the handler stays silent, unlike with a body that breaks off in the
    // list.
    EXPECT_EQ(receive(9907, {}), "");
}

// The server sends 130 missions where 128 have room. The two in excess must still be read through,
// since a second list follows, and its entries would otherwise be taken from the wrong bytes.
TEST_F(CommunityRequestsTest, MissionsBeyondTheRoomAreSkipped) {
    CEncodeHelper body;
    body.EncodeInt16(0);
    body.EncodeBuffer(Bytes(18));
    body.EncodeInt16(130);
    for (int mission = 0; mission < 130; ++mission) {
        for (int number : {mission, 1, 2}) body.EncodeInt16(number);
        // Six values are announced and sent, yet only the first four are kept. The other two have
        // to be passed over to reach the next mission.
        body.EncodeInt16(6);
        for (int value = 0; value < 6; ++value) body.EncodeInt64(value);
    }
    // The second list completes the missions by position: entry 127 brings -127, which becomes the
    // fourth number of the last mission, after 127, 1 and 2.
    for (int mission = 0; mission < 128; ++mission) {
        body.EncodeInt16(-mission);
        body.EncodeBuffer(Bytes(32, mission));
    }
    EXPECT_EQ(receive(7304, body), "missions0 ");
    ASSERT_EQ(status.missions.size(), 128u);
    const auto& last = status.missions.back();
    EXPECT_EQ(last.numbers, (std::array<std::int16_t, 4>{127, 1, 2, -127}));
    EXPECT_EQ(last.values, (std::vector<std::int64_t>{0, 1, 2, 3}));
    EXPECT_EQ(last.data[31], 127);

    CEncodeHelper cut;
    // The head takes 22 bytes and each mission 56, so 1000 bytes end inside the eighteenth
    // mission.
    cut.EncodeBuffer(BytesView(body.bytes()).first(1000));
    EXPECT_EQ(receive(7304, cut), "missions-1 ");
}

TEST_F(CommunityRequestsTest, HearOfACompletedMission) {
    CEncodeHelper notice;
    // In order: 10001, 87, mission 9, a single byte, 0xE10 = 3600 for the finish time, and status
    // 2. The single byte puts the time at offset 9, so nothing here may be read as if aligned.
    notice.EncodeBuffer(bytes("00002711 0057 0009 01 00000E10 0002"));
    EXPECT_EQ(receive(7310, notice), "mission9:3600:2 ");
}

struct Parameter {
    int id;
    std::string text;
};
using Parameters = std::vector<Parameter>;

// Each parameter stands at the index equal to its id, which changed() relies on. Numbers travel as
// decimal text and bytes as hex digits.
const Parameters kInvitation = {
    {0, "4294967295"}, {1, "87"},       {2, "1"},      {3, "64"},     {4, "4"},     {5, "OPEN"},
    {6, "4"},          {7, "0a0b0c"},   {8, "2"},      {9, "0a0b0c"}, {10, "4"},    {11, "7"},
    {12, "Nick"},      {13, "https:/"}, {14, "ident"}, {15, "-3"},    {16, "87001"}};

Parameters changed(int position, Parameter parameter) {
    Parameters parameters = kInvitation;
    parameters[position] = std::move(parameter);
    return parameters;
}

struct Mail {
    int serviceTag, subServiceType;
    Parameters parameters;
};

// Lays out the mails one after another with no separator, so a reader that misjudges one length
// loses all that follow. The size before the parameters counts bytes, not parameters.
CEncodeHelper push(const std::vector<Mail>& mails) {
    CEncodeHelper body;
    body.EncodeInt32(10001);
    body.EncodeInt16(mails.size());
    for (const Mail& mail : mails) {
        CEncodeHelper parameters;
        for (const auto& [id, text] : mail.parameters) {
            parameters.EncodeInt16(id);
            parameters.EncodeString(text);
        }
        body.EncodeBuffer(Bytes(24));
        body.EncodeInt32(mail.serviceTag);
        body.EncodeInt32(mail.subServiceType);
        body.EncodeBuffer(Bytes(18));
        body.EncodeInt32(parameters.bytes().size());
        body.EncodeBuffer(parameters.bytes());
        body.EncodeInt32(0x7FFFFFFF);
    }
    return body;
}

TEST_F(CommunityRequestsTest, ReadInvitations) {
    EXPECT_EQ(receive(11004, push({{405, 7, kInvitation}, {0, 0, kInvitation}})), "invitations2 ");
    const _FriendIviteData& second = invitations[1];
    EXPECT_EQ(second.srcUin, 4294967295u);
    EXPECT_STREQ(second.szOpenID, "OPEN");
    EXPECT_EQ(second.nDateIDLen, 3);
    EXPECT_EQ(second.szDateID[2], 0x0C);
    // Parameter 8 allows two bytes and parameter 9 brings three. The field is left empty, but the
    // invitation still counts and the parameters after it are read.
    EXPECT_EQ(second.nDateStrLen, 0) << "three bytes where there may be two";
    EXPECT_EQ(second.szDateStr[0], 0);
    EXPECT_STREQ(second.szNick, "Nick");
    EXPECT_EQ(second.iShowWordsType, -3);
    EXPECT_EQ(second.dwSceneID, 87001u);
}

// A good invitation follows the first mail in each case, so the count shows where reading stopped:
// 0 if the first mail is not taken, 1 if it is taken but breaks off, 2 if reading went on.
TEST_F(CommunityRequestsTest, StopAtTheFirstMailThatIsNoInvitation) {
    const std::string none = "invitations0 ", one = "invitations1 ", both = "invitations2 ";
    const struct {
        const char* what;
        Mail first;
        std::string told;
    } cases[] = {
        {"of another service", {0, 7, kInvitation}, none},
        {"a marquee", {0, 0, {{1001, "text"}}}, none},
        {"a parameter is missing", {405, 0, changed(3, {4, "64"})}, one},
        {"a number of 64 digits", {405, 0, changed(2, {2, std::string(64, '0')})}, both},
        {"a number of 65 digits", {405, 0, changed(2, {2, std::string(65, '0')})}, one},
        {"more bytes than there is room for", {405, 0, changed(6, {6, "31"})}, one},
        {"a long text", {405, 0, changed(5, {5, std::string(300, 'x')})}, both},
    };
    for (const auto& [what, first, expected] : cases)
        EXPECT_EQ(receive(11004, push({first, {405, 0, kInvitation}})), expected) << what;
    // This is the mail without parameter 3, the first to be taken. Parameter 2 had already been
    // read, so the account type is 1; what comes later keeps its zeros.
    EXPECT_EQ(invitations[0].iAccountType, 1);
    EXPECT_EQ(invitations[0].iClientType, 0);
    EXPECT_EQ(invitations[0].dwSceneID, 0u);

    CEncodeHelper hostile = push({{405, 0, {}}});
    hostile.EncodeInt32(-1);
    EXPECT_EQ(receive(11004, hostile), none);
}

// The byte 7 after the text shows where the reader stands: it is found only if exactly the whole
// text was consumed. 1024 characters pass and 1025 are refused.
TEST_F(CommunityRequestsTest, ALinkToAPageIsReadOver) {
    for (const auto& [length, isRead] : {std::pair(1024, true), std::pair(1025, false)}) {
        CEncodeHelper page;
        page.EncodeInt16(3);
        page.EncodeString(std::string(length, 'x'));
        page.EncodeChar(7);
        CDecodeHelper in(page.bytes());
        EXPECT_EQ(DecodeMsgParaJumpID(in, 3), isRead);
        EXPECT_EQ(in.DecodeChar() == 7, isRead);
    }
}

}  // namespace
}  // namespace SorvGame

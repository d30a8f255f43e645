/*
 * Sends messages as a game would and checks three things: the command and body that reach the test
 * server, the blocks and events that come back, and what happens when the server is silent or its
 * reply is too long or too short. The fixture is itself the game and the hall's sink, so each
 * callback that matters adds a word to `told` and the last block stays in `block`. `send` empties
 * `heard` but not `told`, so a test that compares `told` later on has to clear it first.
 */
#include "hall/game/LirraMessages.h"

#include <gmock/gmock.h>

#include "hall/community/messages/AppointmentList.h"
#include "hall/community/messages/OnlineFriends.h"
#include "hall/community/messages/Ranks.h"
#include "hall/game/OtherMsgBlock.h"
#include "localserver/testing/CommunityTest.h"
#include "messages/testing/Bytes.h"

namespace SorvGame {
namespace {

using namespace std::chrono_literals;
using messages::testing::bytes;

// A game at the hall's site.
class LirraMessagesTest : public localserver::CommunityTest, ITamboGame, ITamboHallEventToGame {
protected:
    // The block that follows the login is awaited and taken out of `told` here, so that each test
    // starts with an empty string.
    LirraMessagesTest() {
        hall.hall().part<CLirraMessages>();
        proxy().SetIGamePtr(this);
        logIn();
        EXPECT_TRUE(hall.stepUntil([&] { return !told.empty(); }));
        EXPECT_EQ(std::exchange(told, {}), "block4:268:0 ") << "the pictures that he owns";
    }

    CHallUserDetailInfoManagerImp& player() const {
        return hall.hall().part<CHallUserDetailInfoManagerImp>();
    }
    CGameProxyImp& proxy() const { return hall.hall().part<CGameProxyImp>(); }

    // What the server hears of a message of the game; 0 for nothing.
    template <class... Numbers>
    int send(std::int32_t type, Numbers... numbers) {
        // The numbers are laid end to end without padding, in the machine's byte order, so the
        // type of each argument decides the layout: three ints make 12 bytes, while int32, int and
        // int16 make 10.
        Bytes data;
        const auto add = [&](auto number) {
            const auto* raw = reinterpret_cast<const std::uint8_t*>(&number);
            data.insert(data.end(), raw, raw + sizeof number);
        };
        (add(numbers), ...);
        return send(type, data);
    }
    // The fixture's own overload for raw data; being no template, it wins over the one above when
    // a single `Bytes` is passed, which also keeps that one from calling itself.
    int send(std::int32_t type, const Bytes& data) {
        heard.clear();
        proxy().GetGameSite().SendLirraMsg(type, data);
        steps();
        return heard.empty() ? 0 : heard.back().command;
    }
    // Hands the hall a reply written by the test in place of the server's own, and returns only
    // what the game is told because of it.
    std::string toldOf(std::int16_t reply, const CEncodeHelper& message) {
        told.clear();
        say(reply, message.bytes());
        return told;
    }

    void OnGameMsg(BytesView) override {}
    void OnChatMsg(BytesView) override {}
    void OnOtherMsg(std::int32_t, BytesView) override {}
    void OnLirraMsg(std::int32_t type, BytesView data) override {
        // Copied, since the view is only lent for the call and the tests read the payload
        // afterwards. Each block replaces the one before.
        block.assign(data.begin(), data.end());
        const auto head = beginning();
        EXPECT_TRUE(std::uint8_t(type) == head.byID || head.byID == 0);
        told += "block" + std::to_string(type) + ":" + std::to_string(head.iDataLen) + ":" +
                std::to_string(head.iResult) + " ";
    }
    void OnResponseRelationRank(const _ResponseRelationRankPara& reply) override {
        told += "friends" + std::to_string(reply.m_shResultID) + ":" + std::to_string(reply.m_iNodeNum) + " ";
    }
    void OnResponseWorldRank(const _ResponseWorldRankPara& reply) override {
        told += "world" + std::to_string(reply.nFoundCount) + ":" +
                std::to_string(reply.stPlayerBestRankInfo.iRank) + " ";
    }

    // The first 16 bytes of an OtherMsgBlock without its 64 KB of data: padding after `byID` puts
    // the three numbers at 4, 8 and 12, as there. `beginning` copies them unchecked, so a block
    // has to have arrived.
    struct Beginning {
        std::uint8_t byID;
        std::int32_t iReserved, iDataLen, iResult;
    };
    Beginning beginning() const {
        Beginning head;
        std::memcpy(&head, block.data(), sizeof head);
        return head;
    }

    Bytes block;
    std::string told;
    // Initialised before the constructor's body runs, so the sink is in place for the login; as
    // the last member it is also destroyed before `block` and `told`, which the callbacks write
    // to.
    hall::Subscription hallEvents = hall.hall().AddHallEvent(this);
};

TEST_F(LirraMessagesTest, RanksComeAsBlockAndAsEvent) {
    EXPECT_EQ(send(11, 2005, 0, 100), 15400);
    EXPECT_EQ(told, "block12:33884:0 friends0:" + std::to_string(server.world.players.size()) + " ");
    const auto list = readPayload<CResponseRelationRankInfo>(block);
    EXPECT_EQ(list->rankInfos[0].m_iRank, 1);
    EXPECT_GT(list->rankInfos[0].m_iValue, list->rankInfos[1].m_iValue);
    EXPECT_FALSE(list->rankInfos[0].m_stExData.text_m_abNick().empty());

    told.clear();
    EXPECT_EQ(send(23, std::int32_t(1001), 2, std::int16_t(3)), 12814);
    // On the wire the numbers are big-endian and the list has shrunk to two bytes: 1001 is 03E9,
    // then at the end come the start 00000002 and the count 0003.
    EXPECT_EQ(heard.back().body, bytes("0000 03E9 0057 00 00002711 0000000000000000 00000002 0003"));
    EXPECT_TRUE(told.starts_with("world3:")) << told;

    // One byte short of three int32, so nothing goes out.
    EXPECT_EQ(send(11, Bytes(11)), 0);
    EXPECT_EQ(send(13, 1, 2, 3), 0);
    // This one stays in the hall: the server hears nothing and the 7 can be read back from the
    // part.
    EXPECT_EQ(send(5, 7), 0);
    EXPECT_EQ(hall.hall().part<CLirraMessages>().GetStoredValue(), 7);
    EXPECT_EQ(send(12, 2, 7), 14799);
    const std::string openId = "000A 6C757276692D6D696E67 ";
    // The 2 and the 7 of the message are the values behind 0015 0004 and 0016 0004. 00000036 is
    // 54, the length of all that follows it: five entries of 8 bytes and one of 14 with the
    // account's string.
    EXPECT_EQ(heard.back().body,
              bytes("00002711 00000001 0040 0057 " + openId + "00000001 00000005 00000036" +
                    "0001 0004 00000001 0015 0004 00000002 0016 0004 00000007 0002 " + openId +
                    "0017 0004 00000001 0018 0004 000003E8"));

    hall.timers.advance(15s);  // the greeting has questions without an answer
    told.clear();
    server.community.isSilent = true;
    send(11, 2005, 0, 100);
    send(23, std::int32_t(1001), 0, std::int16_t(9));
    hall.timers.advance(15s);
    EXPECT_EQ(told, "block12:33884:0 friends-1:0 ") << "nothing of the world";
    EXPECT_EQ(send(4, Bytes(54)), 15903);
    hall.timers.advance(15s);
    EXPECT_EQ(*readPayload<std::int32_t>(block), -1) << "nor of his items";

    told.clear();
    player().ReqMailNum(1, 1, 1);
    player().ReqMessageInfo(1, 1, 1, 0);
    // Sent with no message of the game behind it, yet its silence reaches the game too: three
    // requests, three blocks with the result -1.
    hall.hall().part<CGameHallProtocolManagerImp>().common().send({.shMsgID = 16001}, CEncodeHelper());
    hall.timers.advance(15s);
    EXPECT_EQ(told, "block-1:65536:-1 block2:0:-1 block-1:65536:-1 ")
        << "nor of his mail, nor to what it asked itself";
}

// The announced count and the number of entries really written are separate, so that a reply can
// end before it has kept its promise.
CEncodeHelper friendRanks(int announced, int sent, int urlLength) {
    CEncodeHelper out;
    out.EncodeInt16(0);
    out.EncodeInt16(256);  // transparent bytes that cannot be
    out.EncodeBuffer(Bytes(8 * 4));
    out.EncodeInt32(announced);
    for (int i = 0; i < sent; ++i) {
        out.EncodeBuffer(Bytes(3 * 4));
        out.EncodeInt16(0);
        out.EncodeBuffer(Bytes(22));
        out.EncodeString("nick");
        out.EncodeString(std::string(urlLength, 'u'));
    }
    return out;
}

TEST_F(LirraMessagesTest, ListsKeepToTheirRoom) {
    send(11, 2005, 0, 100);
    // Of 75 friends 60 fit, and an address of 256 letters is cut to 252. The block keeps its full
    // length however many entries are filled, even for the empty reply below.
    EXPECT_EQ(toldOf(15400, friendRanks(75, 75, 256)), "block12:33884:0 friends0:60 ");
    const auto last = readPayload<CResponseRelationRankInfo>(block)->rankInfos[59].m_stExData;
    EXPECT_EQ(last.text_m_abNick(), "nick");
    EXPECT_EQ(last.text_m_abAlbumURL(), std::string(252, 'u'));
    // The count told is that of the entries that could be read, 2, and not the 75 announced.
    EXPECT_EQ(toldOf(15400, friendRanks(75, 2, 9)), "block12:33884:0 friends0:2 ");
    EXPECT_EQ(toldOf(15400, {}), "block12:33884:0 friends-1:0 ");

    CEncodeHelper world;
    world.EncodeBuffer(bytes("03E9 0057 27"));
    world.EncodeBuffer(Bytes(39));
    // The first record stands before the two counts, 04B0 being 1200, and the other 1200 follow
    // them; hence the one round more. The game gets 1000 of them.
    for (int i = 0; i < 1200 + 1; ++i) {
        world.EncodeBuffer(Bytes(16));
        world.EncodeInt16(0);
        world.EncodeInt64(0);
        if (i == 0) world.EncodeBuffer(bytes("04B0 04B0"));
    }
    EXPECT_EQ(toldOf(12814, world), "world1000:0 ");
}

TEST_F(LirraMessagesTest, AListOfFriendsWhoAreOnline) {
    EXPECT_EQ(send(9, 0), 16100);
    EXPECT_EQ(told, "block11:53352:0 ");
    EXPECT_EQ(readPayload<_tagCOnlineFriendListRsp>(block)->m_iTotalFriendNum,
              std::ssize(server.world.players) - 1);

    CEncodeHelper reply;
    reply.EncodeBuffer(Bytes(2 + 4 * 4 + 2 + 4));
    reply.EncodeInt32(75);
    for (int i = 0; i < 75; ++i) {
        reply.EncodeBuffer(Bytes(2 * 4 + 2 + 4 + 22 + 2));
        reply.EncodeString(std::string(256, 'u'));
        reply.EncodeBuffer(Bytes(3 * 2));
    }
    toldOf(16100, reply);
    EXPECT_EQ(readPayload<_tagCOnlineFriendListRsp>(block)->m_iFriendNum, 60);
    // The server does answer, but in place of a number of players the game finds -1, which differs
    // from an empty list.
    send(9, 1);  // only wants to know how many
    EXPECT_EQ(readPayload<_tagCOnlineFriendListRsp>(block)->m_iFriendNum, -1);
}

TEST_F(LirraMessagesTest, AListOfAppointments) {
    // The same type 11 as for ranks: the list number alone turns it into a query for appointments,
    // 16104 instead of 15400.
    EXPECT_EQ(send(11, 22508, 70000, 7), 16104);
    EXPECT_EQ(told, "block14:41532:0 ");
    CEncodeHelper reply;
    reply.EncodeBuffer(Bytes(2 + 4 * 4 + 2 + 4));
    reply.EncodeInt32(40);
    for (int i = 0; i < 40; ++i) {
        const int players = i == 2 ? 100 : 1;
        reply.EncodeString(std::string(30, 'k'));
        reply.EncodeString("tonight");
        reply.EncodeInt32(i);
        reply.EncodeInt32(players);
        for (int player = 0; player < players; ++player) {
            reply.EncodeBuffer(Bytes(4 + 22));
            reply.EncodeString(std::string(player < 4 ? 232 : 0, 'n'));
            reply.EncodeInt16(0);
        }
    }
    toldOf(16104, reply);
    const auto list = readPayload<_tagRspFetchDateList>(block);
    EXPECT_EQ(list->iDateNum, 30);
    // The third appointment has 100 players, of whom 32 are kept. The other 68 must still be read
    // past, or every later appointment would start at the wrong byte; that number 29 has its own
    // value shows it.
    EXPECT_EQ(list->astDate[29].iDateValue, 29);
    EXPECT_EQ(list->astDate[2].iPlayerNum, 32);
    EXPECT_STREQ(list->astDate[2].szDateStr, "tonight");
    EXPECT_EQ(std::string(list->astDate[2].szDateIDBase64).size(), 31u);
    EXPECT_EQ(std::string(list->astDate[2].astPlayer[3].szNick), std::string(62, 'n'));
}

TEST_F(LirraMessagesTest, AKeyGoesOutWholeOrNotAtAll) {
    constexpr int kQuery = 16102;
    // Pairs of a key's claimed length and the bytes of it that may go out. Each half of the
    // message is an int16 length with 30 bytes behind it, so 30 just fits, while 31 and -1 send
    // none. As the rest is filled with x, reading too far would show in the count.
    for (const auto& [length, sent] : {std::pair(0, 0), {30, 30}, {31, 0}, {-1, 0}}) {
        Bytes appointment(64, 'x');
        const auto first = std::int16_t(length), second = std::int16_t(0);
        std::memcpy(&appointment[0], &first, sizeof first);
        std::memcpy(&appointment[32], &second, sizeof second);
        EXPECT_EQ(send(10, appointment), kQuery);
        EXPECT_EQ(std::ranges::count(heard.back().body, 'x'), sent) << length;
    }
}

TEST_F(LirraMessagesTest, InvitationsAreShownAtOnceAndTheNewestIsKept) {
    FriendIviteMsg queue(proxy());
    _FriendIviteData last;
    EXPECT_FALSE(queue.GetLastInviteMsg(last));
    for (std::uint32_t uin = 1; uin <= 1000; ++uin) queue.PushInviteMsg({.srcUin = uin});
    EXPECT_TRUE(queue.GetLastInviteMsg(last));
    EXPECT_EQ(last.srcUin, 1000u);
    told.clear();
    int kept = 0;
    // Each turn takes one away until none is left, so `kept` is what remained of the 1000 pushed.
    // Block 7 comes once, with the last of them.
    for (; queue.GetLastInviteMsg(last); ++kept) queue.PopInviteMsg();
    EXPECT_EQ(kept, 50);
    EXPECT_EQ(std::exchange(told, {}), "block7:0:0 ") << "none is left";

    // Shown to the game but not stored, unlike the push below, which does both. The change of
    // status then empties the queue and is told as block 8, without a block 7.
    queue.NotifyFriendInviteToViewer({.srcUin = 5});
    EXPECT_FALSE(queue.GetLastInviteMsg(last));
    queue.PushInviteMsg({.srcUin = 6});
    queue.SetSvrStutas(1);
    EXPECT_FALSE(queue.GetLastInviteMsg(last));
    EXPECT_EQ(told, "block6:484:0 block6:484:0 block8:0:0 ");
}

}  // namespace
}  // namespace SorvGame

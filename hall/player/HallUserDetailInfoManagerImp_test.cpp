/*
 * Runs the hall against a local community server and checks both directions: which bytes a request
 * puts on the wire, and what the game's sink hears of a reply. The fixture is that sink. It notes
 * the last message that reached the server in `heard` and `body`, and writes what the sinks are
 * told into `told` as text. Nothing moves until the test steps the hall, so a test first asks,
 * then steps through `takeHeard` or `tellsOf`, then compares.
 */
#include "hall/player/HallUserDetailInfoManagerImp.h"

#include <numeric>

#include "hall/community/messages/MissionStatus.h"
#include "hall/community/messages/Missions.h"
#include "hall/community/messages/PlayerMessages.h"
#include "localserver/testing/LocalHall.h"
#include "messages/community/BXOMissionWareHouse.h"
#include "messages/community/FetchPunishInfoMsgPara.h"
#include "messages/community/PostSvr.h"
#include "messages/testing/Bytes.h"

namespace SorvGame {
namespace {

using namespace std::chrono_literals;
using messages::testing::bytes;

class PlayerRequestsTest : public testing::Test, ITamboHallEventToGame {
protected:
    PlayerRequestsTest() {
        player();
        local.logIn("lurvi-ming");
        // Waits for message 361 before the recorder below is installed, so that the messages of
        // the login do not end up in `heard`.
        EXPECT_TRUE(local.stepUntil([&] { return server.community.hasHeard(361); }));
        server.community.frames.onMessage = [this](const localserver::FrameServer::Request& request) {
            // Kept for `tellsOf`, which needs to know whom to answer.
            client = request.client;
            const auto& message = request.message;
            // Message id and service, such as "9926 99" for the money request.
            heard = std::to_string(message.head.shMsgID) + " " + std::to_string(message.head.service);
            body.assign(message.body.begin(), message.body.end());
        };
    }
    CHallUserDetailInfoManagerImp& player() const {
        return local.hall().part<CHallUserDetailInfoManagerImp>();
    }

    // Steps until the server has heard something, and empties `heard` so that the next call waits
    // for a new message. `body` stays, so `read` can follow.
    std::string takeHeard() {
        local.stepUntil([&] { return !heard.empty(); });
        return std::exchange(heard, {});
    }
    // Unpacks the last message heard. It may be called several times on the same message, but
    // after `takeHeard`, or it reads an older one.
    template <class Request>
    Request read() const {
        Request request;
        EXPECT_EQ(request.unpack(body), 0);
        return request;
    }
    // Sends a reply as the server would and returns what the sink makes of it. The client is known
    // from an earlier message, so some request must have been heard first. What was told before is
    // dropped here, but the result stays in `told`; a test that goes on to check for silence
    // clears it itself.
    std::string tellsOf(std::int16_t command, const std::string& reply) {
        told.clear();
        const Bytes bytes = messages::testing::bytes(reply);
        server.community.frames.send(client, {{.shMsgID = command}, bytes});
        local.stepUntil([&] { return !told.empty(); });
        return told;
    }

    template <class... Numbers>
    void tell(const char* what, Numbers... numbers) {
        // Puts a space before each number and one at the end: "money", true, 10001 and 500 become
        // "money 1 10001 500 ". The last space keeps several entries apart.
        told += what + ((" " + std::to_string(numbers)) + ...) + " ";
    }
    void OnResponseQueryMoney(bool ok, std::uint32_t uin, std::int64_t money) override {
        tell("money", ok, uin, money);
    }
    void OnResponseUserHead(const _ResponseGetUserHead& reply) override {
        // An empty address still adds a space, so a refusal is told apart from no call at all, and
        // the wait in `tellsOf` ends.
        told += std::string(reply.text_headUrl()) + " ";
    }
    void OnResponsePunishInfo(const FetchPunishInfoMsgPara::CNotifyPunishInfoMsgPara& notice) override {
        tell("punished", notice.dwUin);
    }
    void OnResponseMessageInfo(const PostSvr::CRspFetchMsg& reply) override {
        tell("mail", reply.iM_iResultID);
    }
    void OnResponseMissionAllInfo(const BXOMissionWareHouse::CRspFetMissionFmWHPara& reply) override {
        tell("missions", reply.nM_shResultID);
    }
    void OnResponseFetchMissionStatus(const _CRspFetchMissionStatus& reply) override {
        tell("status", reply.result);
    }

    localserver::LocalServer server;
    localserver::LocalHall local{server};
    int client = -1;
    std::string heard;
    Bytes body;
    std::string told;
    // Declared last, so it goes first: the subscription ends before the strings that the handlers
    // write to and before the hall.
    hall::Subscription hallEvents = local.hall().AddHallEvent(this);
};

// The bodies are in hex: 2711 is uin 10001, 57 is game 87, 40 is client type 64, 195 is service
// tag 405 and 4D is message 77. The order on the wire is not that of the arguments: the head
// request carries numbers 1 and 3 first, then "cc", then number 2, the empty text and "a".
TEST_F(PlayerRequestsTest, MoneyHeadAndMailAreAskedFor) {
    const struct {
        std::function<bool()> ask;
        std::string heard, body;
    } cases[] = {
        {[&] { return player().QueryMoney(10001); }, "9926 99",
         "0000 00002711 0057 00000001 00000040 00000000"},
        {[&] { return player().QueryHeadInfo("a", "", "cc", 1, 2, 3); }, "9980 99",
         "00000001 00000003 00000040 00000057 0002 6363 00000002 0000 0001 61"},
        {[&] { return player().ReqMailNum(405, 1, 2); }, "11000 154",
         "0000 00002711 00000195 00000002 00000001 00000040 0000000B 00000000"},
        {[&] { return player().ReqMessageInfo(405, 1, 2, 77); }, "11001 154",
         "0000 00002711 00000040 00000195 00000002 00000001 0000000B 00000000 0000004D"},
        {[&] {
             // The ids are preceded by their count, 0002, and followed by the state 2 that marks
             // them as read.
             return player().OperateMailReaded(std::array{5, 6});
         },
         "11013 154", "0000 00002711 0002 00000005 00000006 00000002 00000000"},
        {[&] { return player().ResSubmitMisson(); }, "7317 73",
         "00002711 00000000 0057 0001 00000000 00000000"},
        {[&] { return player().ReqUploadLoginDay(5); }, "7308 73",
         "00000000 00002711 0057 00000000 00000005 00000040 FFFF FFFF 00000001 0001 00000000 00000000 "
         "00000000 00"},
    };
    for (const auto& c : cases) {
        EXPECT_TRUE(c.ask());
        // Must come before the look at `body`, since this is what steps the hall until the request
        // arrives.
        EXPECT_EQ(takeHeard(), c.heard);
        EXPECT_EQ(body, bytes(c.body)) << c.heard;
    }
    EXPECT_FALSE(player().QueryMoney(10002));  // another player's
}

// Checks the fields that both mission requests share once, with the first of them; for the second
// the mission id is enough.
TEST_F(PlayerRequestsTest, MissionsAreAskedForWithTheAccount) {
    EXPECT_TRUE(player().ReqMissionAllInfo(3, 4));
    EXPECT_EQ(takeHeard(), "16006 154");
    const auto request = read<BXOMissionWareHouse::CReqFetMissionFmWHPara>();
    EXPECT_EQ(request.text_szM_ucTransparent(), "/0");
    EXPECT_EQ(request.text_szM_abOpenID(), "lurvi-ming");
    EXPECT_EQ(request.text_szM_abAccessToken(), "lurvi-token-ming");
    // Compared as bytes, because a signature is not text and may hold zeros.
    EXPECT_TRUE(std::ranges::equal(request.bytes_szM_abSkey(), server.logins.find(10001)->signature));
    EXPECT_EQ(request.dwM_unUin, 10001u);
    EXPECT_EQ(request.iM_iAccountType, 1);
    EXPECT_EQ(request.iM_iClientType, 64);
    EXPECT_EQ(request.iM_iGameID, 87);
    EXPECT_EQ(request.iM_iMissionType, 3);
    EXPECT_EQ(request.iM_iCmdID, 4);

    EXPECT_TRUE(player().ReqMissionAcceptedInfo(3, 9));
    EXPECT_EQ(takeHeard(), "16008 154");
    EXPECT_EQ(read<BXOMissionWareHouse::CReqAcptMissionFmWHPara>().iM_iMissionID, 9);

    // What is too long is left out.
    local.login().SetLoginInfo(std::string(41, 'x'), std::string(257, 'x'), LOGINTYPE_LURVI);
    // The open id now has 41 characters and the token 257. The request leaves all the same, with
    // both lengths 0.
    EXPECT_TRUE(player().ReqMissionAllInfo(3, 4));
    takeHeard();
    EXPECT_EQ(read<BXOMissionWareHouse::CReqFetMissionFmWHPara>().nM_shOpenIDLen, 0);
    EXPECT_EQ(read<BXOMissionWareHouse::CReqFetMissionFmWHPara>().nM_shAccessLen, 0);
}

TEST_F(PlayerRequestsTest, WhatThePlayerOwnsIsKept) {
    // Sends a picture list with one item for the given uin. The sinks are not told of such a list,
    // so there is nothing to wait for and a fixed number of steps has to do.
    const auto pictures = [&](const std::string& uin) {
        const Bytes list = bytes("0000" + uin + "00000005 0000 0001 00000007 00000008");
        server.community.frames.send(client, {{.shMsgID = 9907}, list});
        for (int i = 0; i < 50; ++i) local.step();
        return player().GetSelfUserDetailInfo().background.items.size();
    };
    // Also makes the test's client known to the server, which the replies below need.
    player().QueryMoney(10001);
    takeHeard();
    // 1F4 is 500.
    tellsOf(9926, "0000 00002711 0000 0000 0000 00000000000001F4");
    EXPECT_EQ(player().GetSelfUserDetailInfo().money, 500);
    EXPECT_EQ(pictures("00002711"), 1u);
    // The list of another player does not just go unused: it empties the one that was kept.
    EXPECT_EQ(pictures("00002712"), 0u) << "another player's";

    // With this bit set, the pictures are asked for again; the message heard next is that request.
    local.hall().SetGameParam(0x100);
    player().RequesetSelfDetailInfo();
    EXPECT_EQ(takeHeard(), "9907 99");
    // The 500 from above is gone as soon as the details are asked for anew, before any reply.
    EXPECT_EQ(player().GetSelfUserDetailInfo().money, 0);
}

TEST_F(PlayerRequestsTest, ListsKeepToTheirRoom) {
    std::vector<std::int32_t> ids(70);
    // The ids run from 1 to 70, so a place in the list and its id differ by one: the last that
    // fits, at index 63, is 64.
    std::iota(ids.begin(), ids.end(), 1);
    EXPECT_TRUE(player().ReqFetchMissionStatus(2, ids));
    EXPECT_EQ(takeHeard(), "7304 73");
    const auto request = read<_CReqFetchMissionStatus>();
    EXPECT_EQ(request.ushMissionNum, 64);
    EXPECT_EQ(request.aiMissionID[63], 64);

    // One more than fits, and then none at all. Had either been sent, the message read below would
    // not hold id 30 at index 29.
    EXPECT_FALSE(player().OperateMailReaded(std::span(ids).first(31)));
    EXPECT_FALSE(player().OperateMailReaded({}));
    EXPECT_TRUE(player().OperateMailReaded(std::span(ids).first(30)));
    EXPECT_EQ(takeHeard(), "11013 154");
    EXPECT_EQ(read<PostSvr::CReqUserGroupOperateMsg>().m_aiMsgID[29], 30);
}

TEST_F(PlayerRequestsTest, TheGameHearsTheAnswers) {
    player().QueryMoney(10001);
    takeHeard();
    // The parts around the result in a money reply. What varies in the lines below is the result
    // and the amount.
    const std::string uin = "0000 00002711 0000 ", pad = " 0000 ";
    EXPECT_EQ(tellsOf(9926, uin + "0000" + pad + "00000000000001F4"), "money 1 10001 500 ");
    // The amount is -20, which the game hears as 0.
    EXPECT_EQ(tellsOf(9926, uin + "0000" + pad + "FFFFFFFFFFFFFFEC"), "money 1 10001 0 ");
    // Result 3 counts as an answer: the player has never had any, so the 500 beside it is ignored.
    EXPECT_EQ(tellsOf(9926, uin + "0003" + pad + "00000000000001F4"), "money 1 10001 0 ");
    EXPECT_EQ(tellsOf(9926, uin + "0001" + pad + "0000000000000000"), "money 0 10001 0 ");
    // The amount is missing. The whole reply then counts as failed, and even the uin that did
    // arrive is told as 0.
    EXPECT_EQ(tellsOf(9926, uin + "0000" + pad), "money 0 0 0 ") << "a cut reply says nothing of the amount";
    player().QueryHeadInfo("", "", "", 0, 0, 0);
    takeHeard();
    EXPECT_EQ(tellsOf(9980, "0000 00000000 00002711 0000 00000000 0003 616263"), "abc ");
    EXPECT_EQ(tellsOf(9980, "0005 00000000 00002711 0000 00000000 0000"), " ") << "refused: he has none";
    told.clear();
    for (const char* length : {"07D0", "FFFF"}) {  // of texts that nobody has asked for
        // The lengths claim 2000 and 65535 bytes, while the 4000 hex digits make 2000 bytes of
        // text.
        const Bytes head = messages::testing::bytes("0000 00000000 00002711 " + std::string(length) +
                                                    " 00000000 " + length + std::string(4000, '7'));
        server.community.frames.send(client, {{.shMsgID = 9980}, head});
    }
    // Silence gives no sign to wait for, so the test takes a fixed number of steps and then looks.
    for (int i = 0; i < 50; ++i) local.step();
    EXPECT_EQ(told, "");
    EXPECT_EQ(tellsOf(16030, "00002711 00000057 00000001 00000040 00000000 00000001 00000000"),
              "punished 10001 ");
    // An empty notice still reaches the game, with uin 0, unlike a head picture reply without a
    // uin.
    EXPECT_EQ(tellsOf(16030, ""), "punished 0 ");

    told.clear();
    player().ReqMissionAllInfo(1, 1);
    player().ReqFetchMissionStatus(1, {});
    player().ReqMessageInfo(1, 1, 1, 1);
    player().QueryMoney(10001);
    // Nobody answers the four requests, so they all run out within these 15 seconds. The failures
    // come in the order of the requests, as records with result -1 or, for money, as false with
    // zeros.
    local.timers.advance(15s);
    EXPECT_EQ(told, "missions -1 status -1 mail -1 money 0 0 0 ");

    // After the exit the link takes nothing more, so requests return false at once instead of
    // failing later.
    local.hall().Exit();
    EXPECT_FALSE(player().QueryMoney(10001));
    EXPECT_FALSE(player().ReqMissionAllInfo(1, 1));
    EXPECT_FALSE(player().ReqMailNum(405, 1, 2));
}

}  // namespace
}  // namespace SorvGame

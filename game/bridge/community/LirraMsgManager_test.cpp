/*
 * Checks the manager against a local server and hall: the bytes that each request puts on the
 * wire, what the game is told of each reply, and how questions end. The fixture listens in on the
 * server and compares messages as hex text, while a sink brings the hall's community messages back
 * to the manager. Other tests hand bodies to the manager directly, to try damaged, late or doubled
 * ones. Where the server is made silent, time moves by the hall's timers, and unanswered questions
 * are told only when a test calls Update.
 */
#include "game/bridge/community/LirraMsgManager.h"

#include <gmock/gmock.h>

#include "game/bridge/community/CommunityCommands.h"
#include "game/log/Log.h"
#include "hall/core/reconnect/MixGameRecon.h"
#include "hall/platform/text/Hex.h"
#include "localserver/testing/LocalHall.h"
#include "messages/community/BrocastMsg.h"
#include "messages/community/DBAssistSvr.h"
#include "messages/community/LogicSvc_NewbieTask.h"
#include "messages/community/Murnel.h"
#include "messages/community/Pellor.h"
#include "messages/community/PostSvr.h"
#include "messages/community/ZIVOActivity.h"
#include "messages/community/ZIVOBuyCoins.h"
#include "messages/testing/Bytes.h"

namespace game {
namespace {

using namespace std::chrono_literals;
using messages::testing::packed;
using SorvGame::BytesView;
using testing::ElementsAre;
using testing::IsEmpty;

std::string hex(BytesView bytes) {
    return ZKGPlatform::BufferToHexString(bytes);
}

// The length takes two bytes, of which only the low one is worked out, so the text must stay below
// 256 bytes. "purse" gives 0005 and then 7075727365.
std::string text(std::string_view text) {  // behind its length
    const auto length = static_cast<std::uint8_t>(text.size());
    return "00" + hex(std::span(&length, 1)) + hex(text);
}

std::string repeat(std::string_view text, int times) {
    std::string all;
    while (times-- > 0) all += text;
    return all;
}

// The order of the fields matters. The manager tells into the fields declared above it, and the
// sink refers to the manager. As fields are destroyed from the last to the first, the subscription
// goes before the sink, and the sink before the manager.
class LirraMsgManagerTest : public testing::Test {
protected:
    // Stands where the game would: the hall calls it with a community message, and it passes head
    // and body on unchanged.
    struct Sink : SorvGame::ITamboHallEventToGame {
        explicit Sink(LirraMsgManager& manager) : manager(manager) {}
        void OnLirraSvrCommonProtocolResult(const SorvGame::_tagMsgHead& head,
                                            std::span<const std::uint8_t> body) override {
            manager.OnLirraSvrResult(head, body);
        }
        LirraMsgManager& manager;
    };

    LirraMsgManagerTest() {
        auto& frames = server.community.frames;
        // The handler that the server had is copied into the new one before it is replaced, so the
        // server goes on answering. The message is noted first and then handed on.
        frames.onMessage = [this, take = frames.onMessage](const auto& request) {
            const auto& head = request.message.head;
            // Messages with other commands may come in between and are left out. What is kept is
            // the service in decimal, a blank, and the body in hex. Before the body there are thus
            // four characters, as in "160 ", and the offsets in the tests count them.
            if (head.shMsgID == waitedFor)
                sent = std::to_string(head.service) + " " + hex(request.message.body);
            take(request);
        };
        hallEvents = hall.hall().AddHallEvent(&sink);
    }
    // Runs after each test of this fixture: whatever the test was about, the server must not have
    // refused a message.
    ~LirraMsgManagerTest() override { EXPECT_THAT(server.refusals, IsEmpty()); }

    // ASSERT_TRUE leaves only this helper, not the test that has called it. A failed login is
    // therefore reported here, with what the hall has told, and the test goes on.
    void logIn(std::string_view openId) {
        hall.logIn(openId);
        ASSERT_TRUE(hall.stepUntil([&] { return hall.isLoggedIn(); })) << hall.told;
    }

    // What has come to the server.
    std::string wire(std::int16_t command, const Request& request) {
        // Both must be set before the request goes out: the handler compares each message with
        // this command, and an old message in `sent` would end the waiting at once. If the command
        // does not arrive, the result is empty, which differs from "not sent".
        waitedFor = command;
        sent.clear();
        if (!manager.send(request)) return "not sent";
        hall.stepUntil([&] { return !sent.empty(); });
        return sent;
    }

    // Hands over a reply as if it had come from the server. The head holds nothing but the
    // command, so it does not say which question it answers.
    template <class Record>
    void receive(std::int16_t command, const Record& record) {
        manager.OnLirraSvrResult({.shMsgID = command}, packed(record));
    }

    // Notes the number of each answer in the order of arrival, and keeps a copy of those records
    // that tests look into. `get` finds a record only under the number that the answer has, so one
    // answer fills at most one of them.
    void hear(const Answer& answer) {
        told.push_back(answer.number);
        if (const auto* info = answer.get(SC_TAMBOHALL_PERSONAL_INFO)) profile = *info;
        if (const auto* online = answer.get(SC_TAMBOHALL_ONLINE_PLAYER_NUM)) numbers = *online;
        if (const auto* opened = answer.get(SC_TAMBOHALL_OPEN_CHEST))
            chest = std::make_unique<DBAssistSvr::CRspOpenChest>(*opened);
        if (const auto* message = answer.get(SC_TAMBOHALL_BROADCAST_MSG))
            broadcasts.push_back(message->nBroType);
    }

    localserver::LocalServer server;
    localserver::LocalHall hall{server};
    std::vector<int> told;
    std::optional<TCMD_LOGIN_INFO> profile;
    std::optional<Pellor::CRspGetSceneOnlinePara> numbers;
    std::unique_ptr<DBAssistSvr::CRspOpenChest> chest;
    std::vector<int> broadcasts;  // their types
    std::vector<End> ends;        // of questions without an answer
    // Runs inside the manager's call, after the end has been noted, so that a test can send again
    // from there.
    std::function<void()> onEnd = [] {};
    LirraMsgManager manager{[this](const Answer& answer) { hear(answer); },
                            [this](const Unanswered& question) { ends.push_back(question.end), onEnd(); }};
    Sink sink{manager};
    hall::Subscription hallEvents;
    std::int16_t waitedFor = 0;
    std::string sent;
};

// Sends one request after the other and compares each with its full bytes, then waits for the
// answers together. A field that is moved, widened or left out shows up as a different text.
TEST_F(LirraMsgManagerTest, TheFirstRequestsAfterALogin) {
    logIn("lurvi-ming");
    // Numbers of four bytes, the high byte first: 00002711 is player 10001, and 00000057 is game
    // 87.
    const std::string zero = "00000000", one = "00000001", uin = "00002711", game = "00000057";
    // The client type is what the hall reports: 13 is 0000000d, and otherwise 64 is expected,
    // which is 00000040.
    const std::string client = hall.hall().GetClientType() == 13 ? "0000000d" : "00000040";
    manager.SetPayment("desktop", "purse");
    server.community.mail.pageSize = 30;
    // Who he is, without the payment token. The request for his profile carries just this much;
    // the login reward and the VIP event carry the token as well.
    const std::string account =
        text("lurvi-ming") + text("lurvi-token-ming") + text("pfkey") + text("desktop");
    const std::string credentials = account + text("purse");
    const std::string who = "0000" + uin + game + client + one;

    // 3000000001 is more than a signed number of four bytes can hold, and must still arrive as
    // b2d05e01.
    EXPECT_EQ(wire(19604, {CS_TAMBOHALL_UPDATE_ONLINE_STS,
                           TCMD_QUERY_PLAYER_ONLINE_STS{.dwUin = 3000000001, .iStatus = 1}}),
              "160 00000000b2d05e01" + repeat(zero, 3) + "01" + zero + zero + "00");
    EXPECT_EQ(wire(16033, {CS_TAMBOHALL_QUERY_PERSONAL_INFO,
                           TCMD_QUERY_PERSONAL_INFO{.dwUin = 10001, .llQueryFlag = 17}}),
              "160 0000" + uin + one + client + game + account + "0000" + zero + "00000011" + client + zero);
    EXPECT_EQ(wire(14705, CS_TAMBOHALL_SERVER_TIME), "147 00");
    EXPECT_EQ(wire(12799, CS_TAMBOHALL_GET_GAME_FRIEND), "160 " + uin + zero);
    EXPECT_EQ(wire(16084, {CS_TAMBOHALL_LOGIN_REWARD, TCMD_LOGIN_REWARD{}}),
              "160 " + who + credentials + one + zero + zero);
    EXPECT_EQ(wire(15903, CS_TAMBOHALL_FETCH_MY_ITEM), "160 " + who + "0000");
    EXPECT_EQ(wire(19700, CS_TAMBOHALL_QUERY_TASK_LIST), "197 " + zero + uin + one + "00" + client + zero);
    EXPECT_EQ(wire(11001, {CS_TAMBOHALL_FETCH_MAIL, TCHD_MAIL{}}),
              "110 0000" + uin + client + zero + zero + "00000003" + one + zero + "00002710");
    EXPECT_EQ(wire(14712, CS_TAMBOHALL_QUERY_GAME_STATUS), "147 " + uin + game + one + client);
    EXPECT_EQ(wire(16088, {CS_TAMBOHALL_VIP_EVENT, TCMD_QUERY_VIP_EVENT{.iCmdID = 2}}),
              "160 " + who + "0039" + credentials + one + "00000002");
    // The service in front does not follow from the command: 23001 goes to 147, as 14705 does,
    // while 12799 goes to 160.
    EXPECT_EQ(wire(23001, CS_TAMBOHALL_QUERY_MATCH_INFO), "147 11");
    EXPECT_EQ(wire(16096, {CS_TAMBOHALL_LAYOUT_FUNCTION, TCMD_LAYOUT_FUNCTION{}}),
              "160 " + who.substr(4) + "00000001" + zero + zero);
    // Only as many scenes go out as iCount says, here 2 of the 32 places: 11087 is 2b4f and 21087
    // is 525f, each in four bytes.
    EXPECT_EQ(wire(19603, {CS_TAMBOHALL_QUERY_ONLINE_PLAYER_NUM,
                           TCMD_QUERY_ONLINE_PLAYER_NUM{.iCount = 2, .SceneID = {11087, 21087}}}),
              "196 " + zero + uin + "0002" + one + one + "00002b4f0000525f");

    // Thirteen requests have left, but the first, which sets the online status, brings no answer
    // that the game hears of. The other twelve are told in the order in which they were asked.
    ASSERT_TRUE(hall.stepUntil([&] { return told.size() == 12; }));
    EXPECT_THAT(told,
                ElementsAre(SC_TAMBOHALL_PERSONAL_INFO, SC_TAMBOHALL_SERVER_TIME, SC_TAMBOHALL_GAME_FRIEND,
                            SC_TAMBOHALL_LOGIN_REWARD, SC_TAMBOHALL_FETCH_MY_ITEM, SC_TAMBOHALL_TASK_LIST,
                            SC_TAMBOHALL_FETCH_MAIL, SC_TAMBOHALL_PLAYER_STATUS, SC_TAMBOHALL_VIP_EVENT,
                            SC_TAMBOHALL_MATCH_INFO, SC_TAMBOHALL_LAYOUT_FUNCTION,
                            SC_TAMBOHALL_ONLINE_PLAYER_NUM));
    // The second number belongs to the second scene that was asked for, 21087.
    EXPECT_EQ(numbers->PlayerNum[1], 8);
    EXPECT_EQ(profile->llBeanAmt, 12800);
    EXPECT_EQ(profile->iPlayerLvl, 7);
    // The flag comes back as it was sent: 17 here, 00000011 in the request.
    EXPECT_EQ(profile->iRspQueryFlag, 17u);
}

TEST_F(LirraMsgManagerTest, AFormationIsSavedWithItsName) {
    logIn("lurvi-ming");
    TCMD_LAYOUT_FUNCTION save{.iCmdID = 3, .iIndex = 2, .szLayout = {13, 2}};
    // All 32 places are filled, so there is no NUL. The request must send 31 letters and a 00 of
    // its own, and the length 00000020 counts both.
    save.szName.fill('x');
    const std::string name = repeat("78", 31) + "00";
    // Before the command lie 40 characters: 4 for the service and the blank, 32 for player, game,
    // client and account type, and 4 for two more bytes. Behind the name come the 30 bytes of the
    // layout, of which 28 are zero here, and then 9 further zeros.
    EXPECT_EQ(wire(16096, {CS_TAMBOHALL_LAYOUT_FUNCTION, save}).substr(40),
              "0003"
              "0002"
              "00000020" +
                  name + "0d02" + repeat("00", 28 + 9));
}

TEST_F(LirraMsgManagerTest, ListsAreNeverTooLongNorEmpty) {
    logIn("lurvi-ming");
    // The scene numbers themselves stay 0; only the count matters here.
    const auto scenes = [this](std::int32_t count) {
        return wire(19603, {CS_TAMBOHALL_QUERY_ONLINE_PLAYER_NUM, TCMD_QUERY_ONLINE_PLAYER_NUM{count}});
    };
    // The count stands behind the four characters of the service and two numbers of eight, so at
    // 20. Asked for 40 scenes, the request sends 0020, which is 32, as the record has no more
    // places.
    EXPECT_EQ(scenes(40).substr(20, 4), "0020");
    // A list of nobody is no request, and a negative count is taken the same way. The server sees
    // nothing of it, and `wire` returns without waiting.
    for (const std::int32_t count : {0, -1}) {
        EXPECT_EQ(scenes(count), "not sent");
        const TCMD_FETCH_ONLINE_LIST list{.iCount = count};
        EXPECT_EQ(wire(14721, {CS_TAMBOHALL_FETCH_ONLINE_LIST, list}), "not sent");
        EXPECT_EQ(wire(19609, {CS_TAMBOHALL_BATCH_QUERY_PLAYER_STATUS, list}), "not sent");
    }
    // This record has no count; its list goes up to the first 0. With all 60 places taken there is
    // no 0 to stop at, so the end of the array must do: 0000003c is 60.
    TCMD_SEND_DONNER all;
    all.FriendUin.fill(5);
    EXPECT_EQ(wire(11820, {CS_TAMBOHALL_SEND_DONNER, all}).substr(4 + 4 + 24 + 36 + 24, 8), "0000003c");
    // Unlike the lists above, this one may be empty and is sent all the same, ending in eight zero
    // bytes.
    EXPECT_TRUE(wire(11820, {CS_TAMBOHALL_SEND_DONNER, {}}).ends_with(repeat("00", 8)));
}

TEST_F(LirraMsgManagerTest, FriendsHearWhatIsMeantForThem) {
    logIn("lurvi-ming");
    const std::string me = "00002711", peer = "00002712", game = "00000057", lurvi = "00000001";
    const std::string client = hall.hall().GetClientType() == 13 ? "0000000d" : "00000040";

    TCMD_OPER_GAME_FRIEND wish{.iOperType = 1, .dwPeerUin = 10002};
    wish.szApply.fill('x');  // no NUL
    // The text has 52 places and no NUL, so 51 letters go out, one place being kept for the NUL.
    // The length 0033 is 51.
    EXPECT_EQ(wire(12798, {CS_TAMBOHALL_OPER_GAME_FRIEND, wish}),
              "160 0001" + peer + "0033" + repeat("78", 51));
    // The score 300 is 0000012c.
    EXPECT_EQ(wire(14723, {CS_TAMBOHALL_FRIEND_RECOMM, TCMD_FRIEND_RECOMM{10001, 300}}),
              "160 " + me + "0000012c");

    // An invitation takes the place from what the hall remembers of the last room, since its
    // record names only the two players. Three different numbers are used, so that a mix-up would
    // show: 10087 is 00002767.
    auto& last = hall.hall().part<SorvGame::CMixGameRecon>();
    last.SetServerID(7);
    last.SetSceneID(10087);
    last.SetSceneRoomID(3);
    const std::string server = "00000007", scene = "00002767", room = "00000003";
    EXPECT_EQ(wire(14715, {CS_TAMBOHALL_FRIEND_GROUP_INVITE, TCMD_FRIEND_GROUP_INVITE_REQ{10001, 10002}}),
              "160 " + me + peer + game + lurvi + client + server + scene + room);
    // The confirmation brings the place in its own record, and writes it the other way round:
    // room, scene, server, where the invitation has server, scene, room.
    EXPECT_EQ(wire(14716, {CS_TAMBOHALL_FRIEND_GROUP_INVITE_CONFIRM,
                           TCMD_FRIEND_GROUP_INVITE_CONFIRM_REQ{10001, 10002, 3, 10087, 7, 1}}),
              "160 " + me + peer + game + room + scene + server + lurvi + client + "00000001");
}

TEST_F(LirraMsgManagerTest, QuestsAndBroadcastsAreAskedFor) {
    logIn("lurvi-ming");
    manager.SetPayment("desktop", "purse");
    const std::string me = "00002711", game = "00000057", lurvi = "00000001";
    const std::string client = hall.hall().GetClientType() == 13 ? "0000000d" : "00000040";
    const std::string credentials =
        text("lurvi-ming") + text("lurvi-token-ming") + text("pfkey") + text("desktop") + text("purse");
    // The quest, 77 or 0000004d, comes last, behind the credentials with the payment token.
    EXPECT_EQ(wire(16083, {CS_TAMBOHALL_QUERY_TASK_AWARD, TCMD_QUERY_TASK_AWARD{77}}),
              "160 0000" + me + game + client + lurvi + credentials + "0000004d");
    // Here the game has two bytes, and the name is written in another way than `text` does: a
    // length of four bytes, which counts the NUL as well, so 0000000b for the ten letters of
    // lurvi-ming.
    EXPECT_EQ(
        wire(19706, {CS_TAMBOHALL_NOTIFY_INVITE_FRIEND, TCMD_NOTIFY_INVITE_FRIEND{32}}),
        "160 00000000" + me + "005701" + "00000020" + repeat("00", 8) + "00000001" +
            "0000000b" + hex("lurvi-ming") + "00" + client + lurvi);
    EXPECT_EQ(wire(19708, CS_TAMBOHALL_QUEST_HELLO), "197 00000000" + me + "0000000100" + client);
    EXPECT_EQ(wire(11016, {CS_TAMBOHALL_BROADCAST_MSG, TCMD_BRO_CAST_MSG{10001}}), "110 " + me + client + lurvi);
}

// A page with one message that is too long, one that is empty and one that is none.
TEST_F(LirraMsgManagerTest, ADamagedBroadcastHoldsUpNoOther) {
    PostSvr::CNotifyMsgPara page;
    // Appends a message to the page with whatever contents it is given, readable or not.
    const auto add = [&page](const std::vector<std::uint8_t>& contents) {
        page.add_astM_astMsg().set_szM_acMsgPara(contents);
    };
    const auto message = [](std::int16_t type) { return packed(BrocastMsg::BrocastMessage{.nBroType = type}); };
    add(message(1001));
    add(std::vector<std::uint8_t>(4096, 1));
    add({});
    add({1, 2, 3});
    add(message(1002));
    const auto whole = packed(page);

    told.clear();
    broadcasts.clear();
    manager.OnLirraSvrResult({.shMsgID = 11004}, whole);
    // The lengths of the three bad messages are still right, so the reader can step over each of
    // them and finds 1002 behind them.
    EXPECT_THAT(broadcasts, ElementsAre(1001, 1002));

    auto negative = whole;  // the length of the second
    // Where the length of the second message begins: 6 bytes lead the page, a number of four and
    // the count of two. The first message takes 50 bytes, a length of 4, its contents and 4 more,
    // and then come the 50 bytes of the second.
    const std::size_t second = 6 + (50 + 4 + message(1001).size() + 4) + 50;
    // Sets the sign bit. With a negative length nobody knows where the next message starts, so the
    // rest of the page is lost, but the first message has been told already.
    negative[second] = 0x80;
    broadcasts.clear();
    manager.OnLirraSvrResult({.shMsgID = 11004}, negative);
    EXPECT_THAT(broadcasts, ElementsAre(1001));
}

TEST_F(LirraMsgManagerTest, ABroadcastHas4096BytesAtMost) {
    // The first message is tried just below the limit, at it and one byte above. The second one is
    // short, and must be told in all three cases.
    for (const auto& [length, isRead] : {std::pair(4095, true), {4096, true}, {4097, false}}) {
        // The page is written by hand, as it comes on the wire: a number, the count of messages,
        // and for each one 50 bytes, the length, the contents and a closing number.
        SorvGame::CEncodeHelper page;
        page.EncodeInt32(0);
        page.EncodeInt16(2);
        for (const std::int16_t type : {1001, 1002}) {
            auto contents = packed(BrocastMsg::BrocastMessage{.nBroType = type});
            // Only the first message is stretched, with zeros behind its record. They do no harm
            // as long as the whole is not too long.
            contents.resize(type == 1001 ? length : contents.size());
            page.EncodeBuffer(SorvGame::Bytes(50));
            page.EncodeInt32(contents.size());
            page.EncodeBuffer(contents);
            page.EncodeInt32(0);
        }
        broadcasts.clear();
        manager.OnLirraSvrResult({.shMsgID = 11004}, page.bytes());
        EXPECT_EQ(broadcasts, isRead ? std::vector({1001, 1002}) : std::vector({1002})) << length;
    }
}

TEST_F(LirraMsgManagerTest, AGiftsAnswerMayEndBehindThePlayer) {
    using Numbers = std::vector<int>;
    // Two bytes, four, and the player 10001 in another four are enough for an answer. An empty
    // body is not, and nothing is told of it.
    const std::pair<std::string, Numbers> cases[] = {{"0000 00000000 00002711", {SC_TAMBOHALL_PRESENT_GIFT}},
                                                     {"", {}}};
    for (const auto& [body, expected] : cases) {
        told.clear();
        manager.OnLirraSvrResult({.shMsgID = 24001}, messages::testing::bytes(body));
        EXPECT_EQ(told, expected) << body;
    }
}

// What is in a mail goes to the account with which he pays, if the mail says so.
TEST_F(LirraMsgManagerTest, MailIsOpened) {
    logIn("lurvi-ming");
    manager.SetPayment("desktop", "purse");
    const std::string me = "00002711", lurvi = "00000001", mail = "00000457";
    const std::string client = hall.hall().GetClientType() == 13 ? "0000000d" : "00000040";
    const std::string who = lurvi + client + me + text("lurvi-ming");
    // The credentials take 57 bytes: 12, 18, 7, 9 and 7 for the five texts with their lengths, and
    // 4 for the number behind them. The 39 in front is this 57, and 003b is 59, as it also counts
    // the two bytes 39 and 00.
    const std::string payment = "003b3900" + text("lurvi-ming") + text("lurvi-token-ming") + text("pfkey") +
                                text("desktop") + text("purse") + "00000001";

    // Without payment two zero bytes stand in place of the whole block. The mail 1111 is 00000457.
    EXPECT_EQ(wire(25001, {CS_TAMBOHALL_OPERATE_MAIL, TCHD_OPERATE_MAIL{0, 10001, 1111}}),
              "160 0000" + who + mail);
    EXPECT_EQ(wire(25001, {CS_TAMBOHALL_OPERATE_MAIL, TCHD_OPERATE_MAIL{1, 10001, 1111}}),
              "160 " + payment + who + mail);
    // The request for all mails has the same block and the same sender, but ends with the service
    // tag instead of a mail.
    EXPECT_EQ(wire(25002, {CS_TAMBOHALL_RECEVIE_ALL_MAIL, TCMD_RECEVIE_ALL_MAIL{1, 2}}),
              "160 " + payment + who + "00000002");
}

TEST_F(LirraMsgManagerTest, WhatIsSaidAboutGoodsAndMoney) {
    logIn("lurvi-ming");
    manager.SetPayment("desktop", "purse");
    const std::string zero = "00000000", one = "00000001", two = "00000002", three = "00000003";
    const std::string me = std::string("00002711") + "00000057" +
                           (hall.hall().GetClientType() == 13 ? "0000000d" : "00000040") + one;
    const std::string who = "0000" + me;
    const std::string payer =
        text("lurvi-ming") + text("lurvi-token-ming") + text("pfkey") + text("desktop") + text("purse");
    const std::string block = payer + one;  // in a record of its own
    // Just the lowest byte, as two hex digits. It holds the sizes used below, which are less than
    // 256.
    const auto byte = [](std::size_t value) {
        const auto low = static_cast<std::uint8_t>(value);
        return hex(std::span(&low, 1));
    };
    // Two hex digits make a byte, so this is 57, the size of the credentials with the number
    // behind them.
    const std::size_t size = block.size() / 2;

    // Ten goods are announced, but the record has places for 8, so 0008 and eight entries go out.
    // Id, count and money type have different values because the wire has another order: id 1,
    // money type 2, count 3.
    TCMD_GOODS_BUY_REQUEST goods{.iGoodsCount = 10};
    goods.astGoods.fill({.iGoodsID = 1, .iCount = 3, .iMoneyType = 2});
    EXPECT_EQ(wire(16045, {CS_TAMBOHALL_GOODS_PAY, goods}),
              "160 000000002711" + me + zero + payer + zero + "0008" + repeat(one + two + three, 8));
    EXPECT_EQ(wire(16046, {CS_TAMBOHALL_OPEN_CHEST, TCMD_OPEN_CHEST{3}}), "160 " + who + three + one);
    EXPECT_EQ(wire(15923, {CS_TAMBOHALL_FITON_ITEM, TCMD_UPDATE_FITONITEM{.iCount = 2, .ItemID = {1, 2}}}),
              "159 " + who + "0002" + one + two);
    EXPECT_EQ(wire(16081, {CS_TAMBOHALL_BUY_COINS, TCMD_BUY_COINS{3}}),
              "160 0000" + zero + me + payer + three);
    EXPECT_EQ(wire(16082, {CS_TAMBOHALL_BUY_CARD, TCMD_BUY_CARD{3}}), "160 " + who + payer + three);
    EXPECT_EQ(wire(16092, {CS_TAMBOHALL_MERGE_FRAGMENT, TCMD_MERGEFRAGMENT_REQ{2, 3}}),
              "160 " + me + two + three);
    // The kind of operation comes first and has a single byte, though the record has it second and
    // with four.
    EXPECT_EQ(wire(15933, {CS_TAMBOHALL_USE_SCORE_ITEM, TCMD_USE_SCORE_ITEM{3, 1}}), "159 " + me + "01" + three);
    EXPECT_EQ(wire(16093, {CS_TAMBOHALL_USE_CLEAR_NEG_SCORE, TCMD_USE_CLEAR_NEG_SCORE{2, 3}}),
              "159 " + me + two + three);
    // Selling wraps the credentials as opening a mail does: the outer size is 59, the inner one
    // 57.
    EXPECT_EQ(wire(16099, {CS_TAMBOHALL_SELL_ITEM, TCMD_SellItem{2, 3}}),
              "160 00" + byte(size + 2) + byte(size) + "00" + block + me + two + three);

    // Only who buys there says with what he pays.
    const auto market = [&](std::int32_t command) {
        // Ends the market question before, so that it cannot hold back the next one.
        manager.loseLine();
        manager.Update();
        return wire(16095, {CS_TAMBOHALL_DQ_MARKET, TCMD_DQMARKET_REQ{command, 2, 3}});
    };
    const std::string from = "160 00023430" + me;
    EXPECT_EQ(market(1), from + "0000" + one + two + three);
    // Here the credentials have only their own size in front, 0039, without the outer one that
    // selling has.
    EXPECT_EQ(market(2), from + "00" + byte(size) + block + two + two + three);
    EXPECT_EQ(market(3), from + "0000" + three + two + three);
}

TEST_F(LirraMsgManagerTest, AChestTellsWhatWasInIt) {
    constexpr std::int32_t kChest = 2099010001, kCoins = 2004000003, kBugle = 2010010001;
    logIn("lurvi-ming");
    // The bag holds a single chest, so the first opening succeeds and the second must fail.
    server.community.property.of(10001).bag = {{.item = kChest, .count = 1}};
    for (const int result : {0, 1012}) {  // the second time there is none
        // Otherwise the wait below would end at once with the answer to the first opening.
        chest.reset();
        // The second opening leaves only because the answer to the first has ended its question.
        ASSERT_TRUE(manager.send({CS_TAMBOHALL_OPEN_CHEST, TCMD_OPEN_CHEST{kChest}}));
        ASSERT_TRUE(hall.stepUntil([&] { return chest != nullptr; }));
        EXPECT_EQ(chest->iResult, result);
        std::string content;
        for (const auto& thing : chest->list_astChestItemInfo())
            content += std::to_string(thing.iCount) + " of " + std::to_string(thing.iItemID) + " ";
        EXPECT_EQ(
            content,
            result ? "" : "3000 of " + std::to_string(kCoins) + " 2 of " + std::to_string(kBugle) + " ");
        EXPECT_EQ(chest->list_astItemInfo().size(), result ? 0 : 1)
            << "the bag holds the find, not the chest";
    }
}

TEST_F(LirraMsgManagerTest, OfAListThatIsTooLongTheFirstOnesCount) {
    const auto quests = [](int count) {
        // The count has two bytes, the high one 0, and the quests follow with ids from 1 on. As
        // their lengths differ, a reader can't skip surplus quests by a fixed size but has to read
        // each one.
        std::vector<std::uint8_t> list{0, std::uint8_t(count)};
        for (int i = 1; i <= count; ++i) {
            Murnel::CQuestInfoDetail quest{.iQuestID = i};
            for (int k = 0; k < i % 3; ++k) quest.add_astCondList();  // they differ in length
            std::ranges::copy(packed(quest), std::back_inserter(list));
        }
        return list;
    };
    const auto award = [&quests](int prizes, int newQuests) {
        auto body = packed(Murnel::CRspGetQuestPrize{});
        // An empty award ends in the counts of its two lists, two bytes each. They are cut off,
        // and lists of any length are put in their place.
        body.resize(body.size() - 4);
        body.insert(body.end(), {0, std::uint8_t(prizes)});
        for (int i = 1; i <= prizes; ++i)
            std::ranges::copy(packed(Murnel::CPrizeItem{.iID = i}), std::back_inserter(body));
        std::ranges::copy(quests(newQuests), std::back_inserter(body));
        return body;
    };
    std::string story;
    // Gives the size and the last id, so "5 to 5" means that five have come and that they were the
    // first five.
    const auto tell = [&story](const auto& list, auto id) {
        story += std::to_string(list.size()) +
                 (list.empty() ? "" : " to " + std::to_string(list.back().*id)) + " ";
    };
    // A manager of its own, which the hall does not know. It hears only what is handed to it
    // below.
    LirraMsgManager listener([&](const Answer& answer) {
        if (const auto* prize = answer.get(SC_TAMBOHALL_TASK_AWARD)) {
            tell(prize->list_astPrizeList(), &Murnel::CPrizeItem::iID);
            tell(prize->list_astNewQuestList(), &Murnel::CQuestInfoDetail::iQuestID);
        }
        if (const auto* news = answer.get(SC_TAMBOHALL_TASK_UPDATE))
            tell(news->list_astQuestInfoList(), &Murnel::CQuestInfoDetail::iQuestID);
    });
    const auto hear = [&](std::int16_t command, const std::vector<std::uint8_t>& body) {
        story.clear();
        listener.OnLirraSvrResult({.shMsgID = command}, body);
        return story;
    };
    EXPECT_EQ(hear(16083, award(5, 10)), "5 to 5 10 to 10 ");
    // Of 8 prizes the first 5 are kept. The other three must still be read past, or the count of
    // the new quests would be looked for in the middle of a prize.
    EXPECT_EQ(hear(16083, award(8, 12)), "5 to 5 10 to 10 ");
    EXPECT_EQ(hear(16083, award(8, 0)), "5 to 5 0 ");
    // This list may have 30 quests, and with 40 the first 30 are told.
    EXPECT_EQ(hear(19702, quests(30)), "30 to 30 ");
    EXPECT_EQ(hear(19702, quests(40)), "30 to 30 ");
    auto cut = quests(40);
    // The missing byte belongs to the last quest, which would not have been kept anyway. The reply
    // is dropped as a whole all the same.
    cut.pop_back();
    EXPECT_EQ(hear(19702, cut), "") << "it has promised more than has come";
}

// What he has bought, and what is left. No line may tell with what he pays.
TEST_F(LirraMsgManagerTest, TheLogTellsOfAPurchase) {
    logIn("lurvi-ming");
    manager.SetPayment("desktop", "purse");
    std::string log;
    // The sink writes into a variable of this test, so it has to be taken away before the test
    // ends. The wait below is therefore an EXPECT and not an ASSERT, which would leave the test
    // with the sink still in place.
    hall::setLogSink([&log](const hall::LogEntry& entry) { log.append(entry.text).append("\n"); });
    manager.send(CS_TAMBOHALL_FETCH_MY_ITEM);
    manager.send({CS_TAMBOHALL_BUY_COINS, TCMD_BUY_COINS{3000}});
    told.clear();
    EXPECT_TRUE(hall.stepUntil([this] { return std::ranges::count(told, SC_TAMBOHALL_BUY_COINS) > 0; }));
    hall::setLogSink({});
    // The request is logged with its number and what was asked for, here the 3000 coins, and the
    // answer with what is left.
    EXPECT_THAT(log, testing::ContainsRegex("asks 211: .*: 3000 "));
    EXPECT_THAT(log, testing::ContainsRegex("answer 212: .*iLeftDiamond.*llLeftCoins"));
    // Fetching the items changes nothing, so it leaves no line.
    EXPECT_THAT(log, Not(testing::HasSubstr("asks 203")));
    for (const char* secret : {"purse", "lurvi-token-ming"})
        EXPECT_THAT(log, Not(testing::HasSubstr(secret)));
}

// The record says which tutorial it is about, whatever the number.
TEST_F(LirraMsgManagerTest, TutorialsHaveCommandsOfTheirOwn) {
    logIn("lurvi-ming");
    // `wire` waits for just this command. If the record went out under the other one, the result
    // would be empty and not begin with the service.
    const auto told = [this](std::int16_t command, auto number, int variant) {
        return wire(command, {number, TCMD_QUERY_NEWBIE_INFO{.iVariant = variant}}).starts_with("160 ");
    };
    EXPECT_TRUE(told(16090, CS_TAMBOHALL_QUERY_NEWBIE_INFO, 0));
    // The number is the same as above, yet variant 1 goes out as 16072 and not as 16090.
    EXPECT_TRUE(told(16072, CS_TAMBOHALL_QUERY_NEWBIE_INFO, 1));
    EXPECT_TRUE(told(16072, CS_TAMBOHALL_QUERY_FF_NEWBIE_INFO, 1));
}

// Only those of the first messaging service may look at others with their own credentials.
TEST_F(LirraMsgManagerTest, CredentialsGoWithARequestForAnother) {
    for (const char* openId : {"lurvi-ming", "zank-fang"}) {
        logIn(openId);
        // Account and client type are those of the other player. They must go out as given here,
        // not be replaced by the sender's own.
        const TCMD_QUERY_PERSONAL_INFO query{.dwUin = 10002, .iAccountType = 2, .iClientType = 13};
        const std::string body = wire(16033, {CS_TAMBOHALL_QUERY_PERSONAL_INFO, query});
        // Behind the service, two bytes and the player that is asked for, so from 16 on, stand
        // three numbers: account type 2, client type 13 and game 87.
        EXPECT_EQ(body.substr(16, 24),
                  "00000002"
                  "0000000d"
                  "00000057");
        const bool isZank = openId[0] == 'z';
        EXPECT_EQ(body.find(hex(openId)) != body.npos, isZank) << openId;
        EXPECT_EQ(body.find(hex("token")) != body.npos, isZank) << openId;
        hall.told.clear();
    }
}

TEST_F(LirraMsgManagerTest, NothingLeavesWithoutALink) {
    // At first there is a hall, but nobody has logged in; then the hall itself is gone. Both are
    // told by the return value.
    EXPECT_FALSE(manager.send(CS_TAMBOHALL_SERVER_TIME));
    hall.tamboHall.reset();
    EXPECT_FALSE(manager.send(CS_TAMBOHALL_SERVER_TIME));
}

TEST_F(LirraMsgManagerTest, WhatCannotBeReadIsDropped) {
    // Each command from 0 to 32767 gets an empty body, whether it has a reply or not. The counter
    // is an int, since a number of two bytes could not get past 32767 and the loop would not end.
    for (int command = 0; command <= 32767; ++command)
        manager.OnLirraSvrResult({.shMsgID = static_cast<std::int16_t>(command)}, {});
    auto cut = packed(DBAssistSvr::CRspBuyGoods{});
    cut.pop_back();
    manager.OnLirraSvrResult({.shMsgID = 16045}, cut);  // must not look like a purchase
    auto quests = packed(Murnel::CRspGetQuestInfoPara{.iResult = 0});
    // The count stands behind the result, in bytes 4 and 5. The body is then made long enough for
    // 201 quests, so it is the limit that refuses the list and not a lack of bytes.
    quests[5] = 201;  // one more than there can be
    quests.resize(quests.size() + 201 * sizeof(Murnel::CQuestInfoDetail));
    manager.OnLirraSvrResult({.shMsgID = 19700}, quests);
    // Profiles whose sections would be longer than they can be, or shorter than nothing.
    auto profile = packed(LogicSvc_PersonalInfo::CRspQueryInfoByBitflag{});
    // The last two bytes become 6001, 8001 and ff01. The first is 24577, and the others are
    // negative when read as signed numbers.
    for (const std::uint8_t high : {0x60, 0x80, 0xFF}) {
        profile[profile.size() - 2] = high;
        profile.back() = 1;
        manager.OnLirraSvrResult({.shMsgID = 16033}, profile);
    }
    EXPECT_THAT(told, IsEmpty());
}

TEST_F(LirraMsgManagerTest, SomeRepliesAreOnlyPassedOnWhenTheyBringSomething) {
    logIn("lurvi-ming");
    told.clear();
    // A result other than 0 keeps these two from the game. The third has no error, but names
    // player 10002 while 10001 is logged in.
    receive(16072, LogicSvc_NewbieTask::CRspUpdateNewbieTask{.nResult = 5});
    receive(16085, ZIVOActivity::CRspFetchActivityInfo{.iResult = 5});
    receive(16081, ZIVOBuyCoins::CRspBuyCoins{.dwSrcUin = 10002});  // another player's
    EXPECT_THAT(told, IsEmpty());

    receive(16072, LogicSvc_NewbieTask::CRspUpdateNewbieTask{});
    receive(16081, ZIVOBuyCoins::CRspBuyCoins{.dwSrcUin = 10001});
    // A greeting is told even with an error, so the result is not judged in one way for all
    // replies.
    receive(19708, Murnel::CRspQuestHelloFromClient{.iResult = 5});
    EXPECT_THAT(told,
                ElementsAre(SC_TAMBOHALL_FF_NEWBIE_INFO, SC_TAMBOHALL_BUY_COINS, SC_TAMBOHALL_QUEST_HELLO));
}

// --- how questions end

TEST_F(LirraMsgManagerTest, EachQuestionEndsOnce) {
    constexpr std::int16_t kBuyCoins = 16081;
    const auto body = packed(ZIVOBuyCoins::CRspBuyCoins{.dwSrcUin = 10001});
    const auto buy = [this] { return manager.send({CS_TAMBOHALL_BUY_COINS, TCMD_BUY_COINS{3}}); };
    const auto isOpen = [this] {
        return manager.isOpen([](const Request& open) { return open.number == CS_TAMBOHALL_BUY_COINS; });
    };
    logIn("lurvi-ming");
    // From here on the server does not answer, so each answer comes from the test and at the
    // moment that it chooses.
    server.community.isSilent = true;
    SorvGame::_tagMsgHead head{.shMsgID = kBuyCoins};
    const auto answer = [&] { manager.OnLirraSvrResult(head, body); };
    // Each case says what happens after a purchase has been asked for, how many answers the game
    // must hear, and which ends without an answer. They share `head`, whose sequence is set anew
    // for each.
    const struct {
        const char* what;
        std::function<void()> happens;
        int answers;
        std::vector<End> ends;
    } cases[] = {
        {"an answer", answer, 1, {}},
        {"one that comes twice", [&] { answer(), answer(); }, 1, {}},
        {"once more a while later", [&] { answer(), hall.timers.advance(20s), answer(); }, 1, {}},
        {"one that doesn't say whose it is", [&] { head.sequence = 0, answer(); }, 1, {}},
        {"one that can't be read", [&] { manager.OnLirraSvrResult(head, {}); }, 0, {End::NothingCame}},
        {"one that comes too late, and twice",
         [&] {
             // After 15 seconds the question has ended, and the game has been told so. The late
             // answer is still told, as it may report a purchase, but its repetition is not.
             hall.timers.advance(15s);
             manager.Update();
             answer(), answer();
         },
         1,
         {End::NothingCame}},
        {"our side closes the link", [&] { hall.community().Release(false); }, 0, {End::NothingCame}},
    };
    for (const auto& expected : cases) {
        SCOPED_TRACE(expected.what);
        server.community.tell(10001, 1,
                              SorvGame::Bytes(4));  // or the hall would give up a line on which nothing comes
        for (int i = 0; i < 20; ++i) hall.step();
        // Drops what the message above may have told, so that only this case counts.
        told.clear();
        ASSERT_TRUE(buy());
        // The number under which the request has left. With it the answer finds its question.
        head.sequence = hall.community().common().lastSequence();
        EXPECT_FALSE(buy()) << "it would be paid twice";
        EXPECT_TRUE(isOpen());
        expected.happens();
        // An end without an answer is told here, not at the moment when it happens.
        manager.Update();
        EXPECT_FALSE(isOpen());
        // Enough time for an open question to run out. One that has ended must not be told a
        // second time.
        hall.timers.advance(15s);
        manager.Update();
        EXPECT_EQ(std::ranges::count(told, SC_TAMBOHALL_BUY_COINS), expected.answers);
        // Taking the ends out leaves the list empty for the next case.
        EXPECT_EQ(std::exchange(ends, {}), expected.ends);
    }
}

TEST_F(LirraMsgManagerTest, ALateAnswerEndsNoLaterQuestion) {
    const auto ask = [this] {
        EXPECT_TRUE(manager.send(CS_TAMBOHALL_FETCH_MY_ITEM));
        return hall.community().common().lastSequence();
    };
    // Returns whether a question is still open after this reply.
    const auto receive = [this](std::int32_t sequence) {
        constexpr std::int16_t kOfAnotherMake = 2;
        manager.OnLirraSvrResult({.shMsgID = 15903, .type = kOfAnotherMake, .sequence = sequence},
                                 packed(DBAssistSvr::CRspGetItemInfo{}));
        return manager.isOpen([](const Request&) { return true; });
    };
    logIn("lurvi-ming");
    server.community.isSilent = true;
    told.clear();
    const auto first = ask(), second = ask();
    // The first two end without an answer. Two more are asked after them, and only these are open
    // when the late replies come.
    hall.timers.advance(15s);
    manager.Update();
    ask();
    const auto last = ask();
    // The first answer is late, yet nothing newer has been told, so the game hears it. It must not
    // be taken for the answer to one of the open questions.
    EXPECT_TRUE(receive(first));
    EXPECT_TRUE(receive(last));
    // By now the last question has been answered, so this older answer is not told. The third
    // question stays open, as the reply names another sequence.
    EXPECT_TRUE(receive(second));
    // Without a sequence the reply goes to the third question and ends it. The game isn't told, as
    // the last one's answer was newer; that makes two answers in all, to the first and to the
    // last.
    EXPECT_FALSE(receive(0)) << "it is the answer to the one that is left";
    EXPECT_EQ(told.size(), 2u) << "one that was overtaken is no news";
    EXPECT_THAT(ends, ElementsAre(End::NothingCame, End::NothingCame));
}

TEST_F(LirraMsgManagerTest, AWordOfAnotherFriendEndsNoQuestion) {
    logIn("lurvi-ming");
    server.community.isSilent = true;
    ASSERT_TRUE(manager.send({CS_TAMBOHALL_OPER_GAME_FRIEND, TCMD_OPER_GAME_FRIEND{}}));
    const auto sequence = hall.community().common().lastSequence();
    const auto receive = [&](std::int32_t ofWhich) {
        manager.OnLirraSvrResult({.shMsgID = 12798, .type = 2, .sequence = ofWhich},
                                 packed(Murnel::CRspOperGameFriendPara{}));
        return manager.isOpen([](const Request&) { return true; });
    };
    // A reply without a sequence ends nothing here, though it did for the items above: it may be
    // news about somebody else, sent without being asked.
    EXPECT_TRUE(receive(0));
    EXPECT_FALSE(receive(sequence)) << "servers of another make give answers that type, too";
    // The question has ended, but the same reply once more is still told and not dropped as a
    // double.
    told.clear();
    receive(sequence);
    EXPECT_EQ(told.size(), 1u) << "another server's pushes may count for themselves";
}

// Who asks again as soon as he hears of it doesn't hold up the frame.
TEST_F(LirraMsgManagerTest, WhatCannotLeaveEndsInTheNextFrame) {
    // Nobody is logged in, so neither this request nor the repeated one can leave.
    onEnd = [this] { manager.send(CS_TAMBOHALL_SERVER_TIME); };
    manager.send(CS_TAMBOHALL_SERVER_TIME);
    EXPECT_THAT(ends, IsEmpty());
    manager.Update();
    // One end, not more: the question that was asked inside the call waits for the next Update. If
    // it ended in the same one, the two would call each other without end.
    EXPECT_THAT(ends, ElementsAre(End::NotSent));
    manager.Update();
    EXPECT_EQ(ends.size(), 2u);
}

TEST_F(LirraMsgManagerTest, QueriesAndOtherThingsNeedNotWait) {
    // Command 1 asks about the activity, and 2 claims the prize.
    const auto send = [this](int command, int prize) {
        return manager.send({CS_TAMBOHALL_CHARGE_ACTIVITY,
                             TCMD_QUERY_CHARGE_ACTIVITY{.iCmdID = command, .iPrizeIndex = prize}});
    };
    logIn("lurvi-ming");
    server.community.isSilent = true;
    // Two equal queries may be open together, and a claim may go out beside them.
    for (const int command : {1, 1, 2}) EXPECT_TRUE(send(command, 0));
    EXPECT_TRUE(send(1, 0));
    // The same claim is still open, so a second one must wait. A query isn't held back by it, nor
    // is the claim for another prize.
    EXPECT_FALSE(send(2, 0));
    EXPECT_TRUE(send(2, 1));
}

}  // namespace
}  // namespace game

/*
 * Plays a game in a room against a test server and checks both directions: which commands the
 * server hears and which blocks the game gets. The fixture is itself the game, so news end up in
 * its lists blocks and frames. Tests set answers or have the server send a message, then call
 * takeAllHeard(), which also waits until earlier traffic has arrived. Expected blocks are written
 * as text: id, length, result and the payload in hex. Numbers are big-endian on the wire and
 * little-endian in a block.
 */
#include "hall/game/GameMessageDispatcher.h"

#include "hall/game/OtherMsgBlock.h"
#include "hall/game/ValueAt.h"
#include "hall/platform/text/Hex.h"
#include "hall/room/RoomTest.h"

namespace SorvGame {
namespace {

using namespace BexoGameSvr;
using namespace std::chrono_literals;
using messages::testing::bytes;
using messages::testing::packed;

// A game that sits in a room.
class GameInRoomTest : public RoomTest, protected ITamboGame {
protected:
    GameInRoomTest() {
        // The game is set before the room is entered, so entering already brings blocks. They are
        // cleared, and a test starts with its own news only.
        hall().part<CGameProxyImp>().SetIGamePtr(this);
        hall().part<CGameMessageDispatcher>();
        enterRoom();
        blocks.clear();
    }
    ITamboGameSite& site() const { return hall().part<CGameProxyImp>().GetGameSite(); }

    void OnGameMsg(BytesView data) override { frames.emplace_back(data.begin(), data.end()); }
    void OnChatMsg(BytesView block) override { OnOtherMsg(0, block); }
    // A block has one byte for its id, so the type is cut to its low byte before the two are
    // compared.
    void OnLirraMsg(std::int32_t type, BytesView block) override { OnOtherMsg(type & 0xFF, block); }
    void OnOtherMsg(std::int32_t id, BytesView block) override {
        // 16 bytes of head and 65536 of data: a block always has its full size, however little it
        // carries.
        EXPECT_EQ(block.size(), 65552u);
        EXPECT_EQ(block[0], id);
        blocks.emplace_back(block.begin(), block.end());
        // Destroys the hall from within its own call to the game.
        if (id == endsAt) tamboHall.reset();
    }

    static std::string block(TamboHallOtherCmd id, int length, const std::string& payload, int result = 0) {
        return std::to_string(id) + " " + std::to_string(length) + " " + std::to_string(result) + " " +
               payload;
    }
    // The same of the next one that has come, with so many bytes of its payload.
    std::string takeBlock(std::size_t bytesOfPayload) {
        // Taking from an empty list gives a word that no block can produce, so a test can expect
        // that nothing came.
        if (blocks.empty()) return "none";
        const Bytes block = std::move(blocks.front());
        blocks.erase(blocks.begin());
        // The head has the id at 0, the length at 8 and the result at 12; the payload starts at
        // 16. The caller chooses how much of it to show, which may be more than the length says.
        return std::to_string(block[0]) + " " + std::to_string(valueAt<std::int32_t>(block, 8)) + " " +
               std::to_string(valueAt<std::int32_t>(block, 12)) + " " +
               ZKGPlatform::BufferToHexString(BytesView(block).subspan(16, bytesOfPayload));
    }

    // What the server has heard since the last call. Afterwards nothing is on its way any more.
    std::string takeAllHeard() {
        // Request 211 makes the client send 15807, which serves as a marker: once the server has
        // heard it, it has heard what was sent before.
        const std::string kLast = "15807";
        site().SendOtherMsg(211, Bytes(1));
        EXPECT_TRUE(stepUntil([&] { return heard.ends_with(kLast); }));
        // The same trick the other way. The length 5 covers four bytes and the one byte FF, which
        // reaches the game as a frame of its own and is taken off again below.
        const Bytes end = bytes("0005 00000000 FF");
        server.send(client, {{.shMsgID = 15815, .type = 2}, end});
        EXPECT_TRUE(stepUntil([&] { return !frames.empty() && frames.back() == Bytes{0xFF}; }));
        frames.pop_back();
        std::string all = takeHeard();
        all.erase(all.size() - kLast.size());
        // If only the marker was heard, find_last_not_of gives npos, npos + 1 wraps to 0, and the
        // result is empty.
        return all.substr(0, all.find_last_not_of(' ') + 1);
    }
    template <class Done>
    bool stepUntil(Done done) {
        // The limit makes a message that never comes fail the test instead of hanging it.
        for (int i = 0; i < 10000 && !done(); ++i) steps(1);
        return done();
    }
    void serverSends(std::int16_t command, const Bytes& body) {
        server.send(client, {{.shMsgID = command, .type = 2}, body});
        // Called for its waiting; what the server heard meanwhile is thrown away.
        takeAllHeard();
    }
    void happens(const TGameEvent& event) {
        auto notice = std::make_unique<CNotifyGameEvent2ClientBXGPara>();
        notice->add_astGameEvent() = event;
        serverSends(15809, packed(*notice));
    }
    static std::unique_ptr<TGameEvent> event(std::int32_t id) {
        auto event = std::make_unique<TGameEvent>();
        event->iEventID = id;
        // Every byte differs, so the hex shows the byte order: 04030201. Room 5, table 6 and seat
        // 7 can be told apart in the same way.
        event->iPlayerID = 0x01020304;
        event->nRoomID = 5;
        event->nTableID = 6;
        event->nSeatID = 7;
        return event;
    }

    std::vector<Bytes> blocks;
    std::vector<Bytes> frames;
    std::int32_t endsAt = -1;  // this message ends the hall
};

TEST_F(GameInRoomTest, HearsWhatHappensInTheRoom) {
    const std::string player = "04030201";
    // The player's 4 bytes, then room 5, table 6, seat 7 and -1 as the reason, since these events
    // bring no unit that names one: 12 bytes.
    const std::string whole = player + "050006000700ffff";
    const struct {
        std::int32_t event;
        std::string block;
    } plain[] = {
        {EGEID_STANDUP, block(SC_USER_EXIT, 12, whole)},
        {EGEID_GAME_START, block(SC_GAME_START, 12, whole)},
        {EGEID_GAME_END, block(SC_GAME_END, 12, whole)},
        {EGEID_READY, block(SC_USER_READY, 12, whole)},
        {EGEID_RELOGIN, block(SC_USER_RELOGIN, 12, whole)},
        {EGEID_OFFLINE, block(SC_USER_OFFLINE, 12, whole)},
        {EGEID_LOGIN, "none"},
        {EGEID_SCORE_CHANGE, "none"},
        {EGEID_MONEY_CHANGE, "none"},
        {EGEID_COUNT_NORMAL_ITEM_CHANGE, "none"},
        {EGEID_PRESENT_BEAN_FAILED, block(SC_PRESENT_BEAN_FAILED, 12, whole)},
    };
    for (const auto& c : plain) {
        // Without a unit of details, the changes of score, money and items give no block. Money
        // and items come again below with their units.
        happens(*event(c.event));
        EXPECT_EQ(takeBlock(12), c.block) << c.event;
    }

    const auto left = event(EGEID_STANDUP);
    addUnit(*left, ETLV_EXIT_PLAYER).stExitPlayerInfo.nNStandUpReason = 3;
    // Of two units the first counts: the block ends in 0300. Room and table are -1 when the reason
    // comes from a unit.
    addUnit(*left, ETLV_EXIT_PLAYER).stExitPlayerInfo.nNStandUpReason = 4;
    happens(*left);
    EXPECT_EQ(takeBlock(12), block(SC_USER_EXIT, 12, player + "ffffffff07000300"));

    const auto money = event(EGEID_MONEY_CHANGE);
    addUnit(*money, ETLV_PLAYER_MONEY_CHANGE).stPlayerMoneyChangeInfo = {2, -1, 500, 0};
    happens(*money);
    // 29 characters are the 9 of "id 32 0 " with its three-digit id and 20 hex digits for player,
    // table, seat and the 2 of the unit. The bytes from 10 to 15 are left unchecked.
    EXPECT_EQ(takeBlock(32).substr(0, 29), block(SC_MONEY_CHANGE, 32, player + "060007000200"));
    happens(*money);
    // Skips those 9 characters and 16 bytes of payload. What remains are two numbers of 8 bytes,
    // -1 and 500 (0x1F4).
    EXPECT_EQ(takeBlock(32).substr(9 + 32), "fffffffffffffffff401000000000000");

    const auto item = event(EGEID_COUNT_NORMAL_ITEM_CHANGE);
    addUnit(*item, ETLV_PLAYER_ITEM_CHANGE).stPlayerCountNormalItemChangeInfo = {2, 9, -1, 4};
    happens(*item);
    // After 12 bytes come -1, 4 and 9, so the unit's second number goes last in the block.
    EXPECT_EQ(takeBlock(24).substr(9 + 24), "ffffffff0400000009000000");

    happens(*event(EGEID_CANCEL_VIEW_SEAT));
    ASSERT_EQ(blocks.size(), 1u);
    EXPECT_EQ(readPayload<_tagPlayerInfoArray>(blocks[0])->count, 1);
    EXPECT_EQ(readPayload<_tagPlayerInfoArray>(blocks[0])->playerInfo[0].nSeatID, 7);
}

TEST_F(GameInRoomTest, SeesWhoSitsAtTheTable) {
    auto reply = std::make_unique<CResponseSitDownBXGPara>();
    reply->nTableID = 6;
    reply->nSeatID = 2;
    // Ten players are more than the list for the game takes, so the limit shows.
    for (int i = 0; i < 10; ++i) {
        auto& player = addUnit(*reply, ETLV_PLAYER_DETAIL).stPlayerDetailInfo;
        player.iPlayerID = 400 + i;
        player.dwPlayerUin = 20000 + i;
        player.nSeatID = i;
        player.set_szNick("ab");
        player.chGender = 'F';
        player.llMoney = 1'000'000'000'000;
    }
    auto& viewer = addUnit(*reply, ETLV_PLAYER_VIEW_SEAT).stPlayerViewSeatInfo;
    // He looks on at seat 3, where the player with uin 20003 sits. The block has to name that uin,
    // which the viewer's own unit lacks.
    viewer.iPlayerID = 500;
    viewer.nSeatID = 3;
    answers[15803] = packed(*reply);
    session().table().SetRoomOutDateInfo(TDateInfo{"A", "B"});  // opens private tables

    for (const bool isPrivate : {false, true}) {
        hall().SetIsPrivateRoom(isPrivate);
        site().SendOtherMsg(189, Bytes(2));
        // The answer stays in answers, so both rounds get the same reply and differ just in the id
        // of the first block.
        EXPECT_EQ(takeAllHeard(), "15803");
        ASSERT_EQ(blocks.size(), 2u);
        EXPECT_EQ(blocks[0][0], isPrivate ? SC_USER_LIST_PRIVATE : SC_USER_LIST);
        const auto seated = readPayload<_tagPlayerInfoArray>(blocks[0]);
        // The player himself comes first and 400 to 407 follow, which makes nine; 408 and 409 are
        // left out.
        EXPECT_EQ(seated->count, 9);
        EXPECT_EQ(seated->playerInfo[0].iPlayerID, kPlayer);
        const _tagPlayerInfo& last = seated->playerInfo[8];
        EXPECT_EQ(last.iPlayerID, 407);
        EXPECT_EQ(last.dwPlayerUin, 20007u);
        EXPECT_EQ(last.text_szNick(), "ab");
        EXPECT_EQ(last.chGender, 'F');
        EXPECT_EQ(last.llMoney, 1'000'000'000'000);

        EXPECT_EQ(blocks[1][0], SC_VIEW_SEAT);
        const auto viewers = readPayload<_tagPlayerInfoArray>(blocks[1]);
        EXPECT_EQ(viewers->count, 1);
        EXPECT_EQ(viewers->playerInfo[0].iPlayerID, 500);
        EXPECT_EQ(viewers->playerInfo[0].dwUinLookOn, 20003u);
        blocks.clear();
    }
}

TEST_F(GameInRoomTest, HearsTheAnswersToItsRequests) {
    const struct {
        std::int32_t request;
        Bytes data;
        std::int16_t command;
        std::string answer;
        std::size_t size;
        std::string block;
    } cases[] = {
        {1, Bytes(1), 15810, "00000007 0002 4142 0000", 16,
         block(SC_USER_READY, 12, "2c010000ffffffffffffffff02004142", 7)},
        {29, Bytes(1), 15804, "00000000 0000 0004", 12, block(SC_USER_EXIT, 12, "2c010000ffffffff7f000400")},
        {29, Bytes(1), 15804, "00000001 0000 0004", 12, "none"},
        {191, Bytes{9, 0, 0, 0}, 15824, "00000009 00000005", 4, block(SC_USE_ITEM_RESULT, 4, "09000000", 5)},
        {192, Bytes(2), 15854, "00000000 00000007 0000 0000", 4, block(SC_GROUP_MEMBER_READY, 4, "07000000")},
        {192, Bytes(2), 15854, "00000001 00000007 0000 0000", 4, "none"},
    };
    for (const auto& c : cases) {
        // The first number is the result. In the ready case its 7 becomes the block's result, and
        // the text "AB" stands behind the 12 bytes that the length counts. When standing up or
        // group ready fails with 1, no block comes. For an item the first number, 9, is the
        // payload and the second, 5, the result.
        answers[c.command] = bytes(c.answer);
        site().SendOtherMsg(c.request, c.data);
        EXPECT_EQ(takeAllHeard(), std::to_string(c.command));
        EXPECT_EQ(takeBlock(c.size), c.block) << c.request;
    }
}

TEST_F(GameInRoomTest, HearsThatAnAnswerStaysAway) {
    site().SendOtherMsg(1, Bytes(1));
    pass(15s);
    // No data and result -1. The empty payload leaves the space at the end.
    EXPECT_EQ(takeBlock(0), "255 0 -1 ");
}

TEST_F(GameInRoomTest, ARequestWithTooLittleDataOrOfAnotherKindIsDropped) {
    // The first four are one byte short of what their rows ask for. 55 and 127 have no row, and
    // 127 with 9 bytes is short enough to get past the proxy's own check.
    for (const auto& [type, size] : {std::pair{1, 0}, {189, 1}, {191, 3}, {192, 1}, {55, 9}, {127, 9}})
        site().SendOtherMsg(type, Bytes(size));
    EXPECT_EQ(takeAllHeard(), "");
}

TEST_F(GameInRoomTest, MovesTravelBothWays) {
    site().SendGameMsg(Bytes(1500, 0x11));
    ASSERT_TRUE(stepUntil([&] { return heard == "15813"; }));
    CRequestPlayBXGPara play;
    ASSERT_EQ(play.unpack(lastBody), 0);
    EXPECT_EQ(play.dwUin, account.uin);
    // The move is cut to 1024 bytes, not refused.
    EXPECT_EQ(play.nPlayerDataLength, 1024);
    EXPECT_EQ(play.szPlayData[1023], 0x11);

    // 7 counts four bytes and the three of the move; the game gets the three alone.
    serverSends(15815, bytes("0007 00000000 310203"));
    EXPECT_EQ(frames, std::vector<Bytes>{bytes("310203")});
}

TEST_F(GameInRoomTest, TableTalkOfAWrongLengthIsDropped) {
    // Little-endian, as the game writes it: 4 + 2 + 2 + 2 + 2 = 12 bytes, and each case adds the
    // length and the text.
    const std::string head = "07000000 0300 0900 0100 0C00 ";  // to 7, table 3, first word 9, type 1, talk 12
    const struct {
        std::string message;
        bool isSent;
    } cases[] = {
        {head + "0200 4142", true},
        {head + "0100 4142", true},
        {head + "0300 4142", false},
        {head + "FFFF 4142", false},
        {head + "01", false},
        {"07000000 FFFF 0900 0100 0C00 0200 4142", false},  // at no table
        {head + "0104" + std::string(2 * 1025, '0'), false},
    };
    // One byte too many is allowed, one too few is not. The case "01" ends within the length word.
    // In the last case 0x0401 = 1025 bytes are really there, so it is the room for the text that
    // refuses them.
    for (const auto& c : cases) {
        site().SendChatMsg(bytes(c.message));
        EXPECT_EQ(takeAllHeard(), c.isSent ? "15821" : "") << c.message.substr(0, 50);
    }
    site().SendChatMsg(bytes(cases[0].message));
    ASSERT_TRUE(stepUntil([&] { return heard == "15821"; }));
    // The game's first word and the talk id travel in the head, and the body repeats the talk id
    // (000C) but not the 9.
    EXPECT_EQ(lastHead.firstWord, 9);
    EXPECT_EQ(lastHead.secondWord, 12);
    EXPECT_EQ(lastBody, bytes("00000007 0003 0001 000C 0002 4142"));

    serverSends(15822, bytes("0003 0005 0000012C FFFFFFFF 0001 000C 0002 4142 0001 43"));
    // The length is 1108 although the text has two bytes; 20 bytes reach just to the end of "AB".
    EXPECT_EQ(takeBlock(20), "0 1108 0 030005002c010000ffffffff01000c0002004142");
}

TEST_F(GameInRoomTest, TheGameMayEndTheHallInTheMiddleOfItsNews) {
    endsAt = SC_MONEY_CHANGE;  // the hearts would come next
    session().DoSimulatorDisconnect();
    EXPECT_TRUE(stepUntil([&] { return !tamboHall; }));
    // The money block has to stay the last one: nothing more may be told once the hall is gone.
    EXPECT_EQ(blocks.back()[0], +SC_MONEY_CHANGE);
}

}  // namespace
}  // namespace SorvGame

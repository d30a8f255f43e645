// Hosts know no names: they read by offset.
#include "game/bridge/HostRecords.h"

#include <gtest/gtest.h>

#include <cstring>

#include "game/bridge/HallRecords.h"
#include "game/bridge/community/PersonalInfo.h"
#include "hall/community/messages/Ranks.h"
#include "messages/community/DBAssistSvr.h"
#include "messages/community/Pellor.h"
#include "messages/community/SmartMsgPara.h"
#include "messages/community/ZIVOBuyCard.h"
#include "messages/room/BexoGameSvr.h"

namespace game {
namespace {

// Sends a record through tellHost and keeps the bytes that the host would see, so that the tests
// can read them by offset. A HostCallback is a plain function pointer and its lambda can capture
// nothing, which is why the bytes are kept in a static string.
struct HostRecordsTest : testing::Test {
    template <class Record>
    static void tell(TamboHallCallbackID<Record> id, Record record) {
        tellHost({id, record}, [](unsigned long length, unsigned long, void* bytes) {
            told.assign(static_cast<char*>(bytes), length);
        });
    }
    template <class Value = std::int32_t>
    static Value at(std::size_t offset) {
        // Copied out byte by byte, because packed fields often lie at offsets where a direct read
        // of the type is not allowed.
        Value value;
        std::memcpy(&value, told.data() + offset, sizeof value);
        return value;
    }
    // Lasts from one test to the next, so each must call tell before it reads.
    static inline std::string told;
};

TEST_F(HostRecordsTest, Purchases) {
    DBAssistSvr::CRspBuyGoods bought;
    bought.iResult = 7;
    bought.add_astGoodsItem() = {.iResult = 1, .iMoneyType = 2, .iGoodsID = 3};
    auto& item = bought.add_astItemInfo();
    item.iID = 5, item.iCount = 6, item.iValidTime = 8;
    item.set_szReserved("\1");
    tell(SC_TAMBOHALL_GOODS_PAY, bought);
    // The goods count is at 4 and its one entry at 8 and 12, without the money type 2. The items
    // begin at 76; their reserved bytes start at 88, and srcType at 96 is untouched.
    const std::pair<std::size_t, std::int32_t> fields[] = {{0, 7},  {4, 1},  {8, 1},  {12, 3}, {72, 1},
                                                           {76, 5}, {80, 6}, {84, 8}, {88, 1}, {96, 0}};
    for (const auto& [offset, value] : fields) EXPECT_EQ(at(offset), value) << offset;

    ZIVOBuyCard::CRspBuyCard card;
    // An amount beyond 32 bits shows that the coins left are not cut, unlike those in a profile.
    card.iLeftDiamond = 1, card.iCoinAdd = 2, card.llLeftCoin = 5'000'000'000;
    tell(SC_TAMBOHALL_BUY_CARD, card);
    EXPECT_EQ(at(12), 2);
    EXPECT_EQ(at(16), 1);
    EXPECT_EQ(at<std::int64_t>(20), 5'000'000'000);
}

TEST_F(HostRecordsTest, PlayersAndFriends) {
    BexoGameSvr::TPlayerDetailInfoBXG player{
        .dwPlayerUin = 10002, .nSeatID = 2, .llMoney = 5'000'000'000, .iClientType = 64};
    player.set_szNick("ab");
    tell(SC_TAMBOHALL_USER_LIST, player);
    EXPECT_EQ(told.size(), 373u);
    EXPECT_EQ(at(4), 10002);
    // The seat lies behind two other 16-bit numbers at 8 + 2 + 2 = 12.
    EXPECT_EQ(at<std::int16_t>(12), 2);
    EXPECT_EQ(at<std::int64_t>(15), 5'000'000'000);
    EXPECT_STREQ(&told[23], "ab");
    EXPECT_EQ(at(369), 64);

    // One answer is two records to them.
    static std::string list;
    const auto ranks = std::make_unique<SorvGame::_ResponseRelationRankPara>();
    ranks->m_iMyRank = 7;
    ranks->m_iNodeNum = 1;
    auto& first = ranks->m_stRankInfo[0];
    first.m_iValue = 9;
    // These two identity bytes set the first and the third flag, so 1 + 4 = 5 is expected at 42 +
    // 12 = 54.
    first.m_stExData = {.m_abIdent = {0x80, 2}, .m_shNickLen = 2, .m_abNick = {'m', 'e'}};
    const auto tellRanks = [&] {
        list.clear();
        // Called directly and not through tell, as the number and length of both records matter
        // here.
        tellHost({SC_TAMBOHALL_RELATION_RANK, *ranks},
                 [](unsigned long length, unsigned long id, void* bytes) {
                     list += std::to_string(id) + ":" + std::to_string(length) + " ";
                     // The reported length of 8 does not cover the record, so the test takes the
                     // header of 42 bytes and one friend of 539 itself.
                     if (id == 201) told.assign(static_cast<char*>(bytes), 42 + 539);
                 });
    };
    tellRanks();
    // The order counts as well: the friends come first, then the ranks with their full size.
    EXPECT_EQ(list, "201:8 600:34140 ");
    // Own rank at 18, count at 34, then value and identity of the first friend at 42 + 8 and 42 +
    // 12.
    const std::pair<std::size_t, std::int32_t> fields[] = {{18, 7}, {34, 1}, {50, 9}, {54, 5}};
    for (const auto& [offset, value] : fields) EXPECT_EQ(at(offset), value) << offset;
    EXPECT_STREQ(&told[98], "me");
    // A failed result suppresses the list of friends but not the ranks.
    ranks->m_shResultID = -1;
    tellRanks();
    EXPECT_EQ(list, "600:34140 ");
}

// A page from the web has the same number.
TEST_F(HostRecordsTest, GiftsToFriends) {
    SmartMsgPara::CResponseGiveDonnerPara gifts;
    gifts.iMaxNum = 9;
    gifts.add_astDonnerInfo() = {.dwUin = 10002, .iValue = 3};
    tell(SC_TAMBOHALL_SEND_DONNER, gifts);
    EXPECT_EQ(told.size(), 492u);
    EXPECT_EQ(at(4), 9);
    EXPECT_EQ(at(12), 10002);
    // get finds no gifts in this record, so it must arrive in its own size of 1028 and not be
    // turned into 492 bytes.
    tell(SC_TAMBOHALL_HTTP_RESULT, TCMD_HTTP_RESULT{.iCode = 200});
    EXPECT_EQ(told.size(), 1028u);
}

TEST_F(HostRecordsTest, WhoPlaysWhere) {
    Pellor::CRspGetSceneOnlinePara online;
    online.iResult = 0;
    online.nNum = 1;
    online.OnlineTypeID[0] = 10087, online.PlayerNum[0] = 12;
    tell(SC_TAMBOHALL_ONLINE_PLAYER_NUM, online);
    EXPECT_EQ(at<std::int16_t>(4), 1);
    // The second array starts at 6 + 32 * 4 = 134, the third another 128 bytes on.
    EXPECT_EQ(at(134), 10087);
    EXPECT_EQ(at(262), 12);
}

TEST_F(HostRecordsTest, AProfileHasNoStringsOfOurs) {
    TCMD_LOGIN_INFO info;
    info.dwUin = 10001;
    info.iTotalGame = 7;
    info.iFFQMilitaryRankScore = 1200;
    info.llBeanAmt = 5'000'000'000;
    info.strNickName = "一个很长很长很长的名字";
    static std::string nick;
    tellHost({SC_TAMBOHALL_PERSONAL_INFO, info}, [](unsigned long length, unsigned long, void* bytes) {
        EXPECT_EQ(length, 848u);
        // Copied inside the callback, since the pointer leads into the answer, which is gone after
        // this statement.
        nick = static_cast<const HostLoginInfo*>(bytes)->strNickName;
        told.assign(static_cast<char*>(bytes), length);
    });
    EXPECT_EQ(nick, info.strNickName);
    EXPECT_EQ(at(1), 10001);
    // This offset holds for 8-byte pointers, with which reserved3 is 37 bytes long.
    EXPECT_EQ(at(58), 2147483647) << "no more fits";
    EXPECT_EQ(at(102), 7);
    // The last number of the 52 bytes of played: 102 + 48. With the first one at 102 it shows that
    // the block has gone over whole.
    EXPECT_EQ(at(150), 1200);
}

}  // namespace
}  // namespace game

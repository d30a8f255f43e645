// Bytes and texts that the community server's side knows these records by.
#include <gtest/gtest.h>

#include "messages/community/AppQuickGameSvr.h"
#include "messages/community/AppStatus.h"
#include "messages/community/AppStatusSvr.h"
#include "messages/community/BestRankSvr.h"
#include "messages/community/BrocastMsg.h"
#include "messages/community/DBAssistSvr.h"
#include "messages/community/LogicSvc_LayoutOperation.h"
#include "messages/community/LogicSvc_PersonalInfo.h"
#include "messages/community/MailMsgPara.h"
#include "messages/community/Murnel.h"
#include "messages/community/PostSvr.h"
#include "messages/community/QuerySingleMirrorMsgPara.h"
#include "messages/community/ZIVOActivity.h"
#include "messages/community/ZIVODianQuanMarket.h"
#include "messages/testing/Bytes.h"

namespace {

using messages::testing::bytes;
using messages::testing::dump;
using messages::testing::packed;

// Repeats a piece of hex text, for runs of equal fields or bytes.
std::string repeat(const char* text, int times) {
    std::string all;
    while (times-- > 0) all += text;
    return all;
}

// A packed record beside the hex text it must equal. Spaces in the text only set fields apart.
struct Example {
    const char* what;
    std::vector<std::uint8_t> packed;
    std::string expected;
};

// A mismatch is reported under the example's name, and the remaining examples still run.
void check(std::initializer_list<Example> examples) {
    for (const Example& example : examples)
        EXPECT_EQ(example.packed, bytes(example.expected)) << example.what;
}

// As a new record travels. Some are too large for the stack.
template <class Record>
std::vector<std::uint8_t> fresh() {
    return packed(*std::make_unique<Record>());
}

// Pins what a record holds before anyone fills it in. Many defaults are not zero, and a changed
// one alters what the server receives from code that leaves the field alone. Numbers are
// big-endian: the mail request ends in 0000270f, which is 9999.
TEST(CommunityRecords, StartFromTheirDefaults) {
    // Each stands for a field of four bytes; shorter fields are spelled out.
    const std::string zero = "00000000", one = "00000001", minusOne = "ffffffff";
    check({
        {"sale", fresh<DBAssistSvr::CReqSaleItem>(), "0000" + one + repeat("00000000", 5)},
        {"pets", fresh<DBAssistSvr::TPetBlob>(),
         "00" + one + minusOne + zero + zero + "0001" + zero + one + "0000"},
        {"fetch mail", fresh<PostSvr::CReqFetchMsg>(),
         "0000" + repeat("00000000", 4) + one + one + zero + "0000270f"},
        {"forward", fresh<PostSvr::CReqTransToClientMsg>(), "0000" + zero + "00 0000" + one + zero},
        {"gift", fresh<MailMsgPara::CReqPresentGiftToFriend>(),
         "0000" + zero + "000000000000" + repeat("ffffffff", 4) + zero},
        {"claim", fresh<MailMsgPara::CReqRecevieOneMail>(),
         "0000" + minusOne + minusOne + zero + "0000" + zero},
        {"broadcast", fresh<BrocastMsg::BrocastMessage>(), repeat("00", 12) + "0001" + repeat("00", 10)},
        {"top rank", fresh<BestRankSvr::CReqQueryTopRank>(),
         "0002" + zero + zero + "0000 0000 00" + zero + zero + one + "0000"},
        {"keyed score", fresh<BestRankSvr::CNotifyBestScoreByKey>(), "ffffffffffff" + repeat("00", 16)},
        {"rank change", fresh<BestRankSvr::CNotifyRankChg>(), zero + one + "ffff" + zero + zero},
        {"market slot", fresh<ZIVODianQuanMarket::ItemState>(), minusOne + zero + zero},
        {"client command", fresh<AppStatus::CNotifyClientExeCommond>(), zero + zero + "0001 00"},
        {"command data", fresh<AppStatus::TReLoginSpecInfo>(), zero + zero + "01 0000"},
        {"quest list", fresh<Murnel::CReqGetQuestInfoPara>(), zero + one + one + "00" + zero + zero},
        {"charge", fresh<Murnel::CTotalChargeData>(), zero + "05 0000000000"},
        {"platform", fresh<Murnel::OPIXBaseInfo>(), "00" + minusOne + minusOne + one + "00"},
        {"players", fresh<AppStatusSvr::CReqQueryPlayerBaseInfo>(), one + repeat("00", 24) + one},
        {"membership", fresh<AppStatusSvr::CRspQueryTernelVipInfo>(), one + zero + one + zero},
        {"control", fresh<AppStatusSvr::CCenterControlNotifyPara>(),
         one + "00" + one + one + "00" + one + "00"},
    });
}

// Fills in records as a caller would and compares every byte. Texts and lists travel with their
// count in front and only as far as they are used, so the place of a later field depends on the
// lengths before it.
TEST(CommunityRecords, TravelAsTheServerReadsThem) {
    AppQuickGameSvr::CReqRecommandRoom search;
    // The 99 doesn't travel. Packing measures the condition that follows and writes 0c, for 4 + 4
    // + 2 + 2 = 12 bytes.
    search.stSearchInfo = {.iClientVersion = 1,
                           .iClientType = 64,
                           .iAppID = 7,
                           .nGameID = 7,
                           .iSearchType = 3,
                           .chSearchConditionLen = 99};
    // This member must fit the search type: 3 goes with stSearchCondition, 5 with stSearchByNode.
    // The scene 1050 travels as 0000041a.
    search.stSearchInfo.stSearchTypeDefinedCondition.stSearchCondition = {.dwSceneID = 1050,
                                                                          .iExpectAppID = 7};

    LogicSvc_LayoutOperation::CReqChessboardLayout fetch{.dwUin = 10001, .iGameID = 7, .iClientType = 64};
    // The copies share the player's fields and differ from the selector on. It stays 0001 in the
    // untouched request, and choose_stReqData() makes it 0002 or 0003 while handing out the data
    // to fill in.
    auto unlock = fetch, save = fetch;
    unlock.choose_stReqData(2).stReqUnlock.nIndex = 3;
    auto& formation = save.choose_stReqData(3).stReqUpdate.stChessBoardLayout;
    // The length 7 takes in the terminating zero, so the name travels as 00000007 and 61 74 74 61
    // 63 6b 00. The open ID below is set without one and travels as 0002 69 64.
    formation.set_szName(std::string_view("attack", 7));
    // The layout has a fixed size and no count: 30 bytes of 0d.
    std::fill(std::begin(formation.szLayout), std::end(formation.szLayout), std::int8_t{13});
    const std::string player = "00002711 00000007 00000040 00000000 0000";

    // 0x2B3D sets the bits 0, 2, 3, 4, 5, 8, 9, 11 and 13 of QueryInfoBitflag, so it asks for nine
    // sections. The flags take eight bytes.
    LogicSvc_PersonalInfo::CReqQueryInfoByBitflag profile{.dwUin = 10001, .llQueryFlag = 0x2B3D};
    profile.set_szOpenId("id");

    ZIVODianQuanMarket::CReqDQMarketPara market{.iCmdID = 1};
    // This is text, not a number: it travels as the length 0002 and the characters 34 30.
    market.set_szTransparent("40");

    const auto mail = std::make_unique<MailMsgPara::CRspRecevieAllMail>();
    // The setter also sets the count, hence 0002 before the two IDs. Adding an attachment raises
    // its own count to 0001 and leaves the new entry at its defaults.
    mail->set_m_szSuccessMsgIDList(std::vector{1, 2});
    mail->add_astM_szAttachments();

    // Where a record is written out with its counts, as for the stored value, the count decides
    // how much of the array travels: one player 00002711 and one field 00004e32. In the world rank
    // the score takes eight bytes.
    check({
        {"room search", packed(search),
         "00 00000001 00000040 00000007 0007 00 64 00000003 0c 0000041a 00000007 0000 0000"},
        {"fetch formations", packed(fetch), player + "0001 00000000 00000000"},
        {"unlock a slot", packed(unlock), player + "0002 0003 00000000 00000000"},
        {"save a formation", packed(save),
         player + "0003 0000 00000007 61747461636b00" + repeat("0d", 30) + "00 00000000 00000000"},
        {"profile", packed(profile),
         "0000 00002711" + repeat("00", 12) + "0002 6964" + repeat("00", 8) +
             "0000000000002b3d 00000000 00000000"},
        {"market", packed(market), "0002 3430 00000001" + repeat("00", 14) + "00000001 00000000 00000000"},
        {"stored value",
         packed(QuerySingleMirrorMsgPara::CReqSingleMirrorInfo{
             .iQueryUinNum = 1, .Uin = {10001}, .bElementFieldNum = 1, .ElementFieldID = {20018}}),
         "0000 00000001 00002711 01 00004e32"},
        {"world rank",
         packed(BestRankSvr::CReqQueryTopRank_Int64{
             .nRouteKeyCount = 0, .nRankID = 2, .nGameID = 7, .stMyInfo = {.dwUin = 10001}, .nTopCount = 50}),
         "0000 0002 0007 00 00002711 0000000000000000 00000001 0032"},
        {"reminder seen", packed(AppStatusSvr::CReqVelmoEvent{5, 8, 2, 0}),
         "00000005 00000008 00000002 00000000"},
        {"claimed mail", packed(*mail),
         "0000 00000000 00000000 0002 00000001 00000002 0001" + repeat("00", 14)},
    });
}

// Pins the text form of records. Fields of one byte show as hex and wider numbers as decimals,
// while credentials must not show at all.
TEST(CommunityRecords, ShowNumbersByTypeAndNoCredentials) {
    auto items = std::make_unique<DBAssistSvr::TItemBlob>();
    // Adding the item and setting its bytes update nItemCount and nReservedLen, which the text
    // below shows as 1 and 2.
    items->add_astItem().set_szReserved(bytes("0180"));
    EXPECT_EQ(dump(*items), R"([stHead]
    [chDataType]: 0x00
    [dwUin]: 1
[iBaseSeqID]: 0
[nItemCount]: 1
[astItem][0]
    [iSeq]: 0
    [iID]: 0
    [iCount]: 0
    [iBuyTime]: 0
    [iStartTime]: 0
    [iValidTime]: 0
    [nReservedLen]: 2
    [szReserved][0 : 1]: 0x01 0x80
)");
    // The range names the last index, so an empty field ends at -1.
    EXPECT_EQ(dump(DBAssistSvr::CRspSaleItem{}),
              "[nTransparentLen]: 0\n[szTransparent][0 : -1]:\n[iResult]: 0\n[dwUin]: 1\n");

    // 77 would show as 0x4d in a field of bytes. The length may appear, the content may not.
    ZIVOActivity::CReqBuyDiamondActivity request{.nDiamondReqInfoLen = 3, .szDiamondReqInfo = {77, 77, 77}};
    EXPECT_NE(dump(request).find("[nDiamondReqInfoLen]: 3\n"), std::string::npos);
    EXPECT_EQ(dump(request).find("0x4d"), std::string::npos);
    // The two texts sit in one record, so the check shows that hiding goes by field.
    Murnel::ClientPayInfo pay{.szPf = "shown", .szAccessToken = "hidden"};
    EXPECT_NE(dump(pay).find("shown"), std::string::npos);
    EXPECT_EQ(dump(pay).find("hidden"), std::string::npos);
}

// Reads records whose layout depends on a selector. The length in front of the selected part
// bounds it, and lets a reader step over a kind it doesn't know.
TEST(CommunityRecords, ReadTheMemberThatTheSelectorNames) {
    auto unpack = [](const std::string& hex, auto& record) { return record.unpack(bytes(hex)); };
    // The fields in front of the search type, shared by the inputs below.
    const std::string search = "00000001 00000040 00000007 0007 00 64";

    AppQuickGameSvr::TSearchInfo info;
    // Type 5 selects stSearchByNode, and 0e counts its 4 + 4 + 2 + 4 = 14 bytes. The last four,
    // ffffffff, read as -1.
    EXPECT_EQ(unpack(search + "00000005 0e 00000009 00000007 0007 ffffffff", info), 0);
    EXPECT_EQ(info.stSearchTypeDefinedCondition.stSearchByNode.iReserver, -1);
    // The same bytes with the length 80 instead of 0e are refused.
    EXPECT_EQ(unpack(search + "00000005 80 00000009 00000007 0007 ffffffff", info), -2);

    // A kind of search that we don't know: what follows it is still read from its place.
    auto reply = std::make_unique<AppQuickGameSvr::CRspRecommandRoom>();
    // Type 6 has no member here. Its length 03 steps over aaaaaa, so the result that follows is
    // read from the right byte: 0000041a is scene 1050, and the closing 0005 is the locked room.
    EXPECT_EQ(unpack("00" + search + "00000006 03 aaaaaa" + "00000000 0000 0000041a 00000007 0002 0003 0000" +
                         "0000 01 0000 0004 0005",
                     *reply),
              0);
    EXPECT_EQ(reply->stSearchResultInfo.dwSceneID, 1050u);
    EXPECT_EQ(reply->nLockRoomID, 5);

    // A push of 1023 characters fills its field, one more refuses it.
    AppStatusSvr::CCenterControlNotifyPara control;
    const std::string verify = "00000001 00 00000003";
    // The length counts the terminating zero: 0x400 is 1023 characters and one zero. With 0x401
    // the text is one too long, and unpack() returns -3.
    EXPECT_EQ(unpack(verify + "00000400" + repeat("41", 1023) + "00", control), 0);
    EXPECT_EQ(unpack(verify + "00000401" + repeat("41", 1024) + "00", control), -3);
}

}  // namespace

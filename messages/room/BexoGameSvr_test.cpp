/*
 * Compares room server records with the exact bytes and dump lines they must give, and reads
 * hand-written bodies back. Records are filled directly or through addUnit(), packed, and held
 * against hex strings in which numbers stand high byte first. Reading is checked by result code
 * and by the bytes used, since a unit that ends at the wrong place would shift whatever follows
 * it.
 */
#include "messages/room/Units.h"

#include <gtest/gtest.h>

#include "messages/testing/Bytes.h"

namespace {

using namespace BexoGameSvr;
using messages::testing::bytes;
using messages::testing::dump;
using messages::testing::packed;

// Takes a number of bytes, and so gives two hex digits for each.
std::string zeros(int count) {
    return std::string(2 * count, '0');
}

TEST(RoomMessages, TravelAsTheServerReadsThem) {
    // Only the three counted elements travel; -1 goes out as ff.
    CRequestPlayBXGPara move{.dwUin = 10001, .iTime = 300, .nPlayerDataLength = 3, .szPlayData = {1, 2, -1}};
    EXPECT_EQ(packed(move), bytes("00002711 0000012c 0003 0102ff"));
    EXPECT_EQ(packed(CRequestHelloBXGPara{.dwTime = 0x01020304}), bytes("01020304 0000"));
    EXPECT_EQ(packed(CRequestTalkOnTableBXG{.nMsgLength = 2, .szMsg = {'O', 'K'}}),
              bytes("00000000 ffff ffff ffff 0002 4f4b"));
    EXPECT_EQ(packed(CNotifyGroupPlayerEventPara{1, 10001, 2}), bytes("00000001 00002711 00000002"));
    EXPECT_EQ(packed(CResponseMatchSessionBXGPara{}),
              bytes("0000 ffffffff" + zeros(28) + "0000" + zeros(20)));

    auto login = std::make_unique<CRequestLoginBXGPara>();
    login->dwUin = 10001;
    login->iRoomID = 5;
    // The count of 3 takes in the closing zero, which therefore travels too.
    login->stClientInfo = {.nNickLen = 3, .szNick = {'A', 'l', 0}, .chGender = 'M', .nClientType = 64};
    // 258 travels as 0x0102 in eight bytes, behind type 10012 (271c) and length 8.
    addUnit(*login, ETLV_PLAYER_CAPABILITY).stPlayerCapability.ullClientCapability = 258;
    addUnit(*login, ETLV_MATCH_ID).stTMatchID.dwMatchID = 7;
    EXPECT_EQ(packed(*login),
              bytes("00002711 0000 00000000 00000005"  // player, room
                    "0003 416c00 00 4d 0000 0040" +
                    zeros(8 + 2 + 2 + 4 + 4 + 8) +                                // client
                    "0002 271c 0008 0000000000000102 2724 0004 00000007 0000"));  // units, device

    auto seat = std::make_unique<CRequestSitDownBXGPara>();
    seat->iSitDownFlag = 3;
    addUnit(*seat, ETLV_GROUP_INVITE_KEY).stTGroupInviteKey.dwKey = 9;
    EXPECT_EQ(packed(*seat), bytes("00000003 0000 ffff ffff 0001 2722 0004 00000009"));

    auto events = std::make_unique<CNotifyGameEvent2ClientBXGPara>();
    // The second event is counted but not filled, so its defaults travel.
    events->nGameEventNum = 2;
    events->astGameEvent[0] = TGameEvent{.iEventID = EGEID_STANDUP, .iPlayerID = 6, .nOtherInfoNum = 1};
    // The nLen of 99 is not what travels: the bytes below say 2, the size of the value packed.
    events->astGameEvent[0].astOtherInfo[0] = {.nType = ETLV_EXIT_PLAYER, .nLen = 99};
    events->astGameEvent[0].astOtherInfo[0].stValue.stExitPlayerInfo.nNStandUpReason = 5;
    EXPECT_EQ(packed(*events), bytes("0002"
                                     "00000004 00000006 ffff ffff ffff 0001 271d 0002 0005"
                                     "ffffffff ffffffff ffff ffff ffff 0000"));
}

TEST(RoomMessages, TellHowLargeTheyGrow) {
    EXPECT_EQ(CRequestHelloBXGPara::staticGetMaxNetSize(), 4u + 2 + 32);
    // This is the bound with a full list, 32 units of up to 1030 bytes; packRequest() sizes its
    // buffer by it.
    EXPECT_EQ(CReportInfo2ServerBXGPara::staticGetMaxNetSize(), 2u + 2 + 32 * 1030);
}

TEST(RoomMessages, SkipUnitsOfUnknownTypes) {
    // 2712 is 10002, which TLVUnitType lacks. Its length of 2 lets the reader step over aabb to
    // the third unit.
    const std::string known = "271d 0002 0005", unknown = "2712 0002 aabb";
    auto reply = std::make_unique<CResponseSvrInfoBXGPara>();
    auto body = bytes("00000000 0002 0003" + known + unknown + "2724 0004 00000007");
    std::size_t used = 0;
    EXPECT_EQ(reply->unpack(body, &used), 0);
    EXPECT_EQ(used, body.size());
    EXPECT_EQ(reply->astTLVInfo[0].stValue.stExitPlayerInfo.nNStandUpReason, 5);
    EXPECT_EQ(reply->astTLVInfo[2].nType, ETLV_MATCH_ID);
    EXPECT_EQ(reply->astTLVInfo[2].stValue.stTMatchID.dwMatchID, 7u);
}

TEST(RoomMessages, ReadAUnitByItsLayoutAndNeverBackwards) {
    struct Case {
        const char* body;
        int result;
        std::size_t used;
    };
    // The value of 271c takes 8 bytes whatever its length says: 4 + 8 is 12. In 271d only 2 of the
    // 4 bytes are known, and eeee is stepped over. A length past the end of the body stops right
    // behind the head, at 4. In 2718 the count is refused as soon as it is read, at 6: 0x0401 is
    // too large, ffff is -1.
    for (const Case& expected : std::initializer_list<Case>{
             {"271c 0000 0000000000000102", 0, 12},  // says less than the value takes
             {"271d 0004 0005 eeee", 0, 8},          // grown by a newer server
             {"271d 0005 0007", -2, 4},
             {"271d ffff 0007", -2, 4},
             {"2718 0006 0401 00000000", -7, 6},
             {"2718 0006 ffff 00000000", -6, 6},
         }) {
        TTLVUNIT unit;
        std::size_t used = 0;
        EXPECT_EQ(unit.unpack(bytes(expected.body), &used), expected.result) << expected.body;
        EXPECT_EQ(used, expected.used) << expected.body;
    }
}

TEST(RoomMessages, DumpTheirFieldsByName) {
    CNotifyGroupReadyPara ready{.dwKey = 7, .dwUinNum = 1, .astGroupUin = {{10001, 1}}};
    EXPECT_EQ(dump(ready), R"([dwKey]: 7
[dwUinNum]: 1
[astGroupUin][0]
    [dwUin]: 10001
    [dwStatus]: 1
)");
    CResponsePlayBXGPara refused{.nResultStrLen = 2, .szResultStr = {'O', 'K'}};
    EXPECT_EQ(dump(refused), "[dwResultID]: 0\n[nResultStrLen]: 2\n[szResultStr][0 : 1]: 0x4f 0x4b\n");

    TTLVUNIT unit{.nType = ETLV_EXIT_PLAYER};
    // Of the value, only the member that nType chooses is printed.
    EXPECT_EQ(dump(unit, 1),
              "    [nType]: 10013\n    [nLen]: 0\n    [stValue]\n"
              "        [stExitPlayerInfo]\n            [nNStandUpReason]: 0\n");
    // A negative indent stays flat at every depth.
    EXPECT_EQ(dump(unit, -1),
              "[nType]: 10013\n[nLen]: 0\n[stValue]\n[stExitPlayerInfo]\n[nNStandUpReason]: 0\n");
}

}  // namespace

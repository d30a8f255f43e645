/*
 * Checks readPersonalInfo from outside: the tests pack sections into a reply as a server would and
 * look at the record that comes back. The fixture's add pushes a section and sets its flag, and
 * read fills in the buffer's length before it calls the reader. Tests for missing sections set
 * flags by hand instead.
 */
#include "game/bridge/community/PersonalInfo.h"

#include <gtest/gtest.h>

#include "messages/community/CPdxTLVUtil.h"
#include "messages/testing/Bytes.h"

namespace game {
namespace {

using namespace LogicSvc_PersonalInfo;
using messages::testing::packed;

constexpr std::uint32_t kMe = 10001;

class PersonalInfoTest : public testing::Test {
protected:
    // The list encodes straight into the reply's own buffer, so what add pushes needs no copying
    // afterwards.
    PersonalInfoTest() {
        reply.dwUin = kMe;
        list.initTLVEncodeBuffer(reply.szTLVBuf);
    }

    template <class Section>
    void add(QueryInfoBitflag flag, const Section& section) {
        const auto bytes = packed(section);
        EXPECT_EQ(list.Push(tagOf(flag), gemlo_pdx::BytesView(bytes)), 0);
        reply.llRspQueryFlag |= flag;
    }
    // The length grows with each push, so it is set just before reading. An empty result makes
    // value() throw, which is why tests that expect nothing call readPersonalInfo themselves.
    TCMD_LOGIN_INFO read() {
        reply.nTLVBufLen = static_cast<std::int16_t>(list.GetBuffLen());
        return readPersonalInfo(reply, kMe).value();
    }

    CRspQueryInfoByBitflag reply;
    CPdxTLVUtil list;
};

TEST_F(PersonalInfoTest, NoSectionsOrARefusalGiveNothing) {
    reply.llRspQueryFlag = 0xFFFF;
    EXPECT_FALSE(readPersonalInfo(reply, kMe));
    add(BIT_FLAG_QUERY_ECSYS, TLVRSPQueryEcSys{.iResult = 0});
    // Throws if the reply cannot be read, so the refusal below is due to iRet and not to the
    // buffer.
    read();
    reply.iRet = 1;
    EXPECT_FALSE(readPersonalInfo(reply, kMe));
}

TEST_F(PersonalInfoTest, TheFlagsTellWhatHasBeenAnswered) {
    add(BIT_FLAG_QUERY_ECSYS, TLVRSPQueryEcSys{.iResult = 0, .llBeanAmt = 5'000'000'000, .iVipDianQuan = 3});
    add(BIT_FLAG_QUERY_RANK_INFO, TLVRSPQueryRankInfo{.iResult = 1, .iWinWeekInc = 9});
    add(BIT_FLAG_QUERY_ZANK_VIP_INFO,
        TLVRSPQueryZankVIPInfo{.iResult = 0, .iIsZankVip = 1, .iIsSupperVip = 1});
    add(BIT_FLAG_QUERY_MATCH_CFG_INFO,
        TLVRSPMatchCfgInfo{.iResult = 0, .nMatchCfgCount = 2, .astMatchCfgInfo = {{.nID = 1}, {.nID = 2}}});
    list.Push(10, std::int16_t(-2));
    reply.llRspQueryFlag |= BIT_FLAG_QUERY_ONLINE_STATUS | BIT_FLAG_QUERY_FACE_NICK | BIT_FLAG_QUERY_DIAMOND |
                            0x400 | 0x100000000;  // missing, unknown, and beyond what the record can tell
    const TCMD_LOGIN_INFO info = read();
    // Four sections were read. 0x400 has no row in kSections and stays; 0x100000000 does not fit.
    // The rank section is refused for its result of 1, and face and diamond were never pushed, so
    // their flags are gone.
    EXPECT_EQ(info.iRspQueryFlag, 0x2000u | 0x400 | 0x200 | 0x100 | 0x1);
    EXPECT_EQ(info.llBeanAmt, 5'000'000'000);
    EXPECT_EQ(info.iVipDianQuan, 3);
    EXPECT_EQ(info.iWinWeekInc, 0);
    EXPECT_EQ(info.iZankVipFlag, 5);
    EXPECT_EQ(info.iOnlineStatus, -2);
    EXPECT_EQ(info.astMatchCfgInfo.size(), 2u);
}

TEST_F(PersonalInfoTest, ANewPlayerBeginsAtLevelOne) {
    add(BIT_FLAG_QUERY_PLAYER_INFO,
        TLVRSPQueryPlayInfo{.iResult = 1, .iPlayerLvl = 5, .llExp = 9, .iTotalGame = 9, .iFFQTotalGame = 4});
    const TCMD_LOGIN_INFO info = read();
    EXPECT_EQ(info.iPlayInfoResult, 1);
    EXPECT_EQ(info.iPlayerLvl, 1);
    EXPECT_EQ(info.iSuperLvl, 0);
    EXPECT_EQ(info.llExp, 0);
    EXPECT_EQ(info.iTotalGame, 0);
    EXPECT_EQ(info.iFFQTotalGame, 4);
    EXPECT_EQ(info.iOpenInfo, 0);
}

TEST_F(PersonalInfoTest, GamesCanBeAddedUp) {
    constexpr std::int32_t kMost = 2'147'483'647;
    add(BIT_FLAG_QUERY_PLAYER_INFO,
        TLVRSPQueryPlayInfo{.iResult = 0, .iTotalGame = kMost, .iEqualGame = -kMost, .iFFQTotalGame = kMost});
    const TCMD_LOGIN_INFO info = read();
    // The three counts become 100,000,000, 0 and 100,000,000. Unbounded, this sum would overflow.
    EXPECT_EQ(info.iTotalGame - info.iEqualGame + info.iFFQTotalGame, 200'000'000);
}

TEST_F(PersonalInfoTest, AnotherPlayersProfileIsMarked) {
    reply.dwUin = 10002;
    // The refused section loses its flag, but iOpenInfo is set before the sections are read and
    // stays 1.
    add(BIT_FLAG_QUERY_PLAYER_INFO, TLVRSPQueryPlayInfo{.iResult = -1});
    const TCMD_LOGIN_INFO info = read();
    EXPECT_EQ(info.iOpenInfo, 1);
    EXPECT_EQ(info.iRspQueryFlag, 0u);
}

// With none sent the replacement tells 4. With 2 sent the third scene keeps its default id, and
// with 6 the third has 100 + 2 = 102.
TEST_F(PersonalInfoTest, FourScenesAreKept) {
    struct {
        std::int16_t sent;
        std::int32_t told;
        std::int32_t third;  // the third scene's id
    } const cases[] = {{0, 4, 0}, {2, 2, 0}, {6, 6, 102}};
    for (const auto& [sent, told, third] : cases) {
        // Starts the buffer anew, or the scenes of the round before would still be in it.
        list.initTLVEncodeBuffer(reply.szTLVBuf);
        TLVRSPQuerySceneInfo scenes{.iResult = 0, .nSceneNum = sent};
        for (int i = 0; i < sent; ++i) scenes.astSceneInfoData[i].iSceneID = 100 + i;
        add(BIT_FLAG_QUERY_SCENE_INFO, scenes);
        const TCMD_LOGIN_INFO info = read();
        EXPECT_EQ(info.iRspQueryFlag, BIT_FLAG_QUERY_SCENE_INFO);
        EXPECT_EQ(info.iSceneNum, told);
        EXPECT_EQ(info.astSceneInfoData[2].iSceneID, third);
    }
}

TEST_F(PersonalInfoTest, TextsEndAtTheirLengthOrAZero) {
    TLVRSPQueryFaceNick face{.nFaceUrlLen = 5, .szFaceUrl = {'a', 'b', 0, 'c', 'd'}, .nNickLen = 64};
    // Leaves no zero in the array, so the length alone ends this text.
    std::ranges::fill(face.szNick, 'n');
    add(BIT_FLAG_QUERY_FACE_NICK, face);
    const TCMD_LOGIN_INFO info = read();
    EXPECT_EQ(info.strNickName, std::string(64, 'n'));
    EXPECT_EQ(info.strFaceUrl, "ab");
}

}  // namespace
}  // namespace game

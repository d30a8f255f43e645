#include <gmock/gmock.h>

#include "engine/assets/DictFile.h"
#include "engine/assets/Files.h"
#include "game/board/model/ChessLogic.h"
#include "game/config/ConfigLoadModel.h"
#include "game/settings/player/Announcements.h"
#include "game/settings/player/GameInfoXMLParser.h"
#include "game/settings/player/LocalRanks.h"
#include "game/settings/player/ScoreLevels.h"
#include "game/settings/player/TableSession.h"
#include "game/settings/player/UserSettingInfo.h"

namespace game {
namespace {

using engine::DictFile;
using engine::files;
using engine::Value;
using testing::ElementsAre;
using testing::Pair;

// --- the table

TEST(GameInfoXMLParserTest, ReadsWhatIsNewIntoTheSession) {
    TableSession::Renew();
    const std::string file = files().writable() + "87.xml";
    files().write(file, R"(<all>
        <UpdateURL>elsewhere</UpdateURL>
        <TrobeUpdateInfo>
            <CurrVersion>1.4.0</CurrVersion>
            <CurrVersion>1.4.1</CurrVersion>
            <patch1.4.0>http://a/?b&amp;c</patch1.4.0>
            <Size>12</Size>
            <NoticeText>
                <sl>今晚八点更新</sl>
                <sl>请先退出</sl>
                <sl>谢谢</sl>
            </NoticeText>
        </TrobeUpdateInfo>
    </all>)");
    EXPECT_TRUE(GameInfoXMLParser::parserWithFile(file));
    const TableSession& session = TableSession::GetInstance();
    EXPECT_THAT(session.m_pGameInfoDict,
                ElementsAre(Pair("CurrVersion", "1.4.1"), Pair("patch1.4.0", "http://a/?b&c")));
    EXPECT_THAT(session.getScorllNoticeArray(), ElementsAre("今晚八点更新", "请先退出", "谢谢"));
    EXPECT_FALSE(GameInfoXMLParser::parserWithFile(file + ".missing"));
}

TEST(TableSessionTest, FindsWhoSitsWhereAsTheTableIsDrawn) {
    Players::Renew();
    Players::GetInstance().me = 10003;
    TableSession session;
    EXPECT_EQ(session.GetLocalSeatByUin(10003), 0) << "wherever I sit, or if I don't";

    ChessLogic::Singleton().SetMySide(3);
    session.m_adwSeatUin = {10000, 0, 10002, 10003};
    session.seats[0].status = 4;
    session.seats[2].status = 1;
    for (std::uint32_t uin : {10000, 10002, 10003}) Players::GetInstance().add(uin);
    const std::uint32_t kDrawn[] = {10003, 0, 10000, 10002};
    for (int seat = 0; seat < 4; ++seat)
        EXPECT_EQ(session.getPlayerOnlineInfo(seat).dwUin, kDrawn[seat]) << seat;
    EXPECT_EQ(session.GetLocalSeatByUin(10000), 2);
    EXPECT_EQ(session.GetLocalSeatByUin(0), -1);
    EXPECT_TRUE(session.isPlayerOnlineSitdown(2));
    EXPECT_FALSE(session.isPlayerOnlineSitdown(3)) << "he only looks on";
    EXPECT_FALSE(session.findSeat(4) || session.findSeat(-1));

    session.setPlayerOnlineMoneyByUin(10000, 700);
    session.setPlayerOnlineMoneyByUin(20000, 700);
    EXPECT_EQ(session.getPlayerOnlineMoneyByUin(10000), 700);
    EXPECT_EQ(session.getPlayerOnlineMoneyByUin(20000), 0) << "he isn't here";

    session.resetOtherPlayerOnlineInfo();
    EXPECT_EQ(session.GetLocalSeatByUin(10000), -1);
    EXPECT_EQ(session.m_adwSeatUin[3], 10003);
    Players::Release();
}

TEST(TableSessionTest, NamesTheRoom) {
    ConfigLoadModel::GetInstance().Init();
    TableSession session;
    EXPECT_EQ(session.getCurGameSceneName(), "");
    session.setCurGameSceneID(10087);
    EXPECT_EQ(session.getCurGameSceneName(), "二人新手场");
}

// --- ranks and announcements

TEST(ScoreLevelsTest, KnowsWhatAScoreIsWorth) {
    const std::pair<int, int> kLevels[] = {{-5, 1},      {13, 1},      {14, 2},     {33, 3},
                                           {291258, 94}, {291259, 95}, {999999, 95}};
    for (const auto& [score, level] : kLevels) EXPECT_EQ(ScoreLevels::getLevelByScore(score), level) << score;
    const std::pair<int, int> kRanks[] = {{-1, 0}, {9, 0}, {10, 1}, {5000, 15}, {12750, 17}};
    for (const auto& [score, rank] : kRanks)
        EXPECT_EQ(ScoreLevels::getLevelNumFromScore(score), rank) << score;
    EXPECT_EQ(ScoreLevels::getScoreGapFromLevelNum(17), 12750);
    EXPECT_EQ(ScoreLevels::getScoreGapFromLevelNum(18), 0);
    for (int rank = 0; rank <= 17; ++rank) EXPECT_NE(ScoreLevels::getLevelNameByIndex(rank), "") << rank;

    Players::Renew();
    Players::GetInstance().me = 10001;
    PlayerOnlineInfo& me = Players::GetInstance().add(10001);
    ScoreLevels::setPlayerExpAndLevel(20);
    EXPECT_EQ(std::pair(me.iLevel, me.llExp), std::pair(2, std::int64_t(6)));
    ScoreLevels::setPlayerExpAndLevel(1'000'000);
    EXPECT_EQ(me.iLevel, 95);
    Players::Release();
}

TEST(LocalRanksTest, DeletesOnlyWhatWasDownloaded) {
    Players::Renew();
    LocalRanks ranks;
    const std::string downloaded = files().writable() + "501.png", other = files().writable() + "../502.png";
    for (const auto& path : {downloaded, other}) files().write(path, "a face");
    ranks.setLocalRankInfo(501, downloaded);
    ranks.setLocalRankInfo(502, other);
    ranks.setLocalRankInfoNick(502, "小明");
    EXPECT_FALSE(ranks.isNeedSetHeadToLocal(downloaded) || ranks.isNeedSetNickToLocal("小明"));
    EXPECT_TRUE(ranks.isNeedSetNickToLocal("小红"));

    ranks.resetALLLocalRankInfo();
    EXPECT_FALSE(files().exists(downloaded));
    EXPECT_TRUE(files().exists(other));
    EXPECT_FALSE(ranks.isHaveLocalUIN(502));
    EXPECT_EQ(ranks.getLocalRankInfoNickStr(502), "");
    files().remove(other);
    Players::Release();
}

TEST(AnnouncementsTest, StepsThroughTheNoticesOnce) {
    Announcements announcements;
    EXPECT_EQ(announcements.getNextCurNoticeBoardItemIndex(), -1);
    for (const char* title : {"一", "二", "三"}) announcements.addItemtoNoticeBoardArray({{"title", title}});
    for (const int next : {1, 2, -1, -1}) EXPECT_EQ(announcements.getNextCurNoticeBoardItemIndex(), next);
    announcements.setCurNoticeBoardItemIndex(0);
    EXPECT_EQ(announcements.getNextCurNoticeBoardItemIndex(), 1);

    announcements.setBrocastInfo(1004, 5);
    EXPECT_EQ(announcements.getBrocastInfoType(), 0);
    announcements.setBrocastInfo(1002, 0);
    EXPECT_EQ(announcements.getBroCastInfoSpeed(), 2);
    announcements.setBrocastInfo(1003, 4.7f);
    EXPECT_EQ(announcements.getBroCastInfoSpeed(), 4);
}

// --- formations

class FormationsTest : public testing::Test {
protected:
    FormationsTest() {
        Players::GetInstance().me = 3000000001;
        UserSettingInfo::purgeSharedUserDefault();
        file = files().writable() + "QHDRJEBEIDPSKWIP-1294967295SettingFile";
        files().remove(file);
    }
    ~FormationsTest() override {
        UserSettingInfo::purgeSharedUserDefault();
        Players::Release();
    }
    static UserSettingInfo& store() { return UserSettingInfo::getInstance(); }
    static void restart() { UserSettingInfo::purgeSharedUserDefault(); }

    std::string file;
};

TEST_F(FormationsTest, EverybodyBeginsWithThree) {
    ASSERT_EQ(store().m_layoutInfo.size(), 3u);
    for (const chessLayout& layout : store().m_layoutInfo) {
        EXPECT_TRUE(hasAllChess(layout.cells)) << layout.name;
        EXPECT_FALSE(hasGap(layout.cells)) << layout.name;
        EXPECT_NE(layout.name, "");
    }
    EXPECT_EQ(store().m_layoutInfo[0].cells, DefaultLayout);

    store().IncreaseLayoutWinTimes(3);
    store().IncreaseLayoutWinTimes(1);
    EXPECT_EQ(store().getLayoutWinTimes(1), 1);
    EXPECT_EQ(*store().getSelectedLayout(), DefaultLayout);
    store().m_nSelectLayout = -1;
    EXPECT_FALSE(store().getSelectedLayout());
    store().m_nSelectLayout = 0;
    const Value stored = DictFile::read(file);
    EXPECT_EQ(stored["formations"]["formationNum"].integer(), 0);
    EXPECT_TRUE(stored["formations"]["layoutInfo3"].empty());
    EXPECT_EQ(stored["formations"]["layoutInfo1"]["winTimes"].integer(), 1);
    EXPECT_EQ(stored["formations"]["layoutInfo1"]["ChessboardLayoutInfo1"]["chessboardID29"].integer(), 12);

    restart();
    EXPECT_EQ(store().m_nLayoutNumber, 1);
    EXPECT_TRUE(store().m_layoutInfo.empty()) << "the server has them";
}

TEST_F(FormationsTest, OldFormationsStayUntilTheServerHasThem) {
    const Value cells{
        {"chessboardID0", 13}, {"chessboardID1", 14}, {"chessboardID2", 0x85}, {"chessboardID3", 1}};
    DictFile::write(
        file,
        {{"selectLayout", 1},
         {"formations", Value{{"formationNum", 2},
                              {"layoutInfo0", Value{{"name", "旧阵"}, {"ChessboardLayoutInfo0", cells}}}}}});
    ASSERT_EQ(store().oldLayouts().size(), 2u);
    EXPECT_EQ(store().oldLayouts()[0].name, "旧阵");
    EXPECT_EQ(store().oldLayouts()[0].cells, Layout{CHESS_ENGINEER});
    EXPECT_EQ(store().oldLayouts()[1].cells, Layout{});

    store().m_layoutInfo.clear();  // a screen brings others
    store().writeUserDefaultInfo();
    restart();
    EXPECT_EQ(store().oldLayouts().size(), 2u);
    EXPECT_EQ(store().m_nSelectLayout, 1);

    store().forgetOldLayout(0);  // the other is empty
    restart();
    EXPECT_TRUE(store().oldLayouts().empty());
}

TEST_F(FormationsTest, ADamagedFileIsKeptAside) {
    files().write(file, "<plist><dict><key>sel");
    EXPECT_EQ(store().m_layoutInfo.size(), 3u);
    EXPECT_EQ(files().read(file + ".damaged"), "<plist><dict><key>sel");

    DictFile::write(file, {{"formations", Value{{"formationNum", 2000000000}}}});
    restart();
    EXPECT_EQ(store().oldLayouts().size(), 1000u);
}

}  // namespace
}  // namespace game

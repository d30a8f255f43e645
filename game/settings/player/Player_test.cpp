#include <gmock/gmock.h>

#include "engine/assets/DictFile.h"
#include "engine/assets/Files.h"
#include "game/config/ConfigLoadModel.h"
#include "game/settings/player/TableSession.h"
#include "game/settings/player/UserSettingInfo.h"

namespace game {
namespace {

using engine::DictFile;
using engine::files;
using engine::Value;
using testing::ElementsAre;

// --- the table

TEST(TableSessionTest, ServerSeatsCountFromMine) {
    TableSession session;
    EXPECT_EQ(session.GetServerSideBySeat(0), -1);
    constexpr int kExpected[4][4] = {{0, 3, 2, 1}, {1, 0, 3, 2}, {2, 1, 0, 3}, {3, 2, 1, 0}};
    for (int mine = 0; mine < 4; ++mine) {
        session.SetMyServerSeat(mine);
        session.SetMyServerSeat(-1);
        session.SetMyServerSeat(4);
        for (int seat = 0; seat < 4; ++seat)
            EXPECT_EQ(session.GetServerSideBySeat(seat), kExpected[mine][seat]) << mine;
        EXPECT_EQ(session.GetServerSideBySeat(5), -1);
    }
}

TEST(TableSessionTest, OthersComeAndGoButNobodyTakesMySeat) {
    TableSession session;
    session.findSeat(0)->dwUin = 10001;
    for (int seat : {-1, 0, 1, 3, 4}) {
        PlayerOnlineInfo player{.dwUin = 20000u + seat};
        player.iSeatId = seat;
        player.iOnlineState = seat;
        session.SetPlayerInfo(player);
    }
    session.setPlayerOnlineNick(1, "小明");
    session.setPlayerOnlineNick(1, "");
    session.setPlayerOnlineNick(7, "谁");
    EXPECT_EQ(session.getPlayerOnlineInfo(0).dwUin, 10001u);
    EXPECT_EQ(session.getPlayerOnlineInfo(1).strNickName, "小明");
    EXPECT_EQ(session.getPlayerOnlineInfo(7).strNickName, "");
    EXPECT_EQ(session.GetLocalSeatByUin(20003), 3);
    EXPECT_EQ(session.GetLocalSeatByUin(20004), -1);
    EXPECT_TRUE(session.isPlayerOnlineSitdown(0));
    EXPECT_FALSE(session.isPlayerOnlineSitdown(1)) << "status 1: only looking on";
    EXPECT_TRUE(session.isPlayerOnlineSitdown(3));

    session.resetOtherPlayerOnlineInfo();
    EXPECT_EQ(session.GetLocalSeatByUin(20003), -1);
    EXPECT_EQ(session.GetLocalSeatByUin(10001), 0);
}

TEST(TableSessionTest, NamesTheRoom) {
    ConfigLoadModel::GetInstance().Init();
    TableSession session;
    EXPECT_EQ(session.getCurGameSceneName(), "");
    session.setCurGameSceneID(10087);
    EXPECT_EQ(session.getCurGameSceneName(), "单挑新手场");
}

// --- formations

class FormationsTest : public testing::Test {
protected:
    FormationsTest() {
        TableSession::GetInstance() = {};
        TableSession::GetInstance().findSeat(0)->dwUin = 3000000001;
        UserSettingInfo::purgeSharedUserDefault();
        file = files().writable() + "QHDRJEBEIDPSKWIP-1294967295SettingFile";
        files().remove(file);
    }
    ~FormationsTest() override {
        UserSettingInfo::purgeSharedUserDefault();
        TableSession::GetInstance() = {};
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

    store().forgetOldLayouts();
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

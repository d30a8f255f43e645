/*
 * Opens profiles over records, web replies and seats that each test lays out, and checks the texts
 * and buttons that result. ProfileTest knows two players, myself and another, and answers web
 * requests from a table, so that the same steps can be compared for both. ProfileAtTableTest works
 * in a world with a server connection, because it checks which questions are open.
 */
#include "game/screens/profile/PlayerInfoUILayer.h"

#include <gmock/gmock.h>

#include "engine/media/Http.h"
#include "game/bridge/account/LoginInfoManager.h"
#include "game/bridge/community/CommunityCommands.h"
#include "game/bridge/testing/World.h"
#include "game/config/ConfigLoadModel.h"
#include "game/models/player/PlayerModel.h"
#include "game/notices/Players.h"
#include "game/settings/player/TableSession.h"
#include "game/shell/screens/ScreenTest.h"
#include "game/shell/screens/ways/AroundGame.h"
#include "game/shell/screens/ways/Players.h"
#include "game/shell/screens/ways/Table.h"
#include "game/text/StringParser.h"
#include "messages/community/LogicSvc_PersonalInfo.h"

namespace game {
namespace {

using namespace engine;

struct ProfileTest : ScreenTest {
    // kOther is above 2147483647, so it would read as a negative number if it were treated as a
    // signed int on its way to the screen.
    static constexpr std::uint32_t kMe = 10001, kOther = 4000000002;

    ProfileTest() {
        files().addSearchPath("UI");
        PlayerModel::GetInstance().SetMyUin(kMe);
        for (const std::uint32_t uin : {kMe, kOther}) PlayerModel::GetInstance().AddPlayerInfo(uin);
    }
    // Takes out the table of web answers that recordHttp() put in for this test.
    ~ProfileTest() override { useHttp(nullptr); }

    static PlayerOnlineInfo& player(std::uint32_t uin) {
        return *PlayerModel::GetInstance().GetPlayerInfo(uin);
    }
    // Runs frames after the tap, so that what it sets off has happened before the test looks.
    void press(std::string_view widget) {
        tap(*scene->find(widget));
        frames();
    }
    std::string text(std::string_view widget) { return textOf(scene->find(widget)); }
    bool shown(std::string_view widget) { return scene->find(widget)->visible(); }

    HttpTable& web = recordHttp();
};

TEST_F(ProfileTest, OthersMayHideTheirFigures) {
    // NodeTab1 shows scene 2. A count of -1 stands for a record that has not come, and must read
    // "0".
    player(kMe).stBestRecord.astBestRecord[2].nKillCount = -1;
    // Seven draws in five games leave fewer than no games to win, so the win rate must be 0.
    for (const std::uint32_t uin : {kMe, kOther})
        player(uin).astSceneInfo[2] = {.iTotalGame = 5, .iEqualGame = 7};
    openScreen<PlayerInfoUILayer>(kMe);
    press("NodeTab1");
    // The three texts are "Lv 0", "5" and "0%", run together.
    EXPECT_EQ(text("TextLV") + text("TextTypeMatchNum") + text("TextWinRate"), "Lv 050%");
    EXPECT_EQ(text("TextKillNum"), "0") << "nobody has told";
    EXPECT_TRUE(shown("BtnSetting"));
    EXPECT_FALSE(shown("BtnReportPeople") || shown("NodeOtherOpenInfo"));

    openScreen<PlayerInfoUILayer>(kOther);  // over the other one
    press("NodeTab1");
    EXPECT_EQ(text("TextUin"), "4000000002");
    // The same record of one who hides his figures: "Lv --", "5" and "--". The total is above 0
    // and so is not masked.
    EXPECT_EQ(text("TextLV") + text("TextTypeMatchNum") + text("TextWinRate"), "Lv --5--");
    EXPECT_EQ(text("TextMilitary"), "--") << "without a table of ranks";
    ASSERT_TRUE(shown("NodeOtherOpenInfo"));
    const auto why = [&] { return textOf(scene->find("NodeOtherOpenInfo")->find("Text")); };
    EXPECT_NE(why(), "");
    // No section of his is known yet, so the text speaks of a missing answer and not of hidden
    // figures.
    EXPECT_EQ(why(), game::textOf("ListDidNotCome"));
    player(kOther).iKnownSections = LogicSvc_PersonalInfo::BIT_FLAG_QUERY_ECSYS;  // all but his figures
    // The open profile reads the record again only when it is told to, so the changed sections
    // need this notice.
    notices().post(NOTIFY_GET_PLAYER_INFO, kOther);
    EXPECT_EQ(why(), game::textOf("ProfileHidden"));
    press("BtnClose");
    EXPECT_FALSE(isOpen(UI_TYPE_PLAYER_INFO));

    LoginInfoManager::GetInstance().setLoginType(LoginType::Guest);
    openScreen<PlayerInfoUILayer>(kOther);
    EXPECT_FALSE(shown("NodeOtherOpenInfo"));
    // A uin of 0 has no record, so init() refuses and no screen comes back.
    EXPECT_FALSE(openScreen<PlayerInfoUILayer>(0u));
}

TEST_F(ProfileTest, OthersCanBeReported) {
    std::vector<std::pair<std::uint32_t, int>> reports;
    // Stands in for the report screen and notes what the button hands over.
    addScreen(ways::ReportPlayer, [&](const PlayerReport& report) {
        reports.emplace_back(report.uin, report.scene);
        return true;
    });
    openScreen<PlayerInfoUILayer>(kOther);
    press("BtnReportPeople");
    EXPECT_THAT(reports, testing::ElementsAre(std::pair(kOther, 2)));
}

TEST_F(ProfileTest, TellsWhereIConnectFrom) {
    // A region counts only with code 200, a result of 0 and an object named geoinfo that holds it.
    // Spaces and the order of the fields do not matter, and "geoinfo" as a mere value must not be
    // taken for the object.
    const std::tuple<int, std::string, std::string> replies[] = {
        {200, R"({"result":0,"geoinfo":{"region":"广东"}})", "广东"},
        {200, R"({ "result" : 0, "geoinfo" : { "region" : "广东" } })", "广东"},
        {200, R"({"geoinfo":{"region":"广东"},"result":0})", "广东"},
        {200, R"({"note":"geoinfo","result":0})", ""},
        {200, R"({"result":0,"geoinfo":"geoinfo"})", ""},
        {200, R"({"result":3,"geoinfo":{"region":"广东"}})", ""},
        {200, "", ""},
        {404, R"({"result":0,"geoinfo":{"region":"广东"}})", ""},
    };
    for (const auto& [code, body, region] : replies) {
        // The answer has to be in place before the profile opens, because opening it sends the
        // request. The frames after that let the reply arrive.
        web.answer("QueryArmyChessGeoInfo", code, body);
        openScreen<PlayerInfoUILayer>(kMe);
        frames(2);
        EXPECT_EQ(shown("TextIP") ? text("TextIP") : "", region) << body;
        openScreen<PlayerInfoUILayer>(kOther);
        frames(2);
        EXPECT_FALSE(shown("TextIP")) << "which isn't where he is";
    }
    openScreen<PlayerInfoUILayer>(kMe);
    press("BtnClose");
    frames(2);  // the answer comes for nobody
}

struct ProfileAtTableTest : ScreenTest, World {
    ProfileAtTableTest() { frame({1136, 640}); }  // the world is a new one
};

TEST_F(ProfileAtTableTest, WhoseProfileDidNotComeWithHimIsAskedFor) {
    constexpr std::uint32_t kOpponent = 20001;
    // The question has to stay open until isAsked() looks for it, so nothing may answer it.
    logInToSilence();
    files().addSearchPath("UI");
    openScreen<UIBaseLayer>(Screen::Manner{.type = UI_TYPE_FANFAN_GAME});
    // With the flip game open and his uin among the kept seats he counts as sitting with me, and
    // only then can the question be left out.
    TableSession::GetInstance().m_adwSeatUinKept = {kOpponent};
    PlayerOnlineInfo& opponent = PlayerModel::GetInstance().AddPlayerInfo(kOpponent);
    const auto isAsked = [] {
        return net().isOpen(CS_TAMBOHALL_QUERY_PERSONAL_INFO,
                            [](const auto& question) { return question.dwUin == kOpponent; });
    };
    // The known case comes first, because the question asked in the other one stays open and would
    // be found here too.
    for (const bool isKnown : {true, false}) {
        opponent.iKnownSections = isKnown ? LogicSvc_PersonalInfo::BIT_FLAG_QUERY_PLAYER_INFO : 0;
        openScreen<PlayerInfoUILayer>(kOpponent);
        // Exactly one of the two must hold: a single known section is enough not to ask, and none
        // means asking.
        EXPECT_NE(isAsked(), isKnown);
    }
}

}  // namespace
}  // namespace game

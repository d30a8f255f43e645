#include <gmock/gmock.h>

#include "engine/scene/Stage.h"
#include "game/config/ConfigLoadModel.h"
#include "game/models/MatchModel.h"
#include "game/screens/notices/FanFanRuleLayer.h"
#include "game/screens/notices/GameRulerUILayer.h"
#include "game/screens/notices/NoticeLayer.h"
#include "game/screens/notices/NoticeUILayer.h"
#include "game/settings/player/TableSession.h"
#include "game/shell/screens/ScreenTest.h"

namespace game {
namespace {

using namespace engine;

struct NoticesTest : ScreenTest {
    NoticesTest() { ConfigLoadModel::GetInstance().Init(); }
};

TEST_F(NoticesTest, TheBackKeyClosesANoticeAndNothingElse) {
    openScreen<UIBaseLayer>(Screen::Manner{.type = UI_TYPE_HOME});
    openScreen<NoticeUILayer>(NoticeUILayer::Latest);
    stage().releaseKey(kBackKey);
    frames();
    EXPECT_FALSE(isOpen(UI_TYPE_NOTICE));
    EXPECT_FALSE(isOpen(UI_TYPE_MESSAGE_BOX));
    stage().releaseKey(kBackKey);
    EXPECT_TRUE(isOpen(UI_TYPE_MESSAGE_BOX)) << "the next one is for the home screen";
}

TEST_F(NoticesTest, EachModeHasItsRules) {
    const auto shown = [] {
        auto* rules = openScreen<GameRulerUILayer>();
        std::string pages;
        for (const char* page :
             {"ScrollViewANQI", "ScrollViewMINGQI", "ScrollViewDANTIAO", "ScrollViewMatch", "ScrollViewFF"}) {
            const Node* node = rules->find(page);
            if (node->visible() && node->parent()->visible()) pages += page;
        }
        rules->Hide();
        return pages;
    };
    TableSession::GetInstance().m_nGameRoomType = ROOM_SIGUO_MINGQI;
    EXPECT_EQ(shown(), "ScrollViewMINGQI");
    {
        const Playing flipVariant(Play::FlipVariant);
        EXPECT_EQ(shown(), "ScrollViewFF");
    }
    openScreen<UIBaseLayer>(Screen::Manner{.type = UI_TYPE_MATCH});
    EXPECT_EQ(shown(), "ScrollViewMatch");
}

TEST_F(NoticesTest, ASeasonMayBeginInTheOldYear) {
    constexpr std::uint64_t kNovember = 1794700800, kFebruary = 1802649600;  // the middle of the months
    MatchSvr::CRspMatchInfoPara info{.iResult = 0};
    info.add_astMatchTypeInfo() = {
        .bMatchType = 0, .iPeriod = 1, .ullRankedStartTime = kNovember, .ullRankedEndTime = kFebruary};
    for (int rank = 0; rank < 4; ++rank)
        info.add_astTMatchPrizeCfg().add_astFixRewardList() = {2004000003, rank};
    MatchModel::GetInstance().OnCommandDataRecv({SC_TAMBOHALL_MATCH_INFO, info});
    openScreen<UIBaseLayer>(Screen::Manner{.type = UI_TYPE_MATCH});
    auto* rules = openScreen<GameRulerUILayer>();
    EXPECT_THAT(textOf(rules->find("TextSeason")), testing::StartsWith("每个赛季为期4个月"));
    EXPECT_EQ(cast<ListView>(rules->find("ScrollViewMatch"))->count(), 5 + 3)
        << "the lowest rank gets nothing";
}

TEST_F(NoticesTest, TheFlipVariantsRulesShrinkAway) {
    auto* rules = openScreen<FanFanRuleLayer>();
    seconds(0.4f);
    tap(*rules->find("Button_1"));
    seconds(0.1f);
    tap(*rules->find("Button_1"));
    seconds(0.3f);
    EXPECT_TRUE(isOpen(UI_TYPE_FAN_FAN_RULE));
    seconds(0.2f);
    EXPECT_FALSE(isOpen(UI_TYPE_FAN_FAN_RULE));
}

}  // namespace
}  // namespace game

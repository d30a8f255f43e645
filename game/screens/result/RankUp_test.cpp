/*
 * Tests the pop-up from the ranking to the letter: when it opens, what its two rows say, which
 * letter leaves after which answers, and how the share notices are told. The fixture feeds a
 * made-up friends' ranking to the list manager and then opens the screen, so init decides as it
 * would in the game. The local SDK keeps the last letter for comparison.
 */
#include <gmock/gmock.h>

#include "engine/ui/Ui.h"
#include "game/bridge/account/Invites.h"
#include "game/bridge/account/LoginInfoManager.h"
#include "game/config/ConfigLoadModel.h"
#include "game/models/player/PlayerModel.h"
#include "game/notices/Replays.h"
#include "game/screens/result/RankUpUILayer.h"
#include "game/shell/screens/ScreenTest.h"
#include "game/shell/screens/TipsLayer.h"
#include "game/shell/screens/ways/AroundGame.h"
#include "game/shell/screens/ways/Everywhere.h"
#include "game/shell/widgets/KMHelper.h"
#include "game/text/StringParser.h"
#include "sdk/Orvo.h"
#include "sdk/local/LocalSdk.h"

namespace game {
namespace {

constexpr std::uint32_t kMe = 10001;

struct RankUpTest : ScreenTest {
    RankUpTest() {
        ConfigLoadModel::GetInstance().Init();
        PlayerModel::GetInstance().SetMyUin(kMe);
        PlayerModel::GetInstance().AddPlayerInfo(kMe);
        NPlsdkAdapter::Install();
    }

    // With me at that place of so many, of whom the server lists sixty at most.
    bool overtake(int place, int count) {
        Ranking week{.myPlace = place};
        for (int i = 1; i <= std::min(count, 60); ++i)
            week.players.push_back({.place = i,
                                    .uin = i == place ? kMe : 500 + i,
                                    .value = 100 - i,
                                    .openId = "friend" + std::to_string(i)});
        RankListManager::GetInstance().OnResponseRelationRankDate(RANK_FRIENDS_WEEK, week);
        return openScreen<RankUpUILayer>() != nullptr;
    }
    static Screen& popUp() { return *UIManager::GetInstance().GetUILayer(UI_TYPE_RANK_UP); }
    static std::string text(std::string_view widget) { return engine::textOf(popUp().find(widget)); }
    // Needs an open message box. The two frames let the tap take effect before the test goes on.
    static void answer(const char* button) {
        tap(*UIManager::GetInstance().GetUILayer(UI_TYPE_MESSAGE_BOX)->find(button));
        frames(2);
    }
};

TEST_F(RankUpTest, FriendsMayShareAPlace) {
    // The friend with my place comes right after me in the list, so he is the one to be shown, not
    // 501 ahead of me.
    const Ranking week{.myPlace = 2,
                       .players = {{.place = 1, .uin = 501}, {.place = 2, .uin = kMe}, {.place = 2, .uin = 503}}};
    RankListManager::GetInstance().OnResponseRelationRankDate(RANK_FRIENDS_WEEK, week);
    PlayerModel::GetInstance().AddPlayerInfo(503).strDisplayNick = "老友";
    ASSERT_TRUE(openScreen<RankUpUILayer>());
    // Both places joined: 2 and 2. The texts can be read although medals cover these places.
    EXPECT_EQ(text("txt_rank_0") + text("txt_rank_1"), "22");
    EXPECT_THAT(text("txt_name_1"), testing::HasSubstr("老友"));
}

TEST_F(RankUpTest, OpensWhenSomebodyIsBehindMe) {
    // Refused are: no place (0 of 9), nobody behind me (9 of 9), the last one listed (60 of 80,
    // where the list ends with me) and a place beyond the list (200 of 300).
    const struct {
        int place, count;
        bool opens;
    } cases[] = {{0, 9, false}, {1, 9, true},    {3, 9, true},
                 {9, 9, false}, {60, 80, false}, {200, 300, false}};
    for (const auto& [place, count, opens] : cases) {
        ASSERT_EQ(overtake(place, count), opens) << place;
        if (!opens) continue;
        EXPECT_EQ(text("txt_rank_0"), std::to_string(place));
        // The friend stands one place further down, so his value is 100 - (place + 1): at place 3
        // he is fourth and has 96.
        EXPECT_EQ(text("txt_winnum_1"), std::to_string(99 - place));
        // From place 1 the friend is second and has a medal; from place 3 he is fourth and has
        // none.
        EXPECT_EQ(popUp().find("sp_rank_1")->visible(), place + 1 <= 3);
        popUp().Hide();
        frames(2);
    }
}

TEST_F(RankUpTest, AMessageLeavesAfterTwoYeses) {
    const std::string title = textOf("RankUpTitle"), words = textOf("RankUpPre") + "3" + textOf("RankUpEnd");
    // At place 3 the next one is friend4, and the words name my place, not his.
    const struct {
        LoginType login;
        std::vector<std::string> letter;
    } cases[] = {
        {LoginType::Lurvi, {"friend4", title, words, gameIcon(), " extinfo ", "MSG_friend_exceed", ""}},
        {LoginType::Zank,
         {"1", "friend4", title, words, gameCentreLink("msg_exceed"), gameCentrePicture(), "Test",
          "MSG_FRIEND", ""}}};
    for (const auto& [login, letter] : cases) {
        LoginInfoManager::GetInstance().setLoginType(login);
        ASSERT_TRUE(overtake(3, 9));
        // Three rounds: no at once, yes then no, yes twice. An empty second answer means that no
        // second box is expected.
        for (const auto& [first, second] :
             {std::pair("Button_cancel", ""), {"Button_ok", "Button_cancel"}, {"Button_ok", "Button_ok"}}) {
            // Checked at the start of each round, so it also proves that the refusals before it
            // sent nothing.
            EXPECT_TRUE(localSdk().lastLetter.empty());
            tap(*popUp().find("btn_tell"));
            frames(2);
            answer(first);
            if (*second) answer(second);
            EXPECT_FALSE(isOpen(UI_TYPE_MESSAGE_BOX));
        }
        // Takes the letter out as well, or the next login type would begin with a letter already
        // there.
        EXPECT_EQ(std::exchange(localSdk().lastLetter, {}), letter);
        // Lets the answer to the letter come in; the button must be off after that.
        obase_target_unity_update();
        frames(2);
        EXPECT_FALSE(engine::cast<engine::Widget>(popUp().find("btn_tell"))->enabled()) << "it has arrived";
        popUp().Hide();
        frames(2);
    }
}

TEST_F(RankUpTest, EveryRefusalIsExplained) {
    ASSERT_TRUE(overtake(1, 9));
    const auto told = [] {
        return engine::textOf(km::KMHelper::findComponent<engine::RichText>(engine::stage().scene()));
    };
    // Reasons 3 and 14 have texts of their own; 7 stands for those that get the general one.
    for (const auto& [why, text] :
         {std::pair(3, "ShareErrorTips3"), {14, "ShareErrorTips14"}, {7, "ShareErrorTips"}}) {
        engine::notices().post(NOTIFY_ON_SHARE_ERROR, why);
        EXPECT_EQ(told(), textOf(text));
    }
    // Success after the refusals: they have not kept the screen from turning its button off now.
    // No letter is needed, as the notice alone does it.
    engine::notices().post(NOTIFY_ON_SHARE_SUCCESS);
    EXPECT_EQ(told(), textOf("ShareSuccessTips"));
    EXPECT_FALSE(engine::cast<engine::Widget>(popUp().find("btn_tell"))->enabled());
}

}  // namespace
}  // namespace game

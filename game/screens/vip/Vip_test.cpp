// What a VIP player, and a member of a messaging service, is shown of it.
#include <gmock/gmock.h>

#include "engine/ui/ListView.h"
#include "engine/ui/Text.h"
#include "game/bridge/account/LoginInfoManager.h"
#include "game/launch/LaunchedTest.h"
#include "game/models/items/ItemInfoCfg.h"
#include "game/models/player/FeatureSwitches.h"
#include "game/notices/Players.h"
#include "game/screens/common/ItemGrid.h"
#include "game/screens/store/StoreTest.h"
#include "game/shell/screens/ways/Everywhere.h"
#include "game/shell/screens/ways/Items.h"
#include "game/shell/screens/ways/Vip.h"
#include "game/shell/widgets/KMHelper.h"
#include "game/text/StringParser.h"
#include "localserver/Otherwise.h"
#include "messages/community/ZIVOVip.h"

namespace game {
namespace {

using namespace engine;
using testing::ElementsAre;

// Turns the VIP switch on before a test's body runs. The helpers reach the two sides a test
// compares: the screen and player record on the client, and the commands the local server heard.
struct VipTest : LaunchedTest {
    VipTest() { FeatureSwitches::GetInstance().m_bVipOn = true; }
    static Node& screen(eUIType type) {
        // Throwing turns a screen that didn't open into a readable failure, so callers can use the
        // reference without a check.
        auto* screen = UIManager::GetInstance().GetUILayer(type);
        if (!screen) throw std::runtime_error("it isn't open");
        return *screen;
    }
    PlayerOnlineInfo& player() const { return PlayerModel::GetInstance().AddPlayerInfo(uin()); }
    // The tally runs from the start of the server's record. A test that asks more than once must
    // take the difference, as the letter test does.
    std::ptrdiff_t asked(std::int16_t command) const {
        return std::ranges::count(server.community.heard, command);
    }
};

// One row of the table, as it is read; "*" marks the player's own.
std::string rowOf(ListView& list, int index) {
    Node* row = list.item(index);
    std::string text = find(row, "ImageSelect")->visible() ? "*" : "";
    // A row with its level hidden carries no columns, so it reads as "" or "*" alone. Row 17 of
    // the table is such a row.
    if (!find(row, "Level")->visible()) return text;
    text += textOf(find(row, "AtlasVipNum"));
    for (const char* column : {"Text_1", "Text_2", "Text_3", "Text_4", "Text_5"})
        text += " " + textOf(find(row, column));
    return text;
}

// The list holds two tables in one. In the upper one the index is the level plus 1, so level 3 is
// row 4. In the lower one it is the level plus 19, so level 3 is row 22 and level 15 is row 34.
TEST_F(VipTest, TheTableTellsWhatEachLevelBrings) {
    player().iVipLevel = 3;
    openScreen(ways::VipLevels);
    auto& list = *screen(UI_TYPE_ACTIVITY_VIP_DESC).find<ListView>("ListView");
    ASSERT_EQ(list.count(), 35);
    EXPECT_EQ(rowOf(list, 1), "0 +10 0% +0 0 -");
    EXPECT_EQ(rowOf(list, 4), "*3 +25 15% +5 1 有");
    EXPECT_EQ(rowOf(list, 17), "");
    // The columns are multiples of the level: for level 3 they are 3, 6 and 9, and the last is 3 *
    // 15 = 45. For level 15 the last is 15 * 15 = 225.
    EXPECT_EQ(rowOf(list, 22), "*3 -3 -6 -9 ... -45");
    EXPECT_EQ(rowOf(list, 34), "15 -15 -30 -45 ... -225");

    // The bubble is there only while the finger rests on the question mark, so press and release
    // are sent apart instead of as a tap.
    Node& bubble = *screen(UI_TYPE_ACTIVITY_VIP_DESC).find("ImageTipBg");
    const Vec2 question = middle(*list.item(0)->find("PanelTip2"));
    finger(TouchPhase::Began, question);
    EXPECT_TRUE(bubble.visible());
    finger(TouchPhase::Ended, question);
    EXPECT_FALSE(bubble.visible());
}

TEST_F(VipTest, AGiftLeadsTheNewVipToHisFirstLevel) {
    // Shows one gift and returns what could be read: the name in each cell, with "x2" where the
    // double mark is visible, then the line about the next level. Level and growth are set before
    // the screen opens and the notice is posted. The screen is closed again, so that the next call
    // starts afresh.
    const auto gift = [this](DailyVipGift what, int level, int growth) {
        player().iVipLevel = level;
        player().iVipValue = growth;
        openScreen(ways::VipGift, what);
        notices().post(NOTIFY_GET_PLAYER_INFO, uin());
        seconds(1);
        std::string shown;
        for (ItemGrid* cell : km::KMHelper::findAllComponents<ItemGrid>(&screen(UI_TYPE_VIP_DAILY_GET)))
            shown += textOf(cell->find("txt_name")) + (cell->find("Sp_double")->visible() ? "x2 " : " ");
        shown += textOf(screen(UI_TYPE_VIP_DAILY_GET).find("Text_1"));
        tap(*screen(UI_TYPE_VIP_DAILY_GET).find("Button_ok"));
        frames(2);
        EXPECT_FALSE(isOpen(UI_TYPE_VIP_DAILY_GET));
        return shown;
    };
    // 40 points and the 260 still missing make 300 for level 3.
    EXPECT_EQ(gift({.kind = 2, .growth = 20, .coupons = 5}, 2, 40), "20 5 再获得260成长值，即可升至VIP3");
    // 9999 is more than level 5 takes, and the missing amount then stops at 0 instead of turning
    // negative.
    EXPECT_EQ(gift({.kind = 3, .growth = 30}, 4, 9999), "30x2 再获得0成长值，即可升至VIP5");
    EXPECT_EQ(gift({.kind = 2, .growth = 35}, 5, 0), "35 ") << "the next level is far away";
    // None of the three gifts above may have opened the welcome screen. The gift of kind 1 below
    // does, once its own screen is closed with the button.
    EXPECT_FALSE(isOpen(UI_TYPE_VIP_BEING));
    gift({.kind = 1, .growth = 15}, 1, 0);
    EXPECT_EQ(textOf(screen(UI_TYPE_VIP_BEING).find("Text_score")), "+5%");
    tap(Vec2{30, 30});
    frames(2);
    EXPECT_FALSE(isOpen(UI_TYPE_VIP_BEING));
}

TEST_F(VipTest, ALetterTakesOneTapAtATimeUntilItOpens) {
    constexpr std::int16_t kVipEvent = 16088;
    openScreen(ways::VipInvitation);
    Node& letter = *screen(UI_TYPE_VIP_INVITATION_OPEN).find("xin");
    // Taps twice in quick succession and returns how many requests that caused. 1 means that the
    // second tap was swallowed while the first was under way.
    const auto taps = [&] {
        const auto before = asked(kVipEvent);
        tap(letter);
        tap(letter);
        wait(0.3f);
        return asked(kVipEvent) - before;
    };
    EXPECT_EQ(taps(), 0) << "while it comes in";
    seconds(1);
    // With the server silent the first request stays open, which lets the test see that the letter
    // accepts taps again after the wait for an answer has run out.
    server.community.isSilent = true;
    EXPECT_EQ(taps(), 1);
    seconds(5.5f);  // no answer
    server.community.isSilent = false;
    // The earlier request was given up, so one new one goes out. This time it is answered, and the
    // loading screen is gone by the end of the short wait.
    EXPECT_EQ(taps(), 1);
    EXPECT_FALSE(isOpen(UI_TYPE_LOADING));
    seconds(2);
    EXPECT_EQ(taps(), 0) << "it is open";
}

TEST_F(VipTest, ARefusalIsTold) {
    using ZIVOVip::CRspVipEventPara;
    // The server's answer to command 16088 is changed on its way out, so the request itself is an
    // ordinary one and only the result, 7, differs.
    localserver::amend<CRspVipEventPara>(server.community.frames, 16088,
                                         [](CRspVipEventPara& event) { event.iResult = 7; });
    openScreen(ways::VipInvitation);
    seconds(1);
    tap(*screen(UI_TYPE_VIP_INVITATION_OPEN).find("xin"));
    ASSERT_TRUE(live(3, [] { return isOpen(UI_TYPE_MESSAGE_BOX); }));
    // The result number is put into the message, so the expected text is built with the same 7.
    EXPECT_EQ(textOf(screen(UI_TYPE_MESSAGE_BOX).find("Text_tips")), game::textOf("VipInviteRefused", {7}));
    EXPECT_FALSE(isOpen(UI_TYPE_LOADING));
}

TEST_F(VipTest, AGiftIsMissedOnlyWhereNoAnswerComes) {
    using ZIVOVip::CRspVipEventPara;
    // Logs in and watches for the tip about a missing gift. False means that the tip didn't come
    // up in the time given, so a login that should be quiet uses up the whole wait.
    const auto isMissed = [this] {
        PlayerModel::GetInstance().ReqVipLogin();
        return live(17, [] { return StoreTest::tip() == game::textOf("VipGiftMissing"); });
    };
    server.community.players.grow(uin(), 100);
    player().iVipLevel = 1;
    int result = 7;  // he has had it on his other phone
    // The function holds result by reference. Setting it to 0 further down changes later answers
    // without a second amend.
    localserver::amend<CRspVipEventPara>(server.community.frames, 16088,
                                         [&](CRspVipEventPara& event) { event.iResult = result; });
    EXPECT_FALSE(isMissed());
    server.community.isSilent = true;
    EXPECT_TRUE(isMissed());

    server.community.isSilent = false;
    result = 0;
    server.community.vipGifts.of(uin()) = {.gifts = 3, .lastDay = localserver::SignIn::today()};
    PlayerModel::GetInstance().ReqVipLogin();
    // The tip raised by the silent server may still be on show. Without this wait the last check
    // would find the old one and take it for new.
    wait(5);  // until the word is gone
    server.community.isSilent = true;
    EXPECT_FALSE(isMissed()) << "he may log in several times a day";
}

TEST_F(VipTest, ThoseMembershipsAreSoldThatFit) {
    // Returns one character for each button, in the order open, continue, open super, continue
    // super: "x" for a visible one and "." for a hidden one. The screen chooses its buttons when
    // it starts, so it is closed after each reading.
    const auto offers = [this](LoginType service, int member) {
        LoginInfoManager::GetInstance().setLoginType(service);
        player().iZankVipFlag = member;
        openScreen(ways::ZankVip);
        Node& shop = screen(UI_TYPE_ZANK_VIP);
        std::string shown;
        for (const char* button :
             {"BtnOpenZankVip", "BtnContinueZankVip", "BtnOpenZankSuperVip", "BtnContinueZankSuperVip"})
            shown += shop.find(button)->visible() ? 'x' : '.';
        UIManager::GetInstance().Close(UI_TYPE_ZANK_VIP);
        frames();
        return shown;
    };
    EXPECT_EQ(offers(LoginType::Zank, 0), "x.x.");
    // An ordinary member can continue what he has or open the super membership, hence the two in
    // the middle.
    EXPECT_EQ(offers(LoginType::Zank, 1), ".xx.");
    EXPECT_EQ(offers(LoginType::Zank, 2), ".xx.") << "for a year";
    EXPECT_EQ(offers(LoginType::Zank, 4), ".x.x");
    // The flag alone isn't enough: with a login other than Zank nothing is offered, even to a
    // super member.
    EXPECT_EQ(offers(LoginType::Lurvi, 4), "....");
    EXPECT_EQ(offers(LoginType::Guest, 0), "....");
}

TEST_F(VipTest, OnlyANegativeScoreIsCleared) {
    constexpr std::int16_t kClear = 16093;
    server.community.property.give(uin(), kClearNegScoreItem, 1);
    // One score is 0 and the other just below it, so the two choices lie on either side of the
    // limit.
    player().iJQMilitaryRankScore = 0;
    player().iFFQMilitaryRankScore = -1;
    openScreen(ways::ClearNegScore, kClearNegScoreItem);
    press(UI_TYPE_ITEM_USE_CLEAR_NEG_SCORE, "Button_ok");
    wait(0.3f);
    // Nothing is sent for the choice the screen opens with. After Button_2 the same OK sends a
    // single request, the screen closes and the one item is used up.
    EXPECT_EQ(asked(kClear), 0);
    press(UI_TYPE_ITEM_USE_CLEAR_NEG_SCORE, "Button_2");
    press(UI_TYPE_ITEM_USE_CLEAR_NEG_SCORE, "Button_ok");
    EXPECT_TRUE(live(5, [] { return !isOpen(UI_TYPE_ITEM_USE_CLEAR_NEG_SCORE); }));
    EXPECT_EQ(asked(kClear), 1);
    EXPECT_FALSE(server.community.property.find(uin(), kClearNegScoreItem));
}

}  // namespace
}  // namespace game

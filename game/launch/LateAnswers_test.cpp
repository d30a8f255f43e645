// Servers that answer in another order than ours, or tell more.
#include <gmock/gmock.h>

#include "game/launch/LaunchedTest.h"
#include "game/models/player/FeatureSwitches.h"
#include "game/models/room/SelectFieldModel.h"
#include "game/shell/screens/ways/Everywhere.h"
#include "game/shell/screens/ways/Home.h"
#include "game/shell/screens/ways/Items.h"
#include "game/shell/screens/ways/Rooms.h"
#include "game/shell/screens/ways/Store.h"
#include "game/shell/screens/ways/Table.h"
#include "game/shell/screens/ways/Vip.h"
#include "localserver/Otherwise.h"

namespace game {
namespace {

struct LateAnswersTest : LaunchedTest {};

TEST_F(LateAnswersTest, AnOlderPurseUndoesNoExchange) {
    live(6, [] { return false; });  // the home screen has asked for all that it wants
    localserver::otherwise(server, "the purse is told one answer late");
    const auto diamonds = estate().diamonds;
    press(UI_TYPE_HOME, "Button_coin");
    press(UI_TYPE_RECHARGE, "Button_buy");
    press(UI_TYPE_MESSAGE_BOX, "Button_ok");
    ASSERT_TRUE(live(5, [&] { return estate().diamonds < diamonds; }));
    live(2, [] { return false; });
    const PlayerOnlineInfo& mine = *PlayerModel::GetInstance().GetMyInfo();
    EXPECT_EQ(mine.iDiamond, estate().diamonds);
    EXPECT_EQ(mine.llCoin, estate().coins);
}

TEST_F(LateAnswersTest, AGiftWaitsUntilHeIsHome) {
    server.community.vipGifts.of(uin()).lastDay = 0;
    localserver::otherwise(server, "VIP players hear of their gifts as they enter a room");
    restart();
    FeatureSwitches::GetInstance().m_bVipOn = true;
    EXPECT_FALSE(isOpen(UI_TYPE_VIP_DAILY_GET));
    press(UI_TYPE_HOME, "button_dantiao");
    press(UI_TYPE_SELECT_FIELD, "ImageItem");
    ASSERT_TRUE(live(5, [] { return isOpen(UI_TYPE_GAME_CONTROLLER); }));
    live(3, [] { return false; });
    EXPECT_FALSE(isOpen(UI_TYPE_VIP_DAILY_GET));
    SelectFieldModel::GetInstance().ReqExitGame();
    live(1, [] { return false; });
    switchMainScene(MAIN_SCENE_GAMESELECT);
    EXPECT_TRUE(live(3, [] { return isOpen(UI_TYPE_VIP_DAILY_GET); }));
}

TEST_F(LateAnswersTest, NobodyReadsAgainWhatTheSignInHasBrought) {
    localserver::otherwise(server, "who has signed in is told what it has brought");
    restart();
    live(3, [] { return false; });
    EXPECT_FALSE(isOpen(UI_TYPE_ITEM_GET));
}

}  // namespace
}  // namespace game

/*
 * Lists the named pictures of the reward screens, each with a function that brings its screen into
 * the wanted state. The sign-in pictures go through the model, by a claim or by a made-up answer;
 * the others open the item screen directly with a fixed list.
 */
#include "engine/loop/Ticker.h"
#include "game/models/items/ItemInfoCfg.h"
#include "game/models/player/FeatureSwitches.h"
#include "game/models/rewards/LoginRewardModel.h"
#include "game/playing/Playing.h"
#include "game/shell/screens/Pictures.h"
#include "game/shell/screens/UIManager.h"
#include "game/shell/screens/ways/Home.h"
#include "game/shell/screens/ways/Items.h"

namespace game {
namespace {

// The sign-in screen copies the switch into m_bAds in its Start, so turning it off afterwards
// leaves an open screen as it is and keeps the video out of later pictures.
void signInWithVideo() {
    ZIVOLoginReward::CRspLoginReward answer{.iWeekDayNum = 1, .iMonthDayNum = 1};
    FeatureSwitches::GetInstance().m_bLoginRewardAds = true;
    LoginRewardModel::GetInstance().OnCommandDataRecv({SC_TAMBOHALL_LOGIN_REWARD, answer});
    FeatureSwitches::GetInstance().m_bLoginRewardAds = false;
}

void signIn() {
    LoginRewardModel& rewards = LoginRewardModel::GetInstance();
    rewards.ReqLoginReward(ZIVOLoginReward::LOGIN_REWARD_GET);
    // The claim needs time to be answered. Then its prizes are closed and the sign-in is shown as
    // it looks afterwards, all before the picture is due at 2.
    engine::ticker().once(&rewards, "pictures", 0.8f, [&rewards](float) {
        UIManager::GetInstance().Close(UI_TYPE_ITEM_GET);
        rewards.ShowLoginReward();
    });
}

auto gets(std::vector<ItemCount> items) {
    // The list is captured by value, as the function runs long after gets has returned.
    return [items] { openScreen(ways::ItemsReceived, items); };
}

const Pictures kRewards = {
    "rewards",
    {
        {"sign in", opens(ways::SignIn)},
        {"signed in", signIn, {.after = 2}},
        {"sign in with a video", signInWithVideo},
        {"one thing", gets({{kCoinItem, 500}})},
        {"without a number", gets({{kGiftBoxItem, 2}, {kMedalItem, 5}, {1, 3}})},
        {"three things", gets({{kCoinItem, 500}, {2007030001, 7}, {kFragmentItem, 1}})},
        {"seven things", gets({{kCoinItem, 500},
                               {kCouponItem, 20},
                               {2007030002, kForever},
                               {2007000011, 3},
                               {2099010001, 1},
                               {2010010003, 1},
                               {kFragmentItem, 2}})},
        {"seven things, upright",
         [] {
             // Lasts to the end of this function, so the screen has to be opened here and now:
             // hence the second pair of brackets below.
             const Playing flipVariant(Play::FlipVariant);
             gets(std::vector<ItemCount>(7, {kCoinItem, 500}))();
         }},
    },
};

}  // namespace
}  // namespace game

// The daily sign-in: a gift for each day of the week, and boxes on some days of the month. LoginRewardModel.h opens it, and
// knows how far the player has come.
//
// Once he has claimed, he sees what he got for the day, then what was in a box, and the screen closes.
#pragma once

#include "game/models/rewards/LoginRewardModel.h"
#include "game/shell/screens/UIBaseLayer.h"

namespace game {

class LoginRewardUILayer : public UIBaseLayer {
public:
    LoginRewardUILayer();
    void OnPrizesTaken();  // the player has seen what he got

private:
    void Start() override;

    // --- What there is
    void showBar();
    float getBarScale(int day) const;  // how far the bar reaches, 0 to 1
    void showMonthAct();
    void showWeekReward();
    void setTip(engine::Node* place, const TPackageRewardCfg::Reward& reward, std::int32_t item,
                const std::string& name = {});  // else that of the item

    // --- What membership of a messaging service brings
    void ShowZankTQ();
    void ShowLRV();
    void CheckZankVip();

    // --- The claim
    void EnableReward();
    void OnBtnRewardClick();
    void rewardCompleted();
    void playMonthAnimation();

    bool m_bAds = false;  // he watches a video for it
    bool m_bRewarded = false;
};

}  // namespace game

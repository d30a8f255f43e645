// The daily sign-in: what it brings on which day of the week and of the month, and whether today's is still to be taken.
//
//     auto& rewards = LoginRewardModel::GetInstance();
//     rewards.ReqLoginReward(ZIVOLoginReward::LOGIN_REWARD_GET);     // today's
//
// The servers are asked after the login and on a new day. While there is something to take, the answer opens the sign-in
// (ways::SignIn) when he is at home. Once it is taken "NOTIFY_LOGINREWARD_GET" is posted, and `getPrizeList` tells what it was.
#pragma once

#include "game/config/ConfigTable.h"
#include "game/models/NetModel.h"
#include "game/models/rewards/PackageRewardCfg.h"
#include "messages/community/ZIVOLoginReward.h"

namespace game {

class LoginRewardModel : public NetModel<LoginRewardModel> {
public:
    void Init() override;
    void Update() override;
    void forgetPlayer() override;

    void ReqLoginReward(ZIVOLoginReward::CMD_ID command);
    // The player wants to see it, even when there is nothing to take today.
    void ShowLoginReward();
    bool IsOnlyShown() const { return m_bOpenFromTask; }

    int getWeekDayNum() const { return m_stRewardInfo.iWeekDayNum; }  // days signed in, today's included
    int getMonthDayNum() const { return m_stRewardInfo.iMonthDayNum; }
    // Of the latest answer. Those for the month have iSrcType kMonthPrize.
    std::span<const ZIVOLoginReward::PrizeItem> getPrizeList() const {
        return m_stRewardInfo.list_astPrizeList();
    }
    static constexpr std::int32_t kMonthPrize = 2;
    bool IsClaiming() const;
    bool HaveMonthPrize() const;

    static const TPackageRewardCfg* GetLoginRewardCfg(std::int32_t package) {
        return configTable<PackageRewardCfgLoader>().find(package);
    }

private:
    friend NetModel;
    static std::span<const Route> routes();
    void OnNoLoginReward(const Unanswered& question);
    void LookAgain();
    void TellOfPrizes() const;
    void OnLoginReward(const ZIVOLoginReward::CRspLoginReward& answer, const Answer& parcel);

    ZIVOLoginReward::CRspLoginReward m_stRewardInfo;  // the latest that succeeded
    bool m_bOpenFromTask = false;
    bool m_isClaimed = false;  // today's, and no answer has said so yet
};

}  // namespace game

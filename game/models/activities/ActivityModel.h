// The activities that the operators run: which there are, how far the player is in each, and what he may take.
//
//     auto& activities = ActivityModel::GetInstance();
//     activities.QueryActivity(ACTIVITY_ACC_LOGIN);                       // how far is he?
//     activities.QueryActivity(ACTIVITY_ACC_LOGIN, ACTIVITY_CLAIM, 1);    // its second prize, please
//     activities.QueryActivity(ACTIVITY_TICKET, ACTIVITY_CLAIM, 60);      // 60 coupons, please
//     activities.QueryActivity(ACTIVITY_COMMENT, ACTIVITY_REPORT, 1);     // he goes to do it
//
// However a claim ends, the player is told here, wherever he has gone. Until then `IsClaiming`.
//
//     "NOTIFY_ON_QUERY_ACTIVITY"                a good answer, kept as `GetState(kind)`
//     "NOTIFY_ON_ACTIVITY_REFUSED"              a refusal, of which the player has been told; all is as it was, and
//                                               after a claim the servers are asked how far he is
//     "NOTIFY_ON_ALL_ACTIVITY"                  which activities run
//     "NOTIFY_ON_ACTIVITY_RED_POINT_CHANGE"     where something new waits for him
//
// ActivityRules.h has what differs from one to the next, ActivityCfg.h what can be read of them, ExtraActivities.h those
// that are only a picture.
#pragma once

#include <set>

#include "game/models/NetModel.h"
#include "game/models/activities/ActivityCfg.h"
#include "game/models/activities/ActivityRules.h"
#include "game/models/activities/ExtraActivities.h"
#include "game/shell/screens/Items.h"
#include "messages/community/Murnel.h"
#include "messages/community/ZIVOActivity.h"

namespace game {

class ActivityModel : public NetModel<ActivityModel> {
public:
    void Init() override;
    void Destroy() override;
    void Update() override { QueryAllActivityInfo(); }
    void forgetPlayer() override;

    // --- Questions and claims. The number is that of the prize or the task, or how many he buys.
    void QueryAllActivityInfo();  // and how far he is in those that run
    // Nothing happens for a kind that has nothing to tell.
    void QueryActivity(int kind, ActivityCommand command = ACTIVITY_QUERY, std::int32_t number = 0);
    bool IsClaiming(int kind) const;

    // --- What there is
    const TActivityCfg& GetActivityCfg(int kind) const;             // an empty one when there is none
    std::vector<const TActivityCfg*> GetRunningActivities() const;  // in the order of their tabs
    std::vector<ItemCount> GetPackage(std::int32_t package) const;  // what a prize consists of
    std::vector<ItemCount> GetPresent(int kind) const;              // and its first prize
    std::vector<std::int32_t> GetSteps(int kind) const;             // what he must reach for each prize
    ExtraActivities& GetExtras() { return m_extras; }

    // --- How far he is
    const ActivityState& GetState(int kind) const;
    std::vector<Murnel::CQuestInfoDetail> GetTasks(int kind) const;  // of a task activity, in their order
    bool GetActOpenState(int kind) const;
    int GetVipLoginDays() const { return m_vipLoginDays; }
    void SetVipLoginDays(int days);

    // --- Red points: something can be taken, or he has never looked
    bool HasPage(const ActivityRules& rules) const;
    bool HasNews(int kind) const { return GetRedPointState(kind) || GetFirstRedPointState(kind); }
    bool GetRedPointState(int kind) const;
    bool GetFirstRedPointState(int kind) const;
    void SetFirstRedPointState(int kind, bool isNew);
    bool IsNormalActRedPoint() const;
    bool IsVipActRedPoint() const;

    static std::string GetResultInfo(std::int32_t result);  // why not, for the player; of tasks, too

private:
    friend NetModel;
    static std::span<const Route> routes();
    void OnQueryAllActivityInfo(const ZIVOActivity::CRspFetchActivityInfo& answer);
    void OnQueryActivity(const Answer& answer);
    void OnNoActivity(const Unanswered& question);
    void TellOfPrize(int kind) const;
    bool IsNewTo(bool ActivityRules::*players) const;  // anything in their centre
    void refuse(const ActivityRules& rules, std::int32_t command, std::int32_t result);

    std::set<int> m_running;  // as the last list says
    std::set<int> m_open;     // and those whose answers say so
    std::map<int, ActivityState> m_states;
    int m_vipLoginDays = 0;
    ExtraActivities m_extras;
};

}  // namespace game

/*
 * Turns an activity's configuration and the player's state into the rows of its page. ladderOf
 * picks one builder: tasks if iIsTask is set, otherwise exchanges or steps by the rules, and no
 * rows if the rules have no prize text. Each builder numbers its rows before ladderOf moves the
 * finished ones to the end, so a row's prize still names the right one when it is claimed.
 */
#include "game/screens/activities/ActivityLadder.h"

#include <algorithm>

#include "game/models/tasks/TaskModel.h"
#include "game/screens/activities/ActivityPage.h"
#include "game/text/StringParser.h"

namespace game {
namespace {

using State = ActivityRung::State;

ActivityModel& activities() {
    return ActivityModel::GetInstance();
}

// The shortest list sets the number of rows, so one index is valid in all lists given here. Seven
// packages and four steps make four rows; nine of each make five.
template <class... Lists>
std::size_t rowsOf(const Lists&... lists) {
    constexpr std::size_t kMost = 5;
    return std::min({kMost, lists.size()...});
}

std::vector<ActivityRung> stepsOf(const TActivityCfg& activity, const ActivityRules& rules) {
    const ActivityState& mine = activities().GetState(activity.iID);
    const auto steps = activities().GetSteps(activity.iID);
    const State below = rules.isForMoney ? ActivityRung::Go : ActivityRung::NotYet;
    std::vector<ActivityRung> rungs;
    // Taken is tested before reached. With steps 1, 3 and 7, reached 3 and the first one taken,
    // the states are Done, Ready and below. The costs aren't among the lists counted, since a
    // missing cost means 0 coupons and not a missing row.
    for (std::size_t i = 0; i < rowsOf(activity.packages, steps); ++i)
        rungs.push_back({.prize = std::int32_t(i),
                         .text = textOf(rules.prize, {steps[i]}),
                         .items = activities().GetPackage(activity.packages[i]),
                         .state = mine.timesTaken(i) > 0    ? ActivityRung::Done
                                  : mine.reached < steps[i] ? below
                                                            : ActivityRung::Ready,
                         .coupons = rules.costsCoupons && i < activity.costs.size() ? activity.costs[i] : 0});
    return rungs;
}

std::vector<ActivityRung> exchangesOf(const TActivityCfg& activity, const ActivityRules& rules) {
    const ActivityState& mine = activities().GetState(activity.iID);
    std::vector<ActivityRung> rungs;
    for (std::size_t i = 0; i < rowsOf(activity.packages, activity.costs, activity.limits); ++i) {
        // Here reached is the number of keys the player holds. The limit is tested before the
        // price, so an exchange made 2 times of 2 is Exhausted even if he has keys enough.
        const int times = mine.timesTaken(i), most = activity.limits[i];
        rungs.push_back({.prize = std::int32_t(i),
                         .text = textOf(rules.prize, {times, most}),
                         .items = activities().GetPackage(activity.packages[i]),
                         .state = times >= most                      ? ActivityRung::Exhausted
                                  : mine.reached < activity.costs[i] ? ActivityRung::TooDear
                                                                     : ActivityRung::Ready,
                         .keys = ItemCount{activity.iKeyItemID, activity.costs[i]}});
    }
    return rungs;
}

// Unlike steps and exchanges, a task's prize is its quest ID, not its place in the list.
ActivityRung rungOf(const Murnel::CQuestInfoDetail& task) {
    ActivityRung rung{.prize = task.iQuestID,
                      .state = task.bQuestState == QUEST_REWARD_TAKEN   ? ActivityRung::Done
                               : task.bQuestState == QUEST_REWARD_WAITS ? ActivityRung::Ready
                                                                        : ActivityRung::Go};
    const TQuestCfg& cfg = *TaskModel::GetTaskCfg(task.iQuestID);  // or it would be no task of an activity
    for (const auto& prize : cfg.prizes) rung.items.push_back({prize.item, prize.count});
    const auto conditions = task.list_astCondList();
    // With no condition on either side there is no progress to tell, and the text stays empty.
    // Otherwise only the first one is told, ending in something like "3/10".
    if (cfg.conditions.empty() || conditions.empty()) return rung;
    rung.text = cfg.conditions.front().text + std::to_string(conditions.front().iFinishedNum) + "/" +
                std::to_string(conditions.front().iExpectNum);
    return rung;
}

std::vector<ActivityRung> tasksOf(const TActivityCfg& activity) {
    const auto tasks = activities().GetTasks(activity.iID);
    std::vector<ActivityRung> rungs;
    // The packages set the number of rows, not the tasks. With four packages and two tasks the
    // last two rows are default rungs: prize 0, no items, state Go.
    for (std::size_t i = 0; i < rowsOf(activity.packages); ++i)
        rungs.push_back(i < tasks.size() ? rungOf(tasks[i]) : ActivityRung{});
    return rungs;
}

}  // namespace

std::string activityDates(const TActivityCfg& activity) {
    constexpr std::size_t kDate = 10;
    std::string dates = activity.szStartTime.substr(0, kDate) + "~" + activity.szEndTime.substr(0, kDate);
    // The order matters: "2019-05-01~2019-05-31" first gets its dots, and only then does "~"
    // become the dash. The other way round the dash in the middle would turn into a dot as well.
    std::ranges::replace(dates, '-', '.');
    std::ranges::replace(dates, '~', '-');
    return dates;
}

ActivityLadder ladderOf(int kind) {
    const TActivityCfg& activity = activities().GetActivityCfg(kind);
    ActivityLadder ladder{.time = activityDates(activity), .description = activity.szDesc};
    const ActivityRules& rules = rulesOf(kind);
    if (activity.iIsTask != 0) {
        ladder.rungs = tasksOf(activity);
    } else if (*rules.prize) {
        ladder.rungs = rules.isExchange ? exchangesOf(activity, rules) : stepsOf(activity, rules);
        if (rules.isAlways) ladder.time = textOf("ActivityAccLoginTime", {0});
        if (*rules.reached) {
            ladder.reachedName = textOf(rules.reached);
            ladder.reached = std::to_string(activities().GetState(kind).reached) + textOf(rules.unit);
        }
    }
    // This relies on the order of the enum: whatever stands before Exhausted stays in front. Done,
    // Ready, Exhausted, NotYet becomes Ready, NotYet, Done, Exhausted, as both groups keep their
    // own order.
    std::ranges::stable_partition(
        ladder.rungs, [](const ActivityRung& rung) { return rung.state < ActivityRung::Exhausted; });
    return ladder;
}

}  // namespace game

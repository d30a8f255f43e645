/*
 * Tracks which activities the servers run, how far the player is in each, and whether a red point
 * should call him there. The list of running kinds comes first and sets off a query for each one's
 * progress; answers then fill the states, from which pages and red points are worked out on
 * demand. Kinds made of tasks keep no progress here but pass questions and claims to TaskModel.
 * What differs between the others lies in ActivityRules, so one path serves them all. Notices tell
 * the screens when to look again.
 */
#include "game/models/activities/ActivityModel.h"

#include <algorithm>

#include "engine/assets/Prefs.h"
#include "game/bridge/community/CommunityCommands.h"
#include "game/config/ConfigTable.h"
#include "game/models/TimeModel.h"
#include "game/models/items/ItemModel.h"
#include "game/models/player/PlayerModel.h"
#include "game/models/rewards/PackageRewardCfg.h"
#include "game/models/tasks/TaskModel.h"
#include "game/notices/Activities.h"
#include "game/notices/Tasks.h"
#include "game/shell/screens/AtHome.h"
#include "game/shell/screens/TipsLayer.h"
#include "game/shell/screens/ways/Items.h"
#include "game/text/StringParser.h"

namespace game {
namespace {

using namespace ZIVOActivity;

constexpr std::int32_t kHasEnded = 1012;

// The number must belong to one of the rules, since the result of the search isn't checked. The
// routes see to that: they are made from the same rules.
const ActivityRules& rulesOfAnswer(std::int32_t number) {
    return *std::ranges::find(activityRules(), number,
                              [](const ActivityRules& rules) { return rules.request.answer; });
}

// Kind 2 and player 10001 give "ActFirstPoint_2_10001". The number is written as signed, so one
// above 2'147'483'647 appears negative; changing that would make such players' old keys
// unfindable.
std::string firstLookKey(int kind) {
    return "ActFirstPoint_" + std::to_string(kind) + "_" +
           std::to_string(std::int32_t(PlayerModel::GetInstance().GetMyUin()));
}

}  // namespace

std::span<const ActivityModel::Route> ActivityModel::routes() {
    // Built once and kept, because the span that is returned points into it.
    static const std::vector<Route> kRoutes = [] {
        std::vector<Route> routes{route<SC_TAMBOHALL_ALL_ACTIVITY, &ActivityModel::OnQueryAllActivityInfo>};
        // Rules without an answer number have no message of their own and get no route. The others
        // share one handler, which finds the kind again by that number.
        for (const ActivityRules& rules : activityRules())
            if (rules.request.answer)
                routes.push_back(
                    {rules.request.answer,
                     [](ActivityModel& model, const Answer& answer) { model.OnQueryActivity(answer); },
                     missed<&ActivityModel::OnNoActivity>});
        return routes;
    }();
    return kRoutes;
}

void ActivityModel::Init() {
    NetModel::Init();
    forgetPlayer();
    m_extras.Start();
    // Red points of task activities are worked out from the task list, so a new list may change
    // them without any answer arriving here.
    engine::notices().observe(this, NOTIFY_ON_GET_TASK_LIST,
                              [] { engine::notices().post(NOTIFY_ON_ACTIVITY_RED_POINT_CHANGE); });
}

void ActivityModel::Destroy() {
    NetModel::Destroy();
    m_extras.Stop();
    engine::notices().removeAll(this);
}

// Drops all that belongs to one player. The extras stay, being the same for everybody, and no
// notice is posted.
void ActivityModel::forgetPlayer() {
    m_running.clear();
    m_open.clear();
    m_states.clear();
    m_vipLoginDays = 0;
}

// --- questions and claims

void ActivityModel::QueryAllActivityInfo() {
    request(CS_TAMBOHALL_QUERY_ALL_ACTIVITY);
}

void ActivityModel::QueryActivity(int kind, ActivityCommand command, std::int32_t number) {
    TaskModel& tasks = TaskModel::GetInstance();
    // For a task activity the number is the quest to claim; any other command just fetches the
    // task list.
    if (GetActivityCfg(kind).iIsTask != 0)
        return command == ACTIVITY_CLAIM ? tasks.ReqGetTaskReward(number) : tasks.ReqGetTaskList();
    const ActivityRules& rules = rulesOf(kind);
    // A report is stored before it is sent, so the page and the red point follow at once. This
    // also creates the state if there was none.
    if (command == ACTIVITY_REPORT) m_states[kind].reached = number;
    if (const auto ask = rules.request.ask) ask(command, kind, number);
}

bool ActivityModel::IsClaiming(int kind) const {
    // TaskModel knows only whether some task is being claimed, so one claim makes all task
    // activities answer true.
    if (GetActivityCfg(kind).iIsTask != 0) return TaskModel::GetInstance().IsClaiming();
    const auto isClaiming = rulesOf(kind).request.isClaiming;
    return isClaiming && isClaiming();
}

// --- answers

void ActivityModel::OnQueryAllActivityInfo(const CRspFetchActivityInfo& answer) {
    m_running.clear();
    for (const ActivityInfo& activity : answer.list_astActivityInfo()) m_running.insert(activity.iActivityID);
    // The running kinds are replaced but the open ones only added to: a kind missing from the new
    // list loses its red point, yet stays open until a query is refused or the player is
    // forgotten.
    m_open.insert(m_running.begin(), m_running.end());
    const auto isTask = [this](int kind) { return GetActivityCfg(kind).iIsTask != 0; };
    for (const int kind : m_running)
        if (!isTask(kind) && !rulesOf(kind).isShop) QueryActivity(kind);
    // One task list serves all task activities, so it is asked for once, however many of them run.
    if (std::ranges::any_of(m_running, isTask)) TaskModel::GetInstance().ReqGetTaskList();
    engine::notices().post(NOTIFY_ON_ALL_ACTIVITY);
}

void ActivityModel::OnQueryActivity(const Answer& answer) {
    const ActivityRules& rules = rulesOfAnswer(answer.number);
    const auto told = rules.request.read(answer);
    if (!told) return;
    const int kind = rules.kind;
    // Leaves before the state is stored, so a refusal keeps the progress that was last known.
    if (told->result != 0) return refuse(rules, told->state.command, told->result);
    m_open.insert(kind);
    m_states[kind] = told->state;
    if (told->state.command == ACTIVITY_CLAIM) {
        ItemModel::AskWhatHeHas(rules.request.answer);
        TellOfPrize(kind);
    }
    engine::notices().post(NOTIFY_ON_QUERY_ACTIVITY, kind);
    engine::notices().post(NOTIFY_ON_ACTIVITY_RED_POINT_CHANGE);
}

void ActivityModel::TellOfPrize(int kind) const {
    std::vector<ItemCount> items = GetState(kind).items;
    // What he paid with comes back among the items and would otherwise be shown as received.
    std::erase_if(items, [key = GetActivityCfg(kind).iKeyItemID](const ItemCount& item) {
        return item.id == key;  // that he has paid with
    });
    const bool isPlain = rulesOf(kind).isShop && items.size() < 2;  // he knows what he has bought
    if (isPlain) return TipsLayer::showTips(textOf("exchangeSuccess"));
    if (!items.empty()) openAtHome(ways::ItemsReceived, items);
}

// The prize may be his all the same: the servers know.
void ActivityModel::OnNoActivity(const Unanswered& question) {
    const ActivityRules& rules = rulesOfAnswer(question.number);
    // A lost query is let go without a word; a lost claim matters, because he may have the prize
    // already.
    if (!rules.request.isClaim(question.question)) return;
    ItemModel::GetInstance().TellOfNoAnswer(question);
    // A claim that was never sent has changed nothing, so there is no need to ask again.
    if (question.end != End::NotSent) QueryActivity(rules.kind);
}

void ActivityModel::refuse(const ActivityRules& rules, std::int32_t command, std::int32_t result) {
    const bool isClaim = command == ACTIVITY_CLAIM;
    if (isClaim) {
        ItemModel::AskWhatHeHas(rules.request.answer);
        // An ended activity isn't asked about again: that query would be refused as well, and a
        // refused query closes the activity.
        if (result != kHasEnded) QueryActivity(rules.kind);  // the servers know it otherwise than his page
    } else {
        m_open.erase(rules.kind);
    }
    // The client looks by itself, too: then nobody has wanted to take anything.
    if (isClaim || (result == kHasEnded && !rules.endsQuietly)) tellOutcome(GetResultInfo(result));
    // Posted after the set of open kinds is up to date, so listeners can ask GetActOpenState() at
    // once.
    engine::notices().post(NOTIFY_ON_ACTIVITY_REFUSED, rules.kind);
}

std::string ActivityModel::GetResultInfo(std::int32_t result) {
    constexpr std::int32_t kFirst = 1000, kLast = 1015;
    // 1012 becomes "ActivityGetRewardError12"; 999 and 1016 fall outside and get the general text
    // with the number in it.
    if (result < kFirst || result > kLast) return textOf("can_not_get_reward", {result});
    return textOf("ActivityGetRewardError" + std::to_string(result - kFirst));
}

// --- what there is

const TActivityCfg& ActivityModel::GetActivityCfg(int kind) const {
    // An unknown kind gets an empty row with iID 0, no task group and no prizes, so callers need
    // no check for null.
    static const TActivityCfg kNone;
    const TActivityCfg* activity = configTable<ActivityCfgLoader>().find(kind);
    return activity ? *activity : kNone;
}

// Kinds that the table doesn't know are left out. The pointers lead into the table's rows and are
// good only as long as those are. Equal iOrder keeps the order of the rows.
std::vector<const TActivityCfg*> ActivityModel::GetRunningActivities() const {
    std::vector<const TActivityCfg*> running;
    for (const auto& [kind, activity] : configTable<ActivityCfgLoader>().rows())
        if (m_running.contains(kind)) running.push_back(&activity);
    std::ranges::stable_sort(running, {}, [](const TActivityCfg* activity) { return activity->iOrder; });
    return running;
}

std::vector<ItemCount> ActivityModel::GetPackage(std::int32_t package) const {
    std::vector<ItemCount> items;
    const TPackageRewardCfg* found = configTable<PackageRewardCfgLoader>().find(package);
    if (!found) return items;
    for (const auto& reward : found->rewards) items.push_back({reward.iItemID, reward.iCount});
    // These items are listed without a count, so each stands for one piece.
    for (const std::int32_t item : found->itemIDs) items.push_back({item, 1});
    return items;
}

std::vector<ItemCount> ActivityModel::GetPresent(int kind) const {
    const auto& packages = GetActivityCfg(kind).packages;
    return packages.empty() ? std::vector<ItemCount>() : GetPackage(packages.front());
}

std::vector<std::int32_t> ActivityModel::GetSteps(int kind) const {
    const ActivityRules& rules = rulesOf(kind);
    // Steps fixed in the rules go before the table. In an exchange a step is the price in keys;
    // otherwise it is the progress that the prize takes.
    if (!rules.steps.empty()) return rules.steps;
    const TActivityCfg& activity = GetActivityCfg(kind);
    return rules.isExchange ? activity.costs : activity.limits;
}

// --- how far he is

const ActivityState& ActivityModel::GetState(int kind) const {
    static const ActivityState kUnknown;
    const auto state = m_states.find(kind);
    return state == m_states.end() ? kUnknown : state->second;
}

std::vector<Murnel::CQuestInfoDetail> ActivityModel::GetTasks(int kind) const {
    // The key holds the group above bit 8 and the place in the lowest four bits: 3330 is 13 * 256
    // + 2, the place 2 in group 13. Group 0 means no tasks, and without its check keys below 256
    // would match it.
    constexpr int kPlaceBits = 0xF, kGroupShift = 8;
    const std::int32_t group = GetActivityCfg(kind).iIsTask;
    const auto& quests = TaskModel::GetInstance().GetQuests();
    std::vector<Murnel::CQuestInfoDetail> tasks;
    for (const auto list :
         {quests.list_astDailyList(), quests.list_astWeeklyList(), quests.list_astAchieveList(),
          quests.list_astActivityList(), quests.list_astLinearList()})
        std::ranges::copy_if(list, std::back_inserter(tasks), [group](const Murnel::CQuestInfoDetail& quest) {
            const TQuestCfg* task = TaskModel::GetTaskCfg(quest.iQuestID);
            return group != 0 && task && task->iType == TQuestCfg::kOfActivity &&
                   task->iActivityKey >> kGroupShift == group;
        });
    std::ranges::stable_sort(tasks, {}, [](const Murnel::CQuestInfoDetail& quest) {
        // The row isn't checked here because the filter above has kept only quests that have one.
        return TaskModel::GetTaskCfg(quest.iQuestID)->iActivityKey & kPlaceBits;
    });
    return tasks;
}

// Members are invited no more, and grow for two weeks.
bool ActivityModel::GetActOpenState(int kind) const {
    constexpr int kDaysOfGrowth = 13;
    // 0 days means that he is no member. Day 13 still grows and day 14 doesn't.
    const bool grows = m_vipLoginDays > 0 && m_vipLoginDays <= kDaysOfGrowth;
    if (kind == ACTIVITY_COMMENT || (kind == ACTIVITY_VIP_INVITE && m_vipLoginDays > 0) ||
        (kind == ACTIVITY_VIP_GROW && !grows))
        return false;
    return m_open.contains(kind);
}

void ActivityModel::SetVipLoginDays(int days) {
    m_vipLoginDays = days;
    // The days decide which activities are open, and with that which red points count.
    engine::notices().post(NOTIFY_ON_ACTIVITY_RED_POINT_CHANGE);
}

// --- red points

bool ActivityModel::GetRedPointState(int kind) const {
    // Looks at the running kinds, not the open ones, which may still hold a kind that has ended.
    if (!m_running.contains(kind)) return false;
    const TActivityCfg& activity = GetActivityCfg(kind);
    if (activity.iIsTask != 0)
        return std::ranges::count(GetTasks(kind), QUEST_REWARD_WAITS,
                                  &Murnel::CQuestInfoDetail::bQuestState) > 0;
    const auto state = m_states.find(kind);
    // Without an answer nothing is known, and a reached value of 0 could wrongly meet a step of 0.
    if (state == m_states.end()) return false;

    constexpr std::size_t kExchangesLookedAt = 4;
    const ActivityRules& rules = rulesOf(kind);
    std::vector<std::int32_t> steps = rules.lookedAt.empty() ? GetSteps(kind) : rules.lookedAt;
    // Cut to the shortest of the lists, as limits is indexed by the same number below; it also
    // leaves exchanges after the fourth out.
    if (rules.isExchange) steps.resize(std::min({steps.size(), activity.limits.size(), kExchangesLookedAt}));
    for (std::size_t prize = 0; prize < steps.size(); ++prize) {
        const int times = rules.isExchange ? activity.limits[prize] : 1;
        // With steps 3 and 6, 6 days and the first prize taken, prize 0 fails on its count and
        // prize 1 passes: 6 >= 6 and 0 < 1. An exchange passes while the keys cover its price and
        // its limit isn't used up.
        if (state->second.reached >= steps[prize] && state->second.timesTaken(prize) < times) return true;
    }
    return false;
}

bool ActivityModel::GetFirstRedPointState(int kind) const {
    // Nothing stored means that he hasn't looked yet. It is kept in the preferences, so
    // forgetPlayer() doesn't touch it.
    return engine::Prefs::truth(firstLookKey(kind), true);
}

void ActivityModel::SetFirstRedPointState(int kind, bool isNew) {
    if (GetFirstRedPointState(kind) == isNew) return;  // each answer shows its page again
    engine::Prefs::set(firstLookKey(kind), isNew);
    engine::notices().post(NOTIFY_ON_ACTIVITY_RED_POINT_CHANGE);
}

// The member pointer picks the group of players, so both red points share one test. Shops never
// count here.
bool ActivityModel::IsNewTo(bool ActivityRules::*players) const {
    return std::ranges::any_of(activityRules(), [this, players](const ActivityRules& rules) {
        return rules.*players && !rules.isShop && GetActOpenState(rules.kind) && HasPage(rules) &&
               HasNews(rules.kind);
    });
}

// The servers may run one that the operators' table doesn't know, or knows without its tasks.
bool ActivityModel::HasPage(const ActivityRules& rules) const {
    const TActivityCfg& activity = GetActivityCfg(rules.kind);
    // A missing row comes back with iID 0, so comparing the kind finds it out.
    return activity.iID == rules.kind && (activity.iIsTask != 0 || !rules.isOfTasks);
}

bool ActivityModel::IsNormalActRedPoint() const {
    if (IsNewTo(&ActivityRules::isForAll)) return true;
    // Stays 0 until the servers have told the time.
    const std::int64_t now = TimeModel::GetInstance().GetServerTime();
    return std::ranges::any_of(m_extras.all(), [this, now](const auto& extra) {
        // An extra has no progress, so only the first look counts. Its number is moved by
        // ACTIVITY_EXTRA because the keys are shared with the ordinary kinds.
        return extra.second.isOpen(now) && GetFirstRedPointState(ACTIVITY_EXTRA + extra.first);
    });
}

bool ActivityModel::IsVipActRedPoint() const {
    return IsNewTo(&ActivityRules::isForVip);
}

}  // namespace game

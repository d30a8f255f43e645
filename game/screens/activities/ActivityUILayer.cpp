/*
 * Fills a list of tabs and swaps the pages beside it. When the activities have been told,
 * ShowSection fills the tabs and SelectTab copies one entry into m_current; ReqActivityInfo then
 * shows its page at once or sends a query, whose answer leads to ShowPage. Pages are made when
 * first shown and kept by kind in m_pages, hidden rather than dropped, until a section is filled
 * again. m_tabs and m_activities are parallel: one index serves both.
 */
#include "game/screens/activities/ActivityUILayer.h"

#include <algorithm>

#include "game/device/DeviceUtils.h"
#include "game/log/Log.h"
#include "game/models/LoginModel.h"
#include "game/models/TimeModel.h"
#include "game/models/player/PlayerModel.h"
#include "game/notices/Activities.h"
#include "game/notices/Network.h"
#include "game/notices/Tasks.h"
#include "game/screens/activities/ActivityPage.h"
#include "game/screens/common/VipLevelNode.h"
#include "game/shell/screens/LoadingLayer.h"
#include "game/shell/screens/TipsLayer.h"
#include "game/shell/screens/ways/Items.h"
#include "game/shell/screens/ways/Vip.h"
#include "game/shell/widgets/Grid.h"
#include "game/text/StringParser.h"

namespace game {
namespace {

ActivityModel& activities() {
    return ActivityModel::GetInstance();
}

bool isNoticeUpToDate() {
    const LoginNotice& notice = LoginModel::GetInstance().GetNotice();
    // Both ends count: a notice from 100 to 200 is up to date at 100 and at 200, but not at 201.
    const auto now = std::int64_t(Utils::GetCurrentTime());
    return notice.start <= now && now <= notice.end;
}

std::vector<ActivityTab::Activity> standingNotices() {
    std::vector<ActivityTab::Activity> notices;
    for (const auto& [kind, name] : {std::pair{NOTICE_NO_GAMBLING, "禁止赌博提示"},
                                     {NOTICE_HEALTHY_PLAY, "健康游戏系统公告"},
                                     {NOTICE_PENALTIES, "违规处罚公告"},
                                     {NOTICE_NO_RESELLERS, "禁止第三方代充"},
                                     {NOTICE_PAYMENT_LIMITS, "充值上限公告"}})
        notices.push_back({.kind = kind, .name = name, .page = findNoticePage(kind)});
    return notices;
}

}  // namespace

// Only remembers which centre and which tab were asked for; the tabs wait for
// NOTIFY_ON_QUERY_ALL_ACTIVITY. A reconnect goes straight to ReqActivityInfo, so the current tab
// asks again while the list of tabs stays as it is.
ActivityUILayer::ActivityUILayer(ActivityCentre centre)
    : UIBaseLayer({.type = UI_TYPE_ACTIVITY, .popUp = true},
                  {.layout = "UI/ActivityUI/ActivityUILayer.csb",
                   .widgets = {{"PanelTabs", &m_sections},
                               {"ActListView", &m_list},
                               {"ActPanel", &m_panel},
                               {"BtnVipDesc", opens(ways::VipLevels)},
                               {"Btn_close", &ActivityUILayer::OnBtnCloseClick}},
                   .notices = {{NOTIFY_ON_QUERY_ALL_ACTIVITY, &ActivityUILayer::OnQueryAllActivity},
                               {NOTIFY_ON_QUERY_ACTIVITY, &ActivityUILayer::OnAnswer},
                               {NOTIFY_ON_ACTIVITY_REFUSED, &ActivityUILayer::OnRefused},
                               {NOTIFY_ON_GET_TASK_LIST, &ActivityUILayer::OnGetTaskList},
                               {NOTIFY_ONRECONNECTINCHOOSEPLAYSCENE, &ActivityUILayer::ReqActivityInfo},
                               {NOTIFY_ON_ACTIVITY_RED_POINT_CHANGE, &ActivityUILayer::OnRedPointChange}}}),
      m_which(centre.which),
      m_wanted(centre.tab) {}

void ActivityUILayer::Start() {
    const bool isVip = m_which == Activities::Vip;
    engine::show(FindChildNode("PanelTabs"), !isVip);
    engine::show(FindChildNode("PanelVip"), isVip);
    if (isVip)
        VipLevelNode::create(FindChildNode("ImageVip"), {}, PlayerModel::GetInstance().GetMyUin(), true);
}

void ActivityUILayer::OnDestroy() {
    // He may leave while a query is still unanswered, with the loading layer up.
    LoadingLayer::HideLoadingLayer();
}

bool ActivityUILayer::OnKeyReleased(int) {
    Hide();
    return true;
}

// --- tabs

void ActivityUILayer::OnQueryAllActivity() {
    note("ActivityUILayer::NotifyOnQueryAllActivity commonNum=" +
         std::to_string(activities().GetRunningActivities().size()) +
         " , extraNum=" + std::to_string(activities().GetExtras().all().size()));
    // Only the common centre falls back to the notices when it has nothing to list. The VIP centre
    // stays with its empty section and shows "Nothing".
    const bool readsNotices = m_which == Activities::All && GetActivities().empty();
    m_sections.updateBox(Running, !readsNotices);
    m_sections.updateBox(Notices, readsNotices);
    ShowSection(readsNotices ? Notices : Running);
}

void ActivityUILayer::ShowSection(int section) {
    // This comes first because it also resets m_current. If the new list turns out empty, no page
    // is left there and ReqActivityInfo does nothing, even after a reconnect.
    ForgetPages();
    m_activities = section == Running ? GetActivities() : standingNotices();
    EnsureGridCount(m_list, m_tabs, int(m_activities.size()));
    // Each handler keeps an index, not a kind, so it holds only for the m_activities of this
    // filling. Whoever changes that list must set the tabs again.
    for (std::size_t i = 0; i < m_tabs.size(); ++i)
        m_tabs[i]->SetData(m_activities[i], [this, i] { SelectTab(i); });
    engine::show(FindChildNode("Nothing"), m_activities.empty());
    if (m_activities.empty()) return;
    const auto wanted = std::ranges::find(m_activities, m_wanted, &ActivityTab::Activity::kind);
    const auto first = wanted == m_activities.end() ? 0 : std::size_t(wanted - m_activities.begin());
    // The wish is spent once its tab is found. Until then it stays, so a later filling can still
    // lead there; meanwhile the first tab is chosen.
    if (wanted != m_activities.end()) m_wanted = 0;
    // The last tab stands for 100 percent: the third of five gives 100 * 2 / 4 = 50. The max keeps
    // a single tab from dividing by zero.
    m_list->jumpToPercent(100 * float(first) / float(std::max<std::size_t>(m_activities.size() - 1, 1)));
    SelectTab(first);
}

// Only those whose page has a tab.
std::vector<ActivityTab::Activity> ActivityUILayer::GetActivities() const {
    std::vector<ActivityTab::Activity> listed;
    // The configured activities come first, in the model's order, and the extras follow. An
    // extra's kind is ACTIVITY_EXTRA plus its number, which is also how its page is found.
    for (const TActivityCfg* activity : activities().GetRunningActivities()) {
        const ActivityPageKind* page = findActivityPage(activity->iID);
        if (page && page->hasTab && IsListed(activity->iID))
            listed.push_back({activity->iID, activity->szName, activity->iTagType, page});
    }
    if (m_which == Activities::Vip) return listed;
    const std::int64_t now = TimeModel::GetInstance().GetServerTime();
    for (const auto& [number, extra] : activities().GetExtras().all()) {
        const int kind = ACTIVITY_EXTRA + number;
        if (extra.isOpen(now))
            listed.push_back({.kind = kind, .name = extra.tabName, .page = findActivityPage(kind)});
    }
    return listed;
}

bool ActivityUILayer::IsListed(int kind) const {
    // The centre's own rule, the open state and, for ACTIVITY_NOTICE alone, the dates of the login
    // notice must all agree.
    const ActivityRules& rules = rulesOf(kind);
    return (m_which == Activities::Vip ? rules.isForVip : rules.isForAll) &&
           activities().GetActOpenState(kind) && (kind != ACTIVITY_NOTICE || isNoticeUpToDate());
}

void ActivityUILayer::SelectTab(std::size_t index) {
    // The index must be within m_activities; ShowSection returns before this call when there are
    // none.
    for (std::size_t i = 0; i < m_tabs.size(); ++i) m_tabs[i]->Select(i == index);
    m_current = m_activities[index];
    ReqActivityInfo();
}

void ActivityUILayer::OnRedPointChange() {
    for (const auto& tab : m_tabs) tab->ShowRedPoint();
}

// --- pages

void ActivityUILayer::ReqActivityInfo() {
    if (!m_current.page) return;  // nothing runs
    HidePages();
    // A page that needn't wait is shown without a query. For the others ShowPage comes later, from
    // OnAnswer or OnGetTaskList.
    if (!m_current.page->waits) return ShowPage();
    // The loading layer is needed only when there is no earlier page to look at. The query goes
    // out in both cases, so that an old page is brought up to date by the answer.
    const auto seen = m_pages.find(m_current.kind);
    if (seen != m_pages.end())
        seen->second->setVisible(true);
    else
        LoadingLayer::ShowLoadingLayer(5, {80, 0});
    activities().QueryActivity(m_current.kind);
}

void ActivityUILayer::ShowPage() {
    HidePages();
    activities().SetFirstRedPointState(m_current.kind, false);
    // For a new kind this makes an empty entry, and the reference points into the map. If the page
    // can't be made or shown, the entry has to go, because HidePages and ForgetPages call every
    // page without a check. After the erase the reference is dead, hence the return.
    engine::Own<Screen>& page = m_pages[m_current.kind];
    if (!page) {
        page = m_current.page->create(m_current.kind);
        if (!page || !page->ShowIn(m_panel)) m_pages.erase(m_current.kind);
        return;
    }
    page->setVisible(true);
    // Reached only by pages that were made before: their contents are renewed from the model. A
    // page of another type is merely made visible again.
    if (auto* changing = dynamic_cast<ActivityPage*>(page.get())) changing->InitView();
}

void ActivityUILayer::HidePages() {
    LoadingLayer::HideLoadingLayer();
    for (const auto& [kind, page] : m_pages) page->setVisible(false);
}

void ActivityUILayer::ForgetPages() {
    HidePages();
    // The map is emptied before the first Hide, so nothing that Hide sets off can find these pages
    // in m_pages or disturb the loop. The old map lives until the loop ends.
    for (const auto& [kind, page] : std::exchange(m_pages, {})) page->Hide();
    m_current = {};
}

// --- what the servers answer

void ActivityUILayer::OnAnswer(int kind) {
    // An answer for a tab he has left is dropped; selecting that tab again sends a new query.
    if (kind == m_current.kind) ShowPage();
}

// What was shown before stays.
void ActivityUILayer::OnRefused(int kind) {
    if (kind != m_current.kind) return;
    LoadingLayer::HideLoadingLayer();
    // Without an earlier page the panel would stay empty, so a tip tells him instead.
    if (!m_pages.contains(kind)) TipsLayer::showTips(textOf("ActivityUnseen"));
}

void ActivityUILayer::OnGetTaskList() {
    // The task list names no activity, so the config of the current one decides whether its page
    // depends on tasks.
    if (activities().GetActivityCfg(m_current.kind).iIsTask != 0) ShowPage();
}

}  // namespace game

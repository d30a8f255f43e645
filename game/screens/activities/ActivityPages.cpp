/*
 * Finds for a kind the entry that says how its page is created, whether it waits for the player's
 * state and whether it has a tab. Activities are looked for in three steps: extras, then whatever
 * has tasks or a prize text, then the table of single pages. Notices have a table of their own.
 * The entries are constants that last as long as the program, so callers may keep the pointers.
 */
#include "game/screens/activities/ActivityPages.h"

#include <algorithm>

#include "game/screens/activities/ActivityCommentLayer.h"
#include "game/screens/activities/ActivityExtraUI.h"
#include "game/screens/activities/ActivityFirstChargeLayer.h"
#include "game/screens/activities/ActivityListLayer.h"
#include "game/screens/activities/ActivityMonthCardLayer.h"
#include "game/screens/activities/ActivityNoticeLayer.h"
#include "game/screens/activities/ActivitySpecLoginLayer.h"
#include "game/screens/notices/NoticeLayer.h"
#include "game/screens/vip/ActivityVipPages.h"
#include "game/shell/screens/ways/Activities.h"
#include "game/shell/screens/ways/Settings.h"

namespace game {
namespace {

constexpr bool kWaits = true;

// Decided when compiled: a page that can be made from an int, such as ActivityListLayer, is given
// the kind, and one like ActivityNoticeLayer is made without it. Both then fit the one function
// type of ActivityPageKind::create.
template <class Page>
engine::Own<Screen> page(int kind) {
    if constexpr (std::is_constructible_v<Page, int>)
        return createScreen<Page>(kind);
    else
        return createScreen<Page>();
}

// The plain ActivityPage will do, since only a layout is shown. The int is unused and there for
// the function type.
engine::Own<Screen> downloadHall(int) {
    return createScreen<ActivityPage>(UI_TYPE_ACTIVITY_DOWNLOAD_HALL_REWARD,
                                      Plan{.layout = "UI/ActivityUI/ActivityDownloadHallReward.csb"});
}

engine::Own<Screen> realName(int) {
    return createScreen<ActivityPage>(UI_TYPE_ACTIVITY_REAL_NAME,
                                      Plan{.layout = "UI/ActivityUI/ActivityRealNameLayer.csb",
                                           .widgets = {{"BtnGet", opens(ways::RealName)}}});
}

engine::Own<Screen> mobileLogin(int) {
    return createScreen<ActivityPage>(
        UI_TYPE_ACTIVITY_MOBILE_LOGIN_REWARD,
        Plan{.layout = "UI/ActivityUI/ActivityMobileLoginReward.csb",
             .widgets = {{"Button_1", [] { UIManager::GetInstance().Close(UI_TYPE_ACTIVITY); }}}});
}

// The items of all packages go into one list in the order of the packages; the same item in two
// packages is listed twice.
engine::Own<Screen> vipGrow(int kind) {
    const ActivityModel& activities = ActivityModel::GetInstance();
    std::vector<ItemCount> gifts;
    for (const std::int32_t package : activities.GetActivityCfg(kind).packages)
        std::ranges::copy(activities.GetPackage(package), std::back_inserter(gifts));
    return createScreen<ActivityVipGrowLayer>(gifts);
}

// A notice is drawn from its corner.
template <NoticeLayer::Page which>
engine::Own<Screen> notice(int) {
    const auto page = createScreen<NoticeLayer>(which);
    const engine::Size size = page ? page->getContentSize() : engine::Size{};
    // Half its size to the left and down brings its middle to the panel's: 600 by 400 goes to
    // -300, -200. If no page was created, null is handed on.
    if (page) page->setPosition({-size.width / 2, -size.height / 2});
    return page;
}

// A kind with tasks or a prize text never gets as far as this table. Entries with hasTab false are
// still found; it is for the caller to heed the flag.
constexpr ActivityPageKind kActivities[] = {
    {ACTIVITY_SPEC_LOGIN, page<ActivitySpecLoginLayer>, kWaits},
    {ACTIVITY_NO_GAMBLING, notice<NoticeLayer::NoGambling>},
    {ACTIVITY_VIP_INVITE, page<ActivityVipInviteLayer>},
    {ACTIVITY_VIP_GROW, vipGrow},
    {ACTIVITY_NOTICE, page<ActivityNoticeLayer>},
    {ACTIVITY_DOWNLOAD_HALL_REWARD, downloadHall},
    {ACTIVITY_MONTH_CARD, page<ActivityMonthCardLayer>},
    {.kind = ACTIVITY_FIRST_CHARGE, .create = page<ActivityFirstChargeLayer>, .hasTab = false},
    {.kind = ACTIVITY_REAL_NAME, .create = realName, .hasTab = false},
    {.kind = ACTIVITY_COMMENT, .create = page<ActivityCommentLayer>, .waits = true, .hasTab = false},
    {.kind = ACTIVITY_MOBILE_LOGIN_REWARD, .create = mobileLogin, .hasTab = false},
};
// These two entries serve many kinds, so their own kind is 0 and is never compared. The caller has
// to pass the real kind to create, not the one in the entry.
constexpr ActivityPageKind kPrizes{0, page<ActivityListLayer>, kWaits};
constexpr ActivityPageKind kExtra{0, page<ActivityExtraUI>};

constexpr ActivityPageKind kNotices[] = {
    {NOTICE_NO_GAMBLING, notice<NoticeLayer::NoGambling>},
    {NOTICE_HEALTHY_PLAY, notice<NoticeLayer::HealthyPlay>},
    {NOTICE_PENALTIES, notice<NoticeLayer::Penalties>},
    {NOTICE_NO_RESELLERS, notice<NoticeLayer::NoResellers>},
    {NOTICE_PAYMENT_LIMITS, notice<NoticeLayer::PaymentLimits>},
};

// The pointer leads into the table itself, so the span must be over something that outlives the
// call, as both tables do.
const ActivityPageKind* find(std::span<const ActivityPageKind> pages, int kind) {
    const auto found = std::ranges::find(pages, kind, &ActivityPageKind::kind);
    return found == pages.end() ? nullptr : &*found;
}

}  // namespace

const ActivityPageKind* findActivityPage(int kind) {
    // Extras are told by their number alone, before any configuration is asked for. Notice kinds
    // are numbered in the same range, so they have to go to findNoticePage.
    if (kind > ACTIVITY_EXTRA) return &kExtra;
    // An empty prize text counts as none. ladderOf makes the same two tests, so each kind sent to
    // the list page has a builder for its rows.
    if (ActivityModel::GetInstance().GetActivityCfg(kind).iIsTask != 0 || *rulesOf(kind).prize)
        return &kPrizes;
    return find(kActivities, kind);
}

const ActivityPageKind* findNoticePage(int kind) {
    return find(kNotices, kind);
}

}  // namespace game

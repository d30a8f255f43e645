/*
 * Builds the table of the activity centre's pictures, in which each row pairs a name with a
 * function that brings the screen into the wanted state. Many rows just open the centre and tap a
 * tab. Others then hand the model a made-up answer, as though a server had sent it, or put a page
 * without a tab straight into the panel. Both of these act 1.6 seconds late, so their rows carry
 * kAnswered with its longer 2.2.
 */
#include "engine/loop/Ticker.h"
#include "engine/scene/Stage.h"
#include "engine/ui/ListView.h"
#include "game/models/activities/ActivityModel.h"
#include "game/notices/Activities.h"
#include "game/screens/activities/ActivityPages.h"
#include "game/screens/activities/FragmentHomeUILayer.h"
#include "game/shell/screens/LoadingLayer.h"
#include "game/shell/screens/Pictures.h"
#include "game/shell/screens/ways/Activities.h"

namespace game {
namespace {

// The notice goes out once the screen is open, and tapTab looks for the tabs straight afterwards.
void openCentre(Activities which) {
    openScreen(ways::Activity, which);
    engine::notices().post(NOTIFY_ON_QUERY_ALL_ACTIVITY);
}
void tapTab(int kind) {
    LoadingLayer::HideLoadingLayer();  // or it keeps the finger from the tabs, until the first page has come
    const std::string tab = "Act_" + std::to_string(kind);
    auto* list = engine::stage().scene()->find<engine::ListView>("ActListView");
    // Scrolls the tab into reach before the tap: index 3 of 10 tabs gives 100 * 3 / 9, about 33
    // percent. With a single tab the divisor is held at 1 instead of 0.
    list->jumpToPercent(100 * float(list->indexOf(list->find(tab))) / float(std::max(list->count() - 1, 1)));
    tap(tab);
}

auto page(int kind) {
    return [kind] {
        openCentre(kind == ACTIVITY_VIP_LEVEL ? Activities::Vip : Activities::All);
        tapTab(kind);
    };
}
// These tabs are reached through the switch on the right, so it is tapped before the tab is looked
// for.
auto notice(NoticeKind kind) {
    return [kind] {
        openCentre(Activities::All);
        LoadingLayer::HideLoadingLayer();
        tap("ImageSelectRight");
        tapTab(kind);
    };
}

// By then the servers have answered what the screens asked for.
void afterAnswers(std::function<void()> what) {
    engine::ticker().once(&ActivityModel::GetInstance(), "pictures", 1.6f, [what](float) { what(); });
}

// The page with another answer than the servers give now.
template <class Record>
auto page(int kind, TamboHallCallbackID<Record> id, std::type_identity_t<Record> answer,
          std::vector<std::uint8_t> taken) {
    return [=] {
        // The overload with one argument returns a function; the second pair of parentheses runs
        // it.
        page(kind)();
        Record told = answer;
        // Chosen at compile time: a record that has szExchangeTimes gets the bytes there, another
        // one in szGetPrizeFlag.
        if constexpr (requires { told.szExchangeTimes; })
            told.set_szExchangeTimes(taken);
        else
            told.set_szGetPrizeFlag(taken);
        afterAnswers([=]() mutable { ActivityModel::GetInstance().OnCommandDataRecv({id, told}); });
    };
}

// No tab leads there, so the first page makes room for it.
auto withoutTab(int kind, std::function<void()> before = {}) {
    // `before` runs ahead of create, so the page is built when the model already holds the changed
    // state. The pages that are there are hidden, not removed.
    return [=] {
        openCentre(Activities::All);
        afterAnswers([=] {
            if (before) before();
            engine::Node* panel = engine::stage().scene()->find("ActPanel");
            for (const auto& page : panel->children()) page->setVisible(false);
            findActivityPage(kind)->create(kind)->ShowIn(panel);
        });
    };
}
auto comment(ZIVOActivity::CRspClientDrivenRewardActivity answer) {
    return withoutTab(ACTIVITY_COMMENT, [answer]() mutable {
        ActivityModel::GetInstance().OnCommandDataRecv({SC_TAMBOHALL_COMMENT_ACTIVITY, answer});
    });
}
// The same button leads from one state to the next, so 0, 1 and 2 presses give the three pictures.
auto fragments(int presses) {
    return [presses] {
        openScreen<FragmentHomeUILayer>();
        for (int i = 0; i < presses; ++i) tap("btn_close");
    };
}

constexpr Pictures::Manner kAnswered{.after = 2.2f};

// In "days, two taken" the player has 7 login days and the marks {1, 1, 0}: two prizes are taken,
// the third is not.
const Pictures kActivities = {
    "activities",
    {
        {"feast", page(ACTIVITY_SPEC_LOGIN)},
        {"days", page(ACTIVITY_ACC_LOGIN)},
        {"days, two taken",
         page(ACTIVITY_ACC_LOGIN, SC_TAMBOHALL_ACC_LOGIN_ACTIVITY, {.nAccLoginDays = 7}, {1, 1, 0}),
         kAnswered},
        {"money", page(ACTIVITY_CHARGE)},
        {"money, one taken",
         page(ACTIVITY_CHARGE, SC_TAMBOHALL_CHARGE_ACTIVITY, {.iTotalPay = 36}, {1, 0, 0}), kAnswered},
        {"money in time", page(ACTIVITY_LIMIT_TOTAL_CHARGE)},
        {"exchange without keys", page(ACTIVITY_KEY_EXCHANGE)},
        {"exchange",
         page(ACTIVITY_KEY_EXCHANGE, SC_TAMBOHALL_KEY_EXCHANGE_ACTIVITY, {.iKeyCount = 4}, {3, 5, 0, 0, 0}),
         kAnswered},
        {"tasks", page(ACTIVITY_TASK)},
        {"feast's tasks", page(ACTIVITY_FESTIVAL_TASKS)},
        {"month card", page(ACTIVITY_MONTH_CARD)},
        {"operators' notice", page(ACTIVITY_NOTICE)},
        {"hall", page(ACTIVITY_DOWNLOAD_HALL_REWARD)},
        {"comment", comment({}), kAnswered},
        {"comment, written", comment({.iClientValue1 = 1}), kAnswered},
        {"comment, taken", comment({.nFlag = 1, .iClientValue1 = 1}), kAnswered},
        {"first charge", withoutTab(ACTIVITY_FIRST_CHARGE), kAnswered},
        {"real name", withoutTab(ACTIVITY_REAL_NAME), kAnswered},
        {"phone", withoutTab(ACTIVITY_MOBILE_LOGIN_REWARD), kAnswered},
        {"fragments", fragments(0)},
        {"fragments, merged", fragments(1)},
        {"fragments, feast", fragments(2)},
        {"extra", page(ACTIVITY_EXTRA + 1)},
        {"standing notices", notice(NOTICE_HEALTHY_PLAY)},
        {"vip", page(ACTIVITY_VIP_LEVEL)},
        {"vip, one taken", page(ACTIVITY_VIP_LEVEL, SC_TAMBOHALL_VIP_LEVEL_ACTIVITY, {.nMaxVipLvl = 7}, {1}),
         kAnswered},
    },
};

}  // namespace
}  // namespace game

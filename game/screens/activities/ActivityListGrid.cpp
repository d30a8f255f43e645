/*
 * Draws one rung of a ladder and acts on its buttons. SetData keeps the kind and the rung, shows
 * or hides every part that depends on them, and lets ShowItems lay out the cells. Since it may be
 * called again with another rung, each part is set both ways. The later calls, EnableGet on a
 * notice and the two button handlers, work from what SetData stored.
 */
#include "game/screens/activities/ActivityListGrid.h"

#include <algorithm>

#include "engine/ui/Ui.h"
#include "game/models/activities/ActivityModel.h"
#include "game/notices/Questions.h"
#include "game/shell/screens/UIManager.h"
#include "game/shell/screens/ways/Activities.h"
#include "game/shell/screens/ways/Store.h"
#include "game/shell/widgets/Grid.h"

namespace game {
namespace {

using engine::show;

constexpr float kFirst = 60, kStep = 98, kEqualSign = 30, kHeight = 62, kScale = 0.84f;

}  // namespace

ActivityListGrid::ActivityListGrid() {
    build(*this,
          {.layout = "UI/ActivityUI/ActivityItem.csb",
           .widgets = {{"BtnAvaliable", &ActivityListGrid::OnBtnGet}, {"BtnGo", &ActivityListGrid::OnBtnGo}},
           .notices = {{NOTIFY_ON_QUESTION, &ActivityListGrid::EnableGet}}});
}

void ActivityListGrid::SetData(int kind, const ActivityRung& rung) {
    m_kind = kind;
    m_rung = rung;
    const bool isExchange = rung.keys.has_value();
    const bool isFeast = kind == ACTIVITY_FESTIVAL_TASKS;
    show(find("ImageBG"), !isFeast);
    show(find("ImageBG2"), isFeast);
    engine::setText(find("TextDesc"), rung.text);
    show(find("TextEqual"), isExchange);
    show(find("PanelCost"), rung.coupons > 0);
    engine::setText(find("PanelCost/TextNum"), std::to_string(rung.coupons));

    show(find("TextNotAvaliable"), rung.state == ActivityRung::NotYet);
    show(find("BtnGo"), rung.state == ActivityRung::Go);
    show(find("ImageDone"), rung.state == ActivityRung::Done);
    // An exchange shows its button in every state, and EnableGet greys it when it is TooDear or
    // Exhausted. Other prizes show it only when Ready.
    show(find("BtnAvaliable"), rung.state == ActivityRung::Ready || isExchange);
    EnableGet();
    engine::setText(find("BtnAvaliable"), isExchange ? "兑换" : "领取");
    ShowItems();
}

// Before an exchange stands what it takes.
void ActivityListGrid::ShowItems() {
    const std::size_t before = m_rung.keys ? 1 : 0;
    EnsureGridCount(this, m_cells, int(before + m_rung.items.size()));
    for (std::size_t i = 0; i < m_cells.size(); ++i) {
        // The first cell stands at 60. Without keys the next are at 158 and 256; with keys the
        // equal sign pushes them to 188 and 286.
        const float gap = i > 0 && before > 0 ? kEqualSign : 0;
        m_cells[i]->setScale(kScale);
        m_cells[i]->setPosition({kFirst + kStep * float(i) + gap, kHeight});
        // In an exchange cell 0 holds the keys, so cell 1 shows items[0].
        m_cells[i]->SetData(viewOf(i < before ? *m_rung.keys : m_rung.items[i - before]));
    }
    if (m_rung.keys)
        m_cells.front()->SetItemCostState(ActivityModel::GetInstance().GetState(m_kind).reached,
                                          m_rung.keys->count);
}

// Whether a claim is under way can change while the rung stays the same, so the notice calls this
// without a new SetData.
void ActivityListGrid::EnableGet() {
    engine::setEnabled(find("BtnAvaliable"), m_rung.state == ActivityRung::Ready &&
                                                 !ActivityModel::GetInstance().IsClaiming(m_kind));
}

// There may be other tasks by now.
void ActivityListGrid::OnBtnGet() {
    // The ladder is built anew and must still hold the stored prize number. For a task that is its
    // quest ID, so a task that has been replaced is no longer claimed.
    const auto rungs = ladderOf(m_kind).rungs;
    if (std::ranges::count(rungs, m_rung.prize, &ActivityRung::prize) == 0) return;
    ActivityModel::GetInstance().QueryActivity(m_kind, ACTIVITY_CLAIM, m_rung.prize);
}

void ActivityListGrid::OnBtnGo() {
    UIManager::GetInstance().Close(UI_TYPE_ACTIVITY);
    if (rulesOf(m_kind).isForMoney) openScreen(ways::Recharge, RECHARGE_TAB_DIAMOND);
}

}  // namespace game

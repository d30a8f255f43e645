/*
 * Shows the saved and the recent replays and deletes those that are ticked. The model holds the
 * truth: when its lists change, InitView fills the rows anew from it. SetEditMode does more than
 * its name says, for it also decides which list is visible and which buttons fit; so a change of
 * tab and InitView end in it too. From there a tick in a row comes back as a notice, and
 * OnItemCheckChange shows the delete button.
 */
#include "game/screens/replays/ReviewGameUILayer.h"

#include <algorithm>

#include "engine/ui/Ui.h"
#include "game/notices/Replays.h"
#include "game/shell/screens/TipsLayer.h"
#include "game/shell/screens/ways/AroundGame.h"
#include "game/shell/widgets/Grid.h"
#include "game/text/StringParser.h"

namespace game {

using engine::show;

ReviewGameUILayer::ReviewGameUILayer()
    : UIBaseLayer({.type = UI_TYPE_REVIEW_GAME, .popUp = true, .replace = true},
                  {.layout = "UI/ReviewGameUI/Layer.csb",
                   .widgets = {{"Node_Tabs", &m_tabs},
                               {"ListView_mysave", &m_lists[REVIEW_FILE_SAVED].view},
                               {"ListView_recent", &m_lists[REVIEW_FILE_RECENT].view},
                               {"TextNone", &m_txtNone},
                               {"Button_edit", &m_btnEdit, [this] { SetEditMode(true); }},
                               {"Button_cancel", &m_btnCancel, [this] { SetEditMode(false); }},
                               {"Button_del", &m_btnDel, &ReviewGameUILayer::OnBtnDelClick},
                               {"Button_close", &ReviewGameUILayer::OnBtnCloseClick}},
                   .notices = {{NOTIFY_ON_REVIEW_CHANGED, &ReviewGameUILayer::InitView},
                               {NOTIFY_ON_CHECK_CHANGE, &ReviewGameUILayer::OnItemCheckChange}}}) {}

void ReviewGameUILayer::Start() {
    m_tabs.finishAddBox();
    InitView();
}

void ReviewGameUILayer::InitView() {
    for (const auto type : {REVIEW_FILE_SAVED, REVIEW_FILE_RECENT}) {
        List& list = m_lists[type];
        const auto& records = ReviewDataModel::GetInstance().GetRecords(type);
        // Makes the number of rows match the records. The loop below indexes by it, and
        // SetEditMode takes a list without rows for an empty one.
        EnsureGridCount(list.view, list.rows, int(records.size()));
        for (std::size_t i = 0; i < records.size(); ++i) list.rows[i]->SetData(type, records[i]);
        list.view->jumpToTop();
    }
    SetEditMode(false);
}

eReviewFileType ReviewGameUILayer::shownList() const {
    return m_tabs.currentChecked() == 1 ? REVIEW_FILE_RECENT : REVIEW_FILE_SAVED;
}

void ReviewGameUILayer::SetEditMode(bool on) {
    for (const auto type : {REVIEW_FILE_SAVED, REVIEW_FILE_RECENT}) {
        show(m_lists[type].view, type == shownList());
        for (const auto& row : m_lists[type].rows) row->SetEditMode(on);
    }
    const bool isEmpty = m_lists[shownList()].rows.empty();
    show(m_txtNone, isEmpty);
    show(m_btnEdit, !on && !isEmpty);
    show(m_btnCancel, on);
    // Hidden even in edit mode, since the rows have just lost their ticks; OnItemCheckChange
    // brings it back with the first one.
    show(m_btnDel, false);
}

void ReviewGameUILayer::OnItemCheckChange() {
    show(m_btnDel,
         std::ranges::any_of(m_lists[shownList()].rows, [](const auto& row) { return row->GetSelected(); }));
}

void ReviewGameUILayer::OnBtnDelClick() {
    std::vector<std::string> names;
    // Names are copied out before the deletion, because a change of the lists leads to InitView,
    // which gives the rows other records.
    for (const auto& row : m_lists[shownList()].rows)
        if (row->GetSelected()) names.push_back(row->name());
    const bool areGone = ReviewDataModel::GetInstance().DeleteGames(shownList(), names);
    TipsLayer::showTips(textOf(areGone ? "deleteSuccess" : "deleteFailed"));
}

}  // namespace game

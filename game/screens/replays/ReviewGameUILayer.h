// The player's replays in two lists: those that he has saved, and his recent games.
#pragma once

#include "engine/ui/ListView.h"
#include "game/screens/replays/ReviewGameListViewGrid.h"
#include "game/shell/screens/UIBaseLayer.h"
#include "game/shell/widgets/CheckBoxGroup.h"

namespace game {

class ReviewGameUILayer : public UIBaseLayer {
public:
    ReviewGameUILayer();

private:
    struct List {
        engine::ListView* view = nullptr;
        std::vector<engine::Own<ReviewGameListViewGrid>> rows{};
    };

    void Start() override;
    void InitView();  // as the lists are now
    void SetEditMode(bool on);
    eReviewFileType shownList() const;
    void OnItemCheckChange();
    void OnBtnDelClick();

    km::TabCheckBoxGroup m_tabs{[this](int) { SetEditMode(false); }};
    std::array<List, 2> m_lists{};  // by eReviewFileType
    engine::Node *m_btnEdit = nullptr, *m_btnCancel = nullptr, *m_btnDel = nullptr, *m_txtNone = nullptr;
};

}  // namespace game

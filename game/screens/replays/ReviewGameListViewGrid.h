// A row of the list of replays: how the game ended, where it was played, and by whom. From here it is seen again, and a
// recent one is saved; while the list is edited, it can be ticked.
#pragma once

#include "engine/ui/Panel.h"
#include "game/models/replays/ReviewDataModel.h"

namespace game {

class ReviewGameListViewGrid : public engine::Panel {
public:
    ReviewGameListViewGrid();

    void SetData(eReviewFileType list, const ReviewFileSummaryRecord& record);
    void SetEditMode(bool on);  // nothing is ticked yet
    bool GetSelected() const;
    std::string name() const { return m_record.name(); }

private:
    void ShowHeads();
    void OnBtnSaveClick();
    void OnBtnPlayClick();

    eReviewFileType m_list = REVIEW_FILE_RECENT;
    ReviewFileSummaryRecord m_record;
    engine::Node *m_imgResult = nullptr, *m_txtTitle = nullptr, *m_txtTime = nullptr;
    engine::Node *m_btnSave = nullptr, *m_btnPlay = nullptr, *m_checkEdit = nullptr;
};

}  // namespace game

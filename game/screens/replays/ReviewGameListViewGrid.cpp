/*
 * Fills one row of the replay list and carries out its buttons. SetData may be called again on the
 * same row: it takes a copy of the record, redraws the widgets and leaves edit mode. The record's
 * name is the key with which the row asks the model to save or load its game. Ticking the box just
 * posts a notice, and whoever shows the rows reads GetSelected from them.
 */
#include "game/screens/replays/ReviewGameListViewGrid.h"

#include "engine/ui/Ui.h"
#include "game/notices/Replays.h"
#include "game/screens/replays/ReviewBoardUILayer.h"
#include "game/shell/screens/TipsLayer.h"
#include "game/shell/widgets/Head.h"
#include "game/shell/widgets/Plan.h"
#include "game/text/StringParser.h"

namespace game {
namespace {

using engine::show;

const char* pictureOf(std::int32_t result) {
    constexpr std::int32_t kDrawn = 0, kWon = 1;
    // Results other than 0 and 1 count as lost.
    return result == kDrawn ? "AtlasReview/sp_ic_pin.png"
           : result == kWon ? "AtlasReview/sp_ic_vin.png"
                            : "AtlasReview/sp_ic_fu.png";
}

}  // namespace

ReviewGameListViewGrid::ReviewGameListViewGrid() {
    build(*this, {.layout = "UI/ReviewGameUI/grid.csb",
                  .widgets = {{"Image_result", &m_imgResult},
                              {"Text_title", &m_txtTitle},
                              {"Text_time", &m_txtTime},
                              {"Button_save", &m_btnSave, &ReviewGameListViewGrid::OnBtnSaveClick},
                              {"Button_play", &m_btnPlay, &ReviewGameListViewGrid::OnBtnPlayClick},
                              {"CheckBox_edit", &m_checkEdit,
                               [](bool) { engine::notices().post(NOTIFY_ON_CHECK_CHANGE); }}}});
}

void ReviewGameListViewGrid::SetData(eReviewFileType list, const ReviewFileSummaryRecord& record) {
    m_list = list;
    m_record = record;
    engine::setPicture(m_imgResult, pictureOf(record.result));
    engine::setText(m_txtTitle, record.sceneName);
    engine::setText(m_txtTime, record.timeAs("%Y-%m-%d %H:%M"));
    ShowHeads();
    SetEditMode(false);
}

// Partners stand side by side. Where two have played, they take the places in the middle.
void ReviewGameListViewGrid::ShowHeads() {
    // Sides by the index of the head. For two players, indexes 1 and 2 show the faces of sides 0
    // and 2; the outer entries fill heads whose frames are hidden.
    constexpr SIDE kFour[] = {0, 2, 1, 3}, kTwo[] = {0, 0, 2, 2};
    const bool isForTwo = m_record.players <= 2;
    for (int i = 0; i < SideCount; ++i) {
        const std::string number = std::to_string(i + 1);
        show(find("Image_head" + number), !isForTwo || i == 1 || i == 2);
        showHead(find("head" + number), m_record.faces[(isForTwo ? kTwo : kFour)[i]]);
    }
}

void ReviewGameListViewGrid::SetEditMode(bool on) {
    // The tick is taken off whether the mode is entered or left, so an old choice cannot slip into
    // the next deletion.
    engine::setSelected(m_checkEdit, false);
    show(m_checkEdit, on);
    show(m_btnPlay, !on);
    show(m_btnSave, !on && m_list == REVIEW_FILE_RECENT);
}

bool ReviewGameListViewGrid::GetSelected() const {
    return engine::isSelected(m_checkEdit);
}

void ReviewGameListViewGrid::OnBtnSaveClick() {
    const bool isSaved = ReviewDataModel::GetInstance().SaveRecentGame(name());
    TipsLayer::showTips(textOf(isSaved ? "saveGameReview" : "GameNotSaved"));
}

void ReviewGameListViewGrid::OnBtnPlayClick() {
    // If the game cannot be read, nothing opens.
    if (auto game = ReviewDataModel::GetInstance().GetGameData(m_list, name()))
        openScreen<ReviewBoardUILayer>(m_record, std::move(*game));
}

}  // namespace game

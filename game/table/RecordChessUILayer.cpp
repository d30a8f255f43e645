/*
 * Counts one seat's lost pieces by kind, with the numbers kept in GameModel and not here. Every
 * press ends in RefreshBtnState(), which enables the three buttons anew from the count and its
 * maximum and posts the picked kind as a notice. Only when the layer is destroyed is GameManager
 * asked to report the counts.
 */
#include "game/table/RecordChessUILayer.h"

#include "engine/ui/Ui.h"
#include "game/board/messages/GameManager.h"
#include "game/notices/Table.h"
#include "game/shell/screens/ways/AtTable.h"

namespace game {

RecordChessUILayer::RecordChessUILayer(int seat)
    : UIBaseLayer({.type = UI_TYPE_RECORD_CHESS, .showMask = false, .bgNameForSideHide = "Sg_bg"}, buttons()),
      m_trackSeat(seat) {}

Plan RecordChessUILayer::buttons() {
    Plan plan{
        .layout = "UI/GameUI/RecordChessOptLayer.csb",
        .widgets = {{"Button_add", &m_pBtnAdd, [this] { Count(&GameModel::AddRecordChess); }},
                    {"Button_jian", &m_pBtnMinus, [this] { Count(&GameModel::MinusRecordChess); }},
                    {"Button_clear", &m_pBtnClear, [this] { Count(&GameModel::ClearOneRecordChess); }}}};
    // The handler copies the code, for the loop's reference is gone by the time a button is
    // pressed.
    for (const TrackedKind& kind : kTrackedKinds)
        plan.widgets.push_back(
            {"Button_" + std::to_string(kind.code), [this, code = kind.code] { OnBtnChess(code); }});
    return plan;
}

void RecordChessUILayer::Start() {
    // No button has code 0, so this hides every frame until a kind is picked.
    OnBtnChess(0);
}

void RecordChessUILayer::OnDestroy() {
    GameManager::GetInstance().ReqReportDeadCount();
    // 0 stands for no kind, so listeners learn that none is picked any more.
    engine::notices().post(NOTIFY_ON_RECORD_CHESS, 0);
}

void RecordChessUILayer::OnBtnChess(int code) {
    m_trackKind = code;
    for (const TrackedKind& kind : kTrackedKinds)
        engine::show(FindChildNode("Button_" + std::to_string(kind.code) + "/Frame"), kind.code == code);
    RefreshBtnState();
}

void RecordChessUILayer::Count(void (GameModel::*how)(int seat, int code)) {
    (GameModel::GetInstance().*how)(m_trackSeat, m_trackKind);
    RefreshBtnState();
}

void RecordChessUILayer::RefreshBtnState() {
    const int count = GameModel::GetInstance().GetRecordChess(m_trackSeat, m_trackKind);
    const int most = GameModel::GetMaxChessNum(m_trackKind);
    m_pBtnAdd->setEnabled(count < most);
    m_pBtnMinus->setEnabled(count > 0);
    m_pBtnClear->setEnabled(most > 0);
    engine::notices().post(NOTIFY_ON_RECORD_CHESS, m_trackKind);
}

}  // namespace game

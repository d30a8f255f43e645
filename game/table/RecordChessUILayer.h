// Counts what an opponent has lost: the player picks a kind of piece, and adds to it or takes away. It closes with a tap
// beside it, and the server keeps the counts. RecordChessPanel.h shows them at the table.
#pragma once

#include "game/models/room/GameModel.h"
#include "game/shell/screens/UIBaseLayer.h"

namespace game {

// The kinds that are counted, by the tracker's codes, from left to right. There is none for marshals, for whoever loses
// his shows his flag; the last two are for pieces of which the player only knows that they were large or small.
struct TrackedKind {
    int code;
    const char* name;
    float x;  // of its column at the table
};
inline constexpr TrackedKind kTrackedKinds[] = {
    {9, "军", 9},    {10, "师", 35},  {12, "旅", 61},  {13, "团", 86},  {14, "营", 110}, {16, "连", 136},
    {17, "排", 164}, {18, "工", 189}, {15, "雷", 215}, {11, "炸", 242}, {3, "大", 271},  {2, "小", 302},
};

class RecordChessUILayer : public UIBaseLayer {
public:
    explicit RecordChessUILayer(int seat);

private:
    Plan buttons();
    void Start() override;
    void OnDestroy() override;
    void OnBtnChess(int code);
    void Count(void (GameModel::*how)(int seat, int code));
    void RefreshBtnState();

    const int m_trackSeat;
    int m_trackKind = 0;  // none yet
    engine::Widget *m_pBtnAdd = nullptr, *m_pBtnMinus = nullptr, *m_pBtnClear = nullptr;
};

}  // namespace game

// A slot whose formation the player can rename and rearrange: a tap picks a piece, the next one changes its place with
// another's. All of it is a draft. What was stored comes back, unless the server has agreed to the change meanwhile.
//
//     item->SetStatus(ItemStatus::Editing);
//     item->OnTouchEnded(touch);               // from the screen, which decides what a tap is
//     item->OnCancelSelected();
//
// While he edits it, what the server has may change: by his own hand, when he has saved and gone on, or on another device.
#pragma once

#include "engine/scene/Touch.h"
#include "game/screens/formations/LayoutItem.h"

namespace game {

enum class ItemStatus { Plain, Editing, Dimmed };  // Dimmed: another one is edited

class LayoutEditItem : public LayoutItem {
public:
    LayoutEditItem();

    void Init(const ServerLayout* formation, int index) override;
    void SetStatus(ItemStatus status);
    void OnTouchEnded(const engine::Touch& touch);
    void OnCancelSelected();
    bool IsSaved();                          // the draft is what the server has now
    bool Renew(const ServerLayout& stored);  // false: it has changed, and nothing of his is left to be saved

private:
    void OnTextFieldEvent(engine::TextField& field, engine::TextField::Edit edit);
    void OnBtnSaveClick();

    void startChessSelectAction(int cell);
    void stopChessSelectAction();
    void exchangeChessForLayout(int first, int second);
    void updateChessLayout(int first, int second);
    void refuse(int cell, std::string_view why);
    void setEdited(bool edited);

    ItemStatus m_eStatus = ItemStatus::Plain;
    Layout m_layout{};                  // the draft
    std::optional<int> m_selectedCell;  // of the piece that was picked
    engine::Own<engine::Node> m_light;  // around it
    bool m_bEdited = false;
    engine::Node *m_btnSave = nullptr, *m_btnCancel = nullptr, *m_imgMask = nullptr, *m_nameTag = nullptr;
};

}  // namespace game

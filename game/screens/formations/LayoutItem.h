// A slot for a formation: its name, and its pieces on a small board. A slot that the player doesn't have yet shows a lock,
// which leads to its price.
//
//     EnsureGridCount(m_listView, m_items, 6);
//     m_items[0]->Init(&formations[0], 0);
//     m_items[5]->Init(nullptr, 5);
#pragma once

#include "engine/ui/Panel.h"
#include "engine/ui/TextField.h"
#include "game/board/view/ChessSprite.h"
#include "game/models/LayoutModel.h"

namespace game {

class LayoutItem : public engine::Panel {
public:
    LayoutItem();

    virtual void Init(const ServerLayout* formation, int index);
    int index() const { return m_nIndex; }
    bool getIsEmpty() const { return !m_pFormation; }

    void setSelected(bool on);     // the next game begins with it
    void setNewSelected(bool on);  // a finger is on it

protected:
    static ServerLayout withoutCamps(ServerLayout formation);  // nothing stands there, whatever was stored
    void createChessBoard(const Layout& cells);
    static engine::Vec2 placeOf(int cell);  // on the small board

    std::optional<ServerLayout> m_pFormation;
    int m_nIndex = 0;
    std::array<engine::Own<ChessSprite>, 30> m_chessSprites;  // by cell
    engine::Node* m_chessBoard = nullptr;
    engine::Node* m_txtHint = nullptr;
    engine::TextField* m_txtName = nullptr;

private:
    void OnBtnChessBoardClick();

    engine::Node *m_imgLock = nullptr, *m_txtLimitLvl = nullptr;
    engine::Node *m_imgSelected = nullptr, *m_imgPressed = nullptr;
};

}  // namespace game

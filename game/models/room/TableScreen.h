// What the models tell the table's screen, while it is open:
//
//     if (TableScreen* table = openTable()) table->InitPlayerHeadView();
#pragma once

#include <string>

#include "game/board/messages/GameEvents.h"
#include "game/playing/Playing.h"
#include "game/shell/screens/Screen.h"
#include "game/shell/screens/UIManager.h"
#include "game/shell/screens/ways/Table.h"

namespace game {

class TableScreen {
public:
    virtual ~TableScreen() = default;

    virtual void hear(const GameEvent&) {}  // on the cross-shaped board, whatever the room tells

    virtual void InitPlayerHeadView() = 0;         // somebody has come or gone
    virtual void InitGroupGameUI() = 0;            // and with him, perhaps, the friend who plays along
    virtual void removeChessSprite(int seat) = 0;  // his pieces go with him
    virtual void LoseSeat() {}                     // the room has taken the player's own
    virtual void refreshGameLayer() = 0;           // no game comes about: an empty table that waits
    virtual void showTips(const std::string& text) = 0;
    virtual void NotifyChangeLayout() {}            // he has chosen another formation, where there are any
    virtual void NotifyGameContinue() = 0;          // the player wants another game here
    virtual void LookForAnotherTable() {}           // or elsewhere, and has left his seat
    virtual void GameLeaveTransitionProcess() = 0;  // the player has left: back to the rooms
    virtual void WaitForGame() {}                   // he comes back to one, and will learn how it stands
    virtual void forgetResult() {}                  // that is yet to be shown: he goes on without it
};

inline TableScreen* openTable() {
    const bool isFlip = isPlayed(Play::FlipVariant);
    return UIManager::GetInstance().GetUILayer<TableScreen>(isFlip ? UI_TYPE_FANFAN_GAME
                                                                   : UI_TYPE_GAME_CONTROLLER);
}

}  // namespace game

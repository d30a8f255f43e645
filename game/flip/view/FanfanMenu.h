// The menu of the flip variant's table: a draw, surrender, or out of the room. In a game each asks first, and the question
// outlives the menu.
//
//     openScreen<FanfanMenu>();
#pragma once

#include "game/flip/messages/CXGameLogic.h"
#include "game/shell/screens/UIBaseLayer.h"

namespace game {

class FanfanMenu : public UIBaseLayer {
public:
    FanfanMenu();

private:
    void OnBtnForPeace();
    void OnBtnGiveUp();
    void OnBtnGoBack();
    void askFor(eFFAction action, const char* question, const char* tooEarly);
};

}  // namespace game

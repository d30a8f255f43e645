// The player has too few coins for what he wants, and is led to where he gets some. Who needs them opens it by its way:
//
//     if (coins < price) openScreen(ways::CoinsLack);
#pragma once

#include "game/shell/screens/AbstractLayer.h"

namespace game {

class MoneyLackLayer : public AbstractLayer {
public:
    MoneyLackLayer();

private:
    void OnBtnConfirmClick();
};

}  // namespace game

// Asks whether the player wants to end his account. If so he is logged out, and goes on at a page of the makers.
#pragma once

#include "game/shell/screens/AbstractLayer.h"

namespace game {

class CancelledLayer : public AbstractLayer {
public:
    CancelledLayer();

private:
    static void onConfirmClick();
};

}  // namespace game

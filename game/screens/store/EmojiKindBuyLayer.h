// Offers the set of emojis that a player has picked one of without owning it:
//
//     if (openScreen(ways::EmojiShop)) Hide();
#pragma once

#include "game/shell/screens/AbstractLayer.h"

namespace game {

class EmojiKindBuyLayer : public AbstractLayer {
public:
    EmojiKindBuyLayer();

private:
    void onCreate() override;
    void onConfirmClicked();
};

}  // namespace game

// Asks before a thing of the bag is sold, all that the player has of it. It sells what it shows, whatever becomes of the bag
// meanwhile:
//
//     openScreen<ConfirmLayer>(thing);
#pragma once

#include "game/models/items/PropertyInfo.h"
#include "game/shell/screens/UIBaseLayer.h"

namespace game {

class ConfirmLayer : public UIBaseLayer {
public:
    explicit ConfirmLayer(const _PropertyInfo& thing);

private:
    void Start() override;
    void SellItem();

    const _PropertyInfo m_thing;
};

}  // namespace game

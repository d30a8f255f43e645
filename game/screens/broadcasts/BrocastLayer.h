// The bar in which broadcasts run, one after the other; between them there is none.
//
//     Node_brocast->add(engine::make<BrocastLayer>());
#pragma once

#include "engine/ui/Panel.h"

namespace game {

class BrocastLayer : public engine::Panel {
public:
    BrocastLayer();

private:
    void showCommonBrocast();
    void removeBreocastSprite();
    bool isSeen() const;

    engine::Node* m_bar = nullptr;
};

}  // namespace game

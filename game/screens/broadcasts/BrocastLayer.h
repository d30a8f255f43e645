// The bar in which broadcasts run, one after the other; between them there is none.
//
//     Node_brocast->add(engine::make<BrocastLayer>());
#pragma once

#include "engine/ui/Panel.h"

namespace BrocastMsg {
struct BrocastMessage;
}

namespace game {

class BrocastLayer : public engine::Panel {
public:
    BrocastLayer();

    // For who would rather have the queued ones run, every two seconds.
    void showRepeatBrocast();

private:
    void showCommonBrocast();
    void show(const BrocastMsg::BrocastMessage& message);
    void removeBreocastSprite();
    bool isSeen() const;

    engine::Node* m_bar = nullptr;
};

}  // namespace game

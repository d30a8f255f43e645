// A broadcast that runs from right to left through a window, once: "NOTIFY_BROCAST_SHOW_FINISHED" when it is through.
//
//     bar->add(make<ScrollText>(message, Size{600, 40}));
#pragma once

#include "engine/ui/RichText.h"

namespace BrocastMsg {
struct BrocastMessage;
}

namespace game {

// What the player reads: {0} to {3} have become the parameters, and "[ff0000]...[-]" is in that colour.
std::vector<engine::RichText::Run> textOf(const BrocastMsg::BrocastMessage& message);

class ScrollText : public engine::Node {
public:
    ScrollText(const BrocastMsg::BrocastMessage& message, engine::Size window);

private:
    void update(float) override;
    void drawTree(engine::Canvas& canvas, const engine::Transform& parent, std::uint8_t opacity) override;

    engine::Own<engine::RichText> m_text;
    float m_speed;  // units a frame
};

}  // namespace game

// A broadcast that runs from right to left through a window, once: "NOTIFY_BROCAST_SHOW_FINISHED" when it is through.
//
//     bar->add(make<ScrollText>(message, Size{600, 40}));
//     text->setAutoScroll(false);                      // it stands still, until it may run on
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
    // Any text, and what else the window shows; they stay where they are.
    ScrollText(engine::Own<engine::RichText> text, engine::Size window,
               std::initializer_list<engine::Own<engine::Node>> others = {});
    void setAutoScroll(bool on) { wantUpdates(on); }

private:
    void update(float) override;
    void drawTree(engine::Canvas& canvas, const engine::Transform& parent, std::uint8_t opacity) override;

    engine::Own<engine::RichText> m_text;
    float m_speed = 0;  // units a frame
};

}  // namespace game

// A short message that floats over a node, stays two seconds and goes. A new one replaces the one before.
//
//     TipsLayer::showTips(textOf("buySuccess"));                        // in the middle of the screen
//     TipsLayer::showTips(this, textOf("successsavelayout"), {568, 330});
//     TipsLayer::showTips(scene, {{red, "红方"}, {white, "认输了。"}}, {568, 330});
#pragma once

#include <string>
#include <vector>

#include "engine/scene/Scene.h"
#include "engine/ui/RichText.h"

namespace game {

using _RichTextElement = engine::RichText::Run;

class TipsLayer : public engine::Layer {
public:
    static void showTips(std::string_view text);
    // The position is the message's middle, in the parent's units. On narrow frames it moves up with the
    // middle of the screen, unless `adjustForLowRatio` is off.
    static void showTips(engine::Node* parent, std::string_view text, engine::Vec2 position,
                         bool adjustForLowRatio = true);
    static void showTips(engine::Node* parent, const std::vector<_RichTextElement>& runs,
                         engine::Vec2 position, bool adjustForLowRatio = true);
    static void RemoveTipsLayer(engine::Node* parent);

    TipsLayer(const std::vector<_RichTextElement>& runs, engine::Vec2 position, bool adjustForLowRatio);
    void onEnterFinished() override;
};

}  // namespace game

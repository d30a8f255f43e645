/*
 * Builds a line of text on a stretched background, hangs it into a parent node and lets it rise,
 * wait and fade. The static calls end in replace(), which removes the message with the same tag
 * first, so a parent carries one at a time. The animation starts in onEnterFinished and finally
 * removes the layer, so nobody has to hold or close it.
 */
#include "game/shell/screens/TipsLayer.h"

#include "engine/scene/Action.h"
#include "engine/ui/Image.h"
#include "game/playing/Playing.h"
#include "game/shell/screens/UIManager.h"

namespace game {
namespace {

using namespace engine;

constexpr int kTag = 7777, kZ = 9999;
constexpr const char* kFont = "Font/FZZhunYuan-M02S.TTF";
constexpr Size kMargin{80, 60};

void replace(Node* parent, const Own<TipsLayer>& tips) {
    TipsLayer::RemoveTipsLayer(parent);
    parent->add(tips, kZ, kTag);
}

}  // namespace

void TipsLayer::showTips(std::string_view text) {
    showTips(UIManager::GetInstance().GetCurrentScene(), text,
             {kDesignSize.width / 2, kDesignSize.height / 2 + 10});
}

void TipsLayer::showTips(Node* parent, std::string_view text, Vec2 position, bool adjustForLowRatio) {
    if (!parent) return;
    const std::vector<_RichTextElement> run{{.text = std::string(text)}};
    const auto tips = make<TipsLayer>(run, position, adjustForLowRatio);
    // Unseen until onEnterFinished fades it in.
    tips->setOpacity(0);
    replace(parent, tips);
}

void TipsLayer::showTips(Node* parent, const std::vector<_RichTextElement>& runs, Vec2 position,
                         bool adjustForLowRatio) {
    if (parent) replace(parent, make<TipsLayer>(runs, position, adjustForLowRatio));
}

void TipsLayer::RemoveTipsLayer(Node* parent) {
    if (!parent) return;
    if (auto* shown = cast<TipsLayer>(parent->childByTag(kTag))) shown->removeFromParent();
}

TipsLayer::TipsLayer(const std::vector<_RichTextElement>& runs, Vec2 position, bool adjustForLowRatio) {
    const bool upright = isPlayed(Play::FlipVariant);
    if (upright) setRotation(270);
    // On 1024 by 768 this adds 106, so y = 320 becomes 426. Held upright, the layer is turned by
    // 270 degrees, and its x runs along the height of the frame.
    if (adjustForLowRatio && UIManager::IsLowScreenRatio())
        (upright ? position.x : position.y) += UIManager::GetLowScreenRatioOffsetY() / 2;

    const auto line = make<RichText>(TextStyle{.face = kFont, .size = 28});
    for (const auto& run : runs) line->addRun(run);
    line->setPosition(position);

    auto background = make<Image>("AtlasCommon/tips_background.png");
    background->setMargins(30, 29, 30, 29);
    // The background follows the text, so the runs must be in the line before its size is read.
    background->setSize({line->size().width + kMargin.width, line->size().height + kMargin.height});
    background->setPosition(position);
    add(background);
    add(line);
    passOpacity(true);
}

void TipsLayer::onEnterFinished() {
    const Vec2 stand = position();
    run(seq(place(stand + Vec2{0, -20}), together(moveTo(0.3f, stand), fadeIn(0.3f)), delay(2),
            together(moveTo(0.3f, stand + Vec2{0, 20}), fadeOut(0.3f)), removeSelf()));
}

}  // namespace game

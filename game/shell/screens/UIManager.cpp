#include "game/shell/screens/UIManager.h"

#include "engine/draw/Texture.h"
#include "engine/scene/Stage.h"
#include "engine/ui/Text.h"
#include "game/shell/screens/UIBaseLayer.h"
#include "game/text/StringParser.h"

namespace game {
namespace {

constexpr double kLowRatio = 1.775, kPadRatio = 1.4;

float ratio() {
    const engine::Size frame = engine::stage().frame();
    return frame.width / frame.height;
}

// The frame's height in units of a design that fills its width.
float heightOfFrame() {
    return kDesignSize.width / ratio();
}

}  // namespace

// --- open screens

bool UIManager::AddUILayer(UIBaseLayer& layer, bool multi) {
    if (!m_pCurScene) return false;
    if (multi) {
        if (std::ranges::find(m_vecMultiLayer, Screen(&layer)) != m_vecMultiLayer.end()) return false;
        m_vecMultiLayer.emplace_back(&layer);
    } else {
        Screen& open = m_mapUILayer[layer.GetUIType()];
        if (open) return false;
        open = &layer;
    }
    m_pCurScene.get()->add(engine::Own<engine::Node>(&layer));
    return true;
}

bool UIManager::RemoveLayer(UIBaseLayer& layer) {
    const Screen leaving(&layer);
    if (std::erase(m_vecMultiLayer, leaving)) return true;
    return std::erase_if(m_mapUILayer, [&](auto& open) { return open.second == leaving; }) != 0;
}

UIBaseLayer* UIManager::GetUILayer(eUIType type) const {
    for (const Screen& screen : m_vecMultiLayer)
        if (screen && screen.get()->GetUIType() == type) return screen.get();
    const auto open = m_mapUILayer.find(type);
    return open == m_mapUILayer.end() ? nullptr : open->second.get();
}

bool UIManager::RenewsLogin() const {
    return std::ranges::any_of(
        m_mapUILayer, [](const auto& open) { return open.second && open.second.get()->RenewsLogin(); });
}

// First those that may be open several times, in the order in which they came, then the others by type. Each
// leaves the lists itself as it hides, or is taken out, so that a screen that won't go can't hold up the
// rest.
void UIManager::ClearAllUILayer() {
    for (const Screen& screen : std::vector(m_vecMultiLayer))
        if (screen) screen.get()->Hide();
    m_vecMultiLayer.clear();

    while (!m_mapUILayer.empty()) {
        const auto [type, screen] = *m_mapUILayer.begin();
        if (screen) screen.get()->Hide();
        m_mapUILayer.erase(type);
    }
}

// --- the frame's shape

void UIManager::FitDesign() {
    engine::stage().setDesign(kDesignSize, IsLowScreenRatio() ? engine::Fit::FixedWidth : engine::Fit::Exact);
}

// The quotient of 1136 x 640 lies just below the limit, for it has single precision.
bool UIManager::IsLowScreenRatio() {
    return double(ratio()) < kLowRatio;
}
bool UIManager::IsPad() {
    return double(ratio()) < kPadRatio;
}

float UIManager::GetLowScreenRatioOffsetY() {
    return heightOfFrame() - kDesignSize.height;
}
float UIManager::GetScreenOffsetY() {
    return std::max(GetLowScreenRatioOffsetY(), 0.f);
}

void UIManager::MoveOffsetForLowScreenRatio(engine::Node* node, float factor, Axis axis) {
    if (!node) return;
    const float way = GetLowScreenRatioOffsetY() * factor;
    node->setPosition(node->position() + (axis == kAlongY ? engine::Vec2{0, way} : engine::Vec2{way, 0}));
}

void UIManager::ScaleBgForLowScreenRatio(engine::Node* node, float factor, Stretch stretch, float base) {
    if (!node) return;
    const float scale = (heightOfFrame() / base - 1) * factor + 1;
    node->setScale(
        {stretch == kUpward ? node->scale().x : scale, stretch == kSideways ? node->scale().y : scale});
}

// --- for all screens

void UIManager::AddButtonStype(engine::Node* root) {
    if (!root) return;
    auto* text = engine::cast<engine::Text>(root);
    if (text && text->name().find("TextForButton") != std::string::npos)
        text->setShadow({0, 0, 0, 153}, {0, -2});
    for (auto& child : root->children()) AddButtonStype(child.get());
}

std::string UIManager::FormatMoneyText(std::int64_t amount) {
    if (amount <= 100000) return std::to_string(amount);
    return std::to_string(amount / 10000) + textOf("wan");
}

void UIManager::ClearTextureMemory() {
    static const std::string kept[] = {"ItemIcon/", "AtlasCommon/"};
    engine::sheets().dropUnused(kept);
}

}  // namespace game

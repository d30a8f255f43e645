/*
 * Keeps weak references to the open screens, in a map for the types that are open once and in a
 * list for those that may be open several times. The scene owns the screens; an entry whose screen
 * has gone counts as empty. Screens enter through AddUILayer and leave through RemoveLayer, and a
 * scene must have been entered before.
 */
#include "game/shell/screens/UIManager.h"

#include "engine/draw/Texture.h"
#include "engine/ui/Ui.h"
#include "game/shell/screens/Screen.h"
#include "game/text/StringParser.h"

namespace game {

UIManager::UIManager() = default;
UIManager::~UIManager() = default;

bool UIManager::AddUILayer(Screen& layer, bool multi) {
    if (!m_pCurScene) return false;
    if (multi) {
        m_vecMultiLayer.emplace_back(&layer);
    } else {
        // Makes an empty entry if the type is new. One left by a screen that went with its scene
        // is empty too, and is used again.
        Open& open = m_mapUILayer[layer.GetUIType()];
        if (open) return false;
        open = &layer;
    }
    m_pCurScene.get()->add(engine::Own<engine::Node>(&layer));
    return true;
}

void UIManager::RemoveLayer(Screen& layer) {
    // Compares the screen itself, not its type, so a screen that was refused can't remove the one
    // that is open.
    const Open leaving(&layer);
    std::erase(m_vecMultiLayer, leaving);
    std::erase_if(m_mapUILayer, [&](auto& open) { return open.second == leaving; });
}

Screen* UIManager::GetUILayer(eUIType type) const {
    for (const Open& screen : m_vecMultiLayer)
        if (screen && screen.get()->GetUIType() == type) return screen.get();
    const auto open = m_mapUILayer.find(type);
    return open == m_mapUILayer.end() ? nullptr : open->second.get();
}

bool UIManager::Close(eUIType type) {
    Screen* screen = GetUILayer(type);
    if (screen) screen->Hide();
    return screen != nullptr;
}

// First those that may be open several times, in the order in which they came, then the others by type. Each
// leaves the lists itself as it hides, or is taken out, so that a screen that won't go can't hold up the
// rest.
void UIManager::ClearAllUILayer() {
    // Goes through a copy, because Hide() may erase from the list during the loop.
    for (const Open& screen : std::vector(m_vecMultiLayer))
        if (screen) screen.get()->Hide();
    m_vecMultiLayer.clear();

    while (!m_mapUILayer.empty()) {
        // A copy of the entry, as Hide() may erase it from the map. The erase after it makes sure
        // that the loop ends.
        const auto [type, screen] = *m_mapUILayer.begin();
        if (screen) screen.get()->Hide();
        m_mapUILayer.erase(type);
    }
}

bool UIManager::RenewsLogin() const {
    const auto renews = [](const Open& screen) { return screen && screen.get()->RenewsLogin(); };
    return std::ranges::any_of(m_vecMultiLayer, renews) ||
           std::ranges::any_of(m_mapUILayer, renews, &std::pair<const eUIType, Open>::second);
}

void UIManager::SetButtonEnable(engine::Node* button, bool enable) {
    if (!button) return;
    engine::setEnabled(button, enable);
    engine::setTouchable(button, enable);
    button->setOpacity(enable ? 255 : 128);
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

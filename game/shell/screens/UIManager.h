// Knows the open screens by their types, and what shape the frame has.
//
//     if (auto* home = UIManager::GetInstance().GetUILayer<HomeUILayer>(UI_TYPE_HOME)) home->InitView();
//     UIManager::GetInstance().ClearAllUILayer();      // before another scene
//
// Screens are drawn for 1136 x 640 units. A narrower frame shows more height, up to 852 on a tablet; screens
// move and stretch their parts for it in `OnAdjustUIForLowScreenRatio`:
//
//     UIManager::MoveOffsetForLowScreenRatio(panel, 0.5f);    // up by half of the height that came in addition
//     UIManager::ScaleBgForLowScreenRatio(background, 1);     // fills it
//
// A screen that nobody holds any more counts as closed, whether it was hidden or not.
#pragma once

#include <map>
#include <string>
#include <vector>

#include "engine/scene/Scene.h"
#include "game/shared/CXSingleton.h"
#include "game/shell/screens/eUIType.h"

namespace game {

class UIBaseLayer;

inline constexpr engine::Size kDesignSize{1136, 640};

class UIManager : public CXSingleton<UIManager> {
public:
    // --- Where screens are shown.
    void EnterScene(engine::Scene& scene) { m_pCurScene = &scene; }
    engine::Scene* GetCurrentScene() const { return m_pCurScene.get(); }

    // --- Open screens. Two kinds: those that are open once, and those that may be open several times.
    // `AddUILayer` and `RemoveLayer` are for the screens' own `Show` and `Hide`.
    bool AddUILayer(UIBaseLayer& layer, bool multi);
    bool RemoveLayer(UIBaseLayer& layer);  // false: it wasn't open
    UIBaseLayer* GetUILayer(eUIType type) const;
    template <class Screen>
    Screen* GetUILayer(eUIType type) const {
        return dynamic_cast<Screen*>(GetUILayer(type));
    }
    void ClearAllUILayer();
    bool RenewsLogin() const;  // one of them wants it when the player comes back to the app

    // --- The frame's shape.
    static void FitDesign();         // at launch: a narrow frame keeps the full width, a wide one is filled
    static bool IsLowScreenRatio();  // narrower than the design, or just as wide
    static bool IsPad();
    static float GetLowScreenRatioOffsetY();  // the height beyond the design's; below 0 on wide frames
    static float GetScreenOffsetY();          // the same, but never below 0

    enum Axis { kAlongY, kAlongX };
    enum Stretch { kBothWays, kUpward, kSideways };
    static void MoveOffsetForLowScreenRatio(engine::Node* node, float factor, Axis axis = kAlongY);
    // `base`: the height that the node covers by itself.
    static void ScaleBgForLowScreenRatio(engine::Node* node, float factor, Stretch stretch = kBothWays,
                                         float base = kDesignSize.height);

    // --- For all screens.
    static void AddButtonStype(engine::Node* root);           // a shadow under the letters of buttons
    static std::string FormatMoneyText(std::int64_t amount);  // "25万"
    static void ClearTextureMemory();                         // of what the screens before have shown

private:
    using Screen = engine::Weak<UIBaseLayer>;

    engine::Weak<engine::Scene> m_pCurScene;
    std::map<eUIType, Screen> m_mapUILayer;
    std::vector<Screen> m_vecMultiLayer;
};

}  // namespace game

// Knows the open screens by their types.
//
//     if (auto* home = UIManager::GetInstance().GetUILayer<HomeUILayer>(UI_TYPE_HOME)) home->InitView();
//     UIManager::GetInstance().ClearAllUILayer();      // before another scene
//
// A screen that nobody holds any more counts as closed, whether it was hidden or not. What shape the frame has can be
// asked here too (game/shell/widgets/FrameShape.h).
#pragma once

#include <map>
#include <string>
#include <vector>

#include "engine/scene/Scene.h"
#include "game/shared/CXSingleton.h"
#include "game/shell/screens/eUIType.h"
#include "game/shell/widgets/FrameShape.h"

namespace game {

class FFChessBoardLayer;
class FanfanGameUILayer;
class GameController;
class MainController;
class Screen;
class TableView;

class UIManager : public CXSingleton<UIManager>, public FrameShape {
public:
    UIManager();
    ~UIManager();

    // --- Where screens are shown.
    void EnterScene(engine::Scene& scene) { m_pCurScene = &scene; }
    engine::Scene* GetCurrentScene() const { return m_pCurScene.get(); }

    // --- Open screens. Two kinds: those that are open once, and those that may be open several times.
    // `AddUILayer` and `RemoveLayer` are for the screens' own `Show` and `Hide`.
    bool AddUILayer(Screen& layer, bool multi);
    void RemoveLayer(Screen& layer);
    Screen* GetUILayer(eUIType type) const;
    template <class Kind>
    Kind* GetUILayer(eUIType type) const {
        return dynamic_cast<Kind*>(GetUILayer(type));
    }
    bool Close(eUIType type);  // false: it wasn't open
    void ClearAllUILayer();
    bool RenewsLogin() const;  // an open screen wants so, when the player comes back to the app

    // --- What others look for most; null when there is none. Each stands where its class does.
    MainController* GetMainController() const;
    GameController* GetGameController() const;  // the table
    TableView* GetGameLayer() const;
    FanfanGameUILayer* GetFFGameUILayer() const;  // the flip variant's
    FFChessBoardLayer* GetFFChessBoardLayer() const;

    // --- For all screens.
    static void SetButtonEnable(engine::Node* button, bool enable);  // it pales when it can't be pressed
    static std::string FormatMoneyText(std::int64_t amount);         // "25万"
    static void ClearTextureMemory();                                // of what the screens before have shown

private:
    using Open = engine::Weak<Screen>;

    engine::Weak<engine::Scene> m_pCurScene;
    std::map<eUIType, Open> m_mapUILayer;
    std::vector<Open> m_vecMultiLayer;
};

}  // namespace game

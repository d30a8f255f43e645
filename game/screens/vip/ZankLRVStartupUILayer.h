// What a player gets who starts the game from his messaging service. A page for each of them; a touch closes it.
#pragma once

#include "game/shell/screens/UIBaseLayer.h"
#include "game/shell/screens/ways/Vip.h"

namespace game {

class ZankLRVStartupUILayer : public UIBaseLayer {
public:
    explicit ZankLRVStartupUILayer(Platform platform)
        : UIBaseLayer({.type = UI_TYPE_ZANK_LRV_STARTUP, .popUp = true},
                      {.layout = "UI/ZankVip/ZankLRVStartup.csb",
                       .widgets = {{"Mask", &ZankLRVStartupUILayer::Hide}}}),
          m_platform(platform) {}

private:
    void Start() override {
        engine::show(FindChildNode("Node_ZankStartup"), m_platform == Platform::Zank);
        engine::show(FindChildNode("Node_LRVStartup"), m_platform == Platform::Lurvi);
    }

    const Platform m_platform;
};

}  // namespace game

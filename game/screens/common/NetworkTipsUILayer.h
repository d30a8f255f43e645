// Asks the player to wait for something that the servers owe him, and counts the seconds. It goes once that
// is there, or after a quarter of a minute.
//
//     openScreen<NetworkTipsUILayer>([] { return PlayerModel::GetInstance().GetMyInfo() != nullptr; });
#pragma once

#include "game/shell/screens/UIBaseLayer.h"

namespace game {

class NetworkTipsUILayer : public UIBaseLayer {
public:
    explicit NetworkTipsUILayer(std::function<bool()> arrived);

private:
    void Start() override;
    void InitView();

    std::function<bool()> m_arrived;
    engine::Node* m_txtTips = nullptr;
    int m_nTick = 0;
};

}  // namespace game

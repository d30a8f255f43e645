// The spinner over everything, while the client waits for an answer. It keeps all touches from what lies
// below:
//
//     LoadingLayer::ShowLoadingLayer(10);      // for ten seconds at most; shown already, it starts anew
//     LoadingLayer::HideLoadingLayer();        // the answer is there
//
// When nobody hides it in time, it goes by itself and tells the player that the network was too slow.
#pragma once

#include "game/shell/screens/UIBaseLayer.h"

namespace game {

class LoadingLayer : public UIBaseLayer {
public:
    static void ShowLoadingLayer(float seconds, engine::Vec2 offset = {});  // from the middle of the screen
    static void HideLoadingLayer();
    static void HideLayer() { HideLoadingLayer(); }

    LoadingLayer();

private:
    void Start() override;
    void DoCircleAction(float seconds, engine::Vec2 offset);
    void OnTimeOut();

    engine::Node* m_spLoading = nullptr;
};

}  // namespace game

/*
 * Shows one spinner layer with a time limit. A call reuses the open layer or opens one, then
 * DoCircleAction restarts both the limit and the rotation; HideLoadingLayer ends it early,
 * OnTimeOut ends it with a tip.
 */
#include "game/shell/screens/LoadingLayer.h"

#include "engine/scene/Action.h"
#include "engine/scene/Picture.h"
#include "game/shell/screens/TipsLayer.h"
#include "game/shell/screens/UIManager.h"
#include "game/shell/screens/ways/Everywhere.h"
#include "game/text/StringParser.h"

namespace game {
namespace {

LoadingLayer* shown() {
    return UIManager::GetInstance().GetUILayer<LoadingLayer>(UI_TYPE_LOADING);
}

}  // namespace

void LoadingLayer::ShowLoadingLayer(float seconds, engine::Vec2 offset) {
    LoadingLayer* layer = shown();
    if (!layer) layer = openScreen<LoadingLayer>();
    if (layer) layer->DoCircleAction(seconds, offset);
}

void LoadingLayer::HideLoadingLayer() {
    if (LoadingLayer* layer = shown()) layer->Hide();
}

LoadingLayer::LoadingLayer() : UIBaseLayer({.type = UI_TYPE_LOADING, .popUp = true, .showMask = false}) {}

void LoadingLayer::Start() {
    const auto picture = engine::Picture::create("Texture/sp_loading.png");
    m_spLoading = picture ? picture.get() : nullptr;
    add(picture);
}

void LoadingLayer::DoCircleAction(float seconds, engine::Vec2 offset) {
    // Drops the earlier limit: after a call for 10 seconds at 0 and another at 8, the spinner ends
    // at 18, not at 10.
    stopActions();
    run(engine::seq(engine::delay(seconds), engine::call([this] { OnTimeOut(); })));
    // The limit is set already, so the layer ends in time even without the picture.
    if (!m_spLoading) return;
    m_spLoading->setPosition(offset);
    m_spLoading->stopActions();
    m_spLoading->run(engine::forever(engine::rotateBy(0.66f, 360)));
}

void LoadingLayer::OnTimeOut() {
    TipsLayer::showTips(textOf("NetTimeOut"));
    Hide();
}

}  // namespace game

// A screen that may be open several times, even with one type: settings, notices, chat bubbles. Its scene
// file is loaded when it is created, so an opener can fill it before it is shown:
//
//     class AboutLayer : public AbstractLayer {
//     public:
//         AboutLayer() : AbstractLayer({.type = UI_TYPE_ABOUT,
//                                       .layout = "MainUI/AboutLayer.csb",
//                                       .widgets = {{"Button_close", &AboutLayer::Hide}}}) {}
//     };
//     if (auto about = createScreen<AboutLayer>()) about->Show();
//
// A modal one darkens what lies behind and keeps all touches from it. A tap beside the panel, which is the
// first image of the scene file, closes the screen. It doesn't hear the back key, and whoever wants its moves
// on narrow frames calls `OnAdjustUIForLowScreenRatio` in `onStart`.
#pragma once

#include "game/shell/screens/UIBaseLayer.h"

namespace game {

class AbstractLayer : public UIBaseLayer {
public:
    explicit AbstractLayer(Plan plan, bool modal = true) : UIBaseLayer(std::move(plan)), m_bModal(modal) {}

    bool init() override;
    bool Show() override;
    void Hide() override;

protected:
    virtual void onCreate() {}                 // the widgets are there
    virtual void onStart() {}                  // each time it is shown
    virtual void onStop() {}                   // each time it is hidden
    virtual void onDestroy() {}                // once, before it goes, shown or not
    virtual void onTouchOutside() { Hide(); }  // beside the panel

    void setTouchAllEat(bool all) { m_bTouchAllEat = all; }  // keeps all touches without darkening

private:
    bool isTouchInLayer(const engine::Touch& touch);
    void onRelease() override;

    bool m_bModal, m_bTouchAllEat = false, m_bShown = false, m_bDestroyed = false;
};

}  // namespace game

// A screen that may be open several times, even with one type: settings, notices, chat bubbles. Its scene file is loaded
// when it is created, so an opener can fill it before it is shown:
//
//     class AboutLayer : public AbstractLayer {
//     public:
//         AboutLayer() : AbstractLayer({.type = UI_TYPE_ABOUT, .popUp = true},
//                                      {.layout = "MainUI/AboutLayer.csb",
//                                       .widgets = {{"Button_close", &AboutLayer::onCloseClicked}}}) {}
//     };
//     if (auto about = createScreen<AboutLayer>()) about->Show();
//
// A tap beside its panel closes it. The panel is "Sp_bg", or else the first picture of the scene file. It doesn't hear
// the back key.
#pragma once

#include "game/shell/screens/Screen.h"

namespace game {

class AbstractLayer : public Screen {
public:
    AbstractLayer(Manner manner, Plan plan) : Screen(std::move(manner), std::move(plan)) {}
    bool init() override;

protected:
    virtual void onCreate() {}                 // the widgets are there
    virtual void onStart() {}                  // each time it is shown
    virtual void onStop() {}                   // each time it is hidden
    virtual void onCloseClicked() { Hide(); }  // for its close button

private:
    bool isSingle() const override { return false; }
    void opened() override { onStart(); }
    void closed() override { onStop(); }
    engine::Node* panel() const override;
    bool isBeside(engine::Vec2 world) const override;
};

}  // namespace game

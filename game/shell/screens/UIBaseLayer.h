// A screen that is open once: a second one of its type stays away, or takes its place. What it looks like stands in a
// scene file, what is regular about it in its tables; the class has only the rules of its own:
//
//     class GiftUILayer : public UIBaseLayer {
//     public:
//         explicit GiftUILayer(int coins)
//             : UIBaseLayer({.type = UI_TYPE_ITEM_GET, .popUp = true},
//                           {.layout = "UI/GiftUI/GiftLayer.csb",
//                            .widgets = {{"Text_num", &m_txtNum},
//                                        {"Button_get", &GiftUILayer::OnBtnGetClick},
//                                        {"Button_close", &GiftUILayer::OnBtnCloseClick}},
//                            .notices = {{NOTIFY_ON_COIN_CHANGE, &GiftUILayer::ShowCoins}}}),
//               m_nCoins(coins) {}
//
//     private:
//         void Start() override { engine::setText(m_txtNum, std::to_string(m_nCoins)); }
//         ...
//     };
//
// While it is open, the back key asks whether to quit the game, unless the screen has a better use for it.
#pragma once

#include "game/shell/screens/Screen.h"

namespace game {

class UIBaseLayer : public Screen {
public:
    explicit UIBaseLayer(Manner manner, Plan plan = {}) : Screen(std::move(manner), std::move(plan)) {}

protected:
    virtual void Start() {}                            // the widgets are there, and the notices heard
    virtual void OnDestroy() {}                        // it closes; its timers and actions end by themselves
    virtual bool OnKeyReleased(int) { return false; }  // true: no question whether to quit

    // For buttons that only hide the screen, each with its sound.
    void OnBtnCloseClick();
    void OnBtnBackClick();

private:
    bool isSingle() const override { return true; }
    void opened() override { Start(); }
    void closed() override { OnDestroy(); }
    void listenToPlayer() override;
    void releaseKey(int code);
};

}  // namespace game

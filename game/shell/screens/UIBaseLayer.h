// A screen. What it looks like stands in a scene file, what is regular about it in its plan; the class has
// only the rules of its own:
//
//     class GiftUILayer : public UIBaseLayer {
//     public:
//         explicit GiftUILayer(int coins)
//             : UIBaseLayer({.type = UI_TYPE_ITEM_GET,
//                            .layout = "UI/GiftUI/GiftLayer.csb",
//                            .blockAllTouch = true,
//                            .widgets = {{"Text_num", &GiftUILayer::m_txtNum},                 // kept
//                                        {"Button_get", &GiftUILayer::OnBtnGetClick},          // heard
//                                        {"Node_top/Button_close", &GiftUILayer::Hide}},
//                            .notices = {{NOTIFY_ON_COIN_CHANGE, &GiftUILayer::ShowCoins}}}) { ... }
//         void Start() override { setText(m_txtNum, ...); }      // widgets are bound, notices observed
//     ...
//     openScreen<GiftUILayer>(600);
//
// Only one screen of a type is open at a time: `openScreen` answers null for a second one. The scene owns
// what is open, and `Hide` lets it go at the end of the frame, so a handler may close its own screen.
//
// Pop-ups: a scene file with a panel "Sp_bg" is drawn around its own origin, which goes to the middle of the
// design. AbstractLayer.h has a second kind of screen, which may be open several times.
#pragma once

#include "engine/scene/Scene.h"
#include "engine/scene/Touch.h"
#include "engine/ui/Ui.h"
#include "game/shell/screens/Bindings.h"
#include "game/shell/screens/eUIType.h"

namespace game {

class UIBaseLayer : public engine::Layer {
public:
    struct Plan {
        eUIType type;
        std::string layout{};              // the scene file; without one the screen builds itself in `Start`
        bool replace = false;              // closes the open screen of the type instead of staying away
        bool showMask = true;              // darkens what lies behind
        bool blockAllTouch = false;        // else only the panel keeps touches from what lies below
        std::string bgNameForSideHide{};   // a tap outside this picture closes the screen
        bool foregroundAutoLogin = false;  // renews the login when the player comes back to the app

        std::vector<WidgetBinding> widgets{};  // "Node_top/Button_close" looks below "Node_top"
        std::vector<NoticeBinding> notices{};
        // What moves up on narrow frames, by which share of the height that came in addition.
        std::vector<std::pair<std::string, float>> lowRatioMoves{};
    };

    explicit UIBaseLayer(Plan plan);
    eUIType GetUIType() const { return plan_.type; }
    bool RenewsLogin() const { return plan_.foregroundAutoLogin; }

    virtual bool init() { return true; }  // `createScreen` calls it; false: there can be no such screen
    virtual bool Show();                  // false: it didn't open
    virtual void Hide();
    virtual void SetLand(bool land);  // for the flip variant, whose screens are held upright

protected:
    // --- What a screen may do at its time.
    virtual void Start() {}
    virtual void OnDestroy() {}  // it closes; its observers, timers and actions end by themselves
    virtual void OnAdjustUIForLowScreenRatio();

    virtual bool OnTouchBegan(const engine::Touch&) { return false; }  // true: it keeps the touch
    virtual void OnTouchMoved(const engine::Touch&) {}
    virtual void OnTouchEnded(const engine::Touch&) {}
    virtual void OnTouchCancelled(const engine::Touch&) {}
    virtual bool OnKeyReleased(int) { return false; }  // true: no question whether to quit

    // --- For the screen's own use.
    // Below the scene file's root, or below another node; "a/b" is the first "b" below "a".
    engine::Node* FindChildNode(std::string_view path) const { return FindChildNode(m_pRootNode, path); }
    static engine::Node* FindChildNode(engine::Node* node, std::string_view path);
    template <class Kind>
    Kind* FindChildNode(std::string_view path) const {
        return engine::cast<Kind>(FindChildNode(path));
    }
    void ObserveNotices();  // again, after a screen that stays open behind another has stopped listening
    void IgnoreNotices();

    // The scene file with its bindings; false when it is missing.
    bool LoadLayout();

    engine::Node* m_pRootNode = nullptr;  // of the scene file

private:
    engine::Node* Panel() const;
    void AddMask();
    void ListenToTouches();
    bool ClaimsTouch(const engine::Touch& touch);
    void EndTouch(const engine::Touch& touch);
    void ReleaseKey(int code);

    Plan plan_;
};

template <class Screen, class... Arguments>
engine::Own<Screen> createScreen(Arguments&&... arguments) {
    auto screen = engine::make<Screen>(std::forward<Arguments>(arguments)...);
    return screen->init() ? screen : nullptr;
}

// Creates a screen and shows it. Null when it didn't open.
template <class Screen, class... Arguments>
Screen* openScreen(Arguments&&... arguments) {
    const auto screen = createScreen<Screen>(std::forward<Arguments>(arguments)...);
    return screen && screen->Show() ? screen.get() : nullptr;
}

}  // namespace game

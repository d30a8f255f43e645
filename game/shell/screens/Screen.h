// What all screens share. There are two kinds: UIBaseLayer.h has those that are open once, AbstractLayer.h those that may
// be open several times. Both say what kind of screen they are, and what is in them (game/shell/widgets/Plan.h):
//
//     openScreen<GiftUILayer>(600);          // creates and shows it; null when it didn't open
//
// A screen can also be a page of another one. It lies in a panel there and goes with it:
//
//     auto page = createScreen<ActivityRealNameLayer>();
//     page->ShowIn(m_actPanel, kRealNameTag);
//
// The scene owns what is open, and `Hide` lets it go at the end of the frame, so a handler may close its own screen.
#pragma once

#include "engine/scene/Scene.h"
#include "engine/scene/Touch.h"
#include "engine/ui/Ui.h"
#include "game/shell/screens/eUIType.h"
#include "game/shell/widgets/Plan.h"

namespace game {

class Screen : public engine::Layer {
public:
    struct Manner {
        eUIType type;
        // Its scene file is drawn around its own origin. That stands in the middle of every frame, and above the
        // upright table the panel "Sp_bg" is turned with it.
        bool popUp = false;
        bool replace = false;             // closes the open screen of the type
        bool showMask = true;             // darkens what lies behind
        bool blockAllTouch = true;        // else only the panel keeps touches from what lies below
        std::string bgNameForSideHide{};  // a tap beside this picture closes the screen
        bool foregroundAutoLogin =
            false;  // while it is open, the login is renewed when the player comes back to the app
    };

    Screen(Manner manner, Plan plan) : manner_(std::move(manner)), plan_(std::move(plan)) {}
    eUIType GetUIType() const { return manner_.type; }
    bool RenewsLogin() const { return manner_.foregroundAutoLogin; }

    virtual bool init() { return true; }  // `createScreen` calls it; false: there can be no such screen
    virtual bool Show();                  // false: it didn't open
    bool ShowIn(engine::Node* panel, int tag = kNoTag);
    virtual void Hide();
    bool hit(engine::Vec2 world) const override;  // it keeps a touch there from what lies below
    virtual void SetLand(bool land);  // turned by 270 degrees, a pop-up with its panel alone

    // All positions from the node up to its scene added up. `toWorld` knows of turned and scaled ones, too.
    static engine::Vec2 GetAbsolutePosition(const engine::Node* node);

protected:
    // --- What a screen may do at its time.
    virtual void OnAdjustUIForLowScreenRatio() {}  // the frame is tall; again for each new shape
    virtual void OnAdjustUI() {}  // the screen itself calls it, to find new places for its parts
    virtual bool OnTouchBegan(const engine::Touch&) { return false; }  // true: it keeps the touch
    virtual void OnTouchMoved(const engine::Touch&) {}
    virtual void OnTouchEnded(const engine::Touch&) {}
    virtual void OnTouchCancelled(const engine::Touch&) {}
    virtual void onTouchOutside() { Hide(); }

    // --- For the screen's own use.
    engine::Node* FindChildNode(std::string_view path) const { return engine::find(m_pRootNode, path); }
    static engine::Node* FindChildNode(engine::Node* node, std::string_view path) {
        return engine::find(node, path);
    }
    template <class Kind>
    Kind* FindChildNode(std::string_view path) const {
        return engine::cast<Kind>(FindChildNode(path));
    }
    template <class Kind = engine::Node>
    Kind& NeedChildNode(std::string_view path) const {  // a hidden one where the scene file lacks it
        return need<Kind>(*m_pRootNode, path);
    }
    void ObserveNotices() { observe(*this, plan_); }  // again, after a screen that stays open behind another
    void IgnoreNotices() { ignore(*this, plan_); }    // has stopped listening

    engine::Node* m_pRootNode = nullptr;  // of the scene file

    // --- For the two kinds.
    virtual bool isSingle() const = 0;
    virtual void opened() = 0;
    virtual void closed() = 0;  // once for each `opened`, whichever way it comes about
    virtual engine::Node* panel() const;
    virtual bool isBeside(engine::Vec2 world) const;  // a tap there closes the screen
    virtual void listenToPlayer();
    bool loadLayout();
    void drawTree(engine::Canvas& canvas, const engine::Transform& parent, std::uint8_t opacity) override;

private:
    bool fillsFrame() const;
    bool isCovered() const;  // by another one; it isn't drawn then
    bool open();
    void fitFrame();
    void onRelease() override;

    Manner manner_;
    Plan plan_;
    engine::Ref frame_;  // hears of its changes, even while the screen has no ear for notices
    bool isOpen_ = false;
};

template <class Kind, class... Arguments>
engine::Own<Kind> createScreen(Arguments&&... arguments) {
    auto screen = engine::make<Kind>(std::forward<Arguments>(arguments)...);
    return screen->init() ? screen : nullptr;
}

template <class Kind, class... Arguments>
Kind* openScreen(Arguments&&... arguments) {
    const auto screen = createScreen<Kind>(std::forward<Arguments>(arguments)...);
    return screen && screen->Show() ? screen.get() : nullptr;
}

}  // namespace game

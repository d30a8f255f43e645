// What all widgets share: being pressed, and a size that follows what they show.
//
//     onClick(find(root, "Button_ok"), [this](Widget&) { accept(); });
//
// - A click is a finger that goes down and up inside. The touch handler hears a press from `Began` to
//   `Ended`, or to `Cancelled` when the finger goes up outside or starts to scroll a list. It is called
//   before the click.
// - Click and touch handlers live side by side; setting one replaces the one before.
// - Any widget can be pressed, pictures and texts included: it hears touches once it has a handler, and until
//   `setTouchable(false)` or `setEnabled(false)`.
// - A widget keeps a press from whatever lies below it. The list that it lies in still scrolls.
// - While it is pressed, a button shrinks a little under the finger, with all that lies in it; others do so when they
//   are told to.
//
// Handlers belong to the widget: what they capture must live as long, or be a weak handle.
#pragma once

#include <functional>
#include <optional>

#include "engine/base/Fresh.h"
#include "engine/scene/Node.h"
#include "engine/scene/Touch.h"

namespace engine {

class Widget : public Node {
public:
    using Click = std::function<void(Widget&)>;
    using TouchHandler = std::function<void(Widget&, TouchPhase)>;

    Widget();
    explicit Widget(const Widget&) = default;

    void onClick(Click click);
    void onTouch(TouchHandler handler);
    void click();  // as if a finger had done it

    bool enabled() const { return enabled_; }
    void setEnabled(bool enabled);  // a disabled widget shows its disabled look
    bool touchable() const;
    void setTouchable(bool touchable);
    void setSwallow(bool swallow) { swallows_ = swallow; }  // off: what lies below hears the press too
    // Shows the disabled look, and nothing else.
    void setBright(bool bright) { bright_ = bright; }
    bool bright() const { return bright_ && enabled_; }
    bool pressed() const { return pressed_; }
    void setPressScale(float scale) { pressScale_ = scale; }  // 1: it keeps its size while it is pressed
    const Touch& touch() const { return touch_; }             // the one under way, or the latest

    // A widget is as large as its picture or text, until it is given a size of its own.
    void setSize(Size size) override;

    void onEnter() override;  // a class that overrides it calls it
    Own<Node> copy() const override { return make<Widget>(*this); }

protected:
    virtual void feel(TouchPhase phase);  // of a touch that began here
    virtual void clicked() {}             // before the click handler
    // A view that moves what lies in it hears the presses of that too, and may end them; see engine/scene/Touch.h.
    void overhear() { overhears_ = true; }
    void takeOver();
    void drawTree(Canvas& canvas, const Transform& parent, std::uint8_t opacity) override;
    // As large as this, unless the widget has a size of its own.
    void fit(Size content);
    void forgetOwnSize() { fits_ = true; }

private:
    void listenWhenTouchable();
    bool claim(const Touch& touch);

    Handler<Widget&> click_;
    Handler<Widget&, TouchPhase> touchHandler_;
    Fresh<Own<TouchListener>> listener_;
    Touch touch_;
    std::optional<bool> touchable_;
    float pressScale_ = 1;
    bool enabled_ = true, bright_ = true, swallows_ = true, overhears_ = false, fits_ = true;
    bool held_ = false, pressed_ = false;
};

}  // namespace engine

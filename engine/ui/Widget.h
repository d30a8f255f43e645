// What all widgets share: being pressed, a size that follows what they show, a place in shares of the parent.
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
//
// Handlers belong to the widget: what they capture must live as long, or be a weak handle.
#pragma once

#include <functional>
#include <optional>

#include "engine/scene/Node.h"
#include "engine/scene/Touch.h"

namespace engine {

class Widget : public Node {
public:
    using Click = std::function<void(Widget&)>;
    using TouchHandler = std::function<void(Widget&, TouchPhase)>;

    Widget();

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
    const Touch& touch() const { return touch_; }  // the one under way, or the latest

    // A widget is as large as its picture or text, until it is given a size of its own.
    void setSize(Size size) override;
    // Puts the widget at a share of the parent's size, now and whenever the parent's size changes.
    void placeAt(Vec2 share);

    void onEnter() override;  // a class that overrides these calls them
    void onParentSized() override;
    Own<Node> copy() const override;

protected:
    virtual void feel(TouchPhase phase);  // of a touch that began here
    virtual void letGo();                 // a list has taken the finger over
    virtual void clicked() {}             // before the click handler
    // As large as this, unless the widget has a size of its own.
    void fit(Size content);
    void forgetOwnSize() { fits_ = true; }
    void copyTo(Widget& other) const;

private:
    friend class ScrollView;
    void listenWhenTouchable();
    bool claim(const Touch& touch);
    void tell(TouchPhase phase);

    Click click_;
    TouchHandler touchHandler_;
    Own<TouchListener> listener_;
    Touch touch_;
    std::optional<Vec2> share_;
    std::optional<bool> touchable_;
    bool enabled_ = true, bright_ = true, swallows_ = true, held_ = false, pressed_ = false, fits_ = true;
};

}  // namespace engine

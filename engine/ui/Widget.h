// What all widgets share: being pressed, and being placed in shares of the parent.
//
//     if (auto* ok = cast<Button>(find(root, "Button_ok"))) ok->onClick([this](Widget&) { accept(); });
//
// A click is a finger that goes down and up inside. Click and touch handlers live side by side; setting one
// replaces the one before. Any widget, pictures and texts included, can be made touchable. A disabled or
// untouchable widget does neither. Handlers belong to the widget: what they capture must live as long, or be
// a weak handle.
#pragma once

#include <functional>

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
    virtual void setEnabled(bool enabled);  // a disabled widget shows its disabled look
    bool touchable() const { return touchable_; }
    void setTouchable(bool touchable);
    // Rows switch it off, so that their list still scrolls under them.
    void setSwallow(bool swallow);
    bool bright() const { return bright_; }
    virtual void setBright(bool bright);
    bool pressed() const { return pressed_; }
    // Of the touch under way, or the latest one.
    const Touch& touch() const { return touch_; }

    // Puts the widget at a share of the parent's size, now and whenever the parent's size changes.
    void placeAt(Vec2 share);

    Own<Node> copy() const override;

protected:
    virtual void showPressed(bool) {}  // the look changes, nothing else
    void copyTo(Widget& other) const;

private:
    void press(TouchPhase phase, const Touch& touch);

    Click click_;
    TouchHandler touchHandler_;
    Own<TouchListener> listener_;
    Touch touch_;
    std::optional<Vec2> share_;
    bool enabled_ = true, touchable_ = false, bright_ = true, pressed_ = false;
};

}  // namespace engine

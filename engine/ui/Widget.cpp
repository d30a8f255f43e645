/*
 * Turns what a TouchListener hears into presses and clicks. claim and the phase lambdas store the
 * touch and hand its phase to feel, which keeps held_ and pressed_, calls the touch handler and
 * ends a good press in click. Setters that decide whether the widget hears touches finish in
 * listenWhenTouchable, which brings the listener up to date.
 */
#include "engine/ui/Widget.h"

namespace engine {

Widget::Widget() {
    setAnchor({0.5f, 0.5f});
}

// --- handlers

void Widget::onClick(Click click) {
    click_ = std::move(click);
    listenWhenTouchable();
}

void Widget::onTouch(TouchHandler handler) {
    touchHandler_ = std::move(handler);
    listenWhenTouchable();
}

void Widget::click() {
    if (!enabled_) return;
    clicked();
    click_(*this);
}

void Widget::setEnabled(bool enabled) {
    enabled_ = enabled;
    listenWhenTouchable();
}

bool Widget::touchable() const {
    // A choice made by setTouchable outweighs the handlers, in both directions.
    return touchable_.value_or(click_ || touchHandler_);
}

void Widget::setTouchable(bool touchable) {
    touchable_ = touchable;
    listenWhenTouchable();
}

// --- touches

void Widget::listenWhenTouchable() {
    const bool listens = touchable() && enabled_;
    Own<TouchListener>& listener = *listener_;
    if (!listener) {
        if (!listens) return;
        listener = make<TouchListener>();
        listener->began = [this](const Touch& touch) { return claim(touch); };
        const auto hear = [this](TouchPhase phase) {
            return [this, phase](const Touch& touch) {
                touch_ = touch;
                feel(phase);
            };
        };
        listener->moved = hear(TouchPhase::Moved);
        listener->ended = hear(TouchPhase::Ended);
        listener->cancelled = hear(TouchPhase::Cancelled);
    }
    listener->enabled = listens;
    listener->overhears = overhears_;
    // Off stage nothing is registered; onEnter calls this again.
    if (onStage()) listen(listener);
}

bool Widget::claim(const Touch& touch) {
    if (!hit(touch.at)) return false;
    (*listener_)->swallows = swallows_;
    touch_ = touch;
    feel(TouchPhase::Began);
    return true;
}

void Widget::takeOver() {
    (*listener_)->takeOver();
    // held_ falls before the call, so the cancel is told once and feel drops the later phases.
    if (std::exchange(held_, false)) touchHandler_(*this, TouchPhase::Cancelled);
    pressed_ = false;
}

void Widget::feel(TouchPhase phase) {
    if (phase == TouchPhase::Began) {
        // An overheard touch is not held, so its later phases stop at the check below.
        held_ = pressed_ = !touch_.overheard;
        if (held_) touchHandler_(*this, phase);
        return;
    }
    if (!held_) return;
    const bool inside = hit(touch_.at);
    if (phase == TouchPhase::Moved) {
        pressed_ = inside;
        return touchHandler_(*this, phase);
    }
    held_ = pressed_ = false;
    const bool pressed = phase == TouchPhase::Ended && inside;
    touchHandler_(*this, pressed ? phase : TouchPhase::Cancelled);
    // Asked again, since the handler may just have called setTouchable(false).
    if (pressed && touchable()) click();
}

// --- drawing

void Widget::drawTree(Canvas& canvas, const Transform& parent, std::uint8_t opacity) {
    if (!pressed_ || pressScale_ == 1) return Node::drawTree(canvas, parent, opacity);
    // Keeps the middle in place: at x 200 and scale 0.9 the shift is 20, and 200 * 0.9 + 20 is 200
    // again.
    const Vec2 middle = toParent()({size().width / 2, size().height / 2}), kept = middle * (1 - pressScale_);
    Node::drawTree(canvas, parent * Transform{pressScale_, 0, 0, pressScale_, kept.x, kept.y}, opacity);
}

// --- place and size

void Widget::onEnter() {
    // A press cut off by leaving the stage may never hear its end.
    held_ = pressed_ = false;
    listenWhenTouchable();
}

void Widget::setSize(Size size) {
    fits_ = false;
    Node::setSize(size);
}

void Widget::fit(Size content) {
    // Goes past Widget::setSize, which would clear fits_.
    if (fits_) Node::setSize(content);
}

}  // namespace engine

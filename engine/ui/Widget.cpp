#include "engine/ui/Widget.h"

#include "engine/ui/ScrollView.h"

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

// Handlers are called as copies, for the call may set another.
void Widget::click() {
    if (!enabled_) return;
    clicked();
    if (const Click call = click_) call(*this);
}

void Widget::tell(TouchPhase phase) {
    if (const TouchHandler call = touchHandler_) call(*this, phase);
}

void Widget::setEnabled(bool enabled) {
    enabled_ = enabled;
    listenWhenTouchable();
}

bool Widget::touchable() const {
    return touchable_.value_or(click_ || touchHandler_);
}

void Widget::setTouchable(bool touchable) {
    touchable_ = touchable;
    listenWhenTouchable();
}

// --- touches

void Widget::listenWhenTouchable() {
    const bool listens = touchable() && enabled_;
    if (!listener_) {
        if (!listens) return;
        listener_ = make<TouchListener>();
        listener_->began = [this](const Touch& touch) { return claim(touch); };
        const auto hear = [this](TouchPhase phase) {
            return [this, phase](const Touch& touch) {
                touch_ = touch;
                feel(phase);
            };
        };
        listener_->moved = hear(TouchPhase::Moved);
        listener_->ended = hear(TouchPhase::Ended);
        listener_->cancelled = hear(TouchPhase::Cancelled);
    }
    listener_->enabled = listens;
    if (onStage()) listen(listener_);
}

// Within a scrolling view no widget keeps a touch to itself, for the view must hear it too. The view
// remembers instead that the widgets further down are to leave it alone.
bool Widget::claim(const Touch& touch) {
    if (!hit(touch.at)) return false;
    ScrollView* scroller = nullptr;
    for (Node* above = parent(); above; above = above->parent()) {
        auto* view = cast<ScrollView>(above);
        if (!view || !view->touchable() || !view->enabled()) continue;
        if (view->widgetHasTouch_) return false;
        if (!scroller) scroller = view;
    }
    const auto* self = cast<ScrollView>(this);
    const bool keeps = swallows_ || (self && self->widgetHasTouch_);
    listener_->swallows = keeps && !scroller;
    if (scroller) scroller->widgetHasTouch_ = keeps;
    touch_ = touch;
    feel(TouchPhase::Began);
    return true;
}

void Widget::feel(TouchPhase phase) {
    if (phase == TouchPhase::Began) {
        held_ = pressed_ = true;
        return tell(phase);
    }
    if (!held_) return;
    const bool inside = hit(touch_.at);
    if (phase == TouchPhase::Moved) {
        pressed_ = inside;
        return tell(phase);
    }
    held_ = pressed_ = false;
    if (phase == TouchPhase::Cancelled || !inside) return tell(TouchPhase::Cancelled);
    tell(phase);
    if (touchable()) click();
}

void Widget::letGo() {
    if (!held_) return;
    held_ = pressed_ = false;
    tell(TouchPhase::Cancelled);
}

// --- place and size

void Widget::onEnter() {
    held_ = pressed_ = false;
    if (listener_) listen(listener_);
}

void Widget::setSize(Size size) {
    fits_ = false;
    Node::setSize(size);
}

void Widget::fit(Size content) {
    if (fits_) Node::setSize(content);
}

void Widget::placeAt(Vec2 share) {
    share_ = share;
    onParentSized();
}

void Widget::onParentSized() {
    if (!share_ || !parent()) return;
    const Size size = parent()->size();
    setPosition({share_->x * size.width, share_->y * size.height});
}

// --- copies

Own<Node> Widget::copy() const {
    auto twin = make<Widget>();
    copyTo(*twin);
    return twin;
}

void Widget::copyTo(Widget& other) const {
    Node::copyTo(other);
    other.share_ = share_;
    other.touchable_ = touchable_;
    other.enabled_ = enabled_;
    other.bright_ = bright_;
    other.swallows_ = swallows_;
    other.fits_ = fits_;
    other.listenWhenTouchable();
}

}  // namespace engine

/*
 * Scrolls by moving one inner node, which holds the children, behind a clipped window. A touch
 * passes through press(), follow() and lift(); it becomes a drag once it leaves the slack, and
 * update() measures its speed meanwhile. After the lift, update() hands over to glide(), which
 * slows the view, springs it back and ends the updates at rest. Fingers and gliding go through
 * move(), which reports the ends; jumps go through rebase(), which reports nothing and keeps a
 * running drag consistent.
 */
#include "engine/ui/ScrollView.h"

#include <algorithm>
#include <cmath>

#include "engine/draw/Canvas.h"
#include "engine/scene/Action.h"

namespace engine {
namespace {

constexpr float kSlack = 10;       // units that a finger may tremble in a click
constexpr float kCatching = 100;   // units a second; a finger that stops this means no click
constexpr float kResting = 8;      // units a second
constexpr float kFriction = 2.2f;  // shares a second
constexpr float kSpring = 11;
constexpr float kBrake = 25;

// Pulled beyond its end, a view follows ever more slowly.
constexpr float kYield = 0.55f;
// The result nears `side` but does not reach it. In a view of 200, a pull of 120 gives 200 * (1 -
// 1 / 1.33), about 50.
float stretched(float pull, float side) {
    const float way = std::abs(pull);
    return std::copysign(side * (1 - 1 / (way * kYield / side + 1)), pull);
}
// The inverse of stretched(): 49.6 in a view of 200 gives back about 120. The cap at 99 percent
// keeps the divisor above zero.
float pullBehind(float stretch, float side) {
    const float way = std::min(std::abs(stretch), side * 0.99f);
    return std::copysign((1 / (1 - way / side) - 1) * side / kYield, stretch);
}

float length(Vec2 way) {
    return std::hypot(way.x, way.y);
}

}  // namespace

class ScrollView::Inner : public Node {
public:
    Inner() = default;
    explicit Inner(const Inner&) = default;
    void onChildrenChanged() override {
        if (auto* view = cast<ScrollView>(parent())) view->innerChanged();
    }
    Own<Node> copy() const override { return make<Inner>(*this); }
};

ScrollView::ScrollView() {
    setAnchor({0, 0});
    overhear();
    setTouchable(true);
    // inner() is the first child, so this must come before anything else is added. The overridden
    // add() would look for an inner node that does not exist yet.
    Widget::add(make<Inner>(), 0, kNoTag);
}

void ScrollView::add(Own<Node> child, int z, int tag) {
    inner().add(std::move(child), z, tag);
}

void ScrollView::removeAllChildren() {
    inner().removeAllChildren();
}

void ScrollView::setWay(Way way) {
    way_ = way;
}

// --- places. What stands at the top stays there when a size changes.

void ScrollView::setSize(Size size) {
    // Taken before the size changes. Growing from 200 to 260 lifts the inner node by 60, so its
    // top keeps its distance from the view's top.
    const float taller = size.height - this->size().height;
    Widget::setSize(size);
    inner().setPosition(inner().position() + Vec2{0, taller});
    setInnerSize(inner().size());
}

void ScrollView::setInnerSize(Size size) {
    const float top = inner().position().y + inner().size().height;
    // Being at least as large as the view keeps room() from going negative, which the clamping in
    // within() relies on.
    inner().setSize({std::max(size.width, this->size().width), std::max(size.height, this->size().height)});
    rebase({inner().position().x, top - inner().size().height});
}

Vec2 ScrollView::room() const {
    return {inner().size().width - size().width, inner().size().height - size().height};
}

Vec2 ScrollView::within(Vec2 innerPosition) const {
    const Vec2 most = room();
    return {std::clamp(innerPosition.x, -most.x, 0.f), std::clamp(innerPosition.y, -most.y, 0.f)};
}

Vec2 ScrollView::placeOf(float percent) const {
    const float share = std::clamp(percent / 100, 0.f, 1.f);
    const Vec2 now = inner().position();
    if (way_ == Way::Across) return {-room().x * share, now.y};
    // The top is the lowest position: with 500 in a view of 200, 0 percent is y = -300, 50 is -150
    // and 100 is 0.
    return {now.x, -room().y * (1 - share)};
}

float ScrollView::progress() const {
    const Vec2 most = room(), now = inner().position();
    if (way_ == Way::Across) return most.x > 0 ? -now.x / most.x * 100 : 0;
    return most.y > 0 ? (now.y + most.y) / most.y * 100 : 0;
}

float ScrollView::percent() const {
    return std::clamp(progress(), 0.f, 100.f);
}

void ScrollView::stopScrolling() {
    speed_ = {};
    inner().stopActions();
}

void ScrollView::jumpTo(Vec2 innerPosition) {
    stopScrolling();
    rebase(innerPosition);
}

void ScrollView::jumpToPercent(float percent) {
    jumpTo(placeOf(percent));
}

void ScrollView::scrollTo(Vec2 innerPosition, float seconds) {
    stopScrolling();
    inner().run(moveTo(seconds, within(innerPosition)));
}

// A finger on the view goes on from the new place.
void ScrollView::rebase(Vec2 innerPosition) {
    const Vec2 place = within(innerPosition);
    // Shifts the last place by the same step, so that update() does not take the jump for speed.
    last_ = last_ + place - inner().position();
    inner().setPosition(place);
    fingerStart_ = localFrom(touch().at);
    innerStart_ = place;
}

void ScrollView::move(Vec2 innerPosition) {
    const float before = progress();
    inner().setPosition(innerPosition);
    const float after = progress();
    const Vec2 speed = speed_;
    // Counts the crossing, not the stay: a view already at or beyond an end does not report it
    // again. The handler runs after the move, so it sees the new place and may jump from there.
    if (before > 0 && after <= 0) reached_(*this, End::Top);
    if (before < 100 && after >= 100) reached_(*this, End::Bottom);
    if (inner().position() != innerPosition) speed_ = speed;  // refilled: it runs on
}

// --- the finger

void ScrollView::feel(TouchPhase phase) {
    before_(*this, phase);
    Widget::feel(phase);
    switch (phase) {
        case TouchPhase::Began:
            press();
            break;
        case TouchPhase::Moved:
            follow();
            break;
        default:
            lift();
    }
    after_(*this, phase);
}

void ScrollView::press() {
    // Must be read before stopScrolling(), which clears both the action and the speed.
    const bool caught = inner().moving() || length(speed_) > kCatching;
    stopScrolling();
    down_ = true;
    dragging_ = false;
    fingerStart_ = localFrom(touch().at);
    last_ = inner().position();
    wantUpdates();
    if (caught) drag();
}

bool ScrollView::wants(Vec2 way) const {
    const Vec2 most = room();
    // A direction without room counts only if the view may bounce. Otherwise the finger is left to
    // another view.
    const float x = bounces_ || most.x > 0 ? std::abs(way.x) : 0;
    const float y = bounces_ || most.y > 0 ? std::abs(way.y) : 0;
    if (way_ == Way::Both) return std::max(x, y) > kSlack;
    return way_ == Way::Down ? y > kSlack && y >= std::abs(way.x) : x > kSlack && x >= std::abs(way.y);
}

// From now on nobody else follows this finger: neither the widgets inside nor the views around.
void ScrollView::drag() {
    takeOver();
    dragging_ = true;
    // Starts again from here, so the slack already covered does not make the view leap. If it was
    // caught while stretched, the stretch is turned back into a pull, and follow() then finds the
    // same place again.
    fingerStart_ = localFrom(touch().at);
    const Vec2 now = inner().position(), inside = within(now);
    innerStart_ = inside + Vec2{pullBehind(now.x - inside.x, size().width),
                                pullBehind(now.y - inside.y, size().height)};
}

void ScrollView::follow() {
    if (!down_) return;
    const Vec2 way = localFrom(touch().at) - fingerStart_;
    if (!dragging_) {
        if (wants(way)) drag();
        return;
    }
    Vec2 to = innerStart_;
    if (way_ != Way::Down) to.x += way.x;
    if (way_ != Way::Across) to.y += way.y;
    const Vec2 inside = within(to), beyond = to - inside;
    if (!bounces_) return move(inside);
    move(inside + Vec2{stretched(beyond.x, size().width), stretched(beyond.y, size().height)});
}

void ScrollView::lift() {
    down_ = false;
    // The flag is cleared before settle() runs. A mere tap does not get there, but a tap that
    // caught a moving view does, since press() made it a drag.
    if (std::exchange(dragging_, false)) settle();
}

void ScrollView::onLeave() {
    // Stops the run and brings a stretched view back within its ends at once.
    jumpTo(inner().position());
}

// No finger is on it, though one may have been when it left, or on the view that it is a copy of.
void ScrollView::onEnter() {
    Widget::onEnter();
    down_ = dragging_ = false;
    speed_ = {};
}

// --- running on and springing back

void ScrollView::update(float seconds) {
    if (seconds <= 0) return;
    if (!down_) return glide(seconds);
    constexpr float kNews = 0.6f;
    const Vec2 way = inner().position() - std::exchange(last_, inner().position());
    // Mixes 60 percent of this frame's speed with 40 of the old. From rest, 10 units in 0.02
    // seconds give 300, then 420; under a still finger the speed soon fades.
    speed_ = speed_ * (1 - kNews) + way * (kNews / seconds);
}

void ScrollView::glide(float seconds) {
    if (inner().moving()) return;
    const Vec2 to = inner().position() + speed_ * seconds, inside = within(to);
    const Vec2 beyond = bounces_ ? (to - inside) * std::exp(-kSpring * seconds) : Vec2{};
    const auto slowed = [&](float speed, bool outside) {
        if (outside && !bounces_) return 0.f;
        return speed * std::exp(-(outside ? kBrake : kFriction) * seconds);
    };
    // Set before move(), whose handler may jump and so clear the speed; move() puts it back.
    speed_ = {slowed(speed_.x, to.x != inside.x), slowed(speed_.y, to.y != inside.y)};

    // Both must be small, or a view would stop while still stretched. It then lands exactly on the
    // inside place.
    const bool rests = length(speed_) < kResting && length(beyond) < 0.5f;
    if (rests) speed_ = {};
    wantUpdates(!rests);
    move(rests ? inside : inside + beyond);
}

// --- drawing

void ScrollView::drawTree(Canvas& canvas, const Transform& parent, std::uint8_t opacity) {
    if (!visible()) return;
    const Transform place = parent * toParent();
    const Size view = size(), all = inner().size();
    canvas.clip(place.box({0, 0, view.width, view.height}));
    Widget::drawTree(canvas, parent, opacity);

    const bool across = way_ == Way::Across;
    const float side = across ? view.width : view.height, whole = across ? all.width : all.height;
    if (showsBar_ && whole > side && (dragging_ || speed_ != Vec2{})) {
        constexpr float kThick = 4, kGap = 3;
        // A view of 200 over 500 gets a bar of 80, which travels the other 120.
        const float length = side * side / whole, way = (side - length) * percent() / 100;
        const Vec2 corner = across ? Vec2{way, kGap} : Vec2{view.width - kThick - kGap, side - length - way};
        canvas.fill(across ? Size{length, kThick} : Size{kThick, length},
                    place * Transform{1, 0, 0, 1, corner.x, corner.y}, {60, 50, 40, 140});
    }
    canvas.unclip();
}

}  // namespace engine

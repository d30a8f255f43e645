// A window onto something larger, moved by the finger as on any phone: it runs on when the finger lifts, and
// springs back from beyond its ends.
//
//     view->setInnerSize({600, 1200});
//     view->add(picture);              // lies in `inner()`, which moves; positions count from its lower left
//
// Widgets inside can be pressed; once the finger has moved far enough to scroll, their press is over and no
// click follows. A view that scrolls another way than the view around it leaves the finger to that one.
#pragma once

#include "engine/ui/Widget.h"

namespace engine {

class ScrollView : public Widget {
public:
    enum class Way { Down, Across, Both };
    enum class End { Top, Bottom };  // across: left and right

    ScrollView();
    explicit ScrollView(const ScrollView&) = default;

    Node& inner() { return *children().front(); }
    const Node& inner() const { return *children().front(); }
    void setInnerSize(Size size);  // never smaller than the view
    void setSize(Size size) override;
    using Widget::add;
    void add(Own<Node> child, int z, int tag) override;
    void removeAllChildren() override;

    Way way() const { return way_; }
    virtual void setWay(Way way);
    void setBounce(bool on) { bounces_ = on; }
    void setScrollBar(bool on) { showsBar_ = on; }

    // Where `inner()` stands: {0, 0} shows its lower left corner. Places beyond the ends are brought back.
    void jumpTo(Vec2 innerPosition);
    void scrollTo(Vec2 innerPosition, float seconds);
    void jumpToPercent(float percent);  // 0: the top (the left end), 100: the bottom (the right end)
    void jumpToTop() { jumpToPercent(0); }
    void jumpToBottom() { jumpToPercent(100); }
    void scrollToTop(float seconds) { scrollTo(placeOf(0), seconds); }
    float percent() const;
    void stopScrolling();

    // The player has scrolled to an end. The call may refill the view and jump elsewhere; the finger goes on.
    void onEnd(std::function<void(ScrollView&, End)> reached) { reached_ = std::move(reached); }
    // Every touch inside, as it comes, before and after the view follows it. The widgets in the view have
    // heard it by then.
    void beforeTouch(TouchHandler handler) { before_ = std::move(handler); }
    void afterTouch(TouchHandler handler) { after_ = std::move(handler); }

    void update(float seconds) override;
    void onEnter() override;
    void onLeave() override;
    Own<Node> copy() const override { return make<ScrollView>(*this); }

protected:
    virtual void innerChanged() {}  // children came or went
    virtual void settle() {}        // the finger has lifted after scrolling
    Vec2 speed() const { return speed_; }
    Vec2 dragged() const { return inner().position() - innerStart_; }  // by the latest finger
    void feel(TouchPhase phase) override;
    void drawTree(Canvas& canvas, const Transform& parent, std::uint8_t opacity) override;
    bool admits(Vec2 world) const override { return hit(world); }

private:
    class Inner;

    Vec2 room() const;  // how far it can scroll
    Vec2 within(Vec2 innerPosition) const;
    Vec2 placeOf(float percent) const;
    float progress() const;  // in percent; beyond 0 and 100 where it is stretched

    void press();
    void follow();
    void lift();
    bool wants(Vec2 way) const;
    void drag();
    void glide(float seconds);
    void move(Vec2 innerPosition);
    void rebase(Vec2 innerPosition);

    Handler<ScrollView&, End> reached_;
    Handler<Widget&, TouchPhase> before_, after_;
    // Of the drag, in the view's own units.
    Vec2 fingerStart_, innerStart_;
    Vec2 speed_, last_;  // units a second; where it stood a frame ago
    Way way_ = Way::Down;
    bool bounces_ = true, showsBar_ = true;
    bool down_ = false, dragging_ = false;  // the finger
};

}  // namespace engine

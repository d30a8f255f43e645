/*
 * Plays fingers and frames on a stage and checks where the views end up and which clicks and calls
 * come out. One fixture holds a list whose rows note their clicks, the other a page view with
 * three scrolling pages. y grows upwards, so a finger moving up scrolls towards the bottom. The
 * expected numbers rest on the slack of 10 units and on the step that leaves it being used up
 * before the view moves.
 */
#include "engine/ui/ScrollView.h"

#include "engine/scene/StageTest.h"
#include "engine/ui/Button.h"
#include "engine/ui/ListView.h"
#include "engine/ui/PageView.h"
#include "engine/ui/Panel.h"

namespace engine {
namespace {

using testing::ElementsAre;
using testing::FloatNear;

// A list of ten rows of 50 in a view of 200, standing at {100, 100}.
struct ScrollViewTest : StageTest {
    ScrollViewTest() {
        list->setSize({300, 200});
        list->setPosition({100, 100});
        for (int i = 0; i < 10; ++i) list->add(row(i));
        open().add(list);
    }
    Own<Node> row(int number) {
        auto button = make<Button>();
        button->setSize({300, 50});
        button->onClick([this, number](Widget&) { clicks.push_back(number); });
        return button;
    }
    // From the top of the list.
    float scrolled() const { return list->inner().position().y + list->inner().size().height - 200; }

    // Leaves the finger down, so a lift() has to follow. One frame passes after each step, which
    // gives the view a speed. The parameter hides the inherited frames(), hence the full name in
    // the loop.
    static void drag(Vec2 from, Vec2 way, int frames = 5) {
        finger(TouchPhase::Began, from);
        for (int i = 1; i <= frames; ++i) {
            finger(TouchPhase::Moved, from + way * (float(i) / float(frames)));
            StageTest::frames();
        }
    }
    static void lift(Vec2 at) { finger(TouchPhase::Ended, at); }

    std::vector<int> clicks;
    const Own<ListView> list = make<ListView>();
};

TEST_F(ScrollViewTest, ScrollsUnderItsRowsWhetherTheySwallowOrNot) {
    for (const bool swallow : {true, false}) {
        SCOPED_TRACE(swallow);
        list->jumpToTop();
        for (auto& child : list->inner().children()) cast<Widget>(child)->setSwallow(swallow);
        // Steps of 12: the first leaves the slack and starts the drag, the other four scroll by
        // 48.
        drag({200, 150}, {0, 60});
        EXPECT_GT(scrolled(), 40);
        lift({200, 210});
        seconds(3);
        EXPECT_THAT(clicks, ElementsAre()) << "a scroll is no click";
        tap({200, 290});
        EXPECT_EQ(clicks.size(), 1u);
        clicks.clear();
    }
}

TEST_F(ScrollViewTest, OnlyTheTopmostOfItsWidgetsHearsATouch) {
    auto gift = make<Button>();
    gift->setSize({40, 40});
    gift->setPosition({20, 25});
    gift->onClick([this](Widget&) { clicks.push_back(99); });
    list->item(0)->add(gift);
    tap(*gift);
    EXPECT_THAT(clicks, ElementsAre(99));
    tap({300, 275});
    EXPECT_THAT(clicks, ElementsAre(99, 0));
}

TEST_F(ScrollViewTest, RowsOutsideTheViewCannotBePressed) {
    // Row 4 reaches from 50 to 100 here, so it lies under this finger, but the view begins at 100.
    // At the bottom, row 9 takes the place from 100 to 150.
    tap({200, 90});
    EXPECT_THAT(clicks, ElementsAre());
    list->jumpToBottom();
    tap({200, 110});
    EXPECT_THAT(clicks, ElementsAre(9));
}

TEST_F(ScrollViewTest, RunsOnAfterAFlickAndStopsAtItsEnd) {
    drag({200, 150}, {0, 60}, 3);
    const float atLift = scrolled();
    lift({200, 210});
    frames(3);
    EXPECT_GT(scrolled(), atLift + 30);
    tap({200, 200});  // catches it
    const float caught = scrolled();
    seconds(1);
    EXPECT_FLOAT_EQ(scrolled(), caught);
    EXPECT_THAT(clicks, ElementsAre()) << "the finger that stops a list presses nothing";

    // Even if the first of three steps goes to the slack, the other two pull by 113. Five such
    // flicks go well past the 300 there are, and the list must spring back to exactly that.
    for (int i = 0; i < 5; ++i) {
        drag({200, 120}, {0, 170}, 3);
        lift({200, 290});
    }
    seconds(3);
    EXPECT_FLOAT_EQ(scrolled(), 300);
}

TEST_F(ScrollViewTest, SpringsBackFromBeyondItsEndUnlessItMayNotLeaveIt) {
    // Steps of 24: one goes to the slack and 96 pull beyond the top, which stretched() turns into
    // about 42 in a view of 200.
    drag({200, 250}, {0, -120});
    EXPECT_LT(scrolled(), -20);
    EXPECT_GT(scrolled(), -110) << "it follows ever more slowly";
    lift({200, 130});
    seconds(2);
    EXPECT_FLOAT_EQ(scrolled(), 0);

    list->setBounce(false);
    drag({200, 250}, {0, -120});
    EXPECT_FLOAT_EQ(scrolled(), 0);
    lift({200, 130});
}

TEST_F(ScrollViewTest, TellsItsEndsAndMayBeRefilledByTheCall) {
    std::vector<ScrollView::End> ends;
    list->onEnd([&](ScrollView& view, ScrollView::End end) {
        ends.push_back(end);
        if (ends.size() == 1) view.jumpToPercent(50);
    });
    list->jumpToBottom();
    EXPECT_THAT(ends, ElementsAre()) << "the player did not do it";
    // 90 percent is 270 of 300, so 30 units of drag reach the bottom. The call then jumps to 150,
    // and the rest of the way counts from there. The tolerance allows for what the slack takes.
    list->jumpToPercent(90);
    drag({200, 120}, {0, 60}, 6);  // reaches the bottom after half the way, and goes on from the middle
    EXPECT_THAT(ends, ElementsAre(ScrollView::End::Bottom));
    EXPECT_THAT(scrolled(), FloatNear(170, 15));
    lift({200, 180});
    // Two flicks are enough to pass the top from here. The third begins at or beyond it, so it
    // must not report the end a second time.
    for (int i = 0; i < 3; ++i) {
        drag({200, 280}, {0, -170}, 3);
        lift({200, 110});
    }
    EXPECT_THAT(ends, ElementsAre(ScrollView::End::Bottom, ScrollView::End::Top));
}

TEST_F(ScrollViewTest, HooksHearEveryTouchAroundTheViewsOwnMoveAndAfterTheRows) {
    std::vector<std::string> heard;
    const auto note = [&](const std::string& when) {
        return [&heard, when](Widget&, TouchPhase phase) {
            heard.push_back(when + (phase == TouchPhase::Began ? " began" : " ended"));
        };
    };
    list->beforeTouch(note("before"));
    list->afterTouch(note("after"));
    cast<Widget>(list->item(0))->onClick([&](Widget&) { heard.emplace_back("click"); });
    tap({200, 280});
    EXPECT_THAT(heard, ElementsAre("before began", "after began", "click", "before ended", "after ended"));
}

TEST_F(ScrollViewTest, GoesOnScrollingWhenTheRowUnderTheFingerIsRemoved) {
    drag({200, 250}, {0, 30}, 3);
    // The row that was pressed goes away in the middle of the touch. The last 10 units of the
    // finger must still move the list.
    list->removeItem(0);
    const float before = scrolled();
    finger(TouchPhase::Moved, {200, 290});
    EXPECT_GT(scrolled(), before);
    lift({200, 290});
}

TEST_F(ScrollViewTest, ATurnedListScrollsAlongItsOwnWay) {
    list->setRotation(90);  // its top points to the right
    list->setPosition({100, 500});
    frames();
    // The list's height now lies along x, so 80 units to the right are a pull towards its top: 16
    // for the slack, 64 scrolled.
    drag({150, 350}, {80, 0});
    EXPECT_GT(scrolled(), 50);
    lift({230, 350});
}

TEST_F(ScrollViewTest, ItemsFollowOneAnotherAndStayInViewWhenOthersCome) {
    EXPECT_EQ(list->count(), 10);
    EXPECT_EQ(list->indexOf(list->item(3)), 3);
    EXPECT_EQ(list->indexOf(list.get()), -1);
    EXPECT_EQ(list->item(10), nullptr);
    EXPECT_EQ(list->item(0)->box(), (Rect{0, 450, 300, 50}));

    // Puts item 2 at the top of the view. An eleventh row makes the inner node 50 higher and lifts
    // the items by as much, so its position has to drop by 50 for nothing to move on the screen.
    list->jumpTo({0, -200});
    const Vec2 seen = middle(*list->item(2));
    list->add(row(10));
    EXPECT_EQ(middle(*list->item(2)), seen);

    // Eleven rows of 50 and ten gaps of 10 make 650; the second row stands at 650 - 50 - 10 - 50 =
    // 540.
    list->setGap(10);
    EXPECT_EQ(list->item(1)->box(), (Rect{0, 540, 300, 50}));
    list->removeItem(0);
    list->removeLast();
    EXPECT_EQ(list->count(), 9);
    list->setSide(Flow::Side::End);
    // Now 80 + 8 * 50 + 8 * 10 = 560 high, so the first item stands at 480, and at the right end,
    // 300 - 100 = 200.
    cast<Widget>(list->item(0))->setSize({100, 80});
    list->refresh();
    EXPECT_EQ(list->item(0)->box(), (Rect{200, 480, 100, 80}));
    list->setWay(ScrollView::Way::Across);
    EXPECT_EQ(list->item(1)->box().x, 110);
    list->removeItems();
    EXPECT_EQ(list->inner().size(), list->size());
}

TEST_F(ScrollViewTest, PercentsCountFromTheTop) {
    list->jumpToPercent(0);
    EXPECT_EQ(scrolled(), 0);
    list->jumpToPercent(50);
    EXPECT_EQ(scrolled(), 150);
    EXPECT_EQ(list->percent(), 50);
    list->jumpToPercent(250);
    EXPECT_EQ(scrolled(), 300);
    // This only starts the action; the place changes once frames pass.
    list->scrollToTop(0.1f);
    EXPECT_EQ(scrolled(), 300);
    seconds(0.2f);
    EXPECT_EQ(scrolled(), 0);
}

struct PageViewTest : StageTest {
    PageViewTest() {
        pages->setSize({300, 200});
        for (int i = 0; i < 3; ++i) {
            auto list = make<ScrollView>();
            list->setSize({300, 200});
            list->setInnerSize({300, 500});
            pages->add(list);
        }
        pages->onTurn([this](PageView& view) { turns.push_back(view.page()); });
        open().add(pages);
    }
    // Waits a second after the lift, so that the page has come to rest before anything is checked.
    static void swipe(Vec2 from, Vec2 way) {
        finger(TouchPhase::Began, from);
        for (int i = 1; i <= 4; ++i) {
            finger(TouchPhase::Moved, from + way * (float(i) / 4));
            frames();
        }
        finger(TouchPhase::Ended, from + way);
        seconds(1);
    }
    ScrollView& page(int index) const { return *cast<ScrollView>(pages->inner().children()[index]); }

    const Own<PageView> pages = make<PageView>();
    std::vector<int> turns;
};

TEST_F(PageViewTest, EachWayOfTheFingerBelongsToTheViewThatScrollsIt) {
    swipe({150, 100}, {0, 60});
    EXPECT_GT(page(0).percent(), 0);
    EXPECT_EQ(pages->page(), 0);
    const float before = page(0).percent();
    // The first step is 30 across and 2.5 down or up, so the outer view takes the finger. The 10
    // units of height in the whole swipe must not scroll the page.
    swipe({250, 100}, {-120, 10});
    EXPECT_EQ(pages->page(), 1);
    EXPECT_EQ(page(0).percent(), before);
    EXPECT_EQ(pages->inner().position(), (Vec2{-300, 0}));
}

TEST_F(PageViewTest, ASlowFingerTurnsItAfterAShareOfItsWidth) {
    const auto turns = [this](float share, float way) {
        pages->setTurnAfter(share);
        pages->jumpToPage(1);
        // The first 20 units, in the direction of the way, use up the slack. The drag starts at
        // 150, so `way` is exactly what the page is pulled by.
        const float grasp = way < 0 ? -20 : 20;
        finger(TouchPhase::Began, {150 - grasp, 100});
        // Page 1 has a neighbour on either side, so neither direction is stretched.
        finger(TouchPhase::Moved, {150, 100});
        finger(TouchPhase::Moved, {150 + way, 100});
        // Held still, the finger loses its speed, and only the distance decides.
        seconds(1);  // at rest
        finger(TouchPhase::Ended, {150 + way, 100});
        seconds(1);
        return pages->page() - 1;
    };
    // Half of 300 is 150, between 145 and 155; a fifth is 60, between 55 and 65.
    EXPECT_EQ(turns(0.5f, -145), 0);
    EXPECT_EQ(turns(0.5f, 155), -1);
    EXPECT_EQ(turns(0.2f, -55), 0);
    EXPECT_EQ(turns(0.2f, -65), 1);
    EXPECT_EQ(turns(0.2f, 65), -1);
}

TEST_F(PageViewTest, ATapOnATurningPageLetsItGoOn) {
    for (const float share : {0.5f, 0.2f}) {
        pages->setTurnAfter(share);
        // Catches the turn at eleven different moments. The finger does not move, yet the page
        // must not stay between two places or fall back.
        for (int frame = 1; frame < 12; ++frame) {
            pages->jumpToPage(0);
            pages->scrollToPage(1);
            frames(frame);
            finger(TouchPhase::Began, {150, 100});
            finger(TouchPhase::Ended, {150, 100});
            seconds(1);
            EXPECT_EQ(pages->page(), 1) << share << " after frame " << frame;
        }
    }
}

TEST_F(PageViewTest, AButtonAboveAnInnerViewKeepsThePressFromIt) {
    std::string heard;
    const auto button = [&](const char* name) {
        auto made = make<Button>();
        made->setSize({100, 100});
        made->onClick([&heard, name](Widget&) { heard += name; });
        return made;
    };
    // Both panels have no flow, so their children may lie over one another. The cover comes later
    // and so lies above; while empty it lets the press through to the list.
    const auto page = make<Panel>(), cover = make<Panel>();
    const auto list = make<ScrollView>();
    list->setSize({300, 200});
    list->add(button("below"));
    page->add(list);
    page->add(cover);
    pages->add(page);
    pages->jumpToPage(3);
    tap({10, 10});
    cover->add(button("above"));
    tap({10, 10});
    EXPECT_EQ(heard, "belowabove");
}

TEST_F(PageViewTest, TurnsOnePageAndNeverBeyondTheLast) {
    pages->scrollToPage(2);
    swipe({250, 100}, {-200, 0});
    EXPECT_EQ(pages->page(), 2);
    swipe({50, 100}, {200, 0});
    pages->scrollToPage(7);
    pages->jumpToPage(0);
    // The turn to 2, one page back, and 2 again for the page 7 that does not exist. The swipe
    // beyond the last page and the jump to 0 add nothing.
    EXPECT_THAT(turns, ElementsAre(2, 1, 2));
}

}  // namespace
}  // namespace engine

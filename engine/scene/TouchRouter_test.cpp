/*
 * Plays fingers, keys and passing time to a stage and compares the text that its nodes wrote down.
 * Squares append their name and a sign to one string, heard: + when a touch begins on them, ~ when
 * it moves, - when it ends, x when it is cancelled. One comparison thus checks who was told, in
 * which order, and who was left out. drag() and tapAfter() empty the string before they touch;
 * tests that move fingers themselves collect everything.
 */
#include "engine/scene/TouchRouter.h"

#include "engine/scene/StageTest.h"

namespace engine {
namespace {

struct TouchTest : StageTest {
    Scene& scene = open();
    std::string heard;
    std::map<std::string, Own<TouchListener>> listeners;

    // A square of 100 at a place, which writes down what it hears.
    Own<Node> square(const std::string& name, Vec2 at, bool claims = true, bool swallows = true) {
        auto node = make<Node>();
        node->setName(name);
        node->setPosition(at);
        node->setSize({100, 100});
        auto listener = make<TouchListener>();
        listener->swallows = swallows;
        // raw must not be an Own: the node holds this listener, which would then hold the node. So
        // began may only run while the node lives.
        listener->began = [this, name, claims, raw = node.get()](const Touch& touch) {
            if (!raw->hit(touch.at)) return false;
            // Written before the answer, so a + does not mean that the touch was claimed.
            heard += name + "+ ";
            return claims;
        };
        listener->moved = [this, name](const Touch&) { heard += name + "~ "; };
        listener->ended = [this, name](const Touch&) { heard += name + "- "; };
        listener->cancelled = [this, name](const Touch&) { heard += name + "x "; };
        node->listen(listener);
        listeners[name] = listener;
        return node;
    }
    TouchListener& listenerOf(const std::string& name) { return *listeners.at(name); }
    std::string drag(Vec2 at) {
        heard.clear();
        finger(TouchPhase::Began, at);
        // 50 + 500 = 550 is far outside the square: who claimed the touch has to hear the rest of
        // it wherever it goes.
        finger(TouchPhase::Moved, at + Vec2{500, 0});
        finger(TouchPhase::Ended, at + Vec2{500, 0});
        return heard;
    }
};

TEST_F(TouchTest, ClaimingAndSwallowingAreTwoThings) {
    scene.add(square("below", {0, 0}));
    scene.add(square("looks", {0, 0}, false), 1);
    scene.add(square("row", {0, 0}, true, false), 2);
    scene.add(square("beside", {300, 0}), 3);
    // row claims without swallowing, so looks is asked; looks swallows but does not claim, so
    // below is asked too. Only the two that claimed hear the rest.
    EXPECT_EQ(drag({50, 50}), "row+ looks+ below+ row~ below~ row- below- ");
    EXPECT_EQ(drag({350, 50}), "beside+ beside~ beside- ");
}

TEST_F(TouchTest, WhoOverhearsHearsWhatANodeInsideSwallowsAndNothingElse) {
    auto list = square("list", {0, 0}), cover = square("cover", {0, 0});
    listenerOf("list").overhears = true;
    list->add(square("button", {0, 0}));
    scene.add(square("below", {0, 0}));
    scene.add(list);
    // button is a child of list and swallows the touch, which list hears all the same; below does
    // not lie around button and gets nothing.
    EXPECT_EQ(drag({50, 50}), "button+ list+ button~ list~ button- list- ");
    scene.add(cover);
    EXPECT_EQ(drag({50, 50}), "cover+ cover~ cover- ");
}

TEST_F(TouchTest, WhoTakesATouchOverIsAloneWithIt) {
    auto board = square("board", {0, 0}, true, false), piece = square("piece", {0, 0}, true, false);
    scene.add(square("below", {0, 0}));
    scene.add(board);
    scene.add(piece);
    TouchListener& zoom = listenerOf("board");
    // The capture copies the recording function before the new one replaces it, so the board still
    // writes its ~.
    zoom.moved = [&, moved = zoom.moved](const Touch& touch) {
        moved(touch);
        zoom.takeOver();
    };
    // piece is above and hears the move first. Then board takes over within its own call, and
    // below gets its x without ever having heard the move.
    EXPECT_EQ(drag({50, 50}), "piece+ board+ below+ piece~ board~ piecex belowx board- ");

    zoom.began = [&](const Touch&) {
        zoom.takeOver();
        return true;
    };
    EXPECT_EQ(drag({50, 50}), "piece+ piecex board~ board- ") << "nobody below is asked any more";
}

TEST_F(TouchTest, TheTopmostDrawnNodeComesFirst) {
    auto lower = square("lower", {0, 0}, false), upper = square("upper", {0, 0}, false);
    lower->add(square("button", {0, 0}, false));
    lower->add(square("backdrop", {0, 0}, false), -1);
    scene.add(lower);
    scene.add(upper);
    // None claims, so all are asked. backdrop has z -1 and is drawn behind its own parent, so it
    // comes last.
    EXPECT_EQ(drag({50, 50}), "upper+ button+ lower+ backdrop+ ");
    lower->setZ(1);
    lower->find("button")->setVisible(false);
    EXPECT_EQ(drag({50, 50}), "lower+ backdrop+ upper+ ");
}

TEST_F(TouchTest, AClipKeepsOutsideTouchesFromItsChildren) {
    auto clip = make<Clip>();
    clip->setSize({100, 100});
    clip->add(square("row", {0, 50}));
    scene.add(clip);
    // row reaches from 50 to 150, so 120 lies on it but outside the clip, which ends at 100; 80
    // lies in both.
    EXPECT_EQ(drag({50, 120}), "");
    EXPECT_EQ(drag({50, 80}), "row+ row~ row- ");
}

TEST_F(TouchTest, ListenersThatGoMeanwhileHearNoMore) {
    auto below = square("below", {0, 0});
    scene.add(below);
    auto above = make<Node>();
    auto listener = make<TouchListener>();
    listener->swallows = false;
    listener->began = [&](const Touch&) {
        // above is asked first and takes below off the stage before its turn. The test's own
        // pointer keeps below alive, so leaving alone must silence it.
        below->removeFromParent();
        return true;
    };
    listener->moved = [&](const Touch&) {
        heard += "moved ";
        above->stopListening();
    };
    listener->ended = [&](const Touch&) { heard += "ended "; };
    above->listen(listener);
    scene.add(above);
    EXPECT_EQ(drag({50, 50}), "moved ");
}

// A shop with a card in it; a tap on the card opens an offer above all, and one there closes it.
struct DoubleTapTest : TouchTest {
    Own<Node> shop = square("shop", {0, 0}), card = square("card", {0, 0}), offer = square("offer", {0, 0});

    DoubleTapTest() {
        shop->add(card);
        scene.add(shop);
        seconds(1);
    }
    std::string tapAfter(float pause, Vec2 at = {50, 50}) {
        seconds(pause);
        heard.clear();
        tapAgain(at);
        return heard;
    }
};

TEST_F(DoubleTapTest, MeansWhatTheFirstTapHit) {
    listenerOf("card").ended = [&](const Touch&) { scene.add(offer); };
    tapAfter(1);
    // The pauses add up to 0.6 s, but each tap continues the row that began on the card, and the
    // offer does not lie around the card.
    for (const float pause : {0.1f, 0.2f, 0.3f}) EXPECT_EQ(tapAfter(pause), "") << "the offer is unread";
    EXPECT_EQ(tapAfter(0.4f), "offer+ offer- ");

    offer->removeFromParent();
    EXPECT_EQ(tapAfter(0.3f), "") << "what lay beneath";
    EXPECT_EQ(tapAfter(0.1f, {95, 50}), "card+ ") << "elsewhere";
}

TEST_F(DoubleTapTest, OfWhoTapsOnAndOnIsHeardAfterAWhile) {
    for (const float pause : {0.1f, 0.2f, 0.3f}) {
        SCOPED_TRACE(pause);
        offer = square("offer", {0, 0});
        listenerOf("card").ended = [&](const Touch&) { scene.add(offer); };
        tapAfter(1);
        // The time from the first tap to the one in the loop's condition. With 0.3 it can stop at
        // 0.9 or 1.2, and only 0.9 is within 0.8 to 1.1.
        float waited = pause;
        while (tapAfter(pause).empty() && waited < 2) waited += pause;
        EXPECT_NEAR(waited, 0.95f, 0.15f);
        offer->removeFromParent();
    }
}

TEST_F(DoubleTapTest, IsHeardByTheSameAndByWhatLiesAroundIt) {
    EXPECT_EQ(tapAfter(0), "card+ card- ");
    EXPECT_EQ(tapAfter(0.033f), "card+ card- ");
    card->setVisible(false);
    EXPECT_EQ(tapAfter(0.2f), "shop+ shop- ");
    shop->add(square("next page", {0, 0}));
    EXPECT_EQ(tapAfter(0.2f), "") << "in the same shop, but not what he began with";
    EXPECT_EQ(tapAfter(0.4f), "next page+ next page- ");
}

TEST_F(DoubleTapTest, OnNeighboursIsTwoTaps) {
    const auto next = square("next", {100, 0});
    shop->add(next);
    seconds(1);
    tapAfter(1, {90, 50});
    // 15 units across the border at 100 are still taken for one place; 25 units, from 90 to 115,
    // are not.
    EXPECT_EQ(tapAfter(0.033f, {105, 50}), "") << "the finger has trembled";
    tapAfter(1, {90, 50});
    EXPECT_EQ(tapAfter(0.033f, {115, 50}), "next+ next- ");
    EXPECT_EQ(tapAfter(0.033f, {115, 50}), "next+ next- ");
    EXPECT_EQ(tapAfter(0.033f, {90, 50}), "card+ card- ");

    listenerOf("card").ended = [&](const Touch&) { card->removeFromParent(); };
    tapAfter(1, {90, 50});
    EXPECT_EQ(tapAfter(0.1f, {115, 50}), "") << "what he aimed at is gone";
}

TEST_F(DoubleTapTest, WhoHearsAllTouchesMakesNoDifference) {
    const auto board = square("board", {500, 0}, true, false);  // which lies elsewhere
    // Claims every touch, wherever it is, and writes no +.
    listenerOf("board").began = [](const Touch&) { return true; };
    scene.add(board);
    listenerOf("card").ended = [&](const Touch&) { card->removeFromParent(); };
    shop->add(square("door", {0, 0}));
    // door was added later and would cover the card at the same z.
    card->setZ(1);
    tapAfter(1);
    EXPECT_EQ(tapAfter(0.2f).find("door"), std::string::npos);
    EXPECT_EQ(tapAfter(0.4f), "door+ board- door- ");
    EXPECT_EQ(tapAfter(0.2f), "door+ board- door- ");
}

TEST_F(DoubleTapTest, ADragIsNoTap) {
    drag({50, 50});
    card->removeFromParent();
    shop->add(square("next", {0, 0}));
    heard.clear();
    stage().touch(TouchPhase::Began, stage().toFrame()({550, 50}));
    EXPECT_EQ(tapAfter(0), "next+ next- ");
}

TEST_F(DoubleTapTest, WhatHasJustOpenedHearsNothingYet) {
    scene.add(offer);
    EXPECT_EQ(tapAfter(0.2f), "");
    EXPECT_EQ(tapAfter(0.1f, {5, 5}), "offer+ offer- ");
}

TEST_F(TouchTest, OneFingerAtATime) {
    scene.add(square("a", {0, 0}));
    finger(TouchPhase::Began, {50, 50}, 0);
    finger(TouchPhase::Began, {50, 50}, 1);
    finger(TouchPhase::Ended, {50, 50}, 1);
    finger(TouchPhase::Began, {60, 50}, 0);  // the end of the first got lost
    finger(TouchPhase::Cancelled, {60, 50}, 0);
    // Finger 1 leaves no trace while finger 0 is down. The second Began of finger 0 cancels its
    // first touch, hence ax before a+.
    EXPECT_EQ(heard, "a+ ax a+ ax ");
}

TEST_F(TouchTest, TellsWhereItStartedAndWhatChanged) {
    Touch last;
    auto listener = make<TouchListener>();
    listener->began = [](const Touch&) { return true; };
    listener->moved = [&](const Touch& touch) { last = touch; };
    scene.listen(listener);
    finger(TouchPhase::Began, {100, 100});
    finger(TouchPhase::Moved, {110, 100});
    finger(TouchPhase::Moved, {110, 130});
    EXPECT_NEAR(last.start.y, 100, 1e-3);
    EXPECT_NEAR(last.delta().x, 0, 1e-3);
    // delta() is the step since the last event, 130 - 100 = 30, so x is 0 although the finger has
    // moved 10 since the start.
    EXPECT_NEAR(last.delta().y, 30, 1e-3);
}

TEST_F(TouchTest, EveryListenerOnStageHearsAKeyTopmostFirst) {
    auto low = make<Node>(), high = make<Node>();
    low->onKey([&](int code) { heard += "low" + std::to_string(code) + " "; });
    high->onKey([&](int) {
        heard += "high ";
        high->removeFromParent();
    });
    low->setVisible(false);
    scene.add(low);
    scene.add(high);
    stage().releaseKey(kBackKey);
    stage().releaseKey(4);
    // high removes itself while the first key is being handed round, and low must still get it.
    // Unlike a touch, a key reaches an invisible node.
    EXPECT_EQ(heard, "high low6 low4 ");
}

}  // namespace
}  // namespace engine

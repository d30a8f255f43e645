/*
 * Checks the node tree: transforms, drawing order, search, following sizes, copies, clean-up and
 * the stage hooks. The earlier tests build small trees by hand and need no open scene; those of
 * clean-up and hooks put nodes on a stage. There a `Witness` writes what it hears into a shared
 * string, so one comparison covers both which hooks ran and in what order.
 */
#include "engine/scene/Node.h"

#include "engine/assets/Log.h"
#include "engine/loop/Ticker.h"
#include "engine/scene/Action.h"
#include "engine/scene/StageTest.h"

namespace engine {
namespace {

struct NodeTest : StageTest {
    static Own<Node> named(std::string_view name) {
        auto node = make<Node>();
        node->setName(name);
        return node;
    }
    // Joins the names in the order of `children`, which is the drawing order too.
    static std::string names(const Node& parent) {
        std::string all;
        for (auto& child : parent.children()) all += child->name();
        return all;
    }
};

void expectAt(Vec2 got, Vec2 wanted) {
    EXPECT_NEAR(got.x, wanted.x, 1e-3);
    EXPECT_NEAR(got.y, wanted.y, 1e-3);
}

TEST_F(NodeTest, PlacesItsPointsInTheParent) {
    // A quarter turn clockwise sends {100, 50} to {50, -100}, and the position {10, 20} makes that
    // {60, -80}. -450 degrees come to a quarter turn the other way: {-50, 100} becomes {-40, 120}.
    struct {
        const char* what;
        std::function<void(Node&)> change;
        Vec2 origin, corner;  // where (0, 0) and (100, 50) come to lie
        Rect box;
    } const cases[] = {
        {"lower left anchor", [](Node&) {}, {10, 20}, {110, 70}, {10, 20, 100, 50}},
        {"middle anchor",
         [](Node& n) {
             n.setAnchor({0.5f, 0.5f});
         },
         {-40, -5},
         {60, 45},
         {-40, -5, 100, 50}},
        {"scale around the anchor",
         [](Node& n) {
             n.setAnchor({1, 0});
             n.setScale({2, -1});
         },
         {-190, 20},
         {10, -30},
         {-190, -30, 200, 50}},
        {"a quarter turn clockwise",
         [](Node& n) { n.setRotation(90); },
         {10, 20},
         {60, -80},
         {10, -80, 50, 100}},
        {"more than a whole turn back",
         [](Node& n) { n.setRotation(-450); },
         {10, 20},
         {-40, 120},
         {-40, 20, 50, 100}},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.what);
        Node node;
        node.setPosition({10, 20});
        node.setSize({100, 50});
        c.change(node);
        expectAt(node.toParent()({0, 0}), c.origin);
        expectAt(node.toParent()({100, 50}), c.corner);
        expectAt({node.box().x, node.box().y}, {c.box.x, c.box.y});
        expectAt({node.box().width, node.box().height}, {c.box.width, c.box.height});
    }
}

TEST_F(NodeTest, LayersStandOnTheirOriginAndTurnAroundTheirMiddle) {
    auto layer = make<Layer>();
    layer->setPosition({568, 320});
    expectAt(layer->toParent()({0, 0}), {568, 320});
    layer->setRotation(270);
    // The pivot is the layer's middle {568, 320}, so it stands at `position` plus that, {1136,
    // 640}, at any angle. 270 degrees clockwise bring a point 10 above it to 10 left of it.
    expectAt(layer->toParent()({568, 320}), {1136, 640});
    expectAt(layer->toParent()({568, 330}), {1126, 640});
}

TEST_F(NodeTest, ConvertsBetweenSpaces) {
    auto root = make<Node>(), arm = make<Node>(), hand = make<Node>();
    root->setPosition({100, 0});
    root->setScale(2);
    arm->setPosition({10, 10});
    arm->setRotation(90);
    root->add(arm);
    arm->add(hand);
    hand->setSize({4, 2});
    // The arm's turn makes {0, -5} of {5, 0} and its position {10, 5}; the root's scale makes that
    // {20, 10} and its position {120, 10}.
    expectAt(hand->worldFrom({5, 0}), {120, 10});
    expectAt(hand->localFrom({120, 10}), {5, 0});
    EXPECT_TRUE(hand->hit(hand->worldFrom({4, 2}))) << "edges belong to the box";
    EXPECT_FALSE(hand->hit(hand->worldFrom({4.1f, 2})));
    root->setScale(0);
    EXPECT_FALSE(hand->hit({100, 0})) << "what has no area can't be hit";
}

TEST_F(NodeTest, ChildrenStandByZThenByTheOrderOfAdding) {
    auto root = make<Node>();
    root->add(named("a"), 5);
    root->add(named("b"), -99999);
    root->add(named("c"));
    root->add(named("d"), 5);
    root->add(named("e"));
    EXPECT_EQ(names(*root), "bcead");
    // A new z puts the node behind its equals, so `c` passes not only `e` but also `a` and `d`.
    root->find("c")->setZ(5);
    EXPECT_EQ(names(*root), "beadc");
    root->find("e")->setZ(100000);
    EXPECT_EQ(names(*root), "badce");
}

TEST_F(NodeTest, FindsByNameAndByTag) {
    auto root = named("root");
    auto deep = named("x");
    deep->add(named("point"), 0, 1);
    root->add(deep, 1, -1028);
    root->add(named("point"), 2, -1028);
    // `deep` has z 1 and is searched with its subtree before its sibling `point` at z 2.
    EXPECT_EQ(root->find("point")->tag(), 1) << "depth first";
    EXPECT_EQ(root->find("root"), root.get());
    EXPECT_EQ(root->childByTag(-1028), deep.get()) << "first match";
    EXPECT_EQ(root->childByTag(1), nullptr) << "direct children only";
}

TEST_F(NodeTest, APathLeadsThroughNamesAndAMissIsToldOnceWithItsFile) {
    std::vector<std::string> told;
    onWarning([&](std::string_view text, auto) { told.emplace_back(text); });
    // The set of misses is shared by the whole program, so leftovers of other tests must go first.
    takeMissingNames();
    auto screen = make<Node>(), root = named("root"), empty = named("row"), row = named("row"),
         inner = named("x");
    root->setSceneFile("UI/Mail.csb");
    screen->add(root);
    root->add(empty);
    root->add(row);
    row->add(inner);
    inner->add(named("text"));
    // The first `row` is empty; the search has to step back and try the second.
    EXPECT_EQ(screen->find("row/text"), inner->children()[0].get());
    EXPECT_EQ(row->findIfAny("row/row"), nullptr) << "below means below";
    EXPECT_TRUE(told.empty());

    // The three starts find the file in a child, in themselves and in a parent. They yield the
    // same line, so it is told once.
    for (Node* from : {screen.get(), root.get(), row.get()}) EXPECT_EQ(from->find("row/txet"), nullptr);
    EXPECT_EQ(told.size(), 1u);
    EXPECT_EQ(takeMissingNames(), std::vector<std::string>{"UI/Mail.csb: row/txet"});
    // The handler refers to the local `told` and must not outlast it.
    onWarning(nullptr);
}

TEST_F(NodeTest, HarmlessMistakes) {
    auto root = make<Node>(), child = make<Node>();
    root->add(Own<Node>());
    root->removeFromParent();
    root->removeByTag(7);
    root->removeChild(child.get());
    root->add(child);
    child->add(root);  // nothing can hold itself
    EXPECT_EQ(root->parent(), nullptr);
    EXPECT_TRUE(child->children().empty());
}

TEST_F(NodeTest, RemovalCleansUpAndMovingDoesNot) {
    auto& scene = open();
    auto child = make<Node>();
    std::string heard;
    child->run(forever(call([&] { heard += "action "; })));
    ticker().every(child.get(), "tick", 0, [&](float) { heard += "timer "; });
    child->onKey([&](int) { heard += "key "; });
    const auto heardInAFrame = [&] {
        heard.clear();
        frames();
        stage().releaseKey(kBackKey);
        return heard;
    };
    scene.add(child);
    EXPECT_EQ(heardInAFrame(), "action timer key ");

    auto other = make<Node>();
    scene.add(other);
    // Moves the child from the scene to `other` with everything still running on it.
    other->add(child);
    EXPECT_EQ(heardInAFrame(), "action timer key ");

    // Removing `other` cleans up its child too, and coming back on stage revives nothing.
    other->removeFromParent();
    other->add(child);
    scene.add(other);
    EXPECT_EQ(heardInAFrame(), "");
    EXPECT_FALSE(child->moving());
}

TEST_F(NodeTest, FollowsTheSizeOfItsParent) {
    auto panel = make<Node>(), button = make<Node>(), badge = make<Node>();
    panel->setSize({100, 60});
    button->setSize({10, 10});
    button->follow({.x = Share{1, -10}, .width = Share{0.5f}});
    badge->follow({.x = Share{1}});
    // The rules were set without a parent and take hold with `add`: the badge first goes to 10,
    // the button's old width, then to 50 once the panel has widened the button.
    button->add(badge);
    panel->add(button);
    EXPECT_EQ(button->size(), (Size{50, 10}));
    // One change reaches two levels: the button becomes 200 * 0.5 = 100 wide and moves to 200 - 10
    // = 190, and the badge follows the button's new width to 100.
    panel->setSize({200, 80});
    EXPECT_EQ(button->position(), (Vec2{190, 0}));
    EXPECT_EQ(button->size(), (Size{100, 10}));
    EXPECT_EQ(badge->position(), (Vec2{100, 0}));
}

TEST_F(NodeTest, CopiesTheSubtree) {
    auto root = named("row");
    root->setSize({200, 40});
    root->add(named("text"), 3, 9);
    root->find("text")->setPosition({5, 6});
    root->find("text")->setVisible(false);
    const auto twin = root->copy();
    EXPECT_EQ(twin->name(), "row");
    EXPECT_EQ(twin->size(), (Size{200, 40}));
    const Node* text = twin->childByTag(9);
    ASSERT_TRUE(text);
    // The twin has a child of its own rather than sharing the original's.
    EXPECT_NE(text, root->childByTag(9));
    EXPECT_EQ(text->position(), (Vec2{5, 6}));
    EXPECT_EQ(text->z(), 3);
    EXPECT_FALSE(text->visible());
}

// Writes down what it hears and can be told what to do then.
struct Witness : Node {
    Witness(std::string_view name, std::string& heard) : heard(heard) { setName(name); }
    void onEnter() override { tell("+", entered); }
    void onEnterFinished() override { tell("!", finished); }
    void onLeave() override { tell("-", left); }
    void tell(const char* what, const std::function<void()>& then) {
        // Written before `then` runs, so whatever the callback sets off is logged behind it.
        heard += what + name() + " ";
        if (then) then();
    }
    // The string belongs to the test and must outlive the witness.
    std::string& heard;
    std::function<void()> entered, finished, left;
};

struct HookTest : StageTest {
    std::string heard;
    bool ready = false;
    Own<Witness> witness(std::string_view name) { return make<Witness>(name, heard); }
};

TEST_F(HookTest, TheWholeTreeEntersThenFinishesThenLeaves) {
    auto scene = make<Scene>();
    auto a = witness("a"), b = witness("b");
    a->add(b);
    scene->add(a);
    EXPECT_EQ(heard, "");
    open(scene);
    EXPECT_EQ(heard, "+a +b !a !b ");
    heard.clear();
    scene->removeAllChildren();
    EXPECT_EQ(heard, "-a -b ");
}

TEST_F(HookTest, WhatAHookAddsHearsItsOwnAfterwardsAndOnce) {
    auto scene = make<Scene>();
    scene->whenEntered([&] {
        auto root = witness("root");
        // `ready` is set at the end of the scene's hook, so `early` would mean that the finish
        // came in the midst of building.
        root->finished = [&] { heard += ready ? "ready " : "early "; };
        scene->add(root);
        root->add(witness("part"));
        ready = true;
    });
    open(scene);
    EXPECT_EQ(heard, "+root +part !root ready !part ");
    // The closure refers to locals of this test, so the scene must not keep it beyond them.
    scene->whenEntered(nullptr);
}

TEST_F(HookTest, HooksMayRemoveTheirNode) {
    auto& scene = open();
    for (auto hook : {&Witness::entered, &Witness::finished, &Witness::left}) {
        auto node = witness("x");
        Witness* raw = node.get();
        // A raw pointer, because an `Own` in a closure stored in the node would make the node keep
        // itself alive.
        raw->*hook = [raw] { raw->removeFromParent(); };
        node->add(witness("y"));
        scene.add(node);
        // After the first two hooks the node is already out and this has no effect. With `left`,
        // the hook's removal is nested in this one, which must then not take the node a second
        // time.
        node->removeFromParent();
        EXPECT_TRUE(scene.children().empty());
        EXPECT_FALSE(node->onStage());
        EXPECT_FALSE(node->children()[0]->onStage());
        raw->*hook = nullptr;
        frames();
    }
}

}  // namespace
}  // namespace engine

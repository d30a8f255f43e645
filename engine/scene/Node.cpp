/*
 * Keeps a tree of nodes: where each stands, who its parent is, and what runs on it or listens for
 * it. `insert` and `take` only relink, while `add` and `removeChild` wrap them in the hooks. A
 * tree enters the stage in two walks, `enterTree` and then `finishEnterTree`, and `leaveTree`
 * undoes both. Removal goes on to `cleanUp`; a move to another parent skips it. Sizes travel down
 * from `setSize` through `onParentSized`.
 */
#include "engine/scene/Node.h"

#include <algorithm>
#include <cmath>
#include <numbers>
#include <set>

#include "engine/assets/Log.h"
#include "engine/base/SafeList.h"
#include "engine/loop/Ticker.h"
#include "engine/scene/Action.h"
#include "engine/scene/Stage.h"
#include "engine/scene/Touch.h"

namespace engine {

// Made at the first `run` or `listen`. Neither `stopActions` nor `stopListening` drops it, so
// `lives` stays true when both lists are empty.
struct Node::Bindings {
    SafeList<Own<Action>> actions;
    std::vector<Own<TouchListener>> listeners;
};

Node::Node() = default;

// Parent, bindings and stage flags start fresh. The virtual `copy` keeps each child's kind, and
// `insert` keeps their order without calling hooks.
Node::Node(const Node& original) : Ref(original), look_(original.look_) {
    for (auto& child : original.children_) insert(child->copy());
}

Node::~Node() {
    stopListening();
    // Others may still own a child, and its raw `parent_` would point at a dead node.
    for (auto& child : children_) child->parent_ = nullptr;
}

Node::Bindings& Node::bindings() {
    if (!bindings_) bindings_ = std::make_unique<Bindings>();
    return *bindings_;
}

// --- place

void Node::setPosition(Vec2 position) {
    look_.position = position;
}
void Node::setAnchor(Vec2 anchor) {
    look_.anchor = anchor;
}
void Node::setRotation(float degrees) {
    look_.rotation = degrees;
}
void Node::setScale(Vec2 scale) {
    look_.scale = scale;
}

void Node::setSize(Size size) {
    if (size == look_.size) return;
    look_.size = size;
    // A copy, since `onParentSized` is virtual and may change the children during the walk.
    for (auto& child : std::vector(children_)) child->onParentSized();
}

void Node::follow(const Follow& how) {
    look_.follow = how;
    onParentSized();
}

void Node::onParentSized() {
    if (!parent_) return;
    const auto& [x, y, width, height] = look_.follow;
    // A side without a rule keeps `givenSize`, not `size`, so that a text grown beyond it doesn't
    // make that its given size. In a room 200 wide, {1, -10} gives 190 and {0.5f, 0} gives 100.
    const Size room = parent_->size(), own = givenSize();
    if (width || height)
        setSize({width ? width->of(room.width) : own.width, height ? height->of(room.height) : own.height});
    if (x || y) setPosition({x ? x->of(room.width) : position().x, y ? y->of(room.height) : position().y});
}

Rect Node::box() const {
    return toParent().box({0, 0, look_.size.width, look_.size.height});
}

Transform Node::toParent() const {
    const Vec2 pivot{look_.anchor.x * look_.size.width, look_.anchor.y * look_.size.height};
    // Where the pivot lands in the parent. With `standsOnOrigin` it is shifted so that an
    // unscaled, unturned node has its (0, 0) at `position`.
    const Vec2 stand = look_.standsOnOrigin ? look_.position + pivot : look_.position;
    Transform turned{look_.scale.x, 0, 0, look_.scale.y, 0, 0};
    if (look_.rotation != 0) {
        // In double precision a quarter turn maps whole numbers to whole numbers.
        const double angle = look_.rotation * std::numbers::pi / 180;
        const auto cos = static_cast<float>(std::cos(angle)), sin = static_cast<float>(std::sin(angle));
        turned = {cos * look_.scale.x, -sin * look_.scale.x, sin * look_.scale.y, cos * look_.scale.y, 0, 0};
    }
    // `turned` has no offset yet; this finds the one that carries the pivot to `stand`. Size {100,
    // 50}, anchor {1, 0} and scale {2, -1} turn the pivot {100, 0} into {200, 0}, so at position
    // {10, 20} the origin is {-190, 20}.
    const Vec2 origin = stand - turned(pivot);
    turned.tx = origin.x;
    turned.ty = origin.y;
    return turned;
}

Transform Node::toWorld() const {
    return parent_ ? parent_->toWorld() * toParent() : toParent();
}

bool Node::hit(Vec2 world) const {
    const Transform place = toWorld();
    // A scale of 0 leaves nothing to invert, hence the area is looked at first.
    return place.area() != 0 &&
           Rect{0, 0, look_.size.width, look_.size.height}.contains(place.inverse()(world));
}

// --- tree

void Node::setZ(int z) {
    if (z == look_.z) return;
    if (!parent_) {
        look_.z = z;
        return;
    }
    Node& parent = *parent_;
    // Out before `look_.z` changes, because `insert` searches a list that must be sorted by z.
    // `self` keeps the node alive meanwhile, and no hooks run.
    Own<Node> self = parent.take(*this);
    look_.z = z;
    parent.insert(std::move(self));
}

void Node::insert(Own<Node> child) {
    // Behind the last child of the same or a lower z, so equals keep the order of adding.
    const auto behind =
        std::ranges::upper_bound(children_, child->look_.z, {}, [](auto& other) { return other->look_.z; });
    child->parent_ = this;
    children_.insert(behind, std::move(child));
}

Own<Node> Node::take(Node& child) {
    const auto found = std::ranges::find(children_, &child, &Own<Node>::get);
    Own<Node> taken = std::move(*found);
    children_.erase(found);
    child.parent_ = nullptr;
    return taken;
}

void Node::add(Own<Node> child, int z, int tag) {
    if (!child) return;
    for (const Node* above = this; above; above = above->parent_)
        if (child == above) return;  // nothing can hold itself

    if (Node* old = child->parent_) {
        // Leaves while `parent_` still names the old parent, for `onLeave` to use. Without
        // `cleanUp`, its actions, timers and listeners stay with it.
        child->leaveTree();
        old->take(*child);
        old->onChildrenChanged();
    }
    child->look_.z = z;
    child->look_.tag = tag;
    insert(child);
    // Size and place are settled before `onEnter` can look at them.
    child->onParentSized();
    onChildrenChanged();
    if (onStage_) child->enterTree();
    // If this node's own finish is still to come, the flag is false and that walk reaches the
    // child later.
    if (enterFinished_) child->finishEnterTree();
}

void Node::add(Own<Node> child, int z) {
    if (child) add(child, z, child->look_.tag);
}

void Node::add(Own<Node> child) {
    if (child) add(child, child->look_.z, child->look_.tag);
}

void Node::removeFromParent() {
    if (parent_) parent_->removeChild(this);
}

void Node::removeChild(Node* child) {
    if (!child || child->parent_ != this) return;
    // Keeps the child alive when a hook drops the tree's hold on it.
    const Own<Node> held(child);
    child->leaveTree();
    // After the hooks, so that an action begun in `onLeave` is stopped as well.
    child->cleanUp();
    if (child->parent_ != this) return;  // its `onLeave` has seen to it
    take(*child);
    onChildrenChanged();
}

void Node::removeByTag(int tag) {
    removeChild(childByTag(tag));
}

void Node::removeAllChildren() {
    for (auto& child : std::vector(children_)) removeChild(child.get());
}

Node* Node::childByTag(int tag) const {
    // `kNoTag` is compared like any other tag and finds the first child without one.
    const auto found = std::ranges::find(children_, tag, [](auto& child) { return child->look_.tag; });
    return found == children_.end() ? nullptr : found->get();
}

// --- names

namespace {

std::set<std::string>& missingNames() {
    static std::set<std::string> names;
    return names;
}

void tellMiss(const std::string& sceneFile, std::string_view path) {
    const std::string name = (sceneFile.empty() ? "" : sceneFile + ": ") + std::string(path);
    if (missingNames().insert(name).second) warn("No node has this name: " + name);
}

}  // namespace

std::vector<std::string> takeMissingNames() {
    // Emptying the set also lets a repeated miss be logged again.
    const auto names = std::exchange(missingNames(), {});
    return {names.begin(), names.end()};
}

Node* Node::find(std::string_view path) {
    Node* found = findIfAny(path);
    if (!found) tellMiss(sceneFile(), path);
    return found;
}

Node* Node::findIfAny(std::string_view path) {
    const std::size_t end = path.find('/');
    const std::string_view name = path.substr(0, end);
    if (look_.name == name) {
        if (end == path.npos) return this;
        // A dead end here doesn't end the search. With an empty `row` before a full one,
        // "row/text" goes on with the whole path and matches at the second.
        if (Node* found = findBelow(path.substr(end + 1))) return found;
    }
    return findBelow(path);
}

Node* Node::findBelow(std::string_view path) {
    for (auto& child : children_)
        if (Node* found = child->findIfAny(path)) return found;
    return nullptr;
}

const std::string& Node::sceneFile() const {
    for (const Node* node = this; node; node = node->parent_)
        if (!node->look_.sceneFile.empty()) return node->look_.sceneFile;
    // A screen holds the tree of its file.
    const auto tree =
        std::ranges::find_if(children_, [](auto& child) { return !child->look_.sceneFile.empty(); });
    return tree == children_.end() ? look_.sceneFile : (*tree)->look_.sceneFile;
}

// --- on and off stage. The hooks may change the tree, so each walk goes over a copy of the children and
// passes over those that have left meanwhile.

void Node::enterTree() {
    if (onStage_) return;
    // Set before the hook, so that `add` enters at once what the hook adds; the walk below then
    // finds it on stage already.
    onStage_ = true;
    entered_ = stage().time();
    onEnter();
    for (auto& child : std::vector(children_))
        if (onStage_ && child->parent_ == this) child->enterTree();
}

void Node::finishEnterTree() {
    if (!onStage_ || enterFinished_) return;
    onEnterFinished();
    // Only now, so that what the hook has added hears its own after it.
    enterFinished_ = onStage_;
    for (auto& child : std::vector(children_))
        if (enterFinished_ && child->parent_ == this) child->finishEnterTree();
}

void Node::leaveTree() {
    if (!onStage_) return;
    // Cleared first: a removal from within `onLeave` comes back here and stops at the check, so
    // the hook is heard once.
    onStage_ = enterFinished_ = false;
    onLeave();
    for (auto& child : std::vector(children_)) child->leaveTree();
}

void Node::cleanUp() {
    stopActions();
    stopListening();
    ticker().cancelAll(this);
    for (auto& child : children_) child->cleanUp();
}

// --- motion

void Node::run(Own<Action> action) {
    if (!action) return;
    auto& actions = bindings().actions;
    // An action still under way would otherwise be listed twice and stepped twice a frame. It goes
    // without `stop`, as `start` begins it anew.
    actions.removeIf([&](const Own<Action>& other) { return other == action; });
    action->start(*this);
    actions.add(std::move(action));
}

void Node::stopActions() {
    if (!bindings_) return;
    bindings_->actions.removeIf([](const Own<Action>& action) {
        action->stop();
        return true;
    });
}

bool Node::moving() const {
    return bindings_ && !bindings_->actions.empty();
}

void Node::stepActions(float seconds) {
    if (!bindings_) return;
    auto& actions = bindings_->actions;
    actions.each([&](Own<Action>& action) {
        // Compares the entry, not the action: a call inside `step` may have run the same action
        // again, and that new entry must stay.
        if (action->step(*this, seconds) >= 0)
            actions.removeIf([&](const Own<Action>& other) { return &other == &action; });
    });
}

// --- touch and keys

void Node::listen(Own<TouchListener> listener) {
    if (!listener || listener->node_ == this) return;
    // Comes before `node_` is set, as the old node only lets go of a listener that still names it.
    if (listener->node_) listener->node_->stopListening(listener.get());
    listener->node_ = this;
    bindings().listeners.push_back(std::move(listener));
}

void Node::stopListening(TouchListener* listener) {
    if (!listener || listener->node_ != this) return;
    listener->node_ = nullptr;
    std::erase_if(bindings_->listeners, [&](auto& other) { return other == listener; });
}

void Node::stopListening() {
    if (!bindings_) return;
    for (auto& listener : std::exchange(bindings_->listeners, {})) listener->node_ = nullptr;
}

const std::vector<Own<TouchListener>>& Node::listeners() const {
    static const std::vector<Own<TouchListener>> none;
    return bindings_ ? bindings_->listeners : none;
}

void Node::onKey(std::function<void(int)> released) {
    auto listener = make<TouchListener>();
    listener->keyReleased = std::move(released);
    listen(std::move(listener));
}

// --- drawing

void Node::draw(Canvas&, const Transform&, Colour) {}

void Node::drawTree(Canvas& canvas, const Transform& parent, std::uint8_t opacity) {
    if (!look_.visible) return;
    const Transform world = parent * toParent();
    Colour shown = look_.colour;
    // Rounds down: 200 under an opacity of 128 gives 200 * 128 / 255 = 100.
    shown.a = static_cast<std::uint8_t>(look_.colour.a * opacity / 255);
    const std::uint8_t passed = look_.passesOpacity ? shown.a : 255;

    auto child = children_.begin();
    for (; child != children_.end() && (*child)->look_.z < 0; ++child)
        (*child)->drawTree(canvas, world, passed);
    // At 0 only the node's own picture is skipped. Its children are still drawn, at full strength
    // unless it passes its opacity on.
    if (shown.a) draw(canvas, world, shown);
    for (; child != children_.end(); ++child) (*child)->drawTree(canvas, world, passed);
}

}  // namespace engine

#include "engine/scene/Node.h"

#include <algorithm>
#include <cmath>
#include <numbers>
#include <set>

#include "engine/assets/Log.h"
#include "engine/base/SafeList.h"
#include "engine/loop/Ticker.h"
#include "engine/scene/Action.h"
#include "engine/scene/Touch.h"

namespace engine {

struct Node::Bindings {
    SafeList<Own<Action>> actions;
    std::vector<Own<TouchListener>> listeners;
};

Node::Node() = default;

Node::~Node() {
    stopListening();
    for (auto& child : children_) child->parent_ = nullptr;
}

Node::Bindings& Node::bindings() {
    if (!bindings_) bindings_ = std::make_unique<Bindings>();
    return *bindings_;
}

// --- place

void Node::setPosition(Vec2 position) {
    position_ = position;
}
void Node::setAnchor(Vec2 anchor) {
    anchor_ = anchor;
}
void Node::setRotation(float degrees) {
    rotation_ = degrees;
}
void Node::setScale(Vec2 scale) {
    scale_ = scale;
}

void Node::setSize(Size size) {
    if (size == size_) return;
    size_ = size;
    for (auto& child : std::vector(children_)) child->onParentSized();
}

Rect Node::box() const {
    return toParent().box({0, 0, size_.width, size_.height});
}

Transform Node::toParent() const {
    const Vec2 pivot{anchor_.x * size_.width, anchor_.y * size_.height};
    const Vec2 stand = standsOnOrigin_ ? position_ + pivot : position_;
    Transform turned{scale_.x, 0, 0, scale_.y, 0, 0};
    if (rotation_ != 0) {
        // In double precision a quarter turn maps whole numbers to whole numbers.
        const double angle = rotation_ * std::numbers::pi / 180;
        const auto cos = static_cast<float>(std::cos(angle)), sin = static_cast<float>(std::sin(angle));
        turned = {cos * scale_.x, -sin * scale_.x, sin * scale_.y, cos * scale_.y, 0, 0};
    }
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
    return place.area() != 0 && Rect{0, 0, size_.width, size_.height}.contains(place.inverse()(world));
}

// --- tree

void Node::setZ(int z) {
    if (z == z_) return;
    if (!parent_) {
        z_ = z;
        return;
    }
    Node& parent = *parent_;
    Own<Node> self = parent.take(*this);
    z_ = z;
    parent.insert(std::move(self));
}

void Node::insert(Own<Node> child) {
    const auto behind =
        std::ranges::upper_bound(children_, child->z_, {}, [](auto& other) { return other->z_; });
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
        child->leaveTree();
        old->take(*child);
        old->onChildrenChanged();
    }
    child->z_ = z;
    child->tag_ = tag;
    insert(child);
    child->onParentSized();
    onChildrenChanged();
    if (onStage_) child->enterTree();
    if (enterFinished_) child->finishEnterTree();
}

void Node::add(Own<Node> child, int z) {
    if (child) add(child, z, child->tag_);
}

void Node::add(Own<Node> child) {
    if (child) add(child, child->z_, child->tag_);
}

void Node::removeFromParent() {
    if (parent_) parent_->removeChild(this);
}

void Node::removeChild(Node* child) {
    if (!child || child->parent_ != this) return;
    const Own<Node> held(child);
    child->leaveTree();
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
    const auto found = std::ranges::find(children_, tag, [](auto& child) { return child->tag_; });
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
    if (name_ == name) {
        if (end == path.npos) return this;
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
        if (!node->sceneFile_.empty()) return node->sceneFile_;
    // A screen holds the tree of its file.
    const auto tree = std::ranges::find_if(children_, [](auto& child) { return !child->sceneFile_.empty(); });
    return tree == children_.end() ? sceneFile_ : (*tree)->sceneFile_;
}

// --- on and off stage. The hooks may change the tree, so each walk goes over a copy of the children and
// passes over those that have left meanwhile.

void Node::enterTree() {
    if (onStage_) return;
    onStage_ = true;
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
        if (action->step(*this, seconds) >= 0)
            actions.removeIf([&](const Own<Action>& other) { return &other == &action; });
    });
}

// --- touch and keys

void Node::listen(Own<TouchListener> listener) {
    if (!listener || listener->node_ == this) return;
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
    if (!visible_) return;
    const Transform world = parent * toParent();
    Colour shown = colour_;
    shown.a = static_cast<std::uint8_t>(colour_.a * opacity / 255);
    const std::uint8_t passed = passesOpacity_ ? shown.a : 255;

    auto child = children_.begin();
    for (; child != children_.end() && (*child)->z_ < 0; ++child) (*child)->drawTree(canvas, world, passed);
    if (shown.a) draw(canvas, world, shown);
    for (; child != children_.end(); ++child) (*child)->drawTree(canvas, world, passed);
}

// --- copies

Own<Node> Node::copy() const {
    auto twin = make<Node>();
    copyTo(*twin);
    return twin;
}

void Node::copyTo(Node& other) const {
    other.name_ = name_;
    other.sceneFile_ = sceneFile_;
    other.position_ = position_;
    other.anchor_ = anchor_;
    other.scale_ = scale_;
    other.size_ = size_;
    other.rotation_ = rotation_;
    other.colour_ = colour_;
    other.z_ = z_;
    other.tag_ = tag_;
    other.visible_ = visible_;
    other.passesOpacity_ = passesOpacity_;
    other.standsOnOrigin_ = standsOnOrigin_;
    for (auto& child : children_) other.insert(child->copy());
}

}  // namespace engine

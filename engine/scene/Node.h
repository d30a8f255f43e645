// The tree that is drawn, moved and touched.
//
//     auto coin = Picture::create("AtlasCommon/coin.png");   // null when there is no such picture
//     panel->add(coin, 5, kCoinTag);                         // a null child has no effect
//     coin->setPosition({40, 20});                           // from the panel's lower left corner
//     coin->run(seq(fadeOut(0.3f), removeSelf()));
//
// - Children stand in drawing order: by z, then by the order of adding; the last is on top. They are
//   searched, listed and drawn in that order. Those with a z below 0 lie behind their parent's own picture.
// - Timers, actions and timelines may be started before the node is on stage; they stand still until it
//   enters.
// - `removeFromParent` and its like clean up the subtree: its actions, timers and listeners are gone. A node
//   that shall hear touches each time it is on stage listens in `onEnter`. Adding a child that has a parent
//   moves it, without clean-up.
#pragma once

#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Geometry.h"
#include "engine/base/Ref.h"

namespace engine {

class Action;
class Canvas;
class TouchListener;

// A place or size that depends on the parent's size: {0.5f, -20} is half of it less 20 units.
struct Share {
    float part = 0, units = 0;
    float of(float whole) const { return whole * part + units; }
};
struct Follow {
    std::optional<Share> x{}, y{}, width{}, height{};
};

class Node : public Ref {
public:
    static constexpr int kNoTag = -1;

    Node();
    // For `copy`. Here and in derived classes it is explicit, so that nobody copies a node by accident.
    explicit Node(const Node& original);
    ~Node() override;

    // --- place
    Vec2 position() const { return look_.position; }
    virtual void setPosition(Vec2 position);
    Vec2 anchor() const {
        return look_.anchor;
    }  // in shares of the size; the point that stands at `position`
    void setAnchor(Vec2 anchor);
    Size size() const { return look_.size; }
    virtual void setSize(Size size);
    virtual Size givenSize() const { return look_.size; }  // by `setSize`; a text may be larger
    float rotation() const { return look_.rotation; }      // degrees, clockwise; any value
    void setRotation(float degrees);
    Vec2 scale() const { return look_.scale; }
    void setScale(float scale) { setScale(Vec2{scale, scale}); }
    void setScale(Vec2 scale);
    // What stands in `how` follows the parent's size, now and whenever that changes.
    void follow(const Follow& how);
    const Follow& follows() const { return look_.follow; }

    Rect box() const;            // the bounding box in the parent's space, scale and rotation included
    Transform toParent() const;  // from this node's space, which starts at the lower left corner of its box
    Transform toWorld() const;
    Vec2 worldFrom(Vec2 local) const { return toWorld()(local); }
    Vec2 localFrom(Vec2 world) const { return toWorld().inverse()(world); }

    // --- look
    bool visible() const { return look_.visible; }  // a hidden node hides its subtree and takes no touches
    void setVisible(bool visible) { look_.visible = visible; }
    std::uint8_t opacity() const { return look_.colour.a; }
    void setOpacity(std::uint8_t opacity) { look_.colour.a = opacity; }
    void passOpacity(bool on) { look_.passesOpacity = on; }  // to the children; off at first
    Colour colour() const { return look_.colour; }
    void setColour(Colour colour) { look_.colour = {colour.r, colour.g, colour.b, look_.colour.a}; }

    // --- tree
    const std::string& name() const { return look_.name; }
    void setName(std::string_view name) { look_.name = name; }
    int tag() const { return look_.tag; }
    void setTag(int tag) { look_.tag = tag; }
    int z() const { return look_.z; }
    void setZ(int z);  // a new z puts the node on top of its equals

    Node* parent() const { return parent_; }
    const std::vector<Own<Node>>& children() const { return children_; }
    virtual void add(Own<Node> child, int z, int tag);
    void add(Own<Node> child, int z);
    void add(Own<Node> child);
    void removeFromParent();
    void removeChild(Node* child);
    void removeByTag(int tag);
    virtual void removeAllChildren();

    Node* childByTag(int tag) const;  // direct children, first match
    // The first node of that name, depth first, this one included. A path "Row/Text" means the first `Text` below a
    // `Row`. A miss leaves a line in the log, once, with the name of the scene file.
    Node* find(std::string_view path);
    template <class Kind>
    Kind* find(std::string_view path) {
        return cast<Kind>(find(path));
    }
    Node* findIfAny(std::string_view path);  // for whoever only asks whether it is there
    // The file that a tree was made from; its root knows it.
    void setSceneFile(std::string_view file) { look_.sceneFile = file; }
    const std::string& sceneFile() const;
    bool onStage() const { return onStage_; }
    bool ticking() const override { return onStage_; }

    // --- motion
    void run(Own<Action> action);  // timelines (Reel) are actions too
    void stopActions();
    bool moving() const;  // an action has not ended

    // --- touch and keys
    void listen(Own<TouchListener> listener);
    void stopListening(TouchListener* listener);
    void stopListening();  // this node's listeners, not its children's
    void onKey(std::function<void(int code)> released);
    virtual bool hit(Vec2 world) const;  // whether the point lies on the content box, edges included

    // --- for derived nodes
    virtual void onEnter() {}          // the node came on stage; parents first
    virtual void onEnterFinished() {}  // the whole tree did; parents first
    virtual void onLeave() {}          // the node left the stage, its parent is still known; parents first
    virtual void onChildrenChanged() {}
    virtual void onParentSized();  // the parent has a new size, or is a new one
    virtual void update(float) {}  // every frame on stage, once `wantUpdates` was called
    void wantUpdates(bool on = true) { wantsUpdates_ = on; }
    // The subtree as it looks, without what runs on it or hears of it. Each kind says `make<Kind>(*this)`; what a copy
    // must not have is a member of engine/base/Fresh.h.
    virtual Own<Node> copy() const { return make<Node>(*this); }

protected:
    virtual void draw(Canvas& canvas, const Transform& world, Colour colour);  // this node alone
    virtual void drawTree(Canvas& canvas, const Transform& parent, std::uint8_t opacity);
    // Whether a touch there may reach the children: not outside a node that clips them.
    virtual bool admits(Vec2) const { return true; }
    // Layers and scenes: `position` is where their own origin goes, whatever the anchor says.
    void standOnOrigin() { look_.standsOnOrigin = true; }

private:
    friend class Stage;
    friend class TouchRouter;
    struct Bindings;  // actions and listeners; most nodes have none

    Bindings& bindings();
    const std::vector<Own<TouchListener>>& listeners() const;
    void insert(Own<Node> child);
    Own<Node> take(Node& child);
    Node* findBelow(std::string_view path);
    void enterTree();
    void finishEnterTree();
    void leaveTree();
    void cleanUp();
    bool lives() const { return wantsUpdates_ || bindings_; }
    void stepActions(float seconds);

    struct Look {  // what a copy shares with its original
        std::string name, sceneFile;
        Vec2 position, anchor, scale{1, 1};
        Size size;
        Follow follow;
        float rotation = 0;
        Colour colour;
        int z = 0, tag = kNoTag;
        bool visible = true, passesOpacity = false, standsOnOrigin = false;
    };
    Look look_;
    std::vector<Own<Node>> children_;
    Node* parent_ = nullptr;
    std::unique_ptr<Bindings> bindings_;
    double entered_ = 0;  // when it came on stage, by the stage's time
    bool wantsUpdates_ = false, onStage_ = false, enterFinished_ = false;
};

// What `find` did not find since the last call: a test of a screen sees here what its scene file lacks.
std::vector<std::string> takeMissingNames();

}  // namespace engine

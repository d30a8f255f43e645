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
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Geometry.h"
#include "engine/base/Ref.h"

namespace engine {

class Action;
class Canvas;
class TouchListener;

class Node : public Ref {
public:
    static constexpr int kNoTag = -1;

    Node();
    ~Node() override;

    // --- place
    Vec2 position() const { return position_; }
    virtual void setPosition(Vec2 position);
    Vec2 anchor() const { return anchor_; }  // in shares of the size; the point that stands at `position`
    void setAnchor(Vec2 anchor);
    Size size() const { return size_; }
    virtual void setSize(Size size);
    float rotation() const { return rotation_; }  // degrees, clockwise; any value
    void setRotation(float degrees);
    Vec2 scale() const { return scale_; }
    void setScale(float scale) { setScale(Vec2{scale, scale}); }
    void setScale(Vec2 scale);

    Rect box() const;            // the bounding box in the parent's space, scale and rotation included
    Transform toParent() const;  // from this node's space, which starts at the lower left corner of its box
    Transform toWorld() const;
    Vec2 worldFrom(Vec2 local) const { return toWorld()(local); }
    Vec2 localFrom(Vec2 world) const { return toWorld().inverse()(world); }

    // --- look
    bool visible() const { return visible_; }  // a hidden node hides its subtree and takes no touches
    void setVisible(bool visible) { visible_ = visible; }
    std::uint8_t opacity() const { return colour_.a; }
    void setOpacity(std::uint8_t opacity) { colour_.a = opacity; }
    void passOpacity(bool on) { passesOpacity_ = on; }  // to the children; off at first
    Colour colour() const { return colour_; }
    void setColour(Colour colour) { colour_ = {colour.r, colour.g, colour.b, colour_.a}; }

    // --- tree
    const std::string& name() const { return name_; }
    void setName(std::string_view name) { name_ = name; }
    int tag() const { return tag_; }
    void setTag(int tag) { tag_ = tag; }
    int z() const { return z_; }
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
    void setSceneFile(std::string_view file) { sceneFile_ = file; }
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
    virtual void onParentSized() {}  // the parent has a new size, or is a new one
    virtual void update(float) {}    // every frame on stage, once `wantUpdates` was called
    void wantUpdates(bool on = true) { wantsUpdates_ = on; }
    // The subtree with names, tags, places and pictures; handlers are bound anew.
    virtual Own<Node> copy() const;

protected:
    virtual void draw(Canvas& canvas, const Transform& world, Colour colour);  // this node alone
    virtual void drawTree(Canvas& canvas, const Transform& parent, std::uint8_t opacity);
    // Whether a touch there may reach the children: not outside a node that clips them.
    virtual bool admits(Vec2) const { return true; }
    void copyTo(Node& other) const;  // the common part of `copy`
    // Layers and scenes: `position` is where their own origin goes, whatever the anchor says.
    void standOnOrigin() { standsOnOrigin_ = true; }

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

    std::string name_, sceneFile_;
    std::vector<Own<Node>> children_;
    Node* parent_ = nullptr;
    std::unique_ptr<Bindings> bindings_;
    Vec2 position_, anchor_, scale_{1, 1};
    Size size_;
    float rotation_ = 0;
    Colour colour_;
    int z_ = 0, tag_ = kNoTag;
    bool visible_ = true, passesOpacity_ = false, standsOnOrigin_ = false;
    bool wantsUpdates_ = false, onStage_ = false, enterFinished_ = false;
};

// What `find` did not find since the last call: a test of a screen sees here what its scene file lacks.
std::vector<std::string> takeMissingNames();

}  // namespace engine

/*
 * Drives one scene through its frames and turns window pixels into world units and back. A step
 * runs posts, actions, updates and timers, then brings on the scene that run put aside and
 * releases what is no longer held. Drawing and touches both go through toFrame, so a finger lands
 * where the picture shows. Captures wait in the shared State until a draw, by a window or by
 * drawOverdue, saves them; their answers come through the main queue in a later step.
 */
#include "engine/scene/Stage.h"

#include <algorithm>

#include "engine/base/Single.h"
#include "engine/draw/Canvas.h"
#include "engine/draw/TextureCache.h"
#include "engine/loop/MainQueue.h"
#include "engine/loop/Notices.h"
#include "engine/loop/Ticker.h"
#include "engine/scene/TouchRouter.h"

namespace engine {
namespace {

constexpr float kLongestStep = 4;    // frames
constexpr float kRaisingSpeed = 12;  // of what is left, each second

struct Capture {
    std::string path;
    Weak<Ref> owner;
    std::function<void(bool, const std::string&)> then;
    bool overdue = false;  // a whole frame has passed and no window has drawn
};

}  // namespace

struct Stage::State {
    Size frame{1136, 640}, design{1136, 640};
    Fit fit = Fit::Exact;
    float interval = 1 / 30.f;
    float raised = 0, raisedTo = 0;
    double time = 0;
    bool paused = false, ended = false, stepping = false;

    Own<Scene> scene, next;
    TouchRouter router;
    std::vector<Capture> captures;
};

Stage::Stage() : state_(std::make_unique<State>()) {}
Stage::~Stage() = default;

// --- sizes

void Stage::setFrame(Size pixels) {
    // A side of zero would end up as a divisor in size() or toFrame().
    if (pixels.width <= 0 || pixels.height <= 0 || pixels == state_->frame) return;
    state_->router.cancel();  // a finger's way can't be told in units of two sizes
    state_->frame = pixels;
    fitLayers();
    notices().post(kFrameChanged);
}
Size Stage::frame() const {
    return state_->frame;
}

void Stage::setDesign(Size units, Fit fit) {
    state_->design = units;
    state_->fit = fit;
    fitLayers();
}

void Stage::fitLayers() {
    const auto fit = [size = size()](Node& node, auto& again) -> void {
        // Layer::setSize would clear fillsStage_, and the layer would be fitted this once and
        // never again.
        if (auto* layer = cast<Layer>(&node); layer && layer->fillsStage_) layer->Node::setSize(size);
        for (auto& child : std::vector(node.children_)) again(*child, again);
    };
    // The waiting scene is fitted too, since its layers took the stage's size when they were made.
    for (const Own<Scene>& scene : {state_->scene, state_->next})
        if (scene) fit(*scene, fit);
}

Size Stage::size() const {
    const Size design = state_->design, frame = state_->frame;
    if (state_->fit == Fit::Exact) return design;
    // A design 1136 wide in a frame of 1024 by 768 gets 1136 * 768 / 1024 = 852 units of height.
    return {design.width, design.width * frame.height / frame.width};
}

void Stage::setInterval(float seconds) {
    state_->interval = seconds;
}
float Stage::interval() const {
    return state_->interval;
}

Transform Stage::toFrame() const {
    const float x = state_->frame.width / size().width, y = state_->frame.height / size().height;
    // Turns y over: with frame and design both 1136 by 640, world y 0 falls on pixel 640; raised
    // by 100 units, it falls on 540.
    return {x, 0, 0, -y, 0, state_->frame.height - state_->raised * y};
}

void Stage::raise(float units) {
    state_->raisedTo = units;
}

Vec2 Stage::worldFrom(Vec2 pixel) const {
    return toFrame().inverse()(pixel);
}

// --- frames

void Stage::run(Own<Scene> scene) {
    // A null scene is ignored; a second call before the change replaces the scene that waits.
    if (scene) state_->next = std::move(scene);
}

Scene* Stage::scene() const {
    return state_->scene.get();
}

void Stage::step(float seconds) {
    // A callback that asks for a step gets none, or the frame would start again inside itself.
    if (state_->paused || state_->stepping) return;
    state_->stepping = true;
    seconds = std::clamp(seconds, 0.f, kLongestStep * state_->interval);
    state_->time += seconds;
    // A frame of 1/30 s covers 12 / 30 = 0.4 of the way: raised to 100, it stands at 40, then at
    // 64. The min keeps a long step from overshooting.
    state_->raised += (state_->raisedTo - state_->raised) * std::min(seconds * kRaisingSpeed, 1.f);
    mainQueue().step();
    stepNodes(seconds);
    ticker().step(seconds);
    changeScene();
    drawOverdue();
    releasePool().drain();
    pictures().age(seconds);
    texts().age(seconds);
    state_->stepping = false;
}

void Stage::stepNodes(float seconds) {
    if (!state_->scene) return;
    // Listed first, since what runs may change the tree. No node is destroyed before the frame ends.
    std::vector<Node*> living;
    const auto list = [&](Node& node, auto& again) -> void {
        if (node.lives()) living.push_back(&node);
        for (auto& child : node.children_) again(*child, again);
    };
    list(*state_->scene, list);

    // All actions come before the first update. onStage_ is asked at each node, because one before
    // it may have taken it away; nodes added meanwhile wait for the next frame.
    for (Node* node : living)
        if (node->onStage_) node->stepActions(seconds);
    for (Node* node : living)
        if (node->onStage_ && node->wantsUpdates_) node->update(seconds);
}

void Stage::changeScene() {
    if (!state_->next) return;
    leaveScene();
    // Emptied before the scene enters, so that a handler which calls run while entering asks for a
    // change in the next frame.
    state_->scene = std::exchange(state_->next, nullptr);
    const Own<Scene> entering = state_->scene;
    entering->enterTree();
    entering->finishEnterTree();
}

void Stage::leaveScene() {
    const Own<Scene> leaving = state_->scene;
    if (!leaving) return;
    leaving->leaveTree();
    leaving->cleanUp();
}

void Stage::pause() {
    state_->paused = true;
}
void Stage::resume() {
    state_->paused = false;
}
bool Stage::paused() const {
    return state_->paused;
}

double Stage::time() const {
    return state_->time;
}

void Stage::end() {
    state_->ended = true;
}
bool Stage::ended() const {
    return state_->ended;
}

void Stage::reset() {
    // Goes first, while the state still holds the scene; what is posted or started on leaving is
    // cleared by the resets below.
    leaveScene();
    state_ = std::make_unique<State>();
    ticker().reset();
    mainQueue().reset();
    notices().reset();
    releasePool().drain();
}

// --- drawing

void Stage::draw(Canvas& canvas) {
    if (state_->paused) return;
    canvas.setView(state_->frame, toFrame());
    canvas.clear({0, 0, 0, 255});
    if (state_->scene) state_->scene->drawTree(canvas, {}, 255);

    for (auto& capture : std::exchange(state_->captures, {})) {
        // The picture is saved here, while it is on the canvas; only the result waits in the
        // queue, and an owner that has gone by then is not told.
        mainQueue().post(capture.owner, [done = canvas.save(capture.path), capture](Ref&) {
            if (capture.then) capture.then(done, capture.path);
        });
    }
}

void Stage::capture(std::string path, Ref* owner, std::function<void(bool, const std::string&)> then) {
    state_->captures.push_back({std::move(path), owner, std::move(then)});
}

bool Stage::save(Node& tree, Size size, const std::string& path) {
    const auto canvas = makePictureCanvas(size);
    canvas->setView(size, {1, 0, 0, -1, 0, size.height});
    canvas->clear({0, 0, 0, 255});
    tree.drawTree(*canvas, {}, 255);
    return canvas->save(path);
}

void Stage::drawOverdue() {
    auto& captures = state_->captures;
    // The first step after a request only marks it, which leaves a window one frame to draw. The
    // next step finds the mark and draws by itself, saving newer requests along with it.
    if (std::ranges::any_of(captures, &Capture::overdue)) return draw(*makePictureCanvas(state_->frame));
    for (auto& capture : captures) capture.overdue = true;
}

// --- fingers and keys

void Stage::touch(TouchPhase phase, Vec2 pixel, int id) {
    const Vec2 world = worldFrom(pixel);
    state_->router.touch(scene(), phase, world, id, time());
    if (phase == TouchPhase::Began) notices().post(kFingerDown, world);
    if (phase == TouchPhase::Ended || phase == TouchPhase::Cancelled) notices().post(kFingerUp);
}

void Stage::restFinger() {
    // One second outlasts the router's 0.25, 0.31 and 0.9 s. Only the clock moves, so timers and
    // actions don't notice.
    state_->time += 1;
}

void Stage::releaseKey(int code) {
    state_->router.key(scene(), code);
}

Stage& stage() {
    return single<Stage>();
}

}  // namespace engine

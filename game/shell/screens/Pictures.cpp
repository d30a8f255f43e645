/*
 * Collects the `Pictures` objects as they are constructed, and plays a finger on the stage: a tap
 * on a widget becomes a tap on a point, and that a touch that begins and ends there.
 */
#include "game/shell/screens/Pictures.h"

#include "engine/assets/Log.h"
#include "engine/scene/Stage.h"

namespace game {
namespace {

// Made at the first call, so it exists even when a global in another file registers before this
// file's own globals are ready.
std::vector<const Pictures*>& all() {
    static std::vector<const Pictures*> pictures;
    return pictures;
}

}  // namespace

Pictures::Pictures(std::string name, std::vector<State> shown)
    : area(std::move(name)), states(std::move(shown)) {
    // Only the address is kept, so the object has to outlive the list's use.
    all().push_back(this);
}

const std::vector<const Pictures*>& allPictures() {
    return all();
}

void tap(std::string_view widget) {
    using namespace engine;
    const Node* scene = stage().scene();
    const Node* found = nullptr;
    for (const auto& screen : scene->children())
        if (const Node* one = screen->findIfAny(widget)) found = one;
    if (!found) return warn("tools/pictures finds no widget " + std::string(widget));
    tap(found->worldFrom({found->size().width / 2, found->size().height / 2}));
}

void tap(engine::Vec2 world) {
    finger(engine::TouchPhase::Began, world);
    finger(engine::TouchPhase::Ended, world);
}

void finger(engine::TouchPhase phase, engine::Vec2 world) {
    if (phase == engine::TouchPhase::Began) engine::stage().restFinger();
    engine::stage().touch(phase, engine::stage().toFrame()(world));
}

}  // namespace game

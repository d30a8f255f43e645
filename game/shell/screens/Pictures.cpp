#include "game/shell/screens/Pictures.h"

#include "engine/assets/Log.h"
#include "engine/scene/Stage.h"

namespace game {
namespace {

std::vector<const Pictures*>& all() {
    static std::vector<const Pictures*> pictures;
    return pictures;
}

}  // namespace

Pictures::Pictures(std::string name, std::vector<State> shown)
    : area(std::move(name)), states(std::move(shown)) {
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
    const Vec2 pixel =
        stage().toFrame()(found->worldFrom({found->size().width / 2, found->size().height / 2}));
    stage().touch(TouchPhase::Began, pixel);
    stage().touch(TouchPhase::Ended, pixel);
}

}  // namespace game

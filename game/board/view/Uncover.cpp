/*
 * Lays a dark layer over the board, reaching one screen beyond each edge. It waits 0.2 seconds,
 * fades for 0.3 and then removes itself.
 */
#include "game/board/view/Uncover.h"

#include "engine/scene/Action.h"
#include "engine/scene/Scene.h"
#include "engine/scene/Stage.h"

namespace game {

void uncover(engine::Node& board) {
    using namespace engine;
    const Size screen = stage().size();
    const auto cover = make<ColourLayer>(Colour{0, 0, 0, 200}, Size{screen.width * 3, screen.height * 3});
    cover->setPosition({-screen.width, -screen.height});
    cover->run(seq(delay(0.2f), fadeOut(0.3f), removeSelf()));
    board.add(cover);
}

}  // namespace game

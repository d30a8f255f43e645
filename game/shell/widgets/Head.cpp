/*
 * Puts a player's picture and the frame around it into nodes of a screen, and makes the name to
 * show. The item number decides whether there is a frame at all, and whether it is a looping scene
 * or a still picture.
 */
#include "game/shell/widgets/Head.h"

#include "engine/assets/Files.h"
#include "engine/draw/Texture.h"
#include "engine/scene/Picture.h"
#include "engine/ui/Layouts.h"
#include "engine/ui/Ui.h"

namespace game {
namespace {

std::string movingScene(std::int32_t item) {
    return "GameDynamicHead/" + std::to_string(item) + ".csb";
}

engine::Own<engine::Node> makeFrame(std::int32_t item) {
    if (!isHeadFrame(item)) return nullptr;
    if (!isMovingHeadFrame(item)) return engine::Picture::create("ItemIcon/" + std::to_string(item) + ".png");
    const std::string scene = movingScene(item);
    const auto frame = engine::loadLayout(scene);
    engine::play(frame.get(), scene, "loop", true);
    return frame;
}

}  // namespace

bool isHeadFrame(std::int32_t item) {
    return item >= 2007030000 && item <= 2007999999;
}

// A number in the moving range whose scene file doesn't exist counts as still, so makeFrame takes
// its picture instead.
bool isMovingHeadFrame(std::int32_t item) {
    return item >= 2007130000 && item <= 2007399999 && engine::files().exists(movingScene(item));
}

void showHead(engine::Node* place, std::string_view file) {
    if (!place) return;
    const bool isReadable = !file.empty() && engine::sheets().frame(file);
    // Taken before setPicture and set again after it, so the place keeps its size whatever the new
    // picture measures.
    const engine::Size room = place->size();
    engine::setPicture(place, isReadable ? file : "AtlasCommon/bg_head_default.png");
    place->setSize(room);
}

void showHeadFrame(engine::Node* place, std::int32_t item) {
    if (!place || place->childByTag(item)) return;
    // The old frame goes before the new one is made: a number outside the frame range, such as 0,
    // leaves the place empty.
    place->removeAllChildren();
    const auto frame = makeFrame(item);
    if (!frame) return;
    frame->setPosition({place->size().width / 2, place->size().height / 2});
    // The item number is the child's tag too, by which the next call knows that this frame is
    // shown already.
    place->add(frame, 0, item);
}

std::string playerName(std::string_view nick, std::uint32_t uin) {
    return nick.empty() ? "V" + std::to_string(uin) : std::string(nick);
}

}  // namespace game

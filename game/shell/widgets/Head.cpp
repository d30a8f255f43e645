#include "game/shell/widgets/Head.h"

#include "engine/draw/Texture.h"
#include "engine/ui/Ui.h"

namespace game {

void showHead(engine::Node* place, std::string_view file) {
    if (!place) return;
    const bool isReadable = !file.empty() && engine::sheets().frame(file);
    const engine::Size room = place->size();
    engine::setPicture(place, isReadable ? file : "AtlasCommon/bg_head_default.png");
    place->setSize(room);
}

std::string playerName(std::string_view nick, std::uint32_t uin) {
    return nick.empty() ? "V" + std::to_string(uin) : std::string(nick);
}

}  // namespace game

// A strip with the button that opens the older chat panel:
//
//     add(engine::make<GameChatSprite>([this] { m_chat->Show(); }));
#pragma once

#include <functional>

#include "engine/scene/Node.h"

namespace game {

class GameChatSprite : public engine::Node {
public:
    explicit GameChatSprite(std::function<void()> onChatButtonClicked);
};

}  // namespace game

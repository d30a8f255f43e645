/*
 * Builds the strip from its layout and hands the caller's callback straight to the chat button.
 */
#include "game/screens/chat/GameChatSprite.h"

#include "game/shell/widgets/Plan.h"

namespace game {

GameChatSprite::GameChatSprite(std::function<void()> onChatButtonClicked) {
    build(*this, {.layout = "UI/ChatPopUI/GameChatSprite.csb",
                  .widgets = {{"Button_chat", std::move(onChatButtonClicked)}}});
}

}  // namespace game

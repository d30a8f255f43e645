// What the chat panels offer to say: rows with phrases, and buttons with emojis.
#pragma once

#include <functional>
#include <string>

#include "engine/ui/Button.h"
#include "engine/ui/ListView.h"

namespace game {

// The list's first item shows how a row looks.
void offerPhrases(engine::ListView& list, std::function<void(const std::string& phrase)> say);
engine::Own<engine::Button> emojiButton(int code, float side, std::function<void()> say);

}  // namespace game

// What the table says about turns that nobody used, and about who is out, in the colours of its tips.
#pragma once

#include <string>

#include "game/shell/screens/TipsLayer.h"

namespace game {

using Runs = std::vector<_RichTextElement>;

// What may be a game's last word leaves the middle to the picture of its end.
inline constexpr engine::Vec2 kAboveTheEnd{568, 540};

Runs passTips(const std::string& name, bool passed, int passCount);  // else his time ran out
Runs offlinePassTips(const std::string& name, int passCount);  // and he isn't even there; six characters
Runs outTips(const std::string& name, std::string_view why);   // the key of the reason
Runs stepLimitTips(int steps);  // without a fight

}  // namespace game

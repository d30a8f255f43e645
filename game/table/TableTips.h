// What the table says about a turn that nobody used, in the colours of its tips.
#pragma once

#include <string>

#include "game/shell/screens/TipsLayer.h"

namespace game {

using Runs = std::vector<_RichTextElement>;

Runs passTips(const std::string& name, bool passed, int passCount);  // else his time ran out
Runs offlinePassTips(const std::string& name, int passCount);        // and he isn't even there
Runs surrenderTips(const std::string& name);
Runs stepLimitTips(int steps);  // without a fight

}  // namespace game

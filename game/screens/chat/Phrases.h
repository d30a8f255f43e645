// The phrases that players say at a table with one tap, and their voices. Each of the two games has its own.
#pragma once

#include <string>
#include <vector>

namespace game {

std::vector<std::string> phrases();  // of the game that is played now

// How a phrase is shown when such a speaker ('M' or 'F') says it; any other text as it is.
std::string spokenBy(char gender, const std::string& text);
std::string voiceOf(char gender, const std::string& text);  // a sound file; empty: no phrase

}  // namespace game

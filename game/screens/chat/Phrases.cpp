/*
 * Looks up the phrases of the game being played, and their voices. Text keys and sound files share
 * prefix(), so a phrase's place in phrases() is also the number of its sound.
 */
#include "game/screens/chat/Phrases.h"

#include <algorithm>

#include "game/playing/Playing.h"
#include "game/text/StringParser.h"

namespace game {
namespace {

const char* prefix() {
    return isPlayed(Play::FlipVariant) ? "chat_ff_" : "chat_";
}

}  // namespace

std::vector<std::string> phrases() {
    std::vector<std::string> all;
    // The count so far is the next key: chat_0, chat_1 and so on. The first missing number ends
    // the list.
    while (const std::string* phrase =
               StringParser::getInstance().getString(prefix() + std::to_string(all.size())))
        all.push_back(*phrase);
    return all;
}

std::string spokenBy(char gender, const std::string& text) {
    if (text != textOf(isPlayed(Play::FlipVariant) ? "chat_ff_1" : "chat_4")) return text;
    return textOf(gender == 'M' ? "chat_complex_M" : "chat_complex_F") + textOf("chat_complex_text");
}

std::string voiceOf(char gender, const std::string& text) {
    const auto all = phrases();
    const auto phrase = std::ranges::find(all, text);
    if (phrase == all.end()) return {};
    // The third phrase said by 'M' is music/chat_M_2.mp3, or music/chat_ff_M_2.mp3 in FlipVariant.
    return std::string("music/") + prefix() + (gender == 'F' ? "F_" : "M_") +
           std::to_string(phrase - all.begin()) + ".mp3";
}

}  // namespace game

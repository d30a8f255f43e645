#include "game/models/player/DisplayNick.h"

#include "base/Utf8.h"
#include "game/settings/player/PlayerOnlineInfo.h"

namespace game {
namespace {

constexpr int kPlaces = 10;

struct Cut {
    std::size_t bytes = 0;
    int places = 0;
};

// As much of the text as fits. It ends at a byte that belongs to no character: servers cut names anywhere.
Cut cut(std::string_view text, int places) {
    Cut cut;
    for (std::string_view rest = text; !rest.empty();) {
        const base::Utf8Character next = base::takeUtf8(rest);
        const int width = next.bytes.size() > 1 ? 2 : 1;
        if (!next.valid || width > places - cut.places) break;
        cut = {text.size() - rest.size(), cut.places + width};
    }
    return cut;
}

std::string_view wholeCharacters(std::string_view text) {
    return text.substr(0, cut(text, std::numeric_limits<int>::max()).bytes);
}

}  // namespace

int GetUtf8Len(std::string_view text) {
    return cut(text, std::numeric_limits<int>::max()).places;
}

std::string CutUtf8Len(std::string_view text, int places) {
    return std::string(text.substr(0, cut(text, places).bytes));
}

std::string nameOf(const PlayerOnlineInfo& player) {
    return player.strDisplayNick.empty() ? "V" + std::to_string(player.dwUin) : player.strDisplayNick;
}

std::string oneLine(std::string_view nick) {
    std::string line(wholeCharacters(nick));
    std::ranges::replace_if(
        line, [](unsigned char letter) { return letter < ' ' || letter == 0x7F; }, ' ');
    return line;
}

std::string displayNick(std::string_view nick) {
    const std::string_view whole = wholeCharacters(nick);
    std::string shown = CutUtf8Len(whole, kPlaces);
    return shown.size() == whole.size() ? shown : shown + "...";
}

}  // namespace game

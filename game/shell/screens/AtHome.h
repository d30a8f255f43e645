// Screens that open by themselves and concern no game. They wait until the player is at home: neither at a table nor
// looking for a room.
//
//     openAtHome(ways::VipLevel, level);
//
// The latest of a kind takes the place of the one before. Nobody finds what was meant for who played here before him.
//
// What has become of something that he has done he reads at once, wherever he is by then:
//
//     tellOutcome(textOf("buyfailed"));
#pragma once

#include "game/shell/screens/ScreenList.h"

namespace game {

bool isAtHome();
void atHome(std::string_view what, std::function<void()> happens);  // now, if he is there
// In a box, which its owner may withdraw. At a table it passes by, so that nothing covers his game.
void tellOutcome(std::string_view text, engine::Ref* owner = nullptr);

inline void openAtHome(const Way<>& way) {
    atHome(way.screen, [way] { openScreen(way); });
}
template <class With>
void openAtHome(const Way<With>& way, const std::type_identity_t<With>& with) {
    atHome(way.screen, [way, with] { openScreen(way, with); });
}

}  // namespace game

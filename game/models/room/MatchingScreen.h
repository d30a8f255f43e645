// What the tables ask of the matching screen (`ways::Matching`), while it is open:
//
//     if (MatchingScreen* matching = openMatching())
//         matching->ShowMatchSuccess([] { if (TableScreen* table = openTable()) ...; });
//     else
//         StartGame();
//
// Where the player steps back, the screen takes back his wish to sit down and asks the table to `refreshGameLayer`; with
// a friend in his group, in the flip variant, and where the search has gone on for too long, he leaves the room.
#pragma once

#include <functional>

#include "game/shell/screens/Screen.h"
#include "game/shell/screens/UIManager.h"
#include "game/shell/screens/ways/AroundGame.h"

namespace game {

class MatchingScreen {
public:
    virtual ~MatchingScreen() = default;

    // Shows who has been found, then closes and tells that the game can begin. It may be told after the table has gone.
    virtual void ShowMatchSuccess(std::function<void()> then) = 0;
    virtual void Hide() = 0;  // without a word
};

inline MatchingScreen* openMatching() {
    return UIManager::GetInstance().GetUILayer<MatchingScreen>(UI_TYPE_GAME_MATCH);
}

}  // namespace game

// Where a tutorial may begin: at home or in a list of rooms, as long as the player isn't on his way into a room and
// isn't asked anything. Among the ranked matches, only one that he wants to see begins.
#pragma once

namespace game {

bool isInLobby(bool isWanted = false);

}  // namespace game

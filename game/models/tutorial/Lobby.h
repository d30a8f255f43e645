// Where a tutorial may begin: at home or in a list of rooms, as long as the player isn't on his way into a room and
// isn't asked anything. From the ranked matches he is called only to what he has asked for.
#pragma once

namespace game {

bool isInLobby(bool orAtMatches = false);

}  // namespace game

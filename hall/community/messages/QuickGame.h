// Asks for a room to play in. The reply names the room server and the room, or the one that the player is still
// locked to.
#pragma once

#include "hall/core/TamboHall.h"
#include "messages/community/AppQuickGameSvr.h"

namespace SorvGame {

enum class QuickGame : std::int32_t {
    Scene = 3,  // a room of this scene
    Node = 5,   // any room below this node of the scene tree
};

AppQuickGameSvr::CReqRecommandRoom quickGameRequest(const CTamboHallImp& hall, QuickGame search,
                                                    std::uint32_t id);

}  // namespace SorvGame

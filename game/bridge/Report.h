// For the usage statistics: the notice tells what has happened, with the kind of network and what is being played.
//
//     report(NotifyOnLoginPubKeyFail);
#pragma once

#include "game/notices/Notices.h"

namespace game {

void report(const engine::Notice<NetworkReport>& event);

}  // namespace game

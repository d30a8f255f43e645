// The tokens of a login may run out while the player is away. When he comes back to a screen that plays on
// (`foregroundAutoLogin` in its plan), his account gets new ones, and the hall goes on with them.
#pragma once

#include "engine/base/Ref.h"

namespace game {

class TokenRenewal : public engine::Ref {
public:
    TokenRenewal();

private:
    void renew();
};

}  // namespace game

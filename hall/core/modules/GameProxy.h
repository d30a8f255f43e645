// The game's two doors to the servers' messages: `ITamboGame`, which the game implements, receives them;
// `ITamboGameSite` sends.
#pragma once

#include "hall/core/modules/Modules.h"

namespace SorvGame {

class ITamboGame;
class ITamboGameSite;

class IGameProxy : public ITamboObject {
public:
    static constexpr auto ModuleId = eumMODULEID::GameProxy;

    virtual void SetIGamePtr(ITamboGame* game) = 0;
    virtual ITamboGameSite* GetGameSite() = 0;
};

}  // namespace SorvGame

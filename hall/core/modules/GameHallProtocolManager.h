// The session with the community server, as the hall object drives it.
#pragma once

#include "hall/core/modules/Modules.h"

namespace SorvGame {

class IGameHallProtocolManager : public ITamboObject {
public:
    static constexpr auto ModuleId = eumMODULEID::GameHallProtocolManager;

    virtual void Release() = 0;  // logs out and closes the link
};

}  // namespace SorvGame

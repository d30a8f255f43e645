// Where the account played last: what the hall needs to bring it back there.
#pragma once

#include <cstdint>

#include "hall/core/modules/Modules.h"

namespace SorvGame {

class IMixGameRecon : public ITamboObject {
public:
    static constexpr auto ModuleId = eumMODULEID::MixGameRecon;

    virtual void SetGameID(std::int16_t gameId) = 0;
    virtual std::uint16_t GetServerID() const = 0;
    virtual std::uint32_t GetSceneID() const = 0;
    virtual std::uint16_t GetSceneRoomID() const = 0;
};

}  // namespace SorvGame

// The session with the room server, as the hall object drives it.
#pragma once

#include <cstdint>
#include <string>

#include "hall/core/modules/Modules.h"

namespace BexoGameSvr {
struct TPlayerDetailInfoBXG;
}

namespace SorvGame {

class IMainSvrProtocolManager : public ITamboObject {
public:
    static constexpr auto ModuleId = eumMODULEID::MainSvrProtocolManager;

    virtual void Release() = 0;  // stops its hello and closes the link
    virtual void StopSayHelloTimerTruely() = 0;
    virtual void SetGameVersionString(const std::string& version) = 0;
    virtual std::uint32_t GetGameVersion() const = 0;
    virtual std::uint32_t GetPlayerID() const = 0;
    virtual const BexoGameSvr::TPlayerDetailInfoBXG& getPlayerDetailInfo() const = 0;
    virtual std::int32_t GetRoomCharge() const = 0;
};

}  // namespace SorvGame

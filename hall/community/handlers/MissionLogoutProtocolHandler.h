// Tells the mission service that a player leaves. Nobody waits for an answer.
#pragma once

#include "hall/community/handlers/Missions.h"
#include "hall/protocol/ProtocolHandler.h"

namespace SorvGame {

class CMissionLogoutProtocolHandler final : public IProtocolHandlerImpl<JBX::IEvent> {
public:
    bool ResMissionLogout(std::uint32_t uin) {
        return send({.shMsgID = 7302, .service = 73}, _CResMissionLogout{.m_uiUin = uin});
    }
};

}  // namespace SorvGame

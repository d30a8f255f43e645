// Tells the mission service that a player has come; from then on it counts what he does.
#pragma once

#include "hall/community/handlers/Missions.h"
#include "hall/protocol/ProtocolHandler.h"

namespace SorvGame {

class IRspMissionLoginProtocolHandlerEvent : public JBX::IEvent {
public:
    virtual void OnRspMissionLogin(const _CRspMissionLogin&) {}
};

class CMissionLoginProtocolHandler final : public IProtocolHandlerImpl<IRspMissionLoginProtocolHandlerEvent> {
public:
    CMissionLoginProtocolHandler() {
        receive(7301, &IRspMissionLoginProtocolHandlerEvent::OnRspMissionLogin);
    }

    bool ResMissionLogin(std::uint32_t uin, std::int32_t clientType) {
        return send({.shMsgID = 7301, .service = 73},
                    _CResMissionLogin{.m_uiUin = uin, .iClientType = clientType});
    }
};

}  // namespace SorvGame

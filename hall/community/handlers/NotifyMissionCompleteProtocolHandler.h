// Hears from the mission service that a player has completed a mission.
#pragma once

#include "hall/community/handlers/Missions.h"
#include "hall/protocol/ProtocolHandler.h"

namespace SorvGame {

class INotifyMissionCompleteProtocolHandlerEvent : public JBX::IEvent {
public:
    virtual void OnNotifyMissionComplete(const _CNotifyMissionComplete&) {}
};

class CNotifyMissionCompleteProtocolHandler final
    : public IProtocolHandlerImpl<INotifyMissionCompleteProtocolHandlerEvent> {
public:
    CNotifyMissionCompleteProtocolHandler() {
        receive(7310, &INotifyMissionCompleteProtocolHandlerEvent::OnNotifyMissionComplete);
    }
};

}  // namespace SorvGame

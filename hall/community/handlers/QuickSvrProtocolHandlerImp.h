// Asks for a room to play in. The reply names the room server and the room, or the one that the player is still
// locked to.
#pragma once

#include "hall/core/TamboHall.h"
#include "hall/protocol/ProtocolHandler.h"
#include "messages/community/AppQuickGameSvr.h"

namespace SorvGame {

enum class QuickGame : std::int32_t {
    Scene = 3,  // a room of this scene
    Node = 5,   // any room below this node of the scene tree
};

class IQuickSvrProtocolHandlerEvent : public JBX::IEvent {
public:
    virtual void OnRespQuickGameInfo(const AppQuickGameSvr::CRspRecommandRoom&) {}
};

class CQuickSvrProtocolHandlerImp final : public IProtocolHandlerImpl<IQuickSvrProtocolHandlerEvent> {
public:
    explicit CQuickSvrProtocolHandlerImp(const CTamboHallImp& hall) : hall_(hall) {
        receive(6100, &IQuickSvrProtocolHandlerEvent::OnRespQuickGameInfo);
    }

    bool RequestQuickGame(QuickGame search, std::uint32_t id);

private:
    const CTamboHallImp& hall_;
};

}  // namespace SorvGame

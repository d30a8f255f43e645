// Asks for the items that a player owns.
#pragma once

#include "hall/community/handlers/AnsweringHandler.h"
#include "messages/community/DBAssistSvr.h"

namespace SorvGame {

// Sends the request for items and passes the reply on to the listeners. When none comes in time,
// the base class gives them a fresh reply marked as failed.
class IRspGetItemInfoProtocolHandlerEvent : public JBX::IEvent {
public:
    virtual void OnRspGetItemInfo(const DBAssistSvr::CRspGetItemInfo&) {}
};

class CGetItemInfoProtocolHandler final
    : public AnsweringHandler<IRspGetItemInfoProtocolHandlerEvent, DBAssistSvr::CRspGetItemInfo,
                              &IRspGetItemInfoProtocolHandlerEvent::OnRspGetItemInfo> {
public:
    // The reply comes under the command of its request, so this number and the one in
    // ReqGetItemInfo must stay the same.
    CGetItemInfoProtocolHandler() { receive(15903, &IRspGetItemInfoProtocolHandlerEvent::OnRspGetItemInfo); }

    bool ReqGetItemInfo(const DBAssistSvr::CReqGetItemInfo& request) {
        return send({.shMsgID = 15903, .service = 159}, request);
    }
};

}  // namespace SorvGame

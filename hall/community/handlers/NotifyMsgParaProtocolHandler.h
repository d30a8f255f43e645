// Has the message box send what is new, and reads the friends' invitations among it.
#pragma once

#include "hall/community/handlers/FriendIviteData.h"
#include "hall/protocol/ProtocolHandler.h"

namespace SorvGame {

class INotifyMsgParaProtocolHandlerEvent : public JBX::IEvent {
public:
    // What could not be read is zero.
    virtual void OnResponseNotifyMsg(const _FriendIviteData&) {}
};

class CNotifyMsgParaProtocolHandler final : public IProtocolHandlerImpl<INotifyMsgParaProtocolHandlerEvent> {
public:
    CNotifyMsgParaProtocolHandler();

    bool RequestNotifyMsg(std::uint32_t uin, std::int32_t clientType);

private:
    void readMails(BytesView body);
    bool readInvitation(BytesView parameters);
};

}  // namespace SorvGame

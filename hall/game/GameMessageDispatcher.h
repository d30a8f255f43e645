// Between the game and its room. What the game sends (moves, table talk, requests such as "ready") goes to the room
// session; what happens in the room comes back through CRoomMessages.
//
// A request of the game is a type with a few bytes of data. GameMessageDispatcher.cpp has the table of them.
#pragma once

#include <memory>

#include "hall/protocol/GameProxyImp.h"

namespace SorvGame {

class CMainSvrProtocolManagerImp;
class CRoomMessages;

class CGameMessageDispatcher final : public ITamboObject, IGameProxyEvent {
public:
    static constexpr auto ModuleId = eumMODULEID::GameMessageDispatcher;

    CGameMessageDispatcher();
    ~CGameMessageDispatcher() override;

    bool Initialize() override;  // false without the game proxy or the room session
    void Unitialize() override;

private:
    void OnSendGameMessageToServer(BytesView data) override;
    void OnSendChatMessageToServer(BytesView message) override;
    void OnSendOtherMessageToServer(std::int32_t type, BytesView data) override;

    CGameProxyImp* proxy_ = nullptr;
    CMainSvrProtocolManagerImp* session_ = nullptr;
    std::unique_ptr<CRoomMessages> messages_;
    hall::Subscription roomEvents_, gameEvents_;
};

}  // namespace SorvGame

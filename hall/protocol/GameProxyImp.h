// The one place where messages cross between the game and the hall's servers. What the game sends becomes an
// event, for the room server's and the community server's sessions to pass on; what they have for the game
// goes straight there, or nowhere while there is no game.
//
//     if (auto* proxy = FindHallModule<CGameProxyImp>()) proxy->SendGameMessageToGame(data);
#pragma once

#include "hall/core/events/Event.h"
#include "hall/core/modules/GameProxy.h"
#include "hall/protocol/TamboGame.h"

namespace SorvGame {

class IGameProxyEvent : public JBX::IEvent {
public:
    virtual void OnSendGameMessageToServer(BytesView /*data*/) {}
    virtual void OnSendChatMessageToServer(BytesView /*message*/) {}
    virtual void OnSendOtherMessageToServer(std::int32_t /*type*/, BytesView /*data*/) {}
    virtual void OnSendLirraMessageToServer(std::int32_t /*type*/, BytesView /*data*/) {}
};

class CGameProxyImp final : public IGameProxy,
                            public JBX::IEventProducerImpl<IGameProxyEvent>,
                            ITamboGameSite {
public:
    void SetIGamePtr(ITamboGame* game) override { game_ = game; }
    ITamboGameSite* GetGameSite() override { return this; }

    void SendGameMessageToGame(BytesView data) const;
    void SendChatMessageToGame(BytesView block) const;
    void SendCmdMessageToGame(std::int32_t id, BytesView block) const;
    void SendLirraMessageToGame(std::int32_t type, BytesView block) const;

private:
    void SendGameMsg(BytesView data) override;
    void SendChatMsg(BytesView message) override;
    void SendOtherMsg(std::int32_t type, BytesView data) override;
    void SendLirraMsg(std::int32_t type, BytesView data) override;

    ITamboGame* game_ = nullptr;
};

}  // namespace SorvGame

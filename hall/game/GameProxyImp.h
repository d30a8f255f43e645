// The door for games from outside, which know the hall's interfaces and no types of its messages. All crosses here as
// bytes (TamboGame.h, OtherMsgBlock.h):
//
//     auto& door = hall.part<CGameProxyImp>();
//     door.SetIGamePtr(&game);
//     door.GetGameSite().SendOtherMsg(1, Bytes(1));       // he is ready
//
// What the game sends becomes an event, for GameMessageDispatcher.h and LirraMessages.h to pass on; what they have for
// the game goes straight there. The client's own game needs no door: it hears the room itself (game/bridge/room).
#pragma once

#include "hall/core/TamboHall.h"
#include "hall/core/events/Event.h"
#include "hall/game/TamboGame.h"

namespace SorvGame {

class IGameProxyEvent : public JBX::IEvent {
public:
    virtual void OnSendGameMessageToServer(BytesView /*data*/) {}
    virtual void OnSendChatMessageToServer(BytesView /*message*/) {}
    virtual void OnSendOtherMessageToServer(std::int32_t /*type*/, BytesView /*data*/) {}
    virtual void OnSendGameRoomMessageToServer(BytesView /*data*/) {}
    virtual void OnSendLirraMessageToServer(std::int32_t /*type*/, BytesView /*data*/) {}
};

class CGameProxyImp final : public HallPart, public JBX::IEventProducerImpl<IGameProxyEvent>, ITamboGameSite {
public:
    void SetIGamePtr(ITamboGame* game) { game_ = game; }
    bool hasGame() const { return game_ != nullptr; }  // or nobody needs a block
    ITamboGameSite& GetGameSite() { return *this; }
    void end() override { game_ = nullptr; }  // news that are on their way would find it gone

    void SendGameMessageToGame(BytesView data) const;
    void SendChatMessageToGame(BytesView block) const;
    void SendCmdMessageToGame(std::int32_t id, BytesView block) const;
    void SendGameRoomMessageToGame(BytesView data) const;
    void SendLirraMessageToGame(std::int32_t type, BytesView block) const;

    // A block that carries two numbers, but not the text.
    void SendCmdMessageToGameHelper(std::int32_t id, std::int32_t value, const char* text,
                                    std::int64_t extra) const;
    void SendItemMessageToGame(std::int32_t type, BytesView data) const;  // an empty block, whatever is given

    // Whether this is an item message that no server would take, so that it stays here.
    static bool PreDispatchItemMessage(std::int32_t type, BytesView data);

private:
    void SendGameMsg(BytesView data) override;
    void SendChatMsg(BytesView message) override;
    void SendOtherMsg(std::int32_t type, BytesView data) override;
    void SendGameRoomMsg(BytesView data) override;
    void SendLirraMsg(std::int32_t type, BytesView data) override;

    ITamboGame* game_ = nullptr;
};

}  // namespace SorvGame

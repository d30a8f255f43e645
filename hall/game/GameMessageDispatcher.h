// Between the game and its room. What the game sends (moves, table talk, requests such as "ready") goes to the room
// session; what happens in the room comes back through CRoomMessages.
//
// A request of the game is a type with a few bytes of data. GameMessageDispatcher.cpp has the table of them.
#pragma once

#include "hall/game/GameProxyImp.h"
#include "hall/game/RoomMessages.h"
#include "hall/game/WithoutEffect.h"

namespace SorvGame {

class CGameMessageDispatcher final : public HallPart, public DispatcherWithoutEffect, IGameProxyEvent {
public:
    explicit CGameMessageDispatcher(CTamboHallImp& hall);

    // As if the game had asked for it.
    void ProcessRequestChangeTable();
    void ProcessRequsetStandUpActive();

private:
    void OnSendGameMessageToServer(BytesView data) override;
    void OnSendChatMessageToServer(BytesView message) override;
    void OnSendOtherMessageToServer(std::int32_t type, BytesView data) override;

    CMainSvrProtocolManagerImp& session_;
    CRoomMessages messages_;
};

}  // namespace SorvGame

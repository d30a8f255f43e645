// Between a game from outside and the hall's servers. The game implements `ITamboGame` and hands it to the game proxy
// (GameProxyImp.h, `SetIGamePtr`); what it has to say goes through the `ITamboGameSite` that `GetGameSite` gives.
//
// All data is in the machine's byte order and valid during the call only.
#pragma once

#include <cstdint>

#include "hall/platform/crypto/Bytes.h"

namespace SorvGame {

class ITamboGame {
public:
    virtual ~ITamboGame() = default;
    virtual void OnGameMsg(BytesView data) = 0;  // from the room server, in the game's own format
    virtual void OnChatMsg(BytesView block) = 0;
    virtual void OnOtherMsg(std::int32_t id, BytesView block) = 0;    // what happens in the room
    virtual void OnGameRoomMsg(BytesView /*data*/) {}                 // in a format of the room's own
    virtual void OnLirraMsg(std::int32_t type, BytesView block) = 0;  // from the community server
};

class ITamboGameSite {
public:
    virtual ~ITamboGameSite() = default;
    virtual void SendGameMsg(BytesView data) = 0;  // a move
    virtual void SendChatMsg(BytesView message) = 0;
    virtual void SendOtherMsg(std::int32_t type, BytesView data) = 0;  // sit down, ready, stand up, ...
    virtual void SendGameRoomMsg(BytesView data) = 0;                  // in a format of the room's own
    virtual void SendLirraMsg(std::int32_t type, BytesView data) = 0;  // to the community server
};

}  // namespace SorvGame

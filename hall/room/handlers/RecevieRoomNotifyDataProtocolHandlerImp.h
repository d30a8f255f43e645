// What the room server says by itself: events in the room, frames of the game, chat, groups.
#pragma once

#include <functional>

#include "hall/room/Room.h"

namespace SorvGame {

class CRecevieRoomNotifyDataProtocolHandlerImp final : public IProtocolHandler {
public:
    using OnEvents = std::function<void(const BexoGameSvr::CNotifyGameEvent2ClientBXGPara&)>;

    CRecevieRoomNotifyDataProtocolHandlerImp(Room& room, OnEvents onEvents);

private:
    void OnGameData(const BexoGameSvr::CNotifyGameDataBXGPara& notice) const;
    template <class Record, class Listener>
    void notice(std::int16_t command, Listener listener);
    template <class Record>
    auto pass(void (IMainSvrProtocolManagerEvent::*event)(const Record&)) const {
        return [this, event](const Record& record) { room_.tell(event, record); };
    }

    Room& room_;
};

}  // namespace SorvGame

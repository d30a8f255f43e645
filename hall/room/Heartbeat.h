// Keeps an eye on the link to the room server: it says hello every five seconds, tells the hall how long the
// answers take, also when one is late, and notices when they stay away.
#pragma once

#include "hall/core/timers/Timers.h"
#include "hall/room/WithoutEffect.h"
#include "hall/room/handlers/RoomRequests.h"

namespace SorvGame {

class CHelloProtocolHandlerImp final : public RoomRequest<15812, 4, BexoGameSvr::CRequestHelloBXGPara>,
                                       public HelloWithoutEffect {
public:
    CHelloProtocolHandlerImp(Room& room, std::function<void()> onReply) : RoomRequest(room) {
        receive(15812, [onReply = std::move(onReply)](const Message&) { onReply(); });
    }
};

class Heartbeat {
public:
    // `onLost` is called when the server is silent or the link is down, every five seconds until that
    // changes.
    Heartbeat(Room& room, std::function<void()> onLost);

    void StartSayHelloTimer();
    void StopSayHelloTimerTruely() { beat_.stop(), late_.stop(); }

    CHelloProtocolHandlerImp& hello() { return hello_; }

private:
    void OnTimer();
    void OnSayHelloResult();
    void reportPing() const;
    void tellIfLate(bool isLate);

    Room& room_;
    std::function<void()> onLost_;
    CHelloProtocolHandlerImp hello_;
    Timer beat_, late_;
    int unanswered_ = 0;  // hellos in a row
    bool isLate_ = false;
    std::uint64_t m_dwLastHelloTime = 0;
};

}  // namespace SorvGame

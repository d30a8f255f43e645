// Keeps an eye on the link to the room server: it says hello every five seconds, tells the hall how long the
// answers take, also when one is later than usual on this line, and notices when they stay away.
#pragma once

#include <deque>

#include "hall/core/timers/Timers.h"
#include "hall/room/WithoutEffect.h"
#include "hall/room/handlers/RoomRequests.h"

namespace SorvGame {

class CHelloProtocolHandlerImp final : public RoomRequest<15812, 4, BexoGameSvr::CRequestHelloBXGPara>,
                                       public HelloWithoutEffect {
public:
    CHelloProtocolHandlerImp(Room& room, std::function<void(std::int32_t sequence)> onReply)
        : RoomRequest(room) {
        receive(15812,
                [onReply = std::move(onReply)](const Message& reply) { onReply(reply.head.sequence); });
    }
};

class Heartbeat {
public:
    // `onLost` is called when the server is silent or the link is down, every five seconds until that
    // changes.
    Heartbeat(Room& room, std::function<void()> onLost);

    void StartSayHelloTimer();
    // Any answer tells how fast this line is.
    void measure(std::chrono::milliseconds answerTime);
    std::chrono::milliseconds usualTime() const { return usual_; }
    std::chrono::milliseconds lateTime() const;  // from then on an answer is late
    void StopSayHelloTimerTruely() { beat_.stop(), late_.stop(); }

    CHelloProtocolHandlerImp& hello() { return hello_; }

private:
    struct Hello {
        std::int32_t sequence;
        std::uint64_t time;
        std::chrono::milliseconds age() const;
    };

    void OnTimer();
    void OnSayHelloResult(std::int32_t sequence);
    void watchOldest();
    void reportPing(const Hello& hello) const;
    void tellIfLate(bool isLate);

    Room& room_;
    std::function<void()> onLost_;
    CHelloProtocolHandlerImp hello_;
    Timer beat_, late_;
    std::deque<Hello> open_;  // without an answer, the oldest first
    std::chrono::milliseconds usual_{};
    bool isLate_ = false;
};

}  // namespace SorvGame

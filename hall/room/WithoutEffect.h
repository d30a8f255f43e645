// What the room session offers without effect: orders that need no doing, and events that never come. Its classes
// derive from these, so that whoever uses the names finds them there.
#pragma once

#include <chrono>
#include <cstdint>

#include "hall/core/events/Event.h"

namespace SorvGame {

struct tagViewGameParam;  // how looking on has begun

class RoomEventsWithoutEffect : public JBX::IEvent {
public:
    virtual void OnConnectMainSvrDisconnect() {}             // OnLeaveRoom or OnStartReconnect tells of it
    virtual void OnRouteFailed(std::uint32_t /*result*/) {}  // the login behind it fails, too
    virtual void OnViewGameResult(int, int, int, int, const char*) {}  // OnViewSeat tells who looks on
};

// Looking on needs no watch: who gets no answer sits where he sat.
struct RoomTableWithoutEffect {
    void StartViewGameTimer() {}
    void StopViewGameTimer() {}
    void OnViewGameResult(const tagViewGameParam* /*begun*/) {}
    bool CheckReplay() const { return false; }  // the position comes by itself when the game needs it
};

// Only the server packs parcels.
struct WrapperWithoutEffect {
    void ReqWrapperMsg() {}
};

// How long a hello might go without an answer; the heartbeat counts hellos instead.
struct HelloWithoutEffect {
    static constexpr std::chrono::milliseconds GetTimeout() { return std::chrono::seconds(18); }
};

}  // namespace SorvGame

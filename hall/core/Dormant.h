// What the hall offers, but nothing comes of today: orders without effect, and events that no server gives cause for. It
// stands here together, so that nobody looks for it in the classes that have it.
#pragma once

#include <chrono>
#include <cstdint>

#include "hall/core/events/Event.h"
#include "hall/platform/crypto/Bytes.h"

namespace PostSvr {
struct CNtfMoneyChangeMsg;
}

namespace SorvGame {

// A switch for lines about single fields. The log has each message as a whole.
struct DormantCodec {
    void EnableLog(bool /*isOn*/) {}
};

// The room session

struct tagViewGameParam;  // how looking on has begun

class DormantRoomEvents : public JBX::IEvent {
public:
    virtual void OnConnectMainSvrDisconnect() {}             // OnLeaveRoom or OnStartReconnect tells of it
    virtual void OnRouteFailed(std::uint32_t /*result*/) {}  // the login behind it fails, too
    virtual void OnViewGameResult(int, int, int, int, const char*) {}  // OnViewSeat tells who looks on
};

// Looking on needs no watch: who gets no answer sits where he sat.
struct DormantTable {
    void StartViewGameTimer() {}
    void StopViewGameTimer() {}
    void OnViewGameResult(const tagViewGameParam* /*begun*/) {}
    bool CheckReplay() const { return false; }  // the position comes by itself when the game needs it
};

// How long a hello might go without an answer; the heartbeat counts hellos instead.
struct DormantHello {
    static constexpr std::chrono::milliseconds GetTimeout() { return std::chrono::seconds(18); }
};

// The community session

class DormantCommunityEvents : public JBX::IEvent {
public:
    virtual void OnNotifyMessageChange(const PostSvr::CNtfMoneyChangeMsg&) {}  // comes by the common way
};

// The server tells of both by itself.
struct DormantCommunity {
    void RequestNotifyMissionComplete(std::uint32_t /*uin*/) {}
    void ReqMoneyChange(std::uint32_t /*uin*/) {}
};

struct DormantPlayerDetail {
    void Reset() {}  // what is known of the player outlives his logout
};

// Between the game and its room

class IGameMessageDispatcherEvent : public JBX::IEvent {};

struct DormantDispatcher : JBX::IEventProducerImpl<IGameMessageDispatcherEvent> {
    void ProcessGameExit(bool) {}                                // the game asks to stand up
    void ProcessKickPlayerFromGame(std::uint32_t /*player*/) {}  // only the room server throws somebody out
    // No server takes messages in a format of the room's own.
    void SendGameRoomMessageToServer(BytesView /*data*/, std::int16_t) {}
};

// Where the account played last

class IMixGameReconEvent : public JBX::IEvent {};

}  // namespace SorvGame

// Frees the player from a room that he is locked to, and answers the server when it asks whether a lock may go.
#pragma once

#include "hall/community/CommunityRequests.h"
#include "hall/community/messages/Unlock.h"
#include "hall/core/TamboHall.h"
#include "hall/core/timers/Timers.h"

namespace SorvGame {

struct Lock {
    std::int16_t type;
    std::int16_t server;
    std::int16_t room;
};

class CRoomLock {
public:
    enum class Result { Free, NoAnswer, Refused };

    // `onResult` is called once for each request; one that follows before the answer takes the place of the first.
    CRoomLock(const CTamboHallImp& hall, IBaseProtocolHandler& link, std::function<void(Result)> onResult);

    bool RequestUnLock(const Lock& lock);  // false when it could not leave. The result still comes
    void stop() { answer_.stop(); }

private:
    void OnGetUnlockInfo(const stRspReqUnlock& reply);
    void finish(Result result);

    const CTamboHallImp& hall_;
    const std::function<void(Result)> onResult_;
    CommunityRequests::CUnLockProtocolHandlerImp unlock_;
    CommunityRequests::CLockNotice notice_;
    Timer answer_;
};

}  // namespace SorvGame

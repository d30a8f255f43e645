// Frees the player from a room that he is locked to, and answers the server when it asks whether a lock may go.
#pragma once

#include "hall/community/CommunityRequests.h"
#include "hall/community/messages/Unlock.h"
#include "hall/core/TamboHall.h"
#include "hall/core/reconnect/MixGameRecon.h"
#include "hall/core/timers/Timers.h"

namespace SorvGame {

struct Lock {
    std::int16_t type;
    std::int16_t server;
    std::int16_t room;
};

// What the servers say of the lock of a player who stands in this room.
struct ReqQueryLock {
    std::int16_t shReserved1 = 0, shSvrID = 0, shRoomID = 0, shReserved2 = 0;
    std::int16_t shLockSvrID = 0, shLockRoomID = 0, shFlags = 0;
    std::int32_t iLockState = 0;
};

enum enmUnLockBeamErr { UNLOCK_ERR_TIMEOUT = 0, UNLOCK_ERR_SVR_5 = 6, UNLOCK_ERR_SVR_OTHER = 7 };

class CRoomLock {
public:
    struct Result {
        std::optional<enmUnLockBeamErr> error{};  // none: he is free
        std::int16_t value = 0;                   // the server's; without an answer the lock's type
        bool operator==(const Result&) const = default;
    };

    // `onResult` is called once for each request; one that follows before the answer takes the place of the first.
    CRoomLock(CTamboHallImp& hall, IBaseProtocolHandler& link, std::function<void(Result)> onResult);

    bool RequestUnLock(const Lock& lock);  // false when it could not leave. The result still comes
    void stop() { answer_.stop(); }

    // 3, 4, 6, 7 or 8, as the servers number what may be done about it; 0 when it concerns another room than his last.
    int CheckLockRoomNotInHallStatus(const ReqQueryLock* lock);

private:
    void OnGetUnlockInfo(const stRspReqUnlock& reply);
    void finish(Result result);

    const CTamboHallImp& hall_;
    const CMixGameRecon& last_;
    const std::function<void(Result)> onResult_;
    CommunityRequests::CUnLockProtocolHandlerImp unlock_;
    CommunityRequests::CLockNotice notice_;
    Timer answer_;
    Lock asked_{};
};

}  // namespace SorvGame

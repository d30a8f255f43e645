/*
 * Asks for a lock to be undone and turns the answer, or ten seconds of silence, into one Result.
 * The server's own notices are answered through the same unlock_, but without the timer; an armed
 * answer_ is thus the mark of a request of the player's own.
 */
#include "hall/entry/RoomLock.h"

namespace SorvGame {
namespace {

using namespace std::chrono_literals;

constexpr auto kPatience = 10s;

}  // namespace

CRoomLock::CRoomLock(CTamboHallImp& hall, IBaseProtocolHandler& link, std::function<void(Result)> onResult)
    : hall_(hall),
      last_(hall.part<CMixGameRecon>()),
      onResult_(std::move(onResult)),
      unlock_(link, [this](const auto& reply) { OnGetUnlockInfo(reply); }),
      notice_(link, [this](const auto& lock) {
          // A notice about another player gets no answer.
          if (lock.unUin == hall_.GetUIN()) unlock_.request(lock);
      }) {}

bool CRoomLock::RequestUnLock(const Lock& lock) {
    asked_ = lock;
    // Armed before sending, so a request that could not leave also ends, as a timeout.
    answer_.once(kPatience, [this] { finish({UNLOCK_ERR_TIMEOUT, asked_.type}); });
    return unlock_.request({.unUin = hall_.GetUIN(),
                            .shGameID = hall_.GetGameID(),
                            .shLockType = lock.type,
                            .shLockSvrID = lock.server,
                            .shLockRoomID = lock.room});
}

void CRoomLock::OnGetUnlockInfo(const stRspReqUnlock& reply) {
    constexpr std::int16_t kWasFree = 3, kRefused = 5;
    if (!answer_.isArmed()) return;  // the server's own question
    if (reply.shResult == 0 || reply.shResult == kWasFree) return finish({{}, reply.shEventValue});
    finish({reply.shResult == kRefused ? UNLOCK_ERR_SVR_5 : UNLOCK_ERR_SVR_OTHER, reply.shEventValue});
}

void CRoomLock::finish(Result result) {
    // Stopped first, so that a new request made inside onResult_ keeps its timer.
    answer_.stop();
    onResult_(result);
}

int CRoomLock::CheckLockRoomNotInHallStatus(const ReqQueryLock* lock) {
    const Lock here{.type = 0,
                    .server = static_cast<std::int16_t>(last_.GetServerID()),
                    .room = static_cast<std::int16_t>(last_.GetSceneRoomID())};
    if (!lock || lock->shSvrID != here.server || lock->shRoomID != here.room) return 0;
    asked_.server = lock->shLockSvrID;
    asked_.room = lock->shLockRoomID;
    // A state other than 0 decides alone; the flags are not looked at.
    if (lock->iLockState != 0) return lock->iLockState == 3 ? 7 : lock->iLockState == 2 ? 6 : 0;
    const bool isNextDoor = asked_.server == here.server && asked_.room != here.room;
    // Must precede the next test, as 0x20 is also part of 0x26: from room 13, a lock on 14 gives
    // 8, one on 13 gives 3.
    if ((lock->shFlags & 0x20) && isNextDoor) return 8;
    if (lock->shFlags & 0x26) return 3;
    return (lock->shFlags & 0x19) || lock->shFlags == 0 ? 4 : 0;
}

}  // namespace SorvGame

#include "hall/entry/RoomLock.h"

namespace SorvGame {
namespace {

using namespace std::chrono_literals;

constexpr auto kPatience = 10s;

}  // namespace

CRoomLock::CRoomLock(const CTamboHallImp& hall, IBaseProtocolHandler& link,
                     std::function<void(Result)> onResult)
    : hall_(hall),
      onResult_(std::move(onResult)),
      unlock_(link, [this](const auto& reply) { OnGetUnlockInfo(reply); }),
      notice_(link, [this](const auto& lock) {
          if (lock.unUin == hall_.GetUIN()) unlock_.request(lock);
      }) {}

bool CRoomLock::RequestUnLock(const Lock& lock) {
    answer_.once(kPatience, [this] { finish(Result::NoAnswer); });
    return unlock_.request({.unUin = hall_.GetUIN(),
                            .shGameID = hall_.GetGameID(),
                            .shLockType = lock.type,
                            .shLockSvrID = lock.server,
                            .shLockRoomID = lock.room});
}

void CRoomLock::OnGetUnlockInfo(const stRspReqUnlock& reply) {
    constexpr std::int16_t kWasFree = 3;
    if (!answer_.isArmed()) return;  // the server's own question
    finish(reply.shResult == 0 || reply.shResult == kWasFree ? Result::Free : Result::Refused);
}

void CRoomLock::finish(Result result) {
    answer_.stop();
    onResult_(result);
}

}  // namespace SorvGame

#include "hall/entry/StartHall.h"

#include "hall/entry/LinkKeeper.h"
#include "hall/entry/RoomEntry.h"
#include "hall/game/GameMessageDispatcher.h"
#include "hall/log/Log.h"
#include "hall/player/HallUserDetailInfoManagerImp.h"
#include "messages/runtime/Exchange.h"

namespace SorvGame {
namespace {

template <class... Modules>
void addCreators() {
    ((HasCreator(Modules::ModuleId) || (AddCreator<Modules>(), true)), ...);
}

}  // namespace

bool StartTamboHall(std::int16_t gameId, ITimerManager* timerManager) {
    addCreators<CGameHallProtocolManagerImp, CMainSvrProtocolManagerImp, CGameMessageDispatcher,
                CGameProxyImp, CHallUserDetailInfoManagerImp>();
    gemlo_pdx::setLog([](std::string_view line) { hall::log(hall::LogLevel::Error, "PROTOCOL", line); });
    auto& hall = GetTamboHallInstance();
    const bool started = hall.Initialize(gameId, timerManager);
    hall.part<CRoomEntry>();
    hall.part<CLinkKeeper>();
    return started;
}

}  // namespace SorvGame

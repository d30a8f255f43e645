/*
 * Makes a hall, sets its server type and then asks once for each part that has to listen, so that
 * these parts exist before the caller gets the hall.
 */
#include "hall/entry/StartHall.h"

#include "hall/core/web/HttpRequests.h"
#include "hall/entry/LinkKeeper.h"
#include "hall/entry/RoomEntry.h"
#include "hall/game/GameMessageDispatcher.h"
#include "hall/game/LirraMessages.h"
#include "hall/log/Log.h"
#include "hall/player/HallUserDetailInfoManagerImp.h"
#include "messages/runtime/Exchange.h"

namespace SorvGame {

TamboHallPtr StartTamboHall(std::int16_t gameId, enmServerType servers, ITimerManager& timerManager) {
    gemlo_pdx::setLog([](std::string_view line) { hall::log(hall::LogLevel::Error, "PROTOCOL", line); });
    TamboHallPtr hall = MakeTamboHall(gameId, timerManager);
    // Set before the first part is asked for, so a part that reads the server type while it is
    // built finds the chosen one.
    hall->SetServerType(servers);
    // Who comes later hears of an event first.
    hall->part<CHttpRequests>();
    hall->part<CCommunityLink>();
    hall->part<CGameMessageDispatcher>();
    hall->part<CHallUserDetailInfoManagerImp>();
    hall->part<CLirraMessages>();
    hall->part<CRoomEntry>();
    hall->part<CLinkKeeper>();
    return hall;
}

}  // namespace SorvGame

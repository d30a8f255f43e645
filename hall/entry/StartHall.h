// Starts the hall with all parts that listen from the beginning.
//
//     TamboHallPtr hall = StartTamboHall(87, SERVER_ANDROID, timerManager);
//     heard_ = hall->AddHallEvent(&sink);
#pragma once

#include "hall/core/TamboHall.h"

namespace SorvGame {

TamboHallPtr StartTamboHall(std::int16_t gameId, enmServerType servers, ITimerManager& timerManager);

}  // namespace SorvGame

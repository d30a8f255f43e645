// Starts the hall with all that belongs to it: its modules, and the parts that listen from the beginning.
//
//     if (!StartTamboHall(87, &timerManager)) ...      // a module did not start
//     GetTamboHallInstance().AddHallEvent(&sink);
#pragma once

#include <cstdint>

namespace SorvGame {

class ITimerManager;

bool StartTamboHall(std::int16_t gameId, ITimerManager* timerManager);

}  // namespace SorvGame

// What an account leaves behind for its next login, beside its last game (MixGameRecon.h): how it was with the room server,
// and the appointment that it had. "lurvi_10001" holds the status and the four values, a line each, then a "." and the
// appointment: the length of its first key, the key, and the second key behind its length of 16 bits, low byte first.
#pragma once

#include <cstdint>
#include <optional>
#include <string>

#include "hall/core/Appointment.h"
#include "hall/core/TamboHall.h"

namespace SorvGame {

struct SvrInfo {
    std::int32_t m_mainSvrStatus = 0;
    std::int16_t values[4] = {0, -1, -1, 0};
    TDateInfo appointment{};
};

// False when there is nobody logged in, or the file could not be written.
bool SaveSvrInfo(const CTamboHallImp& hall, const SvrInfo& info);

// What the file lacks, or what makes no sense in it, stays as it is.
void ReadSvrInfo(const CTamboHallImp& hall, SvrInfo& info);

}  // namespace SorvGame

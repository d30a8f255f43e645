// Each account has files of its own in the save folder: "lurvi_GameRecon_10001".
#pragma once

#include <string>
#include <string_view>

#include "hall/core/TamboHall.h"

namespace SorvGame {

std::string accountFile(const CTamboHallImp& hall, std::string_view name, std::uint32_t uin);

}  // namespace SorvGame

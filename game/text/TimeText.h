// Times and days as configuration writes them, on the player's clock.
//
//     if (const auto end = ConvertTimeStringToUnixTime("2019-12-31 23:59:59")) ...
//     daysBetween2Date("2024/12/31", "2025/01/01")     // 1
//
// What stands between the numbers doesn't matter.
#pragma once

#include <chrono>
#include <ctime>
#include <optional>
#include <string_view>

namespace game {

std::optional<std::time_t> ConvertTimeStringToUnixTime(std::string_view text);

std::optional<std::chrono::year_month_day> stringToDate(std::string_view text);  // none: no such day
std::optional<int> daysBetween2Date(std::string_view from, std::string_view to);

}  // namespace game

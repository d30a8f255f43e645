/*
 * Cuts the numbers of a date or time from fixed columns through numberAt, then lets mktime make
 * local time of them, or lets chrono judge whether there is such a day before days are counted.
 */
#include "game/text/TimeText.h"

#include "engine/base/Number.h"

namespace game {
namespace {

int numberAt(std::string_view text, std::size_t place, std::size_t width) {
    // substr throws when it starts behind the end, hence the check; a rest shorter than `width` is
    // fine.
    return place < text.size() ? engine::numberOf<int>(text.substr(place, width)) : 0;
}

}  // namespace

std::optional<std::time_t> ConvertTimeStringToUnixTime(std::string_view text) {
    constexpr std::size_t kLength = 19;
    if (text.size() < kLength) return {};
    std::tm time{};
    time.tm_year = numberAt(text, 0, 4) - 1900;
    time.tm_mon = numberAt(text, 5, 2) - 1;
    time.tm_mday = numberAt(text, 8, 2);
    time.tm_hour = numberAt(text, 11, 2);
    time.tm_min = numberAt(text, 14, 2);
    time.tm_sec = numberAt(text, 17, 2);
    time.tm_isdst = -1;  // as it is there on that day
    // mktime carries over what is out of range: 30 February 2024 becomes 1 March.
    return std::mktime(&time);
}

std::optional<std::chrono::year_month_day> stringToDate(std::string_view text) {
    using namespace std::chrono;
    const year_month_day day(year(numberAt(text, 0, 4)), month(unsigned(numberAt(text, 5, 2))),
                             std::chrono::day(unsigned(numberAt(text, 8, 2))));
    return day.ok() ? std::optional(day) : std::nullopt;
}

std::optional<int> daysBetween2Date(std::string_view from, std::string_view to) {
    const auto first = stringToDate(from), last = stringToDate(to);
    if (!first || !last) return {};
    return int((std::chrono::sys_days(*last) - std::chrono::sys_days(*first)).count());
}

}  // namespace game

// A moment in calendar fields; `current...` is that of the client's clock (clocks/Clocks.h).
//
//     auto stamp = ZKGDateTime::currentDateTime().toString();              // UTC: "2024-03-05 09:07:05.042"
//     auto day = ZKGDateTime::fromSecsSinceEpoch(seconds).dateToString();  // local time: "2024-03-05"
#pragma once

#include <compare>
#include <cstdint>
#include <string>

namespace ZKGPlatform {

enum class ETimeFormat { HourToMSec, HourToSecond, HourToMinute };
enum class EDateFormat { YearToDay, MonthToDay, YearToMonth };

struct ZKGDateTime {
    int m_nYear = 0;
    int m_nMonth = 0;  // 1 to 12
    int m_nDay = 0;
    int m_nHour = 0;
    int m_nMinute = 0;
    int m_nSecond = 0;
    int m_nMSec = 0;

    static ZKGDateTime currentDateTime();  // UTC
    static ZKGDateTime currentDateTimeUTC() { return currentDateTime(); }
    static std::int64_t currentSecsSinceEpoch();
    static std::int64_t currentMSecsSinceEpoch();

    static ZKGDateTime fromSecsSinceEpoch(std::int64_t seconds);  // local time
    static ZKGDateTime fromMSecsSinceEpoch(std::int64_t milliseconds);
    std::int64_t toMSecsSinceEpoch() const;  // reads the fields as local time

    std::string toString() const;
    std::string timeToString(ETimeFormat format = ETimeFormat::HourToMSec) const;
    std::string dateToString(EDateFormat format = EDateFormat::YearToDay) const;

    auto operator<=>(const ZKGDateTime&) const = default;
};

}  // namespace ZKGPlatform

#include "hall/platform/time/ZKGDateTime.h"

#include <cstdarg>
#include <cstdio>
#include <ctime>

#include "clocks/Clocks.h"

namespace ZKGPlatform {
namespace {

ZKGDateTime fromFields(const std::tm& fields, std::int64_t milliseconds) {
    return {fields.tm_year + 1900,
            fields.tm_mon + 1,
            fields.tm_mday,
            fields.tm_hour,
            fields.tm_min,
            fields.tm_sec,
            static_cast<int>(milliseconds)};
}

[[gnu::format(printf, 1, 2)]] std::string print(const char* format, ...) {
    char text[128];
    va_list arguments;
    va_start(arguments, format);
    std::vsnprintf(text, sizeof text, format, arguments);
    va_end(arguments);
    return text;
}

}  // namespace

std::int64_t ZKGDateTime::currentMSecsSinceEpoch() {
    return clocks::milliseconds();
}

std::int64_t ZKGDateTime::currentSecsSinceEpoch() {
    return clocks::seconds();
}

ZKGDateTime ZKGDateTime::currentDateTime() {
    const std::int64_t now = currentMSecsSinceEpoch();
    const std::time_t seconds = now / 1000;
    std::tm fields{};
    gmtime_r(&seconds, &fields);
    return fromFields(fields, now % 1000);
}

ZKGDateTime ZKGDateTime::fromSecsSinceEpoch(std::int64_t seconds) {
    constexpr std::int64_t kYear10000 = 253'402'300'800;  // years have four places
    return fromMSecsSinceEpoch(std::clamp(seconds, -kYear10000, kYear10000 - 24 * 3600) * 1000);
}

ZKGDateTime ZKGDateTime::fromMSecsSinceEpoch(std::int64_t milliseconds) {
    const std::time_t seconds = milliseconds / 1000;
    std::tm fields{};
    localtime_r(&seconds, &fields);
    return fromFields(fields, milliseconds % 1000);
}

std::int64_t ZKGDateTime::toMSecsSinceEpoch() const {
    std::tm fields{};
    fields.tm_year = m_nYear - 1900;
    fields.tm_mon = m_nMonth - 1;
    fields.tm_mday = m_nDay;
    fields.tm_hour = m_nHour;
    fields.tm_min = m_nMinute;
    fields.tm_sec = m_nSecond;
    fields.tm_isdst = -1;
    return std::int64_t{std::mktime(&fields)} * 1000 + m_nMSec;
}

std::string ZKGDateTime::toString() const {
    return dateToString() + " " + timeToString();
}

std::string ZKGDateTime::timeToString(ETimeFormat format) const {
    switch (format) {
        case ETimeFormat::HourToSecond:
            return print("%02d:%02d:%02d", m_nHour, m_nMinute, m_nSecond);
        case ETimeFormat::HourToMinute:
            return print("%02d:%02d", m_nHour, m_nMinute);
        default:
            return print("%02d:%02d:%02d.%03d", m_nHour, m_nMinute, m_nSecond, m_nMSec);
    }
}

std::string ZKGDateTime::dateToString(EDateFormat format) const {
    switch (format) {
        case EDateFormat::MonthToDay:
            return print("%02d-%02d", m_nMonth, m_nDay);
        case EDateFormat::YearToMonth:
            return print("%d-%02d", m_nYear, m_nMonth);
        default:
            return print("%d-%02d-%02d", m_nYear, m_nMonth, m_nDay);
    }
}

}  // namespace ZKGPlatform

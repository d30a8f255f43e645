// Dates and times in the runtime's packed form. In memory a date is one 32-bit number: year, then month in
// bits 16 to 23, day in bits 24 to 31; a time likewise. They compare as the calendar does. Month 0 and day 0
// stand for "any".
#pragma once
#include <compare>
#include <cstdint>
#include <ctime>
#include <optional>
#include <string>

namespace gemlo_pdx {

struct PdxDate {
    std::int16_t year = 0;
    std::uint8_t month = 0;
    std::uint8_t day = 0;

    bool isValid() const;
    auto operator<=>(const PdxDate&) const = default;
};

struct PdxTime {
    std::int16_t hour = 0;
    std::uint8_t minute = 0;
    std::uint8_t second = 0;

    bool isValid() const;
    auto operator<=>(const PdxTime&) const = default;
};

struct PdxDateTime {
    PdxDate date;
    PdxTime time;

    bool isValid() const { return date.isValid() && time.isValid(); }
    auto operator<=>(const PdxDateTime&) const = default;
};

// Conversions give nothing for what is no valid date, time or address.
struct PdxTypeUtil {
    static std::optional<PdxDateTime> UTC2PdxDateTime(std::time_t seconds);  // in local time
    static std::optional<std::time_t> pdxDateTime2UTC(const PdxDateTime& local);
    static std::optional<PdxTime> str2PdxTime(const std::string& text);          // "12:34:56"
    static std::optional<PdxDate> str2PdxDate(const std::string& text);          // "2024-02-29"
    static std::optional<PdxDateTime> str2PdxDateTime(const std::string& text);  // both, a blank between them
    static std::optional<std::string> pdxIp2Str(std::uint32_t address);          // in network byte order
};

}  // namespace gemlo_pdx

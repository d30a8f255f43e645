// Dates and times in the runtime's packed form. In memory a date is one 32-bit number: year, then month in
// bits 16 to 23, day in bits 24 to 31; a time likewise. They compare as the calendar does. Month 0 and day 0
// stand for "any".
#pragma once
#include <compare>
#include <cstdint>
#include <ctime>
#include <string>

#include "messages/runtime/PdxBuffers.h"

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

// Conversions give 0 or what was wrong (PdxError.h), and write their first argument only when nothing was.
struct PdxTypeUtil {
    static int UTC2PdxDateTime(PdxDateTime& local, std::time_t seconds);
    static int pdxDateTime2UTC(std::time_t& seconds, const PdxDateTime& local);
    static int str2PdxTime(PdxTime& time, const std::string& text);              // "12:34:56"
    static int str2PdxDate(PdxDate& date, const std::string& text);              // "2024-02-29"
    static int str2PdxDateTime(PdxDateTime& dateTime, const std::string& text);  // both, a blank between them

    // "127.0.0.1", from an address in network byte order.
    static int pdxIp2Str(WritableBytes text, std::uint32_t address);
    static int pdxIp2Str(PdxWriteBuf& out, std::uint32_t address);

    // -1, 0 or 1, as the first is earlier or later than the second.
    static int comparePdxTime(const PdxTime& a, const PdxTime& b) { return compare(a, b); }
    static int comparePdxDate(const PdxDate& a, const PdxDate& b) { return compare(a, b); }
    static int comparePdxDateTime(const PdxDateTime& a, const PdxDateTime& b) { return compare(a, b); }

    // The units in front of the first 0.
    static std::size_t wstrlen(const char16_t* text) { return std::u16string_view(text).size(); }

private:
    template <class Value>
    static int compare(const Value& a, const Value& b) {
        return (a > b) - (a < b);
    }
};

}  // namespace gemlo_pdx

/*
 * Reads a date or time from text by a format in the style of strptime and stores the parts in the
 * caller's std::tm. The parser walks the format and moves a cursor through the text; composite
 * conversions are replaced by a longer format and parsed the same way, and numbers end in one
 * function that shifts them to the ranges of std::tm. Parts are stored as soon as they are read,
 * so a failure leaves the earlier ones set, and parts that the format does not mention stay as
 * they were. Some conversions build on parts stored before them, which makes their order matter.
 */
#include "messages/runtime/Strptime.h"

#include <strings.h>

#include <algorithm>
#include <cctype>
#include <chrono>
#include <cstdlib>
#include <cstring>
#include <span>

namespace gemlo_pdx {
namespace {

// The position in each table of names is the value stored, so the order is fixed: Sunday and
// January are 0.
constexpr const char* kShortDays[] = {"Sun", "Mon", "Tue", "Wed", "Thu", "Fri", "Sat"};
constexpr const char* kDays[] = {"Sunday",   "Monday", "Tuesday", "Wednesday",
                                 "Thursday", "Friday", "Saturday"};
constexpr const char* kShortMonths[] = {"Jan", "Feb", "Mar", "Apr", "May", "Jun",
                                        "Jul", "Aug", "Sep", "Oct", "Nov", "Dec"};
constexpr const char* kMonths[] = {"January", "February", "March",     "April",   "May",      "June",
                                   "July",    "August",   "September", "October", "November", "December"};
constexpr const char* kHalves[] = {"am", "pm"};
constexpr long kFar = 1'000'000'000;  // from here on all numbers are the same to us

// Null means that the conversion is a simple one. No expansion contains another composite, so
// parse() is re-entered one level deep at most.
const char* expansionOf(char conversion) {
    switch (conversion) {
        case 'D':
            return "%m/%d/%y";
        case 'R':
            return "%H:%M";
        case 'T':
        case 'X':
            return "%H:%M:%S";
        case 'r':
            return "%I:%M:%S %p";
        case 'c':
            return "%a %b %e %H:%M:%S %Y";
        case 'x':
            return "%Y:%m:%d";
    }
    return nullptr;
}

class Parser {
public:
    Parser(const char* text, std::tm& parts) : at_(text), parts_(parts) {}
    const char* position() const { return at_; }

    bool parse(const char* format) {
        for (; *format; ++format) {
            // White space in the format matches any amount in the text, including none.
            if (std::isspace(static_cast<unsigned char>(*format))) {
                while (std::isspace(static_cast<unsigned char>(*at_))) ++at_;
                continue;
            }
            if (*format != '%') {
                if (!literal(*format)) return false;
                continue;
            }
            // The modifiers E and O are skipped, so %Ey reads the same as %y.
            if (format[1] == 'E' || format[1] == 'O') ++format;
            if (!format[1]) return literal('%');
            if (!convert(*++format)) return false;
        }
        return true;
    }

private:
    // Moves on only after a match. No caller expects a NUL, so the cursor cannot pass the end of
    // the text.
    bool literal(char expected) { return *at_ == expected && (++at_, true); }

    // strtol skips leading blanks, accepts a sign and takes as many digits as follow. Numbers
    // therefore need something between them: with %Y%m, "202401" is read as the year alone and %m
    // finds nothing.
    bool number(int& value) {
        char* end;
        long read = std::strtol(at_, &end, 10);
        if (end == at_) return false;
        at_ = end;
        value = static_cast<int>(std::clamp(read, -kFar, kFar));
        return true;
    }

    // Ignores case and compares just the length of the name, so %a reads "Sun" from "Sunday" and
    // leaves "day" to the rest of the format.
    bool name(std::span<const char* const> names, int& index) {
        for (std::size_t i = 0; i < names.size(); ++i) {
            std::size_t length = std::strlen(names[i]);
            if (strncasecmp(at_, names[i], length) != 0) continue;
            at_ += length;
            index = static_cast<int>(i);
            return true;
        }
        return false;
    }

    bool convert(char conversion) {
        if (const char* expansion = expansionOf(conversion)) return parse(expansion);
        int value = 0;
        switch (conversion) {
            case 'a':
                return name(kShortDays, parts_.tm_wday);
            case 'A':
                return name(kDays, parts_.tm_wday);
            case 'b':
            case 'h':
                return name(kShortMonths, parts_.tm_mon);
            case 'B':
                return name(kMonths, parts_.tm_mon);
            case 'p':
                if (!name(kHalves, value)) return false;
                parts_.tm_hour += 12 * value;
                return true;
            case 'n':
                return literal('\n');
            case 't':
                return literal('\t');
            case '%':
                return literal('%');
            case 'Z':
                // Accepts the conversion without reading a zone; the cursor stays put.
                return true;
        }
        if (!std::strchr("CdeHkIljmMSuwyYUVW", conversion))
            return literal('%') || (*at_ && at_[1] == conversion && (at_ += 2, true));
        if (!number(value)) return false;
        store(conversion, value);
        return true;
    }

    void store(char conversion, int value) {
        switch (conversion) {
            case 'C':
                parts_.tm_year = static_cast<int>(100L * value - 1900);
                break;
            case 'd':
            case 'e':
                parts_.tm_mday = value;
                break;
            case 'H':
            case 'k':
                parts_.tm_hour = value;
                break;
            case 'I':
            case 'l':
                // Makes 12 am hour 0, and 12 pm hour 12 once %p has added its half day.
                parts_.tm_hour = value == 12 ? 0 : value;
                break;
            case 'j':
                parts_.tm_yday = value - 1;
                break;
            case 'm':
                parts_.tm_mon = value - 1;
                break;
            case 'M':
                parts_.tm_min = value;
                break;
            case 'S':
                parts_.tm_sec = value;
                break;
            case 'u':
                // Sunday is 7 here but 0 in std::tm; the other days are the same.
                parts_.tm_wday = value % 7;
                break;
            case 'w':
                parts_.tm_wday = value;
                break;
            case 'y':
                // Two digits mean 1970 to 2069: 69 becomes 169 and 70 stays 70, both counted from
                // 1900.
                parts_.tm_year = value < 70 ? value + 100 : value;
                break;
            case 'Y':
                parts_.tm_year = value - 1900;
                break;
            // The three differ in the first day of the week, 0 for Sunday, and in how many days
            // the first week needs: a full week for U and W, four days for V. Year and weekday
            // must have been read before.
            case 'U':
                storeWeek(value, 0, 7);
                break;
            case 'V':
                storeWeek(value, 1, 4);
                break;
            case 'W':
                storeWeek(value, 1, 7);
                break;
        }
    }

    // Weeks begin on a Sunday or a Monday. A year's first one is the first with so many of its days in the year.
    void storeWeek(int week, int firstDay, int daysOfFirst) {
        using namespace std::chrono;
        // The calendar, weekdays included, repeats after 400 years. Bringing the year near 2000
        // keeps it within what std::chrono::year can hold.
        const year sameCalendar(2000 + (parts_.tm_year - 100) % 400);
        const int newYear = weekday(sys_days(sameCalendar / January / 1)).c_encoding();
        // Days by which the week of January 1 reaches back into the old year.
        const int missing = (newYear - firstDay + 7) % 7;
        // That week is number 1 if enough of it lies in the new year, otherwise number 0. In 2024,
        // which began on a Monday, week 2 of %W has 1 week before it; a Wednesday is then day 7 -
        // 0 + 2 = 9, January 10.
        const long before = 7 - missing >= daysOfFirst ? week - 1 : week;
        const long day = 7 * before - missing + (parts_.tm_wday - firstDay + 7) % 7;
        parts_.tm_yday = static_cast<int>(std::clamp(day, 0L, kFar));
        // A day before the new year was moved to January 1, so the weekday has to follow.
        if (day < 0) parts_.tm_wday = newYear;
    }

    const char* at_;
    std::tm& parts_;
};

}  // namespace

// Returns the first character not read, so text left over is not an error here; null means that
// the text does not match.
const char* strptime(const char* text, const char* format, std::tm& parts) {
    Parser parser(text, parts);
    return parser.parse(format) ? parser.position() : nullptr;
}

}  // namespace gemlo_pdx

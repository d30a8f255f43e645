#include "messages/runtime/PdxTypeUtil.h"

#include <arpa/inet.h>

#include <bit>
#include <chrono>

namespace gemlo_pdx {
namespace {

static_assert(std::bit_cast<std::uint32_t>(PdxDate{.year = 1, .month = 2, .day = 3}) == 0x03020001);

PdxDateTime fromParts(const std::tm& parts) {
    auto byte = [](int value) { return static_cast<std::uint8_t>(value); };
    return {{static_cast<std::int16_t>(parts.tm_year + 1900), byte(parts.tm_mon + 1), byte(parts.tm_mday)},
            {static_cast<std::int16_t>(parts.tm_hour), byte(parts.tm_min), byte(parts.tm_sec)}};
}

std::optional<PdxDateTime> parse(const std::string& text, const char* format) {
    std::tm parts{};
    if (!::strptime(text.c_str(), format, &parts)) return std::nullopt;
    return fromParts(parts);
}

template <class Value>
std::optional<Value> ifValid(const Value& value) {
    return value.isValid() ? std::optional(value) : std::nullopt;
}

}  // namespace

bool PdxDate::isValid() const {
    if (year < -9999 || year > 9999 || month > 12 || day > 31) return false;
    if (month == 0) return true;
    using namespace std::chrono;
    return day <= static_cast<unsigned>((std::chrono::year(year) / std::chrono::month(month) / last).day());
}

bool PdxTime::isValid() const {
    return hour >= -999 && hour <= 999 && minute <= 59 && second <= 59;
}

std::optional<PdxDateTime> PdxTypeUtil::UTC2PdxDateTime(std::time_t seconds) {
    std::tm parts{};
    if (!localtime_r(&seconds, &parts)) return std::nullopt;
    return ifValid(fromParts(parts));
}

std::optional<std::time_t> PdxTypeUtil::pdxDateTime2UTC(const PdxDateTime& local) {
    if (!local.isValid()) return std::nullopt;
    std::tm parts{};
    parts.tm_year = local.date.year - 1900;
    parts.tm_mon = local.date.month - 1;
    parts.tm_mday = local.date.day;
    parts.tm_hour = local.time.hour;
    parts.tm_min = local.time.minute;
    parts.tm_sec = local.time.second;
    std::time_t seconds = std::mktime(&parts);
    return seconds == -1 ? std::nullopt : std::optional(seconds);
}

std::optional<PdxTime> PdxTypeUtil::str2PdxTime(const std::string& text) {
    auto parsed = parse(text, "%H:%M:%S");
    return parsed ? ifValid(parsed->time) : std::nullopt;
}

std::optional<PdxDate> PdxTypeUtil::str2PdxDate(const std::string& text) {
    auto parsed = parse(text, "%Y-%m-%d");
    return parsed ? ifValid(parsed->date) : std::nullopt;
}

std::optional<PdxDateTime> PdxTypeUtil::str2PdxDateTime(const std::string& text) {
    auto parsed = parse(text, "%Y-%m-%d %H:%M:%S");
    return parsed ? ifValid(*parsed) : std::nullopt;
}

std::optional<std::string> PdxTypeUtil::pdxIp2Str(std::uint32_t address) {
    char text[INET_ADDRSTRLEN];
    if (!inet_ntop(AF_INET, &address, text, sizeof text)) return std::nullopt;
    return text;
}

}  // namespace gemlo_pdx

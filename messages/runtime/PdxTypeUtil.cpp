#include "messages/runtime/PdxTypeUtil.h"

#include <arpa/inet.h>

#include <algorithm>
#include <bit>
#include <chrono>

#include "messages/runtime/PdxError.h"

namespace gemlo_pdx {
namespace {

static_assert(std::bit_cast<std::uint32_t>(PdxDate{.year = 1, .month = 2, .day = 3}) == 0x03020001);

PdxDateTime fromParts(const std::tm& parts) {
    auto byte = [](int value) { return static_cast<std::uint8_t>(value); };
    // A year that has no room is not to pass as another one.
    const auto year = static_cast<std::int16_t>(std::clamp(parts.tm_year + 1900L, -10000L, 10000L));
    return {{year, byte(parts.tm_mon + 1), byte(parts.tm_mday)},
            {static_cast<std::int16_t>(parts.tm_hour), byte(parts.tm_min), byte(parts.tm_sec)}};
}

template <class Value>
int put(Value& out, const Value& value, int errorIfInvalid) {
    if (!value.isValid()) return errorIfInvalid;
    out = value;
    return 0;
}

template <class Value>
int parse(Value& out, Value PdxDateTime::*part, const std::string& text, const char* format, int error) {
    std::tm parts{};
    return ::strptime(text.c_str(), format, &parts) ? put(out, fromParts(parts).*part, error) : error;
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

int PdxTypeUtil::UTC2PdxDateTime(PdxDateTime& local, std::time_t seconds) {
    std::tm parts{};
    if (!localtime_r(&seconds, &parts)) return PdxError::kLocalTimeFailed;
    return put(local, fromParts(parts), PdxError::kInvalidDateTime);
}

int PdxTypeUtil::pdxDateTime2UTC(std::time_t& seconds, const PdxDateTime& local) {
    if (!local.isValid()) return PdxError::kInvalidDateTime;
    std::tm parts{};
    parts.tm_year = local.date.year - 1900;
    parts.tm_mon = local.date.month - 1;
    parts.tm_mday = local.date.day;
    parts.tm_hour = local.time.hour;
    parts.tm_min = local.time.minute;
    parts.tm_sec = local.time.second;
    const std::time_t converted = std::mktime(&parts);
    if (converted == -1) return PdxError::kInvalidDateTime;
    seconds = converted;
    return 0;
}

int PdxTypeUtil::str2PdxTime(PdxTime& time, const std::string& text) {
    return parse(time, &PdxDateTime::time, text, "%H:%M:%S", PdxError::kInvalidTime);
}

int PdxTypeUtil::str2PdxDate(PdxDate& date, const std::string& text) {
    return parse(date, &PdxDateTime::date, text, "%Y-%m-%d", PdxError::kInvalidDate);
}

int PdxTypeUtil::str2PdxDateTime(PdxDateTime& dateTime, const std::string& text) {
    std::tm parts{};
    if (!::strptime(text.c_str(), "%Y-%m-%d %H:%M:%S", &parts)) return PdxError::kInvalidDateTime;
    return put(dateTime, fromParts(parts), PdxError::kInvalidDateTime);
}

int PdxTypeUtil::pdxIp2Str(WritableBytes text, std::uint32_t address) {
    auto* to = reinterpret_cast<char*>(text.data());
    if (!inet_ntop(AF_INET, &address, to, static_cast<socklen_t>(text.size()))) return PdxError::kNoRoom;
    text.back() = 0;
    return 0;
}

int PdxTypeUtil::pdxIp2Str(PdxWriteBuf& out, std::uint32_t address) {
    char text[32];
    if (int error = pdxIp2Str(text, address)) return error;
    return out.textize("%s", text);
}

}  // namespace gemlo_pdx

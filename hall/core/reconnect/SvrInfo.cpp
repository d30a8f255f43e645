/*
 * Writes and reads an account's file as numbers in text, followed by an appointment whose keys are
 * raw bytes behind their lengths. Saving builds the whole text before it replaces the file.
 * Reading changes a value only after it was read well, and takes the two keys together or not at
 * all.
 */
#include "hall/core/reconnect/SvrInfo.h"

#include <fstream>
#include <sstream>

#include "base/WholeFile.h"
#include "hall/core/reconnect/AccountFile.h"
#include "hall/log/Log.h"

namespace SorvGame {
namespace {

std::string fileOf(const CTamboHallImp& hall) {
    return accountFile(hall, "", hall.GetUIN());
}

// Whoever has the keys comes to the table.
void note(const std::string& what, std::size_t length) {
    hall::log(hall::LogLevel::Trace, "ZelSDK", what + " TDateInfo: len:" + std::to_string(length));
}

std::optional<std::string> readKey(std::istream& in, std::size_t length) {
    std::string key(length, '\0');
    if (length > TDateInfo::kLongestKey || !in.read(key.data(), length)) return std::nullopt;
    return key;
}

// A length in two bytes. Files of older versions have no line feed in front of the first key.
std::optional<TDateInfo> readAppointment(std::istream& in) {
    std::int16_t length = 0;
    if (!(in >> length) || length <= 0) return std::nullopt;
    // Just one line feed goes, since the key may begin with one of its own.
    if (in.peek() == '\n') in.get();
    const auto first = readKey(in, length);
    const auto size = readKey(in, 2);
    if (!first || !size) return std::nullopt;
    // Where char is signed, a byte above 127 would count as negative without the casts. Bytes 44
    // and 1 make 44 + 256 = 300.
    const auto second = readKey(in, std::uint8_t((*size)[0]) | std::uint8_t((*size)[1]) << 8);
    return second ? std::optional(TDateInfo{*first, *second}) : std::nullopt;
}

}  // namespace

bool SaveSvrInfo(const CTamboHallImp& hall, const SvrInfo& info) {
    if (hall.GetUIN() == 0) return false;
    std::ostringstream out;
    out << info.m_mainSvrStatus << '\n';
    for (const std::int16_t value : info.values) out << value << '\n';
    const auto& [first, second] = info.appointment;
    note("SaveSvrInfo", first.size());
    out << ".\n" << first.size();
    if (!first.empty()) out << '\n' << first << char(second.size()) << '\0' << second;
    return base::replaceFile(fileOf(hall), out.str());
}

void ReadSvrInfo(const CTamboHallImp& hall, SvrInfo& info) {
    std::ifstream in(fileOf(hall), std::ios::binary);
    if (!in) info.values[0] = info.values[3] = 0;
    // A failed read can put 0 or a limit into its target, so it goes to a local first. The stream
    // then refuses all further reads, and the remaining values and the appointment stay.
    std::int32_t status = 0;
    if (in >> status) info.m_mainSvrStatus = status;
    for (std::int16_t& value : info.values)
        if (std::int16_t read = 0; in >> read) value = read;
    std::string point;
    if (!(in >> point)) return;
    const auto appointment = readAppointment(in);
    note("ReadSvrInfo", appointment ? appointment->firstKey.size() : 0);
    if (appointment) info.appointment = *appointment;
}

}  // namespace SorvGame

/*
 * Keeps waiting records in one small encrypted file between runs. The file begins with the length
 * of the plain bytes as four raw bytes, then comes the cipher; inside are the user id, the number
 * of records, and each record behind its own size. Reading takes the records out of the file, and
 * gives either all of them or an empty list.
 */
#include "hall/stats/reports/StatisticInfoStorage.h"

#include <bit>
#include <cstring>

#include "base/WholeFile.h"
#include "hall/log/Log.h"
#include "hall/platform/device/SystemAPI.h"
#include "hall/protocol/DecodeHelper.h"
#include "hall/stats/reports/StatisticsConfig.h"

namespace SorvGame {
namespace {

static_assert(std::endian::native == std::endian::little);  // so is the length in front of the file

std::string path() {
    return GetSystemFactoryInstance()->GetSystemAPI()->GetSaveFilePath() + "/SIStorg.dat";
}

std::optional<TeaKey> key() {
    // The length is checked first, since first needs that many bytes to be there. Without a key
    // nothing is stored or read.
    const BytesView text(GetStatisticsSettings().storageKey);
    if (text.size() == TeaKey::extent) return text.first<TeaKey::extent>();
    hall::log(hall::LogLevel::Error, "ZelSDK", "the statistics' storage key has another length than 16");
    return std::nullopt;
}

std::string_view text(BytesView bytes) {
    return {reinterpret_cast<const char*>(bytes.data()), bytes.size()};
}

}  // namespace

bool CStatisticInfoStorage::WriteStatisticInfo(std::uint32_t uin,
                                               std::span<const tagStatisticInfo> records) const {
    // Returning here leaves an older file untouched, and the false tells the collector to keep its
    // queue.
    if (records.empty() || !key()) return false;
    CEncodeHelper plain;
    plain.EncodeInt32(uin);
    plain.EncodeInt32(records.size());
    for (const tagStatisticInfo& record : records) {
        const Bytes entry = ConvertStatisticInfoToBuffer(record);
        plain.EncodeInt32(entry.size());
        plain.EncodeBuffer(entry);
    }
    const auto length = std::int32_t(plain.bytes().size());
    const Bytes cipher = crypt_.SymEnCrypt(plain.bytes(), *key());
    std::string file(sizeof length, '\0');
    std::memcpy(file.data(), &length, sizeof length);
    return base::replaceFile(path(), file.append(text(cipher)));
}

std::vector<tagStatisticInfo> CStatisticInfoStorage::ReadStatisticInfo() const {
    const auto file = base::readFile(path());
    if (!file || file->empty()) return {};
    // Emptied before the contents are examined, so a damaged file is not tried again at the next
    // start. Until the records are stored again, they exist only in memory.
    base::replaceFile(path(), "");
    return read(*file);
}

std::vector<tagStatisticInfo> CStatisticInfoStorage::read(BytesView file) const {
    std::int32_t length = 0;
    if (file.size() < sizeof length || !key()) return {};
    std::memcpy(&length, file.data(), sizeof length);
    const auto plain = crypt_.SymDeCrypt(file.subspan(sizeof length), *key());
    // A negative length is ruled out before the cast, which would turn -1 into a huge size. Plain
    // bytes of another length than the one noted are refused.
    if (!plain || length < 0 || plain->size() != std::size_t(length)) return {};

    CDecodeHelper in(*plain);
    in.Skip(4);  // the user id
    const std::uint32_t count = in.DecodeInt32();
    if (count > kMostRecords) return {};
    std::vector<tagStatisticInfo> records;
    for (std::uint32_t i = 0; i < count; ++i) {
        const std::uint32_t size = in.DecodeInt32();
        auto record = ConvertBufferToStatisticInfo(in.DecodeBuffer(size));
        // One record that cannot be read discards those before it as well.
        if (!record) return {};
        records.push_back(std::move(*record));
    }
    return records;
}

}  // namespace SorvGame

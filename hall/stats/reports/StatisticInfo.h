// A statistics record: that something worth counting has happened, as numbers and texts. What each of them means is
// fixed by the record's kind (StatisticContents.h).
#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "hall/platform/crypto/Bytes.h"
#include "hall/protocol/EncodeHelper.h"

namespace SorvGame {

struct tagStatisticInfo {
    static constexpr std::size_t kMostIntegers = 30, kMostStrings = 10;
    static constexpr std::size_t kLongestString = 128, kLongestExtension = 511;  // bytes

    std::int32_t reportId = 0;     // its kind
    std::uint32_t firstTime = 0;   // when the collector began, in milliseconds of the device's clock; or 0
    std::uint32_t secondTime = 0;  // when it happened, in seconds since the epoch; or 0
    std::vector<std::int32_t> integers{};
    std::vector<std::string> strings{};
    std::string extension{};

    void cutToLimits();
};

// As it is stored.
Bytes ConvertStatisticInfoToBuffer(const tagStatisticInfo& info);
// None when it is damaged. Some kinds name the game's version: it becomes that of this program.
std::optional<tagStatisticInfo> ConvertBufferToStatisticInfo(BytesView buffer);

// Command 1001: what the statistics server hears.
struct tagStatisticInfoCollection {
    static constexpr std::size_t kMostRecords = 6;

    std::uint32_t uin = 0;
    std::uint32_t time = 0;  // of the device's clock
    std::vector<tagStatisticInfo> records{};

    void write(CEncodeHelper& out) const;
};

}  // namespace SorvGame

// A statistics record: that something worth counting has happened, as numbers and texts. What each of them means is
// fixed by the record's kind (StatisticContents.h).
#pragma once

#include <array>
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

// The same of records that lie ready, as ConvertStatisticInfoToBuffer makes them.
struct tagStatisticBufferCollection {
    std::uint32_t uin = 0;
    std::uint32_t time = 0;
    std::vector<Bytes> records{};

    void write(CEncodeHelper& out) const;
};

// Command 1003: a report in the form of the makers' other games. What is beyond a limit stays out.
struct OssStdSendStatisticInfo {
    static constexpr std::size_t kMostItems = 12, kLongestText = 64;

    struct Item {
        static constexpr std::size_t kMostIntegers = 32, kMostStrings = 16;
        static constexpr std::size_t kLongestString = 128, kLongestData = 2048;

        std::int32_t value1 = 0;
        std::uint8_t flag = 0;
        std::string text{};
        std::int32_t value2 = 0;
        std::vector<std::int32_t> integers{};
        std::vector<std::string> strings{};
        Bytes data{};
    };

    std::array<std::int32_t, 7> head{0, -1, -1, -1, 64, 64, 0};  // begins with the player
    std::array<std::string, 5> texts{};
    std::vector<Item> items{};

    void write(CEncodeHelper& out) const;
};

}  // namespace SorvGame

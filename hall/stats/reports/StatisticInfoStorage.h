// Keeps statistics records that could not be sent, encrypted, in "SIStorg.dat" in the save folder.
#pragma once

#include <cstdint>
#include <span>
#include <string>
#include <vector>

#include "hall/platform/crypto/Tea.h"
#include "hall/stats/reports/StatisticInfo.h"

namespace SorvGame {

class CStatisticInfoStorage {
public:
    static constexpr std::size_t kMostRecords = 7;

    explicit CStatisticInfoStorage(RandomSource random = SecureRandom) : crypt_(std::move(random)) {}

    // In place of what is there; without records that stays.
    bool WriteStatisticInfo(std::uint32_t uin, std::span<const tagStatisticInfo> records) const;
    // What is there, whole or not at all. It is there no more.
    std::vector<tagStatisticInfo> ReadStatisticInfo() const;

private:
    std::vector<tagStatisticInfo> read(BytesView file) const;

    CSymmetryCrypt crypt_;
};

}  // namespace SorvGame

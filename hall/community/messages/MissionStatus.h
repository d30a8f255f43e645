// How far a player has come in some of his missions: the answer to command 7304.
#pragma once

#include <array>
#include <memory>
#include <vector>

#include "hall/platform/crypto/Bytes.h"

namespace SorvGame {

struct _CRspFetchMissionStatus {
    struct Mission {
        std::array<std::int16_t, 4> numbers{};
        std::vector<std::int64_t> values{};  // at most 4
        std::array<std::uint8_t, 32> data{};
    };
    std::int16_t result = 0;
    std::array<std::int32_t, 5> reserved{};
    std::vector<Mission> missions{};  // at most 128

    void markFailed() { result = -1; }
    static std::unique_ptr<_CRspFetchMissionStatus> read(BytesView body);
};

}  // namespace SorvGame

// Which background pictures a player owns: the answer to command 9907.
#pragma once

#include <memory>
#include <vector>

#include "hall/platform/crypto/Bytes.h"

namespace SorvGame {

struct tagBackgroundDetail {
    struct Item {
        std::int32_t nId = 0;
        std::int32_t nValidTime = 0;
    };
    int result = 0;  // 0: the list is whole
    std::uint32_t unUin = 0;
    std::int32_t iValue = 0;
    std::vector<Item> items{};  // at most 32

    static std::unique_ptr<tagBackgroundDetail> read(BytesView body);  // none of an empty one
};

}  // namespace SorvGame

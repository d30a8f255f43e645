// Reads what a game from outside writes: plain numbers and records, which lie as its compiler has put them. Whoever asks has
// looked that there are as many bytes.
//
//     const auto item = valueAt<std::int32_t>(data, 4);
#pragma once

#include <cstring>

#include "hall/platform/crypto/Bytes.h"

namespace SorvGame {

template <class Value>
Value valueAt(BytesView data, std::size_t offset = 0) {
    Value value;
    std::memcpy(&value, data.data() + offset, sizeof value);
    return value;
}

}  // namespace SorvGame

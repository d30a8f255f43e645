// A player who is locked to a room, where his game is not over, cannot enter another one. Command 2053 lets him go.
#pragma once

#include <array>
#include <memory>

#include "hall/protocol/EncodeHelper.h"

namespace SorvGame {

struct stReqUnlock {
    std::array<std::uint8_t, 16> abyLockData{};  // as the notice had it
    std::uint32_t unUin = 0;
    std::int16_t shGameID = 0;
    std::int16_t shLockType = 0;
    std::int16_t shLockSvrID = 0;
    std::int16_t shLockRoomID = 0;

    void write(CEncodeHelper& out) const;
};

struct stRspReqUnlock {
    std::int16_t shResult = 0;  // 0 and 3: he is free
    std::int16_t shEventValue = 0;

    static std::unique_ptr<stRspReqUnlock> read(BytesView body);
};

// Push 2052: the server asks whether a lock may go. The answer is the request.
struct stRspQueryLockInfo : stReqUnlock {
    static std::unique_ptr<stRspQueryLockInfo> read(BytesView body);
};

}  // namespace SorvGame

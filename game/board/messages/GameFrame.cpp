/*
 * Puts a message behind the frame's head and writes its length into bytes 4 to 7.
 */
#include "game/board/messages/GameFrame.h"

#include <bit>

#include "game/log/Log.h"

namespace game {

bool XGAME_CMD_DATA::SetData(std::span<const std::uint8_t> data) {
    if (data.size() > MaxData) {
        fault("game frame too long: " + std::to_string(data.size()));
        return false;
    }
    // Cutting back to the head drops an earlier message, so a second call replaces the data
    // instead of adding to it.
    bytes_.resize(HeadSize);
    bytes_.insert(bytes_.end(), data.begin(), data.end());
    setDataLen(std::int32_t(data.size()));
    return true;
}

void XGAME_CMD_DATA::setDataLen(std::int32_t length) {
    static_assert(std::endian::native == std::endian::little);
    std::memcpy(&bytes_[4], &length, sizeof length);
}

}  // namespace game

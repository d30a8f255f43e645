/*
 * Compares each move number with the one before; last_ has 64 bits, so last + 1 cannot overflow.
 */
#include "game/board/messages/MoveNumbers.h"

#include "game/log/Log.h"

namespace game {

bool MoveNumbers::follows(std::int32_t number) {
    const std::int64_t last = std::exchange(last_, number);
    if (last < 0 || number == last + 1) return true;
    warn("a move is lost between " + std::to_string(last) + " and " + std::to_string(number));
    restart();
    return false;
}

}  // namespace game

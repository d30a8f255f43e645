/*
 * Reads the rewards at a game's end and logs what makes no sense; a reward with an impossible
 * count is emptied, and the rest of the message stays good.
 */
#include "game/board/messages/FrameReader.h"

#include "game/log/Log.h"

namespace game {

void FrameBytes::readRewards(std::span<GAME_REWARD> rewards, std::size_t offset) const {
    for (GAME_REWARD& reward : rewards) {
        // The offset moves on before the check, so an emptied reward does not shift the next.
        read(reward, std::exchange(offset, offset + sizeof reward));
        if (reward.count >= 0 && reward.count <= GAME_REWARD::Most) continue;
        warn("game end with " + std::to_string(reward.count) + " items");
        reward = {};
    }
}

void complainOfFrame(std::span<const std::uint8_t> frame) {
    warn("game message " + std::to_string(frame[0]) + " of " + std::to_string(frame.size()) +
         " bytes makes no sense");
}

}  // namespace game

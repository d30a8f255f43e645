// The room numbers the moves of a game one after the other. Where one is missing, the whole position must be asked for:
//
//     if (!m_moves.follows(move.iSeqID)) GameManager::GetInstance().ReqReplayInfo();
#pragma once

#include <cstdint>

namespace game {

class MoveNumbers {
public:
    void restart() { last_ = -1; }      // whatever comes next is right
    bool follows(std::int32_t number);  // false: one is missing, which is logged; and it restarts

private:
    std::int64_t last_ = -1;
};

}  // namespace game

// The plaque under the player's name. His first win brings more; after it a clock runs until the next one does.
//
//     m_firstWin.emplace(*root);
//     m_firstWin->Update();          // the time of his last first win, or the servers' time, may have come
//     m_firstWin->Tick();            // every second
#pragma once

#include "engine/scene/Node.h"

namespace game {

class FirstWinPlaque {
public:
    explicit FirstWinPlaque(engine::Node& root) : m_root(root) {}

    void Update();
    void Tick();

private:
    void Show();

    engine::Node& m_root;
    std::int64_t m_nLeft = 0;  // seconds
};

}  // namespace game

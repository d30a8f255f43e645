// Ranks and friends at the home screen's left edge. The operators have taken the lists offline: the panel stands there
// hidden, and only keeps its tab and asks whom the player may give coins.
//
//     m_ranks.emplace(*root);
//     m_ranks->OnRankTabClick(1);              // the friends' tab
//     m_ranks->loadRankDataCompleted();        // names and levels of a list have come
#pragma once

#include "engine/scene/Node.h"

namespace game {

class RankPanel {
public:
    explicit RankPanel(engine::Node& home);

    void ShowRankLoading(bool big);  // a spinner in the big panel, or in the small one
    void OnRankTabClick(int tab);
    void loadRankDataCompleted();

private:
    void RefreshHomeRankUI();

    engine::Node& m_root;
    int m_nTab = 0;  // 0 the world, 1 friends
};

}  // namespace game

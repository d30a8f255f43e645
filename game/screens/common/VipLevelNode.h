// A player's VIP level, wherever he is shown; beside it, if wanted, how far it is to the next.
//
//     m_pBadge = VipLevelNode::create(head, {110, -80}, uin, true);      // stays with the node
//     ...
//     m_pBadge->SetData(another, false);
//     m_pBadge->InitView();                                              // draws what is known of him now
#pragma once

#include "engine/scene/Node.h"

namespace game {

class VipLevelNode : public engine::Node {
public:
    static constexpr int kHighest = 15;

    static VipLevelNode* create(engine::Node* parent, engine::Vec2 position, std::uint32_t uin, bool showGrowth);

    void Start();  // once; `create` does it
    void SetData(std::uint32_t uin, bool showGrowth);
    void InitView();

private:
    void InitData();
    void ShowUnknown();
    void ShowNumber(int level);
    void ShowGrowth(int level, int growth);

    std::uint32_t m_uin = 0;
    bool m_bShowGrowth = false;
};

}  // namespace game

// The purses on a screen's bar, "Coin", "Diamond" and "Coupon": what the player has, and the ways to more.
//
//     std::optional<Purses> m_purses;                  // a member of the screen
//     m_purses.emplace(NeedChildNode("TitleBar"));    // it includes "UI/Kit/Purse.csb" under each of these names
#pragma once

#include "engine/scene/Node.h"

namespace game {

class Purses : public engine::Ref {
public:
    explicit Purses(engine::Node& bar);

private:
    void Refresh();

    engine::Node *m_txtCoin = nullptr, *m_txtDiamond = nullptr, *m_txtCoupon = nullptr;
};

}  // namespace game

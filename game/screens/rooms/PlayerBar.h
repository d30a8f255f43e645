// The bar above the ways into a game: who the player is, what he owns, and where he gets more of it. It lies in the scene
// file "UI/SelectFieldUI/TopBar.csb", and stays up to date by itself:
//
//     m_bar.emplace(NeedChildNode("TopBar"));
#pragma once

#include "game/screens/common/Purses.h"

namespace game {

class VipLevelNode;

class PlayerBar : public engine::Ref {
public:
    explicit PlayerBar(engine::Node& bar);

private:
    void Show();

    engine::Node *m_imgHead = nullptr, *m_txtName = nullptr, *m_txtLevel = nullptr;
    Purses m_purses;
    VipLevelNode* m_vip = nullptr;
};

}  // namespace game

// The way into the ranked matches: the season and its hours, how far the player has come, and what that will bring him.
//
//     openScreen(ways::Match);
#pragma once

#include <optional>

#include "game/screens/common/ItemGrid.h"
#include "game/screens/rooms/PlayerBar.h"
#include "game/shell/screens/UIBaseLayer.h"

namespace game {

class MatchUILayer : public UIBaseLayer {
public:
    MatchUILayer();

private:
    void Start() override;
    static void AskForNews();

    void Refresh();
    void RefreshMatchInfo();
    void ShowSeason(int season);
    void ShowPlayerInfo();
    void ShowReward();
    void ShowCells(const std::vector<ItemView>& items);
    void OnGetOnlinePlayer();

    void OnBtnStartGame();
    void OnBtnGoBackClick();

    std::optional<PlayerBar> m_bar;
    std::vector<engine::Own<ItemGrid>> m_cells;
};

}  // namespace game

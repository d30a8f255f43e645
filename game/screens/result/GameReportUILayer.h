// The report of a game: which pieces the player has taken, and how many stars his attack, his defence and the whole are
// worth.
//
//     openScreen<GameReportUILayer>(GameManager::GetInstance().gameData());
#pragma once

#include "game/board/messages/GameData.h"
#include "game/shell/screens/UIBaseLayer.h"

namespace game {

// The same on any other screen, as far as that has the widgets.
void showReport(engine::Node& root, const GameData& game);

class GameReportUILayer : public UIBaseLayer {
public:
    explicit GameReportUILayer(const GameData& game);

private:
    void Start() override;

    GameData m_game;
};

}  // namespace game

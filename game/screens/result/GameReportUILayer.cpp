/*
 * Writes a game's star ratings and captured pieces into widgets found by name. showReport stands
 * outside the layer, so another root with the same names can be filled too; the layer merely keeps
 * its own copy of the game and calls it on start.
 */
#include "game/screens/result/GameReportUILayer.h"

#include "game/board/result/GameResultModel.h"
#include "game/shell/screens/ways/AroundGame.h"

namespace game {

GameReportUILayer::GameReportUILayer(const GameData& game)
    : UIBaseLayer({.type = UI_TYPE_GAME_REPORT, .popUp = true, .bgNameForSideHide = "img_ReportBg"},
                  {.layout = "UI/GameReportUI/GameReportLayer.csb",
                   .widgets = {{"btn_Confirm", &GameReportUILayer::Hide}}}),
      m_game(game) {}

void GameReportUILayer::Start() {
    showReport(*m_pRootNode, m_game);
}

void showReport(engine::Node& root, const GameData& game) {
    using Model = GameResultModel;
    const std::pair<const char*, int> kStars[] = {
        {"Attack", Model::getAttackStarCntByScore(game.reportScore.attack)},
        {"Defence", Model::getDefenseStarCntByScore(game.reportScore.defence)},
        {"Overall", Model::getComprehensiveStarCntByScore(game.reportScore.overall)},
    };
    // Stars are switched on but not off, so the root should come with them hidden. A count of 2
    // for attack shows Attack/img_star1 and Attack/img_star2.
    for (const auto& [row, count] : kStars)
        for (int star = 1; star <= count; ++star)
            engine::show(root.find(std::string(row) + "/img_star" + std::to_string(star)), true);

    engine::setText(root.find("txt_KillTotal"), std::to_string(game.kills));
    for (int type = CHESS_FLAG; type < ChessTypes; ++type)
        engine::setText(root.findIfAny("Kill_" + std::to_string(type) + "/txtKillCount"),
                        std::to_string(game.reportRecord[type]));
}

}  // namespace game

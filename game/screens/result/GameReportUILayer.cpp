#include "game/screens/result/GameReportUILayer.h"

#include "game/board/result/GameResultModel.h"

namespace game {

GameReportUILayer::GameReportUILayer(const GameData& game)
    : UIBaseLayer({.type = UI_TYPE_GAME_REPORT, .popUp = true, .bgNameForSideHide = "img_ReportBg"},
                  {.layout = "UI/GameReportUI/GameReportLayer.csb",
                   .widgets = {{"btn_Confirm", &GameReportUILayer::Hide}}}),
      m_game(game) {}

void GameReportUILayer::Start() {
    using Model = GameResultModel;
    const NOTIFY_SCORE& score = m_game.reportScore;
    const std::pair<const char*, int> kStars[] = {
        {"Attack", Model::getAttackStarCntByScore(score.attack)},
        {"Defence", Model::getDefenseStarCntByScore(score.defence)},
        {"Overall", Model::getComprehensiveStarCntByScore(score.overall)},
    };
    for (const auto& [row, count] : kStars)
        for (int star = 1; star <= count; ++star)
            engine::show(FindChildNode(std::string(row) + "/img_star" + std::to_string(star)), true);

    engine::setText(FindChildNode("txt_KillTotal"), std::to_string(m_game.kills));
    for (int type = CHESS_FLAG; type < ChessTypes; ++type)
        engine::setText(FindChildNode("Kill_" + std::to_string(type) + "/txtKillCount"),
                        std::to_string(m_game.reportRecord[type]));
}

}  // namespace game

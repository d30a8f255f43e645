#include "engine/assets/Files.h"
#include "engine/scene/Stage.h"
#include "game/board/messages/GameManager.h"
#include "game/models/MatchModel.h"
#include "game/models/player/PlayerModel.h"
#include "game/playing/Playing.h"
#include "game/settings/player/TableSession.h"
#include "game/shell/screens/Pictures.h"
#include "game/shell/screens/Ways.h"

namespace game {
namespace {

void share(std::int32_t scene) {
    GameData& game = GameManager::GetInstance().gameData();
    game.kills = 14;
    game.reportRecord = {0, 0, 1, 0, 1, 1, 2, 0, 1, 2, 0, 1, 0, 2};
    game.reportScore = {190, 50, 240};
    auto& players = PlayerModel::GetInstance();
    auto& mine = players.AddPlayerInfo(players.GetMyUin()).stMatchInfo.astMatchInfoData[0];
    mine.iMatchCurrRank = 4;
    mine.iMatchCurrStar = 3;
    TableSession::GetInstance().setCurGameSceneID(scene);
    openScreen(ways::Share);
    TableSession::GetInstance().setCurGameSceneID(0);
}

void shareUpright() {
    const Playing flipVariant(Play::FlipVariant);
    auto& table = TableSession::GetInstance();
    table.m_nMyServerSeat = 0;
    table.m_adwSeatUinKept = {PlayerModel::GetInstance().GetMyUin(), 90001};
    PlayerModel::GetInstance().AddPlayerInfo(90001).strDisplayNick = "千里走单骑";
    share(41087);
}

const Pictures kShare = {
    "share",
    {
        {"game", [] { share(11087); }},
        {"ranked match", [] { share(MatchModel::kScene); }},
        {"flip variant", shareUpright},
    },
};

}  // namespace
}  // namespace game

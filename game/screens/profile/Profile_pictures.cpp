/*
 * Prepares the states of the profile screen that are to be pictured, each with a name and a
 * function that sets it up. The functions fill PlayerModel first, since the profile does not open
 * for a player it has no record of, then open the screen and tap a tab last.
 */
#include "game/models/player/PlayerModel.h"
#include "game/models/room/SelectFieldModel.h"
#include "game/shell/screens/Pictures.h"
#include "game/shell/screens/UIBaseLayer.h"
#include "game/shell/screens/ways/Players.h"
#include "game/shell/screens/ways/Table.h"

namespace game {
namespace {

// iOpenInfo is 1, so his figures are shown. The overall win rate is 55, from 990 of 1800 games
// that were not drawn, and each scene gives 55 as well, from 330 of 591.
PlayerOnlineInfo& meetVeteran() {
    PlayerOnlineInfo& player = PlayerModel::GetInstance().AddPlayerInfo(20001);
    player.strNickName = player.strDisplayNick = "千里走单骑的老将军";
    player.iOpenInfo = 1;
    player.iLevel = 38;
    player.iVipLevel = 12;
    player.llCoin = 1234567890;
    player.iTotalGame = 1820;
    player.iWinGame = 990;
    player.iEqualGame = 20;
    player.iJQMilitaryRankScore = 2600;
    for (int scene = 0; scene < 4; ++scene) {
        player.astSceneInfo[scene] = {.iTotalGame = 600, .iWinGame = 330, .iEqualGame = 9, .iEscapeGame = 12};
        auto& best = player.stBestRecord.astBestRecord[scene];
        // The record is assigned as a whole before the two kinds of pieces are set, because the
        // assignment would reset them.
        best = {.nTotalScore = 800, .nAttackScore = 900, .nDefendScore = 300, .nKillCount = 16};
        best.KillInfo[3] = 1;
        best.KillInfo[4] = 2;
    }
    return player;
}

void openVeteran(const char* tab) {
    meetVeteran();
    openScreen(ways::PlayerInfo, 20001u);
    tap(tab);
}

void openSecretive() {
    constexpr std::uint32_t kSecretive = 20007;
    // He gets a name and nothing else, so the pictures show the masked figures.
    PlayerModel::GetInstance().AddPlayerInfo(kSecretive).strNickName = "夜行军";
    openScreen(ways::PlayerInfo, kSecretive);
    tap("NodeTab2");
}

void openAtFlipTable(const char* tab) {
    // The mode comes before the profile, whose constructor picks the layout by it.
    SelectFieldModel::GetInstance().SetFanfanMode(true);
    openVeteran(tab);
}

void openMineAtTable(eUIType table) {
    PlayerModel& players = PlayerModel::GetInstance();
    // Set for both tables, so that a flip mode left on by an earlier picture does not last.
    SelectFieldModel::GetInstance().SetFanfanMode(table == UI_TYPE_FANFAN_GAME);
    openScreen<UIBaseLayer>(Screen::Manner{.type = table});
    // My figures are hidden and the table is open before the profile is made, as both are needed
    // for the text that says so.
    players.ReqSetOpenInfo(false);
    openScreen(ways::PlayerInfo, players.GetMyUin());
    tap("NodeTab4");
}

const Pictures kProfile = {
    "profile",
    {
        {"mine", [] { openScreen(ways::PlayerInfo, PlayerModel::GetInstance().GetMyUin()); }},
        {"another's", [] { openVeteran("NodeTab3"); }},
        {"flip variant", [] { openVeteran("NodeTab0"); }},
        {"at the flip table", [] { openAtFlipTable("NodeTab0"); }},
        {"at the flip table, hidden pieces", [] { openAtFlipTable("NodeTab3"); }},
        {"matches", [] { openVeteran("NodeTab4"); }},
        {"hidden figures", openSecretive},
        {"mine, hidden, at a table", [] { openMineAtTable(UI_TYPE_GAME_CONTROLLER); }},
        {"mine, hidden, at the flip table", [] { openMineAtTable(UI_TYPE_FANFAN_GAME); }},
    },
};

}  // namespace
}  // namespace game

/*
 * Brings the entrance to the ranked matches into the states that its named pictures show, by
 * opening the screen and then changing the player and match models behind it.
 */
#include "engine/loop/Ticker.h"
#include "game/models/MatchModel.h"
#include "game/models/player/PlayerModel.h"
#include "game/notices/Rooms.h"
#include "game/shell/screens/Pictures.h"
#include "game/shell/screens/UIManager.h"
#include "game/shell/screens/ways/Rooms.h"

namespace game {
namespace {

// Once the servers have told how far he has really come.
void whenKnown(std::function<void()> change) {
    // The timer is tied to the layer, so the screen has to be opened before its layer is looked
    // up. The delay of 0.9 seconds keeps the answers to the opening requests from overwriting the
    // change.
    openScreen(ways::Match);
    engine::ticker().once(UIManager::GetInstance().GetUILayer(UI_TYPE_MATCH), "picture", 0.9f,
                          [change = std::move(change)](float) { change(); });
}

// Returns an action to be run later, with the stand copied into it. The current and the best rank
// are set alike, so badge and reward show the same rank.
auto standAt(MatchStand stand) {
    return std::bind(whenKnown, [stand] {
        auto& players = PlayerModel::GetInstance();
        auto& mine = players.AddPlayerInfo(players.GetMyUin()).stMatchInfo.astMatchInfoData[0];
        mine.iMatchCurrRank = mine.iMatchMaxRank = stand.rank;
        mine.iMatchCurrStar = stand.stars;
        // Writing into the player's info tells nobody, so the notice that makes the screen refresh
        // is posted by hand.
        engine::notices().post(NOTIFY_MATCH_ENTRANCE);
    });
}

// Goes through the model's handler like an answer from the server, with no prizes and with period
// 2 instead of a running match.
void closeSeason() {
    MatchSvr::CRspMatchInfoPara info{.iResult = 0};
    info.add_astMatchTypeInfo() = {.bMatchType = 0, .iPeriod = 2};
    MatchModel::GetInstance().OnCommandDataRecv({SC_TAMBOHALL_MATCH_INFO, info});
}

const Pictures kMatch = {
    "match",
    {
        {"as it opens", [] { openScreen(ways::Match); }},
        {"four stars, a frame to win", standAt({6, 3})},
        {"one below the top", standAt({8, 23})},
        {"at the top", standAt({9, 104})},
        {"no season", std::bind(whenKnown, closeSeason)},
        {"rules",
         [] {
             openScreen(ways::Match);
             tap("btn_help");
         }},
    },
};

}  // namespace
}  // namespace game

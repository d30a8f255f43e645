// Before a game its search, and after it what came of it and what remains of it.
#pragma once

#include <cstdint>

#include "game/shell/screens/ScreenList.h"

namespace game {

SCREEN_TYPE(UI_TYPE_GAME_MATCH, 18)
SCREEN_TYPE(UI_TYPE_GAME_RESULT, 25)
SCREEN_TYPE(UI_TYPE_SHARE, 26)
SCREEN_TYPE(UI_TYPE_GAME_REPORT, 27)
SCREEN_TYPE(UI_TYPE_REVIEW_GAME, 28)
SCREEN_TYPE(UI_TYPE_LEVEL_UP, 34)
SCREEN_TYPE(UI_TYPE_RANK_UP, 35)
SCREEN_TYPE(UI_TYPE_REVIEW_BOARD, 54)

struct PlayerReport {
    std::uint32_t uin = 0;
    int scene = 0;  // 2 his profile, 3 the end of a game
};

namespace ways {

inline constexpr Way<> Matching{"GameMatchUILayer"};
inline constexpr Way<> GameResult{"GameResultUILayer"};
inline constexpr Way<> Share{"ShareUILayer"};
inline constexpr Way<> SaveGame{"ReviewDataModel"};  // no screen; a notice tells when it is
inline constexpr Way<PlayerReport> ReportPlayer{"ReportWithURL"};
inline constexpr Way<> FriendOvertaken{"RankUpUILayer"};
inline constexpr Way<> Replays{"ReviewGameUILayer"};

}  // namespace ways
}  // namespace game

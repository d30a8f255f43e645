/*
 * Holds the outcome of the last game in one shared object and turns battle scores into stars. The
 * three star methods differ only in the limits they hand to starsFor().
 */
#include "game/board/result/GameResultModel.h"

#include "game/board/model/ChessLogic.h"
#include "game/notices/Table.h"
#include "game/shared/CXSingleton.h"

namespace game {
namespace {

// One star up to the first limit, five beyond the last.
int starsFor(int score, std::array<int, 4> limits) {
    if (score <= 0) return 0;
    // A score equal to a limit hasn't passed it: with the attack limits 60 gives 1 star, 61 gives
    // 2 and 241 gives 5.
    return 1 + int(std::ranges::count_if(limits, [score](int limit) { return score > limit; }));
}

}  // namespace

GameResultModel& GameResultModel::GetInstance() {
    return CXSingleton<GameResultModel>::GetInstance();
}

void GameResultModel::Init() {
    results_ = {};
    lastGame = {};
}

void GameResultModel::setAllResult(int seat, int result) {
    // A seat off the table is ignored; a result of 3 is kept as 2.
    if (seat >= 0 && seat < SideCount) results_[seat] = result == 0 || result == Won ? result : 2;
}

int GameResultModel::getAttackStarCntByScore(int score) {
    return starsFor(score, {60, 120, 180, 240});
}
int GameResultModel::getDefenseStarCntByScore(int score) {
    return starsFor(score, {22, 44, 66, 88});
}
int GameResultModel::getComprehensiveStarCntByScore(int score) {
    return starsFor(score, {83, 165, 247, 329});
}

}  // namespace game

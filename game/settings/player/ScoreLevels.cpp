#include "game/settings/player/ScoreLevels.h"

#include <algorithm>

#include "game/settings/player/Players.h"
#include "game/text/StringParser.h"

namespace game {
namespace {

constexpr int kHighest = 95;
constexpr int kRanks[] = {0,   10,  20,   30,   50,   100,  150,  220,  350,
                          500, 750, 1000, 1550, 2150, 3150, 5000, 6350, 12750};

}  // namespace

int ScoreLevels::getDifferenceBetweenNextLevel(int level) {
    return level >= 1 && level < kHighest ? (level + 1) * (level + 1) + 10 : 0;
}

int ScoreLevels::getLevelByScore(std::int64_t score) {
    int level = 1;
    while (level < kHighest && score >= getDifferenceBetweenNextLevel(level))
        score -= getDifferenceBetweenNextLevel(level++);
    return level;
}

void ScoreLevels::setPlayerExpAndLevel(std::int64_t exp) {
    Players& players = Players::GetInstance();
    PlayerOnlineInfo* me = players.find(players.me);
    if (!me) return;
    me->llExp += exp;
    if (me->llExp >= 0) me->iLevel = std::max(me->iLevel, 1);
    while (me->iLevel < kHighest && me->llExp >= getDifferenceBetweenNextLevel(me->iLevel))
        me->llExp -= getDifferenceBetweenNextLevel(me->iLevel++);
}

int ScoreLevels::getLevelNumFromScore(std::int64_t score) {
    const auto next = std::ranges::upper_bound(kRanks, score);
    return std::max(0, int(next - kRanks) - 1);
}

int ScoreLevels::getScoreGapFromLevelNum(int rank) {
    return rank >= 0 && rank < int(std::size(kRanks)) ? kRanks[rank] : 0;
}

std::string ScoreLevels::getLevelNameByIndex(int rank) {
    return textOf("playerLevelName" + std::to_string(rank));
}

}  // namespace game

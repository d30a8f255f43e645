/*
 * Describes the running season and keeps each player's standing in it. The season is worked out
 * anew for each question from today's date, so nothing of it is stored. Standings are: of()
 * creates one at the first use, while find() leaves the store as it is and makes one up from the
 * level. count() moves a player through the ranks, whose sizes starsOf() sets for it and for the
 * list in ranks().
 */
#include "localserver/community/Matches.h"

#include <algorithm>

#include "clocks/Clocks.h"
#include "hall/platform/text/Gbk.h"

namespace localserver {
namespace {

using namespace MatchSvr;

constexpr std::string_view kNames[] = {"新兵",   "青铜", "白银", "黄金", "翡翠",
                                       "蓝宝石", "钻石", "大师", "宗师", "战神"};
constexpr std::int32_t kTop = std::size(kNames) - 1;

// Ranks 0 to 3 hold 3 stars, 4 to 7 hold 4, and the one below the top holds 50.
std::int32_t starsOf(std::int32_t rank) {
    return rank == kTop - 1 ? 50 : 3 + rank / 4;
}

std::unique_ptr<CRspMatchInfoPara> season() {
    constexpr std::int64_t kDay = 24 * 60 * 60, kHalf = 45 * kDay;
    constexpr std::int32_t kCoins = 2004000003, kKits = 2004000005, kFrame = 2007030009, kFrom = 6;
    // Cut down to a full day, so the answer is the same all day long; with 45 days on either side
    // the present lies within the season.
    const std::int64_t today = clocks::seconds() / kDay * kDay;
    auto info = std::make_unique<CRspMatchInfoPara>();
    info->iResult = 0;
    CMatchTypeInfo& match = info->add_astMatchTypeInfo();
    match = {.bMatchType = 0,
             .iMatchID = 4,
             .iPeriod = 1,
             .ullRankedStartTime = std::uint64_t(today - kHalf),
             .ullRankedEndTime = std::uint64_t(today + kHalf)};
    for (const auto& [from, to] : {std::pair(0, 12), {12, 18}, {18, 24}})
        match.stMatchCfg.add_astOpenTimeSectionArray() = {{from, 0, 0}, {to, 0, 0}};
    // Rank 6, for example, gets 6000 coins, 30 kits and, as the first one, the frame.
    for (std::int32_t rank = 0; rank <= kTop; ++rank) {
        TMatchPrizeArray& prize = info->add_astTMatchPrizeCfg();
        prize.add_astFixRewardList() = {kCoins, 1000 * rank};
        prize.add_astFixRewardList() = {kKits, 5 * rank};
        if (rank >= kFrom) prize.add_astFixRewardList() = {kFrame, 30};
    }
    return info;
}

}  // namespace

Matches::Matches(Database& database, Commands& commands) : standings_(database, "matches") {
    commands.on<CReqMatchInfoPara>({.shMsgID = 23001, .service = 147},
                                   [](const CReqMatchInfoPara&) { return season(); });
}

Matches::Standing Matches::find(std::uint32_t uin, std::int32_t level) const {
    const auto known = standings_.find(uin);
    // Level 14 gives rank 3; from level 36 on it is the top, 9.
    const std::int32_t rank = std::min(level / 4, kTop);
    return known == standings_.end() ? Standing{.rank = rank, .best = rank} : known->second;
}

// Who has no place left for a star rises, and who has none to lose falls; beside the highest rank he doesn't halt.
void Matches::count(std::uint32_t uin, std::int32_t stars) {
    Standing& his = of(uin);
    his.stars += stars;
    // At rank 3 with 3 stars a victory makes 4, more than fit, so he goes on at rank 4 with 1. One
    // call moves him by one step up at most. Whoever reaches the top keeps his stars, as they are
    // no longer limited there.
    if (his.rank < kTop && his.stars > starsOf(his.rank)) {
        ++his.rank;
        if (his.rank < kTop) his.stars = 1;
    } else if (his.stars < 0 && his.rank > 0) {
        // A defeat at rank 4 without stars leads to rank 3 with 2. From the top he falls past the
        // rank of 50 stars, to 7 with 3.
        his.rank -= his.rank == kTop ? 2 : 1;
        his.stars = starsOf(his.rank) - 1;
    }
    // Matters at rank 0, from where nobody can fall.
    his.stars = std::max(his.stars, 0);
    his.best = std::max(his.best, his.rank);
}

LogicSvc_PersonalInfo::TLVRSPMatchCfgInfo Matches::ranks(std::uint32_t uin) {
    LogicSvc_PersonalInfo::TLVRSPMatchCfgInfo ranks{.iResult = 0, .dwUin = uin};
    for (std::int16_t id = 0; id <= kTop; ++id) {
        LogicSvc_PersonalInfo::CMatchRankData& rank = ranks.add_astMatchCfgInfo();
        rank = {.nID = id, .iStar = starsOf(id), .iTicket = ticketOf(id), .iPicID = id + 1};
        std::ranges::copy(GBK_HELPER::UTF_8ToGB2312(kNames[id]), rank.szName);
    }
    return ranks;
}

}  // namespace localserver

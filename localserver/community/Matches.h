// The ranked matches: a season that is always under way, what its ranks are worth, and how far each player has come.
//
//     server.community.players.matches.of(uin) = {.rank = 3, .stars = 3};
//     matches.count(uin, +1);            // a game that he has won
#pragma once

#include "localserver/Commands.h"
#include "localserver/database/Kept.h"
#include "messages/community/LogicSvc_PersonalInfo.h"
#include "messages/community/MatchSvr.h"

namespace localserver {

class Matches {
public:
    struct Standing {
        std::int32_t rank = 1, stars = 2;
        std::int32_t best = 1;  // rank of this season
        KEPT(rank, stars, best)
    };

    Matches(Database& database, Commands& commands);

    Standing& of(std::uint32_t uin) { return standings_[uin]; }
    Standing find(std::uint32_t uin, std::int32_t level) const;  // strangers are as good as their level
    void count(std::uint32_t uin, std::int32_t stars);
    static std::int32_t ticketOf(std::int32_t rank) { return 200 * (rank + 1); }  // coins for a game
    static LogicSvc_PersonalInfo::TLVRSPMatchCfgInfo ranks(std::uint32_t uin);

private:
    Kept<Standing> standings_;
};

}  // namespace localserver

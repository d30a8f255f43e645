// What the community server answers about its players once they are logged in: money, level, items, tasks.
//
//     server.community.players.purse.coins = 8800;      // any time; everybody has the same
#pragma once

#include <functional>

#include "localserver/Commands.h"
#include "localserver/World.h"

namespace LogicSvc_PersonalInfo {
struct CReqQueryInfoByBitflag;
struct CRspQueryInfoByBitflag;
}  // namespace LogicSvc_PersonalInfo

namespace localserver {

struct Purse {
    std::int64_t coins = 12800;
    std::int32_t diamonds = 60;
    std::int32_t coupons = 400;
    std::int32_t vipLevel = 0;
    std::int32_t level = 7;
    std::int64_t experience = 320;
    std::int32_t games = 42;
    std::int32_t won = 25;
    std::int32_t score = 0;  // for the military rank
};

class PlayerAnswers {
public:
    PlayerAnswers(const World& world, Commands& commands);

    Purse purse;
    std::function<const Room*(std::uint32_t uin)> holds;  // the room whose game still needs him; null: none

private:
    using Question = LogicSvc_PersonalInfo::CReqQueryInfoByBitflag;
    using Profile = LogicSvc_PersonalInfo::CRspQueryInfoByBitflag;
    std::optional<Person> find(std::uint32_t uin) const;
    std::unique_ptr<Profile> profile(const Question& question) const;

    const World& world_;
};

}  // namespace localserver

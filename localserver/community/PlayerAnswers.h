// What the community server answers about its players once they are logged in: who they are, and their tasks.
//
//     server.community.players.career.level = 9;        // any time; everybody has the same
//
// What he owns is told by property/.
#pragma once

#include <functional>

#include "localserver/Commands.h"
#include "localserver/World.h"

namespace LogicSvc_PersonalInfo {
struct CReqQueryInfoByBitflag;
struct CRspQueryInfoByBitflag;
}  // namespace LogicSvc_PersonalInfo

namespace localserver {

class Property;

struct Career {
    std::int32_t level = 7;
    std::int32_t vipLevel = 1;
    std::int64_t experience = 320;
    std::int32_t games = 42;
    std::int32_t won = 25;
    std::int32_t score = 0;  // for the military rank
};

class PlayerAnswers {
public:
    PlayerAnswers(const World& world, Commands& commands, Property& property);

    Career career;
    std::function<const Room*(std::uint32_t uin)> holds;  // the room whose game still needs him; null: none

private:
    using Question = LogicSvc_PersonalInfo::CReqQueryInfoByBitflag;
    using Profile = LogicSvc_PersonalInfo::CRspQueryInfoByBitflag;
    std::optional<Person> find(std::uint32_t uin) const;
    std::unique_ptr<Profile> profile(const Question& question) const;

    const World& world_;
    Property& property_;
};

}  // namespace localserver

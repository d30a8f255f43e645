// What the community server answers about its players once they are logged in: who they are, and what they have played.
//
//     server.community.players.career.level = 9;        // any time; all who are not new have begun with the same
//     server.community.players.played(uin, Mode::Flip, true, 12);
//
// What he owns is told by property/.
#pragma once

#include <functional>
#include <map>
#include <set>
#include <vector>

#include "clocks/Clocks.h"
#include "localserver/Commands.h"
#include "localserver/World.h"
#include "localserver/community/Matches.h"
#include "localserver/property/Tables.h"

namespace LogicSvc_PersonalInfo {
struct CReqQueryInfoByBitflag;
struct CRspQueryInfoByBitflag;
}  // namespace LogicSvc_PersonalInfo

namespace localserver {

class Property;

struct VipState {
    std::int32_t level = 0;
    std::int32_t growth = 0;  // towards the next one
};

struct Career {
    std::int32_t level = 7;
    std::int32_t vipLevel = 1;
    std::int64_t experience = 320;
    std::int32_t games = 42;
    std::int32_t won = 25;
    std::int32_t score = 0;  // for the military rank
};

// What is played, as the tables of the configuration count it (assets/config/QuestCfg.table).
enum class Mode { Any, FourPlayers = 1, TwoPlayers = 3, Flip = 4, Ranked = 5 };
inline constexpr int kModes = 6;

// What a player has added to it on these servers.
struct Gains {
    std::array<std::int32_t, kModes> games{}, won{};  // by mode; the first counts all
    std::int32_t score = 0, flipScore = 0;
    std::uint32_t firstWin = 0;  // when he won the first game of his latest day with one
    std::int64_t experience = 0;
    KEPT(games, won, score, flipScore, firstWin, experience)
    // The flip variant is counted for itself
    std::int32_t boardGames() const { return games[int(Mode::Any)] - games[int(Mode::Flip)]; }
    std::int32_t boardGamesWon() const { return won[int(Mode::Any)] - won[int(Mode::Flip)]; }
};

class PlayerAnswers {
public:
    PlayerAnswers(Database& database, const World& world, Commands& commands, Property& property);

    Career career;
    bool isNew(std::uint32_t uin) const { return world_.isNew(uin); }
    const Career& careerBefore(std::uint32_t uin) const;  // he came here
    Career careerOf(std::uint32_t uin) const;             // with all that he has done since
    Matches matches;
    Matches::Standing standingOf(std::uint32_t uin) const;
    std::optional<Person> find(std::uint32_t uin) const;  // whoever it is, as others see him
    const Gains& gainsOf(std::uint32_t uin) const;
    bool played(std::uint32_t uin, Mode mode, bool hasWon, std::int32_t score);  // and won the day's first
    void learn(std::uint32_t uin, std::int64_t experience) { gains_[uin].experience += experience; }
    VipState vipOf(std::uint32_t uin) const;
    void grow(std::uint32_t uin, std::int32_t growth) { vipGrowth_[uin] += growth; }
    std::size_t vipTasksOf(std::uint32_t uin) const;           // so many tasks of a day bring him more
    void join(std::uint32_t uin, const std::string& service);  // as a member of Zank who has paid
    // The room whose game still needs him; null: none.
    std::function<const Room*(std::uint32_t uin)> holds = [](std::uint32_t) -> const Room* {
        return nullptr;
    };
    std::function<bool(std::uint32_t uin)> isHere = [](std::uint32_t) { return false; };
    void noteLeaving(std::uint32_t uin) { lastSeen_[uin] = clocks::seconds(); }

private:
    using Question = LogicSvc_PersonalInfo::CReqQueryInfoByBitflag;
    using Profile = LogicSvc_PersonalInfo::CRspQueryInfoByBitflag;
    std::unique_ptr<Profile> profile(const Question& question) const;
    int stateOf(const Player& player) const;
    std::chrono::minutes awayFor(const Player& player) const;
    void forgive(std::uint32_t uin, std::int32_t score);  // what he owes of it; 1: that of the flip variant

    const World& world_;
    Property& property_;
    const std::vector<std::int64_t> levels_ = readLevels();
    std::vector<std::int32_t> vipLevels_;  // the growth that each takes, from the very beginning
    std::vector<std::size_t> vipTasks_;    // by level
    Kept<std::int32_t> vipGrowth_;         // since they play here
    Kept<bool> isMember_, isSuperMember_;  // of Zank
    Kept<Gains> gains_;
    Kept<std::uint32_t> isOpen_;  // to others
    Kept<std::int64_t> lastSeen_;          // seconds since 1970
    // How somebody is online, as his client tells: bit 0, and where it was started from.
    std::map<std::uint32_t, std::uint8_t> online_;
};

}  // namespace localserver

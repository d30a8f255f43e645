#include "localserver/community/NewbieTasks.h"

#include <algorithm>

#include "messages/community/LogicSvc_NewbieTask.h"

namespace localserver {
namespace {

constexpr std::int32_t kCoins = 2004000003;

// By tutorial. The reward is named as long as it is of interest: what has been won, or what can be. Whoever has learned the
// game has the experience that opens the rooms where it is played.
constexpr struct {
    std::int16_t command;
    std::int32_t complete, won, coins, experience, told;
} kTutorials[] = {
    {.command = 16090, .complete = 4, .won = 1, .coins = 2000, .experience = 160, .told = 1},
    {.command = 16072, .complete = 38, .won = 38, .coins = 1000, .experience = 0, .told = 0},
};

}  // namespace

NewbieTasks::NewbieTasks(Database& database, const World& world, Commands& commands, Property& property,
                         PlayerAnswers& players)
    : world_(world), property_(property), players_(players), progress_(database, "tutorials") {
    for (const Tutorial tutorial : {Zozuv, Flip})
        commands.on<Report>({.shMsgID = kTutorials[tutorial].command, .service = 160},
                            [this, tutorial](const Report& report) { return take(tutorial, report); });
}

std::int32_t& NewbieTasks::progress(std::uint32_t uin, Tutorial tutorial) {
    return progress_[uin]
        .try_emplace(tutorial, world_.isNew(uin) ? 0 : kTutorials[tutorial].complete)
        .first->second;
}

// A question is a report of nothing. Nobody falls back, and nobody is rewarded twice.
NewbieTasks::Answer NewbieTasks::take(Tutorial tutorial, const Report& report) {
    const auto& rules = kTutorials[tutorial];
    std::int32_t& reached = progress(report.dwUin, tutorial);
    const std::int32_t before = std::exchange(reached, std::max(reached, report.iFinnishedFlag));
    if (before < rules.won && reached >= rules.won) {
        property_.give(report.dwUin, kCoins, rules.coins);
        players_.learn(report.dwUin, rules.experience);
    }

    Answer answer{.dwUin = report.dwUin, .iFinishedTime = reached > 0, .iFinnishedFlag = reached};
    if (reached == rules.told) answer.add_astItemInfo() = {.iItemID = kCoins, .iItemNum = rules.coins};
    return answer;
}

}  // namespace localserver

/*
 * Hands out the daily sign-in prizes, which run on a week of 7 days and a month of 30. The handler
 * works out which day is next and puts it into the answer; claim checks the order against that,
 * records the day and passes the packages to give. The balances are filled in after the claim and
 * so include the prizes.
 */
#include "localserver/property/SignIn.h"

#include "clocks/Clocks.h"
#include "localserver/property/Payer.h"

namespace localserver {

using namespace ZIVOLoginReward;

SignIn::SignIn(Database& database, const World& world, Commands& commands, const Logins& logins,
               Property& property)
    : property_(property), days_(database, "signIn") {
    // try_emplace leaves days that are already kept alone, so a restart doesn't set a player back.
    for (const Player& player : world.players)
        if (player.isNew) days_.try_emplace(player.uin, Days{.ofWeek = 0, .ofMonth = 0});
    for (Row& row : readTable("PackageRewardCfg")) {
        const std::int64_t id = row.number(0);
        packages_.emplace(id, std::move(row));
    }
    commands.on<CReqLoginReward>({.shMsgID = 16084, .service = 160}, [this, &logins](const auto& order) {
        requirePayer(logins, order.dwUin, order);
        const Days& days = of(order.dwUin);
        // With ofWeek at 7 the answer says 8 for the rest of that day and 7 % 7 + 1 = 1 on the
        // next.
        const bool isTaken = days.lastDay == today();
        // The day that is to be taken next: after the last of a week or a month one that isn't there.
        Answer answer{.iWeekDayNum = isTaken ? days.ofWeek + 1 : days.ofWeek % 7 + 1,
                      .iAwardFalg = isTaken,
                      .iMonthDayNum = isTaken ? days.ofMonth + 1 : days.ofMonth % 30 + 1};
        if (order.iCmdID != LOGIN_REWARD_QUERY) claim(order, answer);
        answer.iLeftDiamond = property_.of(order.dwUin).diamonds;
        answer.llLeftCoin = property_.of(order.dwUin).coins;
        return answer;
    });
}

// Days change at midnight in UTC+8: 15:59 UTC gives hour 23, and 16:00 gives 24 and so the next
// day. Activities counts its visits by the same days.
std::int64_t SignIn::today() {
    constexpr int kZone = 8;
    return (clocks::seconds() / 3600 + kZone) / 24;
}

void SignIn::claim(const CReqLoginReward& order, Answer& answer) {
    constexpr std::int32_t kTakenAlready = 1001, kAnotherDay = 1002, kForMonth = 2;
    if (answer.iAwardFalg)
        answer.iResult = kTakenAlready;
    else if (order.iWeekDayNum != answer.iWeekDayNum || order.iMonthDayNum != answer.iMonthDayNum)
        answer.iResult = kAnotherDay;
    if (answer.iResult != 0) return;

    // From here on a second claim today meets iAwardFalg and gets nothing.
    of(order.dwUin) = {answer.iWeekDayNum, answer.iMonthDayNum, today()};
    answer.iAwardFalg = 1;
    const int times = order.iCmdID == LOGIN_REWARD_GET_WITH_AD ? 2 : 1;
    // Week days 1 to 7 are packages 10 to 16. The advertisement doubles these alone; the month's
    // boxes below are given once, on the day in their column 3.
    give(order.dwUin, packages_.at(9 + answer.iWeekDayNum), 1, times, answer);
    for (std::int64_t box = 17; box <= 21; ++box)
        if (packages_.at(box).number(3) == answer.iMonthDayNum)
            give(order.dwUin, packages_.at(box), kForMonth, 1, answer);
}

void SignIn::give(std::uint32_t uin, const Row& package, std::int32_t source, std::int32_t times,
                  Answer& answer) {
    constexpr std::size_t kCount = 4, kFirst = 5, kWidth = 3;
    for (std::size_t i = 0; i < std::size_t(package.number(kCount)); ++i) {
        const auto item = std::int32_t(package.number(kFirst + i * kWidth));
        const auto count = std::int32_t(package.number(kFirst + i * kWidth + 1)) * times;
        property_.give(uin, item, count);
        answer.add_astPrizeList() = {.iID = item, .iPara = count, .iSrcType = source};
    }
}

}  // namespace localserver

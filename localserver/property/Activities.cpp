/*
 * Answers the activity commands: how far a player has come, which prizes he has taken, and claims
 * for more. The constructor reads the tables and registers one handler for the list of running
 * activities and, through serve, one for each kind. A claim is tested in claim, paid for in pay,
 * then counted and handed out through Property. Progress and counts are read after that, so the
 * answer shows the state the order has left.
 */
#include "localserver/property/Activities.h"

#include <algorithm>

#include "localserver/property/Payer.h"
#include "localserver/property/SignIn.h"
#include "messages/community/ZIVOActivity.h"

namespace localserver {

using namespace ZIVOActivity;

namespace {

enum Command { Query = 1, Claim = 2, Report = 3 };

}  // namespace

Activities::Activities(Database& database, Commands& commands, const Logins& logins, Sources sources)
    : logins_(logins),
      from_(sources),
      hasCommented_(database, "hasCommented"),
      visits_(database, "visits"),
      taken_(database, "activityPrizes") {
    constexpr int kKey = 8;
    for (const Row& row : readTable("ActivityCfg")) {
        const auto lists = listsIn(row);
        // The braces follow the order of Activity's fields: key, costs, limits, packages. claim
        // and pay index these lists with the same prize number, so their entries belong together
        // by position.
        activities_[int(row.number(0))] = {std::int32_t(row.number(kKey)), numbersIn(lists.at(0)),
                                           numbersIn(lists.at(1)), numbersIn(lists.at(2))};
    }

    commands.on<CReqFetchActivityInfo>({.shMsgID = 16085, .service = 160}, [this](const auto& question) {
        constexpr int kVersion = 40;
        if (question.iVersionNum != kVersion) throw Refusal("another version");
        auto list = std::make_unique<CRspFetchActivityInfo>();
        list->dwSrcUin = question.dwUin;
        for (const int kind : running) list->add_astActivityInfo().iActivityID = kind;
        return list;
    });
    serve<CReqSpecLoginActivity, CRspSpecLoginActivity>(commands, 16087, Feast);
    serve<CReqAccLoginActivity, CRspAccLoginActivity>(commands, 16086, DaysOfLogin);
    serve<CReqVipLvlActivity, CRspVipLvlActivity>(commands, 16089, VipLevels);
    serve<CReqAccPayActivity, CRspAccPayActivity>(commands, 16091, MoneyPaid);
    serve<CReqBexoExchangeActivity, CRspBexoExchangeActivity>(commands, 16098, Exchange);
    serve<CReqCommonAccPayActivity, CRspCommonAccPayActivity>(commands, 16001, MoneyPaidInTime);
    serve<CReqClientDrivenRewardActivity, CRspClientDrivenRewardActivity>(commands, 16002, Comment);
}

template <class Order, class Answer>
void Activities::serve(Commands& commands, std::int16_t command, Kind kind) {
    commands.on<Order>({.shMsgID = command, .service = 160}, [this, kind](const Order& order) {
        // The records differ in their fields, so each requires tests at compile time whether this
        // one has the field and drops the line otherwise. An order that names an activity must
        // name the one its command was registered for.
        if constexpr (requires { order.iActivityID; })
            if (order.iActivityID != kind) throw Refusal("another activity");
        if constexpr (requires { order.dwActivityID; })
            if (int(order.dwActivityID) != kind) throw Refusal("another activity");
        int prize = 0;
        if constexpr (requires { order.nPrizeIndex; }) prize = order.nPrizeIndex;
        if constexpr (requires { order.nIndex; }) prize = order.nIndex;

        Answer answer;
        answer.iCmdID = order.iCmdID;
        // An activity that is over still gets its progress and counts filled in below; the claim
        // alone is cut off.
        if (!running.contains(kind)) {
            answer.iResult = Over;
        } else if (order.iCmdID == Claim) {
            requirePayerBlock(logins_, order.dwUin, order.bytes_szDiamondReqInfo());
            answer.iResult = claim(order.dwUin, kind, prize);
            if (answer.iResult == Done)
                for (const Content& thing : contentOf(kind, prize))
                    answer.add_astPrizeList() = {.iID = thing.item, .iPara = thing.count};
        } else if (order.nDiamondReqInfoLen != 0) {
            throw Refusal("credentials that nobody asked for");
        }

        // The mark is set before reached is asked, so the same answer already carries 1.
        if constexpr (requires { order.iClientValue1; })
            if (order.iCmdID == Report && order.iClientValue1 == 1) hasCommented_[order.dwUin] = true;
        // With 10 keys and an exchange that costs 4, the answer says 6. For the days of login this
        // call also counts today's visit, even on a mere query.
        const int now = reached(order.dwUin, kind);
        if constexpr (requires { answer.nAccLoginDays; }) answer.nAccLoginDays = std::int16_t(now);
        if constexpr (requires { answer.nMaxVipLvl; }) answer.nMaxVipLvl = std::int16_t(now);
        if constexpr (requires { answer.iTotalPay; }) answer.iTotalPay = now;
        if constexpr (requires { answer.iKeyCount; }) answer.iKeyCount = now;
        if constexpr (requires { answer.iClientValue1; }) answer.iClientValue1 = now;
        std::vector<std::uint8_t> taken;
        for (int i = 0; i < int(activities_[kind].packages.size()); ++i)
            taken.push_back(std::uint8_t(timesTaken(order.dwUin, kind, i)));
        if constexpr (requires { answer.nFlag; }) answer.nFlag = taken.at(0);
        if constexpr (requires { answer.szGetPrizeFlag; }) answer.set_szGetPrizeFlag(taken);
        if constexpr (requires { answer.szExchangeTimes; }) answer.set_szExchangeTimes(taken);
        return answer;
    });
}

// A prize not yet taken reads as 0, since the maps' operator[] starts a missing count there.
int Activities::timesTaken(std::uint32_t uin, Kind kind, int prize) const {
    return taken_.get(uin)[kind][prize];
}

// The first call on a new day adds one visit, later ones that day add none, and a missed day
// resets nothing. Players who are not new get days - 1 on top: with days at 4, the first visit
// gives 1 + 3 = 4.
int Activities::daysOf(std::uint32_t uin) {
    Visits& his = visits_[uin];
    if (his.lastDay != SignIn::today()) his = {his.days + 1, SignIn::today()};
    return his.days + (from_.players.isNew(uin) ? 0 : days - 1);
}

int Activities::reached(std::uint32_t uin, Kind kind) {
    switch (kind) {
        case Feast:
            return 0;
        case DaysOfLogin:
            return daysOf(uin);
        case Comment:
            return hasCommented_.get(uin);
        case VipLevels:
            return from_.players.vipOf(uin).level;
        case MoneyPaid:
        case MoneyPaidInTime:
            return from_.recharge.paidBy(uin);
        case Exchange:
            break;
    }
    const Thing* keys = from_.property.find(uin, activities_[kind].key);
    return keys ? keys->count : 0;
}

// pay comes last of the tests because it takes the price: a refusal before it costs the player
// nothing.
Activities::Result Activities::claim(std::uint32_t uin, Kind kind, int prize) {
    const Activity& activity = activities_[kind];
    if (prize < 0 || prize >= int(activity.packages.size())) return NoSuchPrize;
    // limits has two uses: for the exchange how often a prize may be taken, for the money
    // activities the yuan to reach.
    const int most = kind == Exchange ? activity.limits.at(prize) : 1;
    if (timesTaken(uin, kind, prize) >= most) return TakenBefore;

    const bool isForMoney = kind == MoneyPaid || kind == MoneyPaidInTime;
    // Login days and VIP levels go by threes: prize 0 needs 3, prize 1 needs 6. For an exchange
    // the value goes unused, as pay tests the keys.
    const int step = kind == Feast     ? 0
                     : kind == Comment ? 1
                     : isForMoney      ? activity.limits.at(prize)
                                       : 3 * (prize + 1);
    if (kind != Exchange && reached(uin, kind) < step) return NotReached;
    if (const Result result = pay(uin, kind, prize); result != Done) return result;
    ++taken_[uin][kind][prize];
    for (const Content& thing : contentOf(kind, prize)) from_.property.give(uin, thing.item, thing.count);
    return Done;
}

// An exchange takes keys, a prize for members coupons.
Activities::Result Activities::pay(std::uint32_t uin, Kind kind, int prize) {
    // Both forms of take are all or nothing, so a refusal leaves keys and coupons as they were.
    const Activity& activity = activities_[kind];
    if (kind == Exchange)
        return from_.property.take(uin, activity.key, activity.costs.at(prize)) ? Done : NotReached;
    if (kind == VipLevels)
        return from_.property.take(uin, {Currency::Coupons, activity.costs.at(prize)}) ? Done : TooFewCoupons;
    return Done;
}

std::vector<Content> Activities::contentOf(Kind kind, int prize) const {
    return packages_.at(activities_.at(kind).packages.at(std::size_t(prize)));
}

}  // namespace localserver

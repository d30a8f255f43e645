/*
 * Holds a row for each activity that the client has rules of its own for, and makes the functions
 * by which a row speaks to the servers. A row names its request and answer once, as arguments of
 * by, which turns them into the function pointers of an ActivityRequest, so that whoever has only
 * a kind can ask, read and compare without knowing a record type. Questions leave through
 * ItemModel; what comes back goes through read, and stateOf brings the different records into one
 * ActivityState. Which members a record has is settled at compile time.
 */
#include "game/models/activities/ActivityRules.h"

#include <algorithm>

#include "game/bridge/NetManager.h"
#include "game/bridge/community/CommunityCommands.h"
#include "game/models/items/ItemModel.h"
#include "messages/community/ZIVOActivity.h"

namespace game {
namespace {

// Whether the record can be made from three values decides if the number is sent. A request
// without room for it still compiles and goes out with command and kind alone, so the number is
// dropped there without a word.
template <auto id>
void ask(std::int32_t command, std::int32_t kind, std::int32_t number) {
    using Command = std::remove_const_t<typename decltype(id)::Record>;
    if constexpr (requires { Command{command, kind, number}; })
        ItemModel::GetInstance().Order(id, {command, kind, number});
    else
        ItemModel::GetInstance().Order(id, {command, kind});
}

// The answers say the same in different words.
template <class Record>
ActivityState stateOf(const Record& answer) {
    // Each test below drops its line when the record lacks that member, so one function serves all
    // the answers. If a record had two of the members for reached, the later line would win; with
    // none of them it stays 0.
    ActivityState state{.command = answer.iCmdID};
    if constexpr (requires { answer.nAccLoginDays; }) state.reached = answer.nAccLoginDays;
    if constexpr (requires { answer.nMaxVipLvl; }) state.reached = answer.nMaxVipLvl;
    if constexpr (requires { answer.iTotalPay; }) state.reached = answer.iTotalPay;
    if constexpr (requires { answer.iKeyCount; }) state.reached = answer.iKeyCount;
    if constexpr (requires { answer.iClientValue1; }) state.reached = answer.iClientValue1;

    // A place in taken is the number of a prize, counted from 0. A single flag makes a list of
    // one; the bytes of a list are added in their order, so that timesTaken(1) speaks of the
    // second prize.
    if constexpr (requires { answer.nFlag; }) state.taken = {answer.nFlag != 0};
    if constexpr (requires { answer.szGetPrizeFlag; })
        for (const auto flag : answer.bytes_szGetPrizeFlag()) state.taken.push_back(flag == 1);
    if constexpr (requires { answer.szFirstBuyFlag; })
        for (const auto flag : answer.bytes_szFirstBuyFlag()) state.taken.push_back(flag != 0);
    // Here the count itself is kept, not just yes or no: bytes 0, 2, 1 mean that the second prize
    // was had twice.
    if constexpr (requires { answer.szExchangeTimes; })
        for (const auto times : answer.bytes_szExchangeTimes()) state.taken.push_back(times);

    for (const ZIVOActivity::PrizeItem& prize : answer.list_astPrizeList())
        state.items.push_back({prize.iID, prize.iPara});
    return state;
}

// Empty when the answer holds another record. A refusal does come back, with its result, so look
// at result before the state is used.
template <auto id>
std::optional<ActivityAnswer> read(const Answer& answer) {
    const auto* record = answer.get(id);
    if (!record) return {};
    return ActivityAnswer{record->iResult, stateOf(*record)};
}

// The null check comes first because the request may be of another kind; a query or a report gives
// false.
template <auto id>
bool isClaim(const Request& request) {
    const auto* asked = request.get(id);
    return asked && asked->iCmdID == ACTIVITY_CLAIM;
}

// Nothing is remembered here: the requests that NetManager still counts as open are searched, so
// there is no flag to reset when a claim ends.
template <auto id>
bool isClaiming() {
    return NetManager::sharedNetManager().isOpen(
        id, [](const auto& asked) { return asked.iCmdID == ACTIVITY_CLAIM; });
}

template <auto request, auto answer>
constexpr ActivityRequest by{ask<request>, answer, read<answer>, isClaim<request>, isClaiming<request>};

}  // namespace

// Rows without a request have null function pointers, so test them before a call. Members must be
// named in the order in which ActivityRules declares them, or the row doesn't compile.
std::span<const ActivityRules> activityRules() {
    // Built at the first call and kept until the program ends, so the span and references into it
    // stay good.
    static const ActivityRules kRules[] = {
        {
            .kind = ACTIVITY_SPEC_LOGIN,
            .request = by<CS_TAMBOHALL_SPEC_LOGIN_ACTIVITY, SC_TAMBOHALL_SPEC_LOGIN_ACTIVITY>,
            .steps = {0},  // it is enough to come
        },
        {
            .kind = ACTIVITY_ACC_LOGIN,
            .request = by<CS_TAMBOHALL_ACC_LOGIN_ACTIVITY, SC_TAMBOHALL_ACC_LOGIN_ACTIVITY>,
            .endsQuietly = true,
            .steps = {3, 6, 9},
            .prize = "ActivityAccLoginLimit",
            .reached = "ActivityAccLoginState",
            .unit = "day",
            .isAlways = true,
        },
        {
            .kind = ACTIVITY_VIP_LEVEL,
            .request = by<CS_TAMBOHALL_VIP_LEVEL_ACTIVITY, SC_TAMBOHALL_VIP_LEVEL_ACTIVITY>,
            .steps = {3, 6, 9, 12, 15},
            .prize = "ActivityVIPLevelLimit",
            .costsCoupons = true,
            .isForAll = false,
            .isForVip = true,
        },
        {
            .kind = ACTIVITY_CHARGE,
            .request = by<CS_TAMBOHALL_CHARGE_ACTIVITY, SC_TAMBOHALL_CHARGE_ACTIVITY>,
            .endsQuietly = true,
            .lookedAt = {6, 30, 100},
            .isForMoney = true,
            .prize = "ActivityChargeLimit",
            .reached = "ActivityChargeState",
            .unit = "RMB",
            .isAlways = true,
        },
        {
            .kind = ACTIVITY_LIMIT_TOTAL_CHARGE,
            .request = by<CS_TAMBOHALL_LIMIT_TOTAL_CHARGE_ACTIVITY, SC_TAMBOHALL_LIMIT_TOTAL_CHARGE_ACTIVITY>,
            .endsQuietly = true,
            .isForMoney = true,
            .prize = "ActivityChargeLimit",
            .reached = "ActivityChargeState",
            .unit = "RMB",
        },
        {
            .kind = ACTIVITY_KEY_EXCHANGE,
            .request = by<CS_TAMBOHALL_KEY_EXCHANGE_ACTIVITY, SC_TAMBOHALL_KEY_EXCHANGE_ACTIVITY>,
            .isExchange = true,
            .prize = "ActivityKeyExchangeLimit",
        },
        {
            .kind = ACTIVITY_TICKET,
            .request = by<CS_TAMBOHALL_TICKET_ACTIVITY, SC_TAMBOHALL_TICKET_ACTIVITY>,
            .isShop = true,
        },
        {
            .kind = ACTIVITY_DIAMOND,
            .request = by<CS_TAMBOHALL_DIAMOND_ACTIVITY, SC_TAMBOHALL_DIAMOND_ACTIVITY>,
            .isShop = true,
        },
        {
            .kind = ACTIVITY_COMMENT,
            .request = by<CS_TAMBOHALL_COMMENT_ACTIVITY, SC_TAMBOHALL_COMMENT_ACTIVITY>,
        },
        {.kind = ACTIVITY_VIP_INVITE},
        {.kind = ACTIVITY_VIP_GROW, .isForVip = true},
        {.kind = ACTIVITY_TASK, .isOfTasks = true},
        {.kind = ACTIVITY_MORE_TASKS, .isOfTasks = true},
        {.kind = ACTIVITY_FESTIVAL_TASKS, .isOfTasks = true},
        {.kind = ACTIVITY_MONTH_CARD},
    };
    return kRules;
}

// The first row of that kind, or one shared plain row whose kind is 0 and which has no request.
// ACTIVITY_NOTICE, for example, has no row and gets the plain one.
const ActivityRules& rulesOf(int kind) {
    static const ActivityRules kPlain;
    const auto found = std::ranges::find(activityRules(), kind, &ActivityRules::kind);
    return found == activityRules().end() ? kPlain : *found;
}

}  // namespace game

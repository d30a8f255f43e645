// What the client knows by itself of each activity, a row each: how the servers are asked, what its prizes take, and how its
// page speaks of them. What the operators may change stands in their own table (ActivityCfg.h).
//
//     rulesOf(ACTIVITY_CHARGE).isForMoney
//     for (const ActivityRules& rules : activityRules()) ...
//
// A new activity with prizes needs its number and its row: with words for a prize, it has a page that lists them.
#pragma once

#include <optional>
#include <span>
#include <vector>

#include "game/bridge/Parcel.h"
#include "game/shell/screens/Items.h"

namespace game {

enum ActivityKind : std::int32_t {
    ACTIVITY_SPEC_LOGIN = 1,
    ACTIVITY_ACC_LOGIN = 2,
    ACTIVITY_NO_GAMBLING = 3,
    ACTIVITY_VIP_INVITE = 4,
    ACTIVITY_VIP_GROW = 5,
    ACTIVITY_VIP_LEVEL = 6,
    ACTIVITY_CHARGE = 7,
    ACTIVITY_TICKET = 8,
    ACTIVITY_DIAMOND = 9,
    ACTIVITY_KEY_EXCHANGE = 10,
    ACTIVITY_LIMIT_TOTAL_CHARGE = 11,
    ACTIVITY_FIRST_CHARGE = 12,
    ACTIVITY_TASK = 13,
    ACTIVITY_NOTICE = 14,
    ACTIVITY_REAL_NAME = 15,
    ACTIVITY_MORE_TASKS = 16,
    ACTIVITY_COMMENT = 17,
    ACTIVITY_FESTIVAL_TASKS = 18,
    ACTIVITY_MOBILE_LOGIN_REWARD = 19,
    ACTIVITY_DOWNLOAD_HALL_REWARD = 20,
    ACTIVITY_MONTH_CARD = 21,
    ACTIVITY_EXTRA = 1000,  // and the number of an extra activity (ExtraActivities.h)
};

enum ActivityCommand { ACTIVITY_QUERY = 1, ACTIVITY_CLAIM = 2, ACTIVITY_REPORT = 3 };

// How far the player is in an activity, as its last good answer told.
struct ActivityState {
    std::int32_t command = 0;        // the ActivityCommand that it answered
    std::int32_t reached = 0;        // days, a level, money, keys; 1 when he has done it
    std::vector<int> taken{};        // how often he has had each prize
    std::vector<ItemCount> items{};  // that a claim has brought

    int timesTaken(std::size_t prize) const { return prize < taken.size() ? taken[prize] : 0; }
};

struct ActivityAnswer {
    std::int32_t result = 0;  // not 0: a refusal
    ActivityState state;
};

// The way to the servers.
struct ActivityRequest {
    void (*ask)(std::int32_t command, std::int32_t kind, std::int32_t number) = nullptr;
    std::int32_t answer = 0;  // its number
    std::optional<ActivityAnswer> (*read)(const Answer& answer) = nullptr;
    bool (*isClaim)(const Request& request) = nullptr;  // of one of its prizes
    bool (*isClaiming)() = nullptr;
};

struct ActivityRules {
    int kind = 0;
    ActivityRequest request{};  // none: the servers have nothing to tell
    bool endsQuietly = false;   // the player isn't told that it is over
    bool isOfTasks = false;     // its page lists tasks, and nothing else

    // --- What he must reach for each prize. None: it stands in the operators' table.
    std::vector<std::int32_t> steps{};
    std::vector<std::int32_t> lookedAt{};  // by a red point, where that has steps of its own
    bool isExchange = false;               // prizes cost keys, and can be had more than once
    bool isForMoney = false;               // who hasn't reached one is led to the recharge

    // --- Words, by their keys: for a prize and what it takes; for how far he is
    const char *prize = "", *reached = "", *unit = "";
    bool isAlways = false;      // it has no end
    bool costsCoupons = false;  // its prizes do

    // --- Who finds it
    bool isForAll = true, isForVip = false;
    bool isShop = false;  // its page is in the store, which asks when it opens
};

std::span<const ActivityRules> activityRules();
const ActivityRules& rulesOf(int kind);  // those of a plain page when it has no row

}  // namespace game

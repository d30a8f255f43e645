// The activities that run on these servers, and what the players take there. Tables tell what there is (ActivityCfg,
// PackageRewardCfg); keys for the exchange lie in the players' bags.
//
//     auto& activities = server.community.activities;
//     activities.days = 7;                       // all who are not new have come on so many days
//     server.community.recharge.pay(uin, 300);   // this counts as 30 yuan
//     activities.running.erase(10);              // the exchange is over
#pragma once

#include <map>
#include <set>

#include "localserver/community/PlayerAnswers.h"
#include "localserver/property/Recharge.h"

namespace localserver {

class Activities {
public:
    struct Sources {
        Property& property;
        const Recharge& recharge;
        const PlayerAnswers& players;
    };
    Activities(Database& database, Commands& commands, const Logins& logins, Sources sources);

    enum Kind {
        Feast = 1,
        DaysOfLogin = 2,
        VipLevels = 6,
        MoneyPaid = 7,
        Exchange = 10,
        MoneyPaidInTime = 11,
        Comment = 17,  // the client tells when the player goes to write one
    };
    std::set<int> running = {1, 2, 4, 5, 6, 7, 10, 11, 13, 14, 17, 18, 20, 21};
    std::int16_t days = 4;

    enum Result {
        Done,
        NoSuchPrize = 1001,
        TakenBefore = 1002,
        NotReached = 1005,
        TooFewCoupons = 1010,
        Over = 1012
    };
    int timesTaken(std::uint32_t uin, Kind kind, int prize) const;

private:
    struct Visits {
        std::int32_t days = 0;
        std::int64_t lastDay = 0;
        KEPT(days, lastDay)
    };
    struct Activity {
        std::int32_t key = 0;
        std::vector<int> costs{}, limits{}, packages{};
    };

    template <class Order, class Answer>
    void serve(Commands& commands, std::int16_t command, Kind kind);
    int daysOf(std::uint32_t uin);
    int reached(std::uint32_t uin, Kind kind);
    Result claim(std::uint32_t uin, Kind kind, int prize);
    Result pay(std::uint32_t uin, Kind kind, int prize);
    std::vector<Content> contentOf(Kind kind, int prize) const;

    const Logins& logins_;
    Sources from_;
    std::map<int, Activity> activities_;
    const std::map<int, std::vector<Content>> packages_ = readPackages();
    Kept<bool> hasCommented_;
    Kept<Visits> visits_;
    Kept<std::map<int, std::map<int, int>>> taken_;  // how often, by kind and prize
};

}  // namespace localserver

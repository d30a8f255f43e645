// The daily sign-in. What it brings is written in the packages of rewards: 10 to 16 for the days of a week, and 17 to 21 for
// some of a month.
//
//     server.community.signIn.of(uin).lastDay = SignIn::today();       // he has been there already
#pragma once

#include <map>

#include "localserver/Commands.h"
#include "localserver/login/Logins.h"
#include "localserver/property/Property.h"
#include "messages/community/ZIVOLoginReward.h"

namespace localserver {

class SignIn {
public:
    SignIn(Database& database, const World& world, Commands& commands, const Logins& logins,
           Property& property);

    struct Days {
        std::int32_t ofWeek = 2, ofMonth = 4;  // that he has signed in
        std::int64_t lastDay = 0;              // since 1970
        KEPT(ofWeek, ofMonth, lastDay)
    };
    Days& of(std::uint32_t uin) { return days_[uin]; }
    static std::int64_t today();

private:
    using Answer = ZIVOLoginReward::CRspLoginReward;
    void claim(const ZIVOLoginReward::CReqLoginReward& order, Answer& answer);
    void give(std::uint32_t uin, const Row& package, std::int32_t source, std::int32_t times, Answer& answer);

    Property& property_;
    Kept<Days> days_;
    std::map<std::int64_t, Row> packages_;
};

}  // namespace localserver

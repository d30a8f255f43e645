// What VIP players get for coming every day: growth, which leads to the next level, and coupons. Each seventh gift is double.
// Who has no level yet is invited, once he has played.
//
//     server.community.vipGifts.of(uin).lastDay = SignIn::today();       // he has been there already
#pragma once

#include <map>

#include "localserver/community/PlayerAnswers.h"
#include "localserver/property/Property.h"

namespace ZIVOVip {
struct CRspVipEventPara;
}

namespace localserver {

class VipGifts {
public:
    VipGifts(Database& database, Commands& commands, PlayerAnswers& players, Property& property);

    struct Days {
        std::int32_t gifts = 0;    // that he has had
        std::int64_t lastDay = 0;  // since 1970
        KEPT(gifts, lastDay)
    };
    Days& of(std::uint32_t uin) { return days_[uin]; }

private:
    void accept(std::uint32_t uin);
    void give(std::uint32_t uin, ZIVOVip::CRspVipEventPara& answer);

    PlayerAnswers& players_;
    Property& property_;
    std::vector<Row> powers_;  // by level
    Kept<Days> days_;
};

}  // namespace localserver

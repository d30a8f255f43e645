// The coupon market: some of the offers for coupons, others for each player and each day, which begins at 10:00 UTC. He can
// have others before that, for twice as much each time.
#pragma once

#include "localserver/property/StoreAnswers.h"
#include "messages/community/ZIVODianQuanMarket.h"

namespace localserver {

class CouponMarket {
public:
    CouponMarket(Database& database, Commands& commands, const Logins& logins, Property& property,
                 StoreAnswers& store);

private:
    using Market = ZIVODianQuanMarket::DQMarketInfo;
    using Order = ZIVODianQuanMarket::CReqDQMarketPara;

    Market& marketOf(std::uint32_t uin);
    void fill(std::uint32_t uin, Market& market) const;
    std::int32_t buy(const Order& order);
    std::int32_t refresh(std::uint32_t uin);

    Property& property_;
    StoreAnswers& store_;
    Kept<Market> markets_;
};

}  // namespace localserver

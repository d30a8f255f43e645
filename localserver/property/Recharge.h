// What the players buy outside of the store: coupons for diamonds, and diamonds for money. The first purchase of an offer
// of diamonds brings twice as many. Large ones bring gifts each time.
//
//     server.community.recharge.pay(uin, 60);        // the pay service has taken the money for 60 diamonds
#pragma once

#include <map>
#include <set>

#include "localserver/property/StoreAnswers.h"

namespace localserver {

class Recharge {
public:
    Recharge(Database& database, Commands& commands, const Logins& logins, Property& property,
             StoreAnswers& store);
    void pay(std::uint32_t uin, std::int32_t diamonds);
    std::int32_t paidBy(std::uint32_t uin) const;  // yuan, from the beginning

private:
    struct Offer {
        std::int32_t yuan = 0;
        std::vector<Content> gifts{};
    };

    Property& property_;
    std::map<std::int32_t, Offer> offers_;  // by diamonds
    Kept<std::set<std::int32_t>> bought_;
    Kept<std::int32_t> paid_;
};

}  // namespace localserver

// The store's side of the community server: it sells, exchanges, merges and buys back, and lets players wear and use what
// they own. It goes by the written offers, whatever a client believes that something costs.
#pragma once

#include <map>

#include "localserver/Commands.h"
#include "localserver/login/Logins.h"
#include "localserver/property/Property.h"

namespace localserver {

class StoreAnswers {
public:
    StoreAnswers(Commands& commands, const Logins& logins, Property& property);

    enum Result {
        Done,
        TooFewCoins = 1008,
        TooFewDiamonds = 1009,
        TooFewCoupons = 1010,
        NotOffered = 1011,
        NotOwned = 1012,
        InUse = 1013,
        OwnedForever = 1014,
    };

    struct Offer {
        std::int32_t item, count;
        Price price;
    };
    const Offer* findOffer(std::int32_t item, std::int32_t count,
                           Currency currency) const;          // null: there is none
    std::int32_t buy(std::uint32_t uin, const Offer* offer);  // a Result
    const std::vector<Offer>& offers() const { return offers_; }
    std::function<void(std::uint32_t uin)> onCard;  // for coins every day: he has bought one

private:
    void sellFor(Commands& commands);
    std::int32_t buyCard(std::uint32_t uin, std::int32_t card, const Offer* offer);
    void mergeAndBuyBack(Commands& commands);
    void wearAndUse(Commands& commands);

    const Logins& logins_;
    Property& property_;
    std::vector<Offer> offers_;
    std::map<std::int64_t, Price> exchanges_;  // by coins
};

}  // namespace localserver

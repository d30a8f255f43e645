// The community server: greets players who are logged in, tells them which room to enter, and what they want to know of
// themselves and of others.
#pragma once

#include "localserver/community/AppointmentAnswers.h"
#include "localserver/community/Broadcasts.h"
#include "localserver/community/FileAnswers.h"
#include "localserver/community/FormationAnswers.h"
#include "localserver/community/ListAnswers.h"
#include "localserver/community/Mailboxes.h"
#include "localserver/community/NewbieTasks.h"
#include "localserver/community/People.h"
#include "localserver/community/PlayerAnswers.h"
#include "localserver/community/Quests.h"
#include "localserver/login/Logins.h"
#include "localserver/property/Activities.h"
#include "localserver/property/CouponMarket.h"
#include "localserver/property/Recharge.h"
#include "localserver/property/SignIn.h"
#include "localserver/property/VipGifts.h"

namespace localserver {

class CommunityServer {
public:
    CommunityServer(Database& database, const World& world, const Logins& logins);
    void advance(std::chrono::milliseconds elapsed);

    FrameServer frames;
    Commands commands{frames};  // a test may add its own
    Property property;
    StoreAnswers store;
    CouponMarket couponMarket;
    Recharge recharge;
    SignIn signIn;
    PlayerAnswers players;
    Activities activities;
    FormationAnswers formations;
    People people;
    Mailboxes mail;
    Quests quests;
    Broadcasts broadcasts;
    ListAnswers lists;
    AppointmentAnswers appointments;
    FileAnswers files{commands};
    NewbieTasks tutorials;
    VipGifts vipGifts;

    bool isSilent = false;            // hears all, and answers nothing
    std::vector<std::int16_t> heard;  // commands, in their order
    bool hasHeard(std::int16_t command) const { return std::ranges::count(heard, command) > 0; }
    // With this one, a client that has come has asked for all that it wants.
    static constexpr std::int16_t kEndOfGreeting = 361;

    // False when he has no link.
    bool tell(std::uint32_t uin, std::int16_t command, SorvGame::BytesView body);

private:
    void take(const FrameServer::Request& request);

    std::map<std::uint32_t, int> clients_;  // by uin, the latest link of each

    const World& world_;
    const Logins& logins_;
};

}  // namespace localserver

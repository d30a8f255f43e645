// Friends, and who asks whom to play. Players hear what others want of them, and answer themselves. The people of the local
// world whom nobody at this machine plays answer here: some are friends of everybody who logs in, some want to be, the
// others can be found, and they invite to their tables.
//
//     people.advance(elapsed);                        // they take their time
//     people.apply(20005, uin, "一起下棋吧");           // at once
//     people.invite(20001, uin);
//     people.onAgreed = [](std::uint32_t uin, const Person& guest) { ... };     // he comes to the player's table
//
// What was under way when the servers ended goes on once he is there again.
#pragma once

#include <chrono>
#include <set>

#include "localserver/Commands.h"
#include "localserver/community/PlayerAnswers.h"
#include "messages/community/AppStatusSvr.h"
#include "messages/community/MailMsgPara.h"
#include "messages/community/Murnel.h"

namespace localserver {

class People {
public:
    using Tell = std::function<void(std::uint32_t uin, std::int16_t command, const SorvGame::Bytes& body)>;

    People(Database& database, const World& world, Commands& commands, const PlayerAnswers& players,
           Tell tell);

    void advance(std::chrono::milliseconds elapsed);
    void apply(std::uint32_t from, std::uint32_t to, std::string text);
    void invite(std::uint32_t from, std::uint32_t to);
    std::size_t friendsOf(std::uint32_t uin) { return circleOf(uin).friends.size(); }
    std::string applicationBy(std::uint32_t uin, std::uint32_t to);  // "" once it has been answered
    std::size_t giftsBy(std::uint32_t uin) { return circleOf(uin).gifts.size(); }  // today
    void beginDay(std::uint32_t uin) { circleOf(uin).gifts.clear(); }
    std::function<void(std::uint32_t uin, const Person& guest)> onAgreed;
    std::function<void(std::uint32_t uin, std::uint32_t giver)> onGift;  // who has none to play him returns one

private:
    struct Applicant {
        std::uint32_t uin;
        std::string text;
        KEPT(uin, text)
    };
    // Of one player.
    struct Circle {
        std::vector<std::uint32_t> friends{};
        std::vector<Applicant> asked{}, applicants{};
        std::vector<MailMsgPara::SentInfo> gifts{};  // of today
        std::set<std::uint32_t> hasAsked{};          // for his friendship; nobody does so twice
        KEPT(friends, asked, applicants, gifts, hasAsked)
    };

    using Uins = std::vector<std::uint32_t>;
    static Uins uinsOf(const std::vector<Applicant>& applicants);
    Circle& circleOf(std::uint32_t uin);
    void comeAlive(std::uint32_t uin);
    void befriendSoon(std::uint32_t uin, std::uint32_t peer);
    std::unique_ptr<Murnel::CRspGetGameFriendPara> listsOf(std::uint32_t uin);
    int operate(std::uint32_t uin, const Murnel::CReqOperGameFriendPara& wish);
    void befriend(std::uint32_t uin, std::uint32_t peer);
    void ask(std::uint32_t uin, std::uint32_t peer, std::string text);
    void accept(std::uint32_t uin, std::uint32_t applicant);
    void reject(std::uint32_t uin, std::uint32_t applicant);
    static void forget(std::vector<Applicant>& applicants, std::uint32_t uin) {
        std::erase_if(applicants, [uin](const Applicant& one) { return one.uin == uin; });
    }
    void tellOfOperation(std::uint32_t uin, std::int16_t operation, std::uint32_t by) const;
    AppStatusSvr::CRspFriendRecommPara recommend(std::uint32_t uin);
    bool passOn(const AppStatusSvr::CReqGroupInvite& invite);
    bool passOn(const AppStatusSvr::CReqOperGroupInvite& answer) const;
    template <class Record>
    void tell(std::uint32_t uin, std::int16_t command, const Record& record) const;
    void later(std::chrono::milliseconds after, std::function<void()> act);

    const World& world_;
    const PlayerAnswers& players_;
    Tell tell_;
    Kept<Circle> circles_;
    std::set<std::uint32_t> seen_;                                                    // since the start
    std::vector<std::pair<std::chrono::milliseconds, std::function<void()>>> plans_;  // when, and what
    std::chrono::milliseconds now_{};
};

}  // namespace localserver

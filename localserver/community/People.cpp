/*
 * Looks after friends, gifts and invitations, among players and between them and the world's
 * people, whom nobody plays. The handlers change the circles in circles_ and then let the other
 * side know: a player gets a message through tell_, while for one of the people an answer is put
 * off with later(). advance() moves the clock and runs what is due, so without calls to it none of
 * those answers come. A friendship between two players is written into both circles, one with
 * somebody else into the player's alone.
 */
#include "localserver/community/People.h"

#include <algorithm>

#include "clocks/Clocks.h"
#include "messages/community/Pellor.h"

namespace localserver {
namespace {

using namespace std::chrono_literals;

enum Operation { Apply = 1, Accept = 2, Delete = 4, AcceptAll = 5, RejectAll = 6 };
constexpr int kUnknownPlayer = 14, kNotInvited = 1471501, kInviterGone = 1471502;
constexpr std::int16_t kOperation = 12798, kEvent = 14717;
constexpr std::int32_t kInvited = 14715, kAnswered = 14716;
constexpr std::int32_t kAgrees = 1;

template <class List, class Value>
bool contains(const List& list, const Value& value) {
    return std::ranges::find(list, value) != list.end();
}

// Throws when the number in the body isn't the one that the package came from. Handlers call it
// first, before anything is changed or told.
void checkSender(std::uint32_t named, const Commands::Request& request) {
    if (named != request.package.uin) throw Refusal("names another player");
}

AppStatusSvr::CPlayerBaseInfo describe(const PlayerAnswers& players, std::uint32_t uin, bool withState) {
    AppStatusSvr::CPlayerBaseInfo info{.dwUin = uin};
    const std::optional<Person> person = players.find(uin);
    // An unknown number still gets an entry with nothing but that number, so the list has as many
    // entries as were asked for.
    if (!person) return info;
    if (withState) info.iState = person->state;
    info.set_szNickName(person->nick);
    info.set_szAlbumUrl(person->picture);
    const auto lastSeen = std::uint32_t(clocks::seconds() - std::chrono::seconds(person->away).count());
    // The values have no names, so their order is fixed: level, VIP level, score, when he was last
    // seen, and half the score.
    const std::int32_t values[] = {person->level, person->vipLevel, person->score, std::int32_t(lastSeen),
                                   person->score / 2};
    info.set_Value(values);
    return info;
}

}  // namespace

People::People(Database& database, const World& world, Commands& commands, const PlayerAnswers& players,
               Tell tell)
    : world_(world), players_(players), tell_(std::move(tell)), circles_(database, "friends") {
    commands.on<Murnel::CReqGetGameFriendPara>(
        {.shMsgID = 12799, .service = 160}, [this](const auto& question, const Commands::Request& request) {
            checkSender(question.dwUin, request);
            // insert() succeeds once for each number in seen_, so asking for the lists again
            // doesn't plan the same visits and invitations a second time.
            if (seen_.insert(question.dwUin).second) comeAlive(question.dwUin);
            return listsOf(question.dwUin);
        });
    commands.on<Murnel::CReqOperGameFriendPara>(
        {.shMsgID = kOperation, .service = 160},
        [this](const Murnel::CReqOperGameFriendPara& wish, const Commands::Request& request) {
            // Who acts is taken from the package, and the reply repeats the wish, so that the
            // asker can tell what the result belongs to.
            return Murnel::CRspOperGameFriendPara{.iResult = operate(request.package.uin, wish),
                                                  .nOperType = wish.nOperType,
                                                  .dwPeerUin = wish.dwPeerUin};
        });
    commands.on<AppStatusSvr::CReqFriendRecommPara>(
        {.shMsgID = 14723, .service = 160},
        [this](const auto& question) { return recommend(question.dwUin); });

    commands.on<AppStatusSvr::CReqQueryPlayerBaseInfo>(
        {.shMsgID = 14721, .service = 160}, [&players](const auto& question) {
            auto list = std::make_unique<AppStatusSvr::CRspQueryPlayerBaseInfo>();
            list->iResult = 0;
            list->iReqFlag = question.iReqFlag;
            // The lowest bit of the flag asks for the state as well: 1 and 3 bring it, 2 doesn't.
            for (const std::uint32_t uin : question.list_UinList())
                list->add_astPlayerInfoList() = describe(players, uin, question.iReqFlag & 1);
            return list;
        });
    commands.on<Pellor::CReqBatchQueryPlayerStatus>(
        {.shMsgID = 19609, .service = 160}, [](const auto& question) {
            auto list = std::make_unique<Pellor::CRspBatchQueryPlayerStatus>();
            list->iResult = 0;
            for (const std::uint32_t uin : question.list_UinList()) list->add_astStatusList().dwUin = uin;
            return list;
        });

    commands.on<MailMsgPara::CReqFetchGiftMailLimit>(
        {.shMsgID = 24002, .service = 160}, [this](const auto& question) {
            auto limit = std::make_unique<MailMsgPara::CRspFetchGiftMailLimit>();
            limit->iM_iResultID = 0;
            limit->dwM_uiUin = question.dwM_uiUin;
            // These are the gifts that he has sent, each under the number of the one who got it.
            for (const auto& gift : circleOf(question.dwM_uiUin).gifts)
                limit->stM_stMailLimitBlob.add_astM_stSentUserList() = gift;
            return limit;
        });
    commands.on<MailMsgPara::CReqPresentGiftToFriend>(
        {.shMsgID = 24001, .service = 160}, [this](const auto& gift, const Commands::Request& request) {
            checkSender(gift.dwM_uiUin, request);
            // Written down with the giver, and under the receiver's number, although the field has
            // the same name as the giver's in the question.
            circleOf(gift.dwM_uiUin)
                .gifts.push_back({.dwM_uiUin = gift.dwM_uiDstUin,
                                  .iM_iItemID = gift.iM_iItemID,
                                  .iM_iItemCount = 1,
                                  .iM_iLastTime = std::int32_t(clocks::seconds())});
            if (onGift && world_.hasPlayer(gift.dwM_uiDstUin)) onGift(gift.dwM_uiDstUin, gift.dwM_uiUin);
            // The first argument of onGift is who receives. One of the people returns the kindness
            // after 8 seconds, so giver and receiver change places. onGift is looked at again when
            // the time comes, as it may have been changed by then.
            if (world_.findPerson(gift.dwM_uiDstUin))
                later(8s, [this, uin = gift.dwM_uiUin, friendly = gift.dwM_uiDstUin] {
                    if (onGift) onGift(uin, friendly);
                });
            return MailMsgPara::CRspPresentGiftToFriend{
                .iM_iResultID = 0, .dwM_uiUin = gift.dwM_uiDstUin, .iM_iItemID = gift.iM_iItemID};
        });

    commands.on<AppStatusSvr::CReqGroupInvite>(
        {.shMsgID = 14715, .service = 160},
        [this](const AppStatusSvr::CReqGroupInvite& invite, const Commands::Request& request) {
            checkSender(invite.dwUin, request);
            return AppStatusSvr::CRspGroupInvite{.iResultID = passOn(invite) ? 0 : kNotInvited};
        });
    commands.on<AppStatusSvr::CReqOperGroupInvite>(
        {.shMsgID = 14716, .service = 160},
        [this](const AppStatusSvr::CReqOperGroupInvite& answer, const Commands::Request& request) {
            checkSender(answer.dwUin, request);
            return AppStatusSvr::CRspOperGroupInvite{.iResultID = passOn(answer) ? 0 : kInviterGone,
                                                     .dwSrcUin = answer.dwSrcUin,
                                                     .iGameID = answer.iGameID,
                                                     .iRoomID = answer.iRoomID,
                                                     .iSceneID = answer.iSceneID,
                                                     .iSvrID = answer.iSvrID,
                                                     .iOperID = answer.iOperID};
        });
}

// --- time

void People::later(std::chrono::milliseconds after, std::function<void()> act) {
    // The time is that of now_, which advance() alone moves, and not that of the wall clock.
    plans_.emplace_back(now_ + after, std::move(act));
}

void People::advance(std::chrono::milliseconds elapsed) {
    now_ += elapsed;
    // What is due goes to the end, and both parts keep their order. Acts therefore run in the
    // order in which they were planned, not by their times: if one for 8 seconds was planned
    // before one for 2, a step of 10 seconds runs the one for 8 first.
    const auto due =
        std::ranges::stable_partition(plans_, [this](const auto& plan) { return plan.first > now_; });
    // Taken out of plans_ before any of them runs, because an act may call later() and so change
    // plans_ under the loop. What it plans waits for the next call of advance(), even if it is due
    // at once.
    const std::vector<std::pair<std::chrono::milliseconds, std::function<void()>>> acts(due.begin(),
                                                                                        due.end());
    plans_.erase(due.begin(), due.end());
    for (const auto& [when, act] : acts) act();
}

template <class Record>
void People::tell(std::uint32_t uin, std::int16_t command, const Record& record) const {
    tell_(uin, command, gemlo_pdx::packRequest(record).value());
}

// --- who is whose friend

// Whoever logs in finds some friends already.
People::Circle& People::circleOf(std::uint32_t uin) {
    const auto [entry, isNew] = circles_.try_emplace(uin);
    Circle& circle = entry->second;
    // Just a new circle is filled. Otherwise friends whom he has deleted and applicants whom he
    // has turned away would return.
    if (!isNew) return circle;
    for (const Person& person : world_.people) {
        if (person.role == Person::Friend) circle.friends.push_back(person.uin);
        if (person.role == Person::Applicant) circle.applicants.push_back({person.uin, person.text});
    }
    return circle;
}

// One asks him soon, another invites him a little later, and whom he has asked before answers now.
void People::comeAlive(std::uint32_t uin) {
    const Circle& circle = circleOf(uin);
    // Still in asked means unanswered, since befriend() takes the entry out. This makes up for
    // answers that were planned but never came; a player who was asked has to answer himself.
    for (const Applicant& asked : circle.asked)
        if (world_.findPerson(asked.uin)) befriendSoon(uin, asked.uin);
    for (const Person& person : world_.people)
        if (person.role == Person::Later && !circle.hasAsked.contains(person.uin))
            later(25s, [this, uin, &person] { apply(person.uin, uin, person.text); });
    const auto host = std::ranges::find_if(world_.people, [](const Person& person) {
        return person.role == Person::Friend && person.state == 1;
    });
    // At most one invitation comes of this, from the first friend in the list who is in state 1.
    if (host != world_.people.end()) later(60s, [this, uin, host] { invite(host->uin, uin); });
}

void People::befriendSoon(std::uint32_t uin, std::uint32_t peer) {
    later(6s, [this, uin, peer] {
        // The circle changes before the message goes out, so that lists fetched because of it
        // already show the new friend.
        befriend(uin, peer);
        tellOfOperation(uin, Accept, peer);
    });
}

// Uses the command and the record of the reply to a player's own wish. Here chOperMode is set to
// 1, in that reply it isn't, and dwPeerUin is the one who acted.
void People::tellOfOperation(std::uint32_t uin, std::int16_t operation, std::uint32_t by) const {
    tell(uin, kOperation,
         Murnel::CRspOperGameFriendPara{
             .iResult = 0, .nOperType = operation, .chOperMode = 1, .dwPeerUin = by});
}

People::Uins People::uinsOf(const std::vector<Applicant>& applicants) {
    Uins uins;
    for (const Applicant& applicant : applicants) uins.push_back(applicant.uin);
    return uins;
}

// Empty both when he hasn't asked and when he has asked without a word.
std::string People::applicationBy(std::uint32_t uin, std::uint32_t to) {
    const auto& asked = circleOf(uin).asked;
    const auto one = std::ranges::find(asked, to, &Applicant::uin);
    return one == asked.end() ? "" : one->text;
}

std::unique_ptr<Murnel::CRspGetGameFriendPara> People::listsOf(std::uint32_t uin) {
    const Circle& circle = circleOf(uin);
    auto lists = std::make_unique<Murnel::CRspGetGameFriendPara>();
    lists->iResult = 0;
    lists->stGameUinList.set_UinList(circle.friends);
    lists->stSentApplyList.set_UinList(uinsOf(circle.asked));
    // Texts and numbers go out as two lists that belong together by position, so both have to be
    // made from applicants in the same order.
    for (const Applicant& applicant : circle.applicants)
        lists->stRecvApplyList.add_astApplyStr().set_szApplyStr(applicant.text);
    lists->stRecvApplyList.set_UinList(uinsOf(circle.applicants));
    return lists;
}

// Changes the circle of uin alone; for two players it is called once each way. Open applications
// in either direction are dropped, and calling it again does no harm, as a friend isn't added
// twice.
void People::befriend(std::uint32_t uin, std::uint32_t peer) {
    Circle& circle = circleOf(uin);
    for (auto* applications : {&circle.asked, &circle.applicants}) forget(*applications, peer);
    if (!contains(circle.friends, peer)) circle.friends.push_back(peer);
}

int People::operate(std::uint32_t uin, const Murnel::CReqOperGameFriendPara& wish) {
    const int operation = wish.nOperType;
    const std::uint32_t peer = wish.dwPeerUin;
    const bool isForAll = operation == AcceptAll || operation == RejectAll;
    // Wishes about one person need a peer who is somebody else and has a name in this world.
    // AcceptAll and RejectAll don't use the peer, so it isn't looked at for them.
    if (!isForAll && (peer == uin || world_.nickOf(peer).empty())) return kUnknownPlayer;
    if (operation == Apply) ask(uin, peer, std::string(wish.stApplyStr.text_szApplyStr()));
    if (operation == Accept) {
        // Without an application there is nothing to accept; otherwise a player could make himself
        // anybody's friend.
        if (!contains(uinsOf(circleOf(uin).applicants), peer)) return kUnknownPlayer;
        accept(uin, peer);
    }
    if (operation == Delete) {
        std::erase(circleOf(uin).friends, peer);
        // Somebody whom nobody plays has no circle to change and nobody to tell.
        if (!world_.hasPlayer(peer)) return 0;
        std::erase(circleOf(peer).friends, uin);
        tellOfOperation(peer, Delete, uin);
    }
    // uinsOf() makes a copy, and it has to: accept() and reject() take entries out of applicants
    // while this loop runs.
    for (const std::uint32_t applicant : isForAll ? uinsOf(circleOf(uin).applicants) : Uins()) {
        if (operation == AcceptAll) accept(uin, applicant);
        if (operation == RejectAll) reject(uin, applicant);
    }
    return 0;
}

// Whoever has asked him before has his wish. Nobody need ask twice.
void People::ask(std::uint32_t uin, std::uint32_t peer, std::string text) {
    Circle& circle = circleOf(uin);
    // A repeated wish ends here without an error, and operate() still reports 0.
    if (contains(circle.friends, peer) || contains(uinsOf(circle.asked), peer)) return;
    // Both want it, so they are friends at once. This comes before asked is written, so no
    // application is left open.
    if (contains(uinsOf(circle.applicants), peer)) return accept(uin, peer);
    // Noted before the other side hears of it: the entry shows as a sent application until
    // befriend() or reject() takes it out.
    circle.asked.push_back({peer, text});
    // A player finds the application in his own circle and decides himself; anybody else agrees
    // after 6 seconds.
    world_.hasPlayer(peer) ? apply(uin, peer, std::move(text)) : befriendSoon(uin, peer);
}

void People::accept(std::uint32_t uin, std::uint32_t applicant) {
    befriend(uin, applicant);
    if (!world_.hasPlayer(applicant)) return;
    // The same from the other side, which also clears the entry in the applicant's asked. He is
    // told after both circles are right.
    befriend(applicant, uin);
    tellOfOperation(applicant, Accept, uin);
}

void People::reject(std::uint32_t uin, std::uint32_t applicant) {
    // The application goes from both circles, so the applicant may ask again. Unlike an
    // acceptance, it isn't told to him.
    forget(circleOf(uin).applicants, applicant);
    if (world_.hasPlayer(applicant)) forget(circleOf(applicant).asked, uin);
}

void People::apply(std::uint32_t from, std::uint32_t to, std::string text) {
    Circle& circle = circleOf(to);
    // A planned application may come 25 seconds late, and by then the two can be friends already.
    if (contains(circle.friends, from)) return;
    circle.applicants.push_back({from, std::move(text)});
    // Remembered apart from applicants, which loses its entry once he has answered; comeAlive()
    // goes by it.
    circle.hasAsked.insert(from);
    tellOfOperation(to, Apply, from);
}

AppStatusSvr::CRspFriendRecommPara People::recommend(std::uint32_t uin) {
    std::vector<std::uint32_t> met, active;
    for (const Person& person : world_.people) {
        // Friends are left out, but not those whom he has merely asked.
        if (contains(circleOf(uin).friends, person.uin)) continue;
        (person.state == 2 ? met : active).push_back(person.uin);
    }
    AppStatusSvr::CRspFriendRecommPara players{.iResult = 0};
    players.set_GamePlayerList(met);
    players.set_ActivePlayerList(active);
    return players;
}

// --- playing together

// False when he isn't there, or plays already: then nobody has asked him. Whom nobody plays always comes.
bool People::passOn(const AppStatusSvr::CReqGroupInvite& invite) {
    const auto guest = players_.find(invite.dwDstUin);
    if (!guest || guest->state != Person::Online) return false;
    AppStatusSvr::CNotifyEventPara event{.dwUin = invite.dwDstUin,
                                         .dwSrcUin = invite.dwUin,
                                         .iEvenID = kInvited,
                                         .iRoomID = invite.iRoomID,
                                         .iSceneID = invite.iSceneID,
                                         .iSvrID = invite.iSvrID};
    // A player gets the invitation itself, and his answer comes later as a command of its own, to
    // the other passOn().
    if (world_.hasPlayer(invite.dwDstUin)) return tell(invite.dwDstUin, kEvent, event), true;
    // Now the event is the answer, so its two numbers change places: if 10001 has invited 20001,
    // it goes to 10001 and names 20001 as its source.
    std::swap(event.dwUin, event.dwSrcUin);
    event.iEvenID = kAnswered;
    event.iEvenValue = kAgrees;
    later(2s, [this, event, guest = world_.findPerson(invite.dwDstUin)] {
        // The host hears of the agreement first; whatever onAgreed sets going comes after it.
        tell(event.dwUin, kEvent, event);
        if (onAgreed) onAgreed(event.dwUin, *guest);
    });
    return true;
}

// False when the one who has invited him is gone.
bool People::passOn(const AppStatusSvr::CReqOperGroupInvite& answer) const {
    const auto host = players_.find(answer.dwSrcUin);
    // Declining succeeds even though nobody is there to hear it; agreeing fails, since there is no
    // host left to play with.
    if (!host || host->state == Person::Away) return answer.iOperID != kAgrees;
    tell(answer.dwSrcUin, kEvent,
         AppStatusSvr::CNotifyEventPara{.dwUin = answer.dwSrcUin,
                                        .dwSrcUin = answer.dwUin,
                                        .iEvenID = kAnswered,
                                        .iEvenValue = answer.iOperID,
                                        .iRoomID = answer.iRoomID,
                                        .iSceneID = answer.iSceneID,
                                        .iSvrID = answer.iSvrID});
    return true;
}

void People::invite(std::uint32_t from, std::uint32_t to) {
    constexpr int kForEverybody = 21087;  // the first room asks for some experience
    // Needs room 21087 to exist and the list of rooms not to be empty, as neither is checked here.
    // A new account is sent to 21087, everybody else to the first room of the world.
    const Room& room = world_.isNew(to) ? *world_.findRoom(kForEverybody) : world_.rooms.front();
    // The same event as for an invitation by a player, so the answer to it takes the same way
    // back.
    tell(to, kEvent,
         AppStatusSvr::CNotifyEventPara{.dwUin = to,
                                        .dwSrcUin = from,
                                        .iEvenID = kInvited,
                                        .iRoomID = room.room,
                                        .iSceneID = std::int32_t(room.scene),
                                        .iSvrID = room.server});
}

}  // namespace localserver

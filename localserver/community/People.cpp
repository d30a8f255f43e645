#include "localserver/community/People.h"

#include <algorithm>

#include "clocks/Clocks.h"
#include "messages/community/Pellor.h"

namespace localserver {
namespace {

using namespace std::chrono_literals;

enum Operation { Apply = 1, Accept = 2, Delete = 4, AcceptAll = 5, RejectAll = 6 };
constexpr int kUnknownPlayer = 14;
constexpr std::int16_t kOperation = 12798, kEvent = 14717;
constexpr std::int32_t kInvited = 14715, kAnswered = 14716;

template <class List, class Value>
bool contains(const List& list, const Value& value) {
    return std::ranges::find(list, value) != list.end();
}

AppStatusSvr::CPlayerBaseInfo describe(const PlayerAnswers& players, std::uint32_t uin, bool withState) {
    AppStatusSvr::CPlayerBaseInfo info{.dwUin = uin};
    const std::optional<Person> person = players.find(uin);
    if (!person) return info;
    if (withState) info.iState = person->state;
    info.set_szNickName(person->nick);
    info.set_szAlbumUrl(person->picture);
    const std::int32_t lastSeen = std::int32_t(clocks::seconds()) - person->hoursAway * 3600;
    const std::int32_t values[] = {person->level, person->vipLevel, person->score, lastSeen,
                                   person->score / 2};
    info.set_Value(values);
    return info;
}

}  // namespace

People::People(Database& database, const World& world, Commands& commands, const PlayerAnswers& players,
               Tell tell)
    : world_(world), tell_(std::move(tell)), circles_(database, "friends") {
    commands.on<Murnel::CReqGetGameFriendPara>(
        {.shMsgID = 12799, .service = 160}, [this](const auto& question) { return listsOf(question.dwUin); });
    commands.on<Murnel::CReqOperGameFriendPara>(
        {.shMsgID = kOperation, .service = 160},
        [this](const Murnel::CReqOperGameFriendPara& wish, const Commands::Request& request) {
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
            for (const auto& gift : circleOf(question.dwM_uiUin).gifts)
                limit->stM_stMailLimitBlob.add_astM_stSentUserList() = gift;
            return limit;
        });
    commands.on<MailMsgPara::CReqPresentGiftToFriend>(
        {.shMsgID = 24001, .service = 160}, [this](const auto& gift) {
            circleOf(gift.dwM_uiUin)
                .gifts.push_back({.dwM_uiUin = gift.dwM_uiDstUin,
                                  .iM_iItemID = gift.iM_iItemID,
                                  .iM_iItemCount = 1,
                                  .iM_iLastTime = std::int32_t(clocks::seconds())});
            if (const Person* friendly = world_.findPerson(gift.dwM_uiDstUin))
                later(8s, [this, uin = gift.dwM_uiUin, friendly] {
                    if (onGift) onGift(uin, *friendly);
                });
            return MailMsgPara::CRspPresentGiftToFriend{
                .iM_iResultID = 0, .dwM_uiUin = gift.dwM_uiDstUin, .iM_iItemID = gift.iM_iItemID};
        });

    commands.on<AppStatusSvr::CReqGroupInvite>({.shMsgID = 14715, .service = 160},
                                               [this](const auto& invite) {
                                                   answerInvite(invite);
                                                   return AppStatusSvr::CRspGroupInvite{};
                                               });
    commands.on<AppStatusSvr::CReqOperGroupInvite>(
        {.shMsgID = 14716, .service = 160}, [](const AppStatusSvr::CReqOperGroupInvite& answer) {
            return AppStatusSvr::CRspOperGroupInvite{.dwSrcUin = answer.dwSrcUin,
                                                     .iGameID = answer.iGameID,
                                                     .iRoomID = answer.iRoomID,
                                                     .iSceneID = answer.iSceneID,
                                                     .iSvrID = answer.iSvrID,
                                                     .iOperID = answer.iOperID};
        });
}

// --- time

void People::later(std::chrono::milliseconds after, std::function<void()> act) {
    plans_.emplace_back(now_ + after, std::move(act));
}

void People::advance(std::chrono::milliseconds elapsed) {
    now_ += elapsed;
    const auto due =
        std::ranges::stable_partition(plans_, [this](const auto& plan) { return plan.first > now_; });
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
    if (isNew)
        for (const Person& person : world_.people) {
            if (person.role == Person::Friend) circle.friends.push_back(person.uin);
            if (person.role == Person::Applicant) circle.applicants.push_back({person.uin, person.text});
        }
    if (seen_.insert(uin).second) comeAlive(uin, circle);
    return circle;
}

// One asks him soon, another invites him a little later, and whom he has asked before answers now.
void People::comeAlive(std::uint32_t uin, const Circle& circle) {
    for (const Applicant& asked : circle.asked) befriendSoon(uin, asked.uin);
    for (const Person& person : world_.people)
        if (person.role == Person::Later && !circle.hasAsked.contains(person.uin))
            later(25s, [this, uin, &person] { apply(person.uin, uin, person.text); });
    const auto host = std::ranges::find_if(world_.people, [](const Person& person) {
        return person.role == Person::Friend && person.state == 1;
    });
    if (host != world_.people.end()) later(60s, [this, uin, host] { invite(host->uin, uin); });
}

void People::befriendSoon(std::uint32_t uin, std::uint32_t peer) {
    later(6s, [this, uin, peer] {
        befriend(circleOf(uin), peer);
        tell(uin, kOperation,
             Murnel::CRspOperGameFriendPara{
                 .iResult = 0, .nOperType = Accept, .chOperMode = 1, .dwPeerUin = peer});
    });
}

std::vector<std::uint32_t> People::uinsOf(const std::vector<Applicant>& applicants) {
    std::vector<std::uint32_t> uins;
    for (const Applicant& applicant : applicants) uins.push_back(applicant.uin);
    return uins;
}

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
    for (const Applicant& applicant : circle.applicants)
        lists->stRecvApplyList.add_astApplyStr().set_szApplyStr(applicant.text);
    lists->stRecvApplyList.set_UinList(uinsOf(circle.applicants));
    return lists;
}

void People::befriend(Circle& circle, std::uint32_t peer) {
    for (auto* applications : {&circle.asked, &circle.applicants})
        std::erase_if(*applications, [peer](const Applicant& one) { return one.uin == peer; });
    if (!contains(circle.friends, peer)) circle.friends.push_back(peer);
}

int People::operate(std::uint32_t uin, const Murnel::CReqOperGameFriendPara& wish) {
    const int operation = wish.nOperType;
    const std::uint32_t peer = wish.dwPeerUin;
    Circle& circle = circleOf(uin);
    const bool isForAll = operation == AcceptAll || operation == RejectAll;
    if (!isForAll && !world_.findPerson(peer)) return kUnknownPlayer;
    if (operation == Apply && !contains(uinsOf(circle.asked), peer)) {
        circle.asked.push_back({peer, std::string(wish.stApplyStr.text_szApplyStr())});
        befriendSoon(uin, peer);
    }
    if (operation == Accept) befriend(circle, peer);
    if (operation == Delete) std::erase(circle.friends, peer);
    if (operation == AcceptAll)
        for (const Applicant& applicant : std::vector(circle.applicants)) befriend(circle, applicant.uin);
    if (operation == RejectAll) circle.applicants.clear();
    return 0;
}

void People::apply(std::uint32_t from, std::uint32_t to, std::string text) {
    Circle& circle = circleOf(to);
    if (contains(circle.friends, from)) return;
    circle.applicants.push_back({from, std::move(text)});
    circle.hasAsked.insert(from);
    tell(
        to, kOperation,
        Murnel::CRspOperGameFriendPara{.iResult = 0, .nOperType = Apply, .chOperMode = 1, .dwPeerUin = from});
}

AppStatusSvr::CRspFriendRecommPara People::recommend(std::uint32_t uin) {
    std::vector<std::uint32_t> met, active;
    for (const Person& person : world_.people) {
        if (contains(circleOf(uin).friends, person.uin)) continue;
        (person.state == 2 ? met : active).push_back(person.uin);
    }
    AppStatusSvr::CRspFriendRecommPara players{.iResult = 0};
    players.set_GamePlayerList(met);
    players.set_ActivePlayerList(active);
    return players;
}

// --- playing together

// Whoever is online comes; the others say that they can't, as do those whom somebody else would have to play.
void People::answerInvite(const AppStatusSvr::CReqGroupInvite& invite) {
    later(2s, [this, invite, guest = world_.findPerson(invite.dwDstUin)] {
        const bool comes = guest && guest->state == 1;
        tell(invite.dwUin, kEvent,
             AppStatusSvr::CNotifyEventPara{.dwUin = invite.dwUin,
                                            .dwSrcUin = invite.dwDstUin,
                                            .iEvenID = kAnswered,
                                            .iEvenValue = comes,
                                            .iRoomID = invite.iRoomID,
                                            .iSceneID = invite.iSceneID,
                                            .iSvrID = invite.iSvrID});
        if (comes && onAgreed) onAgreed(invite.dwUin, *guest);
    });
}

void People::invite(std::uint32_t from, std::uint32_t to) {
    constexpr int kForEverybody = 21087;  // the first room asks for some experience
    const Room& room = world_.isNew(to) ? *world_.findRoom(kForEverybody) : world_.rooms.front();
    tell(to, kEvent,
         AppStatusSvr::CNotifyEventPara{.dwUin = to,
                                        .dwSrcUin = from,
                                        .iEvenID = kInvited,
                                        .iRoomID = room.room,
                                        .iSceneID = std::int32_t(room.scene),
                                        .iSvrID = room.server});
}

}  // namespace localserver

/*
 * Answers the game's requests about mail, items, ranks, friends and appointments. A request is
 * looked up by type in kRequests, and the method of its row reads the bytes and usually sends a
 * typed request, over the link or through another part of the hall. Answers come back to the
 * functions given in the constructor or to the event methods, and go to the game as blocks, to the
 * hall's listeners, or to both. The size check of the row has to come first, as the methods read
 * at fixed places.
 */
#include "hall/game/LirraMessages.h"

#include <algorithm>

#include "hall/community/GameHallProtocolManagerImp.h"
#include "hall/community/messages/AppointmentList.h"
#include "hall/community/messages/Invitations.h"
#include "hall/community/messages/ListRequests.h"
#include "hall/community/messages/OnlineFriends.h"
#include "hall/community/messages/Ranks.h"
#include "hall/community/messages/Statistics.h"
#include "hall/community/messages/Texts.h"
#include "hall/core/login/GameLogin.h"
#include "hall/game/OtherMsgBlock.h"
#include "hall/game/ValueAt.h"
#include "hall/log/Numbers.h"
#include "messages/community/BXONewRUVRank.h"
#include "messages/community/DBAssistSvr.h"
#include "messages/community/PostSvr.h"

namespace SorvGame {
namespace {

using Sink = ITamboHallEventToGame;

constexpr std::int32_t kAppointments = 22508;  // stands where the number of a rank list would

// What the blocks hold that the game gets.
enum Block : std::uint8_t {
    Mail = 2,  // only that it has not come
    CompetitionRanks = 3,
    Backgrounds = 4,
    Items = 5,
    NewAppointment = 10,
    OnlineFriends = 11,
    FriendRanks = 12,
    AppointmentList = 14,
};

// The game may send the beginning of a record only.
template <class Record>
Record beginningOf(BytesView data) {
    Record record;
    // Copies the shorter of the two sizes: fields that the data doesn't reach keep their defaults,
    // and bytes beyond the record are ignored.
    std::memcpy(&record, data.data(), std::min(data.size(), sizeof record));
    return record;
}

// The texts that the game hands in have room for more than they may have.
struct CompetitionQuery {
    std::int16_t nTransparentLen = 0;
    std::uint8_t szTransparent[256]{};
    std::uint32_t dwUin = 0;
    std::int32_t iGameID = 0;
    std::int32_t iReserved1 = 0;
    std::int32_t iAccountType = 0;
    std::int16_t nOpenIDLen = 0;
    std::uint8_t szOpenID[256]{};
    std::int16_t nAccessTokenLen = 0;
    std::uint8_t szAccessToken[256]{};
    std::int16_t nSkeyLen = 0;
    std::uint8_t szSkey[256]{};
    std::int32_t iRankID = 0;
    std::int32_t iStartIndex = 0;
    std::int32_t iShowNum = 0;
    std::int32_t iCmdID = 0;
    std::int32_t iReserver = 0;
};
// The game writes this layout byte for byte, so it must not shift. The first text ends at 258 and
// dwUin is aligned to 260; the last text ends at 1050, and five numbers from 1052 on end at 1072.
static_assert(sizeof(CompetitionQuery) == 1072);

template <std::size_t room>
BytesView textOf(const std::uint8_t (&text)[room], std::int16_t length, std::int16_t longest = 255) {
    // A length outside the limits gives an empty text and not a shortened one: by default 255 is
    // taken whole, while 256 and -1 give nothing.
    return BytesView(text, length >= 0 && length <= longest ? length : 0);
}

struct BackgroundList {
    std::uint32_t unUin = 0;
    std::int32_t iValue = 0;
    std::int32_t nCount = 0;
    tagBackgroundDetail::Item items[32]{};
};
// Three numbers of 4 bytes and 32 items of 8: 12 + 256 = 268.
static_assert(sizeof(BackgroundList) == 268);

struct _tagGameItemList {
    struct Item {
        // Six numbers of 4 bytes, so an item takes 24.
        std::int32_t iSeq, iID, iCount, iBuyTime, iStartTime, iValidTime;
    };
    std::int32_t iResult = 0;
    std::uint32_t dwUin = 0;
    std::int32_t iItemCount = 0;
    Item items[256]{};

    explicit _tagGameItemList(const DBAssistSvr::CRspGetItemInfo& reply)
        : iResult(reply.iResult), dwUin(reply.dwUin) {
        // iItemCount is the place to write to and, after the loop, the number of items. Places
        // behind it stay zero.
        for (const auto& item : reply.list_astItem())
            items[iItemCount++] = {item.iSeq,     item.iID,        item.iCount,
                                   item.iBuyTime, item.iStartTime, item.iValidTime};
    }
};
// 12 bytes of head and 256 items of 24: 12 + 6144 = 6156.
static_assert(sizeof(_tagGameItemList) == 6156);

}  // namespace

struct CLirraMessages::Row {
    std::int32_t type;
    std::size_t size;  // of the data, at least
    void (CLirraMessages::*ask)(BytesView data);
};

// The sizes follow from what the methods read. Friend ranks take three numbers at 0, 4 and 8,
// hence 12; an invitation needs the 14 bytes before its address. Whoever reads further in a method
// must raise the number here.
const CLirraMessages::Row CLirraMessages::kRequests[] = {
    {2, 284, &CLirraMessages::fetchMail},
    {3, sizeof(CompetitionQuery), &CLirraMessages::queryCompetition},
    {4, 54, &CLirraMessages::queryItems},
    {5, 4, &CLirraMessages::storeValue},
    {6, 14, &CLirraMessages::inviteFriend},
    {7, 4, &CLirraMessages::notifyInvite},
    {9, 4, &CLirraMessages::queryOnlineFriends},
    {10, 64, &CLirraMessages::joinAppointment},
    {11, 12, &CLirraMessages::queryFriendRanks},
    {12, 8, &CLirraMessages::reportSnsUse},
    {23, 10, &CLirraMessages::queryWorldRanks},
};

CLirraMessages::CLirraMessages(CTamboHallImp& hall)
    : CLirraMessages(hall, hall.part<CGameHallProtocolManagerImp>().link()) {}

// Takes the link as an argument, so the part can work over another one than the protocol
// manager's. invitations_ is built with proxy_, and members are built in the order of their
// declaration, so proxy_ has to be declared before it.
CLirraMessages::CLirraMessages(CTamboHallImp& hall, IBaseProtocolHandler& link)
    : hall_(hall),
      login_(hall.part<CGameLogin>()),
      player_(hall.part<CHallUserDetailInfoManagerImp>()),
      appointments_(hall.part<CAppointments>()),
      proxy_(hall.part<CGameProxyImp>()),
      session_(hall.part<CGameHallProtocolManagerImp>()),
      invitations_(proxy_),
      invitationNotice_(link,
                        [this](const auto& notice) {
                            // One notice may bring several invitations. They are pushed in its
                            // order, so the last of them becomes the newest, and the game is told
                            // of each.
                            for (const auto& invitation : notice) invitations_.PushInviteMsg(invitation);
                        }),
      items_(link,
             [this](const auto& reply) {
                 // The answer goes two ways: to the game as a block of fixed layout, and to the
                 // hall's listeners as the record itself.
                 tell(Items, _tagGameItemList(reply));
                 hall_.tell(&Sink::OnRspGetItemInfo, reply);
             }),
      competition_(link,
                   [this](const auto& reply) {
                       // The reply is const, so the two texts that the game shall not see are
                       // emptied in a copy. The reply's own result goes into the head of the
                       // block.
                       auto copy = std::make_unique<BXONewRUVRank::CResponseFetchRankInfo>(reply);
                       copy->set_szM_ucTransparent("");
                       copy->set_szM_abReserved("");
                       tell(CompetitionRanks, *copy, reply.nM_shResultID);
                   }),
      friendRanks_(link,
                   [this](const auto& reply) {
                       tell(FriendRanks, *std::make_unique<CResponseRelationRankInfo>(reply));
                       hall_.tell(&Sink::OnResponseRelationRank, reply);
                   }),
      worldRanks_(link,
                  [this](const auto& reply) {
                      const auto& mine = reply.stPlayerBestRankInfo;
                      hall::logNumbers("OnResponseWorldRank", {{"nRankID", reply.nRankID},
                                                               {"llBestScore", mine.iBestScore},
                                                               {"iRank", mine.iRank},
                                                               {"dwUin", mine.dwUin}});
                      // World ranks go to the hall's listeners alone; no block is made for the
                      // game.
                      hall_.tell(&Sink::OnResponseWorldRank, reply);
                  }),
      onlineFriends_(link, [this](const auto& reply) { tellOnlineFriends(reply); }),
      appointmentList_(link,
                       [this](const auto& reply) {
                           hall::logNumbers("rspDateListInfo:", {{"iDateNum", reply.iDateNum}});
                           tell(AppointmentList, reply);
                       }),
      snsUse_(link) {
    // Registered last, when all members are built, so that an event can't meet a half-made object.
    heard_.push_back(link.AddEventHandler(this));
    heard_.push_back(hall.part<CGameProxyImp>().AddEventHandler(this));
    heard_.push_back(appointments_.AddEventHandler(this));
    heard_.push_back(player_.AddEventHandler(this));
}

template <class Payload>
void CLirraMessages::tell(std::uint8_t type, const Payload& payload, std::int32_t result) const {
    // Asked before the block is made: a block is filled at its full size, which would be wasted
    // with no game there.
    if (proxy_.hasGame()) proxy_.SendLirraMessageToGame(type, bytesOf(*blockOf(type, payload, result)));
}

void CLirraMessages::OnSendLirraMessageToServer(std::int32_t type, BytesView data) {
    // A type without a row and data that is too short are both dropped silently, and the game gets
    // no failure for them.
    const auto* request = std::ranges::find(kRequests, type, &Row::type);
    if (request != std::end(kRequests) && data.size() >= request->size) (this->*request->ask)(data);
}

// An answer that stays away comes as a failed one where its record can say so. Of the others the game hears this.
void CLirraMessages::OnTimerOut(std::uint32_t command, std::int32_t context) {
    constexpr std::uint32_t kMail = 11001, kItems = 15903;
    constexpr std::uint32_t kOthers[] = {361, 6100, 7301, 7302, 7317, 9980, 11000, 11013, 16103};
    // Mail has a fixed type and length 0, whatever the context is.
    if (command == kMail) return tellUnanswered(Mail, 0);
    const bool isCommon = session_.common().IsInCommandScope(static_cast<std::int16_t>(command));
    // For these commands the context serves as the type of the block, and the length claims the
    // whole data area. The item command is left out even when it lies in the common scope, because
    // its answer has a result field of its own.
    if (std::ranges::count(kOthers, command) || (isCommon && command != kItems))
        tellUnanswered(context, sizeof OtherMsgBlock::abData);
}

void CLirraMessages::tellUnanswered(std::int32_t type, std::int32_t length) const {
    // Doesn't ask for a game first, as tell() does; without one the proxy drops the block.
    const auto block = unansweredBlock(type);
    block->iDataLen = length;
    proxy_.SendLirraMessageToGame(type, bytesOf(*block));
}

// Mail and items

void CLirraMessages::fetchMail(BytesView data) {
    constexpr std::int16_t kMailChange = 11014;
    // Comes before the request, so the session already listens for 11014 when the mail is asked
    // for.
    session_.common().hear(kMailChange);
    auto request = beginningOf<PostSvr::CReqFetchMsg>(data);
    // The game's bytes are not taken as they are: from here on the text, client type, reserve
    // number and first message id are replaced, the last by the default of a fresh record.
    request.set_szM_ucTransparent("");
    request.iM_iClientType = hall_.GetClientType();
    request.iM_iReserver = -1;
    request.iM_iBeginIndividualMsgID = PostSvr::CReqFetchMsg().iM_iBeginIndividualMsgID;
    player_.ReqMessageInfo(request);
}

void CLirraMessages::queryItems(BytesView data) {
    auto request = beginningOf<DBAssistSvr::CReqGetItemInfo>(data);
    // The game may have filled this text; it is emptied before the request goes out.
    request.set_szTransparent("");
    items_.request(request);
}

void CLirraMessages::storeValue(BytesView data) {
    // Nothing is sent and nothing answered; the number is just kept.
    storedValue_ = valueAt<std::int32_t>(data);
}

// Ranks

void CLirraMessages::queryCompetition(BytesView data) {
    constexpr std::int16_t kLongestOpenId = 39;
    // Reads the whole struct at once, which the row's size of sizeof(CompetitionQuery) makes
    // possible.
    const auto query = valueAt<CompetitionQuery>(data);
    // The client type comes from the hall, since the query has no field for it. iReserved1 is not
    // passed on.
    BXONewRUVRank::CRequestFetchRankInfo request{.dwM_uiUin = query.dwUin,
                                                 .iM_iAccountType = query.iAccountType,
                                                 .iM_iClientType = hall_.GetClientType(),
                                                 .iM_iGameID = query.iGameID,
                                                 .iM_iRankID = query.iRankID,
                                                 .iM_iStartIndex = query.iStartIndex,
                                                 .iM_iShowNum = query.iShowNum,
                                                 .iM_iCmdID = query.iCmdID,
                                                 .iM_iReserver = query.iReserver};
    request.set_szM_ucTransparent(textOf(query.szTransparent, query.nTransparentLen));
    // An id of 40 bytes or more goes out empty, although the field in the query has room for 256.
    request.set_szM_abOpenID(textOf(query.szOpenID, query.nOpenIDLen, kLongestOpenId));
    request.set_szM_abAccessToken(textOf(query.szAccessToken, query.nAccessTokenLen));
    request.set_szM_abSkey(textOf(query.szSkey, query.nSkeyLen));
    hall::logNumbers("RequestCompetitionRankInfo", {{"uin", query.dwUin}, {"iM_iRankID", query.iRankID}});
    competition_.request(request);
}

void CLirraMessages::queryFriendRanks(BytesView data) {
    // List, start and count, 4 bytes each.
    QueryFriendRankList(valueAt<std::int32_t>(data), valueAt<std::int32_t>(data, 4),
                        valueAt<std::int32_t>(data, 8));
}

void CLirraMessages::QueryFriendRankList(std::int32_t list, std::int32_t start, std::int32_t count) {
    constexpr std::size_t kLongestSkey = 128;
    // With 22508 as the list, no ranks are asked for: start and count become the two arguments of
    // the appointment request, and the answer comes as an AppointmentList block.
    if (list == kAppointments) return queryAppointments(start, count);
    hall::logNumbers("RequestRelationRank", {{"UIN", hall_.GetUIN()}, {"m_iRankID", list}});
    _RequestRelationRankPara request{.m_unUin = hall_.GetUIN(),
                                     .m_iAccountType = login_.GetAccountType(),
                                     .m_iClientType = hall_.GetClientType(),
                                     .m_iGameID = hall_.GetGameID(),
                                     .m_iRankID = list,
                                     .m_iStartIndex = start,
                                     .m_iShowNum = count};
    // The account's id, token and key come from the login and not from the game, which names just
    // the list and the range.
    request.set_m_abOpenID(whole(login_.GetOpenID(), request.m_abOpenID));
    request.set_m_abAccessToken(whole(login_.GetAccessToken(), request.m_abAccessToken));
    request.set_m_abSkey(whole(login_.GetBase64WebSKey(), kLongestSkey));
    friendRanks_.request(request);
}

void CLirraMessages::queryWorldRanks(BytesView data) {
    // The list takes 2 bytes, the next 2 are skipped so that start lies at 4, and count stands at
    // 8: 10 bytes, as the row asks.
    QueryWorldRankList(valueAt<std::int16_t>(data), valueAt<std::int32_t>(data, 4),
                       valueAt<std::int16_t>(data, 8));
}

void CLirraMessages::QueryWorldRankList(std::int16_t list, std::int32_t start, std::int16_t count) {
    // The same detour as for friend ranks; 22508 fits into the 16 bits of list.
    if (list == kAppointments) return queryAppointments(start, count);
    worldRanks_.request({.nRankID = list,
                         .nGameID = hall_.GetGameID(),
                         .dwUin = hall_.GetUIN(),
                         .iStartIndex = start,
                         .nShowCount = count});
}

// Friends and appointments

void CLirraMessages::queryOnlineFriends(BytesView data) {
    constexpr std::size_t kLongestToken = 190;
    constexpr std::int32_t kOnlyHowMany = 1;
    // Kept until the answer comes, because tellOnlineFriends() decides by it what the game gets. A
    // new query replaces it.
    wantsPlayers_ = valueAt<std::int32_t>(data) != kOnlyHowMany;
    _RequestOnlineList request{.dwUin = hall_.GetUIN(),
                               .iGameID = hall_.GetGameID(),
                               .iAccountType = login_.GetAccountType(),
                               .iClientType = hall_.GetClientType(),
                               .iListField1 = wantsPlayers_ ? -1 : 0,
                               .iListField2 = wantsPlayers_ ? 30 : 0};
    request.set_szOpenID(whole(login_.GetOpenID(), request.szOpenID));
    request.set_szAccessToken(whole(login_.GetAccessToken(), kLongestToken));
    request.set_szST(whole(login_.GetST(), request.szST));
    onlineFriends_.request(request);
}

void CLirraMessages::tellOnlineFriends(const _tagCOnlineFriendListRsp& reply) const {
    hall::logNumbers("rspRankOnlineListInfo:", {{"OnlineFriendType", !wantsPlayers_},
                                                {"m_iTotalFriendNum", reply.m_iTotalFriendNum},
                                                {"m_iFriendNum", reply.m_iFriendNum}});
    if (wantsPlayers_) return tell(OnlineFriends, reply);
    auto head = std::make_unique<_tagCOnlineFriendListRsp>(reply);
    // -1 tells the game that no players are listed. A reply with 12 friends in total and 5 players
    // arrives as total 12, number -1 and blank entries; the reply itself stays unchanged.
    head->m_iFriendNum = -1;
    std::ranges::fill(head->m_stPlayerInfo, _tagCOnlineFriendListRsp::Player());
    tell(OnlineFriends, *head);
}

void CLirraMessages::queryAppointments(std::int32_t first, std::int32_t second) {
    const LOGINTYPE type = hall_.getLoginType();
    // For these two ways of logging in, szST is left at its default and the request goes out
    // without it.
    const bool hasTicket = type != LOGINTYPE_LURVI && type != LOGINTYPE_GUEST;
    _RequestDateList request{.dwUin = hall_.GetUIN(),
                             .iGameID = hall_.GetGameID(),
                             .iAccountType = login_.GetAccountType(),
                             .iClientType = hall_.GetClientType(),
                             .nArg1 = static_cast<std::int16_t>(first),
                             .nArg2 = static_cast<std::int16_t>(second)};
    request.set_szOpenID(whole(login_.GetOpenID(), request.szOpenID));
    request.set_szAccessToken(whole(login_.GetAccessToken(), request.szAccessToken));
    if (hasTicket) request.set_szST(whole(login_.GetST(), request.szST));
    appointmentList_.request(request);
}

void CLirraMessages::inviteFriend(BytesView data) {
    // The friend's uin is at 0, the next 4 bytes are skipped, the kind of words is at 8, the
    // length at 12 and the address from 14 on.
    const auto length = valueAt<std::int16_t>(data, 12);
    const BytesView rest = data.subspan(14);
    // A length that is negative or greater than the rest gives an empty address, and the
    // invitation still goes out: length 5 with 3 bytes left sends no picture.
    const BytesView url = rest.first(length > 0 && std::cmp_less_equal(length, rest.size()) ? length : 0);
    appointments_.ReqFriendInvite({.friendUin = valueAt<std::uint32_t>(data),
                                   .wordsType = valueAt<std::int32_t>(data, 8),
                                   .pictureUrl = std::string(url.begin(), url.end())});
}

void CLirraMessages::notifyInvite(BytesView data) {
    appointments_.NotifyInviteFriend(valueAt<std::int32_t>(data));
}

// A key of a length that cannot be leaves no appointment.
void CLirraMessages::joinAppointment(BytesView data) {
    TDateInfo appointment;
    // Both keys have the same form, so one loop reads them, and data moves on to the second after
    // the first.
    for (std::string* key : {&appointment.firstKey, &appointment.secondKey}) {
        const auto length = valueAt<std::int16_t>(data);
        if (length < 0 || std::cmp_greater(length, TDateInfo::kLongestKey))
            return appointments_.FireInviteToEnterRoom({});
        const BytesView bytes = data.subspan(sizeof length, length);
        key->assign(bytes.begin(), bytes.end());
        // Moves on by the full room for a key and not by its length, because a short key is
        // followed by unused bytes.
        data = data.subspan(sizeof length + TDateInfo::kLongestKey);
    }
    appointments_.FireInviteToEnterRoom(appointment);
}

void CLirraMessages::OnResponseCreateDate(const CRspGenerateDate& reply) {
    // On success the game gets the whole reply. Otherwise it gets a block without data and with
    // result -1, whatever number the reply had.
    if (reply.nResultID == 0) return tell(NewAppointment, reply);
    auto block = std::make_unique<OtherMsgBlock>();
    block->byID = NewAppointment;
    block->iResult = -1;
    proxy_.SendLirraMessageToGame(NewAppointment, bytesOf(*block));
}

void CLirraMessages::OnResponseSelfDetailInfo(int result, const HallUserDetailInfo& detail) {
    const tagBackgroundDetail& mine = detail.background;
    // nCount says how many of the 32 places are filled; the others keep their defaults.
    BackgroundList list{mine.unUin, mine.iValue, static_cast<std::int32_t>(mine.items.size())};
    std::ranges::copy(mine.items, list.items);
    // Sent whatever the result is, which the game finds in the head of the block.
    tell(Backgrounds, list, result);
}

void CLirraMessages::reportSnsUse(BytesView data) {
    ReportClientStatistic(valueAt<std::int32_t>(data), valueAt<std::int32_t>(data, 4));
}

bool CLirraMessages::ReportClientStatistic(std::int32_t snsType, std::int32_t subType) {
    const StatisticsSender sender{hall_.GetUIN(), login_.GetAccountType(), hall_.GetGameID(),
                                  static_cast<std::int16_t>(hall_.GetClientType())};
    hall::logNumbers("ReportClientStatistic",
                     {{"uin", sender.uin}, {"snsType", snsType}, {"subType", subType}});
    // Gives back what the request itself returns. snsUse_ was built without a function for
    // answers, so none is passed on from here.
    return snsUse_.request({sender, login_.GetOpenID(), snsType, subType});
}

}  // namespace SorvGame

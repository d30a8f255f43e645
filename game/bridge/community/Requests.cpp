/*
 * Turns what the game asks for into the record that the community server expects, and sends it.
 * `findRequest` yields the row of a number. The row's `send` has `identify` write who asks, lets a
 * fill function add the rest from the game's own record, and hands the result to the link. The
 * row's other functions only look at the game's record: whether it must wait for an open one,
 * whether it is a deed of the player, and whether it spends or brings something. Nothing is
 * remembered here, so the open request to compare with comes from the caller.
 */
#include "game/bridge/community/Requests.h"

#include <algorithm>
#include <cstring>

#include "game/bridge/community/CommunityCommands.h"
#include "game/bridge/community/Sender.h"
#include "game/log/Log.h"
#include "hall/core/HallSettings.h"
#include "hall/protocol/CommonProtocolHandler.h"
#include "messages/community/AppStatusSvr.h"
#include "messages/community/BrocastMsg.h"
#include "messages/community/LogicSvc_ItemOperation.h"
#include "messages/community/LogicSvc_LayoutOperation.h"
#include "messages/community/LogicSvc_NewbieTask.h"
#include "messages/community/MailMsgPara.h"
#include "messages/community/MatchSvr.h"
#include "messages/community/Murnel.h"
#include "messages/community/PaymentBlock.h"
#include "messages/community/Pellor.h"
#include "messages/community/PostSvr.h"
#include "messages/community/QuerySingleMirrorMsgPara.h"
#include "messages/community/SmartMsgPara.h"
#include "messages/community/ZIVOActivity.h"
#include "messages/community/ZIVOBuyCard.h"
#include "messages/community/ZIVOBuyCoins.h"
#include "messages/community/ZIVODianQuanMarket.h"
#include "messages/community/ZIVOLoginReward.h"
#include "messages/community/ZIVOVip.h"
#include "messages/runtime/Exchange.h"

namespace game {
namespace {

using namespace ZIVOActivity;
using Link = SorvGame::CCommonProtocolHandler;

// The `iCmdID` with which `activity` sends the payment along.
constexpr std::int32_t kClaim = 2;
constexpr std::int32_t kUnlock = 2;  // a slot for a formation

// The functions below fill what `identify` has not. One that answers false holds the request back.

template <class Record>
void sender(Record&, const Sender&) {}

// Asks about any player, oneself included. Account and client type are the sender's own when the
// query is about himself or gives -1. So a query about another with type 3 goes out with 3, and
// about oneself with the sender's type, whatever was given.
void personalInfo(LogicSvc_PersonalInfo::CReqQueryInfoByBitflag& request,
                  const TCMD_QUERY_PERSONAL_INFO& query, const Sender& me) {
    const bool isMine = query.dwUin == me.uin;
    const auto orMine = [isMine](std::int32_t type, std::int32_t mine) {
        return isMine || type == -1 ? mine : type;
    };
    request.dwUin = query.dwUin;
    request.iAccType = orMine(query.iAccountType, me.accountType);
    request.iClientType = orMine(query.iClientType, me.clientType);
    request.llQueryFlag = query.llQueryFlag;
    // With their lengths at 0 the sender's id and keys stay out of a query about somebody else. A
    // sender with `isZank` keeps them.
    if (!isMine && !me.isZank) {
        request.nOpenIdLen = request.nOpenKeyLen = request.nPfKeyLen = request.nPfLen = 0;
        request.nPayTokenLen = 0;
    }
    // Goes by the type just written, which may come from the query and differ from the sender's
    // own.
    if (request.iAccType == SorvGame::LOGINTYPE_LURVI) request.nPayTokenLen = 0;
}

void onlineStatus(Pellor::CReqUpdatePlayerOnlineStatus& request, const TCMD_QUERY_PLAYER_ONLINE_STS& report,
                  const Sender&) {
    request.ullUin = report.dwUin;
    request.chStatus = static_cast<std::int8_t>(report.iStatus);
    // No answer is asked for, and the replies have no row for 19604.
    request.bIsNeedRsp = 0;
}

// Not more than there are.
template <class Number, std::size_t most>
std::span<const Number> firstOf(const std::array<Number, most>& numbers, std::int32_t count) {
    // A count of -1 gives none, one of 50 in an array of 30 gives 30. The span points into the
    // game's record and must not outlive it.
    return std::span(numbers).first(std::clamp<std::int32_t>(count, 0, most));
}

bool sceneOnline(Pellor::CReqGetSceneOnlinePara& request, const TCMD_QUERY_ONLINE_PLAYER_NUM& scenes,
                 const Sender&) {
    const auto ids = firstOf(scenes.SceneID, scenes.iCount);
    request.nNum = static_cast<std::int16_t>(ids.size());
    // Type and id go together by index, so there must be as many types as ids.
    std::fill_n(request.OnlineType, ids.size(), 1);
    // The length is bounded by `SceneID` alone, so the request's two arrays must have at least its
    // room.
    std::ranges::copy(ids, request.OnlineTypeID);
    // Without a scene there is nothing to ask, and the request is held back.
    return !ids.empty();
}

void quests(Murnel::CReqGetQuestInfoPara& request, const Sender&) {
    request.iAccountType = 0;
}

void questPrize(Murnel::CReqGetQuestPrize& request, const TCMD_QUERY_TASK_AWARD& claim, const Sender&) {
    request.iQuestID = claim.iQuestID;
}

// That the player has done something which only this client knows of.
void questEvent(Murnel::CQuestSvrNotifyEventPara& notice, const TCMD_NOTIFY_INVITE_FRIEND& event,
                const Sender& me) {
    // The last byte of the field isn't offered, which leaves room for a closing NUL.
    gemlo_pdx::put(notice.szOpenId, sizeof notice.szOpenId - 1, me.openId, me.openId.size());
    notice.add_astEventArray() = {.iEventID = event.iEventID, .iValue = 1};
}

void broadcasts(BrocastMsg::CReqBrocastMessage& request, const TCMD_BRO_CAST_MSG& question, const Sender&) {
    request.dwM_unUin = question.dwUin;
}

void mail(PostSvr::CReqFetchMsg& request, const TCHD_MAIL& mail, const Sender&) {
    request.iM_iMsgServiceTag = mail.iMsgServiceTag;
    request.dwM_uiMsgStat = 3;
    request.iM_iBeginIndividualMsgID = 10000;
}

// What a mail holds may go to the account with which the player pays.
template <class Claim>
bool payFor(Claim& request, bool pays, const Sender& me) {
    // When nothing is paid out, `attachPayment` isn't even called and the claim goes. When it is,
    // a payment that can't be attached holds the claim back.
    return !pays || attachPayment(request, GetDiamondInfo(me));
}

bool mailClaim(MailMsgPara::CReqRecevieOneMail& request, const TCHD_OPERATE_MAIL& claim, const Sender& me) {
    request.dwM_unUin = claim.dwUin;
    request.iM_iMsgID = claim.iMsgID;
    return payFor(request, claim.bPays, me);
}

bool allMailClaim(MailMsgPara::CReqRecevieAllMail& request, const TCMD_RECEVIE_ALL_MAIL& claim,
                  const Sender& me) {
    request.iM_iMsgServiceTag = claim.iMsgServiceTag;
    return payFor(request, claim.bPays, me);
}

void loginReward(ZIVOLoginReward::CReqLoginReward& request, const TCMD_LOGIN_REWARD& reward, const Sender&) {
    request.iCmdID = reward.iCmdID;
    request.iWeekDayNum = reward.iWeekDayNum;
    request.iMonthDayNum = reward.iMonthDayNum;
}

bool vipEvent(ZIVOVip::CReqVipEventPara& request, const TCMD_QUERY_VIP_EVENT& event, const Sender& me) {
    request.iCmdID = event.iCmdID;
    // Goes along with every `iCmdID`, so even a mere query is held back when the payment can't be
    // attached.
    return attachPayment(request, GetDiamondInfo(me));
}

void allActivities(CReqFetchActivityInfo& request, const Sender&) {
    request.iVersionNum = 40;
}

// Copies a field only if the wire record and the game's record both have it, so that one function
// serves activities of different shapes. It works only in a template, where a field that doesn't
// exist makes `requires` false instead of an error. For the same reason a misspelt name copies
// nothing, and the compiler keeps silent.
#define COPY(field, given)                                        \
    if constexpr (                                                \
        requires { request.field; } && requires { asked.given; }) \
    request.field = static_cast<decltype(request.field)>(asked.given)

// Who claims a prize of an activity says with what he pays.
template <class Record, class Command>
bool activity(Record& request, const Command& asked, const Sender& me) {
    request.iCmdID = asked.iCmdID;
    // The id goes under one of two names, depending on the wire record. The line that doesn't fit
    // vanishes.
    COPY(iActivityID, iActivityID);
    COPY(dwActivityID, iActivityID);
    COPY(nPrizeIndex, iPrizeIndex);
    COPY(nIndex, iIndex);
    COPY(nCount, iCount);
    COPY(iNotifyPay, iNotifyPay);
    COPY(iClientValue1, iClientValue);
    // Queries leave without payment. A claim, `iCmdID` 2, is held back when the payment can't be
    // attached.
    return asked.iCmdID != kClaim || attachPayment(request, GetDiamondInfo(me));
}

#undef COPY

bool diamonds(CReqBuyDiamondActivity& request, const TCMD_QUERY_DIAMOND_ACTIVITY& question,
              const Sender& me) {
    // Unlike the other activities, this one carries the payment with queries too, and so can't ask
    // without it.
    return activity(request, question, me) && attachPayment(request, GetDiamondInfo(me));
}

void layout(LogicSvc_LayoutOperation::CReqChessboardLayout& request, const TCMD_LAYOUT_FUNCTION& layout,
            const Sender&) {
    const auto index = static_cast<std::int16_t>(layout.iIndex);
    // The command selects which part of the request is in use, so it must be chosen before
    // anything is written to `data`.
    auto& data = request.choose_stReqData(static_cast<std::int16_t>(layout.iCmdID));
    if (layout.iCmdID == kUnlock) data.stReqUnlock.nIndex = index;
    // Beyond this point only an update goes on. Other commands leave with the selection alone, and
    // an unlock with its index.
    if (layout.iCmdID != 3) return;
    auto& update = data.stReqUpdate;
    update.nIndex = index;
    // Reads at most one character less than the array holds, so a name without a NUL doesn't run
    // past its end. "abc" goes out as 4 bytes.
    const std::string name(layout.szName.data(), strnlen(layout.szName.data(), layout.szName.size() - 1));
    update.stChessBoardLayout.set_szName(name + '\0');  // the NUL goes along
    // Copies the whole array whatever the formation holds, so the request needs at least as much
    // room.
    std::ranges::copy(layout.szLayout, update.stChessBoardLayout.szLayout);
}

bool players(AppStatusSvr::CReqQueryPlayerBaseInfo& request, const TCMD_FETCH_ONLINE_LIST& list,
             const Sender&) {
    request.iReqFlag = list.nReqFlag;
    // The count in the game's record may be too high or negative, and `firstOf` cuts it to what is
    // there.
    request.set_UinList(firstOf(list.UinList, list.iCount));
    request.iReqVersion = 0;
    // Judged by the list as it was set, so an empty one never leaves.
    return request.iCount > 0;
}

bool playerStatus(Pellor::CReqBatchQueryPlayerStatus& request, const TCMD_FETCH_ONLINE_LIST& list,
                  const Sender&) {
    request.iTransparent = 0;
    request.set_UinList(firstOf(list.UinList, list.iCount));
    // A count above 0 gives at least one player after `firstOf`, so this too holds back just the
    // empty list.
    return list.iCount > 0;
}

// --- friends

void friendOperation(Murnel::CReqOperGameFriendPara& request, const TCMD_OPER_GAME_FRIEND& operation,
                     const Sender&) {
    request.nOperType = static_cast<std::int16_t>(operation.iOperType);
    request.dwPeerUin = operation.dwPeerUin;
    // A view into the game's record, bounded like the name in `layout`. Here the text goes without
    // its NUL.
    const std::string_view text(operation.szApply.data(),
                                strnlen(operation.szApply.data(), operation.szApply.size() - 1));
    request.stApplyStr.set_szApplyStr(text);
}

void recommendations(AppStatusSvr::CReqFriendRecommPara& request, const TCMD_FRIEND_RECOMM& question,
                     const Sender&) {
    request.dwUin = question.dwUin;
    request.iScore = question.iScore;
}

void groupInvite(AppStatusSvr::CReqGroupInvite& request, const TCMD_FRIEND_GROUP_INVITE_REQ& invite,
                 const Sender& me) {
    request.dwUin = invite.dwUin;
    request.dwDstUin = invite.dwDstUin;
    // The place is where the sender is at this moment, not something the game hands over.
    request.iSvrID = me.serverId;
    request.iSceneID = me.sceneId;
    request.iRoomID = me.roomId;
}

void groupAnswer(AppStatusSvr::CReqOperGroupInvite& request,
                 const TCMD_FRIEND_GROUP_INVITE_CONFIRM_REQ& answer, const Sender&) {
    request.dwUin = answer.dwUin;
    request.dwSrcUin = answer.dwSrcUin;
    // Here the place comes from the answer, not from `me` as in `groupInvite`: the one who answers
    // may be in another room.
    request.iRoomID = answer.iRoomID;
    request.iSceneID = answer.iSceneID;
    request.iSvrID = answer.iSvrID;
    request.iOperID = answer.iOperID;
}

void gift(MailMsgPara::CReqPresentGiftToFriend& request, const TCMD_PRESENT_GIFT& gift, const Sender& me) {
    request.set_szM_szNickName(me.nick);
    request.set_szM_szAlbumURL(me.picture);
    request.iM_iItemID = gift.iItemID;
    request.dwM_uiDstUin = gift.dwDstUin;
}

void donation(SmartMsgPara::CRequestGiveDonnerPara& request, const TCMD_SEND_DONNER& donation,
              const Sender&) {
    // This record is read without a count: its list ends at the first 0, or with the array. Of 5,
    // 7, 0, 9 only 5 and 7 are sent.
    const auto end = std::ranges::find(donation.FriendUin, 0u);
    request.set_FriendUin({donation.FriendUin.begin(), end});
}

// --- items and the store

void goods(DBAssistSvr::CReqBuyGoods& request, const TCMD_GOODS_BUY_REQUEST& order, const Sender&) {
    // The braces fill the item by position, as id, kind of money and count. If the order of its
    // fields changes, the values change places without an error.
    for (const auto& goods : firstOf(order.astGoods, order.iGoodsCount))
        request.add_astGoodsItem() = {goods.iGoodsID, goods.iMoneyType, goods.iCount};
}

void chest(DBAssistSvr::CReqOpenChest& request, const TCMD_OPEN_CHEST& chest, const Sender&) {
    request.iItemID = chest.iItemID;
}

void avatar(DBAssistSvr::CReqSaveAvatar& request, const TCMD_UPDATE_FITONITEM& items, const Sender&) {
    // An empty list is sent as well, since a fill function without a result can't hold the request
    // back.
    request.set_AvatarInfo(firstOf(items.ItemID, items.iCount));
}

void coins(ZIVOBuyCoins::CReqBuyCoins& request, const TCMD_BUY_COINS& order, const Sender&) {
    request.iBuyCoins = order.iCoins;
}

void card(ZIVOBuyCard::CReqBuyCard& request, const TCMD_BUY_CARD& order, const Sender&) {
    request.iCardType = order.iCardType;
}

bool couponMarket(ZIVODianQuanMarket::CReqDQMarketPara& request, const TCMD_DQMARKET_REQ& order,
                  const Sender& me) {
    constexpr std::int32_t kBuy = 2;
    request.set_szTransparent("40");
    request.iCmdID = order.iCmdID;
    request.iGoodsID = order.iGoodsID;
    request.iCount = order.iCount;
    // Only a purchase needs the payment. Other commands go without, and so can't fail for want of
    // it.
    return order.iCmdID != kBuy || attachPayment(request, GetDiamondInfo(me));
}

void merge(LogicSvc_ItemOperation::CReqMergeFragment& request, const TCMD_MERGEFRAGMENT_REQ& order,
           const Sender&) {
    request.iItemID = order.iItemID;
    request.iItemCount = order.iItemCount;
}

bool sale(LogicSvc_ItemOperation::CReqSellItem& request, const TCMD_SellItem& order, const Sender& me) {
    request.iItemID = order.iItemID;
    request.iItemCount = order.iItemCount;
    // A sale always needs the payment, and is held back without it.
    return attachPayment(request, GetDiamondInfo(me));
}

void scoreCard(DBAssistSvr::CReqEquipCard& request, const TCMD_USE_SCORE_ITEM& card, const Sender&) {
    request.chOperType = static_cast<std::int8_t>(card.iOperType);
    request.iCardID = card.iCardID;
}

void clearScore(LogicSvc_ItemOperation::CReqZeroNegativeScore& request, const TCMD_USE_CLEAR_NEG_SCORE& card,
                const Sender&) {
    request.iItemID = card.iItemID;
    request.iScoreType = card.iScoreType;
}

// --- others

void newbieTask(LogicSvc_NewbieTask::CReqUpdateNewbieTask& request, const TCMD_QUERY_NEWBIE_INFO& task,
                const Sender&) {
    request.iFinnishedTime = task.iFinishedTime;
    request.iFinnishedFlag = task.iFinishedFlag;
}

void velmoEvent(AppStatusSvr::CReqVelmoEvent& request, const TCMD_REQ_VELMO_EVENT& event, const Sender&) {
    constexpr std::int32_t kShown = 8;
    request.iMsgType = kShown;
    request.iRemindedType = event.iRemindedType;
    // No answer is wanted, as with `onlineStatus`. The replies have no row for 14724.
    request.iNeedRsp = 0;
}

// Shared by `openInfo` and `setOpenInfo`, which must name the same field, or the client would read
// another than it writes.
constexpr std::int32_t kOpenInfo = 20018;

void openInfo(QuerySingleMirrorMsgPara::CReqSingleMirrorInfo& request, const Sender& me) {
    // A list of one, made from the single value. Both spans point to what outlives the call.
    request.set_Uin({&me.uin, 1});
    request.set_ElementFieldID({&kOpenInfo, 1});
}

void setOpenInfo(QuerySingleMirrorMsgPara::CReqSetSingleMirrorInfo& request, const TCMD_SET_OPEN_INFO& info,
                 const Sender&) {
    request.iElementFieldID = kOpenInfo;
    request.iElementFieldValue = info.iOpenInfo;
}

// Has no body and is used in `decltype` alone: it finds the wire record from the first parameter
// of a fill function. So that parameter decides what is sent, and a template has to be named with
// its arguments, as in `sender<...>`.
template <class Result, class Record, class... Others>
Record filledBy(Result (*)(Record&, Others...));

template <auto number, auto fill>
bool send(const CommunityRequest& row, const Request& request, const Sender& me, Link& link) {
    decltype(filledBy(fill)) record;
    // Comes first, so that the fill function has the last word and may take back what was written,
    // as `personalInfo` does.
    identify(record, me);
    const auto filled = [&] {
        // Fill functions come in two shapes: those that need nothing from the game take the record
        // and the sender, the others the game's record in between.
        if constexpr (requires { fill(record, me); })
            return fill(record, me);
        else
            return fill(record, *request.get(number), me);
    };
    // A fill function that returns nothing can't refuse. With one that returns false, nothing is
    // logged or sent.
    if constexpr (std::is_void_v<decltype(filled())>)
        filled();
    else if (!filled())
        return false;
    // Logged before it is sent, so that the log has it even when the link fails. What neither
    // spends nor brings stays out.
    if (effectOf(request) != Effect::None)
        note("asks " + std::to_string(number) + ": " + gemlo_pdx::summary(record));
    return link.send({.shMsgID = row.command, .service = row.service}, record);
}

// Who wants it, and what holds it back.
enum Kind {
    Query,       // the client asks or reports by itself; nothing
    LoneQuery,   // the client; an open one with its number
    Deed,        // the player; nothing
    OneAtATime,  // the player; an open one with its number
    NotTheSame,  // the player; an open one that says the same
};
using enum Effect;

// Some numbers are both.
template <auto number>
bool isQuery(const Request& request) {
    constexpr std::int32_t kQuery = 1;
    using Command = typename decltype(number)::Record;
    // The test is made at compile time. Records that have an `iCmdID` ask with 1, and any other
    // value makes them a deed.
    if constexpr (requires(Command& command) { command.iCmdID; })
        return request.get(number)->iCmdID == kQuery;
    // Without an `iCmdID` nothing in the record tells, and the `Kind` in the row decides alone.
    return false;
}

template <auto number>
bool isDeed(const Request& request) {
    // True for every record without an `iCmdID`, which is why `ask` gives this test only to the
    // kinds that belong to the player.
    return !isQuery<number>(request);
}

// Both requests must be of this number, or `get` wouldn't fit them. The caller sees to that.
template <auto number, Kind kind>
bool waits(const Request& request, const Request& open) {
    // A query neither waits nor keeps others waiting: one with `iCmdID` 1 may leave beside an open
    // claim with 2.
    if (isQuery<number>(request) || isQuery<number>(open)) return false;
    if constexpr (kind == NotTheSame) {
        using Command = typename decltype(number)::Record;
        // The comparison is by bytes. Padding could differ between two equal records and let the
        // same claim through twice, so a record with padding doesn't compile here.
        static_assert(std::has_unique_object_representations_v<Command>, "its padding may differ");
        // Every byte counts, also what stands behind the NUL of a text. Two claims for prizes 1
        // and 2 differ and may both be open.
        return std::memcmp(request.get(number), open.get(number), sizeof(Command)) == 0;
    }
    // `LoneQuery` and `OneAtATime` wait for any open request of the number, whatever it says.
    return true;
}

template <auto number, Effect what>
Effect effect(const Request& request) {
    // Asking for the price spends nothing, even in a row marked `Spends`.
    return isQuery<number>(request) ? None : what;
}

// Builds the functions of a row from its `Kind`. A null in place of `waits` means that nothing
// holds it back, a null in place of `isDeed` that the client asks by itself. The effect is
// independent of both: `CS_TAMBOHALL_VIP_EVENT` is a `Query` that still `Brings` when its `iCmdID`
// isn't 1.
template <auto number, auto fill, Kind kind = Query, Effect what = None>
constexpr CommunityRequest::Ask ask{
    number, send<number, fill>, kind == Query || kind == Deed ? nullptr : waits<number, kind>,
    kind == Query || kind == LoneQuery ? nullptr : isDeed<number>, effect<number, what>};

// What spends goes one at a time, even when the second order is a different one. Of what brings
// something, only the same claim waits, so several prizes can be fetched at once.
template <auto number, class Record, Effect what>
constexpr auto askActivity =
    ask<number, activity<Record, std::remove_const_t<typename decltype(number)::Record>>,
        what == Spends ? OneAtATime : NotTheSame, what>;

// Formations cost nothing, but another slot does.
Effect ofFormation(const Request& request) {
    return request.get(CS_TAMBOHALL_LAYOUT_FUNCTION)->iCmdID == kUnlock ? Spends : None;
}

// Which tutorial it is about is what the record says, whatever the number.
template <auto number>
bool sendNewbieTask(const CommunityRequest& row, const Request& request, const Sender& me, Link& link) {
    // A copy, since the rows are constants. Only the command changes, service and the rest stay.
    CommunityRequest told = row;
    // So a request under the number of the first tutorial goes out as 16072 when its `iVariant` is
    // 1.
    told.command = request.get(number)->iVariant == 0 ? 16090 : 16072;
    return send<number, newbieTask>(told, request, me, link);
}

// Each row holds the functions, then command and service. A number may stand here once, as the
// first hit is taken. Three rows are written out by hand: the two tutorials, which choose their
// command when sending and have no other functions, and the formations, whose effect depends on
// the command. Apart from 19604, 19706 and 14724, each command has a row among the replies too.
constexpr CommunityRequest kRequests[] = {
    {ask<CS_TAMBOHALL_QUERY_GAME_STATUS, sender<AppStatusSvr::CReqFetchPlayerGameStatus>>, 14712, 147},
    {ask<CS_TAMBOHALL_FETCH_MY_ITEM, sender<DBAssistSvr::CReqGetItemInfo>>, 15903, 160},
    {ask<CS_TAMBOHALL_QUERY_PERSONAL_INFO, personalInfo>, 16033, 160},
    {ask<CS_TAMBOHALL_QUERY_ONLINE_PLAYER_NUM, sceneOnline>, 19603, 196},
    {ask<CS_TAMBOHALL_QUERY_TASK_LIST, quests>, 19700, 197},
    {ask<CS_TAMBOHALL_QUERY_TASK_AWARD, questPrize, NotTheSame, Brings>, 16083, 160},
    {ask<CS_TAMBOHALL_NOTIFY_INVITE_FRIEND, questEvent>, 19706, 160},
    {ask<CS_TAMBOHALL_QUEST_HELLO, sender<Murnel::CReqQuestHelloFromClient>>, 19708, 197},
    {ask<CS_TAMBOHALL_BROADCAST_MSG, broadcasts>, 11016, 110},
    {ask<CS_TAMBOHALL_FETCH_MAIL, mail, LoneQuery>, 11001, 110},
    {ask<CS_TAMBOHALL_OPERATE_MAIL, mailClaim, NotTheSame, Brings>, 25001, 160},
    {ask<CS_TAMBOHALL_RECEVIE_ALL_MAIL, allMailClaim, OneAtATime, Brings>, 25002, 160},
    {ask<CS_TAMBOHALL_GET_GAME_FRIEND, sender<Murnel::CReqGetGameFriendPara>>, 12799, 160},
    {ask<CS_TAMBOHALL_OPER_GAME_FRIEND, friendOperation, NotTheSame>, 12798, 160},
    {ask<CS_TAMBOHALL_FRIEND_GROUP_INVITE, groupInvite, Deed>, 14715, 160},
    {ask<CS_TAMBOHALL_FRIEND_GROUP_INVITE_CONFIRM, groupAnswer, OneAtATime>, 14716, 160},
    {ask<CS_TAMBOHALL_FRIEND_RECOMM, recommendations>, 14723, 160},
    {ask<CS_TAMBOHALL_PRESENT_GIFT, gift, NotTheSame>, 24001, 160},
    {ask<CS_TAMBOHALL_GET_TO_FRIEND_LIMIT, sender<MailMsgPara::CReqFetchGiftMailLimit>>, 24002, 160},
    {ask<CS_TAMBOHALL_SEND_DONNER, donation, Deed>, 11820, 160},
    {{CS_TAMBOHALL_QUERY_NEWBIE_INFO, sendNewbieTask<CS_TAMBOHALL_QUERY_NEWBIE_INFO>}, 16090, 160},
    {{CS_TAMBOHALL_QUERY_FF_NEWBIE_INFO, sendNewbieTask<CS_TAMBOHALL_QUERY_FF_NEWBIE_INFO>}, 16072, 160},
    {ask<CS_TAMBOHALL_GOODS_PAY, goods, OneAtATime, Spends>, 16045, 160},
    {ask<CS_TAMBOHALL_OPEN_CHEST, chest, OneAtATime, Spends>, 16046, 160},
    {ask<CS_TAMBOHALL_FITON_ITEM, avatar, OneAtATime, Spends>, 15923, 159},
    {ask<CS_TAMBOHALL_BUY_COINS, coins, OneAtATime, Spends>, 16081, 160},
    {ask<CS_TAMBOHALL_BUY_CARD, card, OneAtATime, Spends>, 16082, 160},
    {ask<CS_TAMBOHALL_MERGE_FRAGMENT, merge, OneAtATime, Spends>, 16092, 160},
    {ask<CS_TAMBOHALL_DQ_MARKET, couponMarket, OneAtATime, Spends>, 16095, 160},
    {ask<CS_TAMBOHALL_USE_SCORE_ITEM, scoreCard, OneAtATime, Spends>, 15933, 159},
    {ask<CS_TAMBOHALL_USE_CLEAR_NEG_SCORE, clearScore, OneAtATime, Spends>, 16093, 159},
    {ask<CS_TAMBOHALL_SELL_ITEM, sale, OneAtATime, Spends>, 16099, 160},
    {ask<CS_TAMBOHALL_LOGIN_REWARD, loginReward, OneAtATime, Brings>, 16084, 160},
    {ask<CS_TAMBOHALL_VIP_EVENT, vipEvent, Query, Brings>, 16088, 160},
    {ask<CS_TAMBOHALL_QUERY_ALL_ACTIVITY, allActivities>, 16085, 160},
    {askActivity<CS_TAMBOHALL_ACC_LOGIN_ACTIVITY, CReqAccLoginActivity, Brings>, 16086, 160},
    {askActivity<CS_TAMBOHALL_SPEC_LOGIN_ACTIVITY, CReqSpecLoginActivity, Brings>, 16087, 160},
    {askActivity<CS_TAMBOHALL_VIP_LEVEL_ACTIVITY, CReqVipLvlActivity, Spends>, 16089, 160},
    {askActivity<CS_TAMBOHALL_CHARGE_ACTIVITY, CReqAccPayActivity, Brings>, 16091, 160},
    {askActivity<CS_TAMBOHALL_TICKET_ACTIVITY, CReqBuyDianQuanActivity, Spends>, 16094, 160},
    {ask<CS_TAMBOHALL_DIAMOND_ACTIVITY, diamonds, OneAtATime, Spends>, 16097, 160},
    {askActivity<CS_TAMBOHALL_KEY_EXCHANGE_ACTIVITY, CReqBexoExchangeActivity, Spends>, 16098, 160},
    {askActivity<CS_TAMBOHALL_LIMIT_TOTAL_CHARGE_ACTIVITY, CReqCommonAccPayActivity, Brings>, 16001, 160},
    {askActivity<CS_TAMBOHALL_COMMENT_ACTIVITY, CReqClientDrivenRewardActivity, Brings>, 16002, 160},
    {{CS_TAMBOHALL_LAYOUT_FUNCTION, send<CS_TAMBOHALL_LAYOUT_FUNCTION, layout>, nullptr,
      isDeed<CS_TAMBOHALL_LAYOUT_FUNCTION>, ofFormation},
     16096,
     160},
    {ask<CS_TAMBOHALL_UPDATE_ONLINE_STS, onlineStatus>, 19604, 160},
    {ask<CS_TAMBOHALL_SERVER_TIME, sender<AppStatusSvr::CReqGetServerTime>>, 14705, 147},
    {ask<CS_TAMBOHALL_QUERY_MATCH_INFO, sender<MatchSvr::CReqMatchInfoPara>>, 23001, 147},
    {ask<CS_TAMBOHALL_FETCH_ONLINE_LIST, players>, 14721, 160},
    {ask<CS_TAMBOHALL_BATCH_QUERY_PLAYER_STATUS, playerStatus>, 19609, 160},
    {ask<CS_TAMBOHALL_VELMO_EVENT, velmoEvent>, 14724, 147},
    {ask<CS_TAMBOHALL_QUERY_OPEN_INFO, openInfo>, 9914, 160},
    {ask<CS_TAMBOHALL_SET_OPEN_INFO, setOpenInfo, Deed>, 9915, 160},
};

}  // namespace

const CommunityRequest* findRequest(std::int32_t number) {
    const auto* found =
        std::ranges::find(kRequests, number, [](const CommunityRequest& row) { return row.ask.number; });
    // Null for a number that isn't meant for this server. The rows are constants, so the pointer
    // stays good.
    return found == std::end(kRequests) ? nullptr : found;
}

Effect effectOf(const Request& request) {
    const CommunityRequest* row = findRequest(request.number);
    // The tutorial rows have no effect function, so both the row and the function are tested.
    // Either one missing counts as `None`.
    return row && row->ask.effect ? row->ask.effect(request) : None;
}

}  // namespace game

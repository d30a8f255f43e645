/*
 * Turns an answer into a packed record with fixed offsets and hands it to a host's callback as
 * plain bytes. tellHost looks the answer's number up in kOther, and the row's function fetches the
 * typed record, converts it and returns whether the host has now heard enough. Where it returns
 * false, or no row exists, the answer's own bytes go out instead, except for one number that is
 * kept back. Converted records exist only until the callback returns, so a host must copy what it
 * wants to keep.
 */
#include "game/bridge/HostRecords.h"

#include <algorithm>
#include <bit>
#include <limits>
#include <memory>

#include "game/bridge/community/PersonalInfo.h"
#include "hall/community/messages/Ranks.h"
#include "messages/community/DBAssistSvr.h"
#include "messages/community/Pellor.h"
#include "messages/community/SmartMsgPara.h"
#include "messages/community/ZIVOBuyCard.h"
#include "messages/community/ZIVOBuyCoins.h"
#include "messages/room/BexoGameSvr.h"

namespace game {
namespace {

TCMD_NOTIFY_USERENTER enteredOf(const BexoGameSvr::TPlayerDetailInfoBXG& player) {
    return {.iPlayerID = player.iPlayerID,
            .dwPlayerUin = player.dwPlayerUin,
            .nPlayerStatus = player.nPlayerStatus,
            .nTableID = player.nTableID,
            .nSeatID = player.nSeatID,
            .chGender = player.chGender,
            .llMoney = player.llMoney,
            .szNick = player.text_szNick(),
            .szHeadUrl = player.text_szHeadUrl(),
            .iAccountType = player.iAccountType,
            .iClientType = player.iClientType};
}

// Whether he is a member there stands in bits among others.
TCMD_FRIEND_LIST::Friend friendOf(const SorvGame::_ResponseRelationRankPara::RankInfo& rank) {
    const auto& more = rank.m_stExData;
    // Gathers three flags in one number: the top bit of byte 0 becomes bit 0, the lowest bit of
    // byte 1 becomes bit 1, and the bit above that becomes bit 2. The bytes 0x80 and 2 give 1 | 0
    // | 4 = 5.
    const int identity =
        more.m_abIdent[0] >> 7 | (more.m_abIdent[1] & 1) << 1 | (more.m_abIdent[1] >> 1 & 1) << 2;
    return {.dwUin = rank.m_unUin,
            .iRank = rank.m_iRank,
            .iValue = rank.m_iValue,
            .iIdentity = identity,
            .szOpenID = rank.text_m_abOpenID(),
            .szNick = more.text_m_abNick(),
            .szAlbumUrl = more.text_m_abAlbumURL()};
}

// Fills the front of the array and returns how many slots it has used. The slots behind them keep
// the zeros of the fresh record that each caller passes. The list must not be longer than the 256
// slots.
std::int32_t copyItems(std::span<const DBAssistSvr::TItem> from, HostItems& to) {
    std::ranges::transform(from, to.begin(), [](const DBAssistSvr::TItem& item) {
        // srcType is not named here and so stays 0. The reserved bytes need a copy of their own,
        // because the target is an array and not text.
        TCMD_MYITEM mine{.nID = item.iID, .count = item.iCount, .validTime = item.iValidTime};
        std::ranges::copy(item.bytes_szReserved(), mine.reserved.begin());
        return mine;
    });
    return std::int32_t(from.size());
}

HostItemList itemsOf(const DBAssistSvr::CRspGetItemInfo& reply) {
    HostItemList list{.iResult = reply.iResult, .dwServerTime = reply.dwServerTime};
    list.iItemCount = copyItems(reply.list_astItem(), list.astItem);
    return list;
}

HostGoodsPay purchaseOf(const DBAssistSvr::CRspBuyGoods& reply) {
    HostGoodsPay bought{.iResult = reply.iResult};
    // iGoodsCount is both the next free slot and the final count. A goods entry of the reply also
    // has an iMoneyType, which the host's record has no field for.
    for (const auto& goods : reply.list_astGoodsItem())
        bought.astGoods[bought.iGoodsCount++] = {goods.iResult, goods.iGoodsID};
    bought.iItemCount = copyItems(reply.list_astItemInfo(), bought.astItem);
    return bought;
}

HostOpenChest chestOf(const DBAssistSvr::CRspOpenChest& reply) {
    // What the reply calls iItemID is the chest itself. The items found in it come from
    // astChestItemInfo, and the separate item list goes to astItem.
    HostOpenChest chest{.iResult = reply.iResult, .iChestID = reply.iItemID};
    for (const auto& content : reply.list_astChestItemInfo())
        chest.astContent[chest.iContentCount++] = {content.iItemID, content.iCount, content.iValidTime};
    chest.iItemCount = copyItems(reply.list_astItemInfo(), chest.astItem);
    return chest;
}

HostFitOn wornOf(const DBAssistSvr::CRspSaveAvatar& reply) {
    const auto items = reply.list_AvatarInfo();
    // Starts with all ids zero, so that the slots after iCount are defined when the whole array
    // goes out.
    decltype(HostFitOn::aiItemID) ids{};
    std::ranges::copy(items, ids.begin());
    return {.iResult = reply.iResult, .iCount = std::int32_t(items.size()), .aiItemID = ids};
}

HostBought coinsOf(const ZIVOBuyCoins::CRspBuyCoins& reply) {
    // The values go in by position, so their order must be that of HostBought. Two swapped 32-bit
    // amounts would still compile.
    return {reply.iResult,   reply.dwSrcUin,     reply.iDiamondPay,
            reply.iCoinsAdd, reply.iLeftDiamond, reply.llLeftCoins};
}

HostBought cardOf(const ZIVOBuyCard::CRspBuyCard& reply) {
    return {reply.iResult,  reply.dwSrcUin,     reply.iDiamondPay,
            reply.iCoinAdd, reply.iLeftDiamond, reply.llLeftCoin};
}

TCMD_SCENE_ONLINE_NUM onlineOf(const Pellor::CRspGetSceneOnlinePara& reply) {
    TCMD_SCENE_ONLINE_NUM online{.iResult = reply.iResult, .nNum = reply.nNum};
    // to_array takes its length from the reply's array, so this compiles only while both sides
    // have 32 entries. All 32 are copied, whatever nNum says.
    online.OnlineType = std::to_array(reply.OnlineType);
    online.OnlineTypeID = std::to_array(reply.OnlineTypeID);
    online.PlayerNum = std::to_array(reply.PlayerNum);
    return online;
}

TCMD_DONNER_RESULT giftsOf(const SmartMsgPara::CResponseGiveDonnerPara& reply) {
    // iNodeNum is taken from the reply and not counted here; the gifts that are not filled below
    // stay zero.
    TCMD_DONNER_RESULT gifts{reply.iLeftNum, reply.iMaxNum, reply.iNodeNum};
    std::ranges::transform(reply.list_astDonnerInfo(), gifts.astDonner.begin(), [](const auto& gift) {
        return TCMD_DONNER_RESULT::Donner{gift.dwUin, gift.iValue};
    });
    return gifts;
}

// Their profile has no room for more.
std::int32_t cut(std::int64_t value) {
    // The range is the same on both sides of zero, so the lowest result is -2147483647. An amount
    // of 5000000000 becomes 2147483647 instead of wrapping round to some unrelated number.
    constexpr std::int64_t kMost = std::numeric_limits<std::int32_t>::max();
    return static_cast<std::int32_t>(std::clamp(value, -kMost, kMost));
}

template <class Record>
auto bytesOf(const Record& record) {
    // The result has exactly the size of the record, so a field of another length does not accept
    // it and a changed record is noticed when compiling. Records with strings in them cannot be
    // converted this way at all.
    return std::bit_cast<std::array<std::uint8_t, sizeof record>>(record);
}

// Both texts are pointers into the strings of info, not copies, so the result must not outlive the
// answer it was made from. The record type for played is named outright to take just that part of
// info. Reserved fields are not mentioned and stay zero.
HostLoginInfo profileOf(const TCMD_LOGIN_INFO& info) {
    return {
        .dwUin = info.dwUin,
        .iAccountType = info.iAccountType,
        .iPlayInfoResult = info.iPlayInfoResult,
        .shPlayerID = info.shPlayerID,
        .cGender = info.cGender,
        .iRspQueryFlag = info.iRspQueryFlag,
        .iBeanAmt = cut(info.llBeanAmt),
        .iDiamond = info.iDiamond,
        .strNickName = info.strNickName.c_str(),
        .strFaceUrl = info.strFaceUrl.c_str(),
        .iAvatarCount = info.iAvatarCount,
        .iAvatarID = info.iAvatarID,
        .iPlayerLvl = info.iPlayerLvl,
        .iSuperLvl = info.iSuperLvl,
        .iExp = cut(info.llExp),
        .played = bytesOf<PlayRecord>(info),
        .iDailyTotalTimes = info.iDailyTotalTimes,
        .iDailyWinTimes = info.iDailyWinTimes,
        .iLastPlayTime = info.iLastPlayTime,
        .iSceneNum = info.iSceneNum,
        .astSceneInfoData = bytesOf(info.astSceneInfoData),
        .iWinWeekInc = info.iWinWeekInc,
        .iMoneyWeekInc = info.iMoneyWeekInc,
        .iFFQWinWeekInc = info.iFFQWinWeekInc,
        .iFFQMoneyWeekInc = info.iFFQMoneyWeekInc,
        .iVipLvl = info.iVipLvl,
        .iVipValue = info.iVipValue,
        .iVipDianQuan = info.iVipDianQuan,
        .iZankVipFlag = info.iZankVipFlag,
        .iOnlineStatus = info.iOnlineStatus,
        .iOpenInfo = info.iOpenInfo,
        .stBestRecord = bytesOf(info.stBestRecord),
        .stMatchInfo = bytesOf(info.stMatchInfo),
    };
}

// False: it is another record with the same number.
template <auto number, auto recordOf>
bool tellAs(const Answer& answer, HostCallback callback) {
    // get yields null when the answer carries another type of record under this number. tellHost
    // then passes the bytes on as they are.
    const auto* own = answer.get(number);
    if (!own) return false;
    // The larger of these records take over 6000 bytes, so they are made on the heap and not on
    // the stack. The pointer also frees the record once the callback has returned.
    const auto record = std::make_unique<decltype(recordOf(*own))>(recordOf(*own));
    callback(sizeof *record, number, record.get());
    return true;
}

// The record of the ranks themselves follows.
bool tellFriends(const Answer& answer, HostCallback callback) {
    constexpr unsigned long kLength = 8;  // hosts find the end by themselves
    const auto* ranks = answer.get(SC_TAMBOHALL_RELATION_RANK);
    // Without a good result there is no list to tell, and the host gets the ranks' own record
    // alone, with the result in it.
    if (!ranks || ranks->m_shResultID != 0) return false;
    const auto list = std::make_unique<TCMD_FRIEND_LIST>();
    // Hosts read these eight by position: m_iMyRank is the fifth, at offset 2 + 4 * 4 = 18.
    list->aiHeader = {std::int32_t(ranks->m_unUin),
                      ranks->m_iAccountType,
                      ranks->m_iGameID,
                      ranks->m_iRankID,
                      ranks->m_iMyRank,
                      ranks->m_iAllFriendsCount,
                      ranks->m_iRankingStart,
                      ranks->m_iRankingEnd};
    // iCount grows with each friend and ends as the number of used slots, of which there are 60.
    for (const auto& rank : ranks->list_m_stRankInfo()) list->astFriends[list->iCount++] = friendOf(rank);
    list->iReserved = ranks->m_iReserved;
    callback(kLength, SC_TAMBOHALL_FRIEND_LIST, list.get());
    // False even after success, so that tellHost goes on and sends the ranks too.
    return false;
}

// One row for each number whose record a host gets in another form. Each conversion is bound when
// compiling, so tellAs needs no switch over types. A number without a row goes out unchanged.
constexpr struct {
    std::int32_t number;
    bool (*tell)(const Answer& answer, HostCallback callback);
} kOther[] = {
    {SC_TAMBOHALL_USER_ENTER, tellAs<SC_TAMBOHALL_USER_ENTER, enteredOf>},
    {SC_TAMBOHALL_USER_LIST, tellAs<SC_TAMBOHALL_USER_LIST, enteredOf>},
    {SC_TAMBOHALL_RELATION_RANK, tellFriends},
    {SC_TAMBOHALL_LOGIN_INFO, tellAs<SC_TAMBOHALL_LOGIN_INFO, profileOf>},
    {SC_TAMBOHALL_PERSONAL_INFO, tellAs<SC_TAMBOHALL_PERSONAL_INFO, profileOf>},
    {SC_TAMBOHALL_FETCH_MY_ITEM, tellAs<SC_TAMBOHALL_FETCH_MY_ITEM, itemsOf>},
    {SC_TAMBOHALL_GOODS_PAY, tellAs<SC_TAMBOHALL_GOODS_PAY, purchaseOf>},
    {SC_TAMBOHALL_OPEN_CHEST, tellAs<SC_TAMBOHALL_OPEN_CHEST, chestOf>},
    {SC_TAMBOHALL_FITON_ITEM, tellAs<SC_TAMBOHALL_FITON_ITEM, wornOf>},
    {SC_TAMBOHALL_BUY_COINS, tellAs<SC_TAMBOHALL_BUY_COINS, coinsOf>},
    {SC_TAMBOHALL_BUY_CARD, tellAs<SC_TAMBOHALL_BUY_CARD, cardOf>},
    {SC_TAMBOHALL_ONLINE_PLAYER_NUM, tellAs<SC_TAMBOHALL_ONLINE_PLAYER_NUM, onlineOf>},
    {SC_TAMBOHALL_SEND_DONNER, tellAs<SC_TAMBOHALL_SEND_DONNER, giftsOf>},
};

}  // namespace

void tellHost(const Answer& answer, HostCallback callback) {
    // Gives the end of the table if no row has the number, and that must be checked before the row
    // is used.
    const auto* other = std::ranges::find(kOther, answer.number, [](const auto& row) { return row.number; });
    // A row may decline: SC_TAMBOHALL_SEND_DONNER shares its number with a web result, which must
    // still reach the host below.
    if (other != std::end(kOther) && other->tell(answer, callback)) return;
    if (answer.number == SC_TAMBOHALL_CENTER_CONTROL) return;          // for the game's own client
    const bool findTheEnd = answer.number == SC_TAMBOHALL_LEAVE_ROOM;  // by themselves, as they always have
    // Here the host gets the answer's own bytes with their true size, or with 0 where it finds the
    // end itself.
    callback(findTheEnd ? 0 : answer.size, static_cast<unsigned long>(answer.number), answer.bytes());
}

}  // namespace game

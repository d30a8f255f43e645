// What a host of its own (ZelSDK.h) is told in other records than the game. Nearly all records are plain bytes that lie the
// same everywhere, and go to both; these have C++ strings, or more than hosts know.
//
//     tellHost(answer, callback);
#pragma once

#include <array>
#include <cstdint>

#include "game/bridge/HallRecords.h"
#include "game/bridge/Parcel.h"
#include "game/settings/player/PlayRecord.h"

namespace game {

#pragma pack(push, 1)

// With a packing of 1 nothing is filled in between fields: three 16-bit numbers and a byte put
// llMoney at offset 15. Moving or widening a field shifts all that follow it.
struct TCMD_NOTIFY_USERENTER {  // SC_TAMBOHALL_USER_ENTER, SC_TAMBOHALL_USER_LIST
    std::int32_t iPlayerID = 0;
    std::uint32_t dwPlayerUin = 0;
    std::int16_t nPlayerStatus = 0;
    std::int16_t nTableID = 0;
    std::int16_t nSeatID = 0;
    std::int8_t chGender = 0;
    std::int64_t llMoney = 0;
    PlacedText<64> szNick{};
    PlacedText<278> szHeadUrl{};
    std::int32_t iAccountType = 0;
    std::int32_t iClientType = 0;
};
// Holds the layout in place: 23 bytes of numbers, 64 and 278 of text, then two more numbers of 4
// bytes make 373.
static_assert(sizeof(TCMD_NOTIFY_USERENTER) == 373);

// Who is best among the friends at the player's messaging service.
struct TCMD_FRIEND_LIST {  // SC_TAMBOHALL_FRIEND_LIST, just before SC_TAMBOHALL_RELATION_RANK
    // One friend takes 539 bytes, so friend n starts at 42 + 539 * n. Within it the nickname is at
    // 56 and the album address at 288.
    struct Friend {
        std::uint32_t dwUin = 0;
        std::int32_t iRank = 0;
        std::int32_t iValue = 0;
        std::int32_t iIdentity = 0;
        PlacedText<40> szOpenID{};
        PlacedText<232> szNick{};
        PlacedText<251> szAlbumUrl{};
    };
    // Stays 0, because a list is made only from ranks whose result is 0.
    std::int16_t nResultID = 0;
    // In order: player, account type, game, rank list, own rank, count of all friends, first and
    // last place of the ranking.
    std::array<std::int32_t, 8> aiHeader{};
    // How many of the 60 entries are filled, while the header holds the count of all friends.
    std::int32_t iCount = 0;
    std::int32_t iReserved = 0;
    std::array<Friend, 60> astFriends{};
};
static_assert(sizeof(TCMD_FRIEND_LIST::Friend) == 539 && offsetof(TCMD_FRIEND_LIST, astFriends) == 42);

// Takes 24 bytes, so 256 of them make the 6144 that the sizes below contain.
struct TCMD_MYITEM {
    std::int32_t nID = 0;
    std::int32_t count = 0;
    std::int32_t validTime = 0;
    std::array<std::uint8_t, 8> reserved{};
    std::int32_t srcType = 0;
};
using HostItems = std::array<TCMD_MYITEM, 256>;

// The items start at 12, right after three numbers, and 12 + 6144 gives 6156.
struct HostItemList {  // SC_TAMBOHALL_FETCH_MY_ITEM
    std::int32_t iResult = 0;
    std::int32_t iItemCount = 0;
    std::uint32_t dwServerTime = 0;
    HostItems astItem{};
};
static_assert(sizeof(HostItemList) == 6156);

struct HostGoodsPay {  // SC_TAMBOHALL_GOODS_PAY
    struct Goods {
        std::int32_t iResult = 0, iGoodsID = 0;
    };
    std::int32_t iResult = 0;
    std::int32_t iGoodsCount = 0;
    // All eight slots are sent even if one is used, which keeps iItemCount at 8 + 8 * 8 = 72 and
    // the items at 76.
    std::array<Goods, 8> astGoods{};
    std::int32_t iItemCount = 0;
    HostItems astItem{};
};
static_assert(sizeof(HostGoodsPay) == 6220);

struct HostOpenChest {  // SC_TAMBOHALL_OPEN_CHEST
    struct Content {
        std::int32_t iItemID = 0, iCount = 0, iValidTime = 0;
    };
    std::int32_t iResult = 0;
    std::int32_t iChestID = 0;
    std::int32_t iContentCount = 0;
    // Sixteen entries of 12 bytes put iItemCount at 204 and the items at 208.
    std::array<Content, 16> astContent{};
    std::int32_t iItemCount = 0;
    HostItems astItem{};
};
static_assert(sizeof(HostOpenChest) == 6352);

struct HostFitOn {  // SC_TAMBOHALL_FITON_ITEM
    std::int32_t iResult = 0;
    std::int32_t iCount = 0;
    std::array<std::int32_t, 32> aiItemID{};
};
static_assert(sizeof(HostFitOn) == 136);

// Coins and cards share this form, though their replies name the coin fields differently.
struct HostBought {  // SC_TAMBOHALL_BUY_COINS, SC_TAMBOHALL_BUY_CARD
    std::int32_t iResult = 0;
    std::uint32_t dwUin = 0;
    std::int32_t iDiamondPay = 0;
    std::int32_t iCoinsAdd = 0;
    std::int32_t iLeftDiamond = 0;
    // At offset 20, which is no multiple of 8, so a host has to read it in a way that allows for
    // that.
    std::int64_t llLeftCoins = 0;
};
static_assert(sizeof(HostBought) == 28);

struct TCMD_SCENE_ONLINE_NUM {  // SC_TAMBOHALL_ONLINE_PLAYER_NUM
    std::int32_t iResult = 0;
    std::int16_t nNum = 0;
    // Three parallel arrays: entry i of each belongs together. They start at 6, 134 and 262.
    std::array<std::int32_t, 32> OnlineType{}, OnlineTypeID{}, PlayerNum{};
};
static_assert(sizeof(TCMD_SCENE_ONLINE_NUM) == 390);

struct TCMD_DONNER_RESULT {  // SC_TAMBOHALL_SEND_DONNER
    struct Donner {
        std::uint32_t dwUin = 0;
        std::int32_t iValue = 0;
    };
    std::int32_t iLeftNum = 0, iMaxNum = 0, iNodeNum = 0;
    std::array<Donner, 60> astDonner{};
};
static_assert(sizeof(TCMD_DONNER_RESULT) == 492);

// SC_TAMBOHALL_LOGIN_INFO, SC_TAMBOHALL_PERSONAL_INFO. PersonalInfo.h tells what is what. The two texts end at a NUL and
// are there during the call only.
struct HostLoginInfo {
    std::uint8_t reserved1 = 0;
    std::uint32_t dwUin = 0;
    std::int32_t iAccountType = 0, iPlayInfoResult = 0;
    std::int16_t shPlayerID = 0;
    std::uint8_t reserved2 = 0;
    std::int8_t cGender = 0;
    // Shrinks as pointers grow, 45 bytes with 4-byte pointers and 37 with 8-byte ones, so that
    // iAvatarCount lies at 82 on both. Only the fields from iRspQueryFlag to the two pointers
    // move.
    std::array<std::uint8_t, 53 - 2 * sizeof(char*)> reserved3{};
    std::uint32_t iRspQueryFlag = 0;
    std::int32_t iBeanAmt = 0, iDiamond = 0;
    const char *strNickName = "", *strFaceUrl = "";
    std::int32_t iAvatarCount = 0, iAvatarID = 0;
    std::int32_t iPlayerLvl = 0, iSuperLvl = 0, iExp = 0;
    // Starts at 102 and must be 52 bytes long for the total of 848 to come out.
    std::array<std::uint8_t, sizeof(PlayRecord)> played{};
    std::int32_t iDailyTotalTimes = 0, iDailyWinTimes = 0, iLastPlayTime = 0, iSceneNum = 0;
    // Four scenes of 36 bytes each, passed on without being taken apart.
    std::array<std::uint8_t, 4 * 36> astSceneInfoData{};
    std::array<std::uint8_t, 34> reserved4{};
    std::int32_t iWinWeekInc = 0, iMoneyWeekInc = 0, iFFQWinWeekInc = 0, iFFQMoneyWeekInc = 0;
    std::int32_t iVipLvl = 0, iVipValue = 0, iVipDianQuan = 0, iZankVipFlag = 0;
    std::int32_t iOnlineStatus = 0, iOpenInfo = 0;
    std::array<std::uint8_t, 128> stBestRecord{};
    std::array<std::uint8_t, 332> stMatchInfo{};
};
static_assert(sizeof(HostLoginInfo) == 848);

#pragma pack(pop)

using HostCallback = void (*)(unsigned long length, unsigned long id, void* record);
// Calls back before it returns, and twice for a good list of ranks. The record is lent for the
// call alone.
void tellHost(const Answer& answer, HostCallback callback);

}  // namespace game

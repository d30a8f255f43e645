// What a game from outside is told of its room: one block for each thing that happens, in the machine's byte order. It
// reads the blocks by offset, so none of these may move.
//
//     void OnOtherMsg(std::int32_t id, BytesView block) override {
//         if (id == SC_USER_ENTER) enter(*readPayload<_tagPlayerInfo>(block));
#pragma once

#include <cstddef>
#include <cstdint>
#include <cstring>
#include <memory>
#include <type_traits>

#include "hall/platform/crypto/Bytes.h"
#include "messages/room/BexoGameSvr.h"

namespace SorvGame {

enum TamboHallOtherCmd : std::uint8_t {
    SC_USER_ENTER = 2,             // _tagPlayerInfo
    SC_USER_EXIT = 3,              // RoomEventInfo
    SC_USER_READY = 14,            // RoomEventInfo; after my own request a ReadyInfo
    SC_CANCEL_VIEW_SEAT = 163,     // _tagPlayerInfoArray of one
    SC_USER_ENTER_PRIVATE = 164,   // as 2, in a private room
    SC_USER_EXIT_PRIVATE = 165,    // as 3, there
    SC_USER_LIST_PRIVATE = 166,    // as 171, there
    SC_USER_LIST = 171,            // _tagPlayerInfoArray: who sits at my table
    SC_MONEY_CHANGE = 172,         // MoneyChangeInfo
    SC_VIEW_SEAT = 173,            // _tagPlayerInfoArray: who looks on
    SC_USER_RELOGIN = 174,         // RoomEventInfo
    SC_USER_OFFLINE = 175,         // RoomEventInfo
    SC_GAME_START = 176,           // RoomEventInfo
    SC_GAME_END = 177,             // RoomEventInfo
    SC_KICKED = 178,               // RoomEventInfo
    SC_CALL_PLAYER = 179,          // CallPlayerInfo
    TC_RECONNECT_MAINSVR = 180,    // eumReconnect
    SC_CHANGE_ITEM = 188,          // ItemChangeInfo
    SC_PRESENT_BEAN_FAILED = 190,  // RoomEventInfo
    SC_RCMD_BUY_COMMODITY = 191,   // uint32 type
    SC_LOGOUT_MAINSVR = 192,       // int32; never from this hall
    SC_HEART_COUNT = 194,          // HeartCountInfo
    SC_APPOINTMENT_KEY = 195,      // BexoGameSvr::TAppointmentKey
    SC_USE_ITEM_RESULT = 196,      // int32 item
    SC_GROUP_MEMBER_READY = 197,   // uint32 uin
    SC_GROUP_READY = 198,          // BexoGameSvr::CNotifyGroupReadyPara
    SC_GROUP_PLAYER_EVENT = 199,   // BexoGameSvr::CNotifyGroupPlayerEventPara
};

// A block always comes whole, with zeros behind its payload.
struct OtherMsgBlock {
    std::uint8_t byID = 0;
    std::int32_t iReserved = 0;
    std::int32_t iDataLen = 0;
    std::int32_t iResult = 0;
    std::uint8_t abData[65536]{};
};
static_assert(sizeof(OtherMsgBlock) == 65552 && offsetof(OtherMsgBlock, iDataLen) == 8 &&
              offsetof(OtherMsgBlock, iResult) == 12 && offsetof(OtherMsgBlock, abData) == 16);

struct RoomEventInfo {
    std::int32_t iPlayerID = -1;
    std::int16_t nRoomID = -1;
    std::int16_t nTableID = -1;
    std::int16_t nSeatID = -1;
    std::int16_t nReason = -1;  // why he stood up
};
static_assert(sizeof(RoomEventInfo) == 12);

struct ReadyInfo {
    RoomEventInfo player{};
    std::int16_t nResultStrLen = 0;
    std::int8_t szResultStr[512]{};
    PDX_BYTES(std::int8_t, szResultStr, 512, nResultStrLen)
};
static_assert(offsetof(ReadyInfo, nResultStrLen) == 12 && offsetof(ReadyInfo, szResultStr) == 14);

struct MoneyChangeInfo {
    std::int32_t iPlayerID = -1;
    std::int16_t nTableID = -1;
    std::int16_t nSeatID = -1;
    std::int16_t nMoneyChangeReason = 0;
    std::int64_t llMoneyChangeValue = 0;
    std::int64_t llMoneyCurValue = 0;
};
static_assert(sizeof(MoneyChangeInfo) == 32 && offsetof(MoneyChangeInfo, nMoneyChangeReason) == 8 &&
              offsetof(MoneyChangeInfo, llMoneyChangeValue) == 16);

struct ItemChangeInfo {
    std::int32_t iPlayerID = -1;
    std::int16_t nTableID = -1;
    std::int16_t nSeatID = -1;
    std::int16_t nItemChangeReason = 0;
    std::int32_t iItemChangeCount = 0;
    std::int32_t iItemCurCount = 0;
    std::int32_t iItemID = 0;
    std::int64_t llReserved = 0;
};
static_assert(sizeof(ItemChangeInfo) == 32 && offsetof(ItemChangeInfo, iItemChangeCount) == 12);

struct CallPlayerInfo {
    std::int16_t nNotifyMsgType = 0;
    std::int32_t nNotifyMsgLen = 0;
    std::int8_t szNotifyMsg[1024]{};
};
static_assert(sizeof(CallPlayerInfo) == 1032 && offsetof(CallPlayerInfo, nNotifyMsgLen) == 4);

struct HeartCountInfo {
    std::int32_t iPlayerID = -1;
    std::int16_t nTableID = -1;
    std::int16_t nSeatID = -1;
    std::int16_t nHeartCount = 0;
};
static_assert(sizeof(HeartCountInfo) == 12);

struct _tagPlayerInfo {
    std::int32_t iPlayerID = 0;
    std::uint32_t dwPlayerUin = 0;
    std::uint32_t dwUinLookOn = 0;  // the player whom a viewer looks at
    std::int16_t nPlayerStatus = 0;
    std::int16_t nTableID = 0;
    std::int16_t nSeatID = 0;
    std::int16_t nNickLen = 0;
    std::int8_t szNick[64]{};
    PDX_BYTES(std::int8_t, szNick, 64, nNickLen)
    std::int8_t chAge = 0;
    std::int8_t chGender = 0;
    std::int32_t iLevel = 0;
    std::uint32_t dwExperience = 0;
    std::int64_t llMoney = 0;
    std::int16_t nHeartCount = 0;
    std::int32_t iAvatarID = 0;
    std::int32_t iAvatarLevel = 0;
    std::int32_t iAvatarSkillNum = 0;
    std::int32_t avatarSkillID[32]{};
    std::int32_t iClientType = 0;
    std::int32_t iAccountType = 0;
    std::int16_t nHeadUrlLen = 0;
    std::int8_t szHeadUrl[256]{};
    PDX_BYTES(std::int8_t, szHeadUrl, 256, nHeadUrlLen)
    std::int64_t llScore = 0;
    std::int16_t nIdentLen = 0;
    std::int8_t szIdentInfo[64]{};
    std::int32_t iUsingFaceItemID = 0;
    BexoGameSvr::TPlayerDetailTLV stPlayerDetailTLV{};
};
static_assert(sizeof(_tagPlayerInfo) == 1632 && offsetof(_tagPlayerInfo, nPlayerStatus) == 12 &&
              offsetof(_tagPlayerInfo, szNick) == 20 && offsetof(_tagPlayerInfo, chGender) == 85 &&
              offsetof(_tagPlayerInfo, iLevel) == 88 && offsetof(_tagPlayerInfo, llMoney) == 96 &&
              offsetof(_tagPlayerInfo, iAvatarID) == 108 && offsetof(_tagPlayerInfo, iClientType) == 248 &&
              offsetof(_tagPlayerInfo, szHeadUrl) == 258 && offsetof(_tagPlayerInfo, llScore) == 520 &&
              offsetof(_tagPlayerInfo, szIdentInfo) == 530 &&
              offsetof(_tagPlayerInfo, iUsingFaceItemID) == 596 &&
              offsetof(_tagPlayerInfo, stPlayerDetailTLV) == 600);

struct _tagPlayerInfoArray {
    std::int32_t count = 0;
    _tagPlayerInfo playerInfo[9]{};
};
static_assert(sizeof(_tagPlayerInfoArray) == 14696 && offsetof(_tagPlayerInfoArray, playerInfo) == 8);

// What the game reads as an image of the record.
static_assert(sizeof(BexoGameSvr::TAppointmentKey) == 130 &&
              sizeof(BexoGameSvr::CNotifyGroupReadyPara) == 40 &&
              sizeof(BexoGameSvr::CNotifyGroupPlayerEventPara) == 12 &&
              sizeof(BexoGameSvr::CNotifyTableMsgsParaBXG) == 1108);

// On the heap, as all that is large here: a phone's threads have small stacks.
template <class Payload>
std::unique_ptr<OtherMsgBlock> blockOf(std::uint8_t id, const Payload& payload, std::int32_t result = 0) {
    static_assert(std::is_trivially_copyable_v<Payload> && sizeof payload <= sizeof OtherMsgBlock::abData);
    auto block = std::make_unique<OtherMsgBlock>();
    block->byID = id;
    block->iDataLen = sizeof payload;
    block->iResult = result;
    std::memcpy(block->abData, &payload, sizeof payload);
    return block;
}

// That there was no answer to a request of the game.
inline std::unique_ptr<OtherMsgBlock> unansweredBlock(std::int32_t id) {
    auto block = std::make_unique<OtherMsgBlock>();
    block->byID = static_cast<std::uint8_t>(id);
    block->iResult = -1;
    return block;
}

inline BytesView bytesOf(const OtherMsgBlock& block) {
    return {reinterpret_cast<const std::uint8_t*>(&block), sizeof block};
}

// A copy of what the block holds; zeros where it ends too early.
template <class Payload>
std::unique_ptr<Payload> readPayload(BytesView block) {
    auto payload = std::make_unique<Payload>();
    constexpr std::size_t kHead = offsetof(OtherMsgBlock, abData);
    if (block.size() >= kHead + sizeof(Payload)) std::memcpy(payload.get(), block.data() + kHead, sizeof(Payload));
    return payload;
}

}  // namespace SorvGame

// What goes along with requests to the hall and with its answers. TamboHallIds.def tells which record belongs to which
// number. Hosts read and write these by offset (ZelSDK.h), so nothing in them may move.
#pragma once

#include <algorithm>
#include <array>
#include <concepts>
#include <cstddef>
#include <cstdint>
#include <cstring>
#include <span>
#include <string_view>

namespace game {

// A text in its place. It ends there or at a NUL; what is too long is cut.
template <std::size_t capacity>
struct PlacedText {
    std::array<char, capacity> bytes{};

    PlacedText() = default;
    template <std::convertible_to<std::string_view> Text>
    PlacedText(const Text& text) {
        std::string_view(text).copy(bytes.data(), capacity);
    }
    operator std::string_view() const { return {bytes.data(), strnlen(bytes.data(), capacity)}; }
};

// The server's word on why something failed, behind its length.
struct ResultText {
    std::int16_t nLength = 0;
    PlacedText<512> szText{};

    ResultText() = default;
    ResultText(std::string_view text)
        : nLength(static_cast<std::int16_t>(std::min(text.size(), sizeof szText))), szText(text) {}
    operator std::string_view() const { return szText; }
};

// What a record has behind its other fields: as many bytes as it says, and has room for.
template <class Record>
std::span<const std::uint8_t> dataOf(const Record& record) {
    return std::span(record.abyData)
        .first(std::clamp<std::int32_t>(record.iDataLen, 0, record.abyData.size()));
}
template <class Record>
void setData(Record& record, std::span<const std::uint8_t> data) {
    record.iDataLen = std::int32_t(std::min(data.size(), record.abyData.size()));
    std::copy_n(data.begin(), record.iDataLen, record.abyData.begin());
}

#pragma pack(push, 1)

// --- requests

struct TCMD_INIT {
    std::int32_t iGameID = 0;
};

struct TCMD_AUTH {
    std::uint8_t byFlag = 0;
};

struct TCMD_QUERY_MONEY {
    std::uint32_t dwUin = 0;
};

struct TCMD_QUERY_ONLINE_NUMBER {
    std::int32_t iGameID = 0;
};

// The address ends at a NUL, and hosts may end the record there.
struct TCMD_HTTP_REQUEST {
    std::int32_t iDataLen = 0;
    std::array<std::uint8_t, 512> abyData{};
    PlacedText<1024> szUrl{};
};
static_assert(offsetof(TCMD_HTTP_REQUEST, szUrl) == 516);

// An account of a messaging service. Each text ends at a NUL, and what is too long for its place is cut. The whole
// record proves the account: never log it.
struct TCMD_LOGIN {
    enum Platform : std::uint8_t { Lurvi = 1, Zank = 2, Other = 3 };
    std::uint8_t byPlatform = Other;
    std::array<char, 129> szOpenID{};
    std::array<char, 1025> szAccessToken{};
    std::array<char, 129> szPf{};
    std::array<char, 129> szPfKey{};
    std::array<char, 1025> szPayToken{};
};
static_assert(sizeof(TCMD_LOGIN) == 2438);

// Never log it either.
struct TCMD_PC_LOGIN {
    std::array<char, 20> szAccount{};
    std::array<char, 20> szPassword{};
};

struct TCMD_ENTER_GAME {
    std::uint32_t dwSceneID = 0;  // 0: the last one played in
    std::uint32_t dwInviteUin = 0;
    std::int32_t iMatchID = -1;
};

struct TCMD_ENTER_FRIEND_INVITE_ROOM {
    std::int16_t shSvrID = 0;
    std::int16_t shRoomID = 0;
    std::uint32_t dwSceneID = 0;
    std::uint32_t dwInviteUin = 0;
    std::int32_t iMatchID = -1;
};

// In the game's own format, game/board/messages.
struct TCMD_SEND_GAME_MSG {
    std::int32_t iDataLen = 0;
    std::array<std::uint8_t, 1024> abyData{};
};

struct TCMD_SEND_CHAT_MSG {
    std::int32_t iTableID = 0;
    std::int32_t iPlayerID = 0;
    std::int32_t iTalkID = 1;
    std::int32_t iType = 1;
    std::int32_t iDataLen = 0;
    std::array<std::uint8_t, 1024> abyData{};
};

// --- answers

struct TCMD_LOGIN_FAILED {
    std::int32_t iStage = 0;  // SorvGame::LOGIN_STAGE: how far it came
};

struct TCMD_AUTH_OK {
    std::uint32_t dwUin = 0;
    PlacedText<512> szSavePath{};
};

struct TCMD_ENTER_ROOM_FAILED {
    std::uint32_t dwResultID = 0;
    ResultText stResult{};
    std::int32_t iPlayerID = 0;
};
static_assert(sizeof(TCMD_ENTER_ROOM_FAILED) == 522);

// The player's last game is not over. CS_TAMBOHALL_DEBLOCK_ROOM brings him back to it.
struct TCMD_ROOM_LOCKED {
    std::int32_t iKind = 0;  // 1 found out on the search for a room, 2 at its door
    std::uint32_t dwSceneID = 0;
};

struct TCMD_SIT_DOWN_FAILED {
    std::uint32_t dwResultID = 0;
    ResultText stResult{};
};

// 0 none, 1 Wi-Fi, 2 to 4 the generations of the phone's network, 5 not known
struct TCMD_NETWORK_CHANGED {
    std::int32_t iOldType = 0;
    std::int32_t iNewType = 0;
};

struct TCMD_LEAVE_ROOM {
    std::int32_t iResultID = 0;
    std::int32_t iReason = 0;  // 3: he has logged in elsewhere
    PlacedText<256> szReason{};
};

struct TCMD_MONEY {
    std::uint32_t dwUin = 0;
    std::int64_t llMoney = 0;
};
static_assert(sizeof(TCMD_MONEY) == 12);

struct TCMD_USER_HEAD {
    std::uint32_t dwUin = 0;
    std::int16_t nHeadUrlLen = 0;
    PlacedText<1024> szHeadUrl{};
};
static_assert(sizeof(TCMD_USER_HEAD) == 1030);

// How many play, by scene.
struct TCMD_ONLINE_NUMBER {
    std::array<std::int32_t, 10> aiID{}, aiOnline{};
    std::int32_t iCount = 0;
};
static_assert(sizeof(TCMD_ONLINE_NUMBER) == 84);

struct TCMD_HTTP_RESULT {
    std::int32_t iCode = 0;  // 200, or why there is no answer
    std::array<std::uint8_t, 1024> abyBody{};
};
static_assert(sizeof(TCMD_HTTP_RESULT) == 1028);

// Each of the room's players has a number there, until he leaves.
struct TCMD_PLAYER {
    std::int32_t iPlayerID = 0;
};

struct TCMD_NOTIFY_USEREXIT {
    std::int32_t iPlayerID = 0;
    std::int32_t iRoomID = 0;
    std::int32_t iTableID = 0;
    std::int32_t iSeatID = 0;
    std::int32_t iReason = 0;
};

struct TCMD_NOTIFY_USERREADY {
    std::int32_t iResultID = 0;  // not 0: I may not play, and the text may say why
    std::int32_t iPlayerID = 0;
    ResultText stResult{};
};
static_assert(sizeof(TCMD_NOTIFY_USERREADY) == 522);

struct TCMD_PLAYER_MONEY_CHANGE {
    std::int32_t iPlayerID = 0;
    std::int16_t nSeat = 0;  // the same once more
    std::int16_t nSeatID = 0;
    std::int16_t nReason = 0;  // 7: a reward for a new level
    std::int64_t llChange = 0;
    std::int64_t llMoney = 0;
};
static_assert(sizeof(TCMD_PLAYER_MONEY_CHANGE) == 26);

struct TCMD_RECONNECT_STATE {
    std::int32_t iState = 0;  // SorvGame::eumReconnect
};

struct TCMD_CALL_PLAYER {
    std::array<std::uint8_t, 1024> abyData{};
    std::int16_t nType = 0;
    std::int32_t iDataLen = 0;
};
static_assert(sizeof(TCMD_CALL_PLAYER) == 1030);

struct TCMD_PING {
    std::int32_t iMilliseconds = 0;
};

struct TCMD_DISCONNECTED {
    std::int32_t iConnType = 0;  // SorvGame::eumCONNTYPE
};

struct TCMD_GAME_MSG {
    std::int32_t iDataLen = 0;
    std::array<std::uint8_t, 4096> abyData{};
};

struct TCMD_CHAT_MSG {
    std::int32_t iReserved = 0;
    std::int32_t iTableID = 0;
    std::int32_t iPlayerID = 0;
    std::int32_t iTalkID = 0;
    std::int32_t iType = 0;
    std::int32_t iDataLen = 0;
    std::array<std::uint8_t, 1024> abyData{};
};
static_assert(sizeof(TCMD_CHAT_MSG) == 1048);

struct TCMD_GROUP_MEMBER_READY {
    std::uint32_t dwUin = 0;
};

#pragma pack(pop)

}  // namespace game

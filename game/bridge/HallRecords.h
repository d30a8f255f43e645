// What goes along with requests to the hall and with its answers. TamboHallIds.h tells which record belongs to which
// number.
#pragma once

#include <array>
#include <cstdint>
#include <string>

namespace game {

// --- requests

struct TCMD_INIT {
    std::int32_t iGameID = 0;
};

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
static_assert(sizeof(TCMD_LOGIN) == 2438);  // hosts write it behind the request's number

struct TCMD_ENTER_GAME {
    std::uint32_t dwSceneID = 0;  // 0: the last one played in
    std::int32_t iMatchID = -1;
};

struct TCMD_ENTER_FRIEND_INVITE_ROOM {
    std::int16_t shSvrID = 0;
    std::int16_t shRoomID = 0;
    std::uint32_t dwSceneID = 0;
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
    std::string strSavePath{};
};

struct TCMD_ENTER_ROOM_FAILED {
    std::uint32_t dwResultID = 0;
    std::string strResult{};  // the server's word on it
    std::int32_t iPlayerID = 0;
};

// The player's last game is not over. CS_TAMBOHALL_DEBLOCK_ROOM brings him back to it.
struct TCMD_ROOM_LOCKED {
    std::int32_t iKind = 0;  // 1 found out on the search for a room, 2 at its door
    std::uint32_t dwSceneID = 0;
};

struct TCMD_SIT_DOWN_FAILED {
    std::uint32_t dwResultID = 0;
    std::string strResult{};
};

// 0 none, 1 Wi-Fi, 2 to 4 the generations of the phone's network, 5 not known
struct TCMD_NETWORK_CHANGED {
    std::int32_t iOldType = 0;
    std::int32_t iNewType = 0;
};

struct TCMD_LEAVE_ROOM {
    std::int32_t iResultID = 0;
    std::int32_t iReason = 0;  // 3: he has logged in elsewhere
    std::string strReason{};
};

struct TCMD_NOTIFY_USERENTER {
    std::int32_t iPlayerID = 0;
    std::uint32_t dwPlayerUin = 0;
    std::int16_t nPlayerStatus = 0;
    std::int16_t nTableID = 0;
    std::int16_t nSeatID = 0;
    std::int8_t chGender = 0;
    std::int64_t llMoney = 0;
    std::string strNick{};
    std::string strHeadUrl{};
    std::int32_t iAccountType = 0;
    std::int32_t iClientType = 0;
};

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

}  // namespace game

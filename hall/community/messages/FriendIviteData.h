// A friend's invitation to play. The game is handed it as it lies in memory.
#pragma once

#include <cstddef>
#include <cstdint>

namespace SorvGame {

struct _FriendIviteData {
    std::uint32_t srcUin = 0;
    std::int32_t iGameID = 0;
    std::int32_t iAccountType = 0;
    std::int32_t iClientType = 0;
    std::int16_t shOpenIDLen = 0;
    char szOpenID[46]{};
    std::int16_t nDateIDLen = 0;
    std::uint8_t szDateID[30]{};
    std::int16_t nDateStrLen = 0;
    std::uint8_t szDateStr[30]{};
    std::int16_t shNickLen = 0;
    std::int16_t shAlbumURLLen = 0;
    char szNick[64]{};
    char szAlbumURL[256]{};
    char szIdent[22]{};
    std::int32_t iShowWordsType = 0;
    std::uint32_t dwSceneID = 0;
};
static_assert(sizeof(_FriendIviteData) == 484 && offsetof(_FriendIviteData, szNick) == 132 &&
              offsetof(_FriendIviteData, iShowWordsType) == 476);

}  // namespace SorvGame

// Command 16100: the player's friends who are online, with the appointments that they have. The game reads the answer as
// it lies in memory.
#pragma once

#include <memory>

#include "hall/platform/crypto/Bytes.h"
#include "messages/runtime/Record.h"

namespace SorvGame {

// The order of the fields is that of memory, not of the body: m_iFriendNum stands second here,
// while its number comes last before the players on the wire.
struct _tagCOnlineFriendListRsp {
    struct Player {
        std::int32_t iPlayerValue1 = 0;
        std::int32_t iPlayerValue2 = 0;
        // A text of 40 bytes fills abOpenID with no zero behind it, so readers need this length.
        // The same holds for the other texts here.
        std::int16_t shOpenIDLen = 0;
        std::uint8_t abOpenID[40]{};
        std::int32_t iPlayerValue3 = 0;
        struct {
            std::uint8_t abIdent[22]{};
            std::int16_t shNickLen = 0;
            std::uint8_t m_abNick[232]{};
            std::int16_t shAlbumURLLen = 0;
            std::uint8_t m_abAlbumURL[252]{};
        } m_stExData;
        struct {
            std::int16_t nDateIDLen = 0;
            std::uint8_t abDateID[30]{};
            std::int16_t m_shDataStrLen = 0;
            std::uint8_t m_abDateStr[30]{};
            std::int16_t nDateExtLen = 0;
            std::uint8_t abDateExt[30]{};
        } m_stDateInfo;
        // Not filled by read; it brings a player to his 888 bytes.
        std::uint8_t reserved[226]{};
    };

    std::int16_t nResultID = 0;
    // How many entries of m_stPlayerInfo are filled, 0 to 60, which can be less than the server
    // announced.
    std::int32_t m_iFriendNum = 0;
    std::int32_t m_iTotalFriendNum = 0;
    std::int32_t values[4]{};
    std::int16_t shOpenIDLen = 0;
    std::uint8_t abOpenID[40]{};
    Player m_stPlayerInfo[60]{};

    void markFailed() { nResultID = -1; }
    static std::unique_ptr<_tagCOnlineFriendListRsp> read(BytesView body);
};
// Padding counts too: the head takes 70 bytes and 2 of padding, and 72 + 60 * 888 = 53352.
static_assert(sizeof(_tagCOnlineFriendListRsp) == 53352 && sizeof(_tagCOnlineFriendListRsp::Player) == 888);

}  // namespace SorvGame

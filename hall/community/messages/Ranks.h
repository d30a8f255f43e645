// Rank lists: who is best among friends, and in the world. The game reads the answers as they lie in memory.
#pragma once

#include <memory>

#include "hall/platform/crypto/Bytes.h"
#include "messages/runtime/Record.h"

namespace SorvGame {

// Command 15400: among friends.
struct _ResponseRelationRankPara {
    // Takes 54 bytes up to the end of m_abOpenID and 510 for m_stExData, 564 together without
    // padding. A new or wider field would move what follows it.
    struct RankInfo {
        std::uint32_t m_unUin = 0;
        std::int32_t m_iRank = 0;
        std::int32_t m_iValue = 0;
        // The length stored, 0 to 40. A full field has no zero at its end, so the text cannot be
        // read without it.
        std::int16_t m_shOpenIDLen = 0;
        std::uint8_t m_abOpenID[40]{};
        PDX_BYTES(std::uint8_t, m_abOpenID, 40, m_shOpenIDLen)
        struct {
            std::uint8_t m_abIdent[22]{};
            std::int16_t m_shNickLen = 0;
            std::uint8_t m_abNick[232]{};
            PDX_BYTES(std::uint8_t, m_abNick, 232, m_shNickLen)
            std::int16_t m_shAlbumURLLen = 0;
            // Holds less than the 256 bytes that the message allows; take cuts the rest off.
            std::uint8_t m_abAlbumURL[252]{};
            PDX_BYTES(std::uint8_t, m_abAlbumURL, 252, m_shAlbumURLLen)
        } m_stExData;
    };

    std::int16_t m_shResultID = 0;
    std::int16_t m_shTransparentLen = 0;
    std::uint8_t m_abTransparent[256]{};
    std::uint32_t m_unUin = 0;
    std::int32_t m_iAccountType = 0;
    std::int32_t m_iGameID = 0;
    std::int32_t m_iRankID = 0;
    std::int32_t m_iMyRank = 0;
    std::int32_t m_iAllFriendsCount = 0;
    std::int32_t m_iRankingStart = 0;
    std::int32_t m_iRankingEnd = 0;
    // Filled entries of m_stRankInfo, 0 to 60. Those behind them are zero.
    std::int32_t m_iNodeNum = 0;
    RankInfo m_stRankInfo[60]{};
    PDX_RECORDS(RankInfo, m_stRankInfo, 60, m_iNodeNum)
    std::int32_t m_iReserved = 0;

    void markFailed() { m_shResultID = -1; }
    static std::unique_ptr<_ResponseRelationRankPara> read(BytesView body);
};
// 296 bytes of head, 60 * 564 = 33840 of entries and 4 for m_iReserved make 34140. The PDX lines
// add nothing to the size.
static_assert(sizeof(_ResponseRelationRankPara) == 34140 &&
              sizeof(_ResponseRelationRankPara::RankInfo) == 564);

// The same as a message to the game, without the transparent bytes.
struct CResponseRelationRankInfo {
    // Followed by two bytes of padding, where the other structure has m_shTransparentLen. That is
    // why this one is smaller by exactly the 256 transparent bytes.
    std::int16_t m_shResultID = 0;
    // From m_unUin, here as a signed number, to m_iRankingEnd, in the order in which
    // _ResponseRelationRankPara declares them.
    std::int32_t header[8]{};
    std::int32_t m_iNodeNum = 0;
    _ResponseRelationRankPara::RankInfo rankInfos[60]{};
    std::int32_t m_iReserved = 0;

    CResponseRelationRankInfo() = default;
    explicit CResponseRelationRankInfo(const _ResponseRelationRankPara& reply);
};
static_assert(sizeof(CResponseRelationRankInfo) == 33884);

// Command 12814: in the world.
struct _ResponseWorldRankPara {
    // Needs 8-byte alignment for its 64-bit numbers: 4 bytes of padding follow dwUin and 3 follow
    // szExt, which gives 544 bytes.
    struct BestRankInfo {
        std::uint32_t dwUin = 0;
        std::int64_t iBestScore = 0;
        std::int32_t iRank = 0;
        std::int16_t nExtLen = 0;
        std::uint8_t szExt[511]{};
        std::int64_t llUpdateTime = 0;
    };

    std::int16_t nRankID = 0;
    std::int16_t nGameID = 0;
    std::uint8_t chTransparentLen = 0;
    std::uint8_t szTransparent[35]{};
    BestRankInfo stPlayerBestRankInfo{};
    std::int16_t nTotalCount = 0;
    std::int16_t nFoundCount = 0;
    BestRankInfo astBestRankInfos[1000]{};
    PDX_RECORDS(BestRankInfo, astBestRankInfos, 1000, nFoundCount)

    static std::unique_ptr<_ResponseWorldRankPara> read(BytesView body);  // as far as it goes
};
// 40 bytes of head, 544 for the player's own entry, two counts with 4 bytes of padding and 1000 *
// 544 make 544592. At over half a megabyte it belongs on the heap, where read makes it.
static_assert(sizeof(_ResponseWorldRankPara) == 544592);

}  // namespace SorvGame

/*
 * Decodes the two rank answers into flat structures with fixed room. Each kind of entry has its
 * own take, and takeAll runs the fitting one until the list is full, the announced number is
 * reached or the body ends. The friends' answer can then be copied into the shape of a message to
 * the game. Neither read returns null: a body that breaks off gives a shorter list.
 */
#include "hall/community/messages/Ranks.h"

#include "hall/community/messages/Texts.h"

namespace SorvGame {
namespace {

using Friend = _ResponseRelationRankPara::RankInfo;
using Best = _ResponseWorldRankPara::BestRankInfo;

// Reads the fields in the order of the body, which has to stay as it is: a text's length decides
// where the next field begins.
void take(CDecodeHelper& in, Friend& entry) {
    constexpr std::int16_t kLongestUrl = 256;
    entry.m_unUin = in.DecodeInt32();
    entry.m_iRank = in.DecodeInt32();
    entry.m_iValue = in.DecodeInt32();
    takeText(in, entry.m_abOpenID, entry.m_shOpenIDLen);
    auto& more = entry.m_stExData;
    std::ranges::copy(in.DecodeBuffer(sizeof more.m_abIdent), more.m_abIdent);
    takeText(in, more.m_abNick, more.m_shNickLen);
    takeText(in, more.m_abAlbumURL, more.m_shAlbumURLLen, kLongestUrl);
}

void take(CDecodeHelper& in, Best& entry) {
    entry.dwUin = in.DecodeInt32();
    entry.iBestScore = in.DecodeInt64();
    entry.iRank = in.DecodeInt32();
    // With no limit given, takeText allows as much as the field has room for, 511 bytes here.
    takeText(in, entry.szExt, entry.nExtLen);
    entry.llUpdateTime = in.DecodeInt64();
}

// Those that have come whole.
template <class Entry, std::size_t room>
int takeAll(CDecodeHelper& in, int announced, Entry (&entries)[room]) {
    // Both the index of the next entry and the number of whole ones. With 100 announced and room
    // for 60 it stops at 60; a negative number gives 0.
    int count = 0;
    while (count < std::min<int>(announced, room)) {
        take(in, entries[count]);
        if (!in.isComplete()) {
            // Clears what the broken entry has left behind, so that entries from count on stay at
            // their defaults.
            entries[count] = {};
            break;
        }
        ++count;
    }
    return count;
}

}  // namespace

std::unique_ptr<_ResponseRelationRankPara> _ResponseRelationRankPara::read(BytesView body) {
    CDecodeHelper in(body);
    auto reply = std::make_unique<_ResponseRelationRankPara>();
    reply->m_shResultID = in.DecodeInt16();
    // Stands before the other reads on purpose: a missing result fails the reply, a list that
    // breaks off does not.
    if (!in.isComplete()) reply->markFailed();
    // One byte less than the field has, so the last byte stays zero. A length of 256 is already
    // too long: no bytes are taken for it.
    takeText(in, reply->m_abTransparent, reply->m_shTransparentLen, sizeof m_abTransparent - 1);
    reply->m_unUin = in.DecodeInt32();
    // The order of this list is the order in the body.
    for (std::int32_t* field :
         {&reply->m_iAccountType, &reply->m_iGameID, &reply->m_iRankID, &reply->m_iMyRank,
          &reply->m_iAllFriendsCount, &reply->m_iRankingStart, &reply->m_iRankingEnd})
        *field = in.DecodeInt32();
    // The count is decoded as an argument, thus before takeAll reads the first entry.
    reply->m_iNodeNum = takeAll(in, in.DecodeInt32(), reply->m_stRankInfo);
    reply->m_iReserved = in.DecodeInt32();
    return reply;
}

// The header is filled by position, so its order has to match what the game expects at each index.
CResponseRelationRankInfo::CResponseRelationRankInfo(const _ResponseRelationRankPara& reply)
    : m_shResultID(reply.m_shResultID),
      header{static_cast<std::int32_t>(reply.m_unUin),
             reply.m_iAccountType,
             reply.m_iGameID,
             reply.m_iRankID,
             reply.m_iMyRank,
             reply.m_iAllFriendsCount,
             reply.m_iRankingStart,
             reply.m_iRankingEnd},
      m_iNodeNum(reply.m_iNodeNum),
      m_iReserved(reply.m_iReserved) {
    // Copies the whole array of 60; entries beyond m_iNodeNum are at their defaults.
    std::ranges::copy(reply.m_stRankInfo, rankInfos);
}

std::unique_ptr<_ResponseWorldRankPara> _ResponseWorldRankPara::read(BytesView body) {
    // The message allows 39 bytes, the field holds 35. With 37 announced, 37 are read over and 35
    // kept; with 40, none are read and the length becomes 0.
    constexpr std::size_t kLongestTransparent = 39;
    CDecodeHelper in(body);
    auto reply = std::make_unique<_ResponseWorldRankPara>();
    reply->nRankID = in.DecodeInt16();
    reply->nGameID = in.DecodeInt16();
    const std::size_t announced = in.DecodeChar();
    const BytesView transparent = in.DecodeBuffer(announced <= kLongestTransparent ? announced : 0);
    reply->chTransparentLen = std::min(transparent.size(), sizeof szTransparent);
    std::copy_n(transparent.begin(), reply->chTransparentLen, reply->szTransparent);
    // The player's own entry has the same form as those of the list and comes before the counts.
    take(in, reply->stPlayerBestRankInfo);
    reply->nTotalCount = in.DecodeInt16();
    // At most 1,000 entries are taken; nFoundCount is what has come whole, not what was announced.
    reply->nFoundCount = takeAll(in, in.DecodeInt16(), reply->astBestRankInfos);
    return reply;
}

}  // namespace SorvGame

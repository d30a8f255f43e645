/*
 * Turns the body of the online friends' answer into one flat structure with fixed room for
 * players. The head is read first, then players one by one into a temporary that is copied over
 * once it is whole. Texts go through takeText, which also sets their lengths.
 */
#include "hall/community/messages/OnlineFriends.h"

#include "hall/community/messages/Texts.h"

namespace SorvGame {
namespace {

void take(CDecodeHelper& in, _tagCOnlineFriendListRsp::Player& player) {
    // The message allows 256 bytes where the field holds 252: a URL of 255 bytes is read over in
    // full, and 252 of them are kept with a length of 252.
    constexpr std::int16_t kLongestUrl = 256;
    player.iPlayerValue1 = in.DecodeInt32();
    player.iPlayerValue2 = in.DecodeInt32();
    takeText(in, player.abOpenID, player.shOpenIDLen);
    player.iPlayerValue3 = in.DecodeInt32();
    auto& more = player.m_stExData;
    std::ranges::copy(in.DecodeBuffer(sizeof more.abIdent), more.abIdent);
    takeText(in, more.m_abNick, more.shNickLen);
    takeText(in, more.m_abAlbumURL, more.shAlbumURLLen, kLongestUrl);
    auto& appointment = player.m_stDateInfo;
    takeText(in, appointment.abDateID, appointment.nDateIDLen);
    takeText(in, appointment.m_abDateStr, appointment.m_shDataStrLen);
    takeText(in, appointment.abDateExt, appointment.nDateExtLen);
}

}  // namespace

std::unique_ptr<_tagCOnlineFriendListRsp> _tagCOnlineFriendListRsp::read(BytesView body) {
    CDecodeHelper in(body);
    auto reply = std::make_unique<_tagCOnlineFriendListRsp>();
    reply->nResultID = in.DecodeInt16();
    // Checked right after the result, so a body that breaks off later is not marked as failed: it
    // just gives fewer players.
    if (!in.isComplete()) reply->markFailed();
    for (std::int32_t& value : reply->values) value = in.DecodeInt32();
    takeText(in, reply->abOpenID, reply->shOpenIDLen);
    reply->m_iTotalFriendNum = in.DecodeInt32();
    const int announced = in.DecodeInt32();
    // At most 60 players are taken, however many are announced; a negative number gives none.
    while (reply->m_iFriendNum < std::min<int>(announced, std::size(reply->m_stPlayerInfo))) {
        Player player;
        take(in, player);
        // A player cut off in the middle is dropped, and the count does not include him.
        if (!in.isComplete()) break;
        reply->m_stPlayerInfo[reply->m_iFriendNum++] = player;
    }
    return reply;
}

}  // namespace SorvGame

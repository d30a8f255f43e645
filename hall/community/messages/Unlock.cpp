/*
 * Writes the request that frees a locked player, and reads its reply and the server's push about a
 * lock. The push is read into a type derived from the request, so it can be sent back through the
 * same write. Both reads return null when the body is too short for the fields they use.
 */
#include "hall/community/messages/Unlock.h"

#include <algorithm>

#include "hall/protocol/DecodeHelper.h"

namespace SorvGame {

void stReqUnlock::write(CEncodeHelper& out) const {
    out.EncodeBuffer(abyLockData);
    out.EncodeInt32(unUin);
    for (std::int16_t field : {shGameID, shLockType, shLockSvrID, shLockRoomID}) out.EncodeInt16(field);
}

// The texts at the end of both are for nobody.
std::unique_ptr<stRspReqUnlock> stRspReqUnlock::read(BytesView body) {
    CDecodeHelper in(body);
    auto reply = std::make_unique<stRspReqUnlock>();
    // The reply leads with the same 16 bytes as the request; they are not needed here.
    in.Skip(std::tuple_size_v<decltype(stReqUnlock::abyLockData)>);
    reply->shResult = in.DecodeInt16();
    in.Skip(4 + 2);
    reply->shEventValue = in.DecodeInt16();
    // The move is needed: a unique_ptr picked by a conditional would otherwise have to be copied.
    return in.isComplete() ? std::move(reply) : nullptr;
}

std::unique_ptr<stRspQueryLockInfo> stRspQueryLockInfo::read(BytesView body) {
    CDecodeHelper in(body);
    auto notice = std::make_unique<stRspQueryLockInfo>();
    std::ranges::copy(in.DecodeBuffer(notice->abyLockData.size()), notice->abyLockData.begin());
    const std::int16_t result = in.DecodeInt16();
    notice->unUin = in.DecodeInt32();
    // The lock's fields are read for these two results. With another one they stay 0, and the
    // notice is still returned.
    if (result == 0 || result == 3) {
        for (std::int16_t* field :
             {&notice->shGameID, &notice->shLockType, &notice->shLockSvrID, &notice->shLockRoomID})
            *field = in.DecodeInt16();
        // Not used, but a body that ends within these 8 bytes counts as incomplete.
        in.Skip(2 + 2 + 4);
    }
    return in.isComplete() ? std::move(notice) : nullptr;
}

}  // namespace SorvGame

// How payment credentials travel inside the requests of other services: packed, in a byte field.
#pragma once
#include "messages/community/DBAssistSvr.h"

// Puts the block into szDiamondReqInfo, or, where a request has no such field, into its transparent bytes
// behind the block's size, low byte first. False when it doesn't fit: such a request must not be sent.
template <class Request>
[[nodiscard]] bool attachPayment(Request& request, const DBAssistSvr::TCommonDiamondReqInfo& block) {
    std::size_t size = 0;
    if constexpr (requires { request.szDiamondReqInfo; }) {
        if (block.pack(request.szDiamondReqInfo, &size) != 0) return false;
        request.nDiamondReqInfoLen = static_cast<std::int16_t>(size);
    } else {
        auto& field = request.szM_ucTransparent;
        if (block.pack(gemlo_pdx::WritableBytes(field + 2, sizeof field - 2), &size) != 0) return false;
        field[0] = static_cast<std::uint8_t>(size);
        field[1] = static_cast<std::uint8_t>(size >> 8);
        request.nM_shTransparentLen = static_cast<std::int16_t>(size + 2);
    }
    return true;
}

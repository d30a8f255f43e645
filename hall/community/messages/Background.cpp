/*
 * Turns the answer about backgrounds into a tagBackgroundDetail, field by field in the order of
 * the message.
 */
#include "hall/community/messages/Background.h"

#include <algorithm>

#include "hall/protocol/DecodeHelper.h"

namespace SorvGame {

std::unique_ptr<tagBackgroundDetail> tagBackgroundDetail::read(BytesView body) {
    constexpr std::uint16_t kMostItems = 32;
    if (body.empty()) return nullptr;
    CDecodeHelper in(body);
    in.Skip(2);
    auto detail = std::make_unique<tagBackgroundDetail>();
    detail->unUin = in.DecodeInt32();
    detail->iValue = in.DecodeInt32();
    // Read without a sign, so that no code from the server can equal the -1 for a cut list.
    detail->result = static_cast<std::uint16_t>(in.DecodeInt16());
    const std::uint16_t count = in.DecodeInt16();
    while (detail->items.size() < std::min(count, kMostItems)) {
        const Item item{in.DecodeInt32(), in.DecodeInt32()};
        // Drops an item that is only partly there; those before it stay.
        if (!in.isComplete()) break;
        detail->items.push_back(item);
    }
    if (!in.isComplete() && detail->result == 0) detail->result = -1;
    return detail;
}

}  // namespace SorvGame

#include "game/models/items/Holdings.h"

#include <algorithm>

#include "game/models/items/ItemModel.h"
#include "game/models/player/PlayerModel.h"

namespace game {
namespace {

// How long something lasts is told by a clock that isn't quite the phone's.
bool isSame(const ItemInfo& one, const ItemInfo& other) {
    constexpr std::int64_t kMinute = 60;
    return one.id == other.id && one.count == other.count && one.inUse == other.inUse &&
           std::abs(one.expires - other.expires) < kMinute;
}

}  // namespace

Holdings Holdings::now() {
    const PlayerOnlineInfo* me = PlayerModel::GetInstance().GetMyInfo();
    return {.diamonds = me ? me->iDiamond : 0,
            .coupons = me ? me->iCoupon : 0,
            .items = ItemModel::GetInstance().GetItems()};
}

bool Holdings::operator==(const Holdings& other) const {
    return diamonds == other.diamonds && coupons == other.coupons &&
           std::ranges::equal(items, other.items, isSame);
}

}  // namespace game

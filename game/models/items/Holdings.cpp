/*
 * Takes a snapshot of the player's diamonds, coupons and unexpired items, and compares two of them
 * so that mere passing of time is no difference.
 */
#include "game/models/items/Holdings.h"

#include <algorithm>

#include "clocks/Clocks.h"
#include "game/models/items/ItemModel.h"
#include "game/models/player/PlayerModel.h"

namespace game {
namespace {

// How long something lasts is told by a clock that isn't quite the phone's.
bool isSame(const ItemInfo& one, const ItemInfo& other) {
    // Expiry is worked out anew for each bag, so it may shift by seconds: 1000 and 1059 are the
    // same, 1000 and 1060 aren't.
    constexpr std::int64_t kMinute = 60;
    return one.id == other.id && one.count == other.count && one.inUse == other.inUse &&
           std::abs(one.expires - other.expires) < kMinute;
}

std::vector<ItemInfo> lasting(std::vector<ItemInfo> items) {
    std::erase_if(items, [now = clocks::seconds()](const ItemInfo& item) {
        return item.expires != 0 && item.expires <= now;
    });
    return items;
}

}  // namespace

std::optional<Holdings> Holdings::now() {
    using namespace LogicSvc_PersonalInfo;
    const PlayerModel& players = PlayerModel::GetInstance();
    const ItemModel& items = ItemModel::GetInstance();
    // A balance not told yet must not pass for a real 0.
    if (!players.knowsOfMe(BIT_FLAG_QUERY_ECSYS) || !players.knowsOfMe(BIT_FLAG_QUERY_DIAMOND) ||
        !items.HasList())
        return {};
    const PlayerOnlineInfo& me = *players.GetMyInfo();
    return Holdings{.diamonds = me.iDiamond, .coupons = me.iCoupon, .items = items.GetItems()};
}

bool Holdings::operator==(const Holdings& other) const {
    // What ran out since either snapshot is left out of both, and the order of the items doesn't
    // count.
    return diamonds == other.diamonds && coupons == other.coupons &&
           std::ranges::is_permutation(lasting(items), lasting(other.items), isSame);
}

}  // namespace game

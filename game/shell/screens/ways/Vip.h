// What membership brings.
#pragma once

#include <cstdint>

#include "game/shell/screens/ScreenList.h"

namespace game {

// 65 and 67 to 69 fill the gaps that ways/Activities.h leaves between 62 and 79; a new number must
// avoid both lists.
SCREEN_TYPE(UI_TYPE_ACTIVITY_VIP_LEVEL, 65)
SCREEN_TYPE(UI_TYPE_ACTIVITY_VIP_GROW, 67)
SCREEN_TYPE(UI_TYPE_ACTIVITY_VIP_INVITE, 68)
SCREEN_TYPE(UI_TYPE_ACTIVITY_VIP_DESC, 69)
SCREEN_TYPE(UI_TYPE_VIP_INVITATION_OPEN, 85)
SCREEN_TYPE(UI_TYPE_VIP_INVITATION_MAIL, 86)
SCREEN_TYPE(UI_TYPE_VIP_BEING, 87)
SCREEN_TYPE(UI_TYPE_VIP_DAILY_GET, 88)
SCREEN_TYPE(UI_TYPE_VIP_FAST_GROW, 89)
SCREEN_TYPE(UI_TYPE_ZANK_VIP, 94)
SCREEN_TYPE(UI_TYPE_ZANK_LRV_STARTUP, 96)

enum class Platform { Zank, Lurvi };
struct DailyVipGift {
    int kind = 0;
    // Both begin at 0, so an opener may name just what is given, as in {.coupons = 20}.
    std::int32_t growth = 0, coupons = 0;
};

namespace ways {

inline constexpr Way<> ZankVip{"ZankVipUILayer"};
inline constexpr Way<Platform> Startup{"ZankLRVStartupUILayer"};
inline constexpr Way<> VipLevels{"ActivityVipDescLayer"};  // what they bring
// One letter apart from VipLevels, but this one must be told a number and that one takes nothing.
inline constexpr Way<int> VipLevel{"VipBeingUILayer"};     // the new one
inline constexpr Way<> VipInvitation{"VipInvitationOpenUILayer"};
inline constexpr Way<DailyVipGift> VipGift{"VipDailyGetUILayer"};

}  // namespace ways
}  // namespace game

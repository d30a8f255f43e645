// What membership brings.
#pragma once

#include <cstdint>

#include "game/shell/screens/ScreenList.h"

namespace game {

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
    std::int32_t growth = 0, coupons = 0;
};

namespace ways {

inline constexpr Way<> ZankVip{"ZankVipUILayer", "Zank会员特权"};
inline constexpr Way<Platform> Startup{"ZankLRVStartupUILayer", "启动特权"};
inline constexpr Way<> VipLevels{"ActivityVipDescLayer", "等级特权"};  // what they bring
inline constexpr Way<int> VipLevel{"VipBeingUILayer", "VIP等级"};      // the new one
inline constexpr Way<> VipInvitation{"VipInvitationOpenUILayer", "VIP邀请"};
inline constexpr Way<DailyVipGift> VipGift{"VipDailyGetUILayer", "VIP礼包"};

}  // namespace ways
}  // namespace game

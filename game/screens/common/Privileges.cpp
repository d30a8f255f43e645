/*
 * Builds a panel of marks and sets them for one player. Membership is left to showMembership; of
 * the two lurvi icons at most one is shown, and both share the handler that opens the tip.
 */
#include "game/screens/common/Privileges.h"

#include "engine/ui/Ui.h"
#include "game/bridge/account/LoginInfoManager.h"
#include "game/screens/common/PlayerCard.h"
#include "game/shell/widgets/Plan.h"

namespace game {

Privileges::Privileges() {
    build(*this, {.layout = "UI/FriendUI/Privileges.csb",
                  .widgets = {{"Image_zankvip", &m_imgZankVip},
                              {"Image_lurvi", &m_imgLurvi, &Privileges::OnClickLrvStartupIcon},
                              {"Image_lurvi_gray", &m_imgLurviGray, &Privileges::OnClickLrvStartupIcon},
                              {"Image_lurvi_tips", &m_imgLurviTips}}});
}

// Those of the service by which I have come myself.
void Privileges::Show(const PlayerOnlineInfo* player) {
    constexpr int kLurviCentre = 4, kLurvi = 8;
    const LoginType service = LoginInfoManager::GetInstance().getLoginType();
    const int start = player && service == LoginType::Lurvi ? player->iPlatformLogin : 0;
    showMembership(m_imgZankVip, player);
    // A value of 12 has both bits and shows only the first icon; 8 shows the gray one.
    engine::show(m_imgLurvi, start & kLurviCentre);
    engine::show(m_imgLurviGray, !(start & kLurviCentre) && (start & kLurvi));
}

void Privileges::OnClickLrvStartupIcon(engine::Widget&, engine::TouchPhase phase) {
    using enum engine::TouchPhase;
    // Moving leaves the tip as it is; any other phase than Began hides it.
    if (phase != Moved) engine::show(m_imgLurviTips, phase == Began);
}

}  // namespace game

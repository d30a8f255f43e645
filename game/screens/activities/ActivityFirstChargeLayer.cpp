/*
 * Shows the present, dates and text of the first charge, with a button that closes the centre and
 * opens the recharge screen. Whether it is still to be had is read from the state of
 * ACTIVITY_DIAMOND, not from this activity's own.
 */
#include "game/screens/activities/ActivityFirstChargeLayer.h"

#include "game/models/items/ItemInfoCfg.h"
#include "game/shell/screens/ways/Activities.h"
#include "game/shell/screens/ways/Store.h"

namespace game {

ActivityFirstChargeLayer::ActivityFirstChargeLayer()
    : ActivityPage(UI_TYPE_ACTIVITY_FIRST_CHARGE, {.layout = "UI/ActivityUI/ActivityFirstChargeLayer.csb",
                                                   .widgets = {{"BtnGet", [] {
                                                                    closeCentre();
                                                                    openScreen(ways::Recharge,
                                                                               RECHARGE_TAB_DIAMOND);
                                                                }}}}) {}

// The servers count the second offer of diamonds as the first purchase.
void ActivityFirstChargeLayer::InitView() {
    // Offers are counted from 0, so 1 is the second. Buying offer 0 alone leaves the button
    // enabled.
    constexpr std::size_t kOffer = 1;
    const TActivityCfg& activity = activities().GetActivityCfg(ACTIVITY_FIRST_CHARGE);
    m_present.Show(NeedChildNode("Sp_bg"), ACTIVITY_FIRST_CHARGE, kVipGrowthItem);
    const bool hasBought = activities().GetState(ACTIVITY_DIAMOND).timesTaken(kOffer) > 0;
    // The button and the captions hang on the same flag, so a disabled button always carries the
    // second caption.
    engine::setEnabled(FindChildNode("BtnGet"), !hasBought);
    engine::show(FindChildNode("TextForButton1"), !hasBought);
    engine::show(FindChildNode("TextForButton2"), hasBought);
    engine::setText(FindChildNode("TextTime"), activityDates(activity));
    engine::setText(FindChildNode("TextDesc"), activity.szDesc);
}

}  // namespace game

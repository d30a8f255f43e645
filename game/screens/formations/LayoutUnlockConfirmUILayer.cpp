/*
 * Tells the level and the price of a locked slot and, on OK, checks in turn what stands in the way
 * of buying it: the VIP level, an earlier slot that is still locked, the coupons. The first
 * hindrance brings a message and leaves the screen open. Only when there is none does the request
 * go out and the screen close.
 */
#include "game/screens/formations/LayoutUnlockConfirmUILayer.h"

#include "game/models/LayoutModel.h"
#include "game/models/items/ItemModel.h"
#include "game/models/items/MarketCfg.h"
#include "game/models/player/PlayerModel.h"
#include "game/shell/screens/MessageBoxUILayer.h"
#include "game/shell/screens/ways/Formations.h"
#include "game/shell/screens/ways/Store.h"
#include "game/sound/SoundManager.h"
#include "game/text/StringParser.h"

namespace game {

LayoutUnlockConfirmUILayer::LayoutUnlockConfirmUILayer(int slot)
    : UIBaseLayer({.type = UI_TYPE_LAYOUT_UNLOCK_CONFIRM, .popUp = true},
                  {.layout = "UI/LayoutUI/LayoutUnlockConfirmLayer.csb",
                   .widgets = {{"Text_tips1", &m_txtTips1},
                               {"Text_tips2", &m_txtTips2},
                               {"Button_ok", &LayoutUnlockConfirmUILayer::OnBtnOkClick},
                               {"Button_cancel", &LayoutUnlockConfirmUILayer::OnBtnCancelClick}}}),
      m_slot(slot) {}

void LayoutUnlockConfirmUILayer::Start() {
    const auto* cfg = LayoutModel::GetInstance().GetLayoutCfg(m_slot);
    if (!cfg) return;
    engine::setText(m_txtTips1, textOf("LayoutUnlockTips1", {cfg->level}));
    engine::setText(m_txtTips2, textOf("LayoutUnlockTips2", {cfg->price}));
}

void LayoutUnlockConfirmUILayer::OnBtnOkClick() {
    LayoutModel& layouts = LayoutModel::GetInstance();
    const PlayerModel& players = PlayerModel::GetInstance();
    const auto* cfg = layouts.GetLayoutCfg(m_slot);
    // He is turned away only if his level is known to be too low; while it isn't known, the later
    // checks go on. The order matters, because GetMyInfo is dereferenced without a test of its
    // own.
    if (players.knowsOfMe(LogicSvc_PersonalInfo::BIT_FLAG_QUERY_PLAYER_INFO) &&
        players.GetMyInfo()->iVipLevel <= 0)
        return MessageBoxUILayer::ShowMessage(
            {.text = textOf("LayoutUnlockNotVIPTip"),
             .ok = textOf("GoToActivity"),
             .cancel = "取消",
             .answer = {this, &LayoutUnlockConfirmUILayer::OnGotoActivity}});
    // Slots count from 0. With three of them he has 0 to 2, so slot 3 is the next and passes,
    // while slot 4 is refused.
    if (m_slot > layouts.GetLayoutNum())
        return MessageBoxUILayer::ShowMessage(textOf("LayoutUnlockUnSequence"));
    // Tested only here, where the price is needed, so the two messages above appear for a slot
    // without a configuration as well.
    if (!cfg) return;
    if (!ItemModel::CanPay(PRICE_COUPONS, cfg->price))
        return MessageBoxUILayer::ShowMessage(textOf("ActivityGetRewardError10"));
    layouts.ReqUnlockLayout(m_slot);
    // Closes without waiting for the server's answer, which has to be shown elsewhere.
    Hide();
}

void LayoutUnlockConfirmUILayer::OnGotoActivity(int answer) {
    if (answer == MessageBoxUILayer::kOk) openScreen(ways::Recharge, RECHARGE_TAB_DIAMOND);
}

void LayoutUnlockConfirmUILayer::OnBtnCancelClick() {
    SoundManager::playSound(SOUND_CLOSE);
    Hide();
}

}  // namespace game

/*
 * Offers a pop-up with two ways out: cancelling runs the inherited onCloseClicked, while
 * confirming opens the recharge screen at its coin tab and then hides this layer.
 */
#include "game/screens/common/MoneyLackLayer.h"

#include "game/shell/screens/ways/AtTable.h"
#include "game/shell/screens/ways/Store.h"

namespace game {

MoneyLackLayer::MoneyLackLayer()
    : AbstractLayer({.type = UI_TYPE_MONEY_LACK, .popUp = true},
                    {.layout = "MainUI/MoneyLackLayer.csb",
                     .widgets = {{"ButtonCancel", &MoneyLackLayer::onCloseClicked},
                                 {"ButtonConfirm", &MoneyLackLayer::OnBtnConfirmClick}}}) {}

void MoneyLackLayer::OnBtnConfirmClick() {
    openScreen(ways::Recharge, RECHARGE_TAB_COIN);
    Hide();
}

}  // namespace game

/*
 * Shows a gift of coins in a pop-up. The constructor keeps a copy of the gift and binds the two
 * texts, onCreate writes its numbers into them, and the confirm button hides the layer.
 */
#include "game/screens/common/MoneyHandselLayer.h"

namespace game {

MoneyHandselLayer::MoneyHandselLayer(const CoinHandsel& gift)
    : AbstractLayer({.type = UI_TYPE_MONEY_HANDSEL, .popUp = true},
                    {.layout = "MainUI/MoneyHandselLayer.csb",
                     .widgets = {{"Money", &m_txtMoney},
                                 {"Times", &m_txtTimes},
                                 {"ButtonConfirm", &MoneyHandselLayer::Hide}}}),
      m_gift(gift) {}

void MoneyHandselLayer::onCreate() {
    engine::setText(m_txtMoney, std::to_string(m_gift.coins));
    engine::setText(m_txtTimes, std::to_string(m_gift.timesLeft));
}

}  // namespace game

// The system has helped out with coins, and will do so some times more:
//
//     openScreen(ways::CoinGift, {.coins = 500, .timesLeft = 2});
#pragma once

#include "game/shell/screens/AbstractLayer.h"
#include "game/shell/screens/ways/AtTable.h"

namespace game {

class MoneyHandselLayer : public AbstractLayer {
public:
    explicit MoneyHandselLayer(const CoinHandsel& gift);

private:
    void onCreate() override;

    CoinHandsel m_gift;
    engine::Node *m_txtMoney = nullptr, *m_txtTimes = nullptr;
};

}  // namespace game

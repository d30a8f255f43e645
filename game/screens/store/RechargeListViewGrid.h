// One offer of the recharge screen: diamonds for money, or coins and coupons for diamonds. Before diamonds are spent the
// player is asked.
//
//     m_cells[0]->SetData(diamondPack);
//     m_cells[0]->ShowDoubleImage(true);      // the first purchase of it brings twice as much
//     m_cells[0]->SetExtraText("另赠15");     // and each one a gift
#pragma once

#include "engine/ui/Panel.h"
#include "game/models/items/MarketCfg.h"
#include "game/models/items/RechargeCfg.h"

namespace game {

class RechargeListViewGrid : public engine::Panel {
public:
    RechargeListViewGrid();

    void SetData(const TBuyDiamondCfg& diamonds);
    void SetData(const TExchangeGoldCfg& coins);
    void SetData(const TExchangeGoldCfg& coins, std::function<void()> buy);
    void SetData(const TMarketCfg& coupons);
    void ShowDoubleImage(bool shown);
    void SetExtraText(const std::string& text);

private:
    struct Offer {
        std::string picture, amount, price;
        bool isForDiamonds;
        std::function<void()> buy;
    };
    void Show(Offer offer);
    void Exchange(std::int64_t diamonds, std::int64_t amount, const char* question,
                  std::function<void()> buy);
    void OnBtnBuyClick() { m_buy(); }

    std::function<void()> m_buy;
    engine::Node *m_icon = nullptr, *m_txtAmount = nullptr, *m_double = nullptr, *m_txtExtra = nullptr;
    engine::Node *m_diamond = nullptr, *m_txtDiamonds = nullptr, *m_txtMoney = nullptr;
};

}  // namespace game

// One of the store's goods: what it is, what it costs for how many days, and the button that buys it.
//
//     openScreen<PropertyDetailLayer>(2007030001);
//
// It stays open after a purchase; the store tells how that went.
#pragma once

#include "game/models/items/MarketCfg.h"
#include "game/shell/screens/UIBaseLayer.h"

namespace game {

class PropertyDetailLayer : public UIBaseLayer {
public:
    explicit PropertyDetailLayer(std::int32_t item);

private:
    void Start() override;
    void OnBtnCloseClick();

    const TMarketCfg& offer() const { return m_offers[m_nCurrent]; }
    void ShowPicture();
    void ShowOffer();
    void ShowLimits();  // for how many days it can be had
    void OnLimitClick(int days);
    void ShowBuyButton();
    void OnBuyBtnClick();
    void OnQuestion();
    void LetHimRead();
    bool Buy();  // false: the line doesn't take it

    const std::int32_t m_nItemId;
    const std::vector<TMarketCfg> m_offers;
    std::size_t m_nCurrent = 0;
    bool m_bCanBuy = true;  // he has read what became of the last purchase
};

}  // namespace game

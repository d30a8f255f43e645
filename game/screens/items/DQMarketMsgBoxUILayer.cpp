/*
 * Shows one offer and lets it be bought. InitView works everything out anew from the offer, the
 * item's settings and the player's coupons, so it can run at the start and again at each question
 * or coin notice. A press on the buy button only sends the request. The dialog closes when the
 * answer comes to OnMarket.
 */
#include "game/screens/items/DQMarketMsgBoxUILayer.h"

#include <algorithm>

#include "engine/ui/Ui.h"
#include "game/models/items/ItemModel.h"
#include "game/models/items/MyPropertyStoreManager.h"
#include "game/models/player/PlayerModel.h"
#include "game/notices/Players.h"
#include "game/notices/Questions.h"
#include "game/screens/common/ItemGrid.h"
#include "game/shell/screens/ways/Store.h"
#include "game/text/StringParser.h"

namespace game {

DQMarketMsgBoxUILayer::DQMarketMsgBoxUILayer(const ItemCount& goods)
    : UIBaseLayer({.type = UI_TYPE_DQ_MARKET_MSG_BOX, .popUp = true},
                  {.layout = "UI/StoreUI/CouponStoreMsgBox.csb",
                   .widgets = {{"btn_buy", &m_btnBuy, &DQMarketMsgBoxUILayer::OnBtnBuyClick},
                               {"btn_cancel", &DQMarketMsgBoxUILayer::OnBtnBackClick},
                               {"Image_item", &m_imgItem},
                               {"txt_pay", &m_txtPay},
                               {"txt_tip", &m_txtTip},
                               {"txt_tip2", &m_txtTip2}},
                   .notices = {{NOTIFY_ON_DQ_MARKET, &DQMarketMsgBoxUILayer::OnMarket},
                               {NOTIFY_ON_QUESTION, &DQMarketMsgBoxUILayer::InitView},
                               {NOTIFY_ON_COIN_CHANGE, &DQMarketMsgBoxUILayer::InitView}}}),
      m_goods(goods) {}

// Both lookups may find nothing. Without an offer the price shrinks to the bare word for coupons,
// the hint shows and the button is off. Without an item the picture stays as it is and the name is
// left out.
void DQMarketMsgBoxUILayer::InitView() {
    const TMarketCfg* offer = MyPropertyStoreManager::GetInstance().GetMarketCfg(m_goods.id, m_goods.count);
    const TItemInfoCfg* item = ItemModel::GetItemCfg(m_goods.id);
    const bool canPay = offer && ItemModel::CanPay(PRICE_COUPONS, offer->iPrice);

    // The price is a text of its own, in another colour. The sentence leaves room for it.
    const std::string pay = (offer ? std::to_string(offer->iPrice) : "") + textOf("Coupons");
    // Counted in bytes, not in letters: "10点券" has 8 in UTF-8, which makes 16 - 3 = 13 spaces. The
    // minimum of 4 leaves one space at least. Without it a very short text would take the unsigned
    // number below zero, and the string would be far too long to build.
    const std::string room(std::max<std::size_t>(pay.size() * 2, 4) - 3, ' ');
    if (item) engine::setPicture(m_imgItem, itemPicture(item->iItemID));
    engine::setText(m_txtPay, pay);
    engine::setText(m_txtTip, textOf("DQMarketBuy1") + room + textOf("DQMarketBuy2") +
                                  std::to_string(m_goods.count) + (offer ? offer->szUnit : "") +
                                  (item ? item->szName : ""));
    engine::show(m_txtTip2, !canPay);
    // A purchase under way turns the button off but not the hint on, as the coupons are there.
    engine::setEnabled(m_btnBuy, canPay && !ItemModel::GetInstance().IsBuying());
}

void DQMarketMsgBoxUILayer::OnBtnBuyClick() {
    MyPropertyStoreManager::GetInstance().ReqDQMarket(m_goods.id, m_goods.count, DQ_MARKET_BUY);
}

// He has bought it, or there are other goods now. Another place may still have the same for sale.
void DQMarketMsgBoxUILayer::OnMarket(const CouponMarketAnswer& answer) {
    const auto goods = MyPropertyStoreManager::GetInstance().GetDQMarketInfo().list_astItemState();
    // One entry with flag 0 is enough: with the same goods listed under flags 1 and 0, they still
    // count as for sale.
    const bool isForSale = std::ranges::any_of(goods, [this](const auto& state) {
        return state.iGoodsID == m_goods.id && state.iCount == m_goods.count && state.iFlag == 0;
    });
    // A failed answer leaves the dialog open for another try. A successful purchase closes it even
    // if the same goods are still listed; after other commands it closes only when they no longer
    // are.
    if (answer.result == 0 && (answer.command == DQ_MARKET_BUY || !isForSale)) Hide();
}

}  // namespace game

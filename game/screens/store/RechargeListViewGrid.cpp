/*
 * Draws one offer and keeps what its button does. Each SetData turns a row of configuration into
 * an Offer, and Show() puts that on the widgets and stores its function in m_buy, which the button
 * calls; so SetData has to come before the first press. Diamonds for money go straight to
 * Payments. Offers paid in diamonds go through Exchange, which checks the balance and asks the
 * player, unless the caller has brought a function of its own.
 */
#include "game/screens/store/RechargeListViewGrid.h"

#include "engine/ui/Ui.h"
#include "game/models/activities/ActivityModel.h"
#include "game/models/items/ItemModel.h"
#include "game/models/payments/Payments.h"
#include "game/models/player/PlayerModel.h"
#include "game/shell/screens/MessageBoxUILayer.h"
#include "game/shell/screens/TipsLayer.h"
#include "game/shell/widgets/Once.h"
#include "game/shell/widgets/Plan.h"
#include "game/text/StringParser.h"
#include "game/text/TextUtils.h"

namespace game {
namespace {

constexpr std::int32_t kBeforeFirstCoupons =
    49;  // their offers are numbered from 50 on, their pictures from 1

std::string picture(const char* kind, std::int32_t number) {
    // The zero in front belongs to the kind: "sp_item_zuanshi0" with number 3 gives
    // "RechargePic/sp_item_zuanshi03.png".
    return std::string("RechargePic/") + kind + std::to_string(number) + ".png";
}

// "确定花费{0}钻石兑换{1}金币吗？"
std::string question(const char* key, std::int64_t diamonds, std::int64_t amount) {
    std::string text = textOf(key);
    // The number put in here holds no braces, so the second replacement can't hit it by mistake.
    Utils::string_replace(text, "{0}", std::to_string(diamonds));
    Utils::string_replace(text, "{1}", std::to_string(amount));
    return text;
}

}  // namespace

RechargeListViewGrid::RechargeListViewGrid() {
    build(*this, {.layout = "UI/RechargeUI/grid.csb",
                  .widgets = {{"Image_itemIcon", &m_icon},
                              {"TextTicketNum", &m_txtAmount},
                              {"ImageDouble", &m_double},
                              {"TextExtra", &m_txtExtra},
                              {"Image_diamond", &m_diamond},
                              {"Text_price1", &m_txtDiamonds},
                              {"Text_price2", &m_txtMoney},
                              {"Button_buy", once([this] { OnBtnBuyClick(); })}}});
}

void RechargeListViewGrid::SetData(const TBuyDiamondCfg& diamonds) {
    Show({.picture = picture("sp_item_zuanshi0", diamonds.iID),
          .amount = diamonds.szDiamondNum,
          .price = textOf("rmbSign") + diamonds.szRmbPrice,
          .isForDiamonds = false,
          .buy = [amount = diamonds.szDiamondNum] { Payments::GetInstance().onPayActionPay(amount); }});
}

void RechargeListViewGrid::SetData(const TExchangeGoldCfg& coins) {
    SetData(coins, [this, cost = coins.iDiamondCost, amount = coins.iGoldNum] {
        // The request names the pack by its amount of coins and not by its iID, and the amount is
        // cast to 32 bits.
        Exchange(cost, amount, "buyCoinConfirm",
                 [amount] { ItemModel::GetInstance().ReqExchangeCoin(std::int32_t(amount)); });
    });
}

// The given function is stored as it is, so neither the balance check nor the question of Exchange
// happens unless the caller sees to it.
void RechargeListViewGrid::SetData(const TExchangeGoldCfg& coins, std::function<void()> buy) {
    Show({.picture = picture("sp_item_jinbi0", coins.iID),
          .amount = std::to_string(coins.iGoldNum),
          .price = std::to_string(coins.iDiamondCost),
          .isForDiamonds = true,
          .buy = std::move(buy)});
}

void RechargeListViewGrid::SetData(const TMarketCfg& coupons) {
    // Offer 50 gets picture 1 and offer 52 gets picture 3.
    Show({.picture = picture("sp_ic_dianquan", coupons.iID - kBeforeFirstCoupons),
          .amount = std::to_string(coupons.iNum),
          .price = std::to_string(coupons.iPrice),
          .isForDiamonds = true,
          .buy = [this, cost = coupons.iPrice, amount = coupons.iNum] {
              Exchange(cost, amount, "buyDianquanConfirm", [amount] {
                  ActivityModel::GetInstance().QueryActivity(ACTIVITY_TICKET, ACTIVITY_CLAIM, amount);
              });
          }});
}

void RechargeListViewGrid::Show(Offer offer) {
    engine::setPicture(m_icon, offer.picture);
    engine::setText(m_txtAmount, offer.amount);
    // There are two price labels, one for diamonds and one for money. Only the one in use is
    // written, and the other is hidden below, so an old price in it can't be seen.
    engine::setText(offer.isForDiamonds ? m_txtDiamonds : m_txtMoney, offer.price);
    engine::show(m_txtDiamonds, offer.isForDiamonds);
    engine::show(m_diamond, offer.isForDiamonds);
    engine::show(m_txtMoney, !offer.isForDiamonds);
    // A cell can be filled again for another tab, so the marks of the previous offer are removed.
    // ShowDoubleImage and SetExtraText therefore have to be called after SetData.
    ShowDoubleImage(false);
    SetExtraText("");
    m_buy = std::move(offer.buy);
}

void RechargeListViewGrid::ShowDoubleImage(bool shown) {
    engine::show(m_double, shown);
}

void RechargeListViewGrid::SetExtraText(const std::string& text) {
    engine::setText(m_txtExtra, text);
}

void RechargeListViewGrid::Exchange(std::int64_t diamonds, std::int64_t amount, const char* asks,
                                    std::function<void()> buy) {
    // The balance is checked first, so that he is not asked about an exchange he can't pay for.
    // The purchase itself is left to the message box.
    if (!ItemModel::CanPay(PRICE_DIAMONDS, diamonds)) return TipsLayer::showTips(textOf("diamondNotEnough"));
    MessageBoxUILayer::Ask(question(asks, diamonds, amount), this, std::move(buy));
}

}  // namespace game

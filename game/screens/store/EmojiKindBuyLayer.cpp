/*
 * Shows the first store offer of the emoji set and, on confirmation, starts a purchase through
 * ItemModel. The labels are filled once from that offer, while the purchase names only the item
 * and a count of 1. The answer of BuyProperty decides whether the pop-up closes or stays open with
 * a tip.
 */
#include "game/screens/store/EmojiKindBuyLayer.h"

#include "game/models/items/ItemModel.h"
#include "game/models/items/MyPropertyStoreManager.h"
#include "game/screens/common/GoodsCell.h"
#include "game/shell/screens/TipsLayer.h"
#include "game/shell/screens/ways/AtTable.h"
#include "game/text/StringParser.h"

namespace game {

EmojiKindBuyLayer::EmojiKindBuyLayer()
    : AbstractLayer({.type = UI_TYPE_EMOJI_KIND_BUY, .popUp = true},
                    {.layout = "MainUI/EmojiKindBuyLayer.csb",
                     .widgets = {{"ButtonCancel", &EmojiKindBuyLayer::onCloseClicked},
                                 {"ButtonConfirm", &EmojiKindBuyLayer::onConfirmClicked}}}) {}

void EmojiKindBuyLayer::onCreate() {
    const auto offers = MyPropertyStoreManager::GetInstance().GetMarketCfgVecByID(kEmojiSetItem);
    // front() of an empty vector is undefined, so without an offer the labels stay as the layout
    // has them.
    if (offers.empty()) return;
    const TMarketCfg& offer = offers.front();
    engine::setPicture(FindChildNode("Currency"), currencyPicture(offer.iPriceType));
    engine::setText(FindChildNode("Price"), std::to_string(MyPropertyStoreManager::GetPrice(offer)));
    engine::setText(FindChildNode("Length"), ItemModel::GetItemAndCountName(kEmojiSetItem, offer.iNum));
}

void EmojiKindBuyLayer::onConfirmClicked() {
    ItemModel& items = ItemModel::GetInstance();
    // COINDIRECT and COINNOTENOUGH leave the switch and reach Hide(). The other answers return
    // with a tip, and the pop-up stays.
    switch (const PopUpType answer = items.BuyProperty(kEmojiSetItem, 1)) {
        case COINDIRECT:
            break;
        case COINNOTENOUGH:
            openScreen(ways::CoinsLack);
            break;
        case DIAMONDNOTENOUGH:
            return TipsLayer::showTips(textOf("diamondNotEnough"));
        default:
            return TipsLayer::showTips(textOf("buyfailed") + std::to_string(answer));
    }
    Hide();
}

}  // namespace game

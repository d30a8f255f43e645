/*
 * Turns offers into cards for the store's list. What the player owns for ever gets a grey card
 * that can't be pressed; other offers get their price and a press that opens PropertyDetailLayer.
 */
#include "game/screens/store/Shelf.h"

#include "game/models/items/ItemModel.h"
#include "game/models/items/MyPropertyStoreManager.h"
#include "game/screens/store/PropertyDetailLayer.h"
#include "game/text/StringParser.h"

namespace game {

GoodsView ownedForever(GoodsView goods) {
    // Only what concerns buying is replaced; name and description stay.
    goods.action = textOf("HaveForeverItem");
    goods.currency.clear();
    goods.plate = "Store/btn_wupin_gray.png";
    goods.press = nullptr;
    return goods;
}

std::vector<GoodsView> shelf(const std::vector<TMarketCfg>& offers) {
    std::vector<GoodsView> goods;
    for (const TMarketCfg& offer : offers) {
        const TItemInfoCfg* item = ItemModel::GetItemCfg(offer.iItemID);
        // Offers of unknown items are left out, so a card's index may differ from its offer's.
        if (!item) continue;
        GoodsView view{
            .item = offer.iItemID, .name = item->szName, .description = ItemModel::GetItemDesc(*item)};
        if (MyPropertyStoreManager::GetInstance().IsHaveForeverItem(offer.iItemID)) {
            view = ownedForever(std::move(view));
        } else {
            const std::int64_t price = MyPropertyStoreManager::GetPrice(offer);
            view.action = std::to_string(price);
            view.currency = currencyPicture(offer.iPriceType);
            // An iPrice of 100 sold at 80 reads "80" and gets the sale corner.
            if (price < offer.iPrice) view.corner = "Store/sale.png";
            // The id is copied, as the press may come after the offers are gone.
            view.press = [id = offer.iItemID] { openScreen<PropertyDetailLayer>(id); };
        }
        goods.push_back(std::move(view));
    }
    return goods;
}

}  // namespace game

#include "game/screens/store/Shelf.h"

#include "game/models/items/ItemModel.h"
#include "game/models/items/MyPropertyStoreManager.h"
#include "game/screens/store/PropertyDetailLayer.h"
#include "game/text/StringParser.h"

namespace game {

// What lasts for ever he can't buy again; of cards that are used up he may want more.
std::vector<GoodsView> shelf(const std::vector<TMarketCfg>& offers) {
    std::vector<GoodsView> goods;
    for (const TMarketCfg& offer : offers) {
        const TItemInfoCfg* item = ItemModel::GetItemCfg(offer.iItemID);
        if (!item) continue;
        GoodsView view{
            .item = offer.iItemID, .name = item->szName, .description = ItemModel::GetItemDesc(*item)};
        if (item->isTimed() && MyPropertyStoreManager::GetInstance().IsHaveForeverItem(offer.iItemID)) {
            view.action = textOf("HaveForeverItem");
            view.plate = "Store/btn_wupin_gray.png";
        } else {
            const std::int64_t price = MyPropertyStoreManager::GetPrice(offer);
            view.action = std::to_string(price);
            view.currency = currencyPicture(offer.iPriceType);
            if (price < offer.iPrice) view.corner = "Store/sale.png";
            view.press = [id = offer.iItemID] { openScreen<PropertyDetailLayer>(id); };
        }
        goods.push_back(std::move(view));
    }
    return goods;
}

}  // namespace game

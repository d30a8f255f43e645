/*
 * Puts the offers of the market table on the shelves of the base class, one card for each run of
 * offers with the same item. A press keeps the item in m_selected and refreshes, and goods() then
 * builds the cards anew with a tick on the chosen one.
 */
#include "game/screens/store/older/PropertyStoreLayer.h"

#include "game/models/items/ItemModel.h"
#include "game/models/items/MyPropertyStoreManager.h"
#include "game/models/player/FeatureSwitches.h"
#include "game/notices/Items.h"
#include "game/screens/store/CouponMarket.h"
#include "game/screens/store/Shelf.h"
#include "game/screens/store/older/MyPropertyLayer.h"
#include "game/shell/screens/UIManager.h"
#include "game/shell/screens/ways/Store.h"
#include "game/shell/widgets/Once.h"

namespace game {
namespace {

// Each size of an item is an offer of its own. They stand together, and the first stands for all.
std::vector<TMarketCfg> shownOffers() {
    std::vector<TMarketCfg> offers;
    for (const auto& [id, offer] : configTable<MarketCfgLoader>().rows()) {
        // Looks only at the last offer taken, so the sizes of an item must be neighbours in the
        // table: A, A, B gives A, B, but A, B, A would give A twice. A hidden first size leaves
        // its place to the next shown one.
        const bool isListed = !offers.empty() && offers.back().iItemID == offer.iItemID;
        if (offer.iShow != 0 && !isListed && ItemModel::GetItemCfg(offer.iItemID)) offers.push_back(offer);
    }
    return offers;
}

void closeDetail() {
    UIManager::GetInstance().Close(UI_TYPE_PROPERTY_DETAIL);
}

}  // namespace

PropertyStoreLayer::PropertyStoreLayer()
    : ShelvesLayer(UI_TYPE_PROPERTY_STORE,
                   {.layout = "UI/StoreUI/PropertyStoreLayer.csb",
                    .widgets = {{"btn_DQMarket", once(CouponMarket::Query)}},
                    .notices = {{NOTIFY_ONFETCHMYITEMMSG, &PropertyStoreLayer::Refresh},
                                {NOTIFY_ONGOODSPAY, closeDetail},
                                {NOTIFY_ONBUYCARD, closeDetail}}}) {}

void PropertyStoreLayer::Start() {
    ShelvesLayer::Start();
    // Read once, at the start: the button does not follow a later change of the switch.
    engine::show(FindChildNode("btn_DQMarket"), FeatureSwitches::GetInstance().m_bCgiReceived);
}

void PropertyStoreLayer::OnDestroy() {
    closeDetail();
}

std::vector<GoodsView> PropertyStoreLayer::goods() {
    std::vector<GoodsView> goods = shelf(shownOffers());
    for (GoodsView& view : goods) {
        if (view.item == m_selected) view.corner = "AtlasCommon/tick.png";
        // The item is copied into the lambda, because the view it comes from ends with the list.
        view.press = [this, item = view.item] { Select(item); };
    }
    return goods;
}

void PropertyStoreLayer::Select(std::int32_t item) {
    m_selected = item;
    Refresh();
}

void PropertyStoreLayer::openOther() {
    openScreen<MyPropertyLayer>();
}

}  // namespace game

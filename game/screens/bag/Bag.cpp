/*
 * Turns what the player owns into cards for the store. stateOf chooses the label and plate of a
 * card; a press goes through OnBagItemClick, which looks the thing up again by its ID, to
 * OnUseOrBuy, which does the work. Both choose by state and type, but separately, so a new type
 * needs a case in each or its label won't match what it does.
 */
#include "game/screens/bag/Bag.h"

#include "game/log/Log.h"
#include "game/models/items/ItemModel.h"
#include "game/models/items/MyPropertyStoreManager.h"
#include "game/screens/bag/ConfirmLayer.h"
#include "game/shell/screens/ways/Items.h"
#include "game/text/StringParser.h"

namespace game {
namespace {

// By STATUSOFUSE.
constexpr struct {
    // bagGoods indexes this without a check, so a new status needs a row at its own number.
    const char *plate, *text;
} kStates[] = {
    {"Store/btn_wupin_blue.png", "baginuse"},
    {"Store/btn_wupin_green.png", "bagnotinuse"},
    {"Store/btn_wupin_yellow.png", "bagcombine"},
    {"Store/btn_wupin_green.png", "SellItem"},
};

MyPropertyStoreManager& store() {
    return MyPropertyStoreManager::GetInstance();
}

// What a press does, or why it does nothing: most things are simply there.
STATUSOFUSE stateOf(const _PropertyInfo& thing) {
    // Selling comes before the type, here as in OnUseOrBuy, so a thing of any type can be for
    // sale.
    if (thing.iState == STATUSOFUSE_SELL) return STATUSOFUSE_SELL;
    switch (thing.iType) {
        case ITEM_TYPE_HEAD_FRAME:
        case ITEM_TYPE_SCORE_CARD:
        case ITEM_TYPE_COUNTED:
            return thing.iState;
        case ITEM_TYPE_FRAGMENT:
            return STATUSOFUSE_COMBINE;
        default:
            return STATUSOFUSE_INUSE;
    }
}

std::string nameOf(const _PropertyInfo& thing) {
    if (thing.iType != ITEM_TYPE_FRAGMENT && thing.iType != ITEM_TYPE_COUNTED) return thing.strName;
    return thing.strName + "(" + std::to_string(thing.iNum) + textOf("diamondUnit") + ")";
}

std::string unitOf(const _PropertyInfo& card) {
    // The market's own unit wins. Things that aren't on offer take it from their item config, and
    // without one the unit is empty.
    if (const TMarketCfg* offer = store().GetMarketCfgByID(card.iItemID)) return offer->szUnit;
    const TItemInfoCfg* cfg = ItemModel::GetItemCfg(card.iItemID);
    return cfg ? textOf("StoreItemUnit" + std::to_string(cfg->iUnitNo)) : "";
}

// "3局", "剩余5小时", "永久"
std::string leftOf(const _PropertyInfo& thing) {
    constexpr int kWholeDay = 24;
    // Score cards are counted, not timed, except for kScoreTimeItem, which goes on to the days and
    // hours below.
    if (thing.iType == ITEM_TYPE_SCORE_CARD && thing.iItemID != kScoreTimeItem)
        return std::to_string(thing.iNum) + unitOf(thing);
    if (thing.iRestDay == kForever) return textOf("item_forever");
    if (thing.iRestDay > 1) return textOf("ItemLeftDay", {std::to_string(thing.iRestDay)});
    // The last day is told in hours: 1 day and 5 hours left gives 5. When no hours are given it
    // counts as a whole day, 24, rather than 0.
    return textOf("ItemLeftHour", {std::to_string(thing.iRestHour > 0 ? thing.iRestHour : kWholeDay)});
}

void OnUseOrBuy(const _PropertyInfo& thing) {
    ItemModel& items = ItemModel::GetInstance();
    if (thing.iState == STATUSOFUSE_SELL) {
        openScreen<ConfirmLayer>(thing);
    } else if (thing.iType == ITEM_TYPE_FRAGMENT) {
        openScreen(ways::MergeFragments, thing.iItemID);
    } else if (thing.iItemID == kClearNegScoreItem) {
        // Asked by ID before the score cards are asked by type, so this item gets its own screen
        // whatever its type.
        openScreen(ways::ClearNegScore, thing.iItemID);
    } else if (thing.iType == ITEM_TYPE_SCORE_CARD) {
        // The flag is true only for a card not yet in use, so a press on one in use asks for the
        // opposite.
        items.ReqUseScoreItem(thing.iItemID, thing.iState == STATUSOFUSE_NOTINUSE);
    } else if (thing.iType == ITEM_TYPE_HEAD_FRAME) {
        items.ReqFitonItem({{thing.iItemID}});
    }
}

// The bag may have changed since it was drawn.
void OnBagItemClick(std::int32_t item) {
    // A thing that is gone by now makes the press do nothing. Otherwise its present state counts,
    // not the one on the card.
    if (const auto thing = store().getPropertyInfo(item)) OnUseOrBuy(*thing);
}

}  // namespace

std::vector<GoodsView> bagGoods() {
    std::vector<GoodsView> goods;
    std::string ids;
    for (const _PropertyInfo& thing : store().getMyPropertyInfo()) {
        const TItemInfoCfg* cfg = ItemModel::GetItemCfg(thing.iItemID);
        // A thing without a config gets no card, and isn't in the log line either.
        if (!cfg) continue;
        ids += " " + std::to_string(thing.iItemID);
        const STATUSOFUSE state = stateOf(thing);
        const bool isWorn = thing.iType == ITEM_TYPE_HEAD_FRAME && thing.iState == STATUSOFUSE_INUSE;
        goods.push_back({.item = thing.iItemID,
                         .name = nameOf(thing),
                         .left = leftOf(thing),
                         .description = ItemModel::GetItemDesc(*cfg),
                         .action = textOf(kStates[state].text),
                         .plate = kStates[state].plate,
                         .corner = isWorn ? "Store/worn.png" : "",
                         .press = [item = thing.iItemID] { OnBagItemClick(item); }});
    }
    note("StoreItem::UpdateItem, item id =" + ids);
    return goods;
}

}  // namespace game

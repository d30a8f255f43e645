/*
 * Fills the shelves of the base class with the player's bag. Start asks for the item list, and the
 * notice of its arrival draws the cards anew.
 */
#include "game/screens/store/older/MyPropertyLayer.h"

#include "game/models/items/ItemModel.h"
#include "game/notices/Items.h"
#include "game/screens/bag/Bag.h"
#include "game/screens/store/older/PropertyStoreLayer.h"
#include "game/shell/screens/ways/Store.h"

namespace game {

MyPropertyLayer::MyPropertyLayer()
    : ShelvesLayer(UI_TYPE_MY_PROPERTY, {.layout = "UI/StoreUI/BagLayer.csb",
                                         .notices = {{NOTIFY_ONFETCHMYITEMMSG, &MyPropertyLayer::Refresh}}}) {
}

void MyPropertyLayer::Start() {
    ShelvesLayer::Start();
    // Asked after the base has bound the list that Refresh fills.
    ItemModel::GetInstance().ReqGetItemList();
}

std::vector<GoodsView> MyPropertyLayer::goods() {
    return bagGoods();
}

void MyPropertyLayer::openOther() {
    openScreen<PropertyStoreLayer>();
}

}  // namespace game

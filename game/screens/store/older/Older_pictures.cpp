/*
 * Names the states in which the older store, bag and purchase lists can be shown, each with a
 * function that brings it up. Some open a screen and then tap in it to reach a second state.
 */
#include "game/models/items/ItemModel.h"
#include "game/screens/store/older/BuyCoinLayer.h"
#include "game/screens/store/older/BuyDiamondLayer.h"
#include "game/screens/store/older/BuyHintPopUpLayer.h"
#include "game/screens/store/older/MyPropertyLayer.h"
#include "game/screens/store/older/PropertyStoreLayer.h"
#include "game/shell/screens/Pictures.h"

namespace game {
namespace {

// The type is captured by value, because the lambda runs after this function has returned. One set
// of values serves all the questions.
auto hint(PopUpType type) {
    return [type] {
        openScreen<BuyHintPopUpLayer>(type, PopUpInfo{.cardDayNum = 30,
                                                      .propertyPrice = 300,
                                                      .propertyName = "月卡",
                                                      .rewardNum = "25000",
                                                      .validity = 3});
    };
}

// Where there is a tap, the comma makes it follow the opening, so that it meets the screen just
// opened.
const Pictures kOlder = {
    "older",
    {
        {"things", [] { openScreen<PropertyStoreLayer>(); }},
        {"marked", [] { openScreen<PropertyStoreLayer>(), tap("ImageClick"); }},
        {"head frames", [] { openScreen<PropertyStoreLayer>(), tap("CheckBox_Head"); }},
        {"bag", [] { openScreen<MyPropertyLayer>(); }},
        {"worn", [] { openScreen<MyPropertyLayer>(), tap("CheckBox_Head"); }},
        {"coins", [] { openScreen<BuyCoinLayer>(); }},
        {"diamonds", [] { openScreen<BuyDiamondLayer>(); }},
        {"too few coins", hint(COINNOTENOUGH)},
        {"too few diamonds", hint(DIAMONDNOTENOUGH)},
        {"card", hint(CARDCONFIRM)},
        {"for diamonds", hint(DIAMONDCONFIRM)},
        {"emojis", hint(EMOJICONFIRM)},
    },
};

}  // namespace
}  // namespace game

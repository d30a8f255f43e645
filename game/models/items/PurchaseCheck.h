// Whether the player may have something, for who leaves the purchase itself to the check: what needs no more words has been
// asked for by the time it answers.
//
//     switch (judgePopUpKind(BUYKIND_EXCHANGECOIN, info)) {
//         case DIAMONDNOTENOUGH: ...               // the same for coins
//         case DIAMONDCONFIRM: case CARDCONFIRM:   // he is to be asked; after that it is up to the caller
//         default:                                 // NOPOPUP: all is done
//     }
#pragma once

#include "game/models/items/PopUpInfo.h"

namespace game {

PopUpType judgePopUpKind(BuyKind kind, const PopUpInfo& info);

// Each kind by its name.
inline PopUpType exchangeCoin(const PopUpInfo& info) {
    return judgePopUpKind(BUYKIND_EXCHANGECOIN, info);
}
inline PopUpType coinBuyProperty(const PopUpInfo& info) {
    return judgePopUpKind(BUYKIND_COIN, info);
}
inline PopUpType diamondBuyProperty(const PopUpInfo& info) {
    return judgePopUpKind(BUYKIND_DIAMOND, info);
}
inline PopUpType renewPropertyWithDiamond(const PopUpInfo& info) {
    return judgePopUpKind(BUYKIND_RENEWDIAMOND, info);
}
inline PopUpType renewPropertyWithCoin(const PopUpInfo& info) {
    return judgePopUpKind(BUYKIND_RENEWCOIN, info);
}

}  // namespace game

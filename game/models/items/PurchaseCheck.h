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

}  // namespace game

#include "game/models/items/ItemInfoCfg.h"

#include "game/text/TimeText.h"

namespace game {

// Without a beginning it has always been open, without an end it is shut.
bool TItemInfoCfg::canBeSold(std::time_t now) const {
    return iCanSell == 1 && ConvertTimeStringToUnixTime(szSellStartTime).value_or(0) < now &&
           now < ConvertTimeStringToUnixTime(szSellEndTime).value_or(0);
}

}  // namespace game

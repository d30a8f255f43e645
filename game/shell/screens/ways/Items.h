// Items that the player gets or uses.
#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "game/shell/screens/Items.h"
#include "game/shell/screens/ScreenList.h"

namespace game {

SCREEN_TYPE(UI_TYPE_MERGE_FRAGMENT, 14)
SCREEN_TYPE(UI_TYPE_ITEM_GET, 56)
SCREEN_TYPE(UI_TYPE_ITEM_TIPS, 57)
SCREEN_TYPE(UI_TYPE_ITEM_USE_CLEAR_NEG_SCORE, 90)
SCREEN_TYPE(UI_TYPE_FRAGMENT_HOME, 99)

struct ReceivedItems {
    ReceivedItems(std::vector<ItemCount> received, std::string said = {})
        : items(std::move(received)), message(std::move(said)) {}
    std::vector<ItemCount> items;
    std::string message;  // to be read after them; may be empty
};

namespace ways {

inline constexpr Way<ReceivedItems> ItemsReceived{"ItemGetUILayer"};
inline constexpr Way<ItemTip> ItemTips{"ItemTipsLayer"};  // while a finger rests on its icon
inline constexpr Way<std::int32_t> MergeFragments{"MergeFragmentUILayer"};        // the fragment
inline constexpr Way<std::int32_t> ClearNegScore{"ItemUseClearNegScoreUILayer"};  // by this card

}  // namespace ways
}  // namespace game

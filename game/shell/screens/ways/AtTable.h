// What opens at a table during the game.
#pragma once

#include <cstdint>
#include <functional>
#include <string>

#include "game/shell/screens/ScreenList.h"

namespace game {

SCREEN_TYPE(UI_TYPE_MARK_CHESS, 23)
SCREEN_TYPE(UI_TYPE_RECORD_CHESS, 24)
SCREEN_TYPE(UI_TYPE_GAME_MENU, 43)
SCREEN_TYPE(UI_TYPE_MONEY_HANDSEL, 46)
SCREEN_TYPE(UI_TYPE_MONEY_LACK, 47)
SCREEN_TYPE(UI_TYPE_CHAT, 48)
SCREEN_TYPE(UI_TYPE_CHAT_PAO_PAO, 49)
SCREEN_TYPE(UI_TYPE_SUR_FOR_PEACE, 53)
SCREEN_TYPE(UI_TYPE_EMOJI_KIND_BUY, 58)
SCREEN_TYPE(UI_TYPE_FANFAN_MENU, 83)

// What another player asks, and what becomes of the answer. No answer within ten seconds is a no.
struct PeaceQuestion {
    std::string name{}, text{};
    std::function<void(bool yes)> answer{};
};
struct CoinHandsel {
    std::int32_t coins = 0, timesLeft = 0;
};

namespace ways {

inline constexpr Way<int> PieceTracker{"RecordChessUILayer"};  // the seat whose losses are counted
inline constexpr Way<PeaceQuestion> Peace{"SurForPeaceLayer"};
inline constexpr Way<> CoinsLack{"MoneyLackLayer"};
inline constexpr Way<CoinHandsel> CoinGift{"MoneyHandselLayer"};
inline constexpr Way<> Chat{"ChatLayer"};
inline constexpr Way<> EmojiShop{"EmojiKindBuyLayer"};

}  // namespace ways
}  // namespace game

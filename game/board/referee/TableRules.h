// How many play at a table, and who with whom: two on the sides 0 and 2, or four, 0 and 2 against 1 and 3.
#pragma once

#include <span>

#include "game/board/model/ChessLogic.h"

namespace game {

class TableRules final : public ChessSettings {
public:
    explicit TableRules(int players) : twoPlayers_(players == 2) {}

    std::span<const SIDE> sides() const {
        static constexpr SIDE kTwo[] = {0, 2}, kFour[] = {0, 1, 2, 3};
        return twoPlayers_ ? std::span<const SIDE>(kTwo) : kFour;
    }
    bool areFriends(SIDE a, SIDE b) const { return a == b || (!twoPlayers_ && partnerOf(a) == b); }
    static SIDE partnerOf(SIDE side) { return (side + 2) % SideCount; }

    bool isTwoPlayerRoom() const override { return twoPlayers_; }
    std::vector<Layout> layouts() const override { return {}; }
    int selectedLayout() const override { return -1; }

private:
    bool twoPlayers_;
};

}  // namespace game

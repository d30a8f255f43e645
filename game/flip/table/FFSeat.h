// One player's side of the flip variant's table: who he is, whether it is his turn, and his colour with the pieces of it
// that have shown themselves. While colours are sought, his latest flips lie there instead.
//
//     FFSeat me(table, FFSeat::Bottom);
//     me.showPlayer(*player);
//     me.showPieces(FF_SIDE_RED, rule);
#pragma once

#include "game/flip/messages/FFGameEvents.h"
#include "game/flip/view/FFChessNumTableLayer.h"
#include "game/table/view/TableHead.h"

namespace game {

class FFSeat {
public:
    enum Place { Bottom, Top };  // I sit at the bottom

    FFSeat(engine::Node& table, Place place);

    engine::Node* head() const { return head_.panel(); }
    engine::Node* emojiRoot() const { return emojiRoot_.get(); }

    void showPlayer(const PlayerOnlineInfo& player);
    void showNobody() { head_.show(false); }
    void showClock(std::optional<int> secondsLeft) { head_.showClock(secondsLeft); }
    void showOffline(bool offline);

    void showPieces(eChessSide side, const CXGameRule& rule);  // unknown: nobody has a colour yet
    void showLatestOpen(const FFLatestOpen& latest);
    void showTurn(bool his, eChessSide side);

private:
    TableHead head_;
    engine::Own<engine::Node> emojiRoot_, light_, ground_, flag_, flips_, pieces_;
    engine::Own<FFChessNumTableLayer> numTable_;
};

}  // namespace game

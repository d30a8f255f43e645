/*
 * Lets the player rearrange his formation by pairs of taps: the first remembers a piece, the
 * second exchanges it with another, or puts it down if it is the same one. An exchange is first
 * checked against the present layout; then the records change types, the stored layout is rebuilt
 * from them, and the board moves the sprites.
 */
#include "game/board/view/LayoutTouch.h"

#include "game/board/view/BoardGeometry.h"
#include "game/board/view/NewChessBoardLayer.h"
#include "game/sound/SoundManager.h"
#include "game/text/StringParser.h"

namespace game {
namespace {

// The formation as the pieces now stand.
Layout laidOn(const ChessLogic& logic) {
    Layout layout;
    for (int index = 0; index < int(layout.size()); ++index) {
        const Chess* piece = logic.GetChess(layoutCell(0, index));
        layout[index] = piece ? piece->type : CHESS_EMPTY;
    }
    return layout;
}

}  // namespace

void LayoutTouch::doTouchLayout(Tuple cell) {
    board_.marks().hideMoveMark();
    ChessSprite* found = board_.chessSprite(cell);
    if (!found || found->m_index >= ChessPerSeat || !board_.table()->mayRearrange()) return;
    if (ChessSprite* picked = picked_.get()) {
        // The choice ends before the exchange is tried, so a refused exchange also leaves nothing
        // picked.
        clearChessSelectForLayout();
        if (picked != found) exchangeChessForLayout(*picked, *found);
    } else if (!found->moving()) {
        picked_ = found;
        board_.marks().startChessSelectAction(*found);
    }
}

void LayoutTouch::clearChessSelectForLayout() {
    picked_ = {};
    board_.marks().stopChessSelectAction();
}

void LayoutTouch::exchangeChessForLayout(ChessSprite& first, ChessSprite& second) {
    ChessLogic& logic = board_.logic();
    Chess &a = logic.chess()[first.m_index], &b = logic.chess()[second.m_index];
    const auto from = layoutIndex(0, a.at), to = layoutIndex(0, b.at);
    if (!from || !to) return;
    if (const auto why = checkChessPosForLayout(laidOn(logic), *from, *to); !why.empty()) {
        board_.marks().showLimitMark(b.at);
        return board_.table()->showTips(textOf(why));
    }
    // Only the types change records, the cells stay. The layout must be read after this, and
    // updateChessLayout sends each sprite to the cell of its new record.
    std::swap(a.type, b.type);
    logic.m_layout = laidOn(logic);
    logic.m_isRearranged = true;
    board_.updateChessLayout(first.m_index, second.m_index);
    SoundManager::playSound(SOUND_SELECT);
}

}  // namespace game

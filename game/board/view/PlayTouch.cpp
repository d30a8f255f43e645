/*
 * Turns a tap during the game into a mark for another player's hidden piece, the choice of a piece
 * of his own, or a request to move. The chosen cell stays in lastSelectPos, from which the next
 * tap is judged; clearing the hints clears it too. A move goes out through the table.
 */
#include "game/board/view/PlayTouch.h"

#include "game/board/view/BoardGeometry.h"
#include "game/board/view/NewChessBoardLayer.h"

namespace game {

void PlayTouch::doTouchMove(Tuple cell) {
    const ChessLogic& logic = board_.logic();
    curSelectPos = cell;
    board_.marks().hideMoveMark();
    if (!logic.m_bMyTurn) return offerMarks(cell);

    // His own pieces are tested before a move, so a tap on a second one changes the choice instead
    // of asking for a way to it.
    if (logic.IsChessMine(cell)) return choose(cell);
    if (logic.IsChessMine(lastSelectPos)) return move(cell);
    if (!logic.GetChess(cell)) removeMyHint();
}

// A move can't be taken back, so none goes out where another may be meant, or a piece of his own.
Tuple PlayTouch::meant(Tuple now, Tuple before) const {
    const ChessLogic& logic = board_.logic();
    if (now == before || !logic.m_bMyTurn || !logic.IsChessMine(lastSelectPos)) return now;
    // If only the earlier cell can be reached, it is meant. If both can, nothing is sent and he
    // must tap again. If only the present one can, it counts, unless the earlier cell held a piece
    // of his own, which he then chooses. If neither can, the present cell stands.
    const bool wasTarget = logic.FindWay(lastSelectPos, before);
    if (!logic.FindWay(lastSelectPos, now)) return wasTarget ? before : now;
    if (wasTarget) return {};
    return logic.IsChessMine(before) ? before : now;
}

void PlayTouch::offerMarks(Tuple cell) {
    const ChessLogic& logic = board_.logic();
    if (logic.GetChessType(cell) != CHESS_UNKNOWN || logic.IsChessMine(cell)) return;
    if (ChessSprite* sprite = board_.chessSprite(cell)) {
        board_.table()->showSignLayer(board_.ConvertMapIndexToWorldPos(cell));
        board_.marks().startMarkChessSelectAction(*sprite);
    }
}

void PlayTouch::choose(Tuple cell) {
    if (board_.logic().GetChessType(cell) == CHESS_MINE || isFlagZone(cell))
        return board_.marks().showLimitMark(cell);
    select(cell);
}

void PlayTouch::select(Tuple cell) {
    // This also empties lastSelectPos, so the new choice must be stored after it.
    removeMyHint();
    curSelectPos = lastSelectPos = cell;
    if (ChessSprite* sprite = board_.chessSprite(cell)) {
        board_.marks().startChessSelectAction(*sprite);
        board_.marks().showTargets(board_.logic(), cell);
        board_.table()->zoom().choose(cell);
    }
}

void PlayTouch::move(Tuple to) {
    if (!board_.logic().FindWay(lastSelectPos, to)) return board_.marks().showLimitMark(to);
    board_.marks().showMoveMark(to);
    BoardTable& table = *board_.table();
    // The tutorial gets the move's mark but sends no packet; dragging is turned off either way.
    if (!table.tutorialRuns()) table.MakeMovePacket(lastSelectPos, to);
    table.zoom().setCanMove(false);
}

void PlayTouch::hidePreSelectEffect() {
    board_.marks().hideMoveMark();
    board_.marks().hideTargets();
    board_.marks().stopChessSelectAction();
    lastSelectPos = {};
}

// Goes further than hidePreSelectEffect, which leaves the highlight on a piece that is being
// marked.
void PlayTouch::removeMyHint() {
    hidePreSelectEffect();
    board_.marks().stopMarkChessSelectAction();
}

}  // namespace game

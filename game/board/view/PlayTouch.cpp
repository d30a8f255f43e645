#include "game/board/view/PlayTouch.h"

#include "game/board/view/BoardGeometry.h"
#include "game/board/view/NewChessBoardLayer.h"

namespace game {

void PlayTouch::doTouchMove(Tuple cell) {
    const ChessLogic& logic = board_.logic();
    curSelectPos = cell;
    board_.marks().hideMoveMark();
    if (!logic.m_bMyTurn) return offerMarks(cell);

    const auto mine = [&](const Chess* piece) { return piece && piece->side == logic.mySide(); };
    const Chess* piece = logic.GetChess(cell);
    if (mine(piece)) return choose(cell);
    if (mine(logic.GetChess(lastSelectPos))) return move(cell);
    if (!piece) removeMyHint();
}

void PlayTouch::offerMarks(Tuple cell) {
    const ChessLogic& logic = board_.logic();
    const Chess* piece = logic.GetChess(cell);
    if (!piece || piece->side == logic.mySide() || piece->type != CHESS_UNKNOWN) return;
    if (ChessSprite* sprite = board_.chessSprite(cell)) {
        board_.table()->showSignLayer(board_.ConvertMapIndexToWorldPos(cell));
        board_.marks().startMarkChessSelectAction(*sprite);
    }
}

void PlayTouch::choose(Tuple cell) {
    const Chess* piece = board_.logic().GetChess(cell);
    if (piece->type == CHESS_MINE || isFlagZone(cell)) return board_.marks().showLimitMark(cell);
    select(cell);
}

void PlayTouch::select(Tuple cell) {
    removeMyHint();
    curSelectPos = lastSelectPos = cell;
    if (ChessSprite* sprite = board_.chessSprite(cell)) {
        board_.marks().startChessSelectAction(*sprite);
        board_.marks().showTargets(board_.logic(), cell);
    }
}

void PlayTouch::move(Tuple to) {
    if (!board_.logic().FindWay(lastSelectPos, to)) return board_.marks().showLimitMark(to);
    board_.marks().showMoveMark(to);
    BoardTable& table = *board_.table();
    if (!table.tutorialRuns()) table.MakeMovePacket(lastSelectPos, to);
    table.zoom().setCanMove(false);
}

void PlayTouch::hidePreSelectEffect() {
    board_.marks().hideMoveMark();
    board_.marks().hideTargets();
    board_.marks().stopChessSelectAction();
    lastSelectPos = {};
}

void PlayTouch::removeMyHint() {
    hidePreSelectEffect();
    board_.marks().stopMarkChessSelectAction();
}

}  // namespace game

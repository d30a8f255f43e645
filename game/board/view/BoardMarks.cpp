/*
 * Shows and hides the marks on the board by moving nodes that exist from the start; only the
 * target pictures are made afresh each time. A ring enlarges its piece and remembers it weakly, so
 * that hide() can shrink it again. The flash at the end of the last move pulses until it is
 * stopped, and choosing the piece that stands there stops it.
 */
#include "game/board/view/BoardMarks.h"

#include "engine/scene/Action.h"
#include "engine/ui/Ui.h"
#include "game/board/view/BoardGeometry.h"
#include "game/sound/SoundManager.h"

namespace game {
namespace {

using namespace engine;

constexpr float kChosenScale = 1.15f;

// Where the scene file lacks a mark, nothing is seen of it.
Own<Node> markOf(Node& board, std::string_view name) {
    Node* found = board.findIfAny(name);
    const Own<Node> mark = found ? Own<Node>(found) : make<Node>();
    mark->setVisible(false);
    return mark;
}

void stop(Node& mark) {
    // The flash repeats forever, so hiding the node alone would leave its action running.
    mark.stopActions();
    mark.setVisible(false);
}

}  // namespace

BoardMarks::BoardMarks(Node& board)
    : select_{markOf(board, "SpriteSelect")},
      markSelect_{markOf(board, "MarkChessSelect")},
      move_(markOf(board, "SpriteMove")),
      limit_(markOf(board, "SpriteLimit")),
      flash_(markOf(board, "SpriteFlash")),
      flashEnemy_(markOf(board, "SpriteSelectEnemy")),
      targets_(markOf(board, "Targets")) {}

void BoardMarks::Ring::show(ChessSprite& around) {
    // Gives the piece chosen before its own size back, since only one is remembered.
    hide();
    piece = &around;
    around.setScale(kChosenScale);
    node->setScale(kChosenScale);
    node->setPosition(around.position());
    node->setVisible(true);
    SoundManager::playSound(SOUND_SELECT);
}

void BoardMarks::Ring::hide() {
    // The piece may have been destroyed since it was chosen; then there is nothing to shrink.
    if (ChessSprite* chosen = piece.get()) chosen->setScale(1);
    piece = {};
    node->setVisible(false);
}

void BoardMarks::startChessSelectAction(ChessSprite& piece) {
    // Without a flash putDown_ is off the board and becomes (-1, -1), which is no cell's middle.
    if (piece.position() == convertIndexToPixel(putDown_)) stopChessPutDownAction();
    select_.show(piece);
}

void BoardMarks::startMarkChessSelectAction(ChessSprite& piece) {
    markSelect_.show(piece);
}

void BoardMarks::forget(const ChessSprite& piece) {
    for (Ring* ring : {&select_, &markSelect_}) {
        // Compared by identity, so a ring around another piece stays.
        if (ring->piece.get() == &piece) ring->hide();
    }
}

void BoardMarks::showTargets(const ChessLogic& logic, Tuple from) {
    hideTargets();
    const CellSet cells = logic.GetTargets(from);
    targets_->setVisible(cells.any());
    for (int number = 0; number < CellCount; ++number) {
        if (!cells[number]) continue;
        const Tuple cell = Tuple::of(number);
        // A target cell with a piece on it gets the attack picture, an empty one the plain target.
        const auto mark = Picture::create(logic.GetChess(cell) ? "UI/GameUI/Board/attack.png"
                                                               : "UI/GameUI/Board/target.png");
        if (mark) mark->setPosition(convertIndexToPixel(cell));
        targets_->add(mark);
    }
}

void BoardMarks::hideTargets() {
    targets_->removeAllChildren();
    targets_->setVisible(false);
}

void BoardMarks::showMoveMark(Tuple cell) {
    move_->setPosition(convertIndexToPixel(cell));
    move_->setVisible(true);
}

void BoardMarks::showLimitMark(Tuple cell) {
    if (!checkMapIndexValid(cell)) return;
    // An earlier mark's timer would otherwise hide this one before its second is over.
    limit_->stopActions();
    limit_->setPosition(convertIndexToPixel(cell));
    limit_->setVisible(true);
    limit_->run(seq(delay(1), engine::show(false)));
    SoundManager::playSound(SOUND_CLICK_WRONG);
}

void BoardMarks::startChessPutDownAction(Tuple cell, PutDown kind) {
    // Must come before putDown_ is set, because it clears it. It stops both nodes, as the last
    // flash may have used the other one.
    stopChessPutDownAction();
    putDown_ = cell;
    // Taken and Levelled look the same.
    Node& mark = kind == Plain ? *flash_ : *flashEnemy_;
    mark.setPosition(convertIndexToPixel(cell));
    mark.setVisible(true);
    // One pulse lasts 0.5 + 0.3 + 0.5 = 1.3 seconds.
    mark.run(forever(seq(fadeIn(0.5f), delay(0.3f), fadeOut(0.5f))));
}

void BoardMarks::stopChessPutDownAction() {
    stop(*flash_);
    stop(*flashEnemy_);
    putDown_ = {};
}

}  // namespace game

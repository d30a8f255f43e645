/*
 * Makes the chess board grow under a touch and follow a finger. A touch that begins goes to
 * touched, which derives a place for the enlarged board from the touched height, asks helps
 * whether growing is of use, and leaves the rest to enlarge; a touch that moves goes to drag.
 * choose sends the board back when the chosen piece could go out of view, and ExpandChessBoard
 * changes the size without a glide. They share isBig_ and the board that registNode hands over,
 * and do nothing before there is one.
 */
#include "game/table/zoom/ZoomHandler.h"

#include <algorithm>

#include "game/board/view/BoardGeometry.h"
#include "game/board/view/NewChessBoardLayer.h"
#include "game/settings/MyUserDefault.h"
#include "game/shell/widgets/FrameShape.h"

namespace game {
namespace {

using engine::Vec2;

constexpr Vec2 kMiddle{kDesignSize.width / 2, kDesignSize.height / 2};
constexpr float kBeside = 150;  // how much of the width the enlarged board leaves free
constexpr float kEdge = 10;     // how much of the board a drag leaves beyond the screen

float largeScale(const engine::Node& board) {
    return (kDesignSize.width - kBeside) / board.size().width;
}

// Where the enlarged board stands, so that the touched third of the screen stays in view.
Vec2 placeFor(float touchedY, float scale) {
    constexpr float kHeight = kDesignSize.height, kTolerance = 15;
    // Growing about its middle, the board pushes what stood at the screen's edge this far out. At
    // 1.5 times that is 0.5 * 320 = 160: with the middle lowered to 160, the point at 640 comes to
    // 160 + 1.5 * 320 = 640, where it was.
    const float away = (scale - 1) * kHeight / 2;
    if (touchedY >= kHeight * 2 / 3 - kTolerance) return kMiddle - Vec2{0, away};
    if (touchedY <= kHeight / 3 + kTolerance) return kMiddle + Vec2{0, away};
    return kMiddle;
}

// Whether the board, when it stands there, shows each cell to which the piece may go.
bool showsTargets(const NewChessBoardLayer& board, Tuple piece, Vec2 place, float scale) {
    constexpr float kMark = 15;
    const CellSet targets = board.logic().GetTargets(piece);
    // Only the height is tested, as the enlarged board is narrower than the screen and keeps to
    // its middle. At 1.5 times and place.y = 320, a target 210 above the board's middle comes to
    // 635, beyond 640 - 15, and the answer is no.
    for (int number = 0; number < CellCount; ++number) {
        const float fromMiddle =
            convertIndexToPixel(Tuple::of(number)).y - board.boardNode().size().height / 2;
        const float y = place.y + scale * fromMiddle;
        if (targets[number] && (y < kMark || y > kDesignSize.height - kMark)) return false;
    }
    return true;
}

}  // namespace

void ZoomHandler::registNode(NewChessBoardLayer& board) {
    // The listener still sits on the board before this one, and its callbacks hold this handler,
    // so it is taken off before a new one replaces it.
    leave();
    board_ = &board;
    isBig_ = false;
    listener_ = engine::make<engine::TouchListener>();
    listener_->swallows = false;
    listener_->began = [this](const engine::Touch& touch) { return touched(touch.at); };
    listener_->moved = [this](const engine::Touch& touch) { drag(touch.delta()); };
    board.boardNode().listen(listener_);
}

void ZoomHandler::leave() {
    if (listener_ && listener_->node()) listener_->node()->stopListening(listener_.get());
}

void ZoomHandler::setZoomEnable(bool on) {
    // Switching off works everywhere; on a tablet only switching on is ignored, so a value that
    // was already true stays until somebody switches it off.
    if (!on || !FrameShape::IsPad()) zoomEnable_ = on;
}

bool ZoomHandler::touched(Vec2 world) {
    NewChessBoardLayer* board = board_.get();
    if (!board || board->table()->tutorialRuns()) return false;
    if (!zoomEnable_ || !MyUserDefault::sharedUserDefault().getChessBoardZoomEnable()) return true;
    // Asked before isBig_ is looked at, because the call itself shrinks an enlarged board. Behind
    // !isBig_ in the condition below it would not run when it is needed.
    const bool onBoard = board->isTouchInChessBoard(world);  // beside the enlarged one, this makes it small
    const float scale = largeScale(board->boardNode());
    // A node's position counts in its parent's space, so the touch is brought there before a place
    // is derived from it.
    const Vec2 place = placeFor(board->boardNode().parent()->localFrom(world).y, scale);
    if (onBoard && !isBig_ && helps(board->meantBy(world), place)) enlarge(place);
    return true;
}

// Who sees where his piece may go needs no larger board to send it there.
bool ZoomHandler::helps(Tuple cell, Vec2 place) const {
    NewChessBoardLayer& board = *board_.get();
    const ChessLogic& logic = board.logic();
    if (!cell.onBoard()) return false;
    // Outside of play no piece is about to move, so each cell of the board may make it grow.
    if (logic.m_gameState != GAME_STATE_PLAY) return true;
    const Tuple chosen = board.play().lastSelectPos;
    if (logic.IsChessMine(chosen) && logic.FindWay(chosen, cell)) return false;
    return !logic.IsChessMine(cell) || showsTargets(board, cell, place, largeScale(board.boardNode()));
}

void ZoomHandler::choose(Tuple piece) {
    NewChessBoardLayer* board = board_.get();
    // While the board glides, its position and scale are passing values and would give a wrong
    // answer about what is in view.
    if (!board || !isBig_ || board->boardNode().moving()) return;
    const engine::Node& picture = board->boardNode();
    // Measured where the board really stands, since a drag may have taken it from the place that
    // placeFor chose.
    if (!showsTargets(*board, piece, picture.position(), picture.scale().x)) board->qipanScale();
}

void ZoomHandler::enlarge(Vec2 place) {
    constexpr float kSeconds = 0.3f;
    NewChessBoardLayer& board = *board_.get();
    board.glide(kSeconds, place, largeScale(board.boardNode()));
    // Set as the glide starts, so that a second touch during it doesn't start another.
    isBig_ = true;
    board.table()->FangDaPingBi();
}

void ZoomHandler::drag(Vec2 way) {
    if (!canMove_ || !isBig_ || !board_) return;
    engine::Node& board = board_.get()->boardNode();
    if (board.moving()) return;  // it still grows
    // A board 900 high hangs over by 130 on each side, which lets its middle go 120 either way.
    // One that hardly exceeds the screen gets 0 and stays in the middle; a negative reach would
    // turn the bounds of clamp round.
    const float reach = std::max(0.f, (board.box().height - kDesignSize.height) / 2 - kEdge);
    const float y = std::clamp(board.position().y + way.y, kMiddle.y - reach, kMiddle.y + reach);
    board.setPosition({board.position().x, y});
}

void ZoomHandler::ExpandChessBoard(bool big) {
    if (big == isBig_ || !board_) return;
    engine::Node& board = board_.get()->boardNode();
    BoardTable& table = *board_.get()->table();
    // A glide that still runs would go on to overwrite the position and scale set here.
    board.stopActions();
    board.setPosition(kMiddle);
    board.setScale(big ? largeScale(board) : 1);
    isBig_ = big;
    big ? table.FangDaPingBi() : table.SuoXiaoJieFang();
}

}  // namespace game

/*
 * Keeps the pieces in ChessLogic and their sprites on the board in step. The pattern is to change
 * the logic first and then to rebuild a seat's sprites from it with show() or
 * initChessSpriteForStart(). Where a running move could interfere, it is finished or cleared
 * before anything changes. The board and its MoveAnimation exist only after renew(), so that has
 * to be called before the rest.
 */
#include "game/table/TableBoard.h"

#include "game/board/motion/CombatEffects.h"
#include "game/board/motion/SeatAnimation.h"

namespace game {
namespace {

ChessLogic& logic() {
    return ChessLogic::Singleton();
}

}  // namespace

// The old board leaves its parent before its pointer is replaced. The animation is bound to the
// new board and becomes its child, so both are renewed together.
NewChessBoardLayer& TableBoard::renew() {
    if (board_) board_->removeFromParent();
    logic().ClearAllChess();
    board_ = engine::make<NewChessBoardLayer>(logic(), &table_);
    moves_ = engine::make<MoveAnimation>(*board_);
    board_->add(moves_);
    layMine();
    return *board_;
}

void TableBoard::layMine() {
    logic().SetGameChess(logic().mySide(), Laid::Open);
    show(0);
}

// The sprites go and come back because the logic's pieces beneath them have been replaced.
void TableBoard::changeMine() {
    logic().SetGameChess(logic().mySide(), Laid::Open);
    board_->removeChessSpriteBySeatID(0);
    initChessSpriteForStart(*board_, 0);
}

void TableBoard::begin() {
    board_->layout().clearChessSelectForLayout();
    board_->clearChess();
    logic().SetGameForBegin();
}

void TableBoard::turnOver() {
    for (int seat = 0; seat < SideCount; ++seat) initChessSpriteForStart(*board_, seat);
}

void TableBoard::lay(const GAME_CONTEXT_DATA& position) {
    // The running move is dropped, not finished, since the whole position is about to be replaced
    // anyway.
    moves_->ClearMoveAnimation();
    lowerFlags();
    board_->clearChess();
    logic().ClearAllChess();
    for (int cell = 0; cell < CellCount; ++cell) {
        const auto& [type, side] = position.cells[cell];
        // Cells are numbered row by row: cell BoardSize + 3 lies at x 3, y 1.
        const WndCell at{std::uint8_t(cell % BoardSize), std::uint8_t(cell / BoardSize)};
        logic().SetChessItem(logic().GetChessPosLocalByWND(at), type, side);
    }
    for (int seat = 0; seat < SideCount; ++seat) show(seat);
}

void TableBoard::lay(const SHOW_SIDE_CHESS& pieces) {
    const auto seat = logic().GetSeatbySide(pieces.side);
    // A side without a seat here is ignored before anything is touched.
    if (!seat) return;
    // The running move ends first, or it would go on over pieces that are laid anew.
    hurry();
    logic().ClearChessItem(pieces.side);
    for (const auto& [type, cell] : pieces.pieces)
        logic().SetChessItem(logic().GetChessPosLocalByWND(cell), type, pieces.side);
    show(*seat);
}

void TableBoard::lay(const SIGN_CONTEXT_DATA& signs) {
    for (const Chess& chess : logic().standing()) {
        const std::uint8_t sign = signs.at(logic().GetChessPosWNDByLocal(chess.at));
        logic().SetChessSign(chess.at, sign);
        SignChessAt(chess.at);
    }
}

void TableBoard::SignChessAt(Tuple cell) {
    const Chess* chess = logic().GetChess(cell);
    ChessSprite* sprite = board_->chessSprite(cell);
    if (!chess || !sprite) return;
    // A flag shows no sign, even if the logic has one for it.
    chess->sign != 0 && chess->type != CHESS_FLAG ? sprite->addSign(chess->sign) : sprite->removeSign();
}

void TableBoard::layFaceDown(int seat) {
    if (const auto side = logic().GetSideBySeat(seat)) logic().SetGameChess(*side, Laid::FaceDown);
    show(seat);
}

// The running move may take one of these pieces, or another by one of them.
void TableBoard::takeAway(int seat) {
    hurry();
    // Each seat owns a run of ChessPerSeat sprites, so seat 1 starts at index ChessPerSeat. The
    // logic forgets the pieces only after these updates.
    for (int index = seat * ChessPerSeat; index < (seat + 1) * ChessPerSeat; ++index)
        updateChessSprite(*board_, index);
    if (const auto side = logic().GetSideBySeat(seat)) logic().ClearChessItem(*side);
}

float TableBoard::move(const MOVE_RESULT& result) {
    board_->qipanScale();
    board_->lockScreen();
    moves_->updateMoveResultMessage(result);
    return timeOfMove();
}

void TableBoard::lowerFlags() {
    ClearFlagAnimation(*board_);
}

void TableBoard::show(int seat) {
    board_->removeChessSpriteBySeatID(seat);
    board_->initChessSprite(seat);
}

}  // namespace game

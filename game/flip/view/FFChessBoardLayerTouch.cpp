/*
 * Turns a finger on the board into a flip, a choice or a move. A touch passes whyDeaf(), is turned
 * into a cell and is then offered to TryTurnChess(), TrySelectChess() and TryMoveChess(), until
 * one of them takes it. Flips and moves are merely requested here: a flag then keeps the board
 * deaf until the answer or the next turn clears it. whySpared() serves both the marks and the
 * refusals, so a cell that would be refused with a reason isn't marked as a target.
 */
#include "game/flip/view/FFBoardGeometry.h"
#include "game/flip/view/FFChessBoardLayer.h"
#include "game/log/Log.h"
#include "game/sound/SoundManager.h"
#include "game/text/StringParser.h"

namespace game {
namespace {

constexpr float kChosenScale = 1.15f;

}  // namespace

void FFChessBoardLayer::listenToTouch() {
    const auto listener = engine::make<engine::TouchListener>();
    // Follows the first finger alone, and only if it comes down on the board.
    listener->began = [this](const engine::Touch& touch) { return touch.id == 0 && board_->hit(touch.at); };
    listener->ended = [this](const engine::Touch& touch) { OnClickChessBoard(touch.at); };
    board_->listen(listener);
}

engine::Vec2 FFChessBoardLayer::worldOf(stBoardPos cell) const {
    return board_->worldFrom(centreOf(cell));
}

const char* FFChessBoardLayer::whyDeaf() const {
    if (rule_.m_nGameState == FF_STATE_NONE) return "no game";
    if (!game_.IsMyTurn()) return "not my turn";
    if (m_moveStep) return "is moving";
    if (m_bTryOpenChess || m_bTryMoveChess) return "the answer is due";
    // Holds back nothing but the opening flip; once a step has been made, mCanStartOpen no longer
    // matters.
    const bool isFirst = rule_.m_vecChessStep.empty() && rule_.m_nGameState == FF_STATE_FLIPPING;
    return isFirst && !mCanStartOpen ? "the table is still being presented" : nullptr;
}

void FFChessBoardLayer::OnClickChessBoard(engine::Vec2 world) {
    if (const char* why = whyDeaf()) return note(std::string("board not touched: ") + why);
    const auto cell = cellAt(board_->localFrom(world));
    // The order matters: a covered piece is flipped even if another is chosen, and a touch on
    // another piece of one's own changes the choice instead of trying to move there. A touch
    // between cells does nothing, not even the mark for a wrong one.
    if (!cell || TryTurnChess(*cell) || TrySelectChess(*cell) || TryMoveChess(*cell)) return;
    marks_.showLimit(*cell);
}

bool FFChessBoardLayer::TryTurnChess(stBoardPos cell) {
    if (!rule_.CanOpenChess(cell)) return false;
    StopChessSelectAction();
    // Set before the request goes out, so that an answer coming at once would find it and could
    // clear it.
    m_bTryOpenChess = true;
    game_.RequestOpenChess(cell);
    return true;
}

bool FFChessBoardLayer::TrySelectChess(stBoardPos cell) {
    const stChessNode& node = rule_.at(cell);
    // These tips don't end the attempt: the rules still decide below whether the piece can be
    // chosen.
    if (node.bOpen && node.nSide == game_.GetMySide()) {
        if (node.nType == FF_CHESS_MINE) ShowTips("FFCannotMoveMine", 2);
        if (node.nType == FF_CHESS_FLAG) ShowTips("FFCannotMoveFlag", 2);
    }
    if (!rule_.CanSelectChess(cell)) return false;
    StartChessSelectAction(cell);
    SoundManager::playSound(SOUND_BUTTON2);
    return true;
}

bool FFChessBoardLayer::TryMoveChess(stBoardPos cell) {
    if (!m_select) return false;
    if (const char* why = whySpared(cell)) {
        // The number of mines left goes along for the text that has a place for it. The piece
        // stays chosen, so another target can be tried.
        ShowTips(why, 2, rule_.minesLeft(rule_.at(cell).nSide));
        return false;
    }
    const auto path = rule_.CanMoveChess(*m_select, cell);
    if (!path) return false;
    m_bTryMoveChess = true;
    // The choice isn't undone here: after a refusal the player can try another target at once, and
    // the next turn clears it.
    game_.RequestMoveChess(*m_select, cell, *path);
    return true;
}

// The text that says why the chosen piece may not attack there; null: it may, as far as the way is free.
const char* FFChessBoardLayer::whySpared(stBoardPos cell) const {
    const stChessNode& target = rule_.at(cell);
    if (!target.bOpen || target.nSide == game_.GetMySide()) return nullptr;
    // Needs a chosen piece: TryMoveChess() checks for one, and StartChessSelectAction() sets it
    // before asking.
    const bool isForbidden = rule_.ChessNodeVS(*m_select, cell) == FF_VS_FORBIDDEN;
    if (target.nType == FF_CHESS_MINE && isForbidden)
        return rule_.m_stSetting.nLowestClearsMine == 1 ? "FFCannotAttackMine2" : "FFCannotAttackMine";
    // Mines left are asked about before the rank, so a guarded flag is explained by its mines
    // whoever attacks.
    if (target.nType == FF_CHESS_FLAG && rule_.minesLeft(target.nSide) > 0) return "FFCannotAttackFlag";
    if (target.nType == FF_CHESS_FLAG && isForbidden) return "FFCannotAttackFlag2";
    return ffBoardMap().isCamp(cell) ? "FFCannotAttackYing" : nullptr;
}

void FFChessBoardLayer::StartChessSelectAction(stBoardPos cell) {
    StopChessSelectAction();
    // Must precede the filter below, which asks whySpared() about the chosen piece.
    m_select = cell;
    pieceOn(cell).setScale(kChosenScale);
    marks_.select(cell);
    std::vector<stBoardPos> targets = rule_.GetAllCanMovePos(cell);
    // The rules may list cells that a touch would refuse, such as a flag with mines left for a
    // bomb; those get no mark.
    std::erase_if(targets, [this](stBoardPos target) { return whySpared(target); });
    marks_.showTargets(rule_, targets);
    SoundManager::playSound(SOUND_SELECT);
}

void FFChessBoardLayer::StopChessSelectAction() {
    // May be called with nothing chosen; then there is no piece to shrink.
    if (m_select) pieceOn(*m_select).setScale(1);
    m_select.reset();
    marks_.deselect();
    marks_.hideTargets();
}

// A move may arrive after the game has ended: then there is nothing left to do.
void FFChessBoardLayer::ShowTips(std::string_view key, int seconds, int value) {
    if (!game_.isPlaying()) return;
    if (FFGameTable* table = game_.room().table()) table->ShowCustomTips(textOf(key, {value}), seconds);
}

}  // namespace game

// The flip variant's board on the screen, and the player's finger on it.
//
//     auto board = make<FFChessBoardLayer>();       // of the game that goes on
//     find("Node_chessBoard")->add(board);          // its middle stands there; the board is turned upright
//     board->InitChessBoard();                      // another game, or another position
//
// The board keeps no game of its own: what it shows is read from the rules, which change first. A flip turns the piece
// over; a moved one walks to its cell, where the fight is shown. A touch flips a piece, chooses one of the player's, or
// moves the chosen one. While the server's answer is due, touches are ignored.
#pragma once

#include <optional>
#include <string_view>

#include "engine/scene/Touch.h"
#include "game/flip/messages/CXGameLogic.h"
#include "game/flip/view/FFBoardMarks.h"
#include "game/flip/view/FFPiece.h"

namespace game {

class FFChessBoardLayer : public engine::Node, public FFGameBoard {
public:
    explicit FFChessBoardLayer(CXGameLogic& game = CXGameLogic::GetInstance());

    void InitChessBoard();

    // --- What the server has said, when the rules know it
    void DoTurnChess(stBoardPos cell) override;
    void TurnChessFail() override { m_bTryOpenChess = false; }
    void DoMoveChess(const stChessStep& step, const FFPath& path) override;
    void MoveChessFail() override { m_bTryMoveChess = false; }
    void RefreshAllOpenChess() override;
    void SetCanStartOpen(bool allowed) override { mCanStartOpen = allowed; }

    // --- Announcements. The first two come once a game.
    void PlayGameStartTipAction() override;  // who flips first, or who moves first
    void StopGameStartTipAction();           // and what follows it
    void StopGameStartTipActionWithoutNext();
    void PlayGameEndTipAction(eFFResult result);
    void StopGameEndTipAction();
    void PlayFlagAnimation(eChessSide flag);  // it has been taken
    void ClearFlagAnimation();

    void OnClickChessBoard(engine::Vec2 world);
    engine::Vec2 worldOf(stBoardPos cell) const;

private:
    void listenToTouch();
    FFPiece& pieceOn(stBoardPos cell) { return *pieces_[cell.x][cell.y]; }
    void UpdateChessNode(stBoardPos cell);
    void UpdateByTurn();
    void clearTurn();

    // --- a touch
    const char* whyDeaf() const;  // null: it listens
    bool TryTurnChess(stBoardPos cell);
    bool TrySelectChess(stBoardPos cell);
    bool TryMoveChess(stBoardPos cell);
    const char* whySpared(stBoardPos cell) const;
    void StartChessSelectAction(stBoardPos cell);
    void StopChessSelectAction();
    void ShowTips(std::string_view key, int seconds, int value = 0);

    // --- a move
    void walk(const stChessStep& step, const FFPath& path);
    void stopWalking();
    void arrive();
    void DoMoveWin(const stChessStep& step);
    void DoMoveLoss(const stChessStep& step);
    void DoMoveDraw(const stChessStep& step);
    void tellOfLastMine(const stChessNode& gone);
    void playEffect(std::string_view sceneFile, stBoardPos cell);

    void ShowEndReason();

    CXGameLogic& game_;
    CXGameRule& rule_ = game_.m_GameRule;
    engine::Own<engine::Node> board_;
    FFBoardMarks marks_;
    std::array<std::array<engine::Own<FFPiece>, FFRows>, FFColumns> pieces_;
    engine::Own<engine::Node> start_, end_;

    std::optional<stBoardPos> m_select;
    std::optional<stChessStep> m_moveStep;  // that is being shown
    engine::Own<FFPiece> walker_;
    bool m_bTryOpenChess = false, m_bTryMoveChess = false;  // the answer is due
    bool m_bOpenTipShown = false, m_bStartTipShown = false;
    bool mCanStartOpen = true;
};

}  // namespace game

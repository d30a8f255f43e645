/*
 * Builds the board from one piece node per cell and animates the turns reported to it. A move is
 * held in m_moveStep while a separate walker_ goes along the path; arrive() then ends the walk,
 * redraws both cells from the rules and chooses mark, sound and effect by the result.
 * DoTurnChess() and DoMoveChess() begin with clearTurn(), which completes a walk still under way,
 * so that its outcome is shown and not lost. InitChessBoard() drops such a walk instead.
 */
#include "game/flip/view/FFChessBoardLayer.h"

#include "engine/scene/Action.h"
#include "engine/ui/Layouts.h"
#include "engine/ui/Ui.h"
#include "game/board/motion/SceneEffect.h"
#include "game/board/view/Uncover.h"
#include "game/flip/view/FFBoardGeometry.h"
#include "game/notices/Flip.h"
#include "game/sound/SoundManager.h"

namespace game {
namespace {

using namespace engine;

constexpr int kPiecesZ = 5, kWalkerZ = 25, kEffectZ = 1000, kEffectTag = 8000;

// Without the scene file there is nothing to see, but the pieces stand in their places.
Own<Node> loadBoard(Node& layer) {
    const Own<Node> root = loadLayout("UI/FFGameUI/FFChessBoardUI/FFChessBoardLayer.csb");
    layer.add(root);
    if (Node* board = find(root, "Sp_bg")) return Own<Node>(board);
    const auto board = make<Node>();
    layer.add(board);
    return board;
}

// Falls back to an empty node, so that start_ and end_ can be used without asking whether the
// scene has them.
Own<Node> announcement(Node& board, std::string_view name) {
    Node* found = board.findIfAny(name);
    const Own<Node> node = found ? Own<Node>(found) : make<Node>();
    node->setVisible(false);
    return node;
}

}  // namespace

// The marks and announcements are made from board_, and rule_ from game_, so these two must stay
// declared before them.
FFChessBoardLayer::FFChessBoardLayer(CXGameLogic& game)
    : game_(game),
      board_(loadBoard(*this)),
      marks_(*board_),
      start_(announcement(*board_, "NodeGameStart")),
      end_(announcement(*board_, "NodeGameEnd")) {
    for (const stBoardPos cell : FFCells) {
        const auto piece = pieces_[cell.x][cell.y] = make<FFPiece>();
        piece->setPosition(centreOf(cell) + Vec2{0, -3});  // its face is above its middle
        board_->add(piece, kPiecesZ);
    }
    uncover(*this);
    listenToTouch();
    notices().observe(this, NotifyOnFanfanNextTurn, [this] { UpdateByTurn(); });
    InitChessBoard();
}

// The announcement and the walk are stopped before clearTurn() on purpose: it would otherwise find
// them going on, show the tip that follows the announcement and play the sound and effect of a
// move from the old position.
void FFChessBoardLayer::InitChessBoard() {
    StopGameEndTipAction();
    StopGameStartTipActionWithoutNext();
    ClearFlagAnimation();
    stopWalking();
    clearTurn();
    m_bTryOpenChess = m_bTryMoveChess = m_bOpenTipShown = m_bStartTipShown = false;
    mCanStartOpen = true;
    for (const stBoardPos cell : FFCells) {
        pieceOn(cell).stopActions();  // it may be half turned over
        pieceOn(cell).setScale(1);
    }
    RefreshAllOpenChess();
}

void FFChessBoardLayer::UpdateChessNode(stBoardPos cell) {
    const stChessNode& node = rule_.at(cell);
    // Before the sides are resolved nobody's pieces count as able to act, so all open ones are
    // dimmed; covered ones never are.
    const bool canAct = game_.isSideResolved() && game_.IsMyTurn() && node.nSide == game_.GetMySide();
    pieceOn(cell).show(node, ffBoardMap().isCamp(cell));
    pieceOn(cell).setDimmed(node.bOpen && !canAct);
}

void FFChessBoardLayer::RefreshAllOpenChess() {
    for (const stBoardPos cell : FFCells) UpdateChessNode(cell);
}

void FFChessBoardLayer::UpdateByTurn() {
    StopChessSelectAction();
    RefreshAllOpenChess();
    m_bTryOpenChess = m_bTryMoveChess = false;
}

// Nothing of the turn before is seen any more, nor who was to begin.
void FFChessBoardLayer::clearTurn() {
    // Cutting the announcement short still brings what follows it, so the tip or the light isn't
    // missed when somebody moves quickly.
    if (start_->moving()) StopGameStartTipAction();
    if (m_moveStep) arrive();
    StopChessSelectAction();
    marks_.clear();
}

// --- a flip

void FFChessBoardLayer::DoTurnChess(stBoardPos cell) {
    constexpr float kSeconds = 0.25f;
    m_bTryOpenChess = false;
    clearTurn();
    // The rules already have the piece open, so it is covered again here; its face is read from
    // them in the callback of the turning.
    pieceOn(cell).show(FFFaceDown);
    pieceOn(cell).setDimmed(false);
    pieceOn(cell).run(turnOver(kSeconds, [this, cell] { UpdateChessNode(cell); }));
    marks_.putDown(cell, FFBoardMarks::PutDown::Opened);
    SoundManager::playSound(rule_.at(cell).nType == FF_CHESS_FLAG ? SOUND_SHOW_FLAG : SOUND_SELECT);

    // Just the first step of a game has a history of length one.
    FFGameTable* table = game_.room().table();
    if (table && rule_.m_vecChessStep.size() == 1) table->ShowGameStateTips();
}

// --- a move

void FFChessBoardLayer::DoMoveChess(const stChessStep& step, const FFPath& path) {
    // Must come before m_moveStep is set: clearTurn() lets a pending move arrive, and that has to
    // be the old one.
    clearTurn();
    m_bTryMoveChess = false;
    m_moveStep = step;
    marks_.showWay(step, path);
    walk(step, path);
}

// Until it arrives, its target stands there as before.
void FFChessBoardLayer::walk(const stChessStep& step, const FFPath& path) {
    constexpr float kStepTime = 0.08f;
    // Pieces stand 3 below the centre of their cell; the walker keeps that distance, or it would
    // jump at its first step.
    const Vec2 standing = pieceOn(step.from).position() - centreOf(step.from);
    pieceOn(step.to).show(step.toNode);
    walker_ = make<FFPiece>();
    walker_->show(step.fromNode);
    walker_->setPosition(pieceOn(step.from).position());
    board_->add(walker_, kWalkerZ);

    std::vector<Own<Action>> steps;
    std::optional<stBoardPos> cell = step.from;
    for (const eDirection direction : path)
        if (cell && (cell = GetPosByDirection(direction, *cell)))
            steps.push_back(moveTo(kStepTime, centreOf(*cell) + standing));
    // Also added for an empty path, so that every walk ends in arrive() and the board listens to
    // touches again. A path of five steps gets there after 5 * 0.08 = 0.4 seconds.
    steps.push_back(call([this] { arrive(); }));
    walker_->run(sequence(std::move(steps)));
}

void FFChessBoardLayer::stopWalking() {
    m_moveStep.reset();
    // The member is emptied first, and the local owner keeps the walker until it has been taken
    // off the board; this may run from the walker's own last action.
    if (const auto walker = std::exchange(walker_, nullptr)) walker->removeFromParent();
}

void FFChessBoardLayer::arrive() {
    // A copy, because stopWalking() empties m_moveStep while the step is still needed below.
    const stChessStep step = *m_moveStep;
    stopWalking();
    UpdateChessNode(step.from);
    UpdateChessNode(step.to);
    if (step.result == FF_VS_WIN) DoMoveWin(step);
    if (step.result == FF_VS_LOSE) DoMoveLoss(step);
    if (step.result == FF_VS_BOTH_DIE) DoMoveDraw(step);
}

void FFChessBoardLayer::playEffect(std::string_view sceneFile, stBoardPos cell) {
    // One tag for all effects: a new one replaces the one that may still be playing.
    board_->removeByTag(kEffectTag);
    playAnimation(sceneFile, *board_, {.at = centreOf(cell), .z = kEffectZ, .tag = kEffectTag});
}

// A move to an empty cell has the result FF_VS_WIN too, so what stood on the target tells a
// capture from a plain move.
void FFChessBoardLayer::DoMoveWin(const stChessStep& step) {
    const bool isCapture = step.toNode.bExist;
    marks_.putDown(step.to, isCapture ? FFBoardMarks::PutDown::Fought : FFBoardMarks::PutDown::Moved);
    if (!isCapture) return SoundManager::playSound(SOUND_MOVE);
    SoundManager::playSound(step.toNode.nType == FF_CHESS_MINE ? SOUND_DIGGLED : SOUND_EAT);
    tellOfLastMine(step.toNode);
    playEffect("UI/GameUI/effect_chizi.csb", step.to);
}

void FFChessBoardLayer::DoMoveLoss(const stChessStep& step) {
    marks_.putDown(step.to, FFBoardMarks::PutDown::Fought);
    SoundManager::playSound(SOUND_EAT);
    playEffect("UI/GameUI/effect_beichi.csb", step.to);
}

// A marshal who falls to a bomb is heard by whoever has lost him.
void FFChessBoardLayer::DoMoveDraw(const stChessStep& step) {
    const bool isMine = step.toNode.nSide == game_.GetMySide();
    const bool isBomb = step.fromNode.nType == FF_CHESS_BOMB;
    const bool isBombed = isBomb || step.toNode.nType == FF_CHESS_BOMB;
    // Asks for the attacker to be the bomb; a marshal of his own who runs into one sounds like any
    // other bombing.
    const bool losesMarshal = isMine && isBomb && step.toNode.nType == FF_CHESS_MARSHAL;
    marks_.putDown(step.to, FFBoardMarks::PutDown::Fought);
    SoundManager::playSound(losesMarshal ? SOUND_BOMB40 : isBombed ? SOUND_BOMB : SOUND_DEAD);
    playEffect("UI/GameUI/effect_dixiao.csb", step.to);
    tellOfLastMine(step.toNode);
}

void FFChessBoardLayer::tellOfLastMine(const stChessNode& gone) {
    // The rules have counted the lost mine by now, so zero left means that this was the last. The
    // owner of the mines is told nothing.
    const bool isLast = gone.nType == FF_CHESS_MINE && rule_.minesLeft(gone.nSide) == 0;
    if (!isLast || gone.nSide == game_.GetMySide()) return;
    ShowTips(rule_.m_stSetting.nLowestTakesFlag == 1 ? "FFCanAttackFlag2" : "FFCanAttackFlag", 4);
}

}  // namespace game

/*
 * Turns one reported move into a timed walk and a change of ChessLogic. `take` completes the
 * previous move and checks the new one; then `walk`, `fight` and `arrive` follow each other as
 * scheduled actions. `pending_` tells whether the move still has to be applied, and `happen`
 * clears it, so a move is applied once whether it arrives or is cut short. The scheduled calls
 * read `move_`, so they must be stopped before it is reset.
 */
#include "game/board/motion/MoveAnimation.h"

#include "engine/loop/Ticker.h"
#include "engine/scene/Action.h"
#include "game/board/motion/CombatEffects.h"
#include "game/board/view/BoardGeometry.h"
#include "game/board/view/NewChessBoardLayer.h"
#include "game/sound/SoundManager.h"

namespace game {
namespace {

using namespace engine;

constexpr int kArrowsZ = 9;
constexpr float kStepTime = ChessAnim::StepTime;

}  // namespace

MoveAnimation::MoveAnimation(NewChessBoardLayer& board)
    : board_(board), logic_(board.logic()), arrows_(make<Node>()) {
    board_.boardNode().add(arrows_, kArrowsZ);
}

void MoveAnimation::updateMoveResultMessage(const MOVE_RESULT& result) {
    take(result);
    if (!pending_) return;
    setFinished(false);
    board_.marks().stopChessPutDownAction();
    SoundManager::playSound(SOUND_MOVE);
    walk();
    // A fight is shown when the walk ends, and the move is applied one step later. A plain move
    // has no fight and only arrives.
    if (move_->type != MOVE_PLAIN) run(seq(delay(move_->walkTime()), call([this] { fight(); })));
    run(seq(delay(move_->walkTime() + kStepTime), call([this] { arrive(); })));
}

void MoveAnimation::syncMoveData(const MOVE_RESULT& result) {
    take(result);
    removeAnimation();
    board_.marks().stopChessPutDownAction();
}

// The move is the current one from now on. It can only happen to a piece that is there.
void MoveAnimation::take(const MOVE_RESULT& result) {
    // The previous move must be applied first: the new one may start from the cell where that one
    // ends, and both ChessAnim and the lookup of the mover read ChessLogic.
    removeAnimation();
    move_.emplace(logic_, result);
    flagOf_.reset();
    const Chess* mover = logic_.GetChess(move_->from);
    // The limit on the type also keeps the index into `kMarks` in `finish` within its four
    // entries.
    pending_ = mover && mover->type != CHESS_EMPTY && move_->to.onBoard() && move_->type <= MOVE_LEVELS;
    if (!pending_) return;
    count(*mover);
    carrySigns(*mover);
}

void MoveAnimation::count(const Chess& mover) {
    if (mover.side >= SideCount) return;
    int& streak = killStreak_[mover.side];
    // Two captures give 2, and any other result of the side's own move gives 0. Moves of other
    // sides leave the streak alone.
    streak = move_->type == MOVE_TAKES ? streak + 1 : 0;
}

// The server keeps the player's marks by cell. It is told where they are now.
void MoveAnimation::carrySigns(const Chess& mover) {
    BoardTable* table = board_.table();
    if (!table || table->tutorialRuns()) return;
    table->sendSignToServer(move_->from, 0);
    // A mover that loses never gets to the cell, so the mark there stays. If both fall it is
    // cleared; otherwise the mover's mark replaces it.
    if (move_->type != MOVE_LOSES)
        table->sendSignToServer(move_->to, move_->type == MOVE_LEVELS ? 0 : mover.sign);
}

void MoveAnimation::walk() {
    std::vector<Own<Action>> walk, trail;
    for (int step = 0; step < move_->steps(); ++step) {
        walk.push_back(moveTo(kStepTime, convertIndexToPixel(move_->path[step + 1])));
        trail.push_back(delay(kStepTime));
        // The arrow for a step comes when the step is over, on the cell just left.
        trail.push_back(call([this, step] { showArrow(step); }));
    }
    if (ChessSprite* sprite = board_.chessSprite(move_->from)) {
        board_.boardNode().add(Own<Node>(sprite));  // above those that it meets
        sprite->run(sequence(std::move(walk)));
    }
    run(sequence(std::move(trail)));
}

void MoveAnimation::showArrow(int step) {
    const Tuple cell = move_->path[step];
    if (!checkMapIndexValid(cell)) return;
    const auto arrow = Picture::create(move_->type == MOVE_PLAIN ? "AtlasCommon/sp_ic_yellowarrow.png"
                                                                 : "AtlasCommon/sp_ic_redarrow.png");
    if (!arrow) return;
    arrow->setPosition(convertIndexToPixel(cell) + Vec2{0, 3});
    arrow->setRotation(move_->rotationAtIndex(step) + 180);  // the picture points down
    arrows_->add(arrow);
}

// The mover is about to meet the other piece.
void MoveAnimation::fight() {
    const Chess* mover = logic_.GetChess(move_->from);
    if (move_->type == MOVE_LEVELS) {
        playMoveEffect(board_, move_->to, MOVE_LEVELS);
    } else if (mover && mover->side < SideCount) {
        MulitiKillAction(board_, mover->side, killStreak_[mover->side]);
    }
    for (const Tuple flag : move_->flags) flipAnimation(board_, flag);
    if (!move_->flags.empty()) SoundManager::playSound(SOUND_SHOW_FLAG);
    // A fight counts as finished here, one step before `arrive` changes ChessLogic; `pending_` is
    // still set in between.
    finish();
}

void MoveAnimation::arrive() {
    if (board_.table()) SoundManager::stopMusic();  // the clock's ticking; a replay has music
    // The sound depends on the mover's type, so it is chosen before `happen` takes the piece off
    // its starting cell.
    if (const Chess* mover = logic_.GetChess(move_->from)) playFightSound(*mover);
    happen();
    if (move_->type == MOVE_PLAIN) return finish();
    if (move_->type != MOVE_LEVELS) playMoveEffect(board_, move_->to, move_->type);
}

void MoveAnimation::playFightSound(const Chess& mover) {
    const bool commanderBombed =
        move_->type == MOVE_LEVELS && mover.type == CHESS_BOMB && !move_->flags.empty();
    switch (move_->type) {
        case MOVE_PLAIN:
            return;
        case MOVE_TAKES:
            return SoundManager::playSound(mover.type == CHESS_ENGINEER ? SOUND_DIGGLED : SOUND_EAT);
        case MOVE_LOSES:
            return SoundManager::playSound(SOUND_KILLED);
        case MOVE_LEVELS:
            if (!commanderBombed) return SoundManager::playSound(SOUND_BOMB);
            ticker().once(this, "PlayBomb40Sound", 0.5f,
                          [](float) { SoundManager::playSound(SOUND_BOMB40); });
    }
}

void MoveAnimation::happen() {
    // Reached from `arrive` and from `removeAnimation`; whichever comes second does nothing.
    if (!std::exchange(pending_, false)) return;
    const ChessLogic::Fallen fallen = logic_.ApplyMove(move_->result);
    flagOf_ = fallen.flagOf;
    for (const auto index : {fallen.mover, fallen.target}) {
        if (index) board_.removeChessNode(*index);
    }
    if (!fallen.mover) settle(move_->to);
}

// The walk runs on the sprite, so stopping this node's actions doesn't end it. Without this a
// piece cut short would walk on or stand between cells.
void MoveAnimation::settle(Tuple cell) {
    ChessSprite* sprite = board_.chessSprite(cell);
    if (!sprite) return;
    sprite->stopActions();
    sprite->setPosition(convertIndexToPixel(cell));
}

void MoveAnimation::finish() {
    static constexpr BoardMarks::PutDown kMarks[] = {BoardMarks::Plain, BoardMarks::Taken, BoardMarks::Taken,
                                                     BoardMarks::Levelled};
    board_.marks().startChessPutDownAction(move_->to, kMarks[move_->type]);
    setFinished(true);
}

void MoveAnimation::removeAnimation() {
    board_.play().removeMyHint();
    if (!move_) return;
    // Stopped first, so that no `fight` or `arrive` can run once `move_` is gone.
    stopActions();
    arrows_->removeAllChildren();
    if (pending_) {
        for (const Tuple flag : move_->flags) showFlagChess(board_, flag);
        happen();
    }
    move_.reset();
    setFinished(true);
}

void MoveAnimation::hurry() {
    if (pending_) removeAnimation();
}

void MoveAnimation::ClearMoveAnimation() {
    // With `pending_` cleared beforehand, `removeAnimation` neither shows flags nor applies the
    // move; the piece goes back to where it started.
    if (std::exchange(pending_, false)) settle(move_->from);
    removeAnimation();
    board_.marks().stopChessPutDownAction();
}

float MoveAnimation::getFlagAnimation(SIDE loser) {
    return hasTakenFlagOf(loser) ? game::getFlagAnimation(board_, loser) : 0;
}

void MoveAnimation::setFinished(bool finished) {
    // Listeners hear of changes only, and find the new state already set. A move that interrupts
    // another reports a rest and then a start.
    if (std::exchange(finished_, finished) != finished) onFinishedChange();
}

}  // namespace game

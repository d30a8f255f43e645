/*
 * Keeps five nodes on the board, above its pieces, and shows or hides them as turns go by. The
 * three single marks are moved about and reused, while targets and arrows are made afresh and live
 * as children of two empty holder nodes, so that emptying a holder takes them all away.
 */
#include "game/flip/view/FFBoardMarks.h"

#include "engine/scene/Action.h"
#include "engine/scene/Picture.h"
#include "engine/ui/Ui.h"
#include "game/flip/view/FFBoardGeometry.h"
#include "game/sound/SoundManager.h"

namespace game {
namespace {

using namespace engine;

constexpr int kMarksZ = 20;

Own<Picture> picture(std::string_view name) {
    auto mark = make<Picture>();
    mark->show(name);
    return mark;
}
Own<Picture> flipMark(std::string_view name) {
    return picture("AtlasFanfan/" + std::string(name) + ".png");
}

// Hands the mark back, so that the constructor can put it on the board and keep it in one
// expression.
Own<Node> layOn(Node& board, const Own<Node>& mark) {
    board.add(mark, kMarksZ);
    return mark;
}

}  // namespace

FFBoardMarks::FFBoardMarks(Node& board)
    : targets_(layOn(board, make<Node>())),
      way_(layOn(board, make<Node>())),
      putDown_(layOn(board, flipMark("moved"))),
      select_(layOn(board, flipMark("select"))),
      limit_(layOn(board, picture("UI/GameUI/Board/limit.png"))) {
    // Hidden here because clear() leaves this mark alone: it goes away by its own timer.
    limit_->setVisible(false);
    clear();
}

void FFBoardMarks::clear() {
    deselect();
    hideTargets();
    hideWay();
    liftUp();
}

void FFBoardMarks::select(stBoardPos cell) {
    constexpr float kLarger = 1.15f;
    // The frame takes the place of the mark of the last turn if both would lie on the same cell.
    if (putDown_->visible() && putDownOn_ == cell) liftUp();
    select_->setScale(kLarger);
    select_->setPosition(centreOf(cell));
    select_->setVisible(true);
}

void FFBoardMarks::showTargets(const CXGameRule& rule, std::span<const stBoardPos> cells) {
    hideTargets();
    for (const stBoardPos cell : cells) {
        // Whether somebody stands there is asked first, so an occupied camp is marked as an
        // attack, not as a camp.
        const char* name = rule.at(cell).bExist        ? "attack"
                           : ffBoardMap().isCamp(cell) ? "target_camp"
                                                       : "target";
        const auto mark = flipMark(name);
        mark->setPosition(centreOf(cell));
        targets_->add(mark);
    }
}

void FFBoardMarks::showLimit(stBoardPos cell) {
    // Otherwise the timer of an earlier wrong touch would hide the mark before its half second is
    // over.
    limit_->stopActions();
    limit_->setPosition(centreOf(cell));
    limit_->setVisible(true);
    limit_->run(seq(delay(0.5f), engine::show(false)));
    SoundManager::playSound(SOUND_CLICK_WRONG);
}

void FFBoardMarks::putDown(stBoardPos cell, PutDown how) {
    // Indexed by PutDown, so the names must stay in the order of that enum.
    constexpr const char* kFrames[] = {"moved", "fought", "opened"};
    // Stops the endless blinking of the turn before; without it a second one would run beside it
    // on the same node.
    liftUp();
    putDownOn_ = cell;
    setPicture(putDown_.get(), "AtlasFanfan/" + std::string(kFrames[int(how)]) + ".png");
    putDown_->setPosition(centreOf(cell));
    putDown_->setVisible(true);
    putDown_->run(forever(seq(fadeIn(0.5f), delay(0.3f), fadeOut(0.5f))));
}

void FFBoardMarks::liftUp() {
    putDown_->stopActions();
    putDown_->setVisible(false);
}

// An arrow on each cell that the piece has left.
void FFBoardMarks::showWay(const stChessStep& move, const FFPath& path) {
    constexpr float kPictureShowsDown = 180;
    const bool isLost = move.result == FF_VS_LOSE || move.result == FF_VS_BOTH_DIE;
    hideWay();
    std::optional<stBoardPos> cell = move.from;
    for (const eDirection direction : path) {
        const auto arrow =
            picture(isLost ? "AtlasCommon/sp_ic_redarrow.png" : "AtlasCommon/sp_ic_yellowarrow.png");
        arrow->setPosition(centreOf(*cell));
        // A direction is an eighth of a turn: number 2 gives 90 + 180 = 270 degrees.
        arrow->setRotation(45.f * float(direction) + kPictureShowsDown);
        way_->add(arrow);
        cell = GetPosByDirection(direction, *cell);
        // A path that leads off the board ends the arrows here, before the empty cell is used.
        if (!cell) return;
    }
}

}  // namespace game

/*
 * Shows the model's records as sprites on a board node, turns touches into cells, and brings an
 * enlarged board back to its size. A cell is fixed when the finger comes down and acted on when it
 * lifts, by the layout or the play handler according to the game's state. A sprite lies in the
 * array under the number of its record and carries the same number in m_index, so the two must
 * change together. Without a table neither touch nor zoom is set up.
 */
#include "game/board/view/NewChessBoardLayer.h"

#include <cmath>

#include "engine/draw/Texture.h"
#include "engine/loop/Ticker.h"
#include "engine/scene/Action.h"
#include "engine/scene/Stage.h"
#include "engine/ui/Layouts.h"
#include "engine/ui/Ui.h"
#include "game/board/view/BoardGeometry.h"
#include "game/board/view/Uncover.h"
#include "game/notices/Table.h"

namespace game {
namespace {

using namespace engine;

constexpr Vec2 kScreenMiddle{568, 320};
constexpr int kRaisedZ = 100000, kLoweredZ = 5;

// A finger trembles, and more along one axis than along both. What goes farther is a drag.
bool isTap(const Touch& touch) {
    // Both limits belong to a tap. A shift of 4 by 9 is one; 6 by 6 isn't, as the lesser exceeds
    // 5, nor is 0 by 11, as the greater exceeds 10.
    constexpr float kTremble = 5, kTrembleAlongOne = 10;  // as in a list
    const float x = std::abs(touch.at.x - touch.start.x), y = std::abs(touch.at.y - touch.start.y);
    return std::min(x, y) <= kTremble && std::max(x, y) <= kTrembleAlongOne;
}

// Without the scene file there is nothing to see, but the pieces stand in their places.
Own<Node> loadBoard(Node& layer) {
    const Own<Node> root = loadLayout("UI/GameUI/ChessBoardLayer.csb");
    layer.add(root);
    if (Node* board = find(root, "ChessBoardBG")) return Own<Node>(board);
    const auto board = make<Node>();
    layer.add(board);
    return board;
}

}  // namespace

// Members are built in the order of their declaration, so board_ has to stay declared before
// marks_, which is built from its node.
NewChessBoardLayer::NewChessBoardLayer(ChessLogic& logic, BoardTable* table)
    : logic_(logic), table_(table), board_(loadBoard(*this)), marks_(*board_), play_(*this), layout_(*this) {
    uncover(*this);
    if (!table_) return;
    listenToTouch();
    notices().observe(this, NOTIFY_QIPAN_SUOXIAO, [this] { qipanScale(); });
    table_->zoom().registNode(*this);
    table_->zoom().setZoomEnable(true);
    table_->zoom().setCanMove(true);
}

// --- touch

void NewChessBoardLayer::listenToTouch() {
    auto listener = make<TouchListener>();
    listener->swallows = false;
    listener->began = [this](const Touch& touch) {
        // A further finger, with an id above 0, starts no tap, nor does any finger that comes down
        // while the screen is locked.
        if (busy_ || touch.id > 0) return false;
        touched_ = meantBy(touch.at);  // now, for the board may grow under the finger
        return true;
    };
    listener->ended = [this](const Touch& touch) {
        // A touch that was off the board, or that could have meant either of two cells, has no
        // valid cell and ends here.
        if (isTap(touch) && checkMapIndexValid(touched_)) tapped(touched_);
    };
    board_->listen(listener);  // before the zoom does, which moves the board
}

void NewChessBoardLayer::tapped(Tuple cell) {
    play_.curSelectPos = cell;
    switch (logic_.m_gameState) {
        case GAME_STATE_NONE:
        case GAME_STATE_UNREADY:
            return layout_.doTouchLayout(cell);
        case GAME_STATE_PLAY:
            table_->onTouch();
            return play_.doTouchMove(cell);
        // In other states a tap leaves its trace in curSelectPos and does nothing else.
        default:
            return;
    }
}

Tuple NewChessBoardLayer::convertTouchPointToMapIndex(Vec2 world) const {
    return GetMapIndexByPoint(board_->localFrom(world));
}

Tuple NewChessBoardLayer::meantBy(Vec2 finger) const {
    const Tuple now = convertTouchPointToMapIndex(finger);
    if (!stood_) return now;
    // The inverse of the stored transform leads the finger to the cell that lay there before the
    // board set off. While the board moves, that cell counts; in the short while after,
    // PlayTouch::meant chooses between the two and may return no cell at all.
    const Tuple before = GetMapIndexByPoint(stood_->inverse()(finger));
    return board_->moving() ? before : play_.meant(now, before);  // nobody aims at a board that still moves
}

Vec2 NewChessBoardLayer::ConvertMapIndexToWorldPos(Tuple cell) const {
    return board_->worldFrom(convertIndexToPixel(cell));
}

// --- pieces

// Where no game is on, open pieces are neutral, whoever owns them.
SIDE NewChessBoardLayer::colourOf(const Chess& chess) const {
    return logic_.isIdle() && chess.type != CHESS_UNKNOWN ? NoSide : chess.side;
}

ChessSprite* NewChessBoardLayer::createChessNode(const Chess& chess) {
    // The slot is found by the cell, so the record must already stand there in the model before
    // its sprite is asked for.
    const auto index = logic_.GetChessIndex(chess.at);
    if (!index || !checkMapIndexValid(chess.at)) return nullptr;
    Own<ChessSprite>& sprite = chessSprites_[*index];
    if (!sprite) {
        sprite = ChessSprite::createWithInfo(chess.type, colourOf(chess));
        board_->add(sprite);
    } else if (!sprite->updateChessSpriteWithInfo(chess.type, colourOf(chess))) {
        return nullptr;
    }
    if (!sprite) return nullptr;
    sprite->m_index = *index;
    sprite->setPosition(convertIndexToPixel(chess.at));
    return sprite.get();
}

void NewChessBoardLayer::initChessSprite(int seat) {
    const auto all = logic_.chess();
    if (seat < 0 || seat >= SideCount || all.empty()) return;
    // Seat 2 takes ChessPerSeat records from 2 * ChessPerSeat on. An empty model is turned away
    // above, since the slice would reach past its end.
    for (const Chess& chess : all.subspan(seat * ChessPerSeat, ChessPerSeat)) {
        if (ChessSprite* sprite = createChessNode(chess)) sprite->setVisible(true);
    }
}

void NewChessBoardLayer::removeChessNode(int index) {
    if (!chessSprite(index)) return;
    // Emptying the slot must not end the sprite yet: the local owner keeps it until the marks have
    // let go of it and it has left the board.
    const Own<ChessSprite> sprite = std::exchange(chessSprites_[index], nullptr);
    marks_.forget(*sprite);
    sprite->removeFromParent();
}

void NewChessBoardLayer::removeChessSpriteBySeatID(int seat) {
    // A seat that is too high needs no test here, for chessSprite() gives null from ChessCount on
    // and removeChessNode then returns.
    if (seat < 0) return;
    for (int k = 0; k < ChessPerSeat; ++k) removeChessNode(seat * ChessPerSeat + k);
}

void NewChessBoardLayer::clearChess() {
    for (int index = 0; index < ChessCount; ++index) removeChessNode(index);
}

ChessSprite* NewChessBoardLayer::chessSprite(int index) const {
    return index >= 0 && index < ChessCount ? chessSprites_[index].get() : nullptr;
}

ChessSprite* NewChessBoardLayer::chessSprite(Tuple cell) const {
    // A cell without a piece becomes -1, which the other overload answers with null.
    return chessSprite(logic_.GetChessIndex(cell).value_or(-1));
}

// Comes after the exchange in the model and needs a sprite in both slots. Each sprite takes over
// the other's number, drawing order and cell: after (6, 11), the one that was number 6 is number
// 11 and glides to the cell of record 11.
void NewChessBoardLayer::updateChessLayout(int a, int b) {
    std::swap(chessSprites_[a], chessSprites_[b]);
    const int z = chessSprites_[a]->z();
    chessSprites_[a]->setZ(chessSprites_[b]->z());
    chessSprites_[b]->setZ(z);
    for (const int index : {a, b}) {
        ChessSprite& sprite = *chessSprites_[index];
        sprite.m_index = index;
        sprite.stopActions();  // it may still be on its way from another change
        sprite.run(moveTo(0.3f, convertIndexToPixel(logic_.chess()[index].at)));
    }
}

void NewChessBoardLayer::SwitchChessZOrder(Tuple cell, bool raise) {
    if (ChessSprite* sprite = chessSprite(cell)) sprite->setZ(raise ? kRaisedZ : kLoweredZ);
}

// --- zoom

bool NewChessBoardLayer::isTouchInChessBoard(Vec2 world) {
    if (!table_) return false;
    const Tuple cell = convertTouchPointToMapIndex(world);
    // Cells with i and j from 6 to 10 count as part of the board even where the map has none, so a
    // touch at {7, 7} doesn't make it small.
    const bool hole = cell.i > 5 && cell.i < 11 && cell.j > 5 && cell.j < 11;
    if (!hole && boardMap().kind(cell) == MAP_NONE) {
        qipanScale();
        return false;
    }
    const bool draggable = logic_.m_bMyTurn && table_->zoom().getCanMove();
    // On a small board the answer is yes. On an enlarged one it is yes only during play, and not
    // while the player has the turn and may drag the board.
    return !table_->zoom().getIsBig() || (logic_.m_gameState == GAME_STATE_PLAY && !draggable);
}

void NewChessBoardLayer::qipanScale() {
    if (!table_ || table_->tutorialRuns() || !table_->zoom().getIsBig()) return;
    const auto allow = [this](bool on) {
        table_->zoom().setZoomEnable(on);
        table_->zoom().setCanMove(on);
    };
    // Zoom and dragging are off during the glide. The state is read again at its end, so a turn
    // that comes or goes on the way counts: in play they return only if the turn is then his.
    allow(false);
    glide(0.4f, kScreenMiddle, 1, [=, this] {
        if (logic_.m_gameState != GAME_STATE_PLAY || logic_.m_bMyTurn) allow(true);
        table_->zoom().setIsBig(false);
    });
    table_->SuoXiaoJieFang();
}

void NewChessBoardLayer::glide(float time, Vec2 place, float scale, std::function<void()> then) {
    constexpr float kUnseen = 0.35f;  // at rest; so long he may still aim at what he saw before
    // A glide that interrupts another keeps the transform stored first, for that is where the
    // board last stood still.
    if (!board_->moving()) stood_ = board_->toWorld();
    // The timer of an earlier glide would otherwise wipe out the stored transform in the middle of
    // this one.
    ticker().cancel(this, "forgetStand");
    // This drops the closing call of an unfinished glide too, so its `then` doesn't run.
    board_->stopActions();
    board_->run(seq(together(moveTo(time, place), scaleTo(time, scale)), call([=, this] {
                        // The time counts from the end of the glide: one of 0.4 seconds forgets
                        // the old stand about 0.75 seconds after it began.
                        ticker().once(this, "forgetStand", kUnseen, [this](float) { stood_.reset(); });
                        if (then) then();
                    })));
}

}  // namespace game

// The board on the screen: its picture, a sprite for each piece, and the player's finger on it.
//
//     auto board = make<NewChessBoardLayer>(logic, &table);   // without a table, as in a replay, it only shows
//     panel->add(board, 4);
//     logic.SetGameChess(side, Laid::Open);
//     board->initChessSprite(seat);                           // shows what the model says
//
// The layer changes nothing by itself when the model changes: whoever moves a piece there moves its sprite too
// (game/board/motion). The model outlives the layer. Everything on the board is a child of `boardNode()`, in whose space BoardGeometry.h counts;
// the zoom enlarges and moves that node. A piece's sprite has the number of its record in ChessLogic.
//
//     board->play()          taps during the game: choosing a piece, asking for a move
//     board->layout()        taps before the game: pieces change places
//     board->marks()         rings, targets, the last move
#pragma once

#include "engine/scene/Scene.h"
#include "game/board/view/BoardMarks.h"
#include "game/board/view/BoardTable.h"
#include "game/board/view/LayoutTouch.h"
#include "game/board/view/PlayTouch.h"

namespace game {

class NewChessBoardLayer : public engine::Layer {
public:
    explicit NewChessBoardLayer(ChessLogic& logic, BoardTable* table = nullptr);

    ChessLogic& logic() const { return logic_; }
    BoardTable* table() const { return table_; }
    engine::Node& boardNode() const { return *board_; }
    BoardMarks& marks() { return marks_; }
    PlayTouch& play() { return play_; }
    LayoutTouch& layout() { return layout_; }

    // --- pieces. None appears for a record that is off the board.
    ChessSprite* createChessNode(const Chess& chess);  // new, or shown anew
    SIDE colourOf(const Chess& chess) const;
    void initChessSprite(int seat);
    void removeChessNode(int index);
    void removeChessNodeBySprite(const ChessSprite& sprite) { removeChessNode(sprite.m_index); }
    void removeChessSpriteBySeatID(int seat);
    void clearChess();
    ChessSprite* chessSprite(int index) const;  // null when there is none
    ChessSprite* chessSprite(Tuple cell) const;
    void updateChessLayout(int a, int b);  // two pieces change places and numbers
    void SwitchChessZOrder(Tuple cell, bool raise);

    // --- touch
    void lockScreen() { busy_ = true; }  // while a move is shown
    void releaseScreen() { busy_ = false; }
    void NotifyGameStart() { layout_.clearChessSelectForLayout(); }

    // --- zoom
    // Whether a touch there may enlarge the board. One beside the enlarged board makes it small.
    bool isTouchInChessBoard(engine::Vec2 world);
    void qipanScale();  // makes the board small again
    void glide(float time, engine::Vec2 place, float scale, std::function<void()> then = {});
    engine::Vec2 ConvertMapIndexToWorldPos(Tuple cell) const;
    Tuple convertTouchPointToMapIndex(engine::Vec2 world) const;
    Tuple meantBy(engine::Vec2 finger) const;  // no cell: two may be meant

private:
    void listenToTouch();
    void tapped(Tuple cell);

    ChessLogic& logic_;
    BoardTable* table_;
    engine::Own<engine::Node> board_;
    std::array<engine::Own<ChessSprite>, ChessCount> chessSprites_;
    BoardMarks marks_;
    PlayTouch play_;
    LayoutTouch layout_;
    bool busy_ = false;
    Tuple touched_ = {};                      // where the finger came down
    std::optional<engine::Transform> stood_;  // the board, where a quick finger still sees it
};

}  // namespace game

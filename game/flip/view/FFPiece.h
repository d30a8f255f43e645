// A piece of the flip variant as it is drawn: a stone in its colour, and its name. Also beside the board, where flips are
// remembered, and in the tutorial.
//
//     auto piece = engine::make<FFPiece>();
//     piece->show({.bExist = true, .bOpen = true, .nSide = FF_SIDE_RED, .nType = FF_CHESS_BOMB});
#pragma once

#include "engine/scene/Picture.h"
#include "game/flip/board/FFChess.h"

namespace game {

class FFPiece : public engine::Picture {
public:
    FFPiece();

    void show(const stChessNode& node, bool inCamp = false);  // nothing is seen where nothing exists
    void setDimmed(bool dimmed);                              // it can do nothing now

private:
    engine::Own<Picture> name_, shade_;
};

}  // namespace game

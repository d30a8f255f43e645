// What the board asks of the table that it lies on, and of its zoom.
#pragma once

#include "engine/scene/Node.h"
#include "game/board/model/Chess.h"

namespace game {

class NewChessBoardLayer;

// Enlarges the board under the player's finger. The board itself makes itself small again.
class BoardZoom {
public:
    virtual ~BoardZoom() = default;
    virtual void registNode(NewChessBoardLayer& board) = 0;  // the board of a new game, small
    virtual void setZoomEnable(bool on) = 0;                 // whether a touch may enlarge the board
    virtual void setCanMove(bool on) = 0;                    // whether the enlarged board may be dragged
    virtual bool getCanMove() const = 0;
    virtual void choose(Tuple) {}  // the player must see wherever this piece may go
    virtual void setIsBig(bool big) = 0;
    virtual bool getIsBig() const = 0;
};

class BoardTable {
public:
    virtual ~BoardTable() = default;

    virtual void onTouch() = 0;  // in a game, whatever the player means by it
    // His formation, before a game. Else he sees why not.
    virtual bool mayRearrange() { return true; }
    virtual void MakeMovePacket(Tuple from, Tuple to) = 0;
    virtual void showSignLayer(engine::Vec2 world) = 0;  // offers marks for the piece that stands there
    virtual void sendSignToServer(Tuple cell, std::uint8_t mark) = 0;
    virtual engine::Node* getHeadBgSpriteBySeat(int seat) = 0;  // null: that player's head isn't shown
    virtual void showTips(const std::string& text) = 0;         // for a moment, over the board
    virtual void FangDaPingBi() = 0;    // the board is large: what lies around it takes no touches
    virtual void SuoXiaoJieFang() = 0;  // and small again
    virtual bool tutorialRuns() const = 0;
    virtual BoardZoom& zoom() = 0;
};

}  // namespace game

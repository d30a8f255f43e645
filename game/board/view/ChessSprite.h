// A piece as it is drawn: a plate in its owner's colour, its name, and the mark that the player gave it.
//
//     if (auto piece = ChessSprite::createWithInfo(CHESS_MARSHAL, 2)) board->add(piece);
//     piece->addSign(7);
//
// Colours are sides; NoSide is the neutral one, in which pieces lie where no game is on.
#pragma once

#include "engine/scene/Picture.h"
#include "game/board/model/Chess.h"

namespace game {

class ChessSprite : public engine::Picture {
public:
    ChessSprite() = default;

    // Null for a type that is no piece.
    static engine::Own<ChessSprite> createWithInfo(CHESS_TYPE type, SIDE colour);
    // A neutral piece with the coloured one hidden in it, to be turned over when the pieces are laid.
    static engine::Own<ChessSprite> createWithInfoForStart(CHESS_TYPE type, SIDE colour);
    static constexpr int ColouredTag = 3;

    // False, and no change, for a type that is no piece.
    bool updateChessSpriteWithInfo(CHESS_TYPE type, SIDE colour);
    void initBackGround(CHESS_TYPE type, SIDE colour);

    // By the names of their pictures, which are empty where there is none.
    void updateChessSprite(std::string_view face);
    void updateChessBgByName(std::string_view background);
    const std::string& GetChessSpriteName() const { return m_chessSpriteName; }
    const std::string& GetBgSpriteName() const { return m_bgSpriteName; }

    void addSign(int mark);  // in place of an earlier one
    void removeSign();

    int m_index = 0;  // of the piece's record

private:
    void removeFace();

    engine::Own<Picture> m_pNameSprite;
    std::string m_chessSpriteName, m_bgSpriteName;
};

// Names of pictures
std::string chessFace(CHESS_TYPE type);
std::string chessPlate(SIDE colour, bool faceDown);  // neutral for a colour that is no side

}  // namespace game

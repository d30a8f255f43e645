/*
 * Draws a piece as a plate, which the sprite itself shows, with one child picture for the face and
 * another, found by its tag, for the mark. Both factories and the later change in place take the
 * same steps: the plate is chosen by side and by whether the type is unknown, then the face is
 * set, or taken away. The names last asked for are kept beside the nodes, so that callers can read
 * them back.
 */
#include "game/board/view/ChessSprite.h"

#include "engine/draw/Texture.h"

namespace game {
namespace {

using engine::make;
using engine::Own;
using engine::Picture;

constexpr const char* kColours[] = {"blue", "green", "orange", "yellow"};
constexpr int kSignTag = 6844, kSignZ = 4;

// Reckoned from the piece's size at the time of the call; a child placed by it doesn't follow when
// the size changes later.
engine::Vec2 middle(const engine::Node& piece, float above) {
    return {piece.size().width / 2, piece.size().height / 2 + above};
}

}  // namespace

std::string chessFace(CHESS_TYPE type) {
    return "AtlasCommon/chess_" + std::to_string(type) + ".png";
}

std::string chessPlate(SIDE colour, bool faceDown) {
    // A colour from SideCount up, NoSide among them, takes the default plate, as the table has no
    // entry for it. Colour 2 face down gives "AtlasCommon/orange_back.png".
    const char* name = colour < SideCount ? kColours[colour] : "default";
    return std::string("AtlasCommon/") + name + (faceDown ? "_back.png" : "_up.png");
}

Own<ChessSprite> ChessSprite::createWithInfo(CHESS_TYPE type, SIDE colour) {
    if (!isPiece(type)) return nullptr;
    auto piece = make<ChessSprite>();
    piece->initBackGround(type, colour);
    if (type != CHESS_UNKNOWN) piece->updateChessSprite(chessFace(type));
    return piece;
}

Own<ChessSprite> ChessSprite::createWithInfoForStart(CHESS_TYPE type, SIDE colour) {
    auto coloured = createWithInfo(type, colour);
    if (!coloured) return nullptr;
    auto piece = make<ChessSprite>();
    piece->updateChessBgByName(chessPlate(NoSide, type == CHESS_UNKNOWN));
    if (type != CHESS_UNKNOWN) piece->updateChessSprite(chessFace(type));
    coloured->setVisible(false);
    coloured->setPosition(middle(*piece, 0));
    piece->add(coloured, 0, ColouredTag);
    return piece;
}

bool ChessSprite::updateChessSpriteWithInfo(CHESS_TYPE type, SIDE colour) {
    if (!isPiece(type)) return false;
    initBackGround(type, colour);
    if (type == CHESS_UNKNOWN) {
        // The face's node has to go together with its name, or the type could still be read on a
        // piece that lies face down.
        removeFace();
    } else {
        updateChessSprite(chessFace(type));
    }
    return true;
}

void ChessSprite::initBackGround(CHESS_TYPE type, SIDE colour) {
    if (type != CHESS_EMPTY) updateChessBgByName(chessPlate(colour, type == CHESS_UNKNOWN));
}

void ChessSprite::updateChessSprite(std::string_view face) {
    if (face.empty()) return;
    m_chessSpriteName = face;
    // The node is made once and afterwards only changes its picture. If it can't be made, the name
    // is kept all the same and the next call tries again.
    if (m_pNameSprite) {
        m_pNameSprite->show(face);
    } else if ((m_pNameSprite = Picture::create(face))) {
        m_pNameSprite->setPosition(middle(*this, -2));
        add(m_pNameSprite);
    }
}

void ChessSprite::removeFace() {
    m_chessSpriteName.clear();
    // The local owner keeps the node alive until it has left its parent, while the member is
    // already null.
    if (const auto face = std::exchange(m_pNameSprite, nullptr)) face->removeFromParent();
}

void ChessSprite::updateChessBgByName(std::string_view background) {
    if (background.empty()) return;
    m_bgSpriteName = background;
    show(background);
}

void ChessSprite::addSign(int mark) {
    // The old mark goes first, so a piece has one at most; if the new picture can't be made, it is
    // left with none.
    removeSign();
    const auto sign = Picture::create("AtlasCommon/mark_chess_" + std::to_string(mark) + ".png");
    if (!sign) return;
    sign->setPosition(middle(*this, 3));
    add(sign, kSignZ, kSignTag);
}

void ChessSprite::removeSign() {
    removeByTag(kSignTag);
}

}  // namespace game

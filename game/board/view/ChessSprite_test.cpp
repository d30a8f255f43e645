/*
 * Checks pieces by the picture names they report and by the number of their children: which plate
 * and face a type and side get, what changes in place, and how a coloured piece lies hidden in a
 * neutral one. The names only say what was asked for; the children tell whether a face or a mark
 * is really there.
 */
#include "game/board/view/ChessSprite.h"

#include "engine/draw/Texture.h"
#include "game/board/view/BoardTest.h"

namespace game {
namespace {

using namespace engine;

TEST_F(BoardTest, PiecesWearTheirOwnersColour) {
    struct {
        CHESS_TYPE type;
        SIDE colour;
        std::string plate, face;
    } const cases[] = {
        {CHESS_MARSHAL, 0, "AtlasCommon/blue_up.png", "AtlasCommon/chess_5.png"},
        {CHESS_ENGINEER, 1, "AtlasCommon/green_up.png", "AtlasCommon/chess_13.png"},
        {CHESS_FLAG, NoSide, "AtlasCommon/default_up.png", "AtlasCommon/chess_2.png"},
        {CHESS_UNKNOWN, 2, "AtlasCommon/orange_back.png", ""},
    };
    for (const auto& c : cases) {
        sheets().dropUnused();  // as each scene does when it begins
        const auto piece = ChessSprite::createWithInfo(c.type, c.colour);
        ASSERT_TRUE(piece) << c.plate;
        EXPECT_EQ(piece->GetBgSpriteName(), c.plate);
        EXPECT_EQ(piece->GetChessSpriteName(), c.face);
        EXPECT_TRUE(piece->frame()) << "a drawing is missing";
        EXPECT_EQ(piece->children().size(), c.face.empty() ? 0u : 1u) << "a drawing is missing";
    }
    EXPECT_FALSE(ChessSprite::createWithInfo(CHESS_EMPTY, 0));
    // The engineer above is number 13; 14 is no piece and must be refused like the empty type.
    EXPECT_FALSE(ChessSprite::createWithInfo(CHESS_TYPE(14), 0));
}

TEST_F(BoardTest, PieceChangesInPlace) {
    const auto piece = ChessSprite::createWithInfo(CHESS_DIVISION, 0);
    // Side 2 differs from the piece's own side 0, so a plate changed in spite of the refusal would
    // show up as orange.
    EXPECT_FALSE(piece->updateChessSpriteWithInfo(CHESS_EMPTY, 2));
    EXPECT_EQ(piece->GetBgSpriteName(), "AtlasCommon/blue_up.png");

    EXPECT_TRUE(piece->updateChessSpriteWithInfo(CHESS_UNKNOWN, 0));
    EXPECT_EQ(piece->GetBgSpriteName(), "AtlasCommon/blue_back.png");
    EXPECT_EQ(piece->GetChessSpriteName(), "");
    EXPECT_TRUE(piece->children().empty()) << "its face can still be read";

    EXPECT_TRUE(piece->updateChessSpriteWithInfo(CHESS_BOMB, 0));
    // Each mark replaces the one before, so after nineteen of them there are two children: the
    // face and the last mark.
    for (int mark = 1; mark <= 19; ++mark) piece->addSign(mark);
    EXPECT_EQ(piece->children().size(), 2u) << "one mark beside the face";
    piece->removeSign();
    // The second call finds no mark and must leave the face alone.
    piece->removeSign();
    EXPECT_EQ(piece->children().size(), 1u);
}

TEST_F(BoardTest, PieceToBeLaidHidesItsColour) {
    const auto piece = ChessSprite::createWithInfoForStart(CHESS_BOMB, 3);
    EXPECT_EQ(piece->GetBgSpriteName(), "AtlasCommon/default_up.png");
    // The factory hands out only the neutral piece; the coloured one is reached by its tag.
    const auto* coloured = cast<ChessSprite>(piece->childByTag(ChessSprite::ColouredTag));
    ASSERT_TRUE(coloured);
    EXPECT_FALSE(coloured->visible());
    EXPECT_EQ(coloured->GetBgSpriteName(), "AtlasCommon/yellow_up.png");
    EXPECT_FALSE(ChessSprite::createWithInfoForStart(CHESS_EMPTY, 3));
}

}  // namespace
}  // namespace game

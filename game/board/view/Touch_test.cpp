// The player's finger on the board.
#include "engine/assets/Files.h"
#include "game/board/view/BoardTest.h"
#include "game/board/view/NewbieBoard.h"
#include "game/text/StringParser.h"

namespace game {
namespace {

using namespace engine;

// A test lays the board in one game state, taps cells by their world positions, and then looks at
// the marks, the sounds and what the table was asked for. The board is null until lay(), so the
// other helpers come after it.
struct BoardTouchTest : BoardTest {
    NewChessBoardLayer* board = nullptr;

    void lay(GAME_STATE state) {
        logic.m_gameState = state;
        board = &show();
    }
    Vec2 at(Tuple cell) const { return board->ConvertMapIndexToWorldPos(cell); }
    void touch(Tuple cell) { tap(at(cell)); }
    // The result of findIfAny is used unchecked, so the board must have a node of that name. A
    // mark that is visible on another cell counts as absent.
    bool marked(std::string_view name, Tuple cell) const {
        const Node* mark = board->boardNode().findIfAny(name);
        return mark->visible() && mark->position() == convertIndexToPixel(cell);
    }
    // Both signs must agree, the enlarged piece and the ring on its cell. A sprite must stand
    // there even when the answer is to be false.
    bool chosen(Tuple cell) const {
        return board->chessSprite(cell)->scale().x > 1 && marked("SpriteSelect", cell);
    }
    // Reading empties the list, so an answer covers only the sounds since the last call. A sound
    // played twice fails just as one not played does.
    bool heard(std::string_view sound) {
        const auto all = std::exchange(sounds.effects, {});
        return std::ranges::count(all, "music/" + std::string(sound) + ".mp3") == 1;
    }
    Layout laid() const { return logic.m_layout; }
};

// --- during the game. In the default formation (8, 11) is a battalion, (9, 15) an engineer, (10, 15) a mine.

TEST_F(BoardTouchTest, AsksForOneMove) {
    lay(GAME_STATE_PLAY);
    touch({8, 11});
    EXPECT_TRUE(chosen({8, 11}));
    EXPECT_TRUE(heard("Select"));
    EXPECT_TRUE(board->boardNode().findIfAny("Targets")->visible());

    // This tap must be silent too: the one Clickwrong counted below has to cover both taps.
    touch({7, 10});  // a track, on which nothing ever stands
    EXPECT_FALSE(marked("SpriteLimit", {7, 10}));
    touch({6, 10});
    EXPECT_TRUE(marked("SpriteLimit", {6, 10}));
    EXPECT_TRUE(heard("Clickwrong"));
    EXPECT_TRUE(table.moves.empty());

    touch({8, 8});
    EXPECT_TRUE(marked("SpriteMove", {8, 8}));
    EXPECT_FALSE(table.drags);
    ASSERT_EQ(table.moves.size(), 1u);
    EXPECT_EQ(table.moves[0], std::pair(Tuple(8, 11), Tuple(8, 8)));
    EXPECT_TRUE(chosen({8, 11})) << "until the server's answer comes";
    // Nothing is touched in this time, so the refusal mark has to go by itself.
    seconds(1.1f);
    EXPECT_FALSE(marked("SpriteLimit", {6, 10}));
}

TEST_F(BoardTouchTest, ChoosesAnotherPiece) {
    lay(GAME_STATE_PLAY);
    // With nothing chosen yet, a tap on another player's piece is ignored, without even the sound
    // of a refusal.
    touch({8, 5});  // another player's
    EXPECT_TRUE(sounds.effects.empty());
    // These pieces are mine but cannot be chosen, so each tap gets the refusal mark and no ring.
    for (const Tuple still : {Tuple{10, 15}, Tuple{7, 16}, Tuple{9, 16}}) {
        touch(still);
        EXPECT_TRUE(marked("SpriteLimit", still));
        EXPECT_FALSE(board->boardNode().findIfAny("SpriteSelect")->visible());
    }
    touch({8, 11});
    touch({9, 11});
    // The first piece has to shrink back when the second is chosen, or two would seem to be.
    EXPECT_FALSE(board->chessSprite(Tuple{8, 11})->scale().x > 1);
    EXPECT_TRUE(chosen({9, 11}));

    board->play().hidePreSelectEffect();  // the player's time is over
    touch({8, 8});
    EXPECT_TRUE(table.moves.empty()) << "nothing seems to be chosen, so nothing moves";
}

// The move's mark appears as in a real game, but while the tutorial runs no request goes to the
// table.
TEST_F(BoardTouchTest, TutorialMovesByItself) {
    lay(GAME_STATE_PLAY);
    table.tutorial = true;
    NewbieBoard(*board).SelectChessForNewBie3({8, 11});
    touch({8, 8});
    EXPECT_TRUE(marked("SpriteMove", {8, 8}));
    EXPECT_TRUE(table.moves.empty());
}

TEST_F(BoardTouchTest, OffersMarksInAnothersTurn) {
    // Side 3 is laid face-down before the board is made, so the piece at (8, 5) is hidden from the
    // start.
    logic.SetGameChess(3, Laid::FaceDown);
    lay(GAME_STATE_PLAY);
    logic.m_bMyTurn = false;
    // Neither my own piece nor an open one is offered marks.
    touch({8, 11});
    touch({5, 8});  // open
    EXPECT_FALSE(table.markedAt);
    const Tuple hidden{8, 5};
    touch(hidden);
    ASSERT_TRUE(table.markedAt);
    // The table is told a place on the screen, while play() keeps the cell.
    EXPECT_EQ(*table.markedAt, at(hidden));
    EXPECT_TRUE(marked("MarkChessSelect", hidden));
    EXPECT_EQ(board->play().curSelectPos, hidden);
    EXPECT_TRUE(table.moves.empty());

    board->removeChessNode(*logic.GetChessIndex(hidden));
    EXPECT_FALSE(marked("MarkChessSelect", hidden)) << "a ring around nothing";
}

TEST_F(BoardTouchTest, HearsOnlyTaps) {
    lay(GAME_STATE_PLAY);
    const Vec2 piece = at({8, 11});
    // The finger starts at the piece minus the way and lifts on the piece, so only the way
    // decides. The hint is removed first, or a choice from an earlier case would still count.
    const auto drag = [&](Vec2 way, int id = 0) {
        board->play().removeMyHint();
        finger(TouchPhase::Began, piece - way, id);
        finger(TouchPhase::Ended, piece, id);
        return chosen({8, 11});
    };
    // Length alone does not decide: (10, 3) is about 10.4 long and still a tap, while (6, 6) is
    // about 8.5 and is not. The way up or down is judged more strictly.
    EXPECT_TRUE(drag({10, 3})) << "a finger trembles";
    EXPECT_TRUE(drag({5, 5}));
    EXPECT_FALSE(drag({6, 6}));
    EXPECT_FALSE(drag({0, 20})) << "the enlarged board is dragged up and down";
    EXPECT_FALSE(drag({-20, 0}));
    EXPECT_FALSE(drag({}, 1)) << "the second finger";
    board->lockScreen();
    EXPECT_FALSE(drag({}));
    board->releaseScreen();
    // GAME_STATE_UNREADY is not in this list, because a tap does pick a piece then, to change the
    // formation.
    for (const GAME_STATE state : {GAME_STATE_LAYOUT, GAME_STATE_READY, GAME_STATE_OVER, GAME_STATE_REVIEW}) {
        logic.m_gameState = state;
        EXPECT_FALSE(drag({})) << state;
    }

    logic.m_gameState = GAME_STATE_PLAY;
    board = &show(nullptr);
    EXPECT_FALSE(drag({})) << "a replay";
}

// The finger is on the piece that it came down on, wherever that is when it lifts.
TEST_F(BoardTouchTest, ChoosesThePieceUnderTheFingerWhileTheBoardGrows) {
    lay(GAME_STATE_PLAY);
    for (const Tuple cell : {Tuple{6, 11}, Tuple{10, 12}, Tuple{8, 15}}) {
        board->play().removeMyHint();
        // This local hides the fixture's finger(), hence the calls through this.
        const Vec2 finger = at(cell);
        this->finger(TouchPhase::Began, finger);
        // The finger keeps its place on the screen while the board changes beneath it, so the same
        // place can mean another cell when it lifts.
        board->boardNode().setScale(1.4f);
        board->boardNode().setPosition({568, 440});
        this->finger(TouchPhase::Ended, finger);
        EXPECT_TRUE(chosen(cell)) << int(cell.i) << " " << int(cell.j);
        // The board goes back to its plain size before the next cell's place is measured.
        board->boardNode().setScale(1);
        board->boardNode().setPosition({568, 320});
    }
}

TEST_F(BoardTouchTest, TheLastMovesMarkGoesWhenItsPieceIsChosen) {
    lay(GAME_STATE_PLAY);
    const Tuple there{8, 11}, other{9, 11};
    for (const auto& [kind, name] :
         {std::pair{BoardMarks::Plain, "SpriteFlash"}, {BoardMarks::Taken, "SpriteSelectEnemy"}}) {
        board->marks().startChessPutDownAction(there, kind);
        // This tap shows that the mark does not go at just any choice, but at the choice of its
        // own piece.
        touch(other);
        EXPECT_TRUE(marked(name, there)) << "another piece was chosen";
        touch(there);
        EXPECT_FALSE(marked(name, there));
    }
}

TEST_F(BoardTouchTest, PlaysWithoutItsPictures) {
    // The old root is the full path of a file in it, less the 11 characters of the file's name.
    const std::string known = "strings.xml", path = files().fullPath(known);
    // The root changes before the board is made, and is put back before the check, so that later
    // tests find their files.
    files().setRoot(files().writable());
    lay(GAME_STATE_PLAY);
    touch({8, 11});
    touch({8, 8});
    files().setRoot(path.substr(0, path.size() - known.size()));
    EXPECT_EQ(table.moves.size(), 1u);
}

// --- before the game

TEST_F(BoardTouchTest, TwoPiecesChangePlaces) {
    lay(GAME_STATE_UNREADY);
    Layout wanted = laid();
    // The layout goes row by row, five to a row, from (6, 11): (7, 16) is 5 * 5 + 1 = 26, and (9,
    // 16) is 28.
    std::swap(wanted[26], wanted[28]);
    touch({7, 16});
    EXPECT_TRUE(chosen({7, 16}));
    touch({9, 16});
    EXPECT_EQ(laid(), wanted);

    // At once again, while both are on their way.
    std::swap(wanted[28], wanted[26]);
    board->layout().exchangeChessForLayout(*board->chessSprite(Tuple{9, 16}),
                                           *board->chessSprite(Tuple{7, 16}));
    // Two overlapping motions must not leave a piece beside its cell, enlarged, or with the
    // other's face.
    seconds(0.4f);
    EXPECT_EQ(laid(), wanted);
    for (const Tuple cell : {Tuple{7, 16}, Tuple{9, 16}}) {
        const ChessSprite& piece = *board->chessSprite(cell);
        EXPECT_EQ(piece.position(), convertIndexToPixel(cell));
        EXPECT_EQ(piece.GetChessSpriteName(), chessFace(logic.GetChess(cell)->type));
        EXPECT_EQ(piece.scale().x, 1);
    }
}

TEST_F(BoardTouchTest, RefusedChangeSaysWhy) {
    lay(GAME_STATE_UNREADY);
    const Layout before = laid();
    touch({7, 16});
    touch({8, 11});
    EXPECT_EQ(laid(), before);
    EXPECT_EQ(table.tip, textOf("flagtip"));
    // Two empty texts would be equal as well, so the check above needs this one.
    EXPECT_FALSE(table.tip.empty());
    EXPECT_TRUE(marked("SpriteLimit", {8, 11}));
    EXPECT_TRUE(heard("Clickwrong"));

    // The refusal has ended the first pick, so this tap picks anew.
    touch({8, 11});  // picked, and put back
    sounds.effects.clear();
    touch({8, 11});
    EXPECT_TRUE(sounds.effects.empty());
    EXPECT_FALSE(board->layout().isPicking());
    EXPECT_EQ(laid(), before);
}

TEST_F(BoardTouchTest, PickedPieceMayVanish) {
    lay(GAME_STATE_UNREADY);
    const Layout before = laid();
    touch({8, 11});
    // The layout is kept apart from the pieces, so it outlives them, and a tap on a sprite with no
    // piece behind it must not alter it.
    logic.CreatChessByRoomType();  // all pieces are off the board, though still seen on it
    touch({9, 11});
    EXPECT_EQ(laid(), before);

    // The pick has to go with its sprite, or the next tap would count as the second half of an
    // exchange.
    board->removeChessSpriteBySeatID(0);
    EXPECT_FALSE(board->layout().isPicking());
    logic.SetGameChess(MySide, Laid::Open);
    board->initChessSprite(0);
    touch({9, 11});
    EXPECT_TRUE(chosen({9, 11})) << "a new pick, no exchange";
    EXPECT_EQ(laid(), before);
}

TEST_F(BoardTouchTest, TutorialEditsTheFormation) {
    lay(GAME_STATE_UNREADY);
    Layout wanted = laid();
    // The layout counts empty places too and the pieces do not, so piece 6 is in place 7 and piece
    // 11 in place 14.
    std::swap(wanted[7], wanted[14]);  // the pieces 6 and 11
    NewbieBoard guide(*board);
    guide.LayoutForNewBie();  // nothing is picked yet
    // Choosing twice in a row must still end in a single exchange.
    guide.SelectChessForNewBie();
    guide.SelectChessForNewBie();
    guide.LayoutForNewBie();
    EXPECT_EQ(laid(), wanted);
}

}  // namespace
}  // namespace game

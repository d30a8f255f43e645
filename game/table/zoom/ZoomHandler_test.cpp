/*
 * Plays taps and drags on a shown board and checks where the picture stands, how large it is and
 * which moves reach the table. ZoomTest shows a board of phone size for each test, and touch waits
 * until the board has come to rest, while the tests of quick taps use tap and seconds themselves
 * to hit it in mid-glide. A board shown again replaces the one before, so the pointer has to be
 * renewed with it.
 */
#include "game/table/zoom/ZoomHandler.h"

#include <optional>

#include "game/board/view/BoardTest.h"
#include "game/settings/MyUserDefault.h"
#include "game/shell/widgets/FrameShape.h"

namespace game {
namespace {

using namespace engine;

struct ZoomTable : TestBoardTable {
    // Optional, so that a test can destroy the handler while the board lives on, and make another.
    std::optional<ZoomHandler> handler{std::in_place};
    BoardZoom& zoom() override { return *handler; }
};

struct ZoomTest : BoardTest {
    ZoomTable at;
    NewChessBoardLayer* board = nullptr;

    ZoomTest() {
        // The setting is shared by all tests, and one of them switches it off, so each starts by
        // switching it on.
        MyUserDefault::sharedUserDefault().setChessBoardZoomEnable(true);
        frame({1136, 640});
    }
    void frame(Size pixels) {
        stage().setFrame(pixels);
        // The design is fitted to the new frame before a board is shown in it.
        FrameShape::FitDesign();
        board = &show(&at);
    }
    // On the cell's middle.
    void touch(Tuple cell) {
        tap(board->ConvertMapIndexToWorldPos(cell));
        // Longer than the 0.3 seconds of the glide, so that what follows sees the board at rest.
        seconds(0.5f);
    }
    Node& picture() { return board->boardNode(); }
    // 986 is the design width of 1136 less the 150 that stay free beside the board.
    float large() { return 986 / picture().size().width; }
};

constexpr Tuple kTop{8, 1}, kMiddle{8, 8}, kBottom{8, 15};

TEST_F(ZoomTest, ATouchEnlargesThePartOfTheBoardUnderIt) {
    const float away = (large() - 1) * 320;
    // A touch near the top lowers the board and one near the bottom raises it: at 1.5 times the
    // middle would stand at 160, 320 and 480.
    for (const auto& [cell, y] : {std::pair{kTop, 320 - away}, {kMiddle, 320.f}, {kBottom, 320 + away}}) {
        touch(cell);
        EXPECT_NEAR(picture().position().y, y, 0.01f);
        EXPECT_NEAR(picture().scale().x, large(), 0.001f);
        EXPECT_TRUE(at.handler->getIsBig());
        // Small again before the next cell, since an enlarged board would not choose a new place.
        at.handler->ExpandChessBoard(false);
        EXPECT_EQ(picture().position(), Vec2(568, 320));
        EXPECT_EQ(picture().scale().x, 1);
    }
    EXPECT_EQ(at.enlarged, 3);
    EXPECT_EQ(at.shrunk, 3) << "the buttons around it live again";
}

TEST_F(ZoomTest, ATapBesideTheEnlargedBoardMakesItSmall) {
    touch(kMiddle);
    // The enlarged board is 986 wide about x = 568 and so begins at 75; x = 5 lies beside it.
    tap({5, 320});
    seconds(0.5f);
    EXPECT_EQ(picture().scale().x, 1);
    EXPECT_FALSE(at.handler->getIsBig());
}

TEST_F(ZoomTest, TheEnlargedBoardIsDraggedUpAndDownToItsEdges) {
    const auto drag = [&](float by) {
        finger(TouchPhase::Began, {568, 300});
        // The finger also goes 32 sideways, which must not show in the position: x stays at 568.
        finger(TouchPhase::Moved, {600, 300 + by});
        finger(TouchPhase::Ended, {600, 300 + by});
        return picture().position();
    };
    // This first touch makes the board grow, and a growing board isn't dragged. Its start lies in
    // the middle third, so the glide doesn't change the position either.
    EXPECT_EQ(drag(50), Vec2(568, 320)) << "as small as it was, and growing now";
    seconds(0.5f);
    const float reach = (picture().box().height - 640) / 2 - 10;
    EXPECT_EQ(drag(50), Vec2(568, 370));
    // Far more than the way to the edge, so what is measured is the limit and not the finger's
    // way.
    EXPECT_NEAR(drag(2000).y, 320 + reach, 0.01f);
    EXPECT_NEAR(drag(-4000).y, 320 - reach, 0.01f);
    at.handler->setCanMove(false);
    EXPECT_NEAR(drag(50).y, 320 - reach, 0.01f);
}

// A piece that may run up the railway is shown with all that it can reach. One that has no such way makes the board grow.
TEST_F(ZoomTest, TheWholeBoardIsShownWhileATargetWouldLieOutsideIt) {
    logic.ClearAllChess();
    const Tuple runner{6, 15}, walker{8, 14};
    for (const Tuple cell : {runner, walker}) logic.SetChessItem(cell, CHESS_COMPANY, logic.mySide());
    board->initChessSprite(0);
    // The runner's targets reach too far up for the enlarged board, so the first tap only chooses
    // him.
    touch(runner);
    EXPECT_EQ(picture().scale().x, 1);
    // The chosen runner can go to this cell, so the tap is a move and no reason to grow.
    touch({6, 13});
    EXPECT_EQ(picture().scale().x, 1) << "there he goes";
    // Without a chosen piece the next touch is judged by the walker alone.
    board->play().hidePreSelectEffect();

    touch(walker);
    EXPECT_GT(picture().scale().x, 1);
    // The board is already large here, so it isn't kept from growing but made small by the choice
    // of a piece whose targets it doesn't show.
    touch(runner);
    EXPECT_EQ(picture().scale().x, 1) << "he thinks better of it";
}

// The second tap is aimed at what was there before the first: the board grows and shrinks under it.
TEST_F(ZoomTest, AQuickTapMovesThePieceToWhereItWasAimedOrNotAtAll) {
    const auto rest = [&](bool isBig) {
        at.moves.clear();
        // The old choice goes first, or the touch on the middle below could count as its move.
        board->play().hidePreSelectEffect();
        seconds(1);
        at.handler->ExpandChessBoard(false);
        if (isBig) touch(kMiddle);
        at.handler->setZoomEnable(true);
        seconds(1);
    };
    // Enlarged, the board hangs over the screen, and a cell out there can't be tapped. Such pairs
    // are left out and don't count as tried.
    const auto isSeen = [&](Tuple cell) {
        const float y = board->ConvertMapIndexToWorldPos(cell).y;
        return y > 0 && y < 640;
    };
    for (const bool isBig : {false, true})
        for (const float pause : {0.1f, 0.3f, 0.6f, 0.9f}) {
            SCOPED_TRACE((isBig ? "enlarged, " : "small, ") + std::to_string(pause));
            int moved = 0, tried = 0;
            for (const Tuple piece : {Tuple{6, 11}, Tuple{8, 11}, Tuple{9, 11}, Tuple{10, 11}}) {
                const CellSet targets = logic.GetTargets(piece);
                for (int number = 0; number < CellCount; ++number) {
                    const Tuple target = Tuple::of(number);
                    if (!targets[number]) continue;
                    rest(isBig);
                    if (!isSeen(piece) || !isSeen(target)) continue;
                    // Taken before the first tap, while the target still stands where the player
                    // sees it.
                    const Vec2 aim = board->ConvertMapIndexToWorldPos(target);
                    tap(board->ConvertMapIndexToWorldPos(piece));
                    seconds(pause);
                    // After 0.9 seconds he has seen the new picture and aims at where the target
                    // stands now; before that he still aims at the old place.
                    tap(pause < 0.9f ? aim : board->ConvertMapIndexToWorldPos(target));
                    ++tried;
                    moved += int(at.moves.size());
                    // A quick tap may come to nothing, but a move that is made has to be the one
                    // aimed at.
                    for (const auto& move : at.moves) EXPECT_EQ(move, std::pair(piece, target));
                }
            }
            // The bound is rounded down: of 10 tried, 30 / 4 = 7, so at least 8 must have moved.
            // With the longest pause none may fail.
            EXPECT_GT(moved, tried * 3 / 4);
            if (pause == 0.9f) EXPECT_EQ(moved, tried);
        }
}

// Where the target stood there is nothing any more, and a tap beside the enlarged board makes it small.
TEST_F(ZoomTest, AQuickTapMayMeanWhatLiesBesideTheBoardByNow) {
    logic.ClearAllChess();
    const Tuple piece{10, 12}, target{12, 10};
    for (const Tuple cell : {piece, Tuple{10, 8}, Tuple{8, 10}})
        logic.SetChessItem(cell, CHESS_COMPANY, logic.mySide());
    board->initChessSprite(0);
    const Vec2 aim = board->ConvertMapIndexToWorldPos(target);
    touch(piece);
    // Makes sure of the premise: if the old place still hit a cell of the enlarged board, the tap
    // below would test something else.
    ASSERT_EQ(boardMap().kind(board->convertTouchPointToMapIndex(aim)), MAP_NONE);
    tap(aim);
    EXPECT_THAT(at.moves, testing::ElementsAre(std::pair(piece, target)));
}

TEST_F(ZoomTest, TwoTapsOnHisPiecesMoveNothing) {
    std::vector<Tuple> mine;
    for (int number = 0; number < CellCount; ++number)
        if (logic.IsChessMine(Tuple::of(number))) mine.push_back(Tuple::of(number));
    // Each ordered pair, a piece with itself included. By the second tap the board may have grown,
    // and another cell, even one the first piece can go to, may lie under the finger.
    for (const Tuple first : mine)
        for (const Tuple second : mine)
            for (const float pause : {0.2f, 0.5f}) {
                const Vec2 finger = board->ConvertMapIndexToWorldPos(second);
                tap(board->ConvertMapIndexToWorldPos(first));
                seconds(pause);
                tap(finger);
                EXPECT_TRUE(at.moves.empty()) << first.number() << " and " << second.number();
                // Cleared even after a failure, so that one bad pair isn't reported again for
                // those after it.
                at.moves.clear();
                board->play().hidePreSelectEffect();
                seconds(1);
                at.handler->ExpandChessBoard(false);
            }
}

TEST_F(ZoomTest, StaysSmallWhereItIsNotWanted) {
    const auto grows = [&] {
        touch(kMiddle);
        return picture().scale().x > 1;
    };
    at.handler->setZoomEnable(false);
    EXPECT_FALSE(grows());
    at.handler->setZoomEnable(true);
    at.tutorial = true;
    EXPECT_FALSE(grows());
    at.tutorial = false;
    MyUserDefault::sharedUserDefault().setChessBoardZoomEnable(false);
    EXPECT_FALSE(grows());
    MyUserDefault::sharedUserDefault().setChessBoardZoomEnable(true);
    // With every switch on again it does grow, so the refusals above came from the switch that was
    // off and not from the touch.
    EXPECT_TRUE(grows());

    // Switched off while still on the phone's frame: on a tablet switching on is ignored, but a
    // value that is already true would remain.
    at.handler->setZoomEnable(false);  // what was allowed on a phone
    frame({1024, 768});
    EXPECT_FALSE(grows()) << "a tablet's board is large enough";
}

TEST_F(ZoomTest, BoardAndTableMayGoInEitherOrder) {
    touch(kMiddle);
    board = &show(&at);  // of the next game; the one before has gone
    // The handler outlives the board, and joining the next one has to clear what it remembered of
    // the last.
    EXPECT_FALSE(at.handler->getIsBig());
    touch(kMiddle);
    EXPECT_GT(picture().scale().x, 1);

    at.handler.reset();
    // The board has outlived the handler. Its destructor took the listener off, so this tap must
    // not call into what is gone.
    tap({568, 320});
    at.handler.emplace();
    // The new handler never met a board, so the call returns before it touches anything.
    at.handler->ExpandChessBoard(true);
    EXPECT_FALSE(at.handler->getIsBig()) << "there is no board";
}

}  // namespace
}  // namespace game

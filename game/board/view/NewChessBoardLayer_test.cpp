/*
 * Tries the board layer from outside: points against cells, sprites that come and go by seat,
 * colours as they appear in a saved picture, and an enlarged board on its way back. The fixture
 * gives the model and a table whose fields the tests set and read directly, to play the zoom's
 * part and to count how often the board was made small.
 */
#include "game/board/view/NewChessBoardLayer.h"

#include "engine/assets/Files.h"
#include "engine/draw/SdlCanvas.h"
#include "game/board/view/BoardTest.h"
#include "game/notices/Table.h"

namespace game {
namespace {

using namespace engine;

int spritesOf(const NewChessBoardLayer& board, int seat) {
    int count = 0;
    for (int k = 0; k < ChessPerSeat; ++k) count += board.chessSprite(seat * ChessPerSeat + k) != nullptr;
    return count;
}

TEST_F(BoardTest, PointsBecomeCells) {
    // Middles run from 59 to 651 over 16 steps, so a cell is 37 wide and reaches 18.5 to each
    // side. The board therefore spans x from 40.5 to 669.5 and y from 36.5 to 665.5, edges
    // included, and j grows as y falls. A point on a border, as 77.5, still belongs to cell 0, and
    // 77.6 to cell 1. NaN gives no cell.
    struct {
        Vec2 point;
        Tuple cell;
    } const cases[] = {
        {{40.5f, 36.5f}, {0, 16}},   {{77.5f, 73.5f}, {0, 16}}, {{77.6f, 73.6f}, {1, 15}},
        {{669.5f, 665.5f}, {16, 0}}, {{669.6f, 300}, {}},       {{300, 665.6f}, {}},
        {{40.4f, 300}, {}},          {{300, 36.4f}, {}},        {{355, 351}, {8, 8}},
        {{std::numeric_limits<float>::quiet_NaN(), 300}, {}},
    };
    for (const auto& c : cases) {
        const Tuple got = GetMapIndexByPoint(c.point);
        EXPECT_EQ(got, c.cell) << c.point.x << " " << c.point.y;
        if (got.onBoard()) {
            EXPECT_EQ(GetMapIndexByPoint(convertIndexToPixel(got)), got);
        }
    }
    EXPECT_EQ(convertIndexToPixel({16, 16}), (Vec2{651, 55}));
    EXPECT_EQ(convertIndexToPixel({0, 0}), (Vec2{59, 647}));
    EXPECT_EQ(convertIndexToPixel({17, 0}), (Vec2{-1, -1}));
}

TEST_F(BoardTest, SeatsComeAndGo) {
    auto& board = show();
    for (int seat = 0; seat < SideCount; ++seat) EXPECT_EQ(spritesOf(board, seat), ChessPerSeat);
    EXPECT_EQ(board.chessSprite(Tuple{7, 16})->position(), convertIndexToPixel({7, 16}));

    // There is no seat -1 and no seat 4, so of these three calls only the last may take pieces
    // away.
    board.removeChessSpriteBySeatID(-1);
    board.removeChessSpriteBySeatID(4);
    board.removeChessSpriteBySeatID(3);
    for (int seat = 0; seat < SideCount; ++seat) {
        EXPECT_EQ(spritesOf(board, seat), seat == 3 ? 0 : ChessPerSeat);
    }
    board.initChessSprite(4);
    board.initChessSprite(3);
    EXPECT_EQ(spritesOf(board, 3), ChessPerSeat);
    board.clearChess();
    // The records exist again after this but have no place on the board, so initChessSprite goes
    // through them and draws none.
    logic.CreatChessByRoomType();
    board.initChessSprite(0);
    EXPECT_EQ(spritesOf(board, 0), 0) << "pieces off the board aren't shown";
}

// Where the plate of a piece is free of letters.
Colour plateAt(const Surface& picture, Vec2 world) {
    // World y counts upwards and picture rows count downwards from the top of 640; the 8 moves the
    // sample a little below the middle. World y 320 thus reads row 328.
    const int x = int(world.x), y = 640 - int(world.y) + 8;
    // The pitch is in bytes, so the row is found through a char pointer before it is read as
    // pixels.
    const auto* row = static_cast<const char*>(picture->pixels) + y * picture->pitch;
    Colour c;
    SDL_GetRGBA(reinterpret_cast<const Uint32*>(row)[x], picture->format, &c.r, &c.g, &c.b, &c.a);
    return c;
}

TEST_F(BoardTest, FourColoursAreFarApart) {
    auto& board = show();
    const std::string file = files().writable() + "board.png";
    ASSERT_TRUE(stage().save(board, stage().size(), file));
    // Converted to four bytes a pixel, because plateAt reads each one as a Uint32.
    const Surface picture(SDL_ConvertSurfaceFormat(loadPixels(file).get(), SDL_PIXELFORMAT_ARGB8888, 0));

    const Tuple fronts[] = {{8, 11}, {8, 5}, {5, 8}, {11, 8}}, empty{8, 8};
    // The bare cell comes first, so a plate must stand out from the board as well as from the
    // other plates.
    std::vector<Colour> seen{plateAt(picture, board.ConvertMapIndexToWorldPos(empty))};
    for (const Tuple cell : fronts) seen.push_back(plateAt(picture, board.ConvertMapIndexToWorldPos(cell)));
    for (std::size_t a = 0; a < seen.size(); ++a) {
        // With b below a each pair is met once: five colours make ten pairs.
        for (std::size_t b = 0; b < a; ++b) {
            const int apart = std::abs(seen[a].r - seen[b].r) + std::abs(seen[a].g - seen[b].g) +
                              std::abs(seen[a].b - seen[b].b);
            EXPECT_GT(apart, 90) << a << " and " << b;
        }
    }
}

TEST_F(BoardTest, EnlargedBoardComesBack) {
    auto& board = show();
    const Vec2 hole = board.ConvertMapIndexToWorldPos({7, 7}), beside{100, 600};
    EXPECT_TRUE(board.isTouchInChessBoard(hole));
    EXPECT_FALSE(board.isTouchInChessBoard(beside));
    EXPECT_EQ(table.shrunk, 0) << "it isn't enlarged";

    const auto enlarge = [&] {
        // The flag alone decides whether qipanScale acts; scale and position are set as well so
        // that there is something to bring back.
        table.big = true;
        board.boardNode().setScale(1.4f);
        board.boardNode().setPosition({568, 440});
    };
    enlarge();
    EXPECT_FALSE(board.isTouchInChessBoard(board.ConvertMapIndexToWorldPos({8, 8}))) << "it is being dragged";
    table.tutorial = true;
    // The notice reaches qipanScale through the layer's observer, and the running tutorial must
    // stop it there.
    notices().post(NOTIFY_QIPAN_SUOXIAO);
    EXPECT_EQ(table.shrunk, 0);

    table.tutorial = false;
    for (const bool myTurn : {true, false}) {
        enlarge();
        logic.m_bMyTurn = myTurn;
        EXPECT_FALSE(board.isTouchInChessBoard({5, 5}));
        // Two frames are far less than the glide's 0.4 seconds, so zooming must still be off.
        frames(2);
        EXPECT_FALSE(table.zooms) << "not on its way";
        // Long enough for the glide and its closing call, which clears the flag and allows zooming
        // only if it is his turn.
        seconds(0.5f);
        EXPECT_FALSE(table.big);
        EXPECT_EQ(table.zooms, myTurn);
        EXPECT_EQ(board.boardNode().scale(), (Vec2{1, 1}));
        EXPECT_EQ(board.boardNode().position(), (Vec2{568, 320}));
    }
    // One for each round of the loop; the touch on the small board and the notice during the
    // tutorial added none.
    EXPECT_EQ(table.shrunk, 2);
}

}  // namespace
}  // namespace game

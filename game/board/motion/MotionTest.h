// For tests of the board in motion: a table of four, and moves told as the server tells them.
#pragma once

#include "engine/assets/Files.h"
#include "game/board/motion/MoveAnimation.h"
#include "game/board/view/BoardTest.h"

namespace game {

// While it lives, no scene file and no picture is found.
struct NoFiles {
    static constexpr std::string_view Known = "AtlasCommon/AtlasCommon.png";
    NoFiles() : root(engine::files().fullPath(Known)) {
        root.resize(root.size() - Known.size());
        engine::files().setRoot("/nowhere");
    }
    ~NoFiles() { engine::files().setRoot(root); }
    std::string root;
};

struct MotionTest : BoardTest {
    // On the board of the local player, in the default formation: a battalion with free ways before it, and
    // that of the player opposite.
    static constexpr Tuple Mine{8, 11}, Theirs{8, 5};

    NewChessBoardLayer& lay(BoardTable* on) {
        board = &show(on);
        const auto created = engine::make<MoveAnimation>(*board);
        board->add(created);
        moves = created.get();
        return *board;
    }
    NewChessBoardLayer& lay() { return lay(&table); }

    WndCell wnd(Tuple cell) const { return logic.GetChessPosWNDByLocal(cell); }
    MOVE_RESULT result(MOVE_TYPE type, std::vector<Tuple> path) const {
        const WndCell from = wnd(path.front()), to = wnd(path.back());
        MOVE_RESULT move{.MoveType = type, .x = from.x, .y = from.y, .xTo = to.x, .yTo = to.y};
        for (const Tuple cell : path) move.path.push_back(wnd(cell));
        return move;
    }
    int heard(std::string_view sound) const {
        return int(std::ranges::count(sounds.effects, "music/" + std::string(sound) + ".mp3"));
    }
    // Whether ChessLogic and the sprites say the same of every cell.
    void expectInStep() const {
        int pieces = 0;
        for (int number = 0; number < CellCount; ++number) {
            const Tuple cell = Tuple::of(number);
            const ChessSprite* sprite = board->chessSprite(cell);
            ASSERT_EQ(sprite != nullptr, logic.GetChess(cell) != nullptr)
                << int(cell.i) << " " << int(cell.j);
            if (!sprite) continue;
            ++pieces;
            EXPECT_EQ(sprite->position(), convertIndexToPixel(cell)) << int(cell.i) << " " << int(cell.j);
        }
        int sprites = 0;
        for (int index = 0; index < ChessCount; ++index) sprites += board->chessSprite(index) != nullptr;
        EXPECT_EQ(sprites, pieces) << "some stand nowhere";
    }

    NewChessBoardLayer* board = nullptr;
    MoveAnimation* moves = nullptr;
};

}  // namespace game

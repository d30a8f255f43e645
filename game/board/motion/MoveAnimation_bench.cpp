// One frame of a full board, 100 pieces, while a piece walks and takes another. Beside the time stands the share of
// a frame's 33 ms that it takes.
#include "game/board/motion/MoveAnimation.h"

#include <benchmark/benchmark.h>

#include "engine/draw/Canvas.h"
#include "engine/scene/Stage.h"
#include "game/board/view/NewChessBoardLayer.h"

namespace game {
namespace {

using engine::make;
using engine::stage;

// A capture straight along one column, from row 11 to row 5: seven points, hence six steps. The
// cells are local and are converted to the server's coordinates.
MOVE_RESULT acrossTheBoard(const ChessLogic& logic) {
    const auto wnd = [&logic](int i, int j) {
        return logic.GetChessPosWNDByLocal({std::int8_t(i), std::int8_t(j)});
    };
    const WndCell from = wnd(10, 11), to = wnd(10, 5);
    MOVE_RESULT move{.MoveType = MOVE_TAKES, .x = from.x, .y = from.y, .xTo = to.x, .yTo = to.y};
    for (int j = 11; j >= 5; --j) move.path.push_back(wnd(10, j));
    return move;
}

void frameOfAMove(benchmark::State& state) {
    constexpr int kFramesOfAMove = 30;
    ChessLogic logic;
    logic.SetMySide(0);
    logic.SetRoomType(ROOM_SIGUO_ANQI);
    logic.LoadGameLayout();
    logic.m_gameState = GAME_STATE_PLAY;
    stage().reset();
    const auto scene = make<engine::Scene>();
    const auto board = make<NewChessBoardLayer>(logic);
    const auto moves = make<MoveAnimation>(*board);
    board->add(moves);
    scene->add(board);
    stage().run(scene);
    stage().step(stage().interval());
    const auto canvas = engine::makePictureCanvas(stage().frame());

    int frame = 0;
    std::chrono::duration<double> taken{};
    for (auto _ : state) {
        // The first frame and every thirtieth after it lay the position anew and start the same
        // move again, with the benchmark's clock paused.
        if (frame++ % kFramesOfAMove == 0) {
            state.PauseTiming();
            // The old move is dropped rather than completed, before the pieces are laid again;
            // otherwise it would be applied to the new position.
            moves->ClearMoveAnimation();
            for (int seat = 0; seat < SideCount; ++seat) {
                logic.SetGameChess(*logic.GetSideBySeat(seat), Laid::Open);
                board->initChessSprite(seat);
            }
            moves->updateMoveResultMessage(acrossTheBoard(logic));
            state.ResumeTiming();
        }
        const auto start = std::chrono::steady_clock::now();
        stage().step(stage().interval());
        stage().draw(*canvas);
        // A sum of its own, because the counter below needs the time as a number. Laying the board
        // falls outside it.
        taken += std::chrono::steady_clock::now() - start;
    }
    // The mean time of a frame over the interval: 3.3 ms out of 33 ms gives 10.
    state.counters["% of a frame"] = 100 * taken.count() / double(state.iterations()) / stage().interval();
    stage().reset();
}
BENCHMARK(frameOfAMove)->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace game

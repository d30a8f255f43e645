// One frame of the four-player table: my clock runs, and a piece walks and takes another. Beside the time stands the
// share of a frame's 33 ms that it takes.
#include <benchmark/benchmark.h>

#include "engine/draw/Canvas.h"
#include "engine/scene/Stage.h"
#include "game/board/motion/MoveAnimation.h"
#include "game/table/view/SampleTable.h"

namespace game {
namespace {

using engine::stage;

MOVE_RESULT acrossTheBoard() {
    const auto wnd = [](int j) {
        return ChessLogic::Singleton().GetChessPosWNDByLocal({10, std::int8_t(j)});
    };
    MOVE_RESULT move{
        .MoveType = MOVE_TAKES, .x = wnd(11).x, .y = wnd(11).y, .xTo = wnd(5).x, .yTo = wnd(5).y};
    // The path holds both ends: from 11 down to 5 that is seven cells.
    for (int j = 11; j >= 5; --j) move.path.push_back(wnd(j));
    return move;
}

// Runs the same table with or without drawing, so the difference between the two results is the
// cost of the canvas.
void frameOfTheTable(benchmark::State& state, bool drawn) {
    constexpr int kFramesOfAMove = 30;
    stage().reset();
    const auto scene = engine::make<engine::Scene>();
    const auto table = engine::make<SampleTable>(ROOM_SIGUO_ANQI, GAME_STATE_PLAY);
    const auto moves = engine::make<MoveAnimation>(*table->board);
    table->board->add(moves);
    scene->add(table);
    stage().run(scene);
    table->view->showStepClock(0, 20);
    const auto canvas = engine::makePictureCanvas(stage().frame());
    // One frame goes by unmeasured, so that first-time loading doesn't count.
    stage().step(stage().interval());
    stage().draw(*canvas);  // all letters and pictures are there

    int frame = 0;
    std::chrono::duration<double> taken{};
    for (auto _ : state) {
        // Frames 0, 30, 60 and so on put the pieces back and start the walk again; otherwise the
        // taken piece would be gone and later frames would measure a table at rest. The
        // benchmark's timer is paused meanwhile.
        if (frame++ % kFramesOfAMove == 0) {
            state.PauseTiming();
            moves->ClearMoveAnimation();
            ChessLogic::Singleton().SetGameForBegin();
            for (int seat = 0; seat < SideCount; ++seat) table->board->initChessSprite(seat);
            moves->updateMoveResultMessage(acrossTheBoard());
            state.ResumeTiming();
        }
        // Taken after the reset, so this sum leaves it out too. The share below needs a sum of its
        // own.
        const auto start = std::chrono::steady_clock::now();
        stage().step(stage().interval());
        if (drawn) stage().draw(*canvas);
        taken += std::chrono::steady_clock::now() - start;
    }
    // Both times are in seconds: 3.3 ms a frame at an interval of 33 ms gives 10.
    state.counters["% of a frame"] = 100 * taken.count() / double(state.iterations()) / stage().interval();
    stage().reset();
}
BENCHMARK_CAPTURE(frameOfTheTable, stepped, false)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(frameOfTheTable, drawn, true)->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace game

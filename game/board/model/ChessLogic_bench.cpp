#include "game/board/model/ChessLogic.h"

#include <benchmark/benchmark.h>

namespace game {
namespace {

// A game just begun, engineers included; and one in which the railways are half open.
void AllMoves(benchmark::State& state) {
    ChessLogic board;
    board.SetMySide(1);
    board.SetRoomType(ROOM_SIGUO_ANQI);
    for (int side = 0; side < SideCount; ++side) board.SetGameChess(side, Laid::Open, DefaultLayout);
    if (state.range(0)) {
        for (int k = 0; k < ChessCount; k += 2) {
            if (board.chess()[k].type != CHESS_ENGINEER) board.clearChessIndexByIndex(k);
        }
    }
    for (auto _ : state) {
        int moves = 0;
        for (const Chess& chess : board.chess()) moves += board.GetTargets(chess.at).count();
        state.counters["moves"] = moves;
    }
}
BENCHMARK(AllMoves)->ArgName("open")->Arg(0)->Arg(1)->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace game

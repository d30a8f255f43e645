#include "localserver/flip/FlipOpponent.h"

#include <algorithm>
#include <cstdlib>

namespace localserver {

using namespace game;

namespace {

// By kind. Engineers and bombs open the way to the flag.
constexpr std::array<double, FFChessTypes> kWorth = {30, 10, 14, 19, 26, 34, 44, 58, 75, 24, 40, 1000};
constexpr double kCuriosity = 4, kBoredom = 12;

double worthOf(const stChessNode& piece) {
    return piece.nType < FFChessTypes ? kWorth[piece.nType] : 0;
}

// What the one who enters a cell wins by it, less what he loses.
double gain(const CXGameRule& game, stBoardPos from, stBoardPos to) {
    const eChessNodeVSResult result = game.ChessNodeVS(from, to);
    const double won = result == FF_VS_LOSE ? 0 : worthOf(game.at(to));
    return result == FF_VS_WIN ? won : won - worthOf(game.at(from));
}

// The most that the side could take now.
double threatBy(const CXGameRule& game, eChessSide side) {
    double most = 0;
    for (const stBoardPos from : FFCells) {
        if (game.at(from).nSide != side) continue;
        for (const stBoardPos to : game.GetAllCanMovePos(from)) most = std::max(most, gain(game, from, to));
    }
    return most;
}

int distance(stBoardPos a, stBoardPos b) {
    return std::max(std::abs(a.x - b.x), std::abs(a.y - b.y));
}

// To the nearest piece that it pays to attack.
int wayToPrey(const CXGameRule& game, stBoardPos hunter, stBoardPos from) {
    int shortest = FFRows;
    for (const stBoardPos cell : FFCells) {
        const bool isPrey = game.at(cell).bExist && game.ChessNodeVS(hunter, cell) != FF_VS_FORBIDDEN;
        if (isPrey && gain(game, hunter, cell) > 0) shortest = std::min(shortest, distance(from, cell));
    }
    return shortest;
}

bool takesBack(const CXGameRule& game, stBoardPos from, stBoardPos to) {
    const auto& steps = game.m_vecChessStep;
    return steps.size() >= 2 && steps[steps.size() - 2].from == to && steps[steps.size() - 2].to == from;
}

double worthOfMove(const CXGameRule& game, stBoardPos from, stBoardPos to) {
    CXGameRule after = game;
    after.MoveChess({.stepType = FF_STEP_MOVE,
                     .result = game.ChessNodeVS(from, to),
                     .from = from,
                     .to = to,
                     .fromNode = game.at(from),
                     .toNode = game.at(to)});
    return gain(game, from, to) - threatBy(after, opponentOf(game.sideToMove())) +
           wayToPrey(game, from, from) - wayToPrey(game, from, to) -
           (takesBack(game, from, to) ? kBoredom : 0);
}

}  // namespace

std::optional<FlipOpponent::Act> FlipOpponent::choose(const CXGameRule& game) {
    std::uniform_real_distribution<double> whim(0, 3);
    std::optional<Act> best;
    double bestWorth = 0;
    const auto consider = [&](double worth, Act act) {
        worth += whim(random_);
        if (best && worth <= bestWorth) return;
        bestWorth = worth;
        best = std::move(act);
    };

    const double threat = threatBy(game, opponentOf(game.sideToMove()));
    for (const stBoardPos cell : FFCells) {
        if (game.CanOpenChess(cell)) consider(kCuriosity - threat, {.from = cell});
        if (!game.CanSelectChess(cell)) continue;
        for (const stBoardPos to : game.GetAllCanMovePos(cell))
            if (auto way = game.CanMoveChess(cell, to))
                consider(worthOfMove(game, cell, to), {.from = cell, .way = std::move(*way), .to = to});
    }
    return best;
}

}  // namespace localserver

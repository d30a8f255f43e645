// A long game between two players, the same each time: the moves one after the other, none of which ends it.
#pragma once

#include <algorithm>
#include <random>

#include "game/board/referee/Referee.h"

namespace localserver {

struct RecordedMove {
    game::SIDE side;
    game::WndCell from, to;
};

// Plays a fresh game on a Referee and picks each move from those the board allows to the side to
// move. As the seed is fixed, a shorter recording is the beginning of a longer one.
inline std::vector<RecordedMove> recordGame(std::size_t length) {
    using namespace game;
    constexpr std::size_t kMovesPerFight = 9;
    Referee game(ROOM_DANTIAO_ANQI);
    for (const SIDE side : game.sides()) game.lay(side, DefaultLayout);
    game.begin(0);
    std::mt19937 random(2024);
    std::vector<RecordedMove> moves;
    while (moves.size() < length) {
        std::vector<RecordedMove> quiet, fights;
        for (int from = 0; from < CellCount; ++from) {
            const Chess* chess = game.board().GetChess(Tuple::of(from));
            if (!chess || chess->side != game.sideToMove()) continue;
            const CellSet targets = game.board().GetTargets(Tuple::of(from));
            for (int to = 0; to < CellCount; ++to) {
                const Chess* other = game.board().GetChess(Tuple::of(to));
                // Taking a flag would cost a side the game, so such a move is not offered.
                if (!targets[to] || (other && other->type == CHESS_FLAG)) continue;
                const auto cell = [](int number) {
                    return WndCell{std::uint8_t(number % BoardSize), std::uint8_t(number / BoardSize)};
                };
                (other ? fights : quiet).push_back({chess->side, cell(from), cell(to)});
            }
        }
        // A fight is chosen when the number of moves so far is 0, 9, 18 and so on, if there is
        // one, and otherwise only where no quiet move is left.
        const bool fight = !fights.empty() && (quiet.empty() || moves.size() % kMovesPerFight == 0);
        const auto& choice = fight ? fights : quiet;
        if (choice.empty()) throw std::logic_error("the recorded game ends too early");
        // The standard fixes the numbers of mt19937, but not those of its distributions; the plain
        // remainder gives the same choice with every library.
        moves.push_back(choice[random() % choice.size()]);
        game.move(moves.back().side, moves.back().from, moves.back().to);
    }
    return moves;
}

}  // namespace localserver

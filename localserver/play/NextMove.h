// What the players of a long game do next: the same each time for the same position, a fight now and then, and
// nothing that ends it.
#pragma once

#include <random>

#include "game/board/referee/Referee.h"

namespace localserver {

struct Move {
    game::WndCell from, to;
    bool operator==(const Move&) const = default;
};

inline std::optional<Move> nextMove(const game::Referee& game) {
    using namespace game;
    constexpr int kMovesPerFight = 9;  // too many quiet ones in a row are a draw
    const auto cell = [](int number) {
        return WndCell{std::uint8_t(number % BoardSize), std::uint8_t(number / BoardSize)};
    };
    std::vector<Move> quiet, fights;
    for (int from = 0; from < CellCount; ++from) {
        const Chess* chess = game.board().GetChess(Tuple::of(from));
        if (!chess || chess->side != game.sideToMove()) continue;
        const CellSet targets = game.board().GetTargets(Tuple::of(from));
        for (int to = 0; to < CellCount; ++to) {
            const Chess* other = game.board().GetChess(Tuple::of(to));
            if (targets[to] && !(other && other->type == CHESS_FLAG))
                (other ? fights : quiet).push_back({cell(from), cell(to)});
        }
    }
    const bool fight = !fights.empty() && (quiet.empty() || game.steps() % kMovesPerFight == 0);
    const auto& choice = fight ? fights : quiet;
    if (choice.empty()) return std::nullopt;
    return choice[std::minstd_rand(2024 + game.steps())() % choice.size()];
}

}  // namespace localserver

// A finished game that the player can see again: who played with which formation, and each step. Its file holds what the
// server has sent, with a head of our own.
//
//     const std::string file = gameFile(record, sent);    // empty: what was sent is no game
//     const auto game = readGame(file);                   // none: nor is the file
#pragma once

#include <array>
#include <optional>
#include <span>
#include <string>
#include <variant>
#include <vector>

#include "game/board/model/Layout.h"
#include "game/board/model/MoveResult.h"
#include "game/models/replays/ReviewFileSummary.h"

namespace game {

// What happens between the moves.
struct GAME_STATUS_x {
    enum Kind : std::uint8_t { TimedOut = 2, IsOut, HasLeft, GameIsOver };
    enum Reason : std::uint8_t { GaveUp = 4, RanAway };  // of one who is out; any other: he has lost

    std::uint8_t kind = 0, side = 0, reason = 0;
};

struct ReviewFileOneGame {
    static constexpr std::size_t kMostSteps = 600;

    struct Seat {
        std::uint32_t uin = 0;
        std::string name{};
        Layout layout{};
    };
    using Step = std::variant<MOVE_RESULT, GAME_STATUS_x>;

    SIDE mySide = 0;
    std::array<std::optional<Seat>, SideCount> seats;  // by side
    std::vector<Step> steps;
};

std::string gameFile(const ReviewFileSummaryRecord& record, std::span<const std::uint8_t> sent);
std::optional<ReviewFileOneGame> readGame(std::string_view file);
// What the player's list said of the game, but for the players' pictures: for a list that is lost.
std::optional<ReviewFileSummaryRecord> recordOf(std::string_view file);

}  // namespace game

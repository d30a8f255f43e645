// One game of the flip variant, as only the server knows it: what lies under the face-down pieces, who gets which colour,
// and when the game is over.
//
//     FlipReferee game(setting, 0, seed);                       // dealt; chair 0 begins
//     if (auto piece = game.flip(0, {2, 5})) ...                // what was under it
//     if (auto step = game.move(0, {2, 5}, {2, 6}, way)) ...    // and who is left there
//     if (game.result()) ...
//
// What the rules forbid changes nothing. `seen` is the game as both players know it.
#pragma once

#include <random>

#include "game/flip/board/CXGameRule.h"

namespace localserver {

class FlipReferee {
public:
    enum class End : std::uint8_t {
        FlagTaken = 0,
        Surrendered = 1,
        OutOfTime = 2,
        RanAway = 3,
        Agreed = 4,
        CannotMove = 5,
        NothingTaken = 7,  // for so long that nobody will win
        TooLong = 8,
        Repeated = 10,  // one move, again and again
    };
    struct Result {
        End end;
        std::optional<int> loser;  // none: drawn
    };
    using Pieces = std::array<game::stChessNode, 2>;

    FlipReferee(const game::tagXSettingData& setting, int firstChair, unsigned seed);

    const game::CXGameRule& seen() const { return rule_; }
    const std::optional<Result>& result() const { return result_; }
    int timeouts(int chair) const { return timeouts_[chair]; }
    bool isDull() const { return 2 * quietSteps_ >= rule_.m_stSetting.nMaxNoCaptureSteps; }
    Pieces latestFlips(int chair) const;  // the newest first; none for what he hasn't flipped yet

    std::optional<game::stChessNode> flip(int chair, game::stBoardPos cell);
    std::optional<game::stChessStep> move(int chair, game::stBoardPos from, game::stBoardPos to,
                                          std::span<const game::eDirection> way);
    bool pass(int chair);
    bool runOutOfTime(int chair);
    void agree() { end({End::Agreed, {}}); }
    void leave(int chair, End how) { end({how, chair}); }

private:
    bool isTurnOf(int chair) const { return !result_ && rule_.m_ucCurChair == chair; }
    int chairOf(game::eChessSide side) const { return rule_.m_eChairSide[0] == side ? 0 : 1; }
    bool canAct(int chair) const;
    void resolveSides(int chair);
    void settle();  // after each step: whether that was the last one
    void end(Result result);

    game::CXGameRule rule_;
    std::array<std::array<game::stChessNode, game::FFRows>, game::FFColumns> dealt_{};
    std::array<int, game::FFChairs> timeouts_{};
    int quietSteps_ = 0;  // since a piece was turned over or taken
    std::optional<Result> result_;
};

}  // namespace localserver

/*
 * Referees one game on a board that holds all pieces face-up. lay() places the formations and
 * begin() opens the game; then move(), pass() and leave() check a request, change the state and
 * collect notices. Whoever goes out goes through remove(), which calls end() once only partners
 * are left. These three finish in settled(), because the side to move is known only after all
 * removals.
 */
#include "game/board/referee/Referee.h"

#include <algorithm>

#include "game/board/referee/Combat.h"

namespace game {
namespace {

constexpr SIDE kSideDrawnAsOnTheServer = 1;

struct Reward {
    // 0 is a draw, 1 a win and 2 a defeat.
    std::int32_t result;
    std::int64_t stakes, experience, rankScore;
    std::int32_t stars;
};
constexpr Reward kWon = {1, 1, 20, 10, 1};
constexpr Reward kLost = {2, -1, 5, -5, -1};
constexpr Reward kDrawn = {0, 0, 5, 0, 0};

// What a piece counts for in the report after the game.
constexpr std::array<int, ChessTypes> kWorth = {0, 0, 0, 3, 6, 12, 10, 8, 7, 6, 5, 4, 3, 4};

Tuple local(WndCell cell) {
    // The range is checked before narrowing: 200 would become -56 as a signed byte.
    return cell.x < BoardSize && cell.y < BoardSize ? Tuple{std::int8_t(cell.x), std::int8_t(cell.y)}
                                                    : Tuple{};
}

WndCell wnd(Tuple cell) {
    return {std::uint8_t(cell.i), std::uint8_t(cell.j)};
}

void settle(NOTIFY_GAME_END& result, SIDE side, const Reward& reward) {
    result.result[side] = reward.result;
    result.ScoreChange[side] = reward.stakes;
    result.ExpChange[side] = reward.experience;
    result.lMilitaryRankScore[side] = reward.rankScore;
    result.stStar[side] = reward.stars;
}

int worthOf(std::span<const CHESS_TYPE> types) {
    int worth = 0;
    for (CHESS_TYPE type : types) worth += kWorth[type];
    return worth;
}

}  // namespace

Referee::Referee(GameRoomType room) {
    board_.SetMySide(kSideDrawnAsOnTheServer);
    board_.SetRoomType(room);
}

bool Referee::lay(SIDE side, const Layout& layout) {
    if (running_ || std::ranges::count(sides(), side) == 0 || !isAllowed(layout)) return false;
    board_.SetGameChess(side, Laid::Open, layout);
    in_[side] = true;
    return true;
}

void Referee::begin(SIDE first) {
    running_ = true;
    // A first side that has not laid a formation is passed over for the next one that has.
    turn_ = in_[first] ? first : after(first);
}

SIDE Referee::after(SIDE side) const {
    // The loop includes a full turn, so a side that is alone comes after itself. With 0 and 2 in,
    // after(0) skips 1 and gives 2.
    for (int step = 1; step <= SideCount; ++step) {
        SIDE next = (side + step) % SideCount;
        if (in_[next]) return next;
    }
    return side;
}

std::optional<WndCell> Referee::flagOf(SIDE side) const {
    for (const Chess& chess : board_.standing(side)) {
        if (chess.type == CHESS_FLAG) return wnd(chess.at);
    }
    return std::nullopt;
}

bool Referee::canMoveAny(SIDE side) const {
    return std::ranges::any_of(board_.standing(side),
                               [this](const Chess& chess) { return board_.GetTargets(chess.at).any(); });
}

Notices Referee::move(SIDE side, WndCell from, WndCell to) {
    const Chess* mover = board_.GetChess(local(from));
    if (!running_ || side != turn_ || !mover || mover->side != side) return {};
    // All refusals come before the first change, so a forbidden move leaves the counters and the
    // board as they were.
    if (!board_.FindWay(local(from), local(to))) return {};

    // The sequence number rises only with accepted moves and starts at 1.
    MOVE_RESULT result{.x = from.x, .y = from.y, .xTo = to.x, .yTo = to.y, .iSeqID = ++moves_};
    board_.GetWay(result);
    ++steps_;
    ++quietMoves_;
    missedTurns_[side] = 0;

    if (const Chess* target = board_.GetChess(local(to))) {
        quietMoves_ = 0;
        result.MoveType = fight(mover->type, target->type);
        // Both can be gone at once; then each side is credited with the other's piece.
        bool moverGone = losesMover(result.MoveType), targetGone = takesTarget(result.MoveType);
        if (targetGone) kills_[side].push_back(target->type);
        if (moverGone) kills_[target->side].push_back(mover->type);

        // A player whose marshal has fallen shows his flag.
        auto show = [this](const Chess& fallen, bool& shown, WndCell& cell) {
            // The flag is looked up while the board is still as it was before the move. A side
            // without a flag shows nothing.
            auto flag = flagOf(fallen.side);
            if (fallen.type != CHESS_MARSHAL || !flag) return;
            shown = flagShown_[fallen.side] = true;
            cell = *flag;
        };
        if (moverGone) show(*mover, result.bShowFromFlag, result.FlagFrom);
        if (targetGone) show(*target, result.bShowToFlag, result.FlagTo);
    }

    // mover and target point into the board, so everything needed from them has been read before
    // the move changes it.
    const auto conquered = board_.ApplyMove(result).flagOf;
    Notices notices = {result};
    if (conquered) remove(*conquered, GAME_OVER_MOVE, notices);
    // The count rises by one a move and only a fight resets it, so equality gives one warning per
    // quiet stretch.
    if (quietMoves_ == QuietMovesToWarn) notices.push_back(SO_MSG_INFO{{}, SO_MSG_INFO::StepLimit});
    if (running_ && quietMoves_ == QuietMovesToDraw) end(true, notices);
    // This follows the removal above, so the turn skips a side that has just lost its flag.
    turn_ = after(side);
    return settled(std::move(notices));
}

Notices Referee::pass(SIDE side, bool timedOut) {
    if (!running_ || side != turn_) return {};
    constexpr int kPassed = 1, kThoughtTooLong = 2, kAbsent = 0;  // whose client passes for him from now on
    constexpr int kTurnsOfTheAbsent = 4;                          // that he has missed in a row
    ++steps_;
    ++passes_[side];
    // Only a timeout raises missedTurns_; a deliberate pass neither raises nor clears it. The
    // first three misses in a row give 2, the fourth gives 0.
    const int how = !timedOut                                  ? kPassed
                    : ++missedTurns_[side] < kTurnsOfTheAbsent ? kThoughtTooLong
                                                               : kAbsent;
    Notices notices = {NOTIFY_TIME_OUT{side, {}, passes_[side], how}};
    // passes_ counts deliberate passes and timeouts alike over the whole game, and moves in
    // between do not reset it.
    if (passes_[side] == PassesToLose) remove(side, GAME_OVER_TIMEOUTS, notices);
    turn_ = after(side);
    return settled(std::move(notices));
}

Notices Referee::leave(SIDE side, GAME_OVER_TYPE how) {
    if (!running_ || !isIn(side)) return {};
    Notices notices;
    remove(side, how, notices);
    // If someone else is to move, the turn stays with him.
    if (turn_ == side) turn_ = after(side);
    return settled(std::move(notices));
}

Notices Referee::draw() {
    Notices notices;
    if (running_) end(true, notices);
    return notices;
}

// Whoever cannot move when his turn comes is out. All notices name the side whose turn it is after all that.
Notices Referee::settled(Notices notices) {
    // Removing one side can bring the turn to another that is stuck, hence the loop. It ends
    // because each round takes a side out, until remove() ends the game.
    while (running_ && !canMoveAny(turn_)) {
        remove(turn_, GAME_OVER_MOVE, notices);
        turn_ = after(turn_);
    }
    for (Notice& notice : notices) {
        if (auto* move = std::get_if<MOVE_RESULT>(&notice)) move->cCurOrder = turn_;
        if (auto* timeOut = std::get_if<NOTIFY_TIME_OUT>(&notice)) timeOut->nextSide = turn_;
        if (auto* over = std::get_if<NOTIFY_GAME_OVER>(&notice)) over->nextSide = turn_;
    }
    // The end is told last.
    std::ranges::stable_partition(
        notices, [](const Notice& notice) { return !std::holds_alternative<NOTIFY_GAME_END>(notice); });
    return notices;
}

void Referee::remove(SIDE side, GAME_OVER_TYPE how, Notices& notices) {
    ++steps_;
    // This must come before after() and the test below, or the side that leaves would still count
    // as present.
    in_[side] = false;
    board_.ClearChessItem(side);
    notices.push_back(NOTIFY_GAME_OVER{side, how, {}});

    SIDE one = after(side);
    // Comparing with one remaining side is enough: if 0 and 2 are left as partners the game ends,
    // if 0 and 3 are left it goes on.
    bool isDecided = std::ranges::all_of(
        sides(), [&](SIDE other) { return !in_[other] || board_.areFriends(one, other); });
    if (isDecided) end(false, notices);
}

void Referee::end(bool drawn, Notices& notices) {
    running_ = false;
    NOTIFY_GAME_END result{.endKind = drawn ? NOTIFY_GAME_END::Drawn : 0};
    for (SIDE side : sides()) {
        // A side that is out still wins if a partner is in at the end.
        bool won = std::ranges::any_of(
            sides(), [&](SIDE other) { return in_[other] && board_.areFriends(side, other); });
        settle(result, side, drawn ? kDrawn : won ? kWon : kLost);
    }
    notices.push_back(result);
}

NOTIFY_GAME_END Referee::defeatOf(SIDE side) {
    NOTIFY_GAME_END result;
    // Only this side's entries are set; those of the others keep their defaults.
    settle(result, side, kLost);
    return result;
}

GAME_CONTEXT_DATA Referee::contextFor(SIDE side, bool isOpen) const {
    GAME_CONTEXT_DATA context;
    context.sideToMove = turn_;
    context.steps = std::uint16_t(steps_);
    for (const Chess& chess : board_.standing()) {
        // A hidden piece still appears with its side, only its type is withheld. An opponent's
        // flag becomes known once his marshal has fallen.
        bool isKnown = isOpen || chess.side == side || (chess.type == CHESS_FLAG && flagShown_[chess.side]);
        context.cells[chess.at.number()] = {isKnown ? chess.type : CHESS_UNKNOWN, chess.side};
    }
    return context;
}

SHOW_SIDE_CHESS Referee::piecesOf(SIDE side) const {
    SHOW_SIDE_CHESS shown{side, {}};
    for (const Chess& chess : board_.standing(side)) shown.pieces.push_back({chess.type, wnd(chess.at)});
    return shown;
}

// In hundredths: what he took of an opponent's army, and what he kept of his own.
NOTIFY_SCORE Referee::scoreOf(SIDE side) const {
    int army = 0;
    for (int type = 0; type < ChessTypes; ++type) army += ChessPerType[type] * kWorth[type];
    std::vector<CHESS_TYPE> kept;
    for (const auto& piece : piecesOf(side).pieces) kept.push_back(piece.type);
    // The kills may come from more than one army, so the attack is capped at 100. Multiplying
    // first keeps the integer division from dropping to 0.
    int attack = std::min(100, 100 * worthOf(kills_[side]) / army), defence = 100 * worthOf(kept) / army;
    // The mean is rounded down: 45 and 80 give 62.
    return {attack, defence, (attack + defence) / 2};
}

}  // namespace game

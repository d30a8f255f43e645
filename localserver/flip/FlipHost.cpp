#include "localserver/flip/FlipHost.h"

#include <algorithm>
#include <utility>

namespace localserver {

using namespace game;

namespace {

constexpr SIDE kChairs[] = {0, 1};

struct Reward {
    std::int32_t result;
    std::int64_t stakes, experience, rankScore;
};
constexpr Reward kWon = {1, 1, 20, 10}, kLost = {2, -1, 5, -5}, kDrawn = {0, 0, 5, 0};

}  // namespace

const tagXSettingData FlipHost::kSetting = {
    .nMaxNoCaptureSteps = 60, .nMaxSteps = 500, .nMaxTimeouts = 5, .nMaxRepeatMoves = 7};

FlipHost::FlipHost(const Options& options, Send send, const tagXSettingData& setting)
    : TableHost(options, kChairs, std::move(send)), setting_(setting), opponent_(options.seed) {}

// --- a game

void FlipHost::begin() {
    const int first = games_++ % FFChairs;
    game_.emplace(setting_, first, options_.seed + unsigned(games_));
    results_ = 0;
    drawOfferedBy_.reset();
    hasOpponentOffered_ = false;
    // The players look at each other and the board before the first flip.
    thisTurn_ = -options_.patience;
    onBegin();
    tellAll(startFrame(first));
}

void FlipHost::flip(int chair, stBoardPos cell) {
    const auto before = game_->seen().m_nGameState;
    const auto piece = game_->flip(chair, cell);
    tellAll(flipFrame(cell, piece, ++results_));
    if (!piece) return;
    if (before == FF_STATE_FLIPPING && game_->seen().m_eChairSide[0] != FF_SIDE_UNKNOWN)
        tellAll(sidesFrame(game_->seen()));
    nextTurn();
}

void FlipHost::move(int chair, stBoardPos from, stBoardPos to, std::span<const eDirection> way) {
    const auto step = game_->move(chair, from, to, way);
    tellAll(moveFrame(step, way, ++results_));
    if (step) nextTurn();
}

void FlipHost::nextTurn() {
    thisTurn_ = {};
    drawOfferedBy_.reset();  // an offer ends with its turn
    const auto& result = game_->result();
    if (!result) return;
    NOTIFY_GAME_END end;
    for (const SIDE chair : kChairs) {
        const Reward& reward = !result->loser ? kDrawn : *result->loser == chair ? kLost : kWon;
        end.result[chair] = reward.result;
        end.ScoreChange[chair] = reward.stakes * options_.stake;
        end.ExpChange[chair] = reward.experience;
        end.lMilitaryRankScore[chair] = reward.rankScore;
    }
    onEnd(end);
    tellAll(endFrame(*result, end));
}

void FlipHost::runAway(SIDE chair) {
    game_->leave(chair, FlipReferee::End::RanAway);
    nextTurn();
}

// --- the clock, and the simple opponent

void FlipHost::advance(Time elapsed) {
    if (!isRunning()) return;
    thisTurn_ += elapsed;
    const int chair = game_->seen().m_ucCurChair;
    if (seats_[chair].isComputer) {
        if (hasThought(thisTurn_)) letOpponentPlay();
    } else if (thisTurn_ >= options_.stepTime + options_.patience && game_->runOutOfTime(chair)) {
        tellAll(actionFrame(chair, TimeOut, game_->timeouts(chair)));
        nextTurn();
    }
}

void FlipHost::letOpponentPlay() {
    const int chair = game_->seen().m_ucCurChair;
    if (game_->isDull() && !std::exchange(hasOpponentOffered_, true)) return offerDraw(chair);
    if (const auto act = opponent_.choose(game_->seen()))
        act->way.empty() ? flip(chair, act->from) : move(chair, act->from, act->to, act->way);
}

// --- what the players want

struct FlipHost::Request {
    std::uint8_t id;
    std::size_t size;
    void (FlipHost::*take)(int chair, Data frame);
};

void FlipHost::receive(SIDE from, Data frame) {
    static constexpr Request kRequests[] = {{56, 6, &FlipHost::takeFlip},
                                            {57, 42, &FlipHost::takeMove},
                                            {58, 6, &FlipHost::takeAction},
                                            {kQuestion, 4, &FlipHost::takeQuestion}};
    if (frame.size() < 4 || from >= FFChairs) return;
    const auto request = std::ranges::find(kRequests, frame[0], &Request::id);
    if (request == std::end(kRequests) || frame.size() != request->size) return;
    if (isRunning() || frame[0] == kQuestion) (this->*request->take)(from, frame);
}

void FlipHost::takeFlip(int chair, Data frame) {
    flip(chair, {frame[4], frame[5]});
}

void FlipHost::takeMove(int chair, Data frame) {
    constexpr std::size_t kMostSteps = 33;
    const Data steps = frame.subspan(9, std::min<std::size_t>(frame[8], kMostSteps));
    FFPath way;
    for (const std::uint8_t step : steps)
        if (step < FFDirections) way.push_back(eDirection(step));
    move(chair, {frame[4], frame[5]}, {frame[6], frame[7]}, way);
}

void FlipHost::takeAction(int chair, Data frame) {
    const auto action = FlipAction(frame[4]);
    const int parameter = frame[5];
    switch (action) {
        case Pass:
            if (!game_->pass(chair)) return;
            break;
        case OfferDraw:
            if (game_->seen().m_ucCurChair == chair) offerDraw(chair);
            return;
        case AnswerDraw: return answerDraw(chair, parameter == 1);
        case Surrender: game_->leave(chair, FlipReferee::End::Surrendered); break;
        default: return;
    }
    tellAll(actionFrame(chair, action, parameter));
    nextTurn();
}

void FlipHost::offerDraw(int chair) {
    if (drawOfferedBy_) return;
    drawOfferedBy_ = chair;
    tellAll(actionFrame(chair, OfferDraw, 1));
    const int other = 1 - chair;
    if (seats_[other].isComputer) answerDraw(other, game_->isDull());
}

void FlipHost::answerDraw(int chair, bool agrees) {
    if (!drawOfferedBy_ || *drawOfferedBy_ == chair) return;
    drawOfferedBy_.reset();
    tellAll(actionFrame(chair, AnswerDraw, agrees));
    if (!agrees) return;
    game_->agree();
    nextTurn();
}

// --- who comes back

std::array<bool, FFChairs> FlipHost::offline() const {
    return {!seats_[0].isOnline, !seats_[1].isOnline};
}

void FlipHost::showPosition(SIDE to) {
    if (!isRunning()) return send_(to, returnFrame(true));
    const Time left = std::clamp(options_.stepTime - thisTurn_, Time(), options_.stepTime);
    const auto seconds = std::chrono::ceil<std::chrono::seconds>(left);
    send_(to, stateFrame(*game_, int(seconds.count()), offline()));
    send_(to, stepsFrame(game_->seen()));
}

}  // namespace localserver

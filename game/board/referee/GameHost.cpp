/*
 * Runs a table by turning frames and elapsed time into calls on the Referee, and the notices it
 * returns into frames. receive finds the handler for a frame, advance moves the opponents and ends
 * overdue turns, and both reach announce, which restarts the turn clock and passes each notice to
 * the record, the opponents and then the players. begin needs a formation for each side and builds
 * a new Referee, record and opponents; the notice of the end leads to end, which closes the game
 * with its replay and result.
 */
#include "game/board/referee/GameHost.h"

#include <algorithm>
#include <cstring>

namespace game {
namespace {

constexpr int kPartnerIsOffline = 1;           // of the states of a surrender
constexpr std::int32_t kIsFinished = 0x10000;  // there is no game to come back to
constexpr int kDullGame = 300;                 // steps after which the simple opponents take a draw

GameRoomType roomFor(const TableHost::Options& options) {
    if (options.players == 2) return ROOM_DANTIAO_ANQI;
    return options.isOpen ? ROOM_SIGUO_MINGQI : ROOM_SIGUO_ANQI;
}

}  // namespace

GameHost::GameHost(const Options& options, Send send)
    : TableHost(options, sidesOf(roomFor(options)), std::move(send)),
      room_(roomFor(options)),
      formations_(options.seed) {}

void GameHost::seated(SIDE side) {
    // Whoever sits down inherits nothing: formation, marks and opponent of the one before go. A
    // person then has no layout until takeLayout, and so can't be ready.
    armies_[side] = {};
    if (seats_[side].isComputer) armies_[side].layout = formations_.next();
}

Frame GameHost::offlineNotice() const {
    NOTIFY_OFFLINE_INFO info;
    for (SIDE side : sides()) info.offline[side] = !seats_[side].isOnline;
    return frameOf(info);
}

bool GameHost::mayBeReady(SIDE side) const {
    const auto& layout = armies_[side].layout;
    // begin dereferences the layout, so a side without one must fail here.
    return !isRunning() && layout && isAllowed(*layout);
}

void GameHost::begin() {
    // The first move goes round the table: with sides 0 and 2, games begin with 0, 2, 0 and so on.
    SIDE first = sides()[games_++ % sides().size()];
    game_ = std::make_unique<Referee>(room_);
    record_ = std::make_unique<GameRecord>(room_);
    peaceOfferedBy_ = surrenderProposedBy_ = std::nullopt;
    thisTurn_ = {};
    for (SIDE side : sides()) {
        Army& army = armies_[side];
        army.signs = {};
        army.deadCounts.emplace();
        game_->lay(side, *army.layout);
        record_->seat(side, seats_[side].player, *army.layout);
        if (!seats_[side].isComputer) continue;
        // games_ has been counted up above, and side is less than SideCount, so the opponents of a
        // host don't share a seed: with four sides and seed 0, sides 0 and 2 get 4 and 6, then 8
        // and 10.
        unsigned seed = options_.seed + unsigned(SideCount * games_ + side);
        army.opponent = std::make_unique<Opponent>(side, *army.layout, room_, seed);
        army.opponent->begin();
    }
    game_->begin(first);
    onBegin();
    tellAll(NOTIFY_GAME_BEGIN{first});
    if (!isForTwo(room_))  // else nobody counts
        for (SIDE side : sides()) send_(side, frameOf(armies_[side].deadCounts));
    for (SIDE side : options_.isOpen ? sides() : std::span<const SIDE>()) {
        Frame pieces = frameOf(game_->piecesOf(side), SID_NOTIFY_RESIT);
        for (SIDE to : sides()) {
            if (to != side) send_(to, pieces);
        }
    }
}

void GameHost::announce(const Notices& notices) {
    // No notices means that nothing has happened; the clock and an offer of peace must then go on.
    if (notices.empty()) return;
    thisTurn_ = {};
    if (peaceOfferedBy_ != game_->sideToMove()) peaceOfferedBy_.reset();  // an offer ends with its turn
    for (const Notice& notice : notices) {
        record_->add(notice);
        for (SIDE side : sides()) {
            if (armies_[side].opponent) armies_[side].opponent->hear(notice);
        }
        // The record has heard of the end by now, which it must before end takes its frames.
        if (auto* result = std::get_if<NOTIFY_GAME_END>(&notice)) return end(*result);
        std::visit([this](const auto& message) { tellAll(message); }, notice);
    }
}

void GameHost::end(NOTIFY_GAME_END result) {
    std::vector<Frame> replay = record_->frames();
    for (SIDE side : sides()) {
        send_(side, frameOf(STAT_INFO{game_->killsOf(side)}));
        send_(side, frameOf(game_->scoreOf(side)));
        for (const Frame& chunk : replay) send_(side, chunk);
    }
    // Scaled in a copy, after the record has got the plain result: a change of 3 at a stake of 100
    // becomes 300.
    for (std::int64_t& coins : result.ScoreChange) coins *= options_.stake;
    onEnd(result);
    // Statistics, scores and replay have gone out by now, so a client has them when the result
    // comes.
    tellAll(result);
    for (SIDE side : sides())
        if (seats_[side].isComputer) armies_[side].layout = formations_.next();
}

void GameHost::advance(Time elapsed) {
    if (!isRunning()) return;
    thisTurn_ += elapsed;
    SIDE side = game_->sideToMove();
    if (auto& opponent = armies_[side].opponent) {
        if (!hasThought(thisTurn_)) return;
        if (auto move = opponent->choose()) announce(game_->move(side, move->from, move->to));
    } else if (thisTurn_ >= options_.stepTime + options_.patience) {
        // A client is expected to report its own time-out through takeTimeOut. This is for one
        // that stays silent, hence the patience on top of stepTime.
        announce(game_->pass(side, true));
    }
}

struct GameHost::Request {
    GAME_SID id;
    std::size_t size;  // the least that the message must have
    void (GameHost::*take)(SIDE from, Data data);
};

void GameHost::receive(SIDE from, std::span<const std::uint8_t> frame) {
    // The handlers index the data without looking at its size, so size must cover the highest
    // index they read: takeMove reads data[7] and needs 8, takeLayout skips a byte and reads 30,
    // which makes 31.
    static constexpr Request kRequests[] = {
        {SID_GAME_LAYOUT, 31, &GameHost::takeLayout},
        {SID_MOVE, 8, &GameHost::takeMove},
        {SID_TIMEOUT, 0, &GameHost::takeTimeOut},
        {SID_PASS, 0, &GameHost::takePass},
        {SID_SIGN, 8, &GameHost::takeSign},
        {SID_REPORT_DEADCOUNT, 64, &GameHost::takeDeadCounts},
        {SID_RES_CONTINUE, 0, &GameHost::takeContinue},
        {SID_REQ_PEACE, 0, &GameHost::offerPeace},
        {SID_PEACE_ANSWER, 4, &GameHost::answerPeace},
        {SID_SURRENDER, 0, &GameHost::surrender},
        {SID_GIVE_UP_ANSWER, 2, &GameHost::answerSurrender},
        {SID_REQ_REPLAY, 0, &GameHost::sendContext},
        {SID_USER_LEFT_TIME, 0, &GameHost::sendLeftTime},
    };
    if (frame.size() < XGAME_CMD_DATA::HeadSize) return;
    auto request = std::ranges::find(kRequests, frame[0], &Request::id);
    Data data = frame.subspan(XGAME_CMD_DATA::HeadSize);
    // Unknown ids and short messages are dropped without an answer.
    if (request != std::end(kRequests) && data.size() >= request->size) (this->*request->take)(from, data);
}

void GameHost::takeLayout(SIDE from, Data data) {
    Layout layout;
    std::ranges::transform(data.subspan(1, layout.size()), layout.begin(),
                           [](std::uint8_t type) { return CHESS_TYPE(type); });
    armies_[from].layout = layout;
}

void GameHost::takeMove(SIDE from, Data data) {
    if (isRunning()) announce(game_->move(from, {data[4], data[5]}, {data[6], data[7]}));
}

// His clock may run a little ahead of ours.
void GameHost::takeTimeOut(SIDE from, Data) {
    constexpr Time kTolerance = std::chrono::seconds(2);
    // With a stepTime of 20 s this counts from 18 s on. A message meant for an earlier turn finds
    // thisTurn_ restarted and is ignored.
    if (isRunning() && thisTurn_ >= options_.stepTime - kTolerance) announce(game_->pass(from, true));
}

void GameHost::takePass(SIDE from, Data) {
    if (isRunning()) announce(game_->pass(from, false));
}

void GameHost::takeSign(SIDE from, Data data) {
    // Both are checked, as a column beyond the board would otherwise land in another row.
    if (data[0] < BoardSize && data[1] < BoardSize)
        armies_[from].signs.signs[data[1] * BoardSize + data[0]] = data[4];
}

void GameHost::takeDeadCounts(SIDE from, Data data) {
    DEAD_COUNTS counts;
    std::memcpy(counts.second.data(), data.data(), counts.second.size());
    std::memcpy(counts.third.data(), data.data() + counts.second.size(), counts.third.size());
    armies_[from].deadCounts = counts;
}

void GameHost::takeContinue(SIDE from, Data) {
    if (isRunning()) return;
    tellAll(NOTIFY_GAME_CONTINUE{from});
    for (SIDE side : sides()) {
        if (seats_[side].isComputer) tellAll(NOTIFY_GAME_CONTINUE{side});
    }
}

void GameHost::offerPeace(SIDE from, Data) {
    auto refuse = [&](GAME_PEACE_REASON reason) { send_(from, frameOf(reason)); };
    if (!isRunning() || game_->sideToMove() != from) return refuse(ESPR_INVALID_ACTION);
    if (peaceOfferedBy_) return refuse(ESPR_WAIT_ANSWER);
    // Someone offline couldn't answer, and the offer would hang until the turn ends.
    for (SIDE side : sides()) {
        if (game_->isIn(side) && !seats_[side].isOnline) return refuse(ESPR_HAS_OFFLINE);
    }
    peaceOfferedBy_ = from;
    wantsPeace_ = {};
    // answerPeace turns the proposer away, so his consent is noted here.
    wantsPeace_[from] = true;
    for (SIDE side : sides()) {
        if (side != from && game_->isIn(side)) send_(side, frameOf(REQ_PEACE{from}));
    }
    const std::uint8_t answer[] = {game_->steps() >= kDullGame, 0, 0, 0};
    for (SIDE side : sides()) {
        // The first refusal clears the offer, and answerPeace then ignores the computers that
        // follow.
        if (seats_[side].isComputer && game_->isIn(side)) answerPeace(side, answer);
    }
}

void GameHost::answerPeace(SIDE from, Data data) {
    if (!isRunning() || !peaceOfferedBy_ || from == *peaceOfferedBy_) return;
    if (data[0] != 1) {
        send_(*peaceOfferedBy_, frameOf(DENY_PEACE{from}));
        peaceOfferedBy_.reset();
        return;
    }
    wantsPeace_[from] = true;
    // Sides that are out of the game have no say.
    bool allAgree =
        std::ranges::all_of(sides(), [this](SIDE side) { return !game_->isIn(side) || wantsPeace_[side]; });
    if (allAgree) announce(game_->draw());
}

// Partners give up together.
void GameHost::surrender(SIDE from, Data) {
    if (!isRunning() || !game_->isIn(from)) return;
    SIDE partner = partnerOf(from);
    if (!areFriends(room_, from, partner) || !game_->isIn(partner))
        return announce(game_->leave(from, GAME_OVER_SURRENDER));
    if (!seats_[partner].isOnline) return send_(from, frameOf(GIVE_UP_STATUS{kPartnerIsOffline}));
    // Unlike an offer of peace, this isn't dropped by announce when the turn changes.
    surrenderProposedBy_ = from;
    if (seats_[partner].isComputer) return answerSurrender(partner, std::array<std::uint8_t, 2>{1, from});
    send_(partner, frameOf(REQ_GIVE_UP{from}));
}

void GameHost::answerSurrender(SIDE from, Data data) {
    if (!isRunning() || !surrenderProposedBy_ || *surrenderProposedBy_ != partnerOf(from)) return;
    // Cleared before anything is sent, so a second answer finds no proposal.
    SIDE partner = *std::exchange(surrenderProposedBy_, std::nullopt);
    if (data[0] != 1) return send_(partner, frameOf(DENY_GIVE_UP{from}));
    send_(partner, frameOf(ANSWER_GIVE_UP{from}));
    for (SIDE side : {partner, from}) announce(game_->leave(side, GAME_OVER_SURRENDER));
}

Frame GameHost::welcome(SIDE side) const {
    return frameOf(NOTIFY_ROOM_TYPE{room_, side, true});
}

NOTIFY_LEFT_TIME GameHost::leftTime(SIDE side) const {
    // During the patience thisTurn_ exceeds stepTime, so the rest is held at zero. Rounding up
    // shows 1 while 0.3 s are left.
    auto left = std::chrono::ceil<std::chrono::seconds>(std::max(options_.stepTime - thisTurn_, Time()));
    return {std::int32_t(left.count()), game_->passes(side), game_->steps(), game_->sideToMove()};
}

std::vector<Frame> GameHost::snapshot(SIDE side) const {
    if (!isRunning()) return {welcome(side)};
    return {welcome(side), frameOf(game_->piecesOf(side)), frameOf(leftTime(side))};
}

void GameHost::sendContext(SIDE to, Data) {
    if (!isRunning()) return send_(to, frameOf(RECONNECT_FINISH{kIsFinished}));
    // Tells the Referee that he is here again, so that his next missed turn isn't taken for
    // absence.
    game_->welcomeBack(to);
    GAME_CONTEXT_DATA context = game_->contextFor(to, options_.isOpen);
    for (SIDE side : sides()) context.uins[side] = seats_[side].player.uin;
    send_(to, frameOf(context));
    send_(to, frameOf(armies_[to].signs));
    send_(to, frameOf(armies_[to].deadCounts));
}

void GameHost::sendLeftTime(SIDE to, Data) {
    if (isRunning()) send_(to, frameOf(leftTime(to)));
}

}  // namespace game

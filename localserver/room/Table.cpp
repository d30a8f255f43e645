/*
 * Runs one table: it seats guests and simple opponents, hands their steps to the game host, and
 * turns what the host reports back into packed notices for all who sit here. The host answers
 * through send() and its callbacks, which take the fee at the start of a game and pay out at its
 * end. guests_ maps sides to people, and nearly every method reads it, so the order in which a
 * seat is filled or cleared matters. Steps that move the game are also written into course_, and
 * repeat() feeds such lines through the same methods to reach the same position.
 */
#include "localserver/room/Table.h"

#include <zlib.h>

#include <algorithm>
#include <sstream>

#include "game/board/referee/GameHost.h"
#include "hall/platform/text/Hex.h"
#include "messages/room/Units.h"
#include "messages/runtime/Exchange.h"

namespace localserver {
namespace {

using namespace BexoGameSvr;
using game::Frame;
using game::SIDE;

constexpr std::int16_t kSeated = 4, kInGame = 3;
constexpr std::int16_t kGameResult = 1, kFee = 2;  // reasons for money to change
constexpr std::size_t kUnusedBytes = 4;            // ahead of the game's data
// Ids below this belong to people, those from it on to simple opponents; the tests for a person
// further down rest on that.
constexpr std::int32_t kFirstOpponent = 9000;
constexpr std::int16_t kTablePosition = 2;
constexpr int kStakesOfAnOpponent = 50;  // that he sits down with

void add(auto& record, const TPlayerDetailInfoBXG& player) {
    addUnit(record, ETLV_PLAYER_DETAIL).stPlayerDetailInfo = player;
}
void add(auto& record, const Frame& frame) {
    addUnit(record, ETLV_GAME_MSG).stGameMsgInfo.set_szGameMsgInfoBuffer(frame);
}

// The room's rules overwrite whatever the caller's options say about players, openness and stake.
// With seed 100, table 3 plays with 103, and does so again when it is built anew with the same
// number and seed.
std::unique_ptr<game::TableHost> makeHost(const Room& room, std::int16_t number, Table::Options options,
                                          game::TableHost::Send send) {
    options.players = room.players;
    options.isOpen = room.isOpen;
    options.stake = room.stake;
    options.seed += unsigned(number);  // no table is like the one before
    if (room.isFlip) return std::make_unique<FlipHost>(options, std::move(send), options.flipSetting);
    return std::make_unique<game::GameHost>(options, std::move(send));
}

// The winners get what the others lose, and none of them more than he has played for.
void shareLosses(game::NOTIFY_GAME_END& result) {
    // Losses of 100 and 51 make 151; two winners of 200 each then get 75, as the division drops
    // the odd coin. A single winner of 100 keeps his 100.
    std::int64_t lost = 0, winners = 0;
    for (const std::int64_t change : result.ScoreChange) change > 0 ? ++winners : lost -= change;
    // The division is reached only for a positive change, so there is at least one winner to
    // divide by.
    for (std::int64_t& change : result.ScoreChange)
        if (change > 0) change = std::min(change, lost / winners);
}

}  // namespace

// The host decides, so somebody who still sits here but is out of the running game does not count.
// Without a table the side is not looked at.
bool Guest::isPlaying() const {
    return table && table->host().isIn(side);
}

bool Guest::isAtGame() const {
    return table && table->host().isRunning();
}

// The host keeps callbacks that hold this table's address, so the table has to stay where it was
// built for as long as the host lives.
Table::Table(const Room& room, std::int16_t number, const Options& options, Tell tell)
    : room_(room),
      number_(number),
      seed_(options.seed),
      tell_(std::move(tell)),
      host_(makeHost(room, number, options, [this](SIDE to, const Frame& frame) { send(to, frame); })) {
    host_->onReady = [this](SIDE side) { tellAll(eventOf(EGEID_READY, *guests_[side])); };
    host_->onBegin = [this] {
        // runAwayNowAndThen() reads both counters: which game this is, and for how long it has
        // been played.
        ++games_;
        played_ = {};
        // An empty guest stands for the table as a whole: his side is NoSide, so eventOf() names
        // no seat.
        tellAll(eventOf(EGEID_GAME_START, {}));
        for (const SIDE side : host_->sides()) takeFee(*guests_[side]);
    };
    // The result comes by reference, and payOut() writes the limited and shared changes into it,
    // so the host finds the final numbers there afterwards.
    host_->onEnd = [this](game::NOTIFY_GAME_END& result) { payOut(result); };
}

// Rooms are compared by address. A seat that is kept for a friend on his way does not count as
// free; awaits() is the question to ask for him.
bool Table::hasFreeSeat(const Room& room) const {
    return &room == &room_ && !host_->isRunning() && host_->freeSide() && !whoAwaitsFriend();
}

bool Table::awaits(const Guest& friendly) const {
    return friendly.partner && friendly.partner->table == this && !host_->isRunning() && host_->freeSide();
}

// A partner without any table counts as on his way, just like one at another table.
Guest* Table::whoAwaitsFriend() const {
    const auto guest = std::ranges::find_if(
        guests_, [this](const Guest* one) { return one && one->partner && one->partner->table != this; });
    return guest == guests_.end() ? nullptr : *guest;
}

// Friends sit opposite each other: where four play, that makes them partners.
SIDE Table::sideFor(const Guest& guest) const {
    // The host must have a free side, as freeSide() is dereferenced unasked. With his friend on
    // side 3, the guest gets (3 + 2) % 4 = 1, and that side must be free too.
    const bool isFriendHere = guest.partner && guest.partner->table == this;
    if (room_.players != game::SideCount || !isFriendHere) return *host_->freeSide();
    return SIDE((guest.partner->side + 2) % game::SideCount);
}

int Table::guestCount() const {
    return static_cast<int>(std::ranges::count_if(guests_, [](const Guest* guest) { return guest; }));
}

bool Table::isEmpty() const {
    return gone_.empty() && std::ranges::none_of(guests_, [](const Guest* guest) {
               return guest && guest->id < kFirstOpponent;
           });
}

// Seats are counted through, while at a table of two the second one may be the side opposite.
std::int16_t Table::seatOf(SIDE side) const {
    // If the host plays sides 0 and 2, side 2 is found at index 1 and becomes seat 1. A side that
    // the host doesn't list keeps its own number.
    const auto sides = host_->sides();
    const auto seat = std::ranges::find(sides, side);
    return static_cast<std::int16_t>(seat == sides.end() ? side : seat - sides.begin());
}

TPlayerDetailInfoBXG Table::describe(const Guest& guest) const {
    TPlayerDetailInfoBXG player;
    player.iPlayerID = guest.id;
    player.dwPlayerUin = guest.uin;
    player.nPlayerStatus = guest.isPlaying() ? kInGame : kSeated;
    player.nTableID = number_;
    player.nSeatID = seatOf(guest.side);
    player.set_szNick(guest.nick);
    player.chGender = guest.isMale ? 'M' : 'F';
    player.llMoney = guest.money();
    return player;
}

TGameEvent Table::eventOf(GameEventID id, const Guest& guest) const {
    TGameEvent event;
    event.iEventID = id;
    event.iPlayerID = guest.id;
    event.nRoomID = room_.room;
    event.nTableID = number_;
    if (guest.side != game::NoSide) event.nSeatID = seatOf(guest.side);
    return event;
}

// The seat is read from the guest, so this has to be called before standUp() clears his side.
TGameEvent Table::exitOf(const Guest& guest, std::int16_t reason) const {
    TGameEvent event = eventOf(EGEID_STANDUP, guest);
    addUnit(event, ETLV_EXIT_PLAYER).stExitPlayerInfo.nNStandUpReason = reason;
    return event;
}

std::vector<std::uint8_t> Table::noticeOf(const TGameEvent& event) {
    auto notice = std::make_unique<CNotifyGameEvent2ClientBXGPara>();
    notice->add_astGameEvent() = event;
    return *gemlo_pdx::packRequest(*notice);
}

void Table::tell(const Guest& to, std::int16_t command, gemlo_pdx::BytesView body) const {
    // Counted even if nobody hears it, whether he is leaving or repeat() has silenced tell_.
    // advance() compares this count, and so decides alike in a repeated game.
    ++told_;
    if (&to != leaving_) tell_(to, command, body);
}

void Table::tellAll(const TGameEvent& event, const Guest* except) const {
    const auto body = noticeOf(event);
    for (const Guest* guest : guests_)
        if (guest && guest != except) tell(*guest, 15809, body);
}

std::vector<std::uint8_t> Table::gameData(const Frame& frame) {
    // A frame of 10 bytes travels as 14.
    Frame data(kUnusedBytes);
    data.insert(data.end(), frame.begin(), frame.end());
    CNotifyGameDataBXGPara notice;
    notice.set_szGameData(data);
    return *gemlo_pdx::packRequest(notice);
}

void Table::send(SIDE to, const Frame& frame) const {
    const Guest* guest = guests_[to];
    if (!guest) return;
    // A running checksum over the frames of running games, in the order they are sent. One frame
    // more, less or changed gives another position, which is how two courses of a game can be
    // compared.
    if (host_->isRunning()) position_ = std::uint32_t(::crc32(position_, frame.data(), uInt(frame.size())));
    if (onFrame) onFrame(*guest, frame);
    tell(*guest, 15815, gameData(frame));
}

std::unique_ptr<CResponseSitDownBXGPara> Table::sitDown(Guest& guest) {
    if (first_ == 0) first_ = guest.uin;
    // This has to stand before note(), which throws the course away once a second person has sat
    // down. The same one may stand up and sit down again without losing it.
    isShared_ = isShared_ || first_ != guest.uin;
    note(SitsDown);
    const SIDE side = sideFor(guest);
    // He isn't in guests_ yet, so frames that the host sends to his side during this call are
    // dropped by send(). What he needs to begin with goes into the reply below.
    host_->seat(side, {guest.uin, guest.nick});
    guests_[side] = &guest;
    guest.table = this;
    guest.side = side;
    // Each arrival starts the patience for strangers anew.
    waited_ = {};

    auto reply = std::make_unique<CResponseSitDownBXGPara>();
    reply->nRoomID = room_.room;
    reply->nTableID = number_;
    reply->nSeatID = seatOf(side);
    reply->nTableSeatNum = static_cast<std::int16_t>(host_->sides().size());
    reply->nCurPlayerNum = static_cast<std::int16_t>(guestCount());
    for (const Guest* other : guests_)
        if (other && other != &guest) add(*reply, describe(*other));
    add(*reply, host_->welcome(side));
    // Whoever was ready before he came was announced without him, so the reply makes up for those
    // notices.
    for (SIDE other : host_->sides())
        if (host_->isReady(other))
            addUnit(*reply, ETLV_GAME_LOGIC_MSG).stGameLogicMsgValue.set_szGameBuf(host_->readyNotice(other));

    TGameEvent event = eventOf(EGEID_SITDOWN, guest);
    add(event, describe(guest));
    // He is left out here because the reply already tells him his seat.
    tellAll(event, &guest);
    return reply;
}

void Table::standUp(Guest& guest, std::int16_t reason) {
    // An opponent leaves by the clock in advance(), so a repeated course makes him leave without a
    // line of his own.
    if (guest.id < kFirstOpponent) note(StandsUp);
    // From here on he gets no notice, not even of his own exit, though he stays in guests_ until
    // the game is settled and payOut() can still find him.
    leaving_ = &guest;
    tellAll(exitOf(guest, reason));
    // Asked before the host lets him go, since afterwards he is no longer in the game.
    const bool runsAway = guest.isPlaying();
    // He is out of a game that still runs, and its result will concern him. The copy must be made
    // while side is still set, as payOut() looks up his change by it.
    if (host_->isRunning() && !runsAway) gone_.push_back(guest);
    host_->stand(guest.side);  // which may end the game
    // If his leaving has ended the game, onEnd has already paid him with the rest. Otherwise he
    // pays for a defeat now, and the amount is kept so that the final sharing counts it without
    // charging him again.
    if (runsAway && host_->isRunning()) {
        auto defeat = game::Referee::defeatOf(guest.side);
        defeat.ScoreChange[guest.side] *= room_.stake;
        limitLoss(guest, defeat);
        ranAway_[guest.side] = defeat.ScoreChange[guest.side];
        payOut(guest, defeat);
    }
    leaving_ = nullptr;
    // The old side picks the seat to empty while the guest's own side becomes NoSide, so both
    // forget each other in one step.
    guests_[std::exchange(guest.side, game::NoSide)] = nullptr;
    guest.table = nullptr;
    waited_ = {};  // for whoever takes that seat
}

// He keeps his seat and his place in guests_; only the host learns that he is offline, until
// comeBack().
void Table::loseLink(Guest& guest) {
    note(LosesLink);
    tellAll(eventOf(EGEID_OFFLINE, guest), &guest);
    host_->setOnline(guest.side, false);
}

void Table::comeBack(Guest& guest) {
    note(ComesBack);
    tellAll(eventOf(EGEID_RELOGIN, guest), &guest);
    host_->setOnline(guest.side, true);
}

// Which changes nothing.
void Table::showPosition(const Guest& guest) {
    // The frames shown again pass through send(), which would add them to the checksum. The old
    // value is put back, and nothing is noted, so the table still matches its course.
    const std::uint32_t position = position_;
    host_->showPosition(guest.side);
    position_ = position;
}

void Table::ready(const Guest& guest) {
    note(Ready);
    host_->ready(guest.side);
}

void Table::play(const Guest& guest, std::span<const std::uint8_t> frame) {
    // Noted before the host sees it, so a repeated game gets the same bytes whatever the host
    // makes of them.
    note(Plays, frame);
    host_->receive(guest.side, frame);
}

// The client hands the second, the third and the first frame to the game, in this order.
std::unique_ptr<CResponseSvrInfoBXGPara> Table::snapshot(const Guest& guest) const {
    auto reply = std::make_unique<CResponseSvrInfoBXGPara>();
    reply->nInfoType = kTablePosition;
    for (const Guest* other : guests_)
        if (other && other != &guest) add(*reply, describe(*other));
    std::vector<Frame> frames = host_->snapshot(guest.side);
    // Frames A, B, C, D become C, A, B, D: the second, third and first are then A, B and C. With
    // fewer than three the order stays.
    if (frames.size() >= 3) std::ranges::rotate(frames.begin(), frames.begin() + 2, frames.begin() + 3);
    for (const Frame& frame : frames) add(*reply, frame);
    return reply;
}

// The speaker hears himself as well. Talk doesn't touch the game and so leaves no line in the
// course.
void Table::talk(const Guest& guest, const CRequestTalkOnTableBXG& talk) {
    CNotifyTableMsgsParaBXG notice;
    notice.nTableID = number_;
    notice.nRoomID = room_.room;
    notice.iSrcPlayerId = guest.id;
    notice.nType = talk.nType;
    notice.nTalkID = talk.nTalkID;
    notice.set_szMsg(talk.bytes_szMsg());
    notice.set_szNick(guest.nick);
    const auto body = *gemlo_pdx::packRequest(notice);
    for (const Guest* other : guests_)
        if (other) tell(*other, 15822, body);
}

void Table::takeFee(Guest& guest) {
    // Opponents have no purse and pay nothing. A fee of 50 takes only 30 from somebody who has 30,
    // and nothing from an empty purse.
    const std::int64_t fee = feeOf && guest.purse ? std::min(feeOf(guest), guest.money()) : 0;
    if (fee <= 0) return;
    guest.money() -= fee;
    TGameEvent event = eventOf(EGEID_MONEY_CHANGE, guest);
    addUnit(event, ETLV_PLAYER_MONEY_CHANGE).stPlayerMoneyChangeInfo = {
        .nMoneyChangeReason = kFee, .llMoneyChangeValue = -fee, .llMoneyCurValue = guest.money()};
    tellAll(event);
}

// mostLost is a percentage: at 50, somebody with 999 coins can lose 499, as the division rounds
// down.
std::int64_t Table::mostLostBy(const Guest& guest) const {
    return guest.money() * room_.mostLost / 100;
}

void Table::limitLoss(const Guest& guest, game::NOTIFY_GAME_END& result) const {
    std::int64_t& change = result.ScoreChange[guest.side];
    // With 499 as the most, a change of -800 becomes -499, while a gain passes unchanged.
    change = std::max(change, -mostLostBy(guest));
}

void Table::payOut(game::NOTIFY_GAME_END& result) {
    // Taken out of gone_ at once, so the table no longer counts as waited for. The local vector
    // has to live to the end of this method, since players points into it.
    std::vector<Guest> gone = std::exchange(gone_, {});
    std::vector<Guest*> players;
    for (Guest* guest : guests_)
        if (guest) players.push_back(guest);
    for (Guest& guest : gone) players.push_back(&guest);

    // The losses must be final before they are shared. Say the host reports 600, -200, -200, -200,
    // the third side can lose only 100, and the fourth ran away with 150: then 450 are lost, and
    // the winner gets 450 instead of 600.
    for (const Guest* player : players) limitLoss(*player, result);
    // These were limited when they left, by the money they had then. They are no longer among the
    // players and aren't paid a second time.
    for (const auto& [side, change] : std::exchange(ranAway_, {})) result.ScoreChange[side] = change;
    shareLosses(result);
    for (Guest* player : players) payOut(*player, result);
    tellAll(eventOf(EGEID_GAME_END, {}));
}

void Table::payOut(Guest& guest, game::NOTIFY_GAME_END& result) {
    const std::int64_t change = result.ScoreChange[guest.side];
    // Changed before onPlayed and the notice, which both are to see the new sum.
    guest.money() += change;
    // An opponent stays for many games, and the next winner gets as much as the first.
    if (!guest.purse && mostLostBy(guest) < room_.stake) guest.playMoney = kStakesOfAnOpponent * room_.stake;
    if (onPlayed) onPlayed(guest, result);
    TGameEvent event = eventOf(EGEID_MONEY_CHANGE, guest);
    addUnit(event, ETLV_PLAYER_MONEY_CHANGE).stPlayerMoneyChangeInfo = {
        .nMoneyChangeReason = kGameResult, .llMoneyChangeValue = change, .llMoneyCurValue = guest.money()};
    tellAll(event);
}

// Time in which nothing has happened is counted until something does.
void Table::advance(std::chrono::milliseconds elapsed, std::chrono::milliseconds patience,
                    const std::vector<Person>& people) {
    sinceLastStep_ += elapsed;
    // Three quiet calls of 100 ms and a fourth that tells somebody something make one line, w400.
    // If a move comes first, its own line carries the time.
    const std::size_t before = told_;
    live(elapsed, patience, people);
    if (told_ != before) note(Waits);
}

void Table::note(Step step, std::span<const std::uint8_t> frame) {
    // A line is the step's letter, the milliseconds before it, a space and the frame in hex: a
    // move after 250 ms begins with p250. The time is reset even where no course is kept.
    const auto waited = std::exchange(sinceLastStep_, {});
    if (isShared_) return course_.clear();
    course_ +=
        char(step) + std::to_string(waited.count()) + ' ' + ZKGPlatform::BufferToHexString(frame) + '\n';
}

// He has heard and paid all that before.
void Table::repeat(const std::string& course, Guest& guest, std::chrono::milliseconds patience,
                   const std::vector<Person>& people) {
    const auto others = std::tuple(tell_, onFrame, onPlayed, feeOf);
    // tell_ gets a function that does nothing rather than none, because tell() calls it unasked.
    // The others are tested before use and may be empty.
    std::tie(tell_, onFrame, onPlayed, feeOf) = std::tuple(Tell([](auto&&...) {}), nullptr, nullptr, nullptr);
    std::istringstream lines(course);
    for (std::string line; std::getline(lines, line);) {
        // The number ends at the space, so the hex behind it isn't read here.
        const std::chrono::milliseconds waited(std::atoll(line.c_str() + 1));
        // The time passes first, as it did before the step was noted. A line for waiting has no
        // case below, since this call is all there is to it.
        if (waited.count() > 0) advance(waited, patience, people);
        switch (line[0]) {
            case SitsDown:
                sitDown(guest);
                break;
            case StandsUp:
                standUp(guest, 0);
                break;
            case Companion:
                if (guest.companion) seatCompanion(guest);
                break;
            case LosesLink:
                loseLink(guest);
                break;
            case ComesBack:
                comeBack(guest);
                break;
            case Ready:
                ready(guest);
                break;
            case Plays:
                play(guest, ZKGPlatform::HexStringToBuffer(line.substr(line.find(' ') + 1)));
                break;
        }
    }
    std::tie(tell_, onFrame, onPlayed, feeOf) = others;
}

void Table::live(std::chrono::milliseconds elapsed, std::chrono::milliseconds patience,
                 const std::vector<Person>& people) {
    // The host goes first, as its clock may begin or end a game, and what follows depends on
    // whether one runs.
    host_->advance(elapsed);
    if (host_->isRunning()) return runAwayNowAndThen(elapsed);
    if (isEmpty()) return;
    // The wait for strangers begins once no friend is on his way.
    constexpr std::chrono::milliseconds kWayOfAFriend = std::chrono::seconds(20);
    if (Guest* guest = whoAwaitsFriend()) {
        waited_ = {};
        waitedForFriend_ += elapsed;
        // In steps of 8 seconds this happens at the third, after 24. It is called again at each
        // further step while the guest still waits here, and onDeserted must be set wherever
        // guests have partners.
        if (waitedForFriend_ >= kWayOfAFriend) onDeserted(*guest);
        return;
    }
    waitedForFriend_ = {};
    waited_ += elapsed;
    if (waited_ >= patience && host_->freeSide()) seatOpponents(people);
}

// From one game in five, after a minute. Nobody leaves his partner alone with two opponents.
void Table::runAwayNowAndThen(std::chrono::milliseconds elapsed) {
    constexpr auto kWhen = std::chrono::minutes(1);
    // Added up before any return, so that the minute is measured from the start of the game. Only
    // the step that crosses it gets past the checks below, such as one from 59.9 to 60.1 seconds.
    const auto before = std::exchange(played_, played_ + elapsed);
    // Table 7 has its runaway in game 3, as 10 divides by five. No chance is involved, so a
    // repeated course has the same one.
    if (room_.players != game::SideCount || (number_ + games_) % 5 != 0) return;
    if (before >= kWhen || played_ < kWhen) return;
    // Takes a plain number because side + 2 may pass the last side; 3 + 2 comes round to 1.
    const auto isPerson = [this](int side) {
        const Guest* guest = guests_[side % game::SideCount];
        return guest && guest->id < kFirstOpponent;
    };
    // Seats never given to an opponent have no table and fail isPlaying(). One runaway is enough,
    // and his leaving may already have ended the game.
    for (Guest& opponent : opponents_)
        if (opponent.isPlaying() && !isPerson(opponent.side + 2)) return standUp(opponent, 0);
}

// Goes round the list from first until it meets somebody who isn't here. The list must hold at
// least one such person, or the search has no end; an empty one would divide by zero.
const Person& Table::strangerFrom(const std::vector<Person>& people, std::size_t first) const {
    for (;; ++first) {
        const Person& person = people[first % people.size()];
        const auto sitsHere = [&](const Guest* guest) { return guest && guest->uin == person.uin; };
        if (std::ranges::none_of(guests_, sitsHere)) return person;
    }
}

void Table::seat(SIDE side, const Person& person) {
    Guest& opponent = opponents_[side];
    // Table 3, side 2 gives 9000 + 3 * 4 + 2 = 9014, so no two tables share an id.
    opponent = {.id = kFirstOpponent + number_ * game::SideCount + side,
                .uin = person.uin,
                .nick = person.nick,
                .playMoney = kStakesOfAnOpponent * room_.stake,
                .table = this,
                .side = side};
    // Filled before the host hears of him: should it report him ready or send him a frame during
    // that call, guests_[side] is already valid.
    guests_[side] = &opponent;
    host_->seatOpponent(side, {opponent.uin, opponent.nick});
    TGameEvent event = eventOf(EGEID_SITDOWN, opponent);
    add(event, describe(opponent));
    tellAll(event);
}

// The guest must be seated and have a companion, as both are used unasked. The step is noted
// because it comes from outside, not from the clock.
void Table::seatCompanion(const Guest& guest) {
    note(Companion);
    seat(SIDE((guest.side + 2) % game::SideCount), *guest.companion);
}

// Each seat starts its search at another place in the list, table 2 and side 1 at entry 3. The
// same list therefore brings the same strangers in a repeated game.
void Table::seatOpponents(const std::vector<Person>& people) {
    while (const auto side = host_->freeSide()) seat(*side, strangerFrom(people, number_ + *side));
    // Who was ready before them need not say so again.
    for (const SIDE side : host_->sides())
        if (host_->isReady(side)) return void(host_->ready(side));
}

}  // namespace localserver

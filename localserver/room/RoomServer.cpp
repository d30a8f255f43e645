/*
 * Takes the requests of the room servers, finds the guest who sent them and lets him log in, sit
 * down, play and leave. Guests are kept by player number and outlive their links, so that a game
 * can wait for its player. Guests, tables and partners refer to each other by address, so the
 * entries of guests_ and tables_ must not move. What has to follow an answer is put into then_ and
 * runs once the request has been handled. Time passes only through advance, which also clears away
 * lost guests and empty tables.
 */
#include "localserver/room/RoomServer.h"

#include <algorithm>

#include "localserver/flip/FlipHost.h"
#include "localserver/room/RoomMessages.h"
#include "messages/room/Units.h"

namespace localserver {
namespace {

using namespace BexoGameSvr;
using namespace std::chrono_literals;

constexpr std::int32_t kFirstGuest = 300;
constexpr auto kLongestSilence = 30s;  // of a client that says hello every five
constexpr std::int16_t kInRoom = 1;
constexpr std::uint32_t kNoSuchRoom = 10515, kNotSeated = 10601, kNoFormation = 10802;
constexpr std::int32_t kComes = 15801, kLeaves = 15802, kIsReady = 15854;  // of a friend
constexpr std::int32_t kFriendGone = 13003;

void require(bool condition, const char* otherwise) {
    if (!condition) throw Refusal(otherwise);
}

// 0: nobody has come along with him.
std::uint32_t friendOf(const Guest& guest) {
    // A partner is another guest, a companion a person of the world. If there were both, the
    // partner would count.
    return guest.partner ? guest.partner->uin : guest.companion ? guest.companion->uin : 0;
}

template <class Reply>
std::unique_ptr<Reply> refused(std::uint32_t result) {
    auto reply = std::make_unique<Reply>();
    reply->dwResultID = result;
    return reply;
}

}  // namespace

// The frames look up keys through logins, and the callbacks hold this server by its address, so
// both must stay in place while links are open.
RoomServer::RoomServer(const World& world, const Logins& logins)
    : frames([&logins](std::uint32_t uin) { return logins.keyOf(uin); }), world_(world), logins_(logins) {
    frames.onMessage = [this](const Request& request) { take(request); };
    frames.onClosed = [this](int client) {
        // Otherwise a later link with the same number would be silent from its start.
        silent_.erase(client);
        // The loop goes on after a match, since several players may have logged in on one link.
        // loseLink keeps the guest in guests_, so the loop stays valid.
        for (auto& [uin, guest] : guests_)
            if (guest.client == client) loseLink(guest);
    };
    answerCommands();
}

void RoomServer::take(const Request& request) {
    // Noted before the test for silence, so heard also lists what was left unanswered.
    heard.push_back(request.message.head.shMsgID);
    if (silent_.contains(request.client)) return;
    commands.take(request);
    // Emptied before it runs, so that it happens once and may itself set another. Follow-ups stand
    // here and not in the handlers so that their messages come behind the answer.
    if (const auto then = std::exchange(then_, nullptr)) then();
}

// After his login, a player is known by his number, and only on the link that he logged in on.
Guest& RoomServer::guestOf(const Request& request) {
    const auto guest = guests_.find(request.package.uin);
    require(guest != guests_.end() && guest->second.client == request.client, "not logged in");
    const std::int32_t id = guest->second.id;
    // The package must carry his number twice: whole in headField, and its low 15 bits in
    // sdialogID. For 301 both are 301; for 33000 the second is 232.
    require(request.package.headField == id && request.package.sdialogID == (id & 0x7FFF),
            "another's number");
    // Any request of a guest counts as a sign of life, not only the hello.
    guest->second.silence = {};
    return guest->second;
}

// For commands that need a login: guestOf runs first and throws for a stranger, so the answer gets
// a guest who belongs to this link. The route and the login itself are registered without it, as
// no guest need exist yet.
template <class Record, class Answer>
void RoomServer::onGuest(std::int16_t command, std::uint8_t service, Answer answer) {
    commands.on<Record>({.shMsgID = command, .service = service},
                        [this, answer](const Record& record, const Request& request) {
                            return answer(guestOf(request), record);
                        });
}

void RoomServer::answerCommands() {
    commands.on<RouteRequest>({.shMsgID = 7601, .type = 2, .service = 47},
                              [this](const RouteRequest& route, const Request& request) {
                                  require(logins_.isProven(request.package), "a wrong signature");
                                  require(route.uin == request.package.uin, "names another player");
                                  // The server in the signed request must be the one that the
                                  // gateway read from the header of this link.
                                  require(route.server == frames.serverOf(request.client), "another server");
                                  return RouteAnswer{};
                              });
    commands.on<CRequestLoginBXGPara>(
        {.shMsgID = 15801, .service = 1},
        [this](const CRequestLoginBXGPara& login, const Request& request) { return logIn(login, request); });

    // The empty answer is enough, since guestOf has set his silence back already.
    onGuest<CRequestHelloBXGPara>(15812, 4, [](Guest&, const auto&) { return CResponseHelloBXGPara{}; });
    onGuest<CRequestSitDownBXGPara>(
        15803, 2, [this](Guest& guest, const auto& request) { return sitDown(guest, request); });
    onGuest<CReqGroupPlayerReadyPara>(15854, 2, [this](Guest& guest, const auto&) {
        auto reply = std::make_unique<CRspGroupPlayerReadyPara>();
        const bool hasFriend = friendOf(guest) != 0;
        reply->iResultID = hasFriend ? 0 : std::int32_t(kNotSeated);
        reply->dwUin = guest.uin;
        // The friends get ready only after this answer. Holding the guest by reference is fine, as
        // the follow-up runs within the same take.
        if (hasFriend) then_ = [this, &guest] { getReadyTogether(guest); };
        return reply;
    });
    onGuest<CRequestSvrInfoBXGPara>(15806, 2, [this](Guest& guest, const auto& question) {
        // The position is shown in front of the snapshot or, by way of then_, behind it. Only a
        // guest at a game gets it, while the snapshot needs just a table.
        if (guest.isAtGame() && position == Position::First) guest.table->showPosition(guest);
        if (guest.isAtGame() && position == Position::Last)
            then_ = [&guest] { guest.table->showPosition(guest); };
        if (guest.table) return guest.table->snapshot(guest);
        auto reply = refused<CResponseSvrInfoBXGPara>(kNotSeated);
        reply->nInfoType = question.nInfoType;
        return reply;
    });
    onGuest<CRequestReadyBXGPara>(15810, 2, [this](Guest& guest, const auto&) {
        if (!guest.table) return refused<CResponseReadyBXGPara>(kNotSeated);
        if (!guest.table->host().mayBeReady(guest.side)) return refused<CResponseReadyBXGPara>(kNoFormation);
        // Put off, so that the answer arrives before whatever the table sends because he is ready.
        then_ = [&guest] { guest.table->ready(guest); };
        return std::make_unique<CResponseReadyBXGPara>();
    });
    onGuest<CRequestPlayBXGPara>(15813, 3, [this](Guest& guest, const auto& move) { play(guest, move); });
    onGuest<CRequestTalkOnTableBXG>(15821, 3, [](Guest& guest, const auto& talk) {
        if (guest.table) guest.table->talk(guest, talk);
    });
    onGuest<CRequestStandUpBXGPara>(15804, 2, [this](Guest& guest, const auto& request) {
        if (guest.table) guest.table->standUp(guest, static_cast<std::int16_t>(request.iStandUpFlag));
        // Standing up also ends the tie to a friend, and the answer is the same for one who had no
        // seat.
        part(guest);
        return CResponseStandUpBXGPara{};
    });
    onGuest<CRequestLogoutBXGPara>(15802, 1, [this](Guest& guest, const auto& request) {
        // His link stays open and he keeps his number, but he has no room until he logs in again.
        leaveRoom(guest);
        CResponseLogoutBXGPara reply;
        reply.nLogoutReason = request.nReason;
        return reply;
    });
    // Accepted and dropped.
    onGuest<CReportInfo2ServerBXGPara>(15807, 2, [](Guest&, const auto&) {});
}

std::unique_ptr<CResponseLoginBXGPara> RoomServer::logIn(const CRequestLoginBXGPara& login,
                                                         const Request& request) {
    require(logins_.isProven(request.package), "a wrong signature");
    require(login.dwUin == request.package.uin, "names another player");
    // A room is looked for only on the server that the link was forwarded to; the same room number
    // elsewhere doesn't count.
    const Room* room =
        world_.findRoom(frames.serverOf(request.client), static_cast<std::int16_t>(login.iRoomID));
    if (!room) return refused<CResponseLoginBXGPara>(kNoSuchRoom);

    Guest& guest = guests_[login.dwUin];
    // Given once and kept for later logins. The size includes him already, so the first guest gets
    // 301.
    if (guest.id < 0) guest.id = kFirstGuest + static_cast<std::int32_t>(guests_.size());
    // The new link is entered before the old one is hung up. When the old one closes, it matches
    // no guest any more, and loseLink isn't called for a player who has just come back.
    const int before = std::exchange(guest.client, request.client);
    if (before >= 0 && before != request.client) frames.hangUp(before);
    const bool looksOn = guest.isAtGame() && guest.room == room;
    // Who plays keeps his seat whatever room he asks for, and who is at a game in this room keeps
    // it too. For the others the login is a fresh start: table and friend are given up before the
    // new room is set.
    if (!guest.isPlaying() && !looksOn) {
        leaveRoom(guest);
        guest.client = request.client;
        guest.room = room;
        guest.purse = purseFor(login.dwUin);
    }
    guest.uin = login.dwUin;
    guest.silence = {};
    guest.isMale = login.stClientInfo.chGender == 'M';
    guest.nick = login.stClientInfo.text_szNick();

    auto reply = std::make_unique<CResponseLoginBXGPara>();
    const auto* invited = findUnit(login, ETLV_GROUP_INVITE_UIN);
    // 0 means that nobody has invited him.
    const std::uint32_t inviter = invited ? invited->stTGroupInviteUin.dwInviteUin : 0;
    // Read before join, which can change whom he is with.
    const std::uint32_t friendly = friendOf(guest);
    if (inviter)
        addUnit(*reply, ETLV_GROUP_INVITE_LOGIN).stTGroupInviteLoginInfo = {
            join(guest, inviter) ? 0 : kFriendGone, inviter, 0};
    else if (friendly && guest.isPlaying())  // back in their game
        addUnit(*reply, ETLV_GROUP_INVITE_LOGIN).stTGroupInviteLoginInfo = {0, friendly, 0};
    // The room of the guest, not the one asked for: they differ when he comes back to a game in
    // another room.
    reply->dwRecommendSceneID = guest.room->scene;
    reply->nRoomID = guest.room->room;
    reply->iRoomPlayerNum = static_cast<std::int32_t>(guests_.size());
    reply->iPlayerID = guest.id;
    reply->dwControlFlag = wantsLogs;
    TPlayerDetailInfoBXG own;
    own.iPlayerID = guest.id;
    own.dwPlayerUin = guest.uin;
    own.nPlayerStatus = kInRoom;
    own.llMoney = guest.money();
    if (guest.table) {
        // The table knows his seat and state, so its description replaces the plain one.
        own = guest.table->describe(guest);
        // He gets his game back after the login answer.
        then_ = [&guest] { guest.table->comeBack(guest); };
    }
    addUnit(*reply, ETLV_PLAYER_DETAIL).stPlayerDetailInfo = own;
    return reply;
}

// Empty when purseOf isn't set, and a guest without a purse isn't reported to onPlayed. The
// function asks purseOf at each use instead of keeping the reference.
std::function<std::int64_t&()> RoomServer::purseFor(std::uint32_t uin) const {
    if (!purseOf) return {};
    return [this, uin]() -> std::int64_t& { return purseOf(uin); };
}

Table& RoomServer::tableFor(const Room& room) {
    const auto table =
        std::ranges::find_if(tables_, [&](const Table& table) { return table.hasFreeSeat(room); });
    // The first table with a free seat in this room is filled before a new one is opened.
    return table != tables_.end() ? *table : newTable(room);
}

Table& RoomServer::newTable(const Room& room) {
    Table& added =
        tables_.emplace_back(room, ++tablesSoFar_, options,
                             [this](const Guest& to, std::int16_t command, gemlo_pdx::BytesView body) {
                                 // The game goes on for a guest who has lost his link or fallen
                                 // silent; the table's messages to him are dropped.
                                 if (to.client >= 0 && !silent_.contains(to.client))
                                     frames.send(to.client, {{.shMsgID = command, .type = 2}, body});
                             });
    added.onFrame = [this](const Guest& to, const game::Frame& frame) {
        if (onFrame) onFrame(to, frame);
    };
    added.feeOf = feeOf;
    // When the table reports a guest as deserted, his tie to a friend ends too.
    added.onDeserted = [this](Guest& guest) { part(guest); };
    added.onPlayed = [this](const Guest& guest, game::NOTIFY_GAME_END& result) {
        // While a kept game is repeated its guest has no purse yet, so nothing is reported a
        // second time.
        if (onPlayed && guest.purse) onPlayed(guest, result);
    };
    return added;
}

std::unique_ptr<CResponseSitDownBXGPara> RoomServer::sitDown(Guest& guest,
                                                             const CRequestSitDownBXGPara& request) {
    if (!guest.room) return refused<CResponseSitDownBXGPara>(kNotSeated);  // he has left it, or was put out
    if (guest.table) guest.table->standUp(guest, 0);  // he wants another one
    // Only the presence of the unit counts, its value isn't compared.
    const bool isWithFriend = findUnit(request, ETLV_GROUP_INVITE_KEY) != nullptr;
    if (isWithFriend && !friendOf(guest)) return refused<CResponseSitDownBXGPara>(kNotSeated);
    // Who sits down alone gives up his friend, who is told so.
    if (!isWithFriend) part(guest);
    // Runs behind the answer: the companion takes his seat when the player already knows his own.
    then_ = [this, &guest] {
        if (guest.companion) guest.table->seatCompanion(guest);
        if (onSeated) onSeated(guest);
    };
    if (isWithFriend && guest.partner) {
        // Of two partners, the first finds no table that awaits him and opens one; the second
        // finds that one.
        const auto table = std::ranges::find_if(tables_, [&](const Table& one) { return one.awaits(guest); });
        return (table != tables_.end() ? *table : newTable(*guest.room)).sitDown(guest);
    }
    // With a companion it is a new table, so that no stranger already has the seat the friend
    // needs.
    return (isWithFriend ? newTable(*guest.room) : tableFor(*guest.room)).sitDown(guest);
}

// --- games that outlive the servers

void RoomServer::keepGames(Database& database) {
    games_.emplace(database, "runningGames");
    // An empty course marks a game that is over. resume changes guests and tables but not games_,
    // so the loop stays valid.
    for (const auto& [uin, game] : *games_)
        if (!game.course.empty()) resume(uin, game);
}

// Brings the kept games up to date with the running ones. It writes only where the course has
// changed since the last call, and does nothing before keepGames.
void RoomServer::noteGames() {
    // Something lasting for the references below, which spare a copy of each course.
    static const std::string kNone;
    if (!games_) return;
    for (const auto& [uin, guest] : guests_) {
        const Table* table = guest.table && guest.table->host().isRunning() ? guest.table : nullptr;
        const std::string& course = table ? table->course() : kNone;
        const auto known = games_->find(uin);
        // A guest without an entry counts as one with an empty course, so no entry is made for
        // players who have no game.
        if (course == (known == games_->end() ? kNone : known->second.course)) continue;
        (*games_)[uin] = course.empty() ? KeptGame()
                                        : KeptGame{.scene = guest.room->scene,
                                                   .seed = table->seed(),
                                                   .companion = guest.companion ? guest.companion->uin : 0,
                                                   .position = table->position(),
                                                   .table = table->number(),
                                                   .patience = patience.count(),
                                                   .nick = guest.nick,
                                                   .isMale = guest.isMale,
                                                   .course = course};
    }
}

// Everything happens once more. Where the rules have changed since, that leads elsewhere, and the game is over.
void RoomServer::resume(std::uint32_t uin, const KeptGame& game) {
    const Room* room = world_.findRoom(game.scene);
    if (!room) return;
    Guest& guest = guests_[uin];
    guest.id = kFirstGuest + std::int32_t(guests_.size());
    guest.uin = uin;
    guest.nick = game.nick;
    guest.isMale = game.isMale;
    guest.room = room;
    guest.companion = world_.findPerson(game.companion);

    // A new table takes its seed from the options, and only the old seed leads to the same game.
    // The options get their own seed back right after.
    const unsigned seed = std::exchange(options.seed, game.seed);
    // newTable counts up before it uses the number: for table 7 the counter is set to 6.
    const std::int16_t tablesSoFar = std::exchange(tablesSoFar_, std::int16_t(game.table - 1));
    Table& table = newTable(*room);
    options.seed = seed;
    // Later tables must not get a number in use: with the counter at 3 and a repeated table 7 it
    // goes on from 7, and the next one is 8.
    tablesSoFar_ = std::max(tablesSoFar, game.table);
    table.repeat(game.course, guest, std::chrono::milliseconds(game.patience), world_.people);
    // The repetition counts only if the game still runs and stands at the same position. Otherwise
    // guest and table go again; the table is the last in the list, as newTable has just put it
    // there.
    if (!table.host().isRunning() || table.position() != game.position) {
        guests_.erase(uin);
        tables_.pop_back();
        return;
    }
    // Only now, so that nothing in the repetition was reported to onPlayed or could reach the
    // purse through the guest.
    guest.purse = purseFor(uin);
    // The game now waits as for a player whose link broke, until he logs in.
    table.loseLink(guest);
}

// --- a friend who comes along

void RoomServer::bring(std::uint32_t uin, const Person& companion) {
    const auto guest = guests_.find(uin);
    // Somebody can come along only to a guest who is in a room and not at a game.
    if (guest == guests_.end() || !guest->second.room || guest->second.isAtGame()) return;
    // Must come before the companion is set, as it ends through part, which clears him.
    welcomeFriend(guest->second);
    guest->second.companion = &companion;
    tellOfFriend(guest->second, kComes, companion.uin);
}

// The friend goes before strangers.
void RoomServer::welcomeFriend(Guest& host) {
    // Gives up the former friend and the seat. Both callers have made sure that the host isn't at
    // a game, so none is broken off.
    part(host);
    if (host.table) host.table->standUp(host, 0);
}

// False when the one who has invited him isn't free there any more.
bool RoomServer::join(Guest& guest, std::uint32_t inviter) {
    // A person of the world needs no consent and has no state to check: he becomes the companion
    // at once.
    if (const Person* person = world_.findPerson(inviter)) {
        guest.companion = person;
        return true;
    }
    const auto known = guests_.find(inviter);
    // The inviter must be known here, and nobody can invite himself.
    if (known == guests_.end() || &known->second == &guest) return false;
    Guest& host = known->second;
    // During a game the partner can't change, so only the invitation of the present one succeeds.
    if (guest.isPlaying()) return guest.partner == &host;  // back in their game
    // The host has to be in the same room, on a link, and not at a game.
    if (host.room != guest.room || host.client < 0 || host.isAtGame()) return false;
    welcomeFriend(host);
    // Partners point at each other, in both directions or not at all; part undoes both sides
    // together.
    host.partner = &guest;
    guest.partner = &host;
    host.isReadyForPartner = guest.isReadyForPartner = false;
    // Only the host is told. The guest learns it from the answer to his login.
    tellOfFriend(host, kComes, guest.uin);
    return true;
}

// Who leaves the room is told nothing more.
void RoomServer::part(Guest& guest) {
    // Read first, since the pointers are cleared below.
    const std::uint32_t friendly = friendOf(guest);
    if (friendly && guest.room) tellOfFriend(guest, kLeaves, friendly);
    guest.companion = nullptr;
    Guest* partner = std::exchange(guest.partner, nullptr);
    if (!partner) return;
    // Otherwise the friend would still count as his partner, and could wait for him at a table.
    partner->partner = nullptr;
    tellOfFriend(*partner, kLeaves, guest.uin);
}

void RoomServer::tellOfFriend(const Guest& guest, std::int32_t event, std::uint32_t friendly) {
    const CNotifyGroupPlayerEventPara notice{.iEventID = event, .dwUin = friendly, .dwStatus = 0};
    tell(guest.uin, 15856, *gemlo_pdx::packRequest(notice));
}

// A friend whom nobody plays has only waited for the player.
void RoomServer::getReadyTogether(Guest& guest) {
    if (!guest.partner) {
        // With no partner there must be a companion: this runs only for a guest for whom friendOf
        // found somebody.
        tellOfFriend(guest, kIsReady, guest.companion->uin);
        return callToTable(guest, guest.companion->uin);
    }
    Guest& partner = *guest.partner;
    guest.isReadyForPartner = true;
    tellOfFriend(partner, kIsReady, guest.uin);
    // The first of the two only tells the other that he is ready. The second call finds both flags
    // set and calls both to the table.
    if (!partner.isReadyForPartner) return;
    // Set back, so that for the next game both have to say it again.
    guest.isReadyForPartner = partner.isReadyForPartner = false;
    callToTable(guest, partner.uin);
    callToTable(partner, guest.uin);
}

void RoomServer::callToTable(const Guest& guest, std::uint32_t friendly) {
    CNotifyGroupReadyPara both;
    // The key is the guest's own number, and his uin comes first in the list, so each of two
    // partners gets a notice of his own.
    both.dwKey = std::uint32_t(guest.id);
    for (const std::uint32_t uin : {guest.uin, friendly}) both.add_astGroupUin().dwUin = uin;
    tell(guest.uin, 15855, *gemlo_pdx::packRequest(both));
}

void RoomServer::play(Guest& guest, const CRequestPlayBXGPara& move) {
    const auto frame = move.bytes_szPlayData();
    if (guest.table) return guest.table->play(guest, frame);
    // The test for an empty frame protects the look at its first byte below.
    if (!guest.room || frame.empty()) return;
    // He came back too late.
    if (guest.room->isFlip && frame[0] == FlipHost::kQuestion)
        tell(guest.uin, 15815, Table::gameData(returnFrame(true)));
    else if (frame[0] == game::SID_REQ_REPLAY)
        tell(guest.uin, 15815, Table::gameData(frameOf(game::RECONNECT_FINISH{0x10000})));
}

void RoomServer::leaveRoom(Guest& guest) {
    if (guest.table) guest.table->standUp(guest, 0);
    // Cleared before part, which tells the guest of his friend's leaving only while he has a room.
    // The friend himself is still told.
    guest.room = nullptr;
    part(guest);
}

// A game goes on without him for a while; an idle seat is free at once.
void RoomServer::loseLink(Guest& guest) {
    // Set first, so that nothing is sent to the closed link while the guest is cleared away.
    guest.client = -1;
    if (guest.isAtGame()) return guest.table->loseLink(guest);
    leaveRoom(guest);
}

// The order is needed: the tables move on first and may end games whose players are missing, then
// guests without a link give up their seats, and only then are empty tables removed, when those
// guests no longer point at them.
void RoomServer::advance(std::chrono::milliseconds elapsed) {
    for (Table& table : tables_) table.advance(elapsed, patience, world_.people);
    for (auto& [uin, guest] : guests_)
        if (guest.client < 0 && guest.table && !guest.isAtGame())
            leaveRoom(guest);  // he did not come back in time
    tables_.remove_if([](const Table& table) { return table.isEmpty(); });
    for (auto& [uin, guest] : guests_) {
        guest.silence += elapsed;
        // The silence grows with each call and is set back by a request or a login. With a hello
        // every five seconds, about six in a row must fail to come. Hanging up doesn't remove the
        // guest.
        if (guest.client >= 0 && guest.silence > kLongestSilence) frames.hangUp(guest.client);
    }
}

const Guest* RoomServer::find(std::uint32_t uin) const {
    const auto guest = guests_.find(uin);
    return guest == guests_.end() ? nullptr : &guest->second;
}

// It is the link that falls silent, not the player: its requests are noted but not answered, and
// tables send it nothing. If he logs in on a new link, he is heard again.
void RoomServer::fallSilent(std::uint32_t uin) {
    if (const Guest* guest = find(uin)) silent_.insert(guest->client);
}

void RoomServer::standUp(std::uint32_t uin, std::int16_t reason) {
    const auto found = guests_.find(uin);
    if (found == guests_.end() || !found->second.table) return;
    // Made while he still sits there, as the table has to describe his exit; after standUp it
    // would be too late.
    const auto notice = Table::noticeOf(found->second.table->exitOf(found->second, reason));
    found->second.table->standUp(found->second, reason);
    tell(uin, 15809, notice);
    part(found->second);
}

// The notice uses the command of the logout answer, though he hasn't asked. His link stays open,
// and to sit down again he must first log in.
void RoomServer::putOut(std::uint32_t uin, std::int16_t reason) {
    const auto found = guests_.find(uin);
    if (found == guests_.end() || !found->second.room) return;
    leaveRoom(found->second);
    CResponseLogoutBXGPara notice;
    notice.nLogoutReason = reason;
    tell(uin, 15802, *gemlo_pdx::packRequest(notice));
}

// False when the player is unknown or has no link. True says only that the message was handed to
// the frames.
bool RoomServer::tell(std::uint32_t uin, std::int16_t command, SorvGame::BytesView body, std::int16_t type) {
    const Guest* guest = find(uin);
    if (!guest || guest->client < 0) return false;
    frames.send(guest->client, {{.shMsgID = command, .type = type}, body});
    return true;
}

}  // namespace localserver

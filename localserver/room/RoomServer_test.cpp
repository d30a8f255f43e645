/*
 * Runs a room server and its clients in one thread over loopback sockets, so the server moves only
 * when a test makes it: `frames.Update(0ms)` lets it handle what has arrived, and `advance` lets
 * playing time pass. A client does the former within each write and then reads its own socket into
 * `heard`; another client has to read for itself before it sees what it was sent. The tests look
 * there for single answers with `take`, or for events and game frames with `takeNews`, which
 * empties the list. The usual order is `enter`, sit down, `getReady`, and then `advance` by the
 * server's patience where seats are still free. Coins are checked in purses the test lends through
 * `purseOf`, or in those of a whole LocalServer.
 */
#include "localserver/room/RoomServer.h"

#include <arpa/inet.h>
#include <netinet/tcp.h>

#include "game/board/messages/GameFrame.h"
#include "game/board/model/Layout.h"
#include "hall/platform/crypto/Tea.h"
#include "localserver/LocalServer.h"
#include "localserver/room/RoomMessages.h"

namespace localserver {
namespace {

using namespace BexoGameSvr;
using namespace SorvGame;
using namespace std::chrono_literals;
using ::testing::ElementsAre;
using ::testing::Pair;

// A client written without the hall: it sends what it is told, and keeps what it gets.
class RawClient {
public:
    // Connecting does not need the server to run: the kernel completes the handshake for a
    // listening socket, and the server finds the link at a later Update.
    RawClient(RoomServer& server, const Login& login) : server_(server), login_(login) {
        sockaddr_in address{
            .sin_family = AF_INET, .sin_port = htons(server.frames.port()), .sin_addr = {}, .sin_zero = {}};
        address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
        EXPECT_EQ(::connect(socket_, reinterpret_cast<sockaddr*>(&address), sizeof address), 0);
        // Without this, small frames could be held back until earlier ones are acknowledged, and
        // the few rounds of Update in `write` might miss them.
        const int atOnce = 1;
        ::setsockopt(socket_, IPPROTO_TCP, TCP_NODELAY, &atOnce, sizeof atOnce);
    }
    // A copy would close the same descriptor a second time.
    RawClient(const RawClient&) = delete;
    RawClient& operator=(const RawClient&) = delete;
    // The server learns of this only at its next Update; the test of a kept seat makes use of
    // that.
    ~RawClient() { ::close(socket_); }

    void write(BytesView bytes) {
        // MSG_NOSIGNAL turns a write on a broken link into a failed expectation; otherwise SIGPIPE
        // would end the whole test program.
        EXPECT_EQ(::send(socket_, bytes.data(), bytes.size(), MSG_NOSIGNAL), std::ssize(bytes));
        // Update(0ms) does not wait, so the server gets several rounds to handle what was sent
        // before the client looks for an answer.
        for (int i = 0; i < 3; ++i) server_.frames.Update(0ms);
        read();
    }
    template <class Record>
    void send(const _tagMsgHead& head, const Record& record) {
        // Only the body is encrypted, with the key from the login; the package around it, with the
        // player's number and uin, stays outside the encryption.
        const Bytes body =
            CSymmetryCrypt().SymEnCrypt(writeMessage({head, *gemlo_pdx::packRequest(record)}), login_.key);
        // The mask keeps the low 15 bits, so the number fits 16 bits and is never negative: 301
        // stays 301, and 40000 becomes 7232.
        _tagPackageHead package{.headField = player,
                                .sdialogID = static_cast<std::int16_t>(player & 0x7FFF),
                                .uin = login_.player.uin};
        // As long as the client has no player number, it shows the signature from its login
        // instead. Once `enter` has set `player`, packages go without it.
        if (player < 0) package.sdialogID = -3, package.signature = login_.signature;
        write(writePackage({package, body}));
    }

    void enter(std::int16_t room) {
        // The plain text has to come first on a new link: a different opening is refused as a
        // wrong header.
        write("kvd_l7_forward\r\nHost: gamesvrid7.gw.test:843\r\n\r\n");
        send({.shMsgID = 7601, .type = 2, .service = 47},
             RouteRequest{.uin = login_.player.uin, .routeType = 1, .length = 4, .server = 7});
        CRequestLoginBXGPara login;
        login.dwUin = login_.player.uin;
        login.iRoomID = room;
        login.stClientInfo.set_szNick(login_.player.nick);
        send({.shMsgID = 15801, .service = 1}, login);
        // Without an answer `player` keeps its value, so a client that was not let in goes on
        // sending as one who has no number.
        const auto reply = take<CResponseLoginBXGPara>(15801);
        if (reply) player = reply->iPlayerID;
    }
    void play(game::GAME_SID id, std::vector<std::uint8_t> data = {}) {
        // The frame is written with 0 as its second argument, whatever seat the client has.
        game::XGAME_CMD_DATA frame(id, 0);
        frame.SetData(data);
        CRequestPlayBXGPara move{.dwUin = login_.player.uin};
        move.set_szPlayData(frame.bytes());
        send({.shMsgID = 15813, .service = 3}, move);
    }
    void getReady(const game::Layout& layout = game::DefaultLayout) {
        // The layout goes ahead of the request to be ready, which needs a seat. After a game the
        // same call starts the next one at that table.
        std::vector<std::uint8_t> data = {10};
        data.insert(data.end(), layout.begin(), layout.end());
        play(game::SID_GAME_LAYOUT, data);
        send({.shMsgID = 15810, .service = 2}, CRequestReadyBXGPara{});
    }

    void read() {
        // Takes all that has arrived, without waiting for more.
        for (Bytes chunk(1 << 16);;) {
            const auto count = ::recv(socket_, chunk.data(), chunk.size(), MSG_DONTWAIT);
            // Zero means that the server has closed the link, and EAGAIN only that nothing more is
            // there yet. Other errors, such as a reset, count as closed too; errno is looked at
            // only when recv has failed.
            isOpen = count != 0 && (count > 0 || errno == EAGAIN);
            if (count <= 0) break;
            bytes_.insert(bytes_.end(), chunk.begin(), chunk.begin() + count);
        }
        // The first two bytes are the length of the whole frame, high byte first, themselves
        // included: 1 and 44 mean 300 bytes. A frame that has not arrived in full stays in
        // `bytes_` for the next call.
        while (bytes_.size() >= 2 && bytes_.size() >= std::size_t(bytes_[0] << 8 | bytes_[1])) {
            const Bytes frame(bytes_.begin(), bytes_.begin() + (bytes_[0] << 8 | bytes_[1]));
            bytes_.erase(bytes_.begin(), bytes_.begin() + frame.size());
            // Each frame must decrypt with this login's key and hold a readable message, since
            // neither result is checked before it is used.
            const Bytes plain = *CSymmetryCrypt().SymDeCrypt(readPackage(frame)->body, login_.key);
            const Message message = *readMessage(plain);
            // The body is kept as bytes of its own, because `plain` ends with this round of the
            // loop.
            heard.emplace_back(message.head.shMsgID, Bytes(message.body.begin(), message.body.end()));
        }
    }
    // The last one with this command; what came before it is forgotten.
    template <class Record>
    std::unique_ptr<Record> take(std::int16_t command) {
        // Does not read the socket, so what another client has set off must be read first. From
        // 15803, 15809, 15803, 15809 a search for 15803 finds the third and leaves the fourth in
        // the list. If there is none, the list stays as it was.
        const auto found =
            std::ranges::find(heard.rbegin(), heard.rend(), command, &std::pair<std::int16_t, Bytes>::first);
        if (found == heard.rend()) return nullptr;
        auto record = gemlo_pdx::readPush<Record>(found->second);
        // The base of a reverse iterator points just behind the element found, so that element
        // goes too. It must be decoded before this, as `found` refers into the list.
        heard.erase(heard.begin(), found.base());
        return record;
    }
    // What happened: event ids, and the ids of the game's frames.
    std::vector<std::pair<char, int>> takeNews() {
        // One more Update and read, since what happened may have been set off by another client or
        // by `advance`.
        server_.frames.Update(0ms);
        read();
        std::vector<std::pair<char, int>> news;
        // Empties the whole list, also of commands that are not news. An answer that is still
        // wanted must be taken before.
        for (const auto& [command, body] : std::exchange(heard, {})) {
            if (command == 15809) {
                const auto notice = gemlo_pdx::readPush<CNotifyGameEvent2ClientBXGPara>(body);
                // One notice may carry several events; each becomes an entry of its own, in the
                // order sent.
                for (const TGameEvent& event : notice->list_astGameEvent())
                    news.emplace_back('e', event.iEventID);
            }
            if (command == 15815) news.emplace_back('g', body[6]);
        }
        return news;
    }

    // Negative until the server has given a number; `send` goes by the sign. Tests also set it by
    // hand to pass for somebody else.
    std::int32_t player = -1;
    // As of the last `read`: a link closed since then still counts as open.
    bool isOpen = true;
    // Commands with their decrypted bodies, in the order they arrived.
    std::vector<std::pair<std::int16_t, Bytes>> heard;

private:
    RoomServer& server_;
    const Login login_;
    // Opened before the body of the constructor runs, which connects it.
    const int socket_ = ::socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0);
    Bytes bytes_;
};

class RoomServerTest : public testing::Test {
protected:
    // Ids of rooms, as `enter` sends them, not numbers of seats.
    static constexpr std::int16_t kForTwo = 3, kForFour = 1;

    RoomServerTest() {
        server.frames.onRefusal = [this](const std::string& why) { refusals.push_back(why); };
    }
    void sitDown(RawClient& client) {
        // Names no table and no seat: the server chooses. Its answer waits in `heard` for a test
        // that wants it.
        client.send({.shMsgID = 15803, .service = 2}, CRequestSitDownBXGPara{});
    }

    // The server keeps references to the world and the logins, so both must be declared before it
    // and outlive it.
    const World world = readWorld();
    Logins logins;
    const Login ming = logins.begin(world.players[0], LOGINTYPE_LURVI);
    const Login hong = logins.begin(world.players[1], LOGINTYPE_LURVI);
    RoomServer server{world, logins};
    std::vector<std::string> refusals;
};

TEST_F(RoomServerTest, SeatsTwoPeopleWhoPlayAndTalk) {
    std::map<std::uint32_t, std::int64_t> purses{{ming.player.uin, 900}, {hong.player.uin, 700}};
    server.purseOf = [&purses](std::uint32_t uin) -> std::int64_t& { return purses[uin]; };
    // Hong's coins in this test: 700, less the fee of 50, less the 200 he loses, plus the 400 he
    // buys meanwhile, make 850.
    server.feeOf = [](const Guest&) { return 50; };
    RawClient a(server, ming), b(server, hong);
    a.enter(kForTwo);
    b.enter(kForTwo);
    ASSERT_TRUE(a.player > 0 && b.player > a.player);
    sitDown(a);
    sitDown(b);
    const auto seat = b.take<CResponseSitDownBXGPara>(15803);
    ASSERT_TRUE(seat);
    EXPECT_EQ(seat->nSeatID, 1);
    EXPECT_EQ(seat->nTableSeatNum, 2);
    // Who comes second learns from the answer itself who sits there already, and what kind of room
    // it is. Who was there first gets an event instead.
    ASSERT_EQ(seat->nTLVNum, 2);
    EXPECT_EQ(seat->astTLVInfo[0].stValue.stPlayerDetailInfo.dwPlayerUin, ming.player.uin);
    EXPECT_EQ(seat->astTLVInfo[1].stValue.stGameMsgInfo.szGameMsgInfoBuffer[0], game::SID_ROOM_TYPE);
    EXPECT_THAT(a.takeNews(), ElementsAre(Pair('e', EGEID_SITDOWN)));

    a.getReady();
    // Clears what Ming's readiness brought him, so that the first thing heard next belongs to his
    // own request.
    b.takeNews();
    b.getReady();
    // The answer must come before the events that the request sets off. It is looked at without
    // being taken, as `take` is not needed to check the order.
    const std::int16_t reply = b.heard.front().first;
    EXPECT_EQ(reply, 15810);
    EXPECT_THAT(b.takeNews(), ElementsAre(Pair('e', EGEID_READY), Pair('g', game::SID_GAME_USER_READY),
                                          Pair('e', EGEID_GAME_START), Pair('e', EGEID_MONEY_CHANGE),
                                          Pair('e', EGEID_MONEY_CHANGE), Pair('g', game::SID_GAME_BEGIN)));

    a.takeNews();
    a.play(game::SID_MOVE, {8, 0, 0, 0, 11, 8, 8, 8});
    EXPECT_THAT(a.takeNews(), ElementsAre(Pair('g', game::SID_MOVE_RESULT)));
    EXPECT_THAT(b.takeNews(), ElementsAre(Pair('g', game::SID_MOVE_RESULT)));

    CRequestTalkOnTableBXG talk{.nType = 1, .nTalkID = 1, .nMsgLength = 13};
    b.send({.shMsgID = 15821, .service = 3}, talk);
    // The talk was handed out while Hong's client was writing, and that reads only his own socket.
    a.read();
    for (RawClient* client : {&a, &b}) {
        const auto heard = client->take<CNotifyTableMsgsParaBXG>(15822);
        ASSERT_TRUE(heard);
        // The speaker hears himself too, under his own number.
        EXPECT_EQ(heard->iSrcPlayerId, b.player);
    }

    // Changes the purse behind the back of the running game. A server that wrote back an amount
    // remembered from the start would lose these coins.
    purses[hong.player.uin] += 400;
    b.send({.shMsgID = 15804, .service = 2}, CRequestStandUpBXGPara{.iStandUpFlag = 1});
    EXPECT_TRUE(b.take<CResponseStandUpBXGPara>(15804));
    // `take` has dropped all up to the answer, so this says that nothing follows it for the one
    // who left.
    EXPECT_THAT(b.takeNews(), ElementsAre());
    const auto news = a.takeNews();
    EXPECT_THAT(news.front(), Pair('e', EGEID_STANDUP));
    EXPECT_THAT(news.back(), Pair('g', game::SID_GAME_END));
    EXPECT_EQ(purses[hong.player.uin], 850)
        << "what he has paid and lost is gone at home, and what he has bought is there";
    EXPECT_TRUE(refusals.empty()) << refusals[0];
}

TEST_F(RoomServerTest, WhoIsInNoRoomFindsNoSeat) {
    RawClient client(server, ming);
    client.enter(kForFour);
    // Puts him out of the room but leaves his link standing, so the request for a seat gets an
    // answer with an error instead of a hang-up.
    server.putOut(ming.player.uin, 1);
    sitDown(client);
    const auto seat = client.take<CResponseSitDownBXGPara>(15803);
    ASSERT_TRUE(seat);
    EXPECT_NE(seat->dwResultID, 0);
}

TEST_F(RoomServerTest, OpponentsTakeTheFreeSeats) {
    RawClient client(server, ming);
    client.enter(kForFour);
    sitDown(client);
    client.getReady();
    client.takeNews();
    server.advance(server.patience);
    const auto news = client.takeNews();
    // Guards the places looked up below.
    ASSERT_GT(news.size(), 5);
    EXPECT_THAT(news[2], Pair('e', EGEID_SITDOWN));
    EXPECT_THAT(news[news.size() - 2], Pair('g', game::SID_GAME_BEGIN));
    EXPECT_THAT(news.back(), Pair('g', game::SID_NOTIFY_DEADCOUNT));
    // He does not move, and is out after five turns. The others play on.
    std::vector<std::pair<char, int>> last;
    // Ends when the game does, or after 2000 steps of 1.6 seconds, which is a little over 53
    // minutes of playing time. The hello in each step also makes the server run and empties the
    // client's socket.
    for (int step = 0; step < 2000 && last.empty(); ++step) {
        server.advance(1600ms);
        client.send({.shMsgID = 15812, .service = 4}, CRequestHelloBXGPara{});
        const auto heard = client.takeNews();
        if (!heard.empty() && heard.back() == std::pair('g', int{game::SID_GAME_END})) last = heard;
    }
    EXPECT_FALSE(last.empty());
}

TEST_F(RoomServerTest, WhoRunsAwayFromFourPaysAtOnce) {
    std::int64_t purse = 900;
    int defeats = 0;
    server.purseOf = [&purse](std::uint32_t) -> std::int64_t& { return purse; };
    server.onPlayed = [&defeats](const Guest& guest, const game::NOTIFY_GAME_END& result) {
        // A result of 2 for his own side is counted as a defeat.
        defeats += result.result[guest.side] == 2;
    };
    RawClient client(server, ming);
    client.enter(kForFour);
    sitDown(client);
    client.getReady();
    server.advance(server.patience);
    ASSERT_TRUE(server.find(ming.player.uin)->isPlaying());
    client.send({.shMsgID = 15804, .service = 2}, CRequestStandUpBXGPara{.iStandUpFlag = 1});
    // No time has passed since he stood up: 900 less 200 is gone although the others have not
    // finished.
    EXPECT_EQ(purse, 700);
    EXPECT_EQ(defeats, 1);
}

TEST_F(RoomServerTest, WhoIsOutMayLeaveAndIsPaidWithTheOthers) {
    std::int64_t purse = 900;
    int results = 0;
    server.purseOf = [&purse](std::uint32_t) -> std::int64_t& { return purse; };
    server.onPlayed = [&results](const Guest&, const game::NOTIFY_GAME_END&) { ++results; };
    RawClient client(server, ming);
    client.enter(kForFour);
    sitDown(client);
    client.getReady();
    server.advance(server.patience);
    const auto play = [&](auto until) {
        for (int step = 0; step < 2000 && !until(); ++step) {
            server.advance(1600ms);
            client.send({.shMsgID = 15812, .service = 4}, CRequestHelloBXGPara{});
        }
    };
    // He never moves, so the game goes on without him after a while; he then logs out while it
    // still runs.
    play([&] { return !server.find(ming.player.uin)->isPlaying(); });
    client.send({.shMsgID = 15802, .service = 1}, CRequestLogoutBXGPara{});
    // Nothing is paid yet, unlike for one who runs away while still playing.
    ASSERT_EQ(purse, 900);
    play([&] { return results > 0; });
    // Whether his side wins is left to the opponents who play on, so either 700 or 1100 is right.
    EXPECT_EQ(std::abs(purse - 900), 200);
    EXPECT_EQ(results, 1);
}

TEST_F(RoomServerTest, ADefeatCostsAsMuchAsTheRoomSaysAndTheOthersGetIt) {
    constexpr std::int16_t kForTwoExperts = 12, kForFourExperts = 6, kFlipExperts = 15;
    constexpr std::int64_t kStake = 5000, kFee = 500;  // and at most a fifth of what he has
    // The fifth is reckoned after the fee: 15350 less 500 is 14850, and a fifth of that 2970. From
    // 25505 it would be 5001, so the stake of 5000 is the limit; from 25495 it is 4999. With four,
    // the two losses of 2970 and 5000 are shared by two winners, 3985 each.
    const struct {
        std::int16_t room;
        std::int64_t has, loses, otherGets;
    } kGames[] = {{kForTwoExperts, 15350, 2970, 2970},
                  {kForTwoExperts, 25505, kStake, kStake},
                  {kForTwoExperts, 25495, 4999, 4999},
                  {kFlipExperts, 15350, 2970, 2970},
                  {kForFourExperts, 15350, 2970, (2970 + kStake) / 2}};
    for (const auto& played : kGames) {
        SCOPED_TRACE(testing::Message() << "room " << played.room << ", " << played.has << " coins");
        LocalServer all;
        const Login loser = all.logins.begin(all.world.players[0], LOGINTYPE_LURVI);
        const Login winner = all.logins.begin(all.world.players[1], LOGINTYPE_LURVI);
        const auto coins = [&](const Login& login) -> std::int64_t& {
            return all.rooms.purseOf(login.player.uin);
        };
        coins(loser) = played.has;
        coins(winner) = 50000;
        RawClient a(all.rooms, loser), b(all.rooms, winner);
        for (RawClient* client : {&a, &b}) {
            client->enter(played.room);
            sitDown(*client);
            client->getReady();
        }
        // Needed for the room of four, where two seats are still free; two people who are both
        // ready fill a table for two.
        all.rooms.advance(all.rooms.patience);
        ASSERT_TRUE(all.rooms.find(loser.player.uin)->isPlaying());

        // Stands in for the loser's partner; only the side is set, to say for whom `play` is
        // called.
        const Guest partner{.side = game::SIDE(all.rooms.find(loser.player.uin)->side + 2)};
        a.send({.shMsgID = 15804, .service = 2}, CRequestStandUpBXGPara{.iStandUpFlag = 1});
        // Checked before the partner gives up, as the loss is due when he leaves: 15350 less 500
        // and 2970 leaves 11880.
        EXPECT_EQ(coins(loser), played.has - kFee - played.loses);
        Table& table = *all.rooms.find(winner.player.uin)->table;
        // With two the game has ended when one left. With four the partner plays on, and must
        // surrender before the winners are paid.
        if (table.host().isRunning())
            table.play(partner, game::XGAME_CMD_DATA(game::SID_SURRENDER, partner.side).bytes());
        EXPECT_EQ(coins(winner), 50000 - kFee + played.otherGets);
    }
}

TEST_F(RoomServerTest, EachVictoryOverTheSameOpponentsPaysAsMuch) {
    // Names side 0 in each room; who gives up is decided by the guest handed to `play`.
    const game::XGAME_CMD_DATA surrender(game::SID_SURRENDER, 0);
    const Frame flipSurrender = {58, 0, 6, 0, Surrender, 0};
    const struct {
        std::int16_t room;  // where a tenth, a fifth or all of an opponent's coins may be lost
        std::span<const std::uint8_t> givesUp;
    } kRooms[] = {{13, surrender.bytes()},
                  {12, surrender.bytes()},
                  {3, surrender.bytes()},
                  {7, surrender.bytes()},
                  {16, flipSurrender}};
    for (const auto& [room, givesUp] : kRooms) {
        LocalServer all;
        const Login login = all.logins.begin(all.world.players[0], LOGINTYPE_LURVI);
        // A reference to the purse itself, so it follows each payment.
        const std::int64_t& coins = all.rooms.purseOf(login.player.uin) = 100'000;
        RawClient client(all.rooms, login);
        client.enter(room);
        sitDown(client);
        client.getReady();
        all.rooms.advance(all.rooms.patience);
        // Holds over all the games: guests are kept in a std::map, which does not move its
        // elements.
        const Guest& winner = *all.rooms.find(login.player.uin);
        const Guest opponent{.side = winner.table->host().sides()[1]};
        for (int victory = 1; victory <= 60; ++victory) {
            SCOPED_TRACE(testing::Message() << "room " << room << ", victory " << victory);
            ASSERT_TRUE(winner.isPlaying());
            // Taken while the game is running, so the difference below holds only what the victory
            // pays, not what the start of a game may cost.
            const std::int64_t before = coins;
            winner.table->play(opponent, givesUp);
            ASSERT_EQ(coins - before, winner.room->stake);
            // Enough to begin the next game without waiting, because the opponent still has his
            // seat.
            client.getReady();
        }
    }
}

TEST_F(RoomServerTest, WhoRanAwayHasLostHisCoinsAlsoWhereHisPartnerWins) {
    std::map<std::uint32_t, std::int64_t> purses{{ming.player.uin, 900}, {hong.player.uin, 900}};
    server.purseOf = [&purses](std::uint32_t uin) -> std::int64_t& { return purses[uin]; };
    game::NOTIFY_GAME_END last;
    // A later report replaces an earlier one, so the checks see the last.
    server.onPlayed = [&last](const Guest&, const game::NOTIFY_GAME_END& result) { last = result; };
    RawClient runaway(server, ming), other(server, hong);
    for (RawClient* client : {&runaway, &other}) {
        client->enter(kForFour);
        sitDown(*client);
        client->getReady();
    }
    server.advance(server.patience);
    const game::SIDE side = server.find(ming.player.uin)->side;
    runaway.send({.shMsgID = 15804, .service = 2}, CRequestStandUpBXGPara{.iStandUpFlag = 1});
    other.play(game::SID_SURRENDER);
    EXPECT_EQ(last.ScoreChange[side], -200);
    // The partner sits two sides on, and the remainder wraps round: with four sides, the partner
    // of side 3 is side 1.
    EXPECT_EQ(last.ScoreChange[(side + 2) % game::SideCount], 200);
    EXPECT_EQ(last.ScoreChange[server.find(hong.player.uin)->side], -200);
    EXPECT_EQ(purses[ming.player.uin], 700);
}

TEST_F(RoomServerTest, NowAndThenAnOpponentRunsAwayFromFour) {
    RawClient client(server, ming);
    client.enter(kForFour);
    int runaways = 0;
    for (int game = 0; game < 5; ++game) {
        sitDown(client);
        client.getReady();
        server.advance(server.patience);
        // Drops what came before this game, among it the events of the last round, so that only
        // departures during this game are counted.
        client.takeNews();
        for (int second = 0; second < 61; ++second) {
            server.advance(1s);
            client.send({.shMsgID = 15812, .service = 4}, CRequestHelloBXGPara{});
        }
        const auto news = client.takeNews();
        runaways += int(std::ranges::count(news, std::pair('e', int{EGEID_STANDUP})));
        EXPECT_TRUE(server.find(ming.player.uin)->isPlaying()) << "the others play on";
        // Leaves the running game, so that the next round begins with a new seat.
        client.send({.shMsgID = 15804, .service = 2}, CRequestStandUpBXGPara{.iStandUpFlag = 1});
        server.advance(1s);
    }
    // The count is exact: a change to when or how often opponents run away shows here.
    EXPECT_EQ(runaways, 1);
}

TEST_F(RoomServerTest, KeepsAPlayersSeatWhileHisGameRuns) {
    RawClient b(server, hong);
    {
        // Lives only in this block; its end closes the link in the middle of the game.
        RawClient a(server, ming);
        a.enter(kForTwo), b.enter(kForTwo);
        sitDown(a), sitDown(b);
        a.getReady(), b.getReady();
        b.takeNews();
    }
    server.frames.Update(0ms);
    // Hong is told that the other is offline, not that he stood up: the seat is kept.
    EXPECT_THAT(b.takeNews(), ElementsAre(Pair('e', EGEID_OFFLINE), Pair('g', game::SID_OFFLINE_STATUS)));

    RawClient back(server, ming);
    back.enter(kForTwo);
    back.send({.shMsgID = 15806, .service = 2}, CRequestSvrInfoBXGPara{.nInfoType = 2});
    const auto snapshot = back.take<CResponseSvrInfoBXGPara>(15806);
    ASSERT_TRUE(snapshot);
    std::vector<int> frames;
    // Only the game's own frames count here; the first byte of each is its id.
    for (int i = 0; i < snapshot->nTLVNum; ++i)
        if (snapshot->astTLVInfo[i].nType == ETLV_GAME_MSG)
            frames.push_back(snapshot->astTLVInfo[i].stValue.stGameMsgInfo.szGameMsgInfoBuffer[0]);
    // The client hands them on in the order second, third, first.
    EXPECT_THAT(frames, ElementsAre(game::SID_USER_LEFT_TIME, game::SID_ROOM_TYPE, game::SID_SHOW_MY_CHESS));
    back.takeNews();
    back.play(game::SID_REQ_REPLAY);
    EXPECT_THAT(back.takeNews().front(), Pair('g', game::SID_GAME_CONTEXT));
}

TEST_F(RoomServerTest, WhatComesOnALinkThatWasReplacedIsDropped) {
    RawClient a(server, ming), b(server, hong);
    a.enter(kForTwo), b.enter(kForTwo);
    sitDown(a), sitDown(b);
    a.getReady(), b.getReady();
    RawClient back(server, ming);
    back.enter(kForTwo);
    back.takeNews();
    const std::vector<std::uint8_t> move = {8, 0, 0, 0, 11, 8, 8, 8};
    // The same move is sent twice, first on the old link. Had it counted there, the second one
    // could not bring a result as the first move of the game.
    a.play(game::SID_MOVE, move);
    EXPECT_FALSE(a.isOpen);
    EXPECT_THAT(back.takeNews(), testing::IsEmpty());
    back.play(game::SID_MOVE, move);
    EXPECT_THAT(back.takeNews(), ElementsAre(Pair('g', game::SID_MOVE_RESULT)));
}

TEST_F(RoomServerTest, HangsUpOnWhatARealServerWouldNotTake) {
    const struct {
        const char* why;
        // The text is also the exact reason the server must report.
        std::function<void(RawClient&)> send;
    } cases[] = {
        {"a wrong header", [](RawClient& client) { client.write("GET / HTTP/1.1\r\n\r\n"); }},
        {"15801: a wrong signature",
         [](RawClient& client) {
             client.write("kvd_l7_forward\r\nHost: gamesvrid7.gw.test:843\r\n\r\n");
             // Any number that is not negative keeps `send` from adding the signature.
             client.player = 301;
             client.send({.shMsgID = 15801, .service = 1}, CRequestLoginBXGPara{});
         }},
        {"15803: another's number",
         [this](RawClient& client) {
             client.enter(kForTwo);
             // The link is logged in, but its packages now bear a number that was not given to it.
             ++client.player;
             sitDown(client);
         }},
        {"15803: not logged in",
         [this](RawClient& client) {
             // The signature goes along here, but only a login lets a link in. That the same
             // player logged in on an earlier link does not help either.
             client.write("kvd_l7_forward\r\nHost: gamesvrid7.gw.test:843\r\n\r\n");
             sitDown(client);
         }},
    };
    for (const auto& c : cases) {
        refusals.clear();
        RawClient client(server, ming);
        c.send(client);
        EXPECT_FALSE(client.isOpen) << c.why;
        // Exactly one refusal for each link, so a second reason for the same mistake would fail as
        // well.
        EXPECT_THAT(refusals, ElementsAre(c.why));
    }
}

}  // namespace
}  // namespace localserver

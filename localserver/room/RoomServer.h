// The room server: lets players in who are logged in, seats them at tables of two or four, and runs their games
// (game/board/referee/). Seats that stay free are taken by simple opponents.
//
//     RoomServer rooms(world, logins);
//     while (running) rooms.frames.Update(0ms), rooms.advance(elapsed);
//
// It can go wrong too:
//
//     rooms.frames.goDown();                         // refuses connects
//     rooms.fallSilent(uin);                         // as long as his link stands
//     rooms.tell(uin, 15815, {0, 3, 1, 2, 3});       // whatever a server should not say
//     rooms.standUp(uin, reason);                    // from his table, or out of the room, without his wish
//     rooms.putOut(uin, reason);
#pragma once

#include <list>
#include <set>

#include "localserver/Commands.h"
#include "localserver/database/Kept.h"
#include "localserver/login/Logins.h"
#include "localserver/room/Gateway.h"
#include "localserver/room/Table.h"

namespace localserver {

class RoomServer {
public:
    RoomServer(const World& world, const Logins& logins);

    // Games go on that were under way when the last servers ended. Those of today are kept by `noteGames`, before anybody
    // is told of them.
    void keepGames(Database& database);
    void noteGames();

    void advance(std::chrono::milliseconds elapsed);

    Gateway frames;
    Commands commands{frames};  // a test may add its own

    void fallSilent(std::uint32_t uin);
    void standUp(std::uint32_t uin, std::int16_t reason);
    void putOut(std::uint32_t uin, std::int16_t reason);
    std::vector<std::int16_t> heard;  // commands, in their order
    bool tell(std::uint32_t uin, std::int16_t command, SorvGame::BytesView body, std::int16_t type = 2);

    Table::Options options;  // of the tables to come; what is played there is the room's business
    std::chrono::milliseconds patience = std::chrono::seconds(8);  // until opponents take free seats
    bool wantsLogs = false;  // of whoever hears nothing from it for a while
    enum class Position { First, Last, WhenAsked };
    Position position = Position::
        Last;  // when who comes back is told where the pieces stand: before who sits there, or after
    std::function<void(const Guest& guest)> onSeated;
    std::function<void(const Guest& to, const game::Frame& frame)> onFrame;
    std::function<void(const Guest& guest, game::NOTIFY_GAME_END& result)> onPlayed;
    std::function<std::int64_t&(std::uint32_t uin)> purseOf;  // whose coins are at stake; none: play money
    std::function<std::int64_t(const Guest& guest)> feeOf;    // that a game costs him

    const Guest* find(std::uint32_t uin) const;
    void bring(std::uint32_t uin, const Person& companion);  // whom he has invited to his room

private:
    using Request = FrameServer::Request;
    struct KeptGame {
        std::uint32_t scene = 0, seed = 0, companion = 0, position = 0;
        std::int16_t table = 0;
        std::int64_t patience = 0;
        std::string nick{};
        bool isMale = false;
        std::string course{};
        KEPT(scene, seed, companion, position, table, patience, nick, isMale, course)
    };

    void take(const Request& request);
    void answerCommands();
    Guest& guestOf(const Request& request);
    template <class Record, class Answer>
    void onGuest(std::int16_t command, std::uint8_t service, Answer answer);

    std::unique_ptr<BexoGameSvr::CResponseLoginBXGPara> logIn(const BexoGameSvr::CRequestLoginBXGPara& login,
                                                              const Request& request);
    std::unique_ptr<BexoGameSvr::CResponseSitDownBXGPara> sitDown(
        Guest& guest, const BexoGameSvr::CRequestSitDownBXGPara& request);
    bool join(Guest& guest, std::uint32_t inviter);
    void welcomeFriend(Guest& host);
    void part(Guest& guest);
    void tellOfFriend(const Guest& guest, std::int32_t event, std::uint32_t friendly);
    void getReadyTogether(Guest& guest);
    void callToTable(const Guest& guest, std::uint32_t friendly);
    void play(Guest& guest, const BexoGameSvr::CRequestPlayBXGPara& move);
    void leaveRoom(Guest& guest);
    void loseLink(Guest& guest);
    void resume(std::uint32_t uin, const KeptGame& game);
    std::function<std::int64_t&()> purseFor(std::uint32_t uin) const;

    Table& tableFor(const Room& room);
    Table& newTable(const Room& room);

    std::function<void()> then_;  // once the answer is on its way

    const World& world_;
    const Logins& logins_;
    std::set<int> silent_;                   // clients who are told nothing
    std::map<std::uint32_t, Guest> guests_;  // by uin
    std::list<Table> tables_;
    std::int16_t tablesSoFar_ = 0;
    std::optional<Kept<KeptGame>> games_;
};

}  // namespace localserver

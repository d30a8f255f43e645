// A table of a room: who sits where, and the game that its host runs for them. What happens there is told to all
// who sit at it.
#pragma once

#include <map>

#include "game/board/referee/TableHost.h"
#include "localserver/World.h"
#include "localserver/flip/FlipHost.h"
#include "messages/room/BexoGameSvr.h"

namespace localserver {

class Table;

// Somebody in a room. Simple opponents are people of the world, without a link.
struct Guest {
    std::int32_t id = -1;  // the room server's number of him
    std::uint32_t uin = 0;
    std::string nick = {};
    bool isMale = false;
    std::int64_t playMoney = 10000;
    std::function<std::int64_t&()> purse = {};  // his coins; none: he has only play money
    const Room* room = nullptr;
    Table* table = nullptr;
    const Person* companion = nullptr;  // the friend who has come along, to play on his side
    Guest* partner = nullptr;           // the same, where somebody plays him
    bool isReadyForPartner = false;
    game::SIDE side = game::NoSide;
    int client = -1;  // his link; -1 without one
    std::chrono::milliseconds silence = {};

    std::int64_t& money() { return purse ? purse() : playMoney; }
    std::int64_t money() const { return purse ? purse() : playMoney; }
    bool isPlaying() const;
    bool isAtGame() const;  // one that runs; he may be out of it, and look on
};

class Table {
public:
    struct Options : game::TableHost::Options {
        game::tagXSettingData flipSetting = FlipHost::kSetting;
    };

    // What command 15815 brings to the game.
    static std::vector<std::uint8_t> gameData(const game::Frame& frame);

    // A notice for one guest, already packed.
    using Tell = std::function<void(const Guest& to, std::int16_t command, gemlo_pdx::BytesView body)>;

    Table(const Room& room, std::int16_t number, const Options& options, Tell tell);
    Table(const Table&) = delete;
    Table& operator=(const Table&) = delete;

    const game::TableHost& host() const { return *host_; }
    bool hasFreeSeat(const Room& room) const;
    bool awaits(const Guest& friendly) const;  // who sits here has come with him
    bool isEmpty() const;  // of people, and nobody waits elsewhere for the result of its game

    std::unique_ptr<BexoGameSvr::CResponseSitDownBXGPara> sitDown(Guest& guest);
    void seatCompanion(const Guest& guest);
    void standUp(Guest& guest, std::int16_t reason);
    BexoGameSvr::TGameEvent exitOf(const Guest& guest, std::int16_t reason) const;
    static std::vector<std::uint8_t> noticeOf(const BexoGameSvr::TGameEvent& event);
    void loseLink(Guest& guest);
    void comeBack(Guest& guest);
    std::unique_ptr<BexoGameSvr::CResponseSvrInfoBXGPara> snapshot(const Guest& guest) const;

    void showPosition(const Guest& guest);

    void ready(const Guest& guest);
    void play(const Guest& guest, std::span<const std::uint8_t> frame);
    void talk(const Guest& guest, const BexoGameSvr::CRequestTalkOnTableBXG& talk);

    // Simple opponents take the seats that are free for that long. Where four play, one of them runs away now and then.
    void advance(std::chrono::milliseconds elapsed, std::chrono::milliseconds patience,
                 const std::vector<Person>& people);

    BexoGameSvr::TPlayerDetailInfoBXG describe(const Guest& guest) const;

    // All that has happened here, a line each: another table of the same number and seed comes to the same position by it,
    // if nobody but this guest sits there. That is how a game outlives the servers.
    const std::string& course() const { return course_; }
    std::int16_t number() const { return number_; }
    unsigned seed() const { return seed_; }
    std::uint32_t position() const { return position_; }  // differs when the games have gone another way
    void repeat(const std::string& course, Guest& guest, std::chrono::milliseconds patience,
                const std::vector<Person>& people);

    // The game's frames, to whom they go: for those who want to watch it.
    std::function<void(const Guest& to, const game::Frame& frame)> onFrame;
    std::function<void(const Guest& guest, game::NOTIFY_GAME_END& result)> onPlayed;  // once for each
    std::function<std::int64_t(const Guest& guest)> feeOf;                            // for a game; none: 0
    std::function<void(Guest& guest)> onDeserted;  // his friend hasn't followed him to the table

private:
    enum Step : char {
        SitsDown = 's',
        StandsUp = 'u',
        Companion = 'c',
        LosesLink = 'l',
        ComesBack = 'b',
        Ready = 'r',
        Plays = 'p',
        Waits = 'w'
    };
    void note(Step step, std::span<const std::uint8_t> frame = {});
    void live(std::chrono::milliseconds elapsed, std::chrono::milliseconds patience,
              const std::vector<Person>& people);

    std::int16_t seatOf(game::SIDE side) const;
    BexoGameSvr::TGameEvent eventOf(BexoGameSvr::GameEventID id, const Guest& guest) const;
    void tell(const Guest& to, std::int16_t command, gemlo_pdx::BytesView body) const;
    void tellAll(const BexoGameSvr::TGameEvent& event, const Guest* except = nullptr) const;
    void send(game::SIDE to, const game::Frame& frame) const;
    void takeFee(Guest& guest);
    std::int64_t mostLostBy(const Guest& guest) const;
    void limitLoss(const Guest& guest, game::NOTIFY_GAME_END& result) const;
    void payOut(game::NOTIFY_GAME_END& result);
    void payOut(Guest& guest, game::NOTIFY_GAME_END& result);
    const Person& strangerFrom(const std::vector<Person>& people, std::size_t first) const;
    void seat(game::SIDE side, const Person& person);
    void seatOpponents(const std::vector<Person>& people);
    void runAwayNowAndThen(std::chrono::milliseconds elapsed);
    int guestCount() const;
    Guest* whoAwaitsFriend() const;  // null: nobody does
    game::SIDE sideFor(const Guest& guest) const;

    const Room& room_;
    const std::int16_t number_;
    const unsigned seed_;
    Tell tell_;
    const std::unique_ptr<game::TableHost> host_;
    std::array<Guest*, game::SideCount> guests_{};
    std::array<Guest, game::SideCount> opponents_;
    const Guest* leaving_ = nullptr;              // hears no more of the table
    std::vector<Guest> gone_;                     // out of the game that runs, and off to something else
    std::map<game::SIDE, std::int64_t> ranAway_;  // from the game that runs, and their coins' change
    std::chrono::milliseconds waited_{}, waitedForFriend_{}, played_{};
    int games_ = 0;
    std::string course_;
    std::uint32_t first_ = 0;  // who sat down here
    bool isShared_ = false;    // by others: then no course is kept
    std::chrono::milliseconds sinceLastStep_{};
    mutable std::size_t told_ = 0;  // notices
    mutable std::uint32_t position_ = 0;
};

}  // namespace localserver

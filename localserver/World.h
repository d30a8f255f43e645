// What the local servers know from the start, as World.json lists it: accounts, other people, letters, rooms, broadcasts and
// small files. What players have earned since is kept in database/.
#pragma once

#include <chrono>
#include <cstdint>
#include <filesystem>
#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "localserver/database/Members.h"

namespace localserver {

// The messaging service that an account belongs to.
enum class Family { Lurvi, Zank };

struct Player {
    Family family;
    std::string openId;
    std::string token;
    std::uint32_t uin;
    std::string nick;
    bool isMale;
    std::string picture;  // address; may be empty
    bool isNew = false;   // has never played
    int hoursAway = 0;    // before he comes here for the first time
};

// Another player, whom nobody at this machine plays. He takes a seat that stays free, as a simple opponent.
struct Person {
    enum Role { Stranger, Friend, Applicant, Later };  // Later: asks for friendship after a while
    enum State { Away, Online, Playing };
    std::uint32_t uin = 0;
    std::string nick{};
    std::string picture{};
    Role role = Stranger;
    std::string text{};  // with his wish to be a friend
    int state = Away;
    std::chrono::minutes away{};
    int level = 1, vipLevel = 0, score = 0;
    int games = 0, won = 0;
    std::int32_t frame = 0;  // around his picture: an item
    bool hidesFigures = false;
};

// What the operators or another player send to somebody.
struct Letter {
    struct Item {
        enum Kind { Coins = 1, Gift = 2, Other = 3, Medal = 4 };
        int kind = Other;
        std::uint32_t id = 0, count = 1;
        KEPT(kind, id, count)
    };
    struct Game {  // that is over
        std::string outcome{};
        int scene = 0, coins = 0, experience = 0, points = 0;
        std::vector<std::string> players{};  // two of his side, then two of the other
        std::vector<Item> prizes{};
        KEPT(outcome, scene, coins, experience, points, players, prizes)
    };
    std::uint32_t from = 0;  // 0: the operators
    std::string title{}, text{};
    bool isForPlayers = false;  // who are new don't get it
    int hoursAgo = 0;
    bool isRead = false;
    std::vector<Item> items{};
    std::optional<Game> game{};
    KEPT(from, title, text, isForPlayers, hoursAgo, isRead, items, game)
};

struct Room {
    std::uint32_t scene;
    std::int16_t server;
    std::int16_t room;
    std::int16_t online;
    int players;               // at a table
    bool isOpen;               // all see all pieces
    bool isFlip;               // the flip variant is played there
    std::int64_t stake = 200;  // coins that a game is about
    int mostLost = 100;        // in per cent of what a player has
};

// What all players read in a bar that runs across their screens.
struct Broadcast {
    std::string text;  // with {0} to {3} for the parameters, and "[ff0000]...[-]" in that colour
    std::vector<std::string> parameters;
    std::int16_t times, minutes;  // how often, and how long between
};

struct World {
    std::vector<Player> players;
    std::vector<Person> people;
    std::vector<Letter> letters;  // that everybody finds in his mailbox
    std::vector<Room> rooms;
    std::string notice;  // notice.json for players
    std::vector<Broadcast> broadcasts;
    std::map<std::string, std::string> files;  // by the last piece of their address

    const Player* findPlayer(Family family, std::string_view openId) const;
    bool isNew(std::uint32_t uin) const;  // to the game
    const Person* findPerson(std::uint32_t uin) const;
    bool hasPlayer(std::uint32_t uin) const;
    std::string_view nickOf(std::uint32_t uin) const;  // of either; "" of nobody
    const Room* findRoom(std::uint32_t scene) const;
    const Room* findRoom(std::int16_t server, std::int16_t room) const;
};

World readWorld(const std::filesystem::path& file);  // throws when it makes no sense
World readWorld();                                   // the one beside this header
World readPlayedWorld();  // the same for players: the operators have something to say

}  // namespace localserver

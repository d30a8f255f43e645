/*
 * Reads the world the local servers start from, one JSON file and a folder of pictures, and
 * answers questions about it. `readWorld` fills the lists in the order of the file, and the
 * look-ups walk them from the front, so the first match wins. They hand out pointers and views
 * into the lists, which hold only while the `World` lives and these lists don't change. An unknown
 * key is no error: it gives null, false or an empty nick.
 */
#include "localserver/World.h"

#include <json/reader.h>
#include <json/writer.h>

#include <algorithm>
#include <fstream>

#include "base/WholeFile.h"

namespace localserver {

// Both have to match, so the same `openId` may occur once in each family.
const Player* World::findPlayer(Family family, std::string_view openId) const {
    const auto known = std::ranges::find_if(
        players, [&](const Player& player) { return player.family == family && player.openId == openId; });
    return known == players.end() ? nullptr : &*known;
}

// A number that belongs to no account counts as not new.
bool World::isNew(std::uint32_t uin) const {
    const auto known = std::ranges::find(players, uin, &Player::uin);
    return known != players.end() && known->isNew;
}

const Person* World::findPerson(std::uint32_t uin) const {
    const auto known = std::ranges::find(people, uin, &Person::uin);
    return known == people.end() ? nullptr : &*known;
}

// Looks at accounts only; someone listed just under `people` is not a player.
bool World::hasPlayer(std::uint32_t uin) const {
    return std::ranges::count(players, uin, &Player::uin) > 0;
}

// Accounts come before people, so a number found in both goes by the nick of its account. The view
// points into the stored string.
std::string_view World::nickOf(std::uint32_t uin) const {
    const auto player = std::ranges::find(players, uin, &Player::uin);
    if (player != players.end()) return player->nick;
    const Person* person = findPerson(uin);
    return person ? std::string_view(person->nick) : std::string_view();
}

const Room* World::findRoom(std::uint32_t scene) const {
    const auto known = std::ranges::find(rooms, scene, &Room::scene);
    return known == rooms.end() ? nullptr : &*known;
}

// The pair names the room here, as a room number may recur on another server; the other overload
// goes by the scene alone.
const Room* World::findRoom(std::int16_t server, std::int16_t room) const {
    const auto known = std::ranges::find_if(
        rooms, [&](const Room& other) { return other.server == server && other.room == room; });
    return known == rooms.end() ? nullptr : &*known;
}

namespace {

// A missing list reads as null, which has no elements, so the result is simply empty.
std::vector<Letter::Item> readItems(const Json::Value& list) {
    std::vector<Letter::Item> items;
    for (const Json::Value& item : list)
        items.push_back({item["kind"].asInt(), item["id"].asUInt(), item["count"].asUInt()});
    return items;
}

Letter readLetter(const Json::Value& json) {
    // A letter with a `game` is for players even if it doesn't say so; `forPlayers` matters only
    // for the others.
    Letter letter{.from = json["from"].asUInt(),
                  .title = json["title"].asString(),
                  .text = json["text"].asString(),
                  .isForPlayers = json.isMember("game") || json["forPlayers"].asBool(),
                  .hoursAgo = json["hoursAgo"].asInt(),
                  .isRead = json["read"].asBool(),
                  .items = readItems(json["items"])};
    const Json::Value& game = json["game"];
    // Leaves `letter.game` unset, which tells a letter without a game from one whose figures are
    // all 0.
    if (!game) return letter;
    letter.game = {.outcome = game["outcome"].asString(),
                   .scene = game["scene"].asInt(),
                   .coins = game["coins"].asInt(),
                   .experience = game["experience"].asInt(),
                   .points = game["points"].asInt(),
                   .prizes = readItems(game["prizes"])};
    for (const Json::Value& name : game["players"]) letter.game->players.push_back(name.asString());
    return letter;
}

}  // namespace

World readWorld(const std::filesystem::path& file) {
    std::ifstream in(file);
    // Set after opening, this throws at once if the file couldn't be opened, and later if reading
    // fails.
    in.exceptions(std::ios::badbit | std::ios::failbit);
    Json::Value json;
    in >> json;

    World world;
    // Only `zank` leads to that family; any other service, or none, gives Lurvi. Keys that are
    // missing read as 0, false or an empty text.
    for (const Json::Value& player : json["accounts"])
        world.players.push_back({
            .family = player["service"].asString() == "zank" ? Family::Zank : Family::Lurvi,
            .openId = player["openId"].asString(),
            .token = player["token"].asString(),
            .uin = player["uin"].asUInt(),
            .nick = player["nick"].asString(),
            .isMale = player["gender"].asString() == "M",
            .picture = player["picture"].asString(),
            .isNew = player["new"].asBool(),
            .hoursAway = player["hoursAway"].asInt(),
        });
    for (const Json::Value& person : json["people"]) {
        constexpr std::string_view kRoles[] = {"", "friend", "applicant", "later"};
        // The place in `kRoles` is the number of the role, so the order must follow
        // `Person::Role`. `applicant` gives 2; an unknown word gives 4, one past the end, and the
        // remainder by 4 below turns it into 0, as if no role were named.
        const auto role = std::ranges::find(kRoles, person["is"].asString()) - std::begin(kRoles);
        world.people.push_back({
            .uin = person["uin"].asUInt(),
            .nick = person["nick"].asString(),
            .picture = person["picture"].asString(),
            .role = Person::Role(role % std::ssize(kRoles)),
            .text = person["text"].asString(),
            .state = person["state"].asInt(),
            .away = std::chrono::hours(person["hoursAway"].asInt()),
            .level = person["level"].asInt(),
            .vipLevel = person["vipLevel"].asInt(),
            .score = person["score"].asInt(),
            .games = person["games"].asInt(),
            .won = person["won"].asInt(),
            .frame = person["frame"].asInt(),
            .hidesFigures = person["hidesFigures"].asBool(),
        });
    }
    for (const Json::Value& letter : json["letters"]) world.letters.push_back(readLetter(letter));
    // Braces refuse to narrow an int by themselves, hence the cast. The file has to keep to 16
    // bits: 40000 would become -25536.
    const auto number = [](const Json::Value& value) { return static_cast<std::int16_t>(value.asInt()); };
    for (const Json::Value& room : json["rooms"])
        world.rooms.push_back({room["scene"].asUInt(), number(room["server"]), number(room["room"]),
                               number(room["online"]), room["players"].asInt(), room["open"].asBool(),
                               room["flip"].asBool()});
    world.notice = json["notice"].toStyledString();
    for (const Json::Value& broadcast : json["broadcasts"]) {
        // The reference is used up before the next round, when growth of the list could move the
        // element.
        Broadcast& added = world.broadcasts.emplace_back(Broadcast{
            broadcast["text"].asString(), {}, number(broadcast["times"]), number(broadcast["minutes"])});
        for (const Json::Value& parameter : broadcast["with"])
            added.parameters.push_back(parameter.asString());
    }
    const Json::Value& files = json["files"];
    // A text is stored as it stands, and anything else is written out again as JSON, so a file can
    // be given in the world as a plain object.
    for (const std::string& name : files.getMemberNames())
        world.files[name] = files[name].isString() ? files[name].asString() : files[name].toStyledString();
    // Comes after the files of the JSON, so a picture replaces an entry of the same name. One that
    // can't be read stops the loading, through `value()`.
    for (const auto& picture : std::filesystem::directory_iterator(LOCALSERVER_PICTURES))
        world.files[picture.path().filename()] = base::readFile(picture.path()).value();
    return world;
}

World readWorld() {
    return readWorld(LOCALSERVER_WORLD);
}

// Differs from `readWorld` in one thing: the notice is also among the files, in place of any entry
// already called `notice.json`.
World readPlayedWorld() {
    World world = readWorld();
    world.files["notice.json"] = world.notice;
    return world;
}

}  // namespace localserver

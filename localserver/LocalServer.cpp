/*
 * Joins the single servers into one. The constructor hands them the callbacks through which they
 * reach each other, Update waits on all links and lets each server work in turn, and answer passes
 * a web question to the service that knows its path. The result of a game goes from the rooms
 * through cards, lowest rank, score and quests before the rooms get it back. What the servers
 * refuse gathers in one list, and install writes the files by which clients find them.
 */
#include "localserver/LocalServer.h"

#include <json/writer.h>
#include <openssl/core_names.h>
#include <openssl/crypto.h>

#include <fstream>

#include "base/WholeFile.h"
#include "hall/platform/text/Hex.h"

namespace localserver {
namespace {

using ZKGPlatform::BufferToHexString;

const std::string kGatewayHost = "gateway.test";

std::string statisticsList(std::uint16_t port) {
    std::string list = " <billsvrlist><ports><port>" + std::to_string(port) +
                       "</port></ports><ips><ip>127.0.0.1</ip></ips></billsvrlist>\n <statistic>";
    for (const int kind : StatisticsServer::kWanted)
        list += "<ReportID id=\"" + std::to_string(kind) + "\"/>";
    return list + "</statistic>\n";
}

// Both configurations name the same hosts, and the community block stands in the list twice. Only
// the gateway is given by name, the community server by its address on this machine.
std::string serverList(const std::string& webAddress, const std::string& communityPort,
                       const std::string& statistics) {
    const std::string hosts = "<LoginSvrInfo host=\"" + webAddress + "\"/><SvrInfo host=\"" + webAddress +
                              "\"/><BuySvrInfo host=\"" + webAddress + "\"/>";
    const std::string community = " <Lirra timeout=\"5000\"><LirraURL ip=\"127.0.0.1\" port=\"" +
                                  communityPort +
                                  "\"/>\n  <SvrGroup svrtype=\"0\"><SvrInfo ip=\"127.0.0.1\" port=\"" +
                                  communityPort + "\" isDomian=\"false\"/></SvrGroup></Lirra>\n";
    return "<TAMBO>\n <ZankConfig>" + hosts + "</ZankConfig>\n <LurviConfig>" + hosts + "</LurviConfig>\n" +
           community + community + " <MainSvr><SvrInfo host=\"" + kGatewayHost + "\"/></MainSvr>\n" +
           statistics + "</TAMBO>\n";
}

// With `number` null, OpenSSL allocates the BIGNUM and leaves it to us to free. It may be the
// private exponent, so it is wiped as it is freed. OPENSSL_free is a macro, hence the lambda
// around it.
std::string hexNumber(const EVP_PKEY* key, const char* name) {
    BIGNUM* number = nullptr;
    EVP_PKEY_get_bn_param(key, name, &number);
    const std::unique_ptr<char, void (*)(char*)> text(BN_bn2hex(number),
                                                      [](char* text) { OPENSSL_free(text); });
    BN_clear_free(number);
    return text.get();
}

std::string hex(SorvGame::BytesView bytes) {
    return BufferToHexString(bytes);
}

// The scene decides first: from 51000 on a room is Ranked, even if it is a flip room. Scene 50999
// without flip is TwoPlayers with two players and FourPlayers with any other number.
Mode modeOf(const Room& room) {
    constexpr std::uint32_t kFirstMatch = 51000;
    if (room.scene >= kFirstMatch) return Mode::Ranked;
    return room.isFlip ? Mode::Flip : room.players == 2 ? Mode::TwoPlayers : Mode::FourPlayers;
}

// What its players read of a room. Null: nothing.
enum { Scene = 1, Coins = 4, Share = 6, Limit = 7 };
const Row* rowOf(const Room& room) {
    // Read at the first call and kept until the program ends, so the pointers handed out stay
    // valid.
    static const std::vector<Row> kRooms = readTable("PVPMatchCfg");
    const auto row = std::ranges::find(kRooms, std::int64_t(room.scene),
                                       [](const Row& row) { return row.number(Scene); });
    return row == kRooms.end() ? nullptr : &*row;
}

// Pictures that the world brings along are at our own address, and its rooms are worth what they say.
World placed(World world, const std::string& address) {
    for (Room& room : world.rooms) {
        const Row* row = rowOf(room);
        // A ranked room, or one without a row, keeps the stake that the world gave it. Likewise a
        // limit of 0 leaves `mostLost` as it was.
        if (!row || modeOf(room) == Mode::Ranked) continue;
        room.stake = row->number(Coins);
        if (row->number(Limit) > 0) room.mostLost = int(row->number(Limit));
    }
    const auto place = [&](auto& someone) {
        // Only a picture that starts with a slash is ours: "/a.png" gets the address in front, a
        // full address stays as it is.
        if (someone.picture.starts_with('/')) someone.picture = address + someone.picture;
    };
    std::ranges::for_each(world.players, place);
    std::ranges::for_each(world.people, place);
    std::string& extras = world.files["ActivityExtraCfg.json"];
    constexpr std::string_view kUs = "{server}";
    // Each search starts again from the front, so this ends only because the address does not
    // itself contain the placeholder.
    for (auto at = extras.find(kUs); at != extras.npos; at = extras.find(kUs))
        extras.replace(at, kUs.size(), address);
    return world;
}

// One card doubles what a victory brings, the other makes good what a defeat costs.
void count(std::int32_t card, game::NOTIFY_GAME_END& result, game::SIDE side) {
    constexpr std::int32_t kDouble = 2007000011, kProtection = 2007000012;
    std::int64_t& points = result.lMilitaryRankScore[side];
    // 30 points won: both bonuses say 30 and the points become 60. The bonuses are filled first,
    // as they show the amount before doubling.
    if (card == kDouble && points > 0) {
        result.bonuses[side][game::BONUS_BASE_SCORE] = std::int16_t(points);
        result.bonuses[side][game::BONUS_DOUBLE_CARD] = std::int16_t(points);
        points *= 2;
    }
    // 20 points lost: bit 16 of the flag is set, the notice says 20 and the points become 0. With
    // 0 points neither card does anything.
    if (card == kProtection && points < 0) {
        constexpr int kSaved = 16;
        result.lWinFlag[side] |= std::int64_t(1) << kSaved;
        result.notice = std::uint32_t(-points);
        points = 0;
    }
}

}  // namespace

LocalServer::LocalServer() : LocalServer(readWorld()) {}

// `world` needs the web server's address, so `web` must stay declared before it in the class. The
// callbacks set below hold `this`, so the object has to stay where it was built.
LocalServer::LocalServer(World knownWorld, const std::filesystem::path& players)
    : database(players), world(placed(std::move(knownWorld), web.address())) {
    // The games are noted first, so that the commit which follows covers them too.
    for (LinkServer* server : links())
        server->beforeSending = [this] {
            rooms.noteGames();
            database.commit();
        };
    for (const std::string& record : database.brokenRecords())
        refusals.push_back("database: could not be read, and is put aside: " + record);
    if (!database.putAside().empty())
        refusals.push_back("database: could not be read, and lies now in " + database.putAside().string());
    logins.onEnd = [this](std::uint32_t uin) { database.forget(uin); };
    web.onRequest = [this](const WebQuestion& question) { return answer(question); };
    // The inner function keeps only the pointer to the name, so `note` must be given string
    // literals or something else that lives as long as the servers.
    const auto note = [this](const char* server) {
        return [this, server](const std::string& why) { refusals.push_back(server + (": " + why)); };
    };
    web.onRefusal = note("web");
    login.onRefusal = note("login");
    profiles.onRefusal = note("profiles");
    payments.onRefusal = note("payments");
    support.onRefusal = note("support");
    community.frames.onRefusal = note("community");
    rooms.frames.onRefusal = note("rooms");
    logging.frames.onRefusal = note("logging");
    statistics.frames.onRefusal = note("statistics");
    // Yields the room only while a game is on. An unknown player, or a guest who is not playing,
    // gives null.
    community.players.holds = [this](std::uint32_t uin) {
        const Guest* guest = rooms.find(uin);
        return guest && guest->isPlaying() ? guest->room : nullptr;
    };
    // The order counts: the card works on the raw points, then the loss is cut to the score the
    // player still has, and only then is the game booked. With a score of 10, a loss of 30 becomes
    // -10. scoreOf must be asked before `played` changes the score.
    rooms.onPlayed = [this](const Guest& guest, game::NOTIFY_GAME_END& result) {
        if (const auto card = community.property.playScoreCard(guest.uin)) count(*card, result, guest.side);
        std::int64_t& points = result.lMilitaryRankScore[guest.side];
        points = std::max<std::int64_t>(points, -scoreOf(guest));  // nobody falls below the lowest rank
        constexpr std::int64_t kFirstWin = 1;
        if (community.players.played(guest.uin, modeOf(*guest.room), result.result[guest.side] == 1,
                                     std::int32_t(points)))
            result.lWinFlag[guest.side] |= kFirstWin;
        community.players.learn(guest.uin, result.ExpChange[guest.side]);
        if (modeOf(*guest.room) == Mode::Ranked)
            community.players.matches.count(guest.uin, result.stStar[guest.side]);
        // Comes last, when points, experience and stars of this game are counted.
        community.quests.tellProgress(guest.uin);
    };
    community.people.onAgreed = [this](std::uint32_t uin, const Person& guest) { rooms.bring(uin, guest); };
    rooms.feeOf = [this](const Guest& guest) { return feeOf(guest); };
    // A reference, so the rooms take and give coins directly in what the community server keeps.
    rooms.purseOf = [this](std::uint32_t uin) -> std::int64_t& { return community.property.of(uin).coins; };
    rooms.keepGames(database);
}

LocalServer::~LocalServer() = default;

// Flip rooms have a score of their own. A player nobody knows yet counts as 0. The guest must have
// a room.
std::int32_t LocalServer::scoreOf(const Guest& guest) const {
    if (guest.room->isFlip) return community.players.gainsOf(guest.uin).flipScore;
    const auto player = community.players.find(guest.uin);
    return player ? player->score : 0;
}

// As the client tells it before the game: what the player's rank costs, or a share of the room's coins.
std::int64_t LocalServer::feeOf(const Guest& guest) const {
    const PlayerAnswers& players = community.players;
    if (modeOf(*guest.room) == Mode::Ranked)
        return Matches::ticketOf(players.standingOf(guest.uin).rank);
    const Row* row = rowOf(*guest.room);
    // The share is text in the table and is reckoned in float, then cut to whole coins: 0.25 of 10
    // coins costs 2. A room without a row costs nothing.
    return row ? std::int64_t(std::stof(row->cells[Share]) * float(row->number(Coins))) : 0;
}

void LocalServer::Update(std::chrono::milliseconds wait) {
    const std::vector<LinkServer*> servers =
        links();  // who has left his room and asks for another has left it
    // The only place that blocks. Afterwards each server is updated without waiting, so a quiet
    // one does not hold up the rest.
    if (wait.count() > 0) LinkServer::wait({servers.begin(), servers.end()}, wait);
    for (LinkServer* server : servers) server->Update(std::chrono::milliseconds(0));
    web.sendSlowly();
}

WebAnswer LocalServer::answer(const WebQuestion& question) {
    if (question.isPlain) {
        // The support service only takes note here; its reply is dropped, since the browser gets
        // the page in any case.
        if (support.endsAccount(question.path)) support.answer(question);
        return pages.answer(question);
    }
    for (WebService* service : std::initializer_list<WebService*>{&login, &profiles, &payments, &support})
        if (service->hasPath(question.path)) return service->answer(question);
    if (updates.hasPath(question.path)) return updates.answer(question);
    // The query goes first, so that a slash in it cannot pass for the last one:
    // "/a/b/Cfg.json?v=1/2" looks for "Cfg.json". A path without a slash is taken whole.
    const std::string path = question.path.substr(0, question.path.find('?'));
    const auto file = world.files.find(path.substr(path.rfind('/') + 1));
    if (file != world.files.end()) return {.body = file->second};
    refusals.push_back("web: nothing at " + question.path);
    return {.status = 404};
}

std::string LocalServer::settings() const {
    Json::Value settings;
    settings["web"] = web.address();
    settings["certificates"] = kCertificate;
    for (const char* host : {"communityHost", "roomHost", "logServerHost", "statisticsHost"})
        settings[host] = "127.0.0.1";
    settings["communityPort"] = community.frames.port();
    settings["roomPort"] = rooms.frames.port();
    settings["logServerPort"] = logging.frames.port();
    settings["statisticsPort"] = statistics.frames.port();
    for (const int kind : StatisticsServer::kWanted) settings["statistics"].append(kind);
    settings["gatewayHost"] = kGatewayHost;
    // Left out altogether while nothing is on offer, so offers have to be made before install.
    if (updates.hasOffers()) settings["updates"] = updates.list();
    return settings.toStyledString();
}

void LocalServer::install(const std::filesystem::path& folder) const {
    const std::pair<const char*, std::string> files[] = {
        {kServerList, serverList(web.address(), std::to_string(community.frames.port()),
                                 statisticsList(statistics.frames.port()))},
        {kPublicKey, login.publicKey()},
        {kCertificate, web.certificate().pem()},
        {kPageList, pages.list()},
        {kSettings, settings()},
    };
    // The order of the list is the order of writing. A write that fails throws, and the files
    // after it are not touched, so new settings appear only when the rest is in place.
    for (const auto& [name, text] : files) {
        std::filesystem::create_directories((folder / name).parent_path());
        if (!base::replaceFile(folder / name, text))
            throw std::runtime_error("cannot write " + folder.string());
    }
}

void LocalServer::record(const std::filesystem::path& file) {
    const auto out = std::make_shared<std::ofstream>(file);
    // If the file could not be opened, the stream has already failed and this line throws at once.
    // Later write errors throw from the callbacks.
    out->exceptions(std::ios::badbit | std::ios::failbit);
    *out << "key " << hexNumber(login.key(), OSSL_PKEY_PARAM_RSA_N) << ' '
         << hexNumber(login.key(), OSSL_PKEY_PARAM_RSA_D) << std::endl;
    // Replaces whatever handler was set and calls `answer` directly, so a wrapper set earlier is
    // lost. Each line holds the path, the question and the answer, both in hex. The two callbacks
    // share the stream, which stays open as long as one of them lives.
    web.onRequest = [this, out](const WebQuestion& question) {
        const WebAnswer answer = this->answer(question);
        *out << "web " << question.path << ' ' << hex(question.body) << ' ' << hex(answer.body) << std::endl;
        return answer;
    };
    community.frames.onFrame = [out](bool fromClient, SorvGame::BytesView frame) {
        *out << (fromClient ? "client " : "server ") << hex(frame) << std::endl;
    };
}

}  // namespace localserver

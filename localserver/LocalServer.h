// The hall's servers on this machine, for tests and for playing without the real ones. They listen on free ports
// of 127.0.0.1 and are as strict as the real ones: whoever sends a wrong token, signature or key is refused, and
// `refusals` tells why.
//
//     LocalServer server;                            // with the accounts and rooms of World.json, nobody has played yet
//     LocalServer server(readWorld(), file);         // what the players have earned is kept there
//     server.install(saveFolder);                    // what the hall reads at start
//     while (running) server.Update(10ms);
//
// They can go wrong too, and do what servers of another make do (Otherwise.h):
//
//     server.login.fault = webFaults().at("cut");    // half a reply
//     server.community.frames.goDown();
//
// Parts:
//   login/       login service and profiles, over TLS
//   community/   community server
//   database/    what is kept of the players
//   pages/       what the player reads in his browser
//   property/    what players own: the store, the coupon market, the daily sign-in
//   room/        room server, behind its gateway; its games need a clock: `server.rooms.advance(elapsed)`
//   support/     what players and their clients send to the game's makers
//   updates/     new versions of the client
//   web/         what the web services stand on
//   Commands.h, FrameServer.h   what the servers for packages stand on
#pragma once

#include "localserver/community/CommunityServer.h"
#include "localserver/login/LoginService.h"
#include "localserver/login/ProfileService.h"
#include "localserver/pages/PageService.h"
#include "localserver/property/PayService.h"
#include "localserver/room/RoomServer.h"
#include "localserver/support/LoggingServer.h"
#include "localserver/support/StatisticsServer.h"
#include "localserver/support/SupportService.h"
#include "localserver/updates/UpdateService.h"

namespace localserver {

class LocalServer {
public:
    LocalServer();
    explicit LocalServer(World world, const std::filesystem::path& players = {});
    ~LocalServer();

    void Update(std::chrono::milliseconds wait);

    // Writes what a client needs to find and trust these servers: a hall that saves in the folder reads the server
    // list, any other program the settings, which stand there last.
    void install(const std::filesystem::path& folder) const;
    static constexpr const char* kServerList = "87.xml";
    static constexpr const char* kPublicKey = "pubkey.key";
    static constexpr const char* kCertificate = "localserver.pem";
    static constexpr const char* kPageList = "config/pages.plist";
    static constexpr const char* kSettings = "servers.json";

    // Keeps all that travels from now on, for a checker that reads it on its own (Login_test.py).
    void record(const std::filesystem::path& file);

    Database database;
    WebServer web;
    const World world;
    Logins logins;
    LoginService login{world, logins};
    ProfileService profiles{world, logins};
    SupportService support{logins};
    LoggingServer logging;
    CommunityServer community{database, world, logins};
    PayService payments{world, community.recharge, community.players};
    RoomServer rooms{world, logins};
    StatisticsServer statistics{logins};
    UpdateService updates{web.address()};
    PageService pages{web.plainAddress()};

    std::vector<std::string> refusals;

private:
    std::vector<LinkServer*> links() {
        return {&web, &rooms.frames, &community.frames, &logging.frames, &statistics.frames};
    }
    std::string settings() const;
    std::int32_t scoreOf(const Guest& guest) const;  // for the rank in what he plays
    std::int64_t feeOf(const Guest& guest) const;
    WebAnswer answer(const WebQuestion& question);
};

}  // namespace localserver

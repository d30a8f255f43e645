// The local servers as a program, and a login at them.
#include <csignal>
#include <cstdio>
#include <cstdlib>
#include <random>
#include <span>

#include "host/DeviceLog.h"
#include "localserver/testing/LocalHall.h"

namespace {

using namespace localserver;
using namespace std::chrono_literals;

constexpr const char* kUsage =
    "localserver FOLDER                   serves until it is stopped, with FOLDER/servers.json for the "
    "client\n"
    "            FOLDER --players FILE    the same, and keeps there what the players have\n"
    "            ... --offer WHAT...      the same, and has a new application, configuration or resources\n"
    "localserver --login [ACCOUNT]        logs in, and tells who is logged in\n"
    "            --login ACCOUNT FILE     the same, and keeps all that travelled in FILE\n";

// Written by the signal handler and read by the loop in serve. This is a type that a handler may
// write.
volatile std::sig_atomic_t isStopped = 0;

// What clients have reported since the last call.
void printReports(std::vector<StatisticsServer::Report>& reports) {
    // Takes the reports out of the server's list, so each is printed once. The lists in serve are
    // emptied in the same way.
    for (const auto& report : std::exchange(reports, {})) {
        std::printf("statistics  user %u, kind %d:", report.uin, report.kind);
        for (const int integer : report.integers) std::printf(" %d", integer);
        std::printf("\n");
        std::fflush(stdout);
    }
}

int serve(const std::filesystem::path& folder, const std::filesystem::path& players,
          std::span<const std::string> offers) {
    LocalServer server(readPlayedWorld(), players);
    // Has to come before install, because the settings list the updates only if there are offers
    // by then.
    for (const std::string& what : offers) server.updates.offer(what, sampleOffer(what));
    // 4 << 20 is 4,194,304, so 4 MiB a second.
    server.updates.fault.bytesPerSecond = 4 << 20;  // slow enough to watch
    server.rooms.wantsLogs = true;
    server.rooms.patience = 3s;  // nobody else will come
    server.rooms.options.seed = std::random_device{}();
    server.install(folder);
    std::printf(
        "web services      %s, certificate in %s\ncommunity server  127.0.0.1:%d\nroom server       "
        "127.0.0.1:%d\n",
        server.web.address().c_str(), (folder / LocalServer::kCertificate).c_str(),
        server.community.frames.port(), server.rooms.frames.port());
    std::fflush(stdout);
    // The handler only sets the flag. The loop then ends after its current round, which waits at
    // most 100 ms for traffic, and serve returns normally, so the server is destroyed in order.
    for (const int signal : {SIGINT, SIGTERM}) std::signal(signal, [](int) { isStopped = 1; });
    using Clock = std::chrono::steady_clock;
    for (auto last = Clock::now(); !isStopped;) {
        server.Update(100ms);
        const auto elapsed = std::chrono::floor<std::chrono::milliseconds>(Clock::now() - last);
        // Moves on only by the whole milliseconds that were counted. Of 100.7 ms, 100 are passed
        // on and 0.7 stay for the next round, so the clock of the games does not fall behind.
        last += elapsed;
        server.rooms.advance(elapsed);
        server.community.advance(elapsed);
        printReports(server.statistics.reports);
        for (const std::string& refusal : std::exchange(server.refusals, {}))
            std::printf("refused  %s\n", refusal.c_str());
        for (const auto& log : std::exchange(server.support.logs, {}))
            std::printf("log by hand  user %u\n%s\n", log.uin, log.content.c_str());
        for (const std::string& words : std::exchange(server.support.feedback, {}))
            std::printf("feedback  %s\n", words.c_str());
        for (const auto& archive : std::exchange(server.support.archives, {}))
            std::printf("log      %s %s\n%s", archive.name.c_str(), archive.cookie.c_str(),
                        archive.content.c_str());
        for (const Json::Value& record : std::exchange(server.support.records, {}))
            std::printf("monitor  %s: %d ms, result %d\n", record["event"].asCString(),
                        record["cost"].asInt(), record["errcode"].asInt());
        std::fflush(stdout);
    }
    return 0;
}

int logIn(const std::string& openId, const std::string& record) {
    // Keeps the hall's log off the terminal unless the variable is set; an empty value counts as
    // set.
    if (!std::getenv("ZOZUV_LOG")) host::printTo([](auto...) {});
    LocalServer server;
    // Before the hall exists, so that the key and the very first question are in the record.
    if (!record.empty()) server.record(record);
    LocalHall hall(server);
    hall.logIn(openId);
    const auto& profile = hall.hall().part<SorvGame::CZankLoginInfoImp>();
    // Being logged in is not enough: the nickname must be there, and the community server must
    // have heard the end of the greeting. Only then does a record hold the whole login.
    const bool isIn = hall.stepUntil([&] {
        return hall.isLoggedIn() && !profile.GetNickName().empty() &&
               server.community.hasHeard(CommunityServer::kEndOfGreeting);
    });
    // Told even if the login worked.
    for (const std::string& refusal : server.refusals) std::fprintf(stderr, "refused  %s\n", refusal.c_str());
    if (!isIn) return std::fprintf(stderr, "not logged in: %s\n", hall.told.c_str()), 1;
    std::printf("%s is logged in: user %u, account %s\n", profile.GetNickName().c_str(), profile.GetUIN(),
                hall.login().GetOpenID().c_str());
    return 0;
}

}  // namespace

// Returns 0 for success, 1 for a failed login or an exception from anywhere below, and 2 for
// arguments that make no sense.
int main(int count, char** words) try {
    const std::vector<std::string> arguments(words + 1, words + count);
    const bool isLogin = !arguments.empty() && arguments[0] == "--login";
    if (!arguments.empty() && !arguments[0].starts_with('-')) {
        std::span<const std::string> rest = std::span(arguments).subspan(1);
        std::string players;
        // A lone "--players" without a file is not taken here and ends at the usage text. It must
        // stand before "--offer", since whatever follows "--offer" is an offer: "dir --players p
        // --offer a b" serves dir with the players in p and offers a and b.
        if (rest.size() > 1 && rest[0] == "--players") players = rest[1], rest = rest.subspan(2);
        if (rest.empty() || rest[0] == "--offer")
            return serve(arguments[0], players, rest.empty() ? rest : rest.subspan(1));
    }
    // Also reached when a folder is followed by something unknown. "--login" with account and file
    // makes three arguments, the most that are allowed.
    if (!isLogin || arguments.size() > 3) return std::fputs(kUsage, stderr), 2;
    // Without an account a default one is used, and an empty file name means that nothing is
    // recorded.
    return logIn(arguments.size() > 1 ? arguments[1] : "lurvi-ming",
                 arguments.size() > 2 ? arguments[2] : "");
} catch (const std::exception& problem) {
    std::fprintf(stderr, "%s\n", problem.what());
    return 1;
}

/*
 * Runs a real client link against the local server and checks what the community server accepts,
 * what it sends only once and what makes it hang up. A second test moves a test clock forward to
 * see when a victory counts as the first of a day.
 */
#include "clocks/TestClock.h"
#include "localserver/community/CommunityMessages.h"
#include "localserver/testing/LocalHall.h"

namespace localserver {
namespace {

using namespace SorvGame;
using namespace std::chrono_literals;

// Says what it likes, and hears the configuration.
struct Client final : IProtocolHandler {
    // Keeps the last configuration pushed, so a test sees by its length whether one has come.
    Client() {
        receive(14703, [this](const Message& message) {
            configuration = *gemlo_pdx::readPush<UserConfiguration>(message.body);
        });
    }
    using IProtocolHandler::send;
    UserConfiguration configuration;
};

TEST(CommunityServer, TakesWhatIsRightAndHangsUpOnTheRest) {
    LocalServer server;
    LocalHall hall(server);
    const std::uint32_t uin = server.world.players.front().uin;
    hall.account.uin = uin;
    hall.account.key = server.logins.begin(server.world.players.front(), LOGINTYPE_LURVI).key;
    // Found only after begin, which opens the login that the signature belongs to.
    hall.account.signature = server.logins.find(uin)->signature;
    hall.hall().SetLoginType(LOGINTYPE_LURVI);

    Client client;
    CBaseProtocolHandlerImp link(hall.hall());
    link.RegisterProtocolHandler(client);
    hall.logIn();
    // Used for each wrong request again, since every refusal closes the link.
    const auto connect = [&] {
        link.ConnectToServer("127.0.0.1", server.community.frames.port());
        return hall.stepUntil([&] { return link.IsBaseProtocolValid(); });
    };

    // Carries no digest yet, so the server has to send its configuration.
    StatisticsLogin login{.uin = uin, .accountType = 1, .gameId = 87, .clientType = 64};
    ASSERT_TRUE(connect());
    EXPECT_TRUE(client.send({.shMsgID = 14700, .type = 2, .service = 147}, login));
    ASSERT_TRUE(hall.stepUntil([&] { return client.configuration.length > 0; }));
    std::ranges::copy(client.configuration.digest, login.configurationDigest);
    // Emptied so that a second configuration would show. The login now carries the right digest,
    // and the length has to stay 0.
    client.configuration = {};
    EXPECT_TRUE(client.send({.shMsgID = 14700, .type = 2, .service = 147}, login));
    EXPECT_TRUE(client.send({.shMsgID = 1}, CEncodeHelper()));  // unknown: no answer
    // Three are the two logins and the unknown command, which is heard but neither answered nor
    // refused.
    EXPECT_TRUE(hall.stepUntil([&] { return server.community.heard.size() == 3; }));
    EXPECT_EQ(client.configuration.length, 0);
    EXPECT_TRUE(server.refusals.empty());

    // Each case breaks one rule: a uin that is not the sender's, a service that does not belong to
    // the command, and twice the record of another command.
    const std::pair<std::string, std::function<void()>> wrong[] = {
        {"names another player",
         [&] { client.send({.shMsgID = 7301, .service = 73}, MissionLogin{.uin = uin + 1}); }},
        {"a wrong head", [&] { client.send({.shMsgID = 7301, .service = 74}, MissionLogin{.uin = uin}); }},
        {"a body of another length",
         [&] { client.send({.shMsgID = 7301, .service = 73}, BackgroundQuestion{.uin = uin}); }},
        {"a body of another length",
         [&] { client.send({.shMsgID = 7302, .service = 73}, MissionLogin{.uin = uin}); }},
    };
    for (const auto& [why, send] : wrong) {
        // Cleared so that exactly one refusal, the one of this case, can be expected below.
        server.refusals.clear();
        ASSERT_TRUE(connect());
        send();
        ASSERT_TRUE(hall.stepUntil([&] { return !link.IsBaseProtocolValid(); })) << why;
        ASSERT_EQ(server.refusals.size(), 1u);
        EXPECT_TRUE(server.refusals[0].ends_with(why)) << server.refusals[0];
    }
}

TEST(LocalServer, OnlyOneVictoryIsTheDaysFirst) {
    clocks::TestClock clock;
    LocalServer server;
    const Guest guest{.uin = server.world.players[0].uin, .room = &server.world.rooms[0], .side = 0};
    // Plays the same victory each time and returns the flag that the server writes into the
    // result.
    const auto winFlags = [&] {
        game::NOTIFY_GAME_END end;
        end.result[0] = 1;
        server.rooms.onPlayed(guest, end);
        return end.lWinFlag[0];
    };
    EXPECT_EQ(winFlags(), 1);
    // The new day has to begin more than 21 and at most 22 hours after the first victory.
    clock += 21h;
    EXPECT_EQ(winFlags(), 0);
    clock += 1h;
    EXPECT_EQ(winFlags(), 1);
}

}  // namespace
}  // namespace localserver

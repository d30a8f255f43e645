/*
 * Runs the hall's whole login against the local servers: web login, profile, then the community
 * server, with good replies and with broken, late or missing ones. The fixture counts the
 * questions to the web services and gathers the log. `hall.told` collects a word for each stage
 * reached or failed, and the tests compare it to see both what happened and that nothing else did.
 * After each test the fixture demands that no refusal is left over and that no secret stands in
 * the log.
 */
#include <gmock/gmock.h>

#include "base/WholeFile.h"
#include "hall/community/messages/QuickGame.h"
#include "hall/log/Log.h"
#include "hall/platform/crypto/Base64.h"
#include "hall/platform/text/Hex.h"
#include "localserver/testing/LocalHall.h"

namespace localserver {
namespace {

using namespace SorvGame;
using namespace std::chrono_literals;
using testing::ElementsAre;
using testing::IsEmpty;

std::string text(BytesView bytes) {
    return {bytes.begin(), bytes.end()};
}

class LoginTest : public testing::Test {
protected:
    LoginTest() {
        // The capture copies the server's own handler before it is replaced, so the wrapper counts
        // and then passes the question on.
        server.web.onRequest = [this, answer = server.web.onRequest](const WebQuestion& question) {
            ++questions;
            return answer(question);
        };
        hall::setLogSink([this](const hall::LogEntry& entry) { logged.append(entry.text).append("\n"); });
    }
    ~LoginTest() override {
        // The sink writes to `logged`, which is destroyed before the hall is, so it has to go
        // first.
        hall::setLogSink(nullptr);
        // A test that provokes refusals must take them out of the list with std::exchange, or it
        // fails here.
        EXPECT_THAT(server.refusals, IsEmpty());
        // With an empty log the search for secrets would prove nothing.
        EXPECT_NE(logged, "");
        for (const Player& player : server.world.players) {
            expectNotLogged(player.token);
            // Tokens are checked for all players of the world, keys and signatures only for those
            // who have a login at the server.
            const Login* login = server.logins.find(player.uin);
            if (!login) continue;
            expectNotLogged(login->webKey);
            // Each secret is searched for as raw bytes, in Base64 and in hex, the forms in which
            // it could slip into a log line.
            for (BytesView secret : {BytesView(login->signature), BytesView(std::span(login->key))}) {
                expectNotLogged(text(secret));
                expectNotLogged(base64_encode(secret));
                expectNotLogged(ZKGPlatform::BufferToHexString(secret));
            }
        }
    }

    void expectNotLogged(const std::string& secret) const {
        // An empty secret is found at position 0 and would fail, so whatever is passed here must
        // not be empty.
        EXPECT_EQ(logged.find(secret), logged.npos) << secret;
    }

    // Until the hall has asked for all that it wants, and the answers are in.
    void logInAndWait(std::string_view openId) {
        begin();
        hall.logIn(openId);
        // Two web questions, login and profile, and the first five of the seven messages that
        // GoesAllTheWay lists; the last two come only with Exit. The steps afterwards bring in the
        // answers still under way.
        EXPECT_TRUE(hall.stepUntil([&] { return questions >= 2 && server.community.heard.size() == 5; }))
            << hall.told;
        stepAWhile();
    }
    void begin() {
        hall.told.clear();
        server.community.heard.clear();
        questions = 0;
    }
    void stepAWhile() {
        // A fixed number, because there is often nothing to wait for: the tests use it to show
        // that nothing more happens.
        for (int i = 0; i < 100; ++i) hall.step();
    }
    std::string nick() const { return hall.hall().part<CZankLoginInfoImp>().GetNickName(); }

    // Declared before the hall, which is built on it and must be gone before it.
    LocalServer server;
    LocalHall hall{server};
    int questions = 0;  // to the web services
    std::string logged;
};

TEST_F(LoginTest, GoesAllTheWay) {
    for (const Player& player : server.world.players) {
        const bool isLurvi = player.family == Family::Lurvi;
        const LOGINTYPE types[] = {LOGINTYPE_LURVI, LOGINTYPE_ZANK, LOGINTYPE_ZANK_PC};
        // A Lurvi player gets subspan(0, 1), which is the Lurvi type alone. The others get
        // subspan(1, 2), both Zank types.
        for (LOGINTYPE type : std::span(types).subspan(!isLurvi, isLurvi ? 1 : 2)) {
            SCOPED_TRACE(player.openId);
            begin();
            hall.logIn(player, type);
            ASSERT_TRUE(hall.stepUntil([&] { return hall.isLoggedIn() && nick() == player.nick; }))
                << hall.told;
            EXPECT_EQ(hall.told.find("failed"), hall.told.npos) << hall.told;

            const Login& login = *server.logins.find(player.uin);
            EXPECT_EQ(hall.account.uin, player.uin);
            EXPECT_EQ(hall.account.key, login.key);
            EXPECT_EQ(hall.account.signature, login.signature);
            EXPECT_EQ(hall.login().GetBase64WebSKey(), login.webKey);
            EXPECT_EQ(hall.login().GetZankVipLevel(), isLurvi ? 0 : 2);

            hall.hall().Exit();
            // Exit adds two messages to the five of the login. Their order is checked too.
            ASSERT_TRUE(hall.stepUntil([&] { return server.community.heard.size() == 7; }));
            EXPECT_THAT(server.community.heard, ElementsAre(14700, 14702, 9907, 7301, 361, 7302, 14701));
        }
    }
}

TEST_F(LoginTest, WhatIsNoAcceptanceEndsInOneFailure) {
    auto faults = webFaults();
    faults["foreign key"] = [](WebAnswer good) {
        // The text searched for is 10 characters long, so this overwrites the first 8 characters
        // of the key itself. The reply stays well formed and its length unchanged.
        good.body.replace(good.body.find("\"enckey\":\"") + 10, 8, "AAAAAAAA");
        return good;
    };
    for (const auto& [name, fault] : faults) {
        SCOPED_TRACE(name);
        begin();
        server.login.fault = fault;
        hall.logIn("zank-gang");
        ASSERT_TRUE(hall.stepUntil([&] { return questions > 0; }));
        stepAWhile();
        // No reply ever comes in this case, so the failure needs the hall's clock to move on.
        if (name == "silent") hall.timers.advance(15s);
        ASSERT_TRUE(hall.stepUntil([&] { return hall.told.ends_with("stage2-failed "); }));
        stepAWhile();
        // A further minute, so that a late retry or a second failure would show up in `told`.
        hall.timers.advance(60s);
        stepAWhile();
        EXPECT_EQ(hall.told, "stage1 stage2-failed ");
        EXPECT_EQ(hall.account.uin, 0u);
        EXPECT_EQ(hall.account.key, CryptKey());
        EXPECT_THAT(hall.account.signature, IsEmpty());
    }
    EXPECT_THAT(server.community.heard, IsEmpty());
    // The failures must leave nothing behind that hinders a good login.
    server.login.fault = nullptr;
    logInAndWait("zank-gang");
}

TEST_F(LoginTest, TheServersRefuseWhoCannotProveHimself) {
    Player thief = server.world.players.front();
    thief.token = "guessed";
    hall.logIn(thief, LOGINTYPE_LURVI);
    ASSERT_TRUE(hall.stepUntil([&] { return hall.told == "stage1 stage2-failed "; }));
    EXPECT_THAT(std::exchange(server.refusals, {}), ElementsAre("login: wrong access token"));

    // A service with a key of its own. With its public key the hall encrypts for somebody else,
    // and the real login service cannot make sense of the question.
    LoginService other(server.world, server.logins, LoginService::makeKey());
    const std::string keyFile = (hall.folder / "other.key").string();
    base::replaceFile(keyFile, other.publicKey());
    hall.hall().SetPublicKeyPath(keyFile);
    hall.logIn("lurvi-ming");
    ASSERT_TRUE(hall.stepUntil([&] { return hall.told.ends_with("stage1 stage2-failed "); }));
    EXPECT_EQ(std::exchange(server.refusals, {}).size(), 1u);

    hall.hall().SetPublicKeyPath(hall.publicKey());
    logInAndWait("lurvi-ming");
    // Flipping one bit makes the signature wrong for certain, whatever it was. The login itself
    // was good, so it is the community server that has to notice.
    hall.account.signature.front() ^= 1;
    hall.logIn();
    hall.hall().part<CCommunityLink>().ConnectToLirraSvr();
    ASSERT_TRUE(hall.stepUntil([&] { return hall.told.ends_with("lost "); }));
    EXPECT_THAT(std::exchange(server.refusals, {}), ElementsAre("community: a wrong signature"));
}

TEST_F(LoginTest, ALateReplyChangesNothing) {
    const std::function<void()> interruptions[] = {
        [&] { hall.hall().CancelLoginProcess(); },
        [&] { hall.hall().Exit(); },
        [&] { hall.logIn("lurvi-hong"); },
    };
    // The order matters: the last interruption starts the login of lurvi-hong, which the end of
    // the test sees through.
    for (const auto& interrupt : interruptions) {
        begin();
        hall.logIn("lurvi-ming");
        // The question is counted as the server answers it, so at this moment the hall has not yet
        // read the reply.
        ASSERT_TRUE(hall.stepUntil([&] { return questions == 1; }));  // the reply is on its way
        interrupt();
        stepAWhile();
        EXPECT_NE(hall.account.uin, 10001u);
    }
    ASSERT_TRUE(hall.stepUntil([&] { return hall.isLoggedIn(); }));
    EXPECT_EQ(hall.account.uin, 10002u);
}

TEST_F(LoginTest, NothingLeavesWithoutAKeyFile) {
    const std::string keyFile = (hall.folder / "bad.key").string();
    for (const char* content : {"", "-----BEGIN RSA PUBLIC KEY-----\nAAAA\n-----END RSA PUBLIC KEY-----\n"}) {
        // In the first round nothing is written, so the file does not exist. In the second it
        // exists but holds no usable key.
        if (*content) base::replaceFile(keyFile, content);
        hall.hall().SetPublicKeyPath(keyFile);
        hall.logIn("lurvi-ming");
        stepAWhile();
        EXPECT_EQ(std::exchange(hall.told, ""), "stage1-failed ");
    }
    // `begin` has not run yet, so this counts from the start of the test: neither attempt sent
    // anything.
    EXPECT_EQ(questions, 0);
    hall.hall().SetPublicKeyPath(hall.publicKey());
    logInAndWait("lurvi-ming");
}

TEST_F(LoginTest, WithoutACommunityServerEachLoginTriesThreeTimes) {
    server.community.frames.goDown();
    server.profiles.fault = webFaults().at("silent");
    for (int i = 0; i < 2; ++i) {
        hall.told.clear();
        hall.logIn("lurvi-ming");
        ASSERT_TRUE(hall.stepUntil([&] { return hall.told.find("retry ") != hall.told.npos; }));
        // Second by second with steps in between, so that each new attempt can fail before the
        // clock moves on to the next.
        for (int seconds = 0; seconds < 10; ++seconds) {
            stepAWhile();
            hall.timers.advance(1s);
        }
        // The first try and two retries make three. The second round of the loop shows that the
        // count starts anew with each login.
        EXPECT_EQ(hall.told, "stage1 stage2 retry retry unreachable ");
    }
    // The same port as before, so the hall finds the server without being told again.
    server.community.frames.comeBack();
    logInAndWait("lurvi-ming");
    EXPECT_EQ(hall.told, "stage1 stage2 connected stage3 ready end ");
    server.community.frames.hangUpAll();
    ASSERT_TRUE(hall.stepUntil([&] { return hall.told.ends_with("lost "); }));
}

TEST_F(LoginTest, GoesOnWithoutAProfile) {
    // Lists nested 2000 deep, which a parser must refuse or survive without running out of stack.
    const std::string brackets = std::string(2000, '[') + std::string(2000, ']');
    auto faults = webFaults();
    faults["number"] = answerAlways("5");
    faults["page"] = answerAlways("<html></html>");
    faults["lists"] = answerAlways(R"({"lists":3,"profilelist":3})");
    faults["brackets"] = answerAlways(R"({"ret":0,"nickName":)" + brackets + "}");
    for (const char* openId : {"zank-gang", "lurvi-ming"}) {
        // First a login with a good profile, to learn the name that the broken ones must not
        // change.
        server.profiles.fault = nullptr;
        logInAndWait(openId);
        const std::string known = nick();
        EXPECT_NE(known, "");
        for (const auto& [name, fault] : faults) {
            SCOPED_TRACE(name);
            server.profiles.fault = fault;
            logInAndWait(openId);
            // Gives a silent profile service time to be given up; the login has to stay.
            hall.timers.advance(10s);
            EXPECT_TRUE(hall.isLoggedIn()) << hall.told;
            EXPECT_EQ(nick(), known);
        }
    }
}

TEST_F(LoginTest, AnotherPlayersLateProfileIsDropped) {
    hall.logIn("zank-gang");
    ASSERT_TRUE(hall.stepUntil([&] { return questions == 2; }));  // his profile is on its way
    hall.hall().Exit();
    // Set only after the first profile was answered. The second player's profile never comes, so a
    // nickname could only stem from the first player's late reply.
    server.profiles.fault = webFaults().at("silent");
    hall.logIn("zank-fang");
    // The count goes on from the first login: the third question is the new login, the fourth its
    // profile.
    ASSERT_TRUE(hall.stepUntil([&] { return questions == 4; }));
    stepAWhile();
    EXPECT_EQ(hall.account.uin, 10004u);
    EXPECT_EQ(nick(), "");
}

TEST_F(LoginTest, ThenTheHallFindsARoom) {
    logInAndWait("lurvi-ming");
    std::optional<AppQuickGameSvr::CRspRecommandRoom> found;
    CommunityRequests::CQuickSvrProtocolHandlerImp quickGame(hall.community().link(),
                                                             [&](const auto& reply) { found = reply; });
    const Room& room = server.world.rooms[1];
    // One scene that has a room and one that has none. For the second the reply still names the
    // scene, but carries an error, server 0 and room -1.
    for (std::uint32_t scene : {room.scene, 1u}) {
        // Otherwise the reply of the round before would end the wait at once.
        found.reset();
        EXPECT_TRUE(quickGame.request(quickGameRequest(hall.hall(), QuickGame::Scene, scene)));
        ASSERT_TRUE(hall.stepUntil([&] { return found.has_value(); }));
        const auto& result = found->stSearchResultInfo;
        EXPECT_EQ(result.dwSceneID, scene);
        EXPECT_EQ(result.iResultID == 0, scene == room.scene);
        EXPECT_EQ(result.nSvrID, scene == room.scene ? room.server : 0);
        EXPECT_EQ(result.nRoomID, scene == room.scene ? room.room : -1);
    }
}

}  // namespace
}  // namespace localserver

/*
 * Lets a host invite a friend and checks that both end up at the same table. The friend runs in a
 * forked process with a hall of his own and answers the invitation through `FriendsGame`; the host
 * and the server that is examined stay in the test's process. The test follows the friend by what
 * the server knows of him, and by whether his process is still alive.
 */
#include <gtest/gtest.h>
#include <sys/prctl.h>
#include <sys/wait.h>

#include <csignal>

#include "hall/appointments/Appointments.h"
#include "hall/community/messages/FriendIviteData.h"
#include "hall/game/GameProxyImp.h"
#include "hall/game/OtherMsgBlock.h"
#include "hall/platform/files/TestFile.h"
#include "hall/platform/text/Gbk.h"
#include "localserver/play/PlayingHall.h"

namespace localserver {
namespace {

using namespace SorvGame;

constexpr std::uint32_t kScene = 10087;
constexpr std::uint32_t kHost = 10001, kFriend = 10002;

// The friend's game takes the first invitation->
class FriendsGame final : public ITamboGame {
public:
    std::string inviter;

private:
    void OnGameMsg(BytesView) override {}
    void OnChatMsg(BytesView) override {}
    void OnOtherMsg(std::int32_t, BytesView) override {}
    void OnLirraMsg(std::int32_t type, BytesView block) override {
        if (type != 6) return;
        const auto invitation = readPayload<_FriendIviteData>(block);
        inviter = invitation->szNick;
        // The appointment goes back as it came: 64 bytes, beginning with the length field itself.
        Bytes appointment(64);
        std::memcpy(appointment.data(), &invitation->nDateIDLen, appointment.size());
        GetTamboHallInstance()->part<CGameProxyImp>().GetGameSite().SendLirraMsg(10, appointment);
    }
};

void logInWith(PlayingHall& hall, const Login& login) {
    hall.account.uin = login.player.uin;
    hall.account.key = login.key;
    hall.account.signature = login.signature;
    hall.hall().SetLoginType(login.type);
    hall.login().SetLoginInfo(login.player.openId, login.player.token, login.type);
    hall.logIn();
    hall.hall().part<CCommunityLink>().ConnectToLirraSvr();
}

// There is one hall in a process, so the friend has a process of his own.
[[noreturn]] void liveAsFriend(LocalServer& server, const Login& login, const std::string& expected,
                               const std::string& folder) {
    ::prctl(PR_SET_PDEATHSIG, SIGKILL);
    ::setenv("TMPDIR", folder.c_str(), 1);  // he is killed, and what he leaves behind goes with the test
    PlayingHall hall(server);
    FriendsGame game;
    hall.hall().part<CGameProxyImp>().SetIGamePtr(&game);
    logInWith(hall, login);
    const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(20);
    bool isSeated = false;
    // After sitting down he only keeps his hall running, so that he is still there when the test
    // looks.
    while (std::chrono::steady_clock::now() < end) {
        hall.stepHall();
        if (isSeated || hall.session().GetPlayerID() == std::uint32_t(-1)) continue;
        isSeated = true;
        hall.session().table().AutoSitDown();
        // Exit code 1 means a wrong or missing inviter, 2 that the time ran out. `_exit` skips the
        // exit handlers inherited from the test.
        if (game.inviter != expected) ::_exit(1);
    }
    ::_exit(2);
}

TEST(Invitation, LeadsAFriendToTheSameTable) {
    LocalServer server;
    const auto player = [&](std::uint32_t uin) {
        return *std::ranges::find(server.world.players, uin, &Player::uin);
    };
    // Begun before the fork, so that the test's server knows this login; in the child it would
    // change only the child's copy.
    const Login friends = server.logins.begin(player(kFriend), LOGINTYPE_LURVI);
    const std::string folder = TestFile("");
    const pid_t process = ::fork();
    // Forked before the test makes its own hall, as a process can have only one. The nick is
    // converted because the friend compares it with the bytes in the invitation.
    if (process == 0) liveAsFriend(server, friends, GBK_HELPER::UTF_8ToGB2312(player(kHost).nick), folder);

    PlayingHall hall(server);
    hall.logIn("lurvi-ming");
    const auto& nick = hall.hall().part<CZankLoginInfoImp>().GetNickName();
    // The friend must be connected to the community before he can be invited.
    ASSERT_TRUE(hall.stepUntil([&] { return !nick.empty() && server.community.frames.clientOf(kFriend); }));
    auto& appointments = hall.hall().part<CAppointments>();
    appointments.FireGetDateToEnterRoom(kScene);
    ASSERT_TRUE(hall.stepUntil([&] { return hall.session().GetPlayerID() != std::uint32_t(-1); }));
    hall.game.sitDown();
    // Without this wait, the host's table could still be null when the tables are compared.
    ASSERT_TRUE(hall.stepUntil([&] { return server.rooms.find(kHost)->table != nullptr; }));

    EXPECT_TRUE(appointments.ReqFriendInvite({.friendUin = kFriend}));
    EXPECT_TRUE(hall.stepUntil([&] {
        const auto* guest = server.rooms.find(kFriend);
        return guest && guest->table;
    }));
    const auto* guest = server.rooms.find(kFriend);
    // A missing guest counts as a null table, which differs from the host's, so the test fails
    // instead of crashing.
    EXPECT_EQ(guest ? guest->table : nullptr, server.rooms.find(kHost)->table);
    EXPECT_TRUE(server.refusals.empty()) << server.refusals.front();
    // 0 means that the child is still running; with a wrong nick he would have left with code 1.
    EXPECT_EQ(::waitpid(process, nullptr, WNOHANG), 0) << "he is there, and has read the nick";
    ::kill(process, SIGKILL);
    ::waitpid(process, nullptr, 0);
}

}  // namespace
}  // namespace localserver

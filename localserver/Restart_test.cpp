// What players have at the local servers, and what these say of it once they have ended and begun again.
#include <sys/prctl.h>
#include <sys/wait.h>

#include <csignal>
#include <future>
#include <random>

#include "clocks/TestClock.h"
#include "localserver/testing/PlayerLink.h"
#include "messages/community/DBAssistSvr.h"
#include "messages/community/LogicSvc_LayoutOperation.h"
#include "messages/community/LogicSvc_NewbieTask.h"
#include "messages/community/MailMsgPara.h"
#include "messages/community/Murnel.h"
#include "messages/community/QuerySingleMirrorMsgPara.h"
#include "messages/community/ZIVOActivity.h"
#include "messages/community/ZIVOBuyCoins.h"
#include "messages/community/ZIVODianQuanMarket.h"
#include "messages/community/ZIVOLoginReward.h"

namespace localserver {
namespace {

using namespace SorvGame;
using namespace std::chrono_literals;

// Every server in a test gets the same `world`, so differences between their answers come from the
// file or from what was done to them, not from the world.
class RestartTest : public testing::Test {
protected:
    // Runs after the test's own servers are gone, so the database is closed by then. A test that
    // made no folder is no trouble either.
    ~RestartTest() override { std::filesystem::remove_all(folder); }

    // The process number keeps test runs that go on side by side out of each other's files.
    const std::filesystem::path folder = testing::TempDir() + "restart-" + std::to_string(::getpid());
    const std::filesystem::path file = folder / "players.db";
    const World world = readWorld();
    const Player& me = world.players[1];  // whose picture has no address of ours
};

// All that a client asks when its player comes.
std::map<std::string, Bytes> askAll(LocalServer& server, const Player& player) {
    PlayerLink link(server, player);
    server.community.mail.pageSize = 50;
    const std::uint32_t uin = player.uin;
    std::map<std::string, Bytes> told;
    // Answers are kept as raw bytes under a label, so they can be compared without knowing the
    // record. Each label must be used once, or a later answer would hide an earlier one.
    const auto ask = [&](const char* what, std::int16_t command, std::uint8_t service, const auto& question) {
        told[what] = link.askForBytes(command, service, question);
    };
    ask("profile", 16033, 160,
        LogicSvc_PersonalInfo::CReqQueryInfoByBitflag{.dwUin = uin, .llQueryFlag = 0xFFFF});
    ask("bag", 15903, 160, DBAssistSvr::CReqGetItemInfo{.dwUin = uin});
    ask("tasks", 19700, 197, Murnel::CReqGetQuestInfoPara{.ullUin = uin});
    ask("mail", 11001, 110, PostSvr::CReqFetchMsg{.dwM_unUin = uin});
    ask("friends", 12799, 160, Murnel::CReqGetGameFriendPara{.dwUin = uin});
    ask("gifts", 24002, 160, MailMsgPara::CReqFetchGiftMailLimit{.dwM_uiUin = uin});
    ask("sign-in", 16084, 160, link.signedBy(ZIVOLoginReward::CReqLoginReward{.iCmdID = 1}));
    ask("tutorial", 16090, 160, LogicSvc_NewbieTask::CReqUpdateNewbieTask{.dwUin = uin});
    LogicSvc_LayoutOperation::CReqChessboardLayout formations{.dwUin = uin};
    formations.choose_stReqData(1);
    ask("formations", 16096, 160, formations);
    ZIVODianQuanMarket::CReqDQMarketPara market{.dwUin = uin, .iCmdID = 1};
    market.set_szTransparent("40");
    ask("coupon market", 16095, 160, market);
    ask("money paid", 16001, 160, ZIVOActivity::CReqCommonAccPayActivity{.dwUin = uin, .iCmdID = 1});
    QuerySingleMirrorMsgPara::CReqSingleMirrorInfo mirror;
    mirror.set_Uin({&uin, 1});
    ask("open to others", 9914, 160, mirror);
    // Two refusals would be equal as well, so a question the server turns down has to fail here
    // and not pass as unchanged.
    EXPECT_THAT(server.refusals, testing::IsEmpty());
    return told;
}

TEST_F(RestartTest, EverythingIsAsItWas) {
    // Time is in the test's hand, so what depends on it can't differ merely because one server was
    // asked later.
    clocks::TestClock clock;
    std::map<std::string, Bytes> before;
    // The yardstick for `before`: a server without a file, asked and ended before the others
    // begin.
    const auto fresh = [this] {
        LocalServer server(world);
        return askAll(server, me);
    }();
    {
        LocalServer server(world, file);
        auto& community = server.community;
        askAll(server, me);
        community.property.take(me.uin, {Currency::Diamonds, 30});
        community.property.give(me.uin, 2007030002, 7);
        community.players.played(me.uin, Mode::Flip, true, 12);
        community.players.matches.count(me.uin, 1);
        community.players.join(me.uin, "ZANKVIP");
        community.mail.send(me.uin, {.title = "新的信", .items = {{Letter::Item::Coins, 2004000003, 5}}});
        community.people.apply(20007, me.uin, "你好");
        community.signIn.of(me.uin) = {.ofWeek = 3, .ofMonth = 9, .lastDay = SignIn::today()};
        community.tutorials.progress(me.uin, NewbieTasks::Zozuv) = 2;
        community.formations.of(me.uin)[0].szLayout[0] = 1;
        community.recharge.pay(me.uin, 60);
        PlayerLink link(server, me);
        link.tell(24001, 160,
                  MailMsgPara::CReqPresentGiftToFriend{.dwM_uiUin = me.uin, .dwM_uiDstUin = 20001});
        link.tell(
            9915, 160,
            QuerySingleMirrorMsgPara::CReqSetSingleMirrorInfo{.dwUin = me.uin, .iElementFieldValue = 1});
        ZIVODianQuanMarket::CReqDQMarketPara refresh{.dwUin = me.uin, .iCmdID = 3};
        refresh.set_szTransparent("40");
        link.tell(16095, 160, refresh);
        // Taken last, when all changes are in; the server then ends with the block, before the
        // next one opens the file.
        before = askAll(server, me);
    }
    LocalServer server(world, file);
    const auto after = askAll(server, me);
    for (const auto& [what, told] : before) {
        EXPECT_EQ(after.at(what), told) << what;
        // Without this, the equality above could hold for something that was never stored. A
        // question added to `askAll` therefore needs a change in the block above that alters its
        // answer.
        EXPECT_NE(fresh.at(what), told) << what << " has never changed";
    }
}

// --- kills

// The servers in a process of their own, which can be killed.
class ServerProcess {
public:
    // Returns only when the servers are up: the child sends its key through the pipe once they are
    // built, and the parent waits for it. The server is made after the fork, so it belongs to the
    // child alone.
    ServerProcess(const World& world, const std::filesystem::path& file, const Player& player) {
        int ends[2];
        if (::pipe(ends)) throw std::runtime_error("no pipe");
        process_ = ::fork();
        if (process_ == 0) {
            ::prctl(PR_SET_PDEATHSIG, SIGKILL);
            LocalServer server(world, file);
            const PlayerLink::Key key = PlayerLink::keyOf(server, player);
            // Leaves by `_exit`, so the child doesn't run the exit handlers it inherited from the
            // test process.
            if (::write(ends[1], &key, sizeof key) != sizeof key) ::_exit(1);
            for (;;) server.Update(1s);
        }
        ::close(ends[1]);
        // If the child dies first, the read ends with 0 bytes and this throws. That works because
        // the parent has closed its own writing end; otherwise it would wait for ever.
        if (::read(ends[0], &key, sizeof key) != sizeof key)
            throw std::runtime_error("the servers don't start");
        ::close(ends[0]);
    }
    // A copy would kill and await the same process a second time.
    ServerProcess(const ServerProcess&) = delete;
    ServerProcess& operator=(const ServerProcess&) = delete;
    ~ServerProcess() {
        // Harmless if the test has killed the process already: until it is waited for below, its
        // number can't pass to another process.
        kill();
        ::waitpid(process_, nullptr, 0);
    }
    // Only sends the signal and leaves the waiting to the destructor, so another thread may call
    // it on a const object.
    void kill() const { ::kill(process_, SIGKILL); }

    PlayerLink::Key key{};

private:
    pid_t process_ = -1;
};

// He buys coins for diamonds until the servers are killed. What he was told has happened, and what he was not told has
// happened whole or not at all.
TEST_F(RestartTest, AKillTakesNothingBack) {
    // At 10 diamonds a purchase, 100 000 are enough for 10 000 purchases, 200 for each of the 50
    // rounds.
    constexpr std::int32_t kPrice = 10, kCoins = 1000, kKills = 50;
    std::int32_t diamonds = 100'000;
    std::int64_t coins = 0;
    {
        LocalServer server(world, file);
        server.community.property.of(me.uin).diamonds = diamonds;
        coins = server.community.property.of(me.uin).coins;
        // Committed and closed before the first child opens the file, so each round starts from
        // known sums.
        server.database.commit();
    }
    std::mt19937 random(1);
    for (int i = 0; i < kKills; ++i) {
        const ServerProcess servers(world, file, me);
        PlayerLink link(servers.key, me);
        const auto buy = [&link](std::int32_t amount) {
            return link.ask<ZIVOBuyCoins::CRspBuyCoins>(
                16081, 160, link.signedBy(ZIVOBuyCoins::CReqBuyCoins{.iBuyCoins = amount}));
        };
        const auto now = buy(1);  // is not for sale
        ASSERT_TRUE(now);
        // At most one purchase can be in doubt, the one whose answer never came. If 99 980 was the
        // last sum told and the server now says 99 970, that purchase was stored, and the coins
        // must have grown by 1000. The two checks below catch one changed without the other.
        if (now->iLeftDiamond != diamonds) diamonds -= kPrice, coins += kCoins;  // not told any more
        ASSERT_EQ(now->iLeftDiamond, diamonds);
        ASSERT_EQ(now->llLeftCoins, coins);

        // Declared after `servers`, so it is destroyed first; its destructor waits for the thread,
        // which still uses `servers`.
        std::future<void> killer;
        // Ends when no answer comes, which is how the kill is noticed.
        while (const auto told = buy(kCoins)) {
            diamonds = told->iLeftDiamond;
            coins = told->llLeftCoins;
            if (killer.valid()) continue;
            // Started after the first purchase that was answered, so every round has one that must
            // survive. The delay, 0 to 19 999 microseconds, is drawn here and not in the new
            // thread, which keeps `random` to one thread.
            killer = std::async(std::launch::async, [&servers, after = random() % 20'000] {
                std::this_thread::sleep_for(std::chrono::microseconds(after));
                servers.kill();
            });
        }
        ASSERT_TRUE(killer.valid()) << "he could buy nothing";
    }
}

}  // namespace
}  // namespace localserver

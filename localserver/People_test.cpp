// Two players who log in are to each other what the servers tell them, and what the other one answers.
#include "clocks/TestClock.h"
#include "localserver/testing/PlayerLink.h"
#include "messages/community/AppStatusSvr.h"
#include "messages/community/MailMsgPara.h"
#include "messages/community/Murnel.h"
#include "messages/community/PostSvr.h"

namespace localserver {
namespace {

using namespace std::chrono_literals;
using namespace AppStatusSvr;

// Each helper opens a link of its own for one question and drops it on return, so no link outlives
// the step that needed it.
struct PeopleTest : testing::Test {
    enum Operation { Apply = 1, Accept = 2, Delete = 4, RejectAll = 6 };

    std::vector<std::uint32_t> friendsOf(const Player& player) {
        PlayerLink link(server, player);
        const auto lists = link.ask<Murnel::CRspGetGameFriendPara>(
            12799, 160, Murnel::CReqGetGameFriendPara{.dwUin = player.uin});
        const auto uins = lists->stGameUinList.list_UinList();
        // Copied out, because the record that holds the list ends with this function.
        return {uins.begin(), uins.end()};
    }
    // Asks both sides and expects them to agree; the result is ming's view. A disagreement is
    // reported, but the test goes on.
    bool areFriends() {
        const bool isHis = std::ranges::count(friendsOf(ming), hong.uin) > 0;
        EXPECT_EQ(std::ranges::count(friendsOf(hong), ming.uin) > 0, isHis);
        return isHis;
    }
    int operate(const Player& player, std::int16_t operation, std::uint32_t peer) {
        PlayerLink link(server, player);
        return link
            .ask<Murnel::CRspOperGameFriendPara>(
                12798, 160, Murnel::CReqOperGameFriendPara{.nOperType = operation, .dwPeerUin = peer})
            ->iResult;
    }
    CPlayerBaseInfo seen(const Player& player) {
        PlayerLink link(server, ming);
        CReqQueryPlayerBaseInfo question{.dwUin = ming.uin, .iReqFlag = 1};
        question.set_UinList({{player.uin}});
        // One player was asked about, so the answer is the first entry.
        return link.ask<CRspQueryPlayerBaseInfo>(14721, 160, question)->astPlayerInfoList[0];
    }
    int invite(const Player& player) {
        PlayerLink link(server, ming);
        return link
            .ask<CRspGroupInvite>(14715, 160, CReqGroupInvite{.dwUin = ming.uin, .dwDstUin = player.uin})
            ->iResultID;
    }

    // Declared before the server, so the clock is in place when the server is built and goes only
    // after it.
    clocks::TestClock clock;
    LocalServer server;
    // These refer into `server.world`, so they have to be declared after the server, and the world
    // must hold both accounts.
    const Player& ming = *server.world.findPlayer(Family::Lurvi, "lurvi-ming");
    const Player& hong = *server.world.findPlayer(Family::Lurvi, "lurvi-hong");
};

TEST_F(PeopleTest, AreFriendsOnceBothWantIt) {
    EXPECT_EQ(operate(ming, Apply, hong.uin), 0);
    EXPECT_FALSE(areFriends());
    EXPECT_NE(operate(ming, Accept, hong.uin), 0) << "she hasn't asked";
    // Takes no particular peer, hence the 0; afterwards ming's first application has to be gone,
    // or his second one would prove nothing.
    operate(hong, RejectAll, 0);
    EXPECT_EQ(server.community.people.applicationBy(ming.uin, hong.uin), "") << "he may ask again";
    operate(ming, Apply, hong.uin);
    operate(hong, Accept, ming.uin);
    EXPECT_TRUE(areFriends());
    operate(ming, Delete, hong.uin);
    EXPECT_FALSE(areFriends());
    operate(ming, Apply, hong.uin);
    // Nobody sends Accept here: an application that meets one from the other side is enough.
    operate(hong, Apply, ming.uin);
    EXPECT_TRUE(areFriends()) << "each has asked the other";
    EXPECT_NE(operate(ming, Apply, ming.uin), 0);
}

TEST_F(PeopleTest, WhoIsAwayIsNotInvited) {
    constexpr int kAway = 0, kOnline = 1, kLastSeen = 3;
    EXPECT_EQ(seen(hong).iState, kAway);
    EXPECT_NE(invite(hong), 0);
    {
        // Hong counts as online only while this link is open, so what is expected of her presence
        // has to stay inside the block.
        PlayerLink link(server, hong);
        link.tell(14705, 147, CReqGetServerTime{});
        EXPECT_EQ(seen(hong).iState, kOnline);
        EXPECT_EQ(invite(hong), 0);
    }
    // The server runs once between the end of hong's link and the jump of the clock. Her last
    // moment is thus expected at the near side of the jump, 20 * 60 = 1200 s before the present.
    server.Update(1ms);
    clock += 20min;
    EXPECT_EQ(seen(hong).iState, kAway);
    EXPECT_EQ(seen(hong).Value[kLastSeen], clocks::seconds() - 20 * 60);
    clock.set(2'200'000'000'000);  // behind 2038
    // The clock now stands at 2 200 000 000 s, past 2 147 483 647, the greatest signed 32-bit
    // number. The field is signed, so a moment that late would read as negative; taken as unsigned
    // it still compares as later.
    EXPECT_GT(std::uint32_t(seen(hong).Value[kLastSeen]), 1'767'225'600u);
}

TEST_F(PeopleTest, AGiftLiesInTheOthersMailbox) {
    PlayerLink(server, ming)
        .ask<MailMsgPara::CRspPresentGiftToFriend>(
            24001, 160,
            MailMsgPara::CReqPresentGiftToFriend{
                .dwM_uiUin = ming.uin, .iM_iItemID = 2004000003, .dwM_uiDstUin = hong.uin});
    const auto mail = PlayerLink(server, hong).ask<PostSvr::CRspFetchMsg>(
        11001, 110, PostSvr::CReqFetchMsg{.dwM_unUin = hong.uin});
    // The letter's contents are a record packed into a byte field of the message, so they are
    // unpacked separately.
    const auto letter =
        gemlo_pdx::readPush<PostSvr::JQMailMessage>(mail->list_astM_astMsg()[0].bytes_szM_acMsgPara());
    EXPECT_EQ(letter->dwSenderUin, ming.uin);
    EXPECT_EQ(letter->list_astExtPara()[1].text_szContent(), "小明");
}

// The client shows no drawings from the web.
TEST_F(PeopleTest, HaveFacesThatCanBeShown) {
    for (const Person& person : server.world.people) {
        if (person.picture.empty()) continue;
        // Files are kept by bare name, so only the last part of the address counts: `faces/a.png`
        // is looked up as `a.png`.
        const auto file = server.world.files.find(std::filesystem::path(person.picture).filename());
        ASSERT_NE(file, server.world.files.end()) << person.nick;
        EXPECT_TRUE(file->second.starts_with("\x89PNG")) << person.nick;
    }
}

}  // namespace
}  // namespace localserver

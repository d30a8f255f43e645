// What the servers tell a player of himself: who is new, who is VIP, and what he has bought for each day.
#include "clocks/TestClock.h"
#include "localserver/testing/PlayerLink.h"
#include "messages/community/CPdxTLVUtil.h"
#include "messages/community/LogicSvc_NewbieTask.h"
#include "messages/community/MailMsgPara.h"
#include "messages/community/Murnel.h"
#include "messages/community/Pellor.h"
#include "messages/community/ZIVOBuyCard.h"
#include "messages/community/ZIVOVip.h"

namespace localserver {
namespace {

using namespace LogicSvc_PersonalInfo;
using SorvGame::Bytes;
using namespace std::chrono_literals;

class PlayersTest : public testing::Test {
protected:
    // The first account of that kind. The world must hold at least one, since the result is
    // followed without a look at the end.
    const Player& accountOf(bool isNew) const {
        return *std::ranges::find(server.world.players, isNew, &Player::isNew);
    }
    // The section of a profile that travels under this tag.
    static Bytes section(PlayerLink& link, std::uint32_t uin, QueryInfoBitflag flag, std::uint16_t tag) {
        // Empty bytes stand for three cases alike: no answer, a list that can't be decoded, and a
        // tag that isn't in it. A found value is copied, because `list` ends with the function.
        const auto profile = link.ask<CRspQueryInfoByBitflag>(
            16033, 160, CReqQueryInfoByBitflag{.dwUin = uin, .llQueryFlag = flag});
        CPdxTLVUtil list;
        if (!profile || list.initTLVDecodeBuffer(profile->bytes_szTLVBuf()) != 0) return {};
        const auto value = list.FetchTlvData(tag);
        return value ? Bytes(value->begin(), value->end()) : Bytes();
    }
    static TLVRSPQueryPlayInfo playInfo(PlayerLink& link, std::uint32_t uin) {
        // The section has to be there and readable, as the result is followed straight away; this
        // suits only players whose profile carries it.
        return *gemlo_pdx::readPush<TLVRSPQueryPlayInfo>(section(link, uin, BIT_FLAG_QUERY_PLAYER_INFO, 5));
    }
    clocks::TestClock clock;
    LocalServer server;
};

TEST_F(PlayersTest, WhoIsNewHasAllBeforeHim) {
    const Player& beginner = accountOf(true);
    PlayerLink link(server, beginner);
    auto info = playInfo(link, beginner.uin);
    EXPECT_EQ(info.iPlayerLvl, 1);
    // One sum for four figures: as none should be below 0, a total of 0 means that each is 0.
    EXPECT_EQ(info.llExp + info.iTotalGame + info.iWinGame + info.iVipLvl, 0);
    // One fetch brings one page, so the page is made large enough for the check below to see more
    // than the newest letters.
    server.community.mail.pageSize = 50;
    const auto mail =
        link.ask<PostSvr::CRspFetchMsg>(11001, 110, PostSvr::CReqFetchMsg{.dwM_unUin = beginner.uin});
    for (const PostSvr::TMsg& letter : mail->list_astM_astMsg()) {
        const auto body = gemlo_pdx::readPush<PostSvr::JQMailMessage>(letter.bytes_szM_acMsgPara());
        constexpr int kReportOfAGame = 3;
        EXPECT_NE(body->nMailType, kReportOfAGame);
    }

    constexpr std::int32_t kWon = 1;
    link.tell(16090, 160,
              LogicSvc_NewbieTask::CReqUpdateNewbieTask{.dwUin = beginner.uin, .iFinnishedFlag = kWon});
    // The level comes from finishing the tutorial alone, as no game has been counted yet.
    EXPECT_EQ(playInfo(link, beginner.uin).iPlayerLvl, 3) << "he may play what he has learned";
    server.community.players.played(beginner.uin, Mode::TwoPlayers, true, 10);
    // The level ends at 4, yet `llExp` below is 10, from the game: the 200 learned here don't show
    // in it.
    server.community.players.learn(beginner.uin, 200);
    info = playInfo(link, beginner.uin);
    EXPECT_EQ(info.iPlayerLvl, 4);
    EXPECT_EQ(info.llExp, 10);
    EXPECT_EQ(info.iTotalGame, 1);
}

TEST_F(PlayersTest, VipPlayersHearHowManyDaysTheyHaveCome) {
    const Player& me = accountOf(false);
    PlayerLink link(server, me);
    const auto days = [&] {
        return link
            .ask<ZIVOVip::CRspVipEventPara>(16088, 160,
                                            ZIVOVip::CReqVipEventPara{.dwUin = me.uin, .iCmdID = 2})
            ->iIntervalDays;
    };
    EXPECT_EQ(days(), 1);
    // Asked again on the same day, the count must not move; it counts days, not questions.
    EXPECT_EQ(days(), 1);
    clock += 24h;
    EXPECT_EQ(days(), 2);
}

TEST_F(PlayersTest, HisProfileTellsWhereHeStartedTheGame) {
    const Player& me = accountOf(false);
    PlayerLink link(server, me);
    link.tell(19604, 160, Pellor::CReqUpdatePlayerOnlineStatus{.ullUin = me.uin, .chStatus = 5});
    // The status 5 travels as a two-byte number with the high byte first, hence 0, 5.
    EXPECT_EQ(section(link, me.uin, BIT_FLAG_QUERY_ONLINE_STATUS, 10), Bytes({0, 5}));
}

TEST_F(PlayersTest, AMonthCardBringsCoinsEveryDayAndIsSoldAgainOnlyAfterIt) {
    constexpr std::int32_t kCard = 2008020001, kTask = 2005040001;
    const Player& me = accountOf(false);
    // A reference to the live estate, so diamonds and coins read through it show what the requests
    // below have done.
    Estate& his = server.community.property.of(me.uin);
    his.diamonds = 1000;
    PlayerLink link(server, me);
    const auto buy = [&] {
        return link
            .ask<ZIVOBuyCard::CRspBuyCard>(16082, 160,
                                           link.signedBy(ZIVOBuyCard::CReqBuyCard{.iCardType = kCard}))
            ->iResult;
    };
    // Measures the purse before and after instead of trusting the answer, so a refused claim shows
    // as 0.
    const auto claim = [&] {
        const std::int64_t before = his.coins;
        link.ask<Murnel::CRspGetQuestPrize>(16083, 160,
                                            link.signedBy(Murnel::CReqGetQuestPrize{.iQuestID = kTask}));
        return his.coins - before;
    };
    const auto daysLeft = [&] {
        // The product is 19700, the command for the list of tasks.
        const auto tasks = link.ask<Murnel::CRspGetQuestInfoPara>(
            197 * 100, 197, Murnel::CReqGetQuestInfoPara{.ullUin = me.uin});
        const auto daily = tasks->list_astDailyList();
        // The task has to be listed even for a player without a card, since the search result is
        // used as it is. Its `iFinishedNum` holds the days that are left, 30 right after the
        // purchase.
        return std::ranges::find(daily, kTask, &Murnel::CQuestInfoDetail::iQuestID)
            ->astCondList[0]
            .iFinishedNum;
    };
    EXPECT_EQ(daysLeft(), 0);
    EXPECT_EQ(claim(), 0);
    EXPECT_EQ(buy(), 0);
    EXPECT_EQ(daysLeft(), 30);
    EXPECT_EQ(claim(), 1500);
    EXPECT_EQ(claim(), 0) << "once a day";
    clock += 24h;
    EXPECT_EQ(claim(), 1500);
    // Refused while the card runs. The 750 below show that it cost nothing: 1000 less 250 for the
    // first card only.
    EXPECT_NE(buy(), 0);
    EXPECT_EQ(his.diamonds, 750);
    // With the day added above this makes 30 days since the purchase. The card paid from day 0 to
    // day 29, so the claim brings nothing and a new card can be bought.
    clock += 29 * 24h;
    EXPECT_EQ(claim(), 0);
    EXPECT_EQ(buy(), 0);
}

}  // namespace
}  // namespace localserver

/*
 * Tests the mailbox in two ways. `MailTest` hands made-up answers straight to the manager and
 * checks mails, claims and the order of notices without a server. `MailOnlineTest` logs in to a
 * test server and steps until answers arrive, which covers repeated requests, a lost line and
 * mails that come later. The helpers of the first pack bodies as the manager expects to unpack
 * them, so its parsing is tested along the way.
 */
#include <gmock/gmock.h>

#include "game/bridge/testing/OnlineTest.h"
#include "game/models/mail/MailBoxManager.h"
#include "game/models/player/PlayerModel.h"
#include "game/notices/Mail.h"
#include "messages/community/MailMsgPara.h"
#include "messages/testing/Bytes.h"

namespace game {
namespace {

using messages::testing::packed;
using testing::ElementsAre;
using testing::IsEmpty;

constexpr std::uint32_t kMe = 10001;
constexpr std::int32_t kUnread = 1, kRead = 2, kFromFriend = 4;

struct MailTest : engine::StageTest {
    MailTest() {
        // The shared models are dropped before and after each test, so no mail or claim is carried
        // over.
        releaseShared();
        box().Init();
        for (const auto* notice :
             {&NOTIFY_MAILQUEUEARRIVED, &NOTIFY_MAILJIEGUOARRIVED, &NOTIFY_ALLMAILSGOODS})
            engine::notices().observe(&ear, *notice,
                                      [this, notice] { told += notice->name + std::string(" "); });
    }
    ~MailTest() override { releaseShared(); }

    static MailBoxManager& box() { return MailBoxManager::GetInstance(); }
    // The kind defaults to 1, which isn't a friend's, so the mail falls under the system tab.
    static PostSvr::TMsg entry(std::int32_t id, std::uint32_t state, std::int32_t kind = 1,
                               const PostSvr::JQMailMessage& body = {}) {
        PostSvr::TMsg entry{.iM_iMsgID = id, .iM_iMsgSubServiceType = kind, .dwM_uiMsgStat = state};
        entry.set_szM_acMsgPara(packed(body));
        return entry;
    }
    static void page(std::initializer_list<PostSvr::TMsg> entries, bool more = false) {
        auto page = std::make_unique<PostSvr::CRspFetchMsg>();
        page->iM_iResultID = 0;
        for (const PostSvr::TMsg& entry : entries) page->add_astM_astMsg() = entry;
        // True becomes 1, which tells the manager to wait for another page.
        page->iM_iReserver = more;
        box().OnCommandDataRecv({SC_TAMBOHALL_FETCH_MAIL, *page});
    }
    static void answer(std::int32_t id, std::int32_t result, const PostSvr::JQMailMessageResult& items = {}) {
        MailMsgPara::CRspRecevieOneMail reply{.iM_iResult = result, .dwM_unUin = kMe, .iM_iMsgID = id};
        // Items are packed for a success alone, as the manager doesn't unpack them after a
        // refusal.
        if (result == 0) reply.set_szM_ucTransparent(packed(items));
        box().OnCommandDataRecv({SC_TAMBOHALL_OPERATE_MAIL, reply});
    }
    static std::vector<std::int32_t> ids() {
        std::vector<std::int32_t> ids;
        for (const Mail& mail : box().GetMails()) ids.push_back(mail.id);
        return ids;
    }

    engine::Ref ear;
    std::string told;
};

TEST_F(MailTest, ReadsWhateverTheServerMayWrite) {
    auto full = std::make_unique<PostSvr::JQMailMessage>();
    full->nMailType = Mail::WithItems;
    full->set_szMailTitle(std::string(128, 't'));
    // Backslash and n are two characters here. They come back as one line break, so the content
    // gets shorter by one.
    full->set_szMailContent("one\\ntwo" + std::string(712, 'c'));
    // As a signed number this count is -5.
    full->add_astAttachment() = {MailItem::Item, 2007000013, 0xFFFFFFFB};
    auto gift = std::make_unique<PostSvr::JQMailMessage>();
    gift->dwSenderUin = 20001;
    // The first text stays empty, because the friend's name is looked for in the second.
    gift->add_astExtPara();
    gift->add_astExtPara().set_szContent("黄老将");
    auto game = std::make_unique<PostSvr::JQMailMessage>();
    // 7 is none of the named kinds, so the mail has to be read like a game's record.
    game->nMailType = 7;
    PostSvr::TMsg broken = entry(3, kUnread);
    // The length no longer fits the packed body. Mail 3 can't be unpacked and is left out, while
    // mail 4 behind it still gets in.
    broken.iM_iMsgParaLen = 5;
    page({entry(1, kUnread, 1, *full), entry(2, kRead, kFromFriend, *gift), broken,
          entry(4, kRead, 1, *game)});

    const auto& mails = box().GetMails();
    ASSERT_THAT(ids(), ElementsAre(1, 2, 4));
    EXPECT_EQ(mails[0].title, std::string(128, 't'));
    EXPECT_EQ(mails[0].content, "one\ntwo" + std::string(712, 'c'));
    EXPECT_EQ(mails[0].items[0].count, 0) << "the server owes nothing";
    EXPECT_TRUE(mails[1].isFromFriend);
    EXPECT_EQ(mails[1].friendName, "黄老将");
    EXPECT_TRUE(mails[2].game) << "an unknown kind";
    EXPECT_EQ(mails[2].game->outcome, "");
}

TEST_F(MailTest, ManyPagesAreOneBox) {
    // More is to come, so the box stays empty to the outside and no notice is posted.
    page({entry(1, kRead), entry(2, kUnread, kFromFriend)}, true);
    EXPECT_THAT(ids(), IsEmpty());
    page({entry(2, kUnread, kFromFriend), entry(3, kUnread)});
    EXPECT_THAT(ids(), ElementsAre(1, 2, 3)) << "a page of an earlier answer is no second mail";
    EXPECT_EQ(told, "NOTIFY_MAILQUEUEARRIVED ");
    EXPECT_EQ(box().GetUnreadCount(MailTab::System), 1);
    EXPECT_EQ(box().GetUnreadCount(MailTab::Friends), 1);
    EXPECT_TRUE(box().HaveUnread());
    // A single last page is a whole box: it replaces the three mails instead of joining them.
    page({entry(3, kRead)});
    EXPECT_THAT(ids(), ElementsAre(3));
    EXPECT_FALSE(box().HaveUnread());

    PostSvr::CNtfMoneyChangeMsg news;
    box().OnCommandDataRecv({SC_TAMBOHALL_MAIL_REMIND, news});
    EXPECT_TRUE(box().HaveUnread()) << "something has come that he has not fetched yet";
    // An empty page without a failure is an empty box, not a refusal. Taking it also ends the
    // news.
    page({});
    EXPECT_FALSE(box().HaveUnread());
}

TEST_F(MailTest, KnowsWhoIsOnlineByTwoHundredPlaces) {
    // 199 is the last of the 200 places. 200 and -1 lie outside and are ignored, so their players
    // are told to be at 0, like anyone without a place.
    for (const auto& [uin, index] : {std::pair{20001u, 7}, {20002u, 199}, {20003u, 200}, {20004u, -1}})
        box().setPlayerOnlineUinToIndex(uin, index);
    const auto places = [&] {
        std::vector<int> places;
        for (std::uint32_t uin = 20001; uin <= 20004; ++uin)
            places.push_back(box().getPlayerOnlineIndexByUin(uin));
        return places;
    };
    EXPECT_THAT(places(), ElementsAre(7, 199, 0, 0));
    box().forgetPlayer();
    EXPECT_THAT(places(), ElementsAre(0, 0, 0, 0));
}

TEST_F(MailTest, AFullBoxIsCut) {
    // Five pages of 30 begin at 0, 30, 60, 90 and 120. The last has `first < 120` false and closes
    // the box with 150 unread mails, of which 101 stay.
    for (int first = 0; first < 150; first += 30) {
        auto page = std::make_unique<PostSvr::CRspFetchMsg>();
        page->iM_iResultID = 0;
        for (int id = first; id < first + 30; ++id) page->add_astM_astMsg() = entry(id, kUnread);
        page->iM_iReserver = first < 120;
        box().OnCommandDataRecv({SC_TAMBOHALL_FETCH_MAIL, *page});
    }
    EXPECT_EQ(box().GetUnreadCount(MailTab::System), 101);
    EXPECT_EQ(ids().size(), 101u);
}

// The answer names its mail. Whatever the player has done since, no other one changes.
TEST_F(MailTest, AnAnswerChangesItsMail) {
    page({entry(1, kUnread), entry(2, kUnread), entry(3, kUnread), entry(4, kUnread)});
    told.clear();
    PostSvr::JQMailMessageResult items;
    // The last field is the state: 0 for the coins, which were delivered, and 1 for the item,
    // which therefore counts 0.
    items.add_astAttachment() = {MailItem::Coins, 2004000003, 500, 0};
    items.add_astAttachment() = {MailItem::Item, 2007000013, 3, 1};

    answer(3, 0, items);
    EXPECT_THAT(ids(), ElementsAre(1, 2, 4));
    ASSERT_EQ(box().GetClaim().items.size(), 2u);
    EXPECT_EQ(box().GetClaim().items[0].count, 500);
    EXPECT_EQ(box().GetClaim().items[1].count, 0) << "it could not be delivered";
    // A refusal empties the claim's items and leaves mail 2 unread.
    answer(2, 7);
    EXPECT_EQ(box().GetClaim().result, 7);
    EXPECT_THAT(box().GetClaim().items, IsEmpty());
    EXPECT_TRUE(box().GetMail(2)->isUnread);
    // A success without items marks mail 1 as read but keeps it.
    answer(1, 0);
    EXPECT_FALSE(box().GetMail(1)->isUnread);
    // No such mail is in the box. The manager asks for a new box and changes none of those it has,
    // yet the notice is posted as usual.
    answer(99, 0);
    EXPECT_EQ(told,
              "NOTIFY_MAILJIEGUOARRIVED NOTIFY_MAILJIEGUOARRIVED NOTIFY_MAILJIEGUOARRIVED "
              "NOTIFY_MAILJIEGUOARRIVED ");
    // Mails 2 and 4 are left: 1 has been read and 3 is gone.
    EXPECT_EQ(box().GetUnreadCount(MailTab::System), 2);

    MailMsgPara::CRspRecevieOneMail broken{.iM_iMsgID = 2};
    // With a negative length the items can't be unpacked. The answer ends there, without a notice
    // and without touching mail 2.
    broken.nM_shTransparentLen = -5;
    told.clear();
    box().OnCommandDataRecv({SC_TAMBOHALL_OPERATE_MAIL, broken});
    EXPECT_EQ(told, "");
    EXPECT_TRUE(box().GetMail(2)->isUnread);
}

// --- with the community server

struct MailOnlineTest : OnlineTest {
    MailOnlineTest() {
        PlayerModel::GetInstance().Init();
        box.Init();
        logIn("lurvi-ming");
        // Requests need the community link, so the test waits for it before it asks for the box.
        EXPECT_TRUE(stepUntil([&] { return hall().part<SorvGame::CCommunityLink>().isInUse(); }));
        PlayerModel::GetInstance().SetMyUin(kMe);
        box.sendRequestToMail();
        // The second request finds the first still open and isn't sent, which is why the server
        // has heard 11001 just once.
        box.sendRequestToMail();
        EXPECT_TRUE(box.GetListNews().isAsked);
        EXPECT_TRUE(stepUntil([&] { return !box.GetListNews().isAsked; }));
        EXPECT_EQ(std::ranges::count(server.community.heard, 11001), 1);
    }
    // Read mails are passed over. The pointer leads into the box and dies with the next one.
    const Mail* find(std::string_view title) {
        const auto& mails = box.GetMails();
        const auto mail = std::ranges::find_if(
            mails, [title](const Mail& mail) { return mail.title == title && mail.isUnread; });
        return mail == mails.end() ? nullptr : &*mail;
    }

    MailBoxManager& box = MailBoxManager::GetInstance();
};

TEST_F(MailOnlineTest, WhatHasBeenTakenStaysTaken) {
    const std::int64_t coins = server.community.property.of(10001).coins;
    ASSERT_EQ(box.GetMails().size(), server.world.letters.size());
    const Mail* present = find("新兵见面礼");
    ASSERT_TRUE(present);
    // The number is kept, since the mail is about to leave the box.
    const std::int32_t id = present->id;

    box.sendRequestGoods(id);
    // 100 is the state before any claim, so any other result is an answer.
    ASSERT_TRUE(stepUntil([&] { return box.GetClaim().result != 100; }));
    EXPECT_EQ(box.GetClaim().result, 12) << "such a mail needs his payment account";
    box.sendRequestGoods(id, true);
    // Asked twice in a row, but the open claim keeps the second back. The server hears 25001 twice
    // in all, once without and once with payment, and the 1000 coins come once.
    box.sendRequestGoods(id, true);
    ASSERT_TRUE(stepUntil([&] { return box.GetClaim().result == 0; }));
    EXPECT_EQ(server.community.property.of(10001).coins, coins + 1000);
    EXPECT_FALSE(box.GetMail(id));
    EXPECT_EQ(std::ranges::count(server.community.heard, 25001), 2);

    server.community.mail.refusal = 10;
    box.sendRequestAllMailsGoods(MailTab::Friends);
    ASSERT_TRUE(stepUntil([&] { return box.GetClaim().result == 10; }));
    // Nothing is dropped after a refusal.
    EXPECT_EQ(box.GetUnreadCount(MailTab::Friends), 3);
    server.community.mail.refusal = 0;
    // A refused claim fetches the box, too. The test waits for it, so that the next wait is for
    // the next box.
    ASSERT_TRUE(stepUntil([&] { return !box.GetListNews().isAsked; }));
    box.sendRequestAllMailsGoods(MailTab::Friends);
    // The claim is answered before the box it asks for, so both have to be waited for.
    ASSERT_TRUE(stepUntil([&] { return box.GetClaim().result == 0 && !box.GetListNews().isAsked; }));
    EXPECT_EQ(box.GetClaim().items.size(), 3u);
    EXPECT_EQ(box.GetUnreadCount(MailTab::Friends), 0);
    EXPECT_GT(box.GetUnreadCount(MailTab::System), 0);
    EXPECT_FALSE(box.GetMail(id));
    EXPECT_THAT(server.refusals, IsEmpty());
}

TEST_F(MailOnlineTest, WhoHasLostTheLineMayAskAgainAtOnce) {
    const std::int32_t present = find("新兵见面礼")->id;
    // Each request is made twice, as an impatient player would. The list of what was heard is
    // cleared first, so that the counts are those of this round.
    const auto ask = [&] {
        server.community.heard.clear();
        box.sendRequestToMail();
        box.sendRequestGoods(present, true);
        box.sendRequestToMail();
        box.sendRequestGoods(present, true);
        return stepUntil([&] { return server.community.hasHeard(25001); });
    };
    // The server hears but doesn't answer, so both requests stay open until the line is cut.
    server.community.isSilent = true;
    ASSERT_TRUE(ask());
    auto& session = hall().part<SorvGame::CGameHallProtocolManagerImp>();
    session.DoSimulatorDisconnect();
    frames(2);
    // Losing the line has closed the open request. Were it still open, the second round would send
    // nothing.
    EXPECT_FALSE(box.GetListNews().isAsked);
    hall().part<SorvGame::CCommunityLink>().ConnectToLirraSvr();
    ASSERT_TRUE(stepUntil([&] { return session.IsBaseProtocolValid(); }));
    ASSERT_TRUE(ask());
    // One request for the new line: the old one no longer blocks it, and the repeated one is still
    // held back.
    EXPECT_EQ(std::ranges::count(server.community.heard, 11001), 1);
}

TEST_F(MailOnlineTest, WhatIsClaimedFromFriendsLeavesTheOtherMails) {
    const int others = box.GetUnreadCount(MailTab::System);
    // Without a new box, the friends' mails can vanish by the manager's own doing alone.
    server.community.frames.onReply = [](std::int16_t command, auto send) {
        if (command != 11001) send();  // and the new box doesn't come
    };
    box.sendRequestAllMailsGoods(MailTab::Friends);
    ASSERT_TRUE(stepUntil([&] { return box.GetClaim().result == 0; }));
    EXPECT_EQ(box.GetUnreadCount(MailTab::Friends), 0);
    EXPECT_EQ(box.GetUnreadCount(MailTab::System), others);
}

TEST_F(MailOnlineTest, ANewMailIsTold) {
    // The friends' mails are cleared first, so that the one sent below is the only one counted at
    // the end.
    box.sendRequestAllMailsGoods(MailTab::Friends);
    ASSERT_TRUE(stepUntil([&] { return box.GetClaim().result == 0 && !box.GetListNews().isAsked; }));
    server.community.mail.send(kMe, {.from = 20001, .items = {{1, 2004000003, 200}}});
    server.community.mail.send(kMe, {.title = "好消息"});
    // Sending it on the server changes nothing here until the box is fetched.
    EXPECT_FALSE(find("好消息"));
    // With an empty box and no news, `HaveUnread` can turn true again through the reminder, before
    // any mail is here.
    box.forgetPlayer();
    EXPECT_FALSE(box.HaveUnread());
    ASSERT_TRUE(stepUntil([&] { return box.HaveUnread(); }));
    box.sendRequestToMail();
    ASSERT_TRUE(stepUntil([&] { return find("好消息"); }));
    EXPECT_EQ(box.GetUnreadCount(MailTab::Friends), 1);
}

}  // namespace
}  // namespace game

/*
 * Drives the list of mails and the screens opened from it. deliver() sends a whole box as answer
 * 11001 and answer() sends the result for one mail as 25001. The tests open the list, send such
 * answers, tap widgets by name and read back what is visible. Received items are caught before
 * their screen opens, and only their counts are kept. Both helpers let 0.1 seconds pass after the
 * answer, so expectations may follow them directly; a bare World::answer() has no such pause.
 */
#include <gmock/gmock.h>

#include "engine/ui/RichText.h"
#include "game/bridge/testing/World.h"
#include "game/config/ConfigLoadModel.h"
#include "game/models/player/PlayerModel.h"
#include "game/screens/mail/MailPopUp.h"
#include "game/screens/mail/MailUILayer.h"
#include "game/shell/screens/ScreenTest.h"
#include "game/shell/screens/ways/Everywhere.h"
#include "game/shell/screens/ways/Items.h"
#include "game/shell/screens/ways/Mail.h"
#include "game/shell/widgets/KMHelper.h"
#include "game/text/StringParser.h"
#include "messages/community/MailMsgPara.h"
#include "messages/testing/Bytes.h"

namespace game {
namespace {

using namespace engine;
using messages::testing::packed;
using testing::ElementsAre;
using testing::IsEmpty;

// The defaults make {7} an unread system mail with the title "mail7" and no content. title is
// built from id, which works because id is declared first. The tests initialise by position, so
// the order of the members matters to them as well.
struct Written {
    std::int32_t id;
    int type = Mail::Text;
    bool isRead = false, isFromFriend = false;
    std::string title = "mail" + std::to_string(id), content{};
};

// The test is the mail server.
struct MailScreenTest : ScreenTest, World {
    MailScreenTest() {
        frame({1136, 640});  // the world is a new one
        ConfigLoadModel::GetInstance().Init();
        PlayerModel::GetInstance().SetMyUin(10001);
        box.Init();
        logInToSilence();
        // Takes the place of the screen of received items. Counts are appended as they come, so a
        // test sees what was shown and also whether it was shown twice.
        addScreen(ways::ItemsReceived, [this](const ReceivedItems& received) {
            for (const ItemCount& item : received.items) items.push_back(item.count);
            return true;
        });
    }

    // Each mail is packed into the parameter bytes of its own entry. An empty list is still a
    // proper answer, with its result set to 0, and stands for a box without mails.
    void deliver(const std::vector<Written>& mails) {
        auto page = std::make_unique<PostSvr::CRspFetchMsg>();
        page->iM_iResultID = 0;
        for (const Written& mail : mails) {
            auto body = std::make_unique<PostSvr::JQMailMessage>();
            body->nMailType = std::int16_t(mail.type);
            body->set_szMailTitle(mail.title);
            body->set_szMailContent(mail.content);
            if (mail.type == Mail::WithItems) body->add_astAttachment() = {MailItem::Item, 2007000013, 1};
            // The first extra parameter stays empty and the title goes into the second, so the
            // order of these two calls decides its place.
            body->add_astExtPara();
            body->add_astExtPara().set_szContent(mail.title);
            PostSvr::TMsg& entry = page->add_astM_astMsg();
            // This assigns the whole entry, so the packed body has to be set after it or it would
            // be overwritten.
            entry = {.iM_iMsgID = mail.id,
                     .iM_iMsgSubServiceType = mail.isFromFriend ? 4 : 1,
                     .dwM_uiMsgStat = mail.isRead ? 2u : 1u};
            entry.set_szM_acMsgPara(packed(*body));
        }
        World::answer(11001, *page);
        seconds(0.1f);
    }
    // Each number in counts becomes one attachment: {5} is a single item five times, not five
    // items. Without counts the reply brings nothing.
    void answer(std::int32_t id, std::int32_t result, std::vector<std::uint32_t> counts = {}) {
        PostSvr::JQMailMessageResult given;
        for (const std::uint32_t count : counts)
            given.add_astAttachment() = {MailItem::Item, 2007000013, count, 0};
        MailMsgPara::CRspRecevieOneMail reply{.iM_iResult = result, .iM_iMsgID = id};
        reply.set_szM_ucTransparent(packed(given));
        World::answer(25001, reply);
        seconds(0.1f);
    }

    // Gives "" while the hint is hidden, so a text left in the invisible widget can't pass for a
    // shown one.
    std::string whyEmpty() {
        return shows("Text_haveMailTips") ? textOf(mail->find("Text_haveMailTips/Text")) : "";
    }
    // ASSERT_TRUE leaves only this function, not the test that called it. After a Hide() the tests
    // call this again before they use mail.
    void open() {
        mail = openScreen<MailUILayer>();
        ASSERT_TRUE(mail);
    }
    Node* list(bool friends = false) {
        return mail->find(friends ? "ListView_mail_friend" : "ListView_mail_system");
    }
    std::vector<std::string> titles(bool friends = false) {
        std::vector<std::string> titles;
        const auto* rows = cast<ListView>(list(friends));
        for (int i = 0; i < rows->count(); ++i) titles.push_back(textOf(find(rows->item(i), "Text_title")));
        return titles;
    }
    bool shows(std::string_view widget) { return mail->find(widget)->visible(); }
    std::string toast() const { return textOf(km::KMHelper::findComponent<RichText>(scene)); }
    // The row is counted in the list that is visible now: the friends' list if it is shown,
    // otherwise the system list.
    void tapRow(int row) {
        tap(*find(cast<ListView>(list(shows("ListView_mail_friend")))->item(row), "Button_bg"));
        seconds(0.3f);
    }

    MailBoxManager& box = MailBoxManager::GetInstance();
    MailUILayer* mail = nullptr;
    std::vector<int> items;  // received
};

// Unread system mail wins: in the fourth box both lists have some, and the system list opens. The
// friends' list opens when only it has unread mail, or when it alone has mail at all, as in the
// fifth box.
TEST_F(MailScreenTest, OpensWhereSomethingWaits) {
    const struct {
        std::vector<Written> mails;
        bool isFriends, redSystem, redFriends, isEmpty;
    } kBoxes[] = {
        {{}, false, false, false, true},
        {{{1, 1, true}}, false, false, false, false},
        {{{1, 1, true}, {2, 1, false, true}}, true, false, true, false},
        {{{1}, {2, 1, false, true}}, false, true, true, false},
        {{{2, 1, true, true}}, true, false, false, false},
    };
    for (const auto& expected : kBoxes) {
        open();
        deliver(expected.mails);
        EXPECT_EQ(shows("ListView_mail_friend"), expected.isFriends);
        EXPECT_EQ(shows("Image_system_red_point"), expected.redSystem);
        EXPECT_EQ(shows("Image_friend_red_point"), expected.redFriends);
        EXPECT_EQ(shows("Text_haveMailTips"), expected.isEmpty);
        // The button goes with unread mail in either list, so it is hidden for the second and the
        // fifth box although they hold mails.
        EXPECT_EQ(shows("Button_receive"), expected.redSystem || expected.redFriends);

        tap(*mail->find("Button_friend"));
        // Mail 7 is unread in the system list, which would win on a fresh opening. Staying with
        // the friends shows that a later answer doesn't choose the list again.
        deliver({{7}, {8, 1, false, true}});
        EXPECT_TRUE(shows("ListView_mail_friend")) << "a new box leaves him where he is";
        mail->Hide();
        frames();
    }
}

TEST_F(MailScreenTest, WhatIsKnownIsShownAndElseWhyThereIsNothing) {
    const std::string none = game::textOf("MailNone"), isOnItsWay = game::textOf("ListOnItsWay");
    // Sends the message as it is constructed, without the result 0 that deliver() sets.
    const auto refuse = [] {
        World::answer(11001, *std::make_unique<PostSvr::CRspFetchMsg>());
        seconds(0.1f);
    };
    // With nothing known, the hint tells waiting from failure. Once mail1 has come it outlives the
    // screen and a refused request, and only an empty box brings the hint back, now with the text
    // for no mails.
    open();
    EXPECT_EQ(whyEmpty(), isOnItsWay);
    refuse();
    EXPECT_EQ(whyEmpty(), game::textOf("ListDidNotCome"));
    deliver({{1}});
    mail->Hide();
    frames();
    open();
    EXPECT_THAT(titles(), ElementsAre("mail1")) << "before the next answer";
    refuse();
    EXPECT_THAT(titles(), ElementsAre("mail1"));
    deliver({});
    EXPECT_EQ(whyEmpty(), none);
}

// Each answer finds its mail, wherever the player is by then, and what it brings is shown once.
TEST_F(MailScreenTest, AnswersChangeTheirMails) {
    open();
    deliver({{1, Mail::WithItems}, {2, Mail::WithItems}, {3}, {4, Mail::WithItems, false, true}});
    // Row 1 of the system list is mail 2; mail 4 is from a friend and not in this list.
    tapRow(1);
    ASSERT_TRUE(isOpen(UI_TYPE_HAVE_ANNEX_MAIL));
    tap(*UIManager::GetInstance().GetUILayer(UI_TYPE_HAVE_ANNEX_MAIL)->find("Button_receive"));
    frames();
    EXPECT_FALSE(isOpen(UI_TYPE_HAVE_ANNEX_MAIL));
    // The answer for mail 2 comes while the other list is shown, so it has to be matched by its id
    // and not by the visible row.
    tap(*mail->find("Button_friend"));
    answer(2, 0, {5});
    EXPECT_THAT(items, ElementsAre(5));
    tap(*mail->find("Button_system"));
    EXPECT_THAT(titles(), ElementsAre("mail1", "mail3"));

    // Cleared first, so that the request for the box made on opening can't satisfy the check. An
    // answer with id 0 must lead to a new request 11001.
    server.community.heard.clear();
    answer(0, 0);  // it doesn't say which one
    EXPECT_TRUE(stepUntil([this] { return server.community.hasHeard(11001); }));

    // Result 7 is a refusal although it carries an item. The 9 must not reach items, and mail 1
    // must stay in the list.
    answer(1, 7, {9});
    EXPECT_EQ(toast(), textOf("mail_xianzhi"));
    EXPECT_THAT(titles(), ElementsAre("mail1", "mail3"));
    answer(3, 0);
    EXPECT_THAT(items, ElementsAre(5)) << "nothing of the refused one";
    EXPECT_THAT(titles(), ElementsAre("mail1", "mail3")) << "a text that has been read stays";

    tap(*mail->find("Button_friend"));
    // Mail 4 is the only one from a friend. Tapping it sends the request without opening the mail
    // first, and the reply removes it, which leaves this list empty.
    tapRow(0);
    EXPECT_TRUE(isOpen(UI_TYPE_LOADING)) << "a gift comes at once";
    answer(4, 0, {200});
    EXPECT_THAT(items, ElementsAre(5, 200));
    EXPECT_THAT(titles(true), IsEmpty());
    EXPECT_FALSE(shows("Image_friend_red_point"));
    EXPECT_TRUE(shows("Text_haveMailTips"));
}

// More gifts than the screen of received items has places for.
TEST_F(MailScreenTest, ManyGiftsAreAddedUp) {
    // Three gifts are shown one by one, while forty of 200 become a single entry of 40 * 200 =
    // 8000.
    const struct {
        int gifts;
        std::vector<int> shown;
    } kCases[] = {{3, {200, 200, 200}}, {40, {8000}}};
    for (const auto& [gifts, shown] : kCases) {
        open();
        deliver({{1, Mail::Text, false, true}});
        // The counts of the first case would otherwise still be there for the second.
        items.clear();
        auto reply = std::make_unique<MailMsgPara::CRspRecevieAllMail>();
        for (int i = 0; i < gifts; ++i) reply->add_astM_szAttachments() = {MailItem::Coins, 0, 200, 0};
        World::answer(25002, *reply);
        // No time passes after the answer, so the items have to be shown while it is being
        // handled.
        EXPECT_EQ(items, shown);
        mail->Hide();
        frames();
    }
}

TEST_F(MailScreenTest, ATouchBesideItClosesIt) {
    open();
    seconds(6);  // until nobody waits for the mails any more
    // The first point lies on the screen itself. The second is 30 from the left edge of the frame
    // and lies beside it.
    tap(Vec2{900, 100});
    EXPECT_TRUE(isOpen(UI_TYPE_MAIL));
    tap(Vec2{30, 320});
    EXPECT_FALSE(isOpen(UI_TYPE_MAIL));
}

// The type alone decides which screen opens. A mail being read must also survive an empty box that
// no longer contains it.
TEST_F(MailScreenTest, EachKindIsReadInItsWay) {
    open();
    constexpr std::pair<int, eUIType> kKinds[] = {{Mail::Text, UI_TYPE_PURE_TEXT_MAIL},
                                                  {Mail::WithItems, UI_TYPE_HAVE_ANNEX_MAIL},
                                                  {7, UI_TYPE_GAME_RECORD_MAIL}};
    for (const auto& [type, screen] : kKinds) {
        closeMails();
        deliver({{1, type}});
        tapRow(0);
        EXPECT_TRUE(isOpen(screen)) << type;
        deliver({});  // a new box, while it is read
        EXPECT_TRUE(isOpen(screen));
    }
    // The mail of the last round is still open here, so hiding the list has to take it along.
    mail->Hide();
    for (const auto& [type, screen] : kKinds) EXPECT_FALSE(isOpen(screen));
}

TEST_F(MailScreenTest, LongTextsAreCutBetweenCharacters) {
    // Each of these characters takes three bytes in UTF-8, so the twelve make 36 bytes. The row
    // cuts them to ten and adds dots, while the opened mail cuts at 30 bytes and adds none.
    std::string han, long601 = std::string(601, 'x');
    for (int i = 0; i < 12; ++i) han += "军";
    open();
    deliver({{1, Mail::Text, false, false, han, "一行\\n两行\\n三行"},
             {2, Mail::Text, false, false, "短", long601}});
    std::string ten;
    for (int i = 0; i < 10; ++i) ten += "军";
    EXPECT_THAT(titles(), ElementsAre(ten + "...", "短"));
    // The content arrives with a backslash and an n as two characters. The row turns them into a
    // line break and keeps the first two of the three lines.
    EXPECT_EQ(textOf(find(cast<ListView>(list())->item(0), "Text_content")), "一行\n两行");

    tapRow(0);
    Screen* text = UIManager::GetInstance().GetUILayer(UI_TYPE_PURE_TEXT_MAIL);
    EXPECT_EQ(textOf(text->find("Text_title")), ten) << "30 bytes";
    text->Hide();
    frames();
    tapRow(1);
    text = UIManager::GetInstance().GetUILayer(UI_TYPE_PURE_TEXT_MAIL);
    // The four spaces before the x's make the count exact: with 201 of them the ending would not
    // match.
    EXPECT_TRUE(textOf(text->find("Text_content")).ends_with("    " + std::string(200, 'x') + ". . ."));
}

}  // namespace
}  // namespace game

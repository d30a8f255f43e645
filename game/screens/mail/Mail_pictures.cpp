/*
 * Describes a set of named views of the mailbox, each with a function that brings it about. Most
 * build a sample mail and open it above the mailbox. Those that show the lists in a certain state
 * open the mailbox, wait a moment and then tap a tab or change what the box holds.
 */
#include "engine/loop/Ticker.h"
#include "game/models/mail/MailBoxManager.h"
#include "game/notices/Mail.h"
#include "game/screens/mail/MailPopUp.h"
#include "game/shell/screens/Pictures.h"
#include "game/shell/screens/ways/Mail.h"

namespace game {
namespace {

// The other samples are copies of this one, so a change here shows in all of them. It is unread,
// so confirming it would send a request.
const Mail kLetter{.id = 1,
                   .isUnread = true,
                   .title = "系统维护公告",
                   .content = "服务器将于周四凌晨进行例行维护。\n敬请谅解。"};

void read(Mail mail) {
    openScreen(ways::Mail);
    openMail(mail);
}

void readLongText() {
    Mail mail = kLetter;
    mail.title = "关于举办春季军棋大赛暨老兵回营活动的通知";
    mail.content.clear();
    // Thirty lines of 32 or 33 bytes make 981 bytes, well over the 600 from which
    // MailPopUp::ShownContent shortens a text.
    for (int i = 1; i <= 30; ++i) mail.content += "第" + std::to_string(i) + "条：比赛友谊第一。\n";
    read(mail);
}

void readWithItems(int count) {
    Mail mail = kLetter;
    mail.kind = Mail::WithItems;
    mail.title = "赛季奖励";
    constexpr MailItem kItems[] = {{MailItem::Coins, 2004000003, 3000},
                                   {MailItem::Item, 2007030002, 7},
                                   {MailItem::Item, 2007000013, 1},
                                   {MailItem::Gift, 0, 2},
                                   {MailItem::Medal, 0, 5},
                                   {MailItem::Item, 2004000005, 20},
                                   {MailItem::Item, 1, 1},
                                   {MailItem::Item, 2099010001, 1}};
    // The count must lie between 0 and 8, as nothing checks it against the array. With 1 the item
    // stands in the middle at full size; with 8 the cells shrink.
    mail.items.assign(kItems, kItems + count);
    read(mail);
}

void readRecord(const char* scene, int won, std::vector<GameRecordMail::Reward> rewards) {
    // Made from an empty server message, after which the fields the layer shows are filled by
    // hand.
    GameRecordMail game{PostSvr::JQMailMessage{}};
    game.outcome = "1";
    game.sceneId = scene;
    game.time = "2026-12-23 20:15";
    game.coins = won;
    game.experience = 35;
    game.ownSide = {"小明", "千里走单骑的老将军"};
    game.otherSide = {"黄老将", "小燕"};
    game.rankPoints = 18;
    game.rewards = std::move(rewards);
    Mail mail = kLetter;
    mail.kind = Mail::GameRecord;
    mail.title = "对局战报";
    mail.game = game;
    read(mail);
}

// Once the servers have answered.
void openThen(void (*act)()) {
    openScreen(ways::Mail);
    // A fixed wait of 0.8 seconds and no real check for an answer. The act is a plain function
    // pointer, so lambdas passed here cannot capture anything.
    engine::ticker().once(&MailBoxManager::GetInstance(), "pictures", 0.8f, [act](float) { act(); });
}

void lookIntoEmptyBox() {
    const auto page = std::make_unique<PostSvr::CRspFetchMsg>();
    page->iM_iResultID = 0;
    // Hands the box a reply with only its result set, by the same path as a received one.
    MailBoxManager::GetInstance().OnCommandDataRecv({SC_TAMBOHALL_FETCH_MAIL, *page});
}

void loseBox() {
    MailBoxManager::GetInstance().forgetPlayer();
    // Posted by hand, so that the open mailbox draws itself anew after the box has been emptied.
    engine::notices().post(NOTIFY_MAILQUEUEARRIVED);
}

const Pictures kMail = {
    "mail",
    {
        {"system", opens(ways::Mail)},
        {"friends", [] { openThen([] { tap("Button_friend"); }); }},
        {"empty", [] { openThen(lookIntoEmptyBox); }},
        {"didn't come", [] { openThen(loseBox); }},
        {"text", [] { read(kLetter); }},
        {"long text", readLongText},
        {"one item", [] { readWithItems(1); }},
        {"eight items", [] { readWithItems(8); }},
        {"record", [] { readRecord("11087", 1200, {}); }},
        {"record with rewards",
         [] {
             // Three rewards fill all the labels. For timed items, 7 is shown as days and 600,
             // being over 500, as for ever.
             readRecord("21087", 1200, {{2004000005, 2}, {2007030002, 7}, {2007030001, 600}});
         }},
        {"record of a match",
         [] {
             readRecord("51087", 1, {{2004000005, 2}});
         }},
    },
};

}  // namespace
}  // namespace game

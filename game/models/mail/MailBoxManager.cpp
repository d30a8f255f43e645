/*
 * Keeps a copy of the player's mailbox and claims what lies in it. Pages of a fetched box gather
 * in `arriving_` and replace `mails_` in one go when the last one has come, so that screens don't
 * see half a box. Answers to claims change the local mails at once, or have the box fetched again,
 * or both; then purse and bag are asked for, listeners are told and the player sees the outcome.
 * Whatever changes `mails_` ends in `checkMailsState`, which renews the unread flag and posts its
 * notice.
 */
#include "game/models/mail/MailBoxManager.h"

#include <algorithm>
#include <ranges>

#include "game/bridge/community/CommunityCommands.h"
#include "game/log/Log.h"
#include "game/models/items/ItemModel.h"
#include "game/models/player/PlayerModel.h"
#include "game/notices/Mail.h"
#include "game/notices/Network.h"
#include "game/shell/screens/AtHome.h"
#include "game/shell/screens/TipsLayer.h"
#include "game/shell/screens/ways/Items.h"
#include "game/text/StringParser.h"
#include "messages/community/MailMsgPara.h"
#include "messages/runtime/Exchange.h"

namespace game {
namespace {

constexpr int kMostUnread = 101;

// A box that is too full is cut behind so many of a kind. What lies there comes once the player has cleared some away.
void limit(std::vector<Mail>& mails) {
    // One counter for each origin: false, the first, is the system's, true the friends'. Read
    // mails raise neither. With 150 unread ones from the system the search stops at the 101st,
    // which stays, and the 49 behind it go.
    int unread[2] = {};
    const auto last = std::ranges::find_if(mails, [&unread](const Mail& mail) {
        return mail.isUnread && ++unread[mail.isFromFriend] == kMostUnread;
    });
    if (last != mails.end()) mails.erase(last + 1, mails.end());
}

bool has(const std::vector<Mail>& mails, std::int32_t id) {
    return std::ranges::find(mails, id, &Mail::id) != mails.end();
}

template <class Items>
std::vector<MailItem> received(const Items& items) {
    std::vector<MailItem> all;
    // An item whose state isn't 0 keeps its row but counts 0, so a claim with nothing delivered is
    // still not an empty one.
    for (const auto& item : items)
        all.push_back({MailItem::Kind(item.nAttachmentType), std::int32_t(item.dwItemID),
                       item.iState == 0 ? std::max(std::int32_t(item.dwCount), 0) : 0});
    return all;
}

std::string refusalText(std::int32_t result) {
    constexpr std::int32_t kLimit = 7;
    if (result == kLimit) return textOf("mail_xianzhi");
    // 12 asks for the text "mail_huoqu12", 9 for "mail_huoquother".
    const bool isKnown = result >= 10 && result <= 13;
    return textOf("mail_huoqu" + (isKnown ? std::to_string(result) : "other"));
}

// One by one, as they have come. Where the screen has no room for so many, equal ones are added up.
std::vector<ItemCount> listOf(std::span<const MailItem> received) {
    constexpr std::size_t kPlaces = 12;
    std::vector<ItemCount> items;
    for (const ItemCount item : received | std::views::transform(countOf)) {
        const auto same = std::ranges::find(items, item.id, &ItemCount::id);
        // The number of items received decides, not that of the rows so far. Twelve times the same
        // coin gives twelve rows, thirteen times gives one with the sum. It is added in 64 bits
        // and capped, as two large counts would overflow 32.
        if (received.size() <= kPlaces || same == items.end())
            items.push_back(item);
        else
            same->count =
                std::int32_t(std::min<std::int64_t>(std::int64_t(same->count) + item.count, kForever));
    }
    return items;
}

}  // namespace

void MailBoxManager::Init() {
    NetModel::Init();
    // What lay in a mail may have come out, though the answer was lost with the line.
    engine::notices().observe(this, NOTIFY_ONRECONNECTINCHOOSEPLAYSCENE, [this] { sendRequestToMail(); });
}

std::span<const MailBoxManager::Route> MailBoxManager::routes() {
    static constexpr Route kRoutes[] = {
        route<SC_TAMBOHALL_FETCH_MAIL, &MailBoxManager::obtainMailData>,
        route<SC_TAMBOHALL_OPERATE_MAIL, &MailBoxManager::obtainMail, &MailBoxManager::OnNoGoods>,
        route<SC_TAMBOHALL_RECEVIE_ALL_MAIL, &MailBoxManager::obtainAllMail, &MailBoxManager::OnNoGoods>,
        route<SC_TAMBOHALL_MAIL_REMIND, &MailBoxManager::notifyMailRemind>,
    };
    return kRoutes;
}

// The claim goes back to 100, as if he had asked for nothing. The flags are cleared before the
// state is checked, since listeners read them when the notice comes.
void MailBoxManager::forgetPlayer() {
    mails_.clear();
    arriving_.clear();
    claim_ = {};
    online_ = {};
    isKnown_ = hasNews_ = false;
    checkMailsState();
}

// --- the box

void MailBoxManager::sendRequestToMail() {
    const bool isNew = request(CS_TAMBOHALL_FETCH_MAIL, {});
    if (isNew) arriving_.clear();  // else the pages of one may be on their way
}

ListNews MailBoxManager::GetListNews() const {
    // Between two pages the box still counts as asked for, because `arriving_` holds the first
    // ones.
    return {.isKnown = isKnown_, .isAsked = !arriving_.empty() || isOpen({CS_TAMBOHALL_FETCH_MAIL})};
}

void MailBoxManager::obtainMailData(const PostSvr::CRspFetchMsg& page) {
    for (const PostSvr::TMsg& entry : page.list_astM_astMsg()) {
        // The same mail can come twice, on pages of two answers. The first one read is kept.
        if (has(arriving_, entry.iM_iMsgID)) continue;
        if (auto mail = readMail(entry)) arriving_.push_back(*std::move(mail));
    }
    const bool isLast = page.iM_iReserver == 0;
    if (!isLast) return;
    // A failure with nothing gathered is a refusal. If some mails have come before it, they are
    // taken as the box. An empty box without a failure is taken, too, and clears the old one.
    const bool isRefused = page.iM_iResultID != 0 && arriving_.empty();
    if (!isRefused) takeBox();  // else what he has seen stays
    engine::notices().post(NOTIFY_MAILQUEUEARRIVED);
}

void MailBoxManager::takeBox() {
    // The exchange leaves `arriving_` empty. Otherwise the box would count as asked for, and the
    // next one would begin with these mails.
    mails_ = std::exchange(arriving_, {});
    limit(mails_);
    isKnown_ = true;
    hasNews_ = false;
    checkMailsState();
}

// The pointer leads into `mails_` and holds until the box is replaced or a mail is erased. Keep
// the id across a claim, not the pointer.
const Mail* MailBoxManager::GetMail(std::int32_t id) const {
    const auto mail = std::ranges::find(mails_, id, &Mail::id);
    return mail == mails_.end() ? nullptr : &*mail;
}

int MailBoxManager::GetUnreadCount(MailTab tab) const {
    return int(std::ranges::count_if(mails_, [tab](const Mail& mail) {
        return mail.isUnread && mail.isFromFriend == (tab == MailTab::Friends);
    }));
}

// `haveUnread_` is set nowhere else, so a change to `mails_` isn't seen until this has run. The
// notice goes out even if nothing is different.
void MailBoxManager::checkMailsState() {
    haveUnread_ = std::ranges::any_of(mails_, &Mail::isUnread);
    engine::notices().post(NOTIFY_HAVEMAIL_UNREAD);
}

void MailBoxManager::notifyMailRemind(const PostSvr::CNtfMoneyChangeMsg& change) {
    note("MailBoxManager::notifyMailRemind nM_shMoneyType = " + std::to_string(change.nM_shMoneyType));
    // The mail itself isn't here yet. The flag stands for it until a box is taken or the player is
    // forgotten.
    hasNews_ = true;
    checkMailsState();
}

// --- who is online

void MailBoxManager::setPlayerOnlineUinToIndex(std::uint32_t uin, int index) {
    if (index >= 0 && index < int(online_.size())) online_[std::size_t(index)] = uin;
}

int MailBoxManager::getPlayerOnlineIndexByUin(std::uint32_t uin) const {
    const auto place = std::ranges::find(online_, uin);
    return place == online_.end() ? 0 : int(place - online_.begin());
}

// --- what lies in the mails

void MailBoxManager::sendRequestGoods(std::int32_t id, bool paid) {
    request(CS_TAMBOHALL_OPERATE_MAIL,
            {.bPays = paid, .dwUin = PlayerModel::GetInstance().GetMyUin(), .iMsgID = id});
}

void MailBoxManager::sendRequestAllMailsGoods(MailTab tab) {
    // The tab goes along as its number, and `obtainAllMail` reads it back from the question.
    request(CS_TAMBOHALL_RECEVIE_ALL_MAIL, {.bPays = true, .iMsgServiceTag = std::int32_t(tab)});
}

bool MailBoxManager::IsClaimingAll() const {
    return isOpen({CS_TAMBOHALL_RECEVIE_ALL_MAIL});
}

void MailBoxManager::obtainMail(const MailMsgPara::CRspRecevieOneMail& reply) {
    // The whole claim is replaced, so a refusal doesn't show the items of an earlier success.
    claim_ = {.result = reply.iM_iResult};
    PostSvr::JQMailMessageResult result;
    if (claim_.result == 0) {
        if (result.unpack(reply.bytes_szM_ucTransparent()) != 0)
            return warn("MailBoxManager::obtainMail CRspRecevieOneMail* aMail unpack failure!!");
        note("MailBoxManager::obtainMail " + gemlo_pdx::summary(result));
        claim_.items = received(result.list_astAttachment());
        GetMail(reply.iM_iMsgID) ? settle(reply.iM_iMsgID) : sendRequestToMail();  // it may not say which
    }
    // Purse and bag are asked for after a refusal, too.
    ItemModel::AskWhatHeHas(SC_TAMBOHALL_OPERATE_MAIL);
    engine::notices().post(NOTIFY_MAILJIEGUOARRIVED);
    TellOfClaim();
}

// A mail that had something in it has done its work.
void MailBoxManager::settle(std::int32_t id) {
    // What has come out decides, not what the mail listed. With nothing received the mail stays
    // and is merely read; with anything it is erased. Both lists are changed, since a page already
    // gathered may hold the mail in its old state and would bring it back.
    const bool isEmpty = claim_.items.empty();
    for (auto* mails : {&mails_, &arriving_}) {
        const auto mail = std::ranges::find(*mails, id, &Mail::id);
        if (mail == mails->end()) continue;
        mail->isUnread = false;
        if (!isEmpty) mails->erase(mail);
    }
    checkMailsState();
}

// The rest stays, also when no new box comes.
void MailBoxManager::dropClaimed(MailTab tab) {
    std::erase_if(mails_, [tab](const Mail& mail) {
        // Mails without items stay, and so does the other tab.
        return !mail.items.empty() && mail.isFromFriend == (tab == MailTab::Friends);
    });
    checkMailsState();
}

void MailBoxManager::obtainAllMail(const MailMsgPara::CRspRecevieAllMail& reply, const Answer& answer) {
    claim_ = {.result = reply.iM_iResult};
    if (claim_.result == 0) {
        claim_.items = received(reply.list_astM_szAttachments());
        // The tab comes from the question. If none is at hand, nothing is dropped here and the box
        // asked for below sets it right.
        if (const auto* claim =
                answer.question ? answer.question->get(CS_TAMBOHALL_RECEVIE_ALL_MAIL) : nullptr)
            dropClaimed(MailTab(claim->iMsgServiceTag));
    }
    sendRequestToMail();
    ItemModel::AskWhatHeHas(SC_TAMBOHALL_RECEVIE_ALL_MAIL);
    engine::notices().post(NOTIFY_ALLMAILSGOODS);
    TellOfClaim();
}

void MailBoxManager::TellOfClaim() const {
    if (claim_.result != 0) return TipsLayer::showTips(refusalText(claim_.result));
    // A success without items, such as a mail that was just read, shows nothing.
    if (!claim_.items.empty()) openAtHome(ways::ItemsReceived, listOf(claim_.items));
}

// They may be his all the same: the box knows.
void MailBoxManager::OnNoGoods(const Unanswered& claim) {
    // A claim for a whole tab has no single mail, so `mail` is null and the player is told.
    const auto* one = claim.question.get(CS_TAMBOHALL_OPERATE_MAIL);
    const Mail* mail = one ? GetMail(one->iMsgID) : nullptr;
    if (mail && mail->items.empty()) return;  // he has only read it
    ItemModel::GetInstance().TellOfNoAnswer(claim);
    // A claim that was never sent can't have changed the box.
    if (claim.end != End::NotSent) sendRequestToMail();
}

}  // namespace game

/*
 * Keeps a box of letters for each player and lets him list them, open one or open all. Whoever
 * needs a box gets it from boxOf(), which fills it at the first use. open() and openAll() check
 * the claim, have take() mark the letter as read and hand its items to give_, and remove it only
 * after that. So isRead is what keeps items from being given twice, while letters without items
 * stay in the box. fetch() changes nothing in the letters and may send several replies to one
 * question.
 */
#include "localserver/community/Mailboxes.h"

#include <algorithm>
#include <ctime>

#include "clocks/Clocks.h"
#include "messages/community/MailMsgPara.h"

namespace localserver {
namespace {

using namespace PostSvr;

constexpr std::int32_t kFriends = 2;  // asked for, and how their letters are marked
constexpr std::int32_t kFriendLetter = 4, kLetter = 1;
constexpr std::int32_t kNothingThere = 11, kNoAccount = 12;
constexpr std::uint32_t kUnread = 1, kRead = 2;

bool isFromFriend(const Letter& letter) {
    return letter.from != 0;
}

// Their worth goes to the account by which the player pays.
bool needsAccount(const Letter& letter) {
    return std::ranges::any_of(letter.items, [](const Letter::Item& item) {
        return item.kind == Letter::Item::Gift || item.kind == Letter::Item::Other;
    });
}

std::string dateOf(std::time_t date) {
    char text[20];
    return {text, std::strftime(text, sizeof text, "%Y-%m-%d %H:%M", std::localtime(&date))};
}

// The prizes of a game: their number, eight ids and eight counts.
std::string prizesOf(const Letter::Game& game) {
    // Goes out as it lies in memory, 4 + 32 + 16 = 52 bytes without gaps, so the order and width
    // of these fields are the format itself. Places without a prize stay 0.
    struct {
        std::int32_t count = 0;
        std::int32_t ids[8] = {};
        std::int16_t counts[8] = {};
    } block;
    block.count = std::int32_t(game.prizes.size());
    for (std::size_t i = 0; i < std::min<std::size_t>(game.prizes.size(), 8); ++i) {
        block.ids[i] = std::int32_t(game.prizes[i].id);
        block.counts[i] = std::int16_t(game.prizes[i].count);
    }
    return {reinterpret_cast<const char*>(&block), sizeof block};
}

void write(JQMailMessage& body, const Letter::Game& game, std::int64_t date) {
    // A missing player becomes an empty text, so that what follows keeps its place: the parameters
    // have no names, just their order.
    const auto player = [&game](std::size_t i) { return i < game.players.size() ? game.players[i] : ""; };
    for (const std::string& text :
         {game.outcome, std::to_string(game.scene), dateOf(date), std::to_string(game.coins),
          std::to_string(game.experience), player(0), player(1), player(2), player(3),
          std::to_string(game.points), prizesOf(game)})
        body.add_astExtPara().set_szContent(text);
}

std::unique_ptr<JQMailMessage> bodyOf(const World& world, const Letter& letter, std::int64_t date) {
    enum Type { Text = 1, WithItems = 2, Record = 3 };
    auto body = std::make_unique<JQMailMessage>();
    // A game makes it a Record even if it has items, which are attached all the same.
    body->nMailType = letter.game ? Record : letter.items.empty() ? Text : WithItems;
    body->dwSenderUin = letter.from;
    body->set_szMailTitle(letter.title);
    body->set_szMailContent(letter.text);
    for (const Letter::Item& item : letter.items)
        body->add_astAttachment() = {std::int16_t(item.kind), item.id, item.count};
    if (letter.game) write(*body, *letter.game, date);
    // In a letter without a game the name is the second parameter, behind an empty one; in a
    // record both follow the eleven of write().
    if (const std::string_view sender = world.nickOf(letter.from); !sender.empty()) {
        body->add_astExtPara();
        body->add_astExtPara().set_szContent(sender);
    }
    return body;
}

}  // namespace

Mailboxes::Mailboxes(Database& database, const World& world, Commands& commands, FrameServer& frames,
                     Tell tell, Give give)
    : world_(world),
      frames_(frames),
      tell_(std::move(tell)),
      give_(std::move(give)),
      boxes_(database, "mail") {
    // fetch() replies through frames_ instead of returning a record, since one question may need
    // several answers.
    commands.on<CReqFetchMsg>({.shMsgID = 11001, .service = 110},
                              [this](const auto&, const auto& request) { fetch(request); });
    commands.on<MailMsgPara::CReqRecevieOneMail>({.shMsgID = 25001, .service = 160},
                                                 [this](const auto& claim) { return open(claim); });
    commands.on<MailMsgPara::CReqRecevieAllMail>({.shMsgID = 25002, .service = 160},
                                                 [this](const auto& claim) { return openAll(claim); });
}

Mailboxes::Box& Mailboxes::boxOf(std::uint32_t uin) {
    const auto [entry, isNew] = boxes_.try_emplace(uin);
    Box& box = entry->second;
    // Filled just once: otherwise letters that he has emptied would be back at the next question.
    if (!isNew) return box;
    for (const Letter& letter : world_.letters) {
        if (letter.isForPlayers && world_.isNew(uin)) continue;
        // The first letter gets 5001. One that is skipped for a new account uses up no id.
        box.letters.push_back({++box.lastId, letter, clocks::seconds() - letter.hoursAgo * 3600});
    }
    return box;
}

void Mailboxes::send(std::uint32_t uin, const Letter& letter) {
    Box& box = boxOf(uin);
    // In front, since fetch() sends the box in its order. If this is his first use of the box,
    // boxOf() has already put the letters of the world below it.
    box.letters.insert(box.letters.begin(), {++box.lastId, letter, clocks::seconds()});
    tell_(uin, 11015, gemlo_pdx::packRequest(CNtfMoneyChangeMsg{}).value());
}

// An empty box is one page, too.
void Mailboxes::fetch(const FrameServer::Request& request) {
    const std::vector<Entry>& box = boxOf(request.package.uin).letters;
    std::size_t sent = 0;
    do {
        auto page = std::make_unique<CRspFetchMsg>();
        page->iM_iResultID = 0;
        page->dwM_unUin = request.package.uin;
        // With 12 letters and a pageSize of 5 three replies go out, of 5, 5 and 2, and the flag
        // below is 1, 1 and 0. pageSize has to be at least 1, or sent would stand still and the
        // loop would not end.
        for (const std::size_t end = std::min(sent + pageSize, box.size()); sent < end; ++sent) {
            const auto& [id, letter, date] = box[sent];
            TMsg& entry = page->add_astM_astMsg();
            entry.iM_iMsgID = id;
            entry.iM_iMsgSubServiceType = isFromFriend(letter) ? kFriendLetter : kLetter;
            entry.dwM_uiMsgStat = letter.isRead ? kRead : kUnread;
            entry.iIReserver = std::int32_t(date);
            entry.set_szM_acMsgPara(gemlo_pdx::packRequest(*bodyOf(world_, letter, date)).value());
        }
        page->iM_iReserver = sent < box.size();
        frames_.reply(request, gemlo_pdx::packRequest(*page).value());
    } while (sent < box.size());
}

// A letter is read by that. One that had something in it is gone.
Mailboxes::Items Mailboxes::take(std::uint32_t uin, Entry& entry) {
    // Doesn't look whether the letter was read before: the callers must, or its items would be
    // given again. The items stay in the entry, where the callers see by them whether it has to
    // go.
    entry.letter.isRead = true;
    for (const Letter::Item& item : entry.letter.items) give_(uin, item);
    return entry.letter.items;
}

MailMsgPara::CRspRecevieOneMail Mailboxes::open(const MailMsgPara::CReqRecevieOneMail& claim) {
    // The result begins as refusal, and a more exact reason replaces it: with refusal 7 an unknown
    // letter still gives 11, and one that could have been opened gives 7.
    MailMsgPara::CRspRecevieOneMail reply{
        .iM_iResult = refusal, .dwM_unUin = claim.dwM_unUin, .iM_iMsgID = claim.iM_iMsgID};
    std::vector<Entry>& box = boxOf(claim.dwM_unUin).letters;
    const auto entry = std::ranges::find(box, claim.iM_iMsgID, &Entry::id);
    if (entry == box.end() || entry->letter.isRead)
        reply.iM_iResult = kNothingThere;
    else if (needsAccount(entry->letter) && claim.nM_shTransparentLen == 0)
        reply.iM_iResult = kNoAccount;
    // Up to here nothing is marked or given out, so a refused claim can be repeated.
    if (reply.iM_iResult != 0) return reply;

    JQMailMessageResult result;
    for (const auto& [kind, id, count] : take(claim.dwM_unUin, *entry))
        result.add_astAttachment() = {std::int16_t(kind), id, count};
    // Has to follow the last use of entry, which erase() makes invalid.
    if (!entry->letter.items.empty()) box.erase(entry);
    reply.set_szM_ucTransparent(gemlo_pdx::packRequest(result).value());
    return reply;
}

std::unique_ptr<MailMsgPara::CRspRecevieAllMail> Mailboxes::openAll(
    const MailMsgPara::CReqRecevieAllMail& claim) {
    auto reply = std::make_unique<MailMsgPara::CRspRecevieAllMail>();
    reply->iM_iResult = refusal;
    reply->dwM_unUin = claim.dwM_unUin;
    if (refusal != 0) return reply;
    std::vector<Entry>& box = boxOf(claim.dwM_unUin).letters;
    std::vector<std::int32_t> taken;
    for (Entry& entry : box) {
        // Tag 2 asks for the friends' letters, another tag for the rest; one claim doesn't mix
        // them.
        if (entry.letter.isRead || isFromFriend(entry.letter) != (claim.iM_iMsgServiceTag == kFriends))
            continue;
        taken.push_back(entry.id);
        for (const auto& [kind, id, count] : take(claim.dwM_unUin, entry))
            reply->add_astM_szAttachments() = {std::int16_t(kind), id, count};
    }
    // Not within the loop, where erasing would upset the iteration. Letters of mere text stay in
    // the box as read.
    std::erase_if(box, [](const Entry& entry) { return entry.letter.isRead && !entry.letter.items.empty(); });
    reply->set_m_szSuccessMsgIDList(taken);
    // Also the answer when the unread letters are all of the other group.
    if (taken.empty()) reply->iM_iResult = kNothingThere;
    return reply;
}

}  // namespace localserver

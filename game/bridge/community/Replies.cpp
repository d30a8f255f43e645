/*
 * Turns the body of a message from the server into records for the game, and into an `End` for the
 * question behind it. `findReply` yields the row of a command, and the row's `take` reads the
 * body, checks what its kind asks for, and calls `tell` for what the game shall hear. The take
 * functions differ in what they do with a refusal, with another player's record and with lists
 * that are too long. No state is kept between two messages: the rows are constants, and a record
 * is gone when its `take` returns.
 */
#include "game/bridge/community/Replies.h"

#include <algorithm>

#include "game/bridge/community/PersonalInfo.h"
#include "game/log/Log.h"
#include "hall/protocol/DecodeHelper.h"
#include "messages/community/AppStatus.h"
#include "messages/community/AppStatusSvr.h"
#include "messages/community/BrocastMsg.h"
#include "messages/community/DBAssistSvr.h"
#include "messages/community/LogicSvc_ItemOperation.h"
#include "messages/community/LogicSvc_LayoutOperation.h"
#include "messages/community/LogicSvc_NewbieTask.h"
#include "messages/community/MailMsgPara.h"
#include "messages/community/MatchSvr.h"
#include "messages/community/Murnel.h"
#include "messages/community/Pellor.h"
#include "messages/community/PostSvr.h"
#include "messages/community/QuerySingleMirrorMsgPara.h"
#include "messages/community/SmartMsgPara.h"
#include "messages/community/ZIVOActivity.h"
#include "messages/community/ZIVOBuyCard.h"
#include "messages/community/ZIVOBuyCoins.h"
#include "messages/community/ZIVODianQuanMarket.h"
#include "messages/community/ZIVOLoginReward.h"
#include "messages/community/ZIVOVip.h"
#include "messages/runtime/Exchange.h"

namespace game {
namespace {

using gemlo_pdx::BytesView;

// Whatever the game makes of a refusal, the log has it.
template <auto number, class Record>
auto noted(std::unique_ptr<Record> record) {
    // Decided at compile time, so that records without a result code can go through here as well.
    // Null goes through unlogged.
    if constexpr (requires { record->resultCode(); }) {
        if (record && record->resultCode() != 0)
            note("answer " + std::to_string(number) + ", result " + std::to_string(record->resultCode()));
    }
    return record;
}

template <auto number>
auto read(BytesView body) {
    // The type of `number` names the record, so a row can't pair a number with the wrong one.
    return noted<number>(gemlo_pdx::readPush<typename decltype(number)::Record>(body));
}

using Came = std::optional<End>;

// A refusal is told like a success and ends the question as `Answered`: the game has to look at
// the result code itself.
template <auto number>
Came takeAny(BytesView body, std::uint32_t, const Tell& tell) {
    const auto record = read<number>(body);
    if (!record) return End::NothingCame;
    tell({number, *record});
    return End::Answered;
}

template <auto number>
Came takeSuccess(BytesView body, std::uint32_t, const Tell& tell) {
    const auto record = read<number>(body);
    if (!record) return End::NothingCame;
    // The record stays here. Who has asked learns of the refusal from the `End` alone.
    if (record->resultCode() != 0) return End::Refused;
    tell({number, *record});
    return End::Answered;
}

// `uin` points to the field that holds the account, since its name differs from record to record.
template <auto number, auto uin>
Came takeMine(BytesView body, std::uint32_t myUin, const Tell& tell) {
    const auto record = read<number>(body);
    if (!record) return End::NothingCame;
    if ((*record).*uin != myUin) {
        note("answer " + std::to_string(number) + " for somebody else: dwUin = " +
             std::to_string((*record).*uin) + ", GetUIN = " + std::to_string(myUin));
        // Nothing is told, so that the game doesn't book another account's purchase or gift as its
        // own.
        return End::NothingCame;
    }
    tell({number, *record});
    return End::Answered;
}

template <auto number>
Came takeNote(BytesView body, std::uint32_t, const Tell&) {
    const auto record = read<number>(body);
    if (!record) return End::NothingCame;
    // The result code is all that counts here, and `tell` isn't called for success either.
    return record->resultCode() == 0 ? End::Answered : End::Refused;
}

// Not every server ends this one with what it has cost.
Came takeGift(BytesView body, std::uint32_t, const Tell& tell) {
    constexpr auto kGift = SC_TAMBOHALL_PRESENT_GIFT;
    // Tested on the bytes, as a short body is a valid answer here and an empty one is not.
    if (body.empty()) return End::NothingCame;
    const auto gift = noted<kGift>(gemlo_pdx::readShortReply<decltype(kGift)::Record>(body));
    tell({kGift, *gift});
    return End::Answered;
}

Came takeMail(BytesView body, std::uint32_t, const Tell& tell) {
    const auto page = read<SC_TAMBOHALL_FETCH_MAIL>(body);
    if (!page) return End::NothingCame;
    tell({SC_TAMBOHALL_FETCH_MAIL, *page});
    // Any other value means that more pages follow. Each page is told at once, and the question
    // stays open until the one with 0 has come.
    return page->iM_iReserver == 0 ? Came(End::Answered) : std::nullopt;
}

Came takePersonalInfo(BytesView body, std::uint32_t myUin, const Tell& tell) {
    // Read without `read`, because the number stands for what `readPersonalInfo` makes of this
    // record, not for the record on the wire.
    const auto record = gemlo_pdx::readPush<LogicSvc_PersonalInfo::CRspQueryInfoByBitflag>(body);
    if (!record) return End::NothingCame;
    auto info = readPersonalInfo(*record, myUin);
    if (!info) return End::Refused;
    tell({SC_TAMBOHALL_PERSONAL_INFO, *info});
    return End::Answered;
}

// They come as the contents of a page of messages. One that can't be read doesn't hold up the others.
Came takeBroadcasts(BytesView page, std::uint32_t, const Tell& tell) {
    constexpr std::size_t kBeforeContents = 12 * 4 + 2, kBehind = 4;
    constexpr std::int32_t kLongest = 4096, kMost = 30;
    SorvGame::CDecodeHelper in(page);
    in.Skip(4);
    // A negative count gives no round at all, and a count of 100 gives 30.
    for (int left = std::min<int>(in.DecodeInt16(), kMost); left > 0; --left) {
        in.Skip(kBeforeContents);
        const std::int32_t length = in.DecodeInt32();
        if (length < 0) return End::Answered;
        // Contents and tail are consumed before the length is judged, so that `continue` finds
        // `in` at the start of the next message.
        const BytesView contents = in.DecodeBuffer(length);
        in.Skip(kBehind);
        // The page is cut short here. What was told before stands, and the question still counts
        // as answered.
        if (!in.isComplete()) return End::Answered;
        if (length == 0 || length > kLongest) continue;
        if (const auto message = gemlo_pdx::readPush<BrocastMsg::BrocastMessage>(contents))
            tell({SC_TAMBOHALL_BROADCAST_MSG, *message});
    }
    return End::Answered;
}

using Bytes = std::vector<std::uint8_t>;

// Takes out of the body what this list, which begins at `from`, has beyond the record's room. False: it fits, or is cut.
template <class Element, std::size_t room>
bool shorten(Bytes& body, std::size_t from, const Element (&)[room], std::int16_t count) {
    // `count` is what the server has sent, `room` what the record can hold. With 10 places, 10
    // elements are left alone and 12 are shortened.
    if (count <= std::int16_t(room)) return false;
    gemlo_pdx::PdxReadBuf in(BytesView(body).subspan(from));
    std::size_t kept = 0;
    for (int i = 0; i < count; ++i) {
        // The end of the last element that has room. The walk goes on behind it, since elements
        // can only be measured by unpacking them, and the end of the whole list is needed too.
        if (i == int(room)) kept = in.used;
        // The list ends before its count does. The body is still untouched at this point.
        if (Element().unpack(in) != 0) return false;
    }
    const auto list = body.begin() + std::ptrdiff_t(from);
    // The count stands in the two bytes before the list, the high one first. It is set to `room`,
    // which therefore has to be less than 256.
    list[-2] = 0;
    list[-1] = room;
    // With elements of 6 bytes, 10 places and a count of 12, `kept` is 60 and `in.used` 72: 12
    // bytes go, and what follows the list moves up behind the tenth element.
    body.erase(list + std::ptrdiff_t(kept), list + std::ptrdiff_t(in.used));
    return true;
}

bool shorten(Bytes& body, std::size_t from, const Murnel::CRspGetQuestPrize& award) {
    // One list at a time: when the prizes were shortened, `||` stops, and the next round of
    // `takeFirst` unpacks again before it comes to the quests.
    return shorten(body, from, award.astPrizeList, award.nPrizeCount) ||
           shorten(body, from, award.astNewQuestList, award.nNewQuestCnt);
}
bool shorten(Bytes& body, std::size_t from, const Murnel::CNotifyUpdateQuest& news) {
    return shorten(body, from, news.astQuestInfoList, news.nCount);
}

// What a server lists beyond the record's room is left out, and the answer counts.
template <auto number>
Came takeFirst(BytesView body, std::uint32_t myUin, const Tell& tell) {
    typename decltype(number)::Record record;
    // A copy, because `shorten` cuts bytes out and the body is only lent.
    Bytes fitting(body.begin(), body.end());
    std::size_t used = 0;
    // `used` tells where unpacking stopped, which is where the list begins that is too long. Each
    // round makes one list fit, so the loop ends when none is left or when `shorten` gives up.
    while (record.unpack(fitting, &used) == gemlo_pdx::PdxError::kCountTooLarge &&
           shorten(fitting, used, record)) {
    }
    return takeAny<number>(fitting, myUin, tell);
}

template <auto number>
std::string summary(const Answer& answer) {
    // Relies on the answer being of this very number, so it belongs only in rows whose `take`
    // tells that number.
    return gemlo_pdx::summary(*answer.get(number));
}

template <auto number>
constexpr Reply::Take pass{number, takeAny<number>, summary<number>};
template <auto number>
constexpr Reply::Take passFirst{number, takeFirst<number>, summary<number>};  // as many as fit
template <auto number>
constexpr Reply::Take passSuccess{number, takeSuccess<number>};  // only when it reports success
template <auto number, auto uin>
constexpr Reply::Take passMine{number, takeMine<number, uin>, summary<number>};  // about who is logged in
template <auto number>
constexpr Reply::Take keep{number, takeNote<number>};  // nobody hears of it but the log

// A command may stand here once, as the search ends at the first hit. A number may stand in
// several rows: 11004 and 11016 both bring broadcasts.
constexpr Reply kReplies[] = {
    {9914, passSuccess<SC_TAMBOHALL_OPEN_INFO>},
    {9915, keep<SC_TAMBOHALL_SET_OPEN_INFO>},
    {11001, {SC_TAMBOHALL_FETCH_MAIL, takeMail}},
    {11004, {SC_TAMBOHALL_BROADCAST_MSG, takeBroadcasts}},
    {11015, pass<SC_TAMBOHALL_MAIL_REMIND>},
    {11016, {SC_TAMBOHALL_BROADCAST_MSG, takeBroadcasts}},
    {11018, pass<SC_TAMBOHALL_NOTIFY_EVENT>},
    {11820, passMine<SC_TAMBOHALL_SEND_DONNER, &SmartMsgPara::CResponseGiveDonnerPara::dwUin>},
    {12798, pass<SC_TAMBOHALL_OPER_GAME_FRIEND>},
    {12799, pass<SC_TAMBOHALL_GAME_FRIEND>},
    {14705, pass<SC_TAMBOHALL_SERVER_TIME>},
    {14710, pass<SC_TAMBOHALL_CLIENT_COMMAND>},
    {14712, pass<SC_TAMBOHALL_PLAYER_STATUS>},
    {14715, pass<SC_TAMBOHALL_FRIEND_GROUP_INVITE>},
    {14716, pass<SC_TAMBOHALL_FRIEND_GROUP_INVITE_CONFIRM>},
    {14717, pass<SC_TAMBOHALL_FRIEND_NOTIFY_EVENT>},
    {14721, pass<SC_TAMBOHALL_ONLINE_LIST>},
    {14723, pass<SC_TAMBOHALL_FRIEND_RECOMM>},
    {14725, pass<SC_TAMBOHALL_VELMO_EVENT>},
    {14732, pass<SC_TAMBOHALL_CENTER_CONTROL>},
    {15903, pass<SC_TAMBOHALL_FETCH_MY_ITEM>},
    {15923, pass<SC_TAMBOHALL_FITON_ITEM>},
    {15933, pass<SC_TAMBOHALL_USE_SCORE_ITEM>},
    {16001, pass<SC_TAMBOHALL_LIMIT_TOTAL_CHARGE_ACTIVITY>},
    {16002, pass<SC_TAMBOHALL_COMMENT_ACTIVITY>},
    {16033, {SC_TAMBOHALL_PERSONAL_INFO, takePersonalInfo}},
    {16045, pass<SC_TAMBOHALL_GOODS_PAY>},
    {16046, pass<SC_TAMBOHALL_OPEN_CHEST>},
    {16072, passSuccess<SC_TAMBOHALL_FF_NEWBIE_INFO>},
    {16081, passMine<SC_TAMBOHALL_BUY_COINS, &ZIVOBuyCoins::CRspBuyCoins::dwSrcUin>},
    {16082, passMine<SC_TAMBOHALL_BUY_CARD, &ZIVOBuyCard::CRspBuyCard::dwSrcUin>},
    {16083, passFirst<SC_TAMBOHALL_TASK_AWARD>},
    {16084, pass<SC_TAMBOHALL_LOGIN_REWARD>},
    {16085, passSuccess<SC_TAMBOHALL_ALL_ACTIVITY>},
    {16086, pass<SC_TAMBOHALL_ACC_LOGIN_ACTIVITY>},
    {16087, pass<SC_TAMBOHALL_SPEC_LOGIN_ACTIVITY>},
    {16088, pass<SC_TAMBOHALL_VIP_EVENT>},
    {16089, pass<SC_TAMBOHALL_VIP_LEVEL_ACTIVITY>},
    {16090, passSuccess<SC_TAMBOHALL_NEWBIE_INFO>},
    {16091, pass<SC_TAMBOHALL_CHARGE_ACTIVITY>},
    {16092, pass<SC_TAMBOHALL_MERGE_FRAGMENT>},
    {16093, pass<SC_TAMBOHALL_CLEAR_NEG_SCORE>},
    {16094, pass<SC_TAMBOHALL_TICKET_ACTIVITY>},
    {16095, pass<SC_TAMBOHALL_DQ_MARKET>},
    {16096, pass<SC_TAMBOHALL_LAYOUT_FUNCTION>},
    {16097, pass<SC_TAMBOHALL_DIAMOND_ACTIVITY>},
    {16098, pass<SC_TAMBOHALL_KEY_EXCHANGE_ACTIVITY>},
    {16099, pass<SC_TAMBOHALL_SELL_ITEM>},
    {19603, pass<SC_TAMBOHALL_ONLINE_PLAYER_NUM>},
    {19609, pass<SC_TAMBOHALL_BATCH_PLAYER_STATUS>},
    {19700, passSuccess<SC_TAMBOHALL_TASK_LIST>},
    {19702, passFirst<SC_TAMBOHALL_TASK_UPDATE>},
    {19708, pass<SC_TAMBOHALL_QUEST_HELLO>},
    {23001, pass<SC_TAMBOHALL_MATCH_INFO>},
    {24001, {SC_TAMBOHALL_PRESENT_GIFT, takeGift}},
    {24002, pass<SC_TAMBOHALL_TO_FRIEND_LIMIT>},
    {25001, pass<SC_TAMBOHALL_OPERATE_MAIL>},
    {25002, pass<SC_TAMBOHALL_RECEVIE_ALL_MAIL>},
};

}  // namespace

const Reply* findReply(std::int16_t command) {
    // A linear search. The row lives as long as the program, so the pointer may be kept; a command
    // without a row gives null.
    const auto* found = std::ranges::find(kReplies, command, &Reply::command);
    return found == std::end(kReplies) ? nullptr : found;
}

}  // namespace game

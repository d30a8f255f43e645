/*
 * Reads the reply with the appointments into a list of fixed size. One decoder passes from read
 * through takeDate to takePlayer, so the order of the calls is the layout of the message, and even
 * what finds no room must be read to reach what follows. When the body ends early, the
 * appointments that were whole stay in the list.
 */
#include "hall/community/messages/AppointmentList.h"

#include <string>

#include "hall/community/messages/Texts.h"
#include "hall/platform/crypto/Base64.h"
#include "hall/platform/text/Gbk.h"

namespace SorvGame {
namespace {

using List = _tagRspFetchDateList;

// Up to a zero byte, and never half a character.
template <std::size_t room>
void show(std::string_view text, char (&field)[room], std::size_t longest = room - 1) {
    // Writes no closing zero: the field must be all zero beforehand, and longest must be less than
    // room.
    std::ranges::copy(GBK_HELPER::Cut(text.substr(0, text.find('\0')), longest), field);
}

template <std::size_t room>
std::string takeString(CDecodeHelper& in, std::int16_t& length) {
    std::uint8_t field[room];
    takeText(in, field, length);
    return std::string(field, field + length);
}

List::Player takePlayer(CDecodeHelper& in) {
    constexpr std::size_t kIdent = 22, kLongestNick = 62, kLongestUrl = 254;
    List::Player player;
    player.iPlayerValue = in.DecodeInt32();
    in.Skip(kIdent);
    // The length is the one takeText gives, not that of the shown nick, which has at most 62
    // bytes.
    show(takeString<232>(in, player.shNickLen), player.szNick, kLongestNick);
    show(takeString<253>(in, player.shAlbumURLLen), player.szAlbumURL, kLongestUrl);
    return player;
}

List::Date takeDate(CDecodeHelper& in) {
    constexpr int kMostPlayers = 32;
    List::Date date;
    std::int16_t length = 0;
    const std::string id = takeString<30>(in, length);
    const std::string base64 = base64_encode(BytesView(id));
    std::copy_n(base64.begin(), std::min(base64.size(), sizeof date.szDateIDBase64 - 1), date.szDateIDBase64);
    show(takeString<30>(in, length), date.szDateStr);
    date.iDateValue = in.DecodeInt32();
    const int players = in.DecodeInt32();
    // Of 6 players the first 4 are kept and 2 are only read past, since the next appointment
    // starts behind them. A number that is far too high ends with the body.
    for (int i = 0; i < players && in.isComplete(); ++i) {
        const List::Player player = takePlayer(in);
        if (i < std::ssize(date.astPlayer)) date.astPlayer[i] = player;
    }
    // Limits only what is stored: -1 becomes 0 and 50 becomes 32.
    date.iPlayerNum = std::clamp(players, 0, kMostPlayers);
    return date;
}

}  // namespace

std::unique_ptr<List> List::read(BytesView body) {
    CDecodeHelper in(body);
    auto list = std::make_unique<List>();
    list->nResultID = in.DecodeInt16();
    // A body too short for the result must not pass for a success.
    if (!in.isComplete()) list->markFailed();
    if (list->nResultID != 0) return list;
    in.Skip(4 * 4);
    std::int16_t length = 0;
    takeString<40>(in, length);
    list->iListValue = in.DecodeInt32();
    const int announced = in.DecodeInt32();
    while (list->iDateNum < std::min<int>(announced, std::size(list->astDate))) {
        const Date date = takeDate(in);
        // The one that was cut is dropped and the result stays 0: with 10 announced and 7 whole,
        // iDateNum is 7.
        if (!in.isComplete()) break;
        list->astDate[list->iDateNum++] = date;
    }
    return list;
}

}  // namespace SorvGame

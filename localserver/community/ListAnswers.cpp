/*
 * Answers two questions about rankings, one for friends and one for the world, from the same
 * players. Each handler reads its fields in the order of the wire, lets ranked() sort everybody by
 * the wanted figure, cuts out a page and writes the reply field by field. The page is a view into
 * the sorted list, because a player's place is worked out from where his entry lies in it.
 */
#include "localserver/community/ListAnswers.h"

#include <algorithm>

#include "hall/protocol/DecodeHelper.h"
#include "hall/protocol/EncodeHelper.h"

namespace localserver {
namespace {

using namespace SorvGame;

// The kinds of lists, of friends and of the world alike: by games won, or by military rank.
enum Kind { AllGames = 1, GamesOfWeek, Rank = 7, FlipRank, AllFlipGames, FlipGamesOfWeek };

// The lists of the week show the same figures as those of all games, and a kind that the enum
// doesn't name counts as games won on the board.
std::int32_t gainOf(std::int32_t kind, const Gains& gains) {
    if (kind == Rank) return gains.score;
    if (kind == FlipRank) return gains.flipScore;
    const bool isFlip = kind == AllFlipGames || kind == FlipGamesOfWeek;
    return isFlip ? gains.won[int(Mode::Flip)] : gains.boardGamesWon();
}

// Those from `start` on, of which the first is 0 or 1.
template <class Entry>
std::span<Entry> page(std::span<Entry> all, std::int32_t start, std::int32_t count) {
    // Start 0 and 1 both give index 0. Of 10 players, start 9 with count 5 gives the last two; a
    // start past the end or a negative count gives an empty page.
    const std::size_t first = std::clamp<std::int64_t>(start - 1, 0, std::ssize(all));
    return all.subspan(first, std::clamp<std::int64_t>(count, 0, all.size() - first));
}

}  // namespace

ListAnswers::ListAnswers(const World& world, Commands& commands, PlayerAnswers& players)
    : world_(world), players_(players) {
    commands.on<RawBody>({.shMsgID = 15400, .service = 154},
                         [this](const RawBody& question) { return friendRanks(question.bytes); });
    commands.on<RawBody>({.shMsgID = 12814, .service = 128},
                         [this](const RawBody& question) { return worldRanks(question.bytes); });
}

// Who asks begins with nothing, so that every victory brings him past a friend; the others have been there before.
std::vector<ListAnswers::Ranked> ListAnswers::ranked(std::int32_t list, std::uint32_t asker) const {
    std::vector<Ranked> all;
    for (const Player& player : world_.players) {
        // Everybody but the asker gets a head start from the last three digits of his number: one
        // that ends in 015 begins with 14. The list's number is cut down likewise, so 1007 and 7
        // are both Rank.
        const std::int32_t before = player.uin == asker ? 0 : std::int32_t(player.uin % 1000) - 1;
        all.push_back({&player, before + gainOf(list % 1000, players_.gainsOf(player.uin))});
    }
    // Largest value first. At a tie true comes before false, so the asker stands behind those he
    // has just drawn level with and needs one more to pass them.
    std::ranges::sort(all, std::greater(), [asker](const Ranked& ranked) {
        return std::pair(ranked.value, ranked.player->uin != asker);
    });
    return all;
}

Bytes ListAnswers::friendRanks(BytesView question) const {
    CDecodeHelper in(question);
    in.DecodeString_Ex();
    const std::string openId = in.DecodeString_Ex();
    in.DecodeString_Ex();
    const std::uint32_t uin = in.DecodeInt32();
    in.DecodeString_Ex();
    const std::int32_t accountType = in.DecodeInt32();
    in.Skip(4);
    const std::int32_t gameId = in.DecodeInt32(), list = in.DecodeInt32();
    const std::int32_t start = in.DecodeInt32(), count = in.DecodeInt32();
    in.Skip(4);
    if (!in.isComplete() || !in.rest().empty()) throw Refusal("a body of another length");
    if (openId.empty()) throw Refusal("nobody's friends");

    const std::vector<Ranked> all = ranked(list, uin);
    // No more than 60 entries go into one reply, whatever count asks for.
    const auto listed = page(std::span(all), start, std::min(count, 60));
    const auto mine = std::ranges::find(all, uin, [](const Ranked& ranked) { return ranked.player->uin; });
    CEncodeHelper out;
    out.EncodeInt16(0);
    out.EncodeInt16(0);
    // After the asker's place and the total comes the page: its start, where the next one begins,
    // and its size. Start 1 with 60 entries gives 1, 61 and 60.
    for (std::uint32_t number :
         {uin, std::uint32_t(accountType), std::uint32_t(gameId), std::uint32_t(list),
          std::uint32_t(mine - all.begin() + 1), std::uint32_t(all.size()), std::uint32_t(start),
          std::uint32_t(start + listed.size()), std::uint32_t(listed.size())})
        out.EncodeInt32(number);
    for (const Ranked& ranked : listed) {
        const Player& player = *ranked.player;
        out.EncodeInt32(player.uin);
        // Works only while listed points into all: the first entry of a page from 11 on gets place
        // 11.
        out.EncodeInt32(&ranked - all.data() + 1);
        out.EncodeInt32(ranked.value);
        out.EncodeString(player.openId);
        out.EncodeBuffer(Bytes(22));
        out.EncodeString(player.nick);
        out.EncodeString(player.picture.empty() ? "" : player.picture + "?s=");  // the size follows
    }
    out.EncodeInt32(0);
    return out.bytes();
}

Bytes ListAnswers::worldRanks(BytesView question) const {
    CDecodeHelper in(question);
    if (in.DecodeInt16() != 0) throw Refusal("route keys");
    const std::int16_t list = in.DecodeInt16(), gameId = in.DecodeInt16();
    if (in.DecodeChar() != 0) throw Refusal("transparent bytes");
    const std::uint32_t uin = in.DecodeInt32();
    in.Skip(8);
    const std::int32_t start = in.DecodeInt32(), count = in.DecodeInt16();
    if (!in.isComplete() || !in.rest().empty()) throw Refusal("a body of another length");

    const std::vector<Ranked> all = ranked(list, uin);
    const auto listed = page(std::span(all), start, count);
    const auto mine = std::ranges::find(all, uin, [](const Ranked& ranked) { return ranked.player->uin; });
    CEncodeHelper out;
    const auto write = [&](const Ranked& ranked) {
        out.EncodeInt32(ranked.player->uin);
        out.EncodeInt64(ranked.value);
        out.EncodeInt32(&ranked - all.data() + 1);
        out.EncodeInt16(0);
        out.EncodeInt64(0);
    };
    out.EncodeInt16(list);
    out.EncodeInt16(gameId);
    out.EncodeChar(0);
    // His own entry goes ahead of the page, whether or not he is on it too.
    write(*mine);
    out.EncodeInt16(all.size());
    out.EncodeInt16(listed.size());
    for (const Ranked& ranked : listed) write(ranked);
    return out.bytes();
}

}  // namespace localserver

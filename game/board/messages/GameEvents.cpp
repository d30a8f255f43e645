/*
 * Turns a room server's frame into a typed event. readGameMsg hands the frame to readFrame, which
 * looks up the first byte in kRoutes, checks the least size and calls the row's reader. Readers
 * count offsets from behind the head and rely on that size; those with a list of varying length
 * check the rest themselves. A reader that returns nullopt has the frame logged.
 */
#include "game/board/messages/GameEvents.h"

#include "game/board/messages/FrameReader.h"
#include "game/board/messages/MoveRecord.h"

namespace game {
namespace {

using BytesView = std::span<const std::uint8_t>;
using Event = std::optional<GameEvent>;

// The bytes behind the head, with two fields from it. nDataLen is what the sender claims and may
// differ from the size of data.
struct Message : FrameBytes {
    std::uint8_t cSide;
    std::int32_t nDataLen;
};

// Takes the wide number so that the range is checked before narrowing: 256 would otherwise pass as
// side 0.
std::optional<SIDE> sideOf(std::int32_t number) {
    if (number < 0 || number >= SideCount) return std::nullopt;
    return SIDE(number);
}

// An unknown type becomes an empty one instead of spoiling the whole message.
CHESS_TYPE typeOf(std::uint8_t byte) {
    return byte < ChessTypes ? CHESS_TYPE(byte) : CHESS_EMPTY;
}

// Whoever counts on from there must not run out of numbers.
std::int32_t countAt(const Message& in, std::size_t offset) {
    // For example, -5 becomes 0 and 70000 becomes 65535.
    return std::clamp<std::int32_t>(in.number(offset), 0, std::numeric_limits<std::uint16_t>::max());
}

// Refuses negatives before callers turn the count into a size, where -1 would be huge.
bool isCount(std::int32_t count, std::int32_t most) {
    return count >= 0 && count <= most;
}

// Messages that say nothing but whose they are.
template <class Notice>
Event bySide(const Message& in) {
    if (auto side = sideOf(in.cSide)) return Notice{*side};
    return std::nullopt;
}

template <class Notice>
Event status(const Message& in) {
    return Notice{in.number(0)};
}

Event gameBegin(const Message& in) {
    // A first side out of range leaves the field empty; the game begins all the same.
    return NOTIFY_GAME_BEGIN{sideOf(in.number(4)), in.number(0)};
}

Event moveResult(const Message& in) {
    auto count = in.at<std::uint16_t>(10);
    // The route asks for 16 bytes, so the subtraction cannot wrap. Each step of the path takes
    // two: 22 bytes have room for 3.
    if (count > MOVE_RESULT::MaxPath || count > (in.data.size() - 16) / 2) return std::nullopt;

    MOVE_RESULT move = readMoveRecord(in.data.first<kMoveRecordSize>());
    move.iSeqID = in.number(12);
    for (std::size_t k = 0; k < count; ++k) move.path.push_back({in.data[16 + 2 * k], in.data[17 + 2 * k]});
    return move;
}

Event timeOut(const Message& in) {
    auto side = sideOf(in.cSide);
    if (!side) return std::nullopt;
    return NOTIFY_TIME_OUT{*side, sideOf(in.number(0)), countAt(in, 4), in.number(8)};
}

Event gameOver(const Message& in) {
    auto side = sideOf(in.data[0]);
    if (!side) return std::nullopt;
    // The type is taken as it comes, since whyOut has a text for unknown ones; a next side out of
    // range is left empty.
    return NOTIFY_GAME_OVER{*side, GAME_OVER_TYPE(in.number(4)), sideOf(in.number(8))};
}

Event gameEnd(const Message& in) {
    // The offsets follow the wire's order, not the struct's. Four rewards of 52 bytes from 160 end
    // at 368, where the bonuses start; the last field, at 516, ends at the 520 that the route asks
    // for.
    NOTIFY_GAME_END end;
    in.read(end.endKind, 4);
    in.read(end.ScoreChange, 8);
    in.read(end.result, 40);
    in.read(end.ExpChange, 56);
    in.read(end.lWinFlag, 96);
    in.read(end.lMilitaryRankScore, 128);
    in.readRewards(end.rewards, 160);
    in.read(end.bonuses, 368);
    in.read(end.stStar, 496);
    in.read(end.notice, 512);
    in.read(end.reserved, 0);
    in.read(end.reservedLong, 88);
    in.read(end.reservedEnd, 516);
    return end;
}

Event gameContinue(const Message& in) {
    if (auto side = sideOf(in.number(0))) return NOTIFY_GAME_CONTINUE{*side};
    return std::nullopt;
}

Event roomType(const Message& in) {
    std::int32_t chair = in.number(4);
    if (chair >= SideCount) return std::nullopt;  // below 0 it is merely unknown
    // The route asks for only 12 bytes, so this number may be absent and then counts as 0.
    const std::int32_t reserved = in.data.size() < 16 ? 0 : in.number(12);
    return NOTIFY_ROOM_TYPE{GameRoomType(in.number(0)), sideOf(chair), in.number(8) != 0, reserved};
}

Event userReady(const Message& in) {
    if (auto side = sideOf(in.data[0])) return GAME_USER_READY{*side};
    return std::nullopt;
}

Event showChess(const Message& in) {
    std::int32_t count = in.number(0);
    auto side = sideOf(in.number(4));
    // The count is checked before it enters the size: 3 pieces need 8 + 12 = 20 bytes.
    if (!side || !isCount(count, ChessPerSeat) || in.data.size() < 8 + 4 * std::size_t(count))
        return std::nullopt;

    SHOW_SIDE_CHESS shown{*side, {}};
    for (std::int32_t k = 0; k < count; ++k) {
        // Four bytes a piece: type, one passed over, then the cell's x and y.
        BytesView piece = in.data.subspan(8 + 4 * k, 4);
        shown.pieces.push_back({typeOf(piece[0]), {piece[2], piece[3]}});
    }
    return shown;
}

Event gameContext(const Message& in) {
    GAME_CONTEXT_DATA context;
    context.sideToMove = sideOf(in.data[0]);
    // Two bytes a cell from byte 1, type then side: cell 3 is at 7 and 8. Unless both are valid
    // the cell stays empty and without a side.
    for (std::size_t cell = 0; cell < CellCount; ++cell) {
        CHESS_TYPE type = typeOf(in.data[1 + 2 * cell]);
        auto side = sideOf(in.data[2 + 2 * cell]);
        if (type != CHESS_EMPTY && side) context.cells[cell] = {type, *side};
    }
    context.steps = in.at<std::uint16_t>(590);
    for (std::size_t side = 0; side < SideCount; ++side)
        context.uins[side] = in.at<std::uint32_t>(696 + 128 * side);
    context.reserved = in.at<decltype(context.reserved)>(579);
    // Ends at 592 + 32 + 4 * 128 = 1136, the size in kRoutes, and overlaps the uins read above.
    context.reservedBehind = in.at<decltype(context.reservedBehind)>(592);
    return context;
}

Event signContext(const Message& in) {
    return SIGN_CONTEXT_DATA{in.at<decltype(SIGN_CONTEXT_DATA::signs)>(0)};
}

Event notice(const Message& in) {
    BytesView text = in.data.first(260);
    // The text ends at the first zero, or fills all 260 bytes when there is none.
    return SO_MSG_INFO{{text.begin(), std::ranges::find(text, 0)}, in.number(260)};
}

Event kills(const Message& in) {
    auto count = in.at<std::int16_t>(4);
    if (!isCount(count, 50) || in.data.size() < 6 + std::size_t(count)) return std::nullopt;
    STAT_INFO info{.kills = {}, .reserved = in.number(0)};
    // Unknown types stay in the list as empty ones, so its length is still the count.
    for (std::uint8_t type : in.data.subspan(6, count)) info.kills.push_back(typeOf(type));
    return info;
}

Event score(const Message& in) {
    return NOTIFY_SCORE{in.number(0), in.number(4), in.number(8)};
}

Event leftTime(const Message& in) {
    auto side = sideOf(in.data[12]);
    if (!side) return std::nullopt;
    return NOTIFY_LEFT_TIME{in.number(0), countAt(in, 4), countAt(in, 8), *side};
}

Event offline(const Message& in) {
    NOTIFY_OFFLINE_INFO info;
    for (std::size_t side = 0; side < SideCount; ++side) info.offline[side] = in.data[side] != 0;
    return info;
}

Event peaceReason(const Message& in) {
    return GAME_PEACE_REASON(in.number(0));
}

Event saveGame(const Message& in) {
    // A side of 0xFF in the head marks the last part. A wrong length gives a chunk without data
    // instead of no event, so the end still gets through.
    SAVE_GAME_CHUNK chunk{.data = {}, .last = in.cSide == 0xFF};
    if (in.nDataLen >= 0 && std::size_t(in.nDataLen) <= in.data.size())
        chunk.data = in.data.first(in.nDataLen);
    return chunk;
}

Event deadCount(const Message& in) {
    // An event that says there is nothing to restore, unlike the nullopt below, which has the
    // frame logged.
    if (in.data[0] == 0) return NOTIFY_DEADCOUNT{};
    // One byte for the flag and two tables of 32.
    if (in.data.size() < 65) return std::nullopt;
    return NOTIFY_DEADCOUNT{
        {in.at<decltype(DEAD_COUNTS::second)>(1), in.at<decltype(DEAD_COUNTS::third)>(33)}};
}

struct Route {
    GAME_SID id;
    std::size_t size;  // the least that the message must have
    Event (*read)(const Message&);
};

// Sizes leave out the head, so messages that need only the head have 0. An id may stand here once,
// as the first match wins.
constexpr Route kRoutes[] = {
    {SID_USER_LEFT_TIME, 16, leftTime},
    {SID_RES_CONTINUE, 4, gameContinue},
    {SID_BATTLE_SCORE, 12, score},
    {SID_RECONNECT_FINISH, 4, status<RECONNECT_FINISH>},
    {SID_MOVE_RESULT, 16, moveResult},
    {SID_PLAYER_TIME_OUT, 12, timeOut},
    {SID_ANSWER_GIVE_UP, 0, bySide<ANSWER_GIVE_UP>},
    {SID_DENY_PEACE, 0, bySide<DENY_PEACE>},
    {SID_REQ_SETPEACE, 0, bySide<REQ_PEACE>},
    {SID_NOTIFY_RESIT, 8, showChess},
    {SID_NOTIFY_MSG, 264, notice},
    {SID_NOTIFY_KILL_TOTAL, 6, kills},
    {SID_GAME_BEGIN, 8, gameBegin},
    {SID_GAME_OVER, 12, gameOver},
    {SID_GAME_END, 520, gameEnd},
    {SID_SIGN_CONTEXT, 289, signContext},
    {SID_GAME_CONTEXT, 1136, gameContext},
    {SID_ANSWER_SAVE_GAME, 0, saveGame},
    {SID_SHOW_MY_CHESS, 8, showChess},
    {SID_GAME_USER_READY, 1, userReady},
    {SID_ROOM_TYPE, 12, roomType},
    {SID_OFFLINE_STATUS, 4, offline},
    {SID_PEACE_STATUS, 4, peaceReason},
    {SID_GIVE_UP_STATUS, 4, status<GIVE_UP_STATUS>},
    {SID_DENY_GIVE_UP, 0, bySide<DENY_GIVE_UP>},
    {SID_REQ_GIVE_UP, 0, bySide<REQ_GIVE_UP>},
    {SID_NOTIFY_DEADCOUNT, 1, deadCount},
};

}  // namespace

std::string_view whyOut(GAME_OVER_TYPE how, bool flagTaken) {
    switch (how) {
        case GAME_OVER_TIMEOUTS:
            return "someone_timeouts_tips";
        case GAME_OVER_SURRENDER:
            return "someone_surrender_tips";
        case GAME_OVER_ESCAPE:
            return "someone_escape_tips";
        default:
            // Takes in GAME_OVER_MOVE and every number without a case.
            return flagTaken ? "someone_flag_taken_tips" : "someone_no_move_tips";
    }
}

std::optional<GameEvent> readGameMsg(std::span<const std::uint8_t> frame) {
    return readFrame(frame, XGAME_CMD_DATA::HeadSize, kRoutes, [&frame] {
        const FrameBytes head{frame};
        // readFrame calls this only once the size is checked, so the head's bytes are there to
        // read.
        return Message{{frame.subspan(XGAME_CMD_DATA::HeadSize)}, head[1], head.number(4)};
    });
}

}  // namespace game

/*
 * Turns each kind of notice into a frame: a header with the message id, a side and the data
 * length, then fields at fixed offsets. A frameOf() sizes a Writer for its message, puts the
 * fields in and returns it, upon which the Writer converts to a Frame and hands over its buffer.
 * Values are copied as they lie in memory, so the field types and the byte order of the machine
 * are part of the format.
 */
#include "game/board/referee/Notices.h"

#include <algorithm>
#include <cstring>
#include <string_view>

namespace game {
namespace {

constexpr std::uint8_t kNobody = 0xFF;

// A message of a known size; what is not put into it is 0.
class Writer {
public:
    // The length in the header counts the data alone, without the header itself.
    Writer(GAME_SID id, std::size_t size, SIDE side = 0) : frame_(XGAME_CMD_DATA::HeadSize + size) {
        frame_[0] = id;
        frame_[1] = side;
        auto length = std::int32_t(size);
        std::memcpy(&frame_[4], &length, sizeof length);
    }

    template <class T>
    Writer& put(std::size_t offset, const T& value) {
        // Nothing checks the range here: offset plus the size of T must stay within the size given
        // to the constructor. T has to be a type that can be copied byte by byte.
        std::memcpy(frame_.data() + XGAME_CMD_DATA::HeadSize + offset, &value, sizeof value);
        return *this;
    }
    // Fixes the width at four bytes, whatever integer or enum type the caller passes.
    Writer& number(std::size_t offset, std::int32_t value) { return put(offset, value); }
    Writer& side(std::size_t offset, std::optional<SIDE> side) { return number(offset, side ? *side : -1); }
    template <class Range>
    Writer& bytes(std::size_t offset, const Range& range) {
        // One byte is written per element, so a range shorter than its field leaves the rest at 0.
        for (auto byte : range) put(offset++, std::uint8_t(byte));
        return *this;
    }

    // The buffer is moved out, so a Writer can be converted only once.
    operator Frame() { return std::move(frame_); }

private:
    Frame frame_;
};

}  // namespace

Frame frameOf(const NOTIFY_ROOM_TYPE& e) {
    return Writer(SID_ROOM_TYPE, 16).number(0, e.nRoomType).side(4, e.nUserNewChairId).number(8, e.valid);
}

Frame frameOf(const GAME_USER_READY& e) {
    return Writer(SID_GAME_USER_READY, 1).put(0, e.side);
}

Frame frameOf(const NOTIFY_GAME_BEGIN& e) {
    return Writer(SID_GAME_BEGIN, 8).side(4, e.firstSide);
}

Frame frameOf(const MOVE_RESULT& e) {
    // The order has three bits in the packed byte below; 7 fills them all and stands for no side.
    std::uint8_t order = e.cCurOrder.value_or(7);
    Writer out(SID_MOVE_RESULT, 16 + 2 * e.path.size());
    out.put(0, e.Flag);
    // Bits 0 to 2 hold the move type, 3 to 5 the order, 6 and 7 the two flags. Type 1 with order 2
    // and only the first flag gives 1 + 16 + 64 = 81. A type above 7 would spill into the order.
    out.put(1, std::uint8_t(e.MoveType | order << 3 | e.bShowFromFlag << 6 | e.bShowToFlag << 7));
    out.bytes(2, std::array{e.x, e.y, e.xTo, e.yTo, e.FlagFrom.x, e.FlagFrom.y, e.FlagTo.x, e.FlagTo.y});
    out.put(10, std::uint16_t(e.path.size())).number(12, e.iSeqID);
    for (std::size_t k = 0; k < e.path.size(); ++k)
        out.bytes(16 + 2 * k, std::array{e.path[k].x, e.path[k].y});
    return out;
}

Frame frameOf(const NOTIFY_TIME_OUT& e) {
    // The header names the side that passed, the data begin with the side that is next.
    return Writer(SID_PLAYER_TIME_OUT, 12, e.side)
        .side(0, e.nextSide)
        .number(4, e.passCount)
        .number(8, e.tipCount);
}

Frame frameOf(const NOTIFY_GAME_OVER& e) {
    return Writer(SID_GAME_OVER, 12, e.side).put(0, e.side).number(4, e.overType).side(8, e.nextSide);
}

Frame frameOf(const NOTIFY_GAME_END& e) {
    // Whole arrays are copied at once, so a changed element type or array length in the struct
    // shifts bytes under the next offset.
    return Writer(SID_GAME_END, 520)
        .number(4, e.endKind)
        .put(8, e.ScoreChange)
        .put(40, e.result)
        .put(56, e.ExpChange)
        .put(96, e.lWinFlag)
        .put(128, e.lMilitaryRankScore)
        .put(160, e.rewards)
        .put(368, e.bonuses)
        .put(496, e.stStar)
        .put(512, e.notice);
}

Frame frameOf(const NOTIFY_GAME_CONTINUE& e) {
    return Writer(SID_RES_CONTINUE, 4, e.nPlayerNum).side(0, e.nPlayerNum);
}

Frame frameOf(const GAME_CONTEXT_DATA& e) {
    Writer out(SID_GAME_CONTEXT, 1136);
    out.put(0, e.sideToMove.value_or(kNobody)).put(590, e.steps);
    // The pairs start at 1, behind the side to move: cell 10 has its type at 21 and its side at
    // 22.
    for (std::size_t cell = 0; cell < CellCount; ++cell)
        out.bytes(1 + 2 * cell, std::array<std::uint8_t, 2>{e.cells[cell].type, e.cells[cell].side});
    for (std::size_t side = 0; side < SideCount; ++side) out.put(696 + 128 * side, e.uins[side]);
    return out;
}

Frame frameOf(const SIGN_CONTEXT_DATA& e) {
    return Writer(SID_SIGN_CONTEXT, e.signs.size()).put(0, e.signs);
}

Frame frameOf(const SHOW_SIDE_CHESS& e, GAME_SID id) {
    Writer out(id, 8 + 4 * e.pieces.size(), e.side);
    out.number(0, std::int32_t(e.pieces.size())).side(4, e.side);
    for (std::size_t k = 0; k < e.pieces.size(); ++k) {
        const auto& [type, cell] = e.pieces[k];
        // Each piece takes four bytes after the eight of the head, the second of them 0; piece 2
        // starts at 16.
        out.bytes(8 + 4 * k, std::array<std::uint8_t, 4>{type, 0, cell.x, cell.y});
    }
    return out;
}

Frame frameOf(const SO_MSG_INFO& e) {
    // Cutting at 259 bytes keeps a zero at 259, so the text ends before the kind at 260.
    return Writer(SID_NOTIFY_MSG, 264).bytes(0, std::string_view(e.text).substr(0, 259)).number(260, e.kind);
}

Frame frameOf(const STAT_INFO& e) {
    // Fifty kills from offset 6 fill the 56 bytes exactly. The count is taken after the cut, so it
    // matches what is sent.
    auto kills = std::span(e.kills).first(std::min<std::size_t>(e.kills.size(), 50));
    return Writer(SID_NOTIFY_KILL_TOTAL, 56).put(4, std::int16_t(kills.size())).bytes(6, kills);
}

Frame frameOf(const NOTIFY_SCORE& e) {
    return Writer(SID_BATTLE_SCORE, 12).number(0, e.attack).number(4, e.defence).number(8, e.overall);
}

Frame frameOf(const NOTIFY_LEFT_TIME& e) {
    return Writer(SID_USER_LEFT_TIME, 16)
        .number(0, e.seconds)
        .number(4, e.passCount)
        .number(8, e.steps)
        .side(12, e.side);
}

Frame frameOf(const NOTIFY_OFFLINE_INFO& e) {
    return Writer(SID_OFFLINE_STATUS, 4).bytes(0, e.offline);
}

Frame frameOf(const NOTIFY_DEADCOUNT& e) {
    Writer out(SID_NOTIFY_DEADCOUNT, 65);
    // Without counts the whole message stays 0; the leading 1 tells counts that are all 0 from
    // none.
    if (e) out.put(0, std::uint8_t(1)).put(1, e->second).put(33, e->third);
    return out;
}

Frame frameOf(GAME_PEACE_REASON e) {
    return Writer(SID_PEACE_STATUS, 4).number(0, e);
}

Frame frameOf(const REQ_PEACE& e) {
    // There are no data: the id and the side in the header say everything.
    return Writer(SID_REQ_SETPEACE, 0, e.side);
}
Frame frameOf(const DENY_PEACE& e) {
    return Writer(SID_DENY_PEACE, 0, e.side);
}
Frame frameOf(const ANSWER_GIVE_UP& e) {
    return Writer(SID_ANSWER_GIVE_UP, 0, e.side);
}
Frame frameOf(const DENY_GIVE_UP& e) {
    return Writer(SID_DENY_GIVE_UP, 0, e.side);
}
Frame frameOf(const REQ_GIVE_UP& e) {
    return Writer(SID_REQ_GIVE_UP, 0, e.side);
}

Frame frameOf(const GIVE_UP_STATUS& e) {
    return Writer(SID_GIVE_UP_STATUS, 4).number(0, e.status);
}

Frame frameOf(const RECONNECT_FINISH& e) {
    return Writer(SID_RECONNECT_FINISH, 4).number(0, e.status);
}

Frame frameOf(const SAVE_GAME_CHUNK& e) {
    // A chunk without data becomes a bare header. The side byte is not a side here: 0xFF marks the
    // last chunk.
    auto data = e.data.value_or(std::span<const std::uint8_t>());
    return Writer(SID_ANSWER_SAVE_GAME, data.size(), e.last ? kNobody : 0).bytes(0, data);
}

}  // namespace game

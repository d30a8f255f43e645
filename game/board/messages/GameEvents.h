// What the room tells the players of a game. Most of it is read from the room server's frames:
//
//     if (auto event = readGameMsg(frame)) std::visit(handler, *event);
//
// A frame that is too short, or names a side, a seat or a count that cannot be, is logged and gives no event. So
// whoever gets one need not check it: sides are 0-3, lists have the length they tell. What only the server understands is
// kept as it came, and called reserved.
#pragma once

#include <array>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

#include "game/board/messages/GameFrame.h"
#include "game/board/model/MoveResult.h"
#include "game/board/model/Room.h"

namespace game {

struct NOTIFY_GAME_BEGIN {
    std::optional<SIDE> firstSide;
    std::int32_t reserved = 0;
};

struct NOTIFY_TIME_OUT {
    SIDE side = 0;  // whose time ran out
    std::optional<SIDE> nextSide;
    std::int32_t passCount = 0;
    std::int32_t tipCount = 0;  // 0 for the local player: from now on he passes by himself
};

enum GAME_OVER_TYPE : std::int32_t {
    GAME_OVER_MOVE = 1,  // his flag was taken, or he can move nothing
    GAME_OVER_TIMEOUTS = 3,
    GAME_OVER_SURRENDER = 4,
    GAME_OVER_ESCAPE = 5,
};

struct NOTIFY_GAME_OVER {
    SIDE side = 0;  // who is out
    GAME_OVER_TYPE overType = {};
    std::optional<SIDE> nextSide;
};

// Why he is out, as the key of a text to stand behind his name. Only the board knows whether his flag was taken.
std::string_view whyOut(GAME_OVER_TYPE how, bool flagTaken);

// What a side is given at the end of a game.
struct GAME_REWARD {
    static constexpr int Most = 8;

    std::int32_t count = 0;
    std::array<std::int32_t, Most> item{};
    std::array<std::int16_t, Most> amount{};
};

// The shares of the military score by what brought them, and the experience that those at the end are shares of.
enum GAME_BONUS {
    BONUS_BASE_SCORE,
    BONUS_FIRST_WIN,
    BONUS_WINS_IN_A_ROW,
    BONUS_HEAD_FRAME,
    BONUS_DOUBLE_CARD,
    BONUS_TRIPLE_CARD,
    BONUS_VIP,
    BONUS_ZANK_VIP,
    BONUS_LURVI_EXPERIENCE,
    BONUS_ZANK_EXPERIENCE,
    BONUS_BASE_EXPERIENCE = 11,
    BONUS_NEW_DOUBLE_CARD,
    BONUS_NEW_TRIPLE_CARD,
    BONUS_COUNT = 16,
};
using GameBonuses = std::array<std::int16_t, BONUS_COUNT>;

// The arrays go by side; the table that keeps the record puts some in the order of the seats.
struct NOTIFY_GAME_END {
    static constexpr std::int32_t Drawn = 5;

    std::int32_t endKind = 0;
    std::array<std::int64_t, SideCount> ScoreChange{};
    std::array<std::int32_t, SideCount> result{};  // 1 won, 3 the side to name in the draw's text
    std::array<std::int64_t, SideCount> ExpChange{};
    std::array<std::int64_t, SideCount> lWinFlag{};
    std::array<std::int64_t, SideCount> lMilitaryRankScore{};
    std::array<GAME_REWARD, SideCount> rewards{};
    std::array<GameBonuses, SideCount> bonuses{};
    std::array<std::int32_t, SideCount> stStar{};
    std::uint32_t notice = 0;
    std::int32_t reserved = 0, reservedEnd = 0;
    std::int64_t reservedLong = 0;
};

struct NOTIFY_GAME_CONTINUE {
    SIDE nPlayerNum = 0;  // the side that wants another game
};

struct NOTIFY_ROOM_TYPE {
    GameRoomType nRoomType = ROOM_SIGUO_ANQI;
    std::optional<SIDE> nUserNewChairId;  // the local player's side
    bool valid = false;
    std::int32_t reserved = 0;
};

struct GAME_USER_READY {
    SIDE side = 0;
};

struct SHOW_SIDE_CHESS {
    struct Piece {
        CHESS_TYPE type = CHESS_EMPTY;
        WndCell cell;
    };
    SIDE side = 0;
    std::vector<Piece> pieces;  // at most 25
};

struct GAME_CONTEXT_DATA {
    struct Cell {
        CHESS_TYPE type = CHESS_EMPTY;
        SIDE side = NoSide;
    };
    const Cell& at(WndCell cell) const { return cells[cell.y * BoardSize + cell.x]; }

    std::optional<SIDE> sideToMove;
    std::array<Cell, CellCount> cells;  // the server's, row by row
    std::uint16_t steps = 0;
    std::array<std::uint32_t, SideCount> uins{};
    std::array<std::uint8_t, 11> reserved{};                          // before the steps
    std::array<std::uint8_t, 32 + 128 * SideCount> reservedBehind{};  // the players' uins are in here, too
};

struct SIGN_CONTEXT_DATA {
    std::uint8_t at(WndCell cell) const { return signs[cell.y * BoardSize + cell.x]; }

    std::array<std::uint8_t, CellCount> signs{};  // the player's marks on the server's cells, row by row
};

struct SO_MSG_INFO {
    static constexpr std::int32_t StepLimit = 0;

    std::string text;
    std::int32_t kind = 0;
};

struct STAT_INFO {
    std::vector<CHESS_TYPE> kills;  // at most 50; a type may be unknown
    std::int32_t reserved = 0;
};

struct NOTIFY_SCORE {
    std::int32_t attack = 0;
    std::int32_t defence = 0;
    std::int32_t overall = 0;
};

struct NOTIFY_LEFT_TIME {
    std::int32_t seconds = 0;
    std::int32_t passCount = 0;
    std::int32_t steps = 0;
    SIDE side = 0;
};

struct NOTIFY_OFFLINE_INFO {
    std::array<bool, SideCount> offline{};
};

enum GAME_PEACE_REASON : std::int32_t { ESPR_NONE, ESPR_HAS_OFFLINE, ESPR_WAIT_ANSWER, ESPR_INVALID_ACTION };

struct REQ_PEACE {
    SIDE side = 0;
};

struct DENY_PEACE {
    SIDE side = 0;
};

// The record of a finished game, part by part. GameManager.h makes a SAVED_GAME of them.
struct SAVE_GAME_CHUNK {
    std::optional<std::span<const std::uint8_t>> data;  // part of the frame; none when its length is wrong
    bool last = false;
};
struct SAVED_GAME {
    std::vector<std::uint8_t> record;
};

// What the piece tracker has counted; empty when there is nothing to restore.
struct DEAD_COUNTS {
    std::array<std::int8_t, 32> second{};  // the tracker's tables 2 and 3
    std::array<std::int8_t, 32> third{};
};
using NOTIFY_DEADCOUNT = std::optional<DEAD_COUNTS>;

// Surrender among partners, and the end of a reconnection.
struct ANSWER_GIVE_UP {
    SIDE side = 0;
};
struct DENY_GIVE_UP {
    SIDE side = 0;
};
struct REQ_GIVE_UP {
    SIDE side = 0;
};
struct GIVE_UP_STATUS {
    std::int32_t status = 0;
};
struct RECONNECT_FINISH {
    std::int32_t status = 0;
};

// The people at the table, of whom the hall tells beside the game.
struct PLAYER_INFO {
    SIDE side = 0;  // the local player's
};
struct USER_ENTER {
    std::uint32_t uin = 0;
};
struct CHAT_MSG {
    std::uint32_t uin = 0;
    std::string text;
};

// Nobody sends these: the room tells GameModel.h who goes, and why. The table would know what to do.
struct USER_EXIT {
    std::uint32_t uin = 0;
};
struct USER_KICKED {
    std::uint32_t uin = 0;
};
struct KICKED_OUT {  // the local player
    std::int32_t reason = 0;
};
struct GAME_PLAYER_INFO {  // somebody's score has changed
    std::uint32_t uin = 0;
    std::string nickname;
    bool male = false;
    SIDE side = 0;
    std::uint8_t status = 0;
    std::uint8_t escapeRate = 0;
    std::uint8_t winRate = 0;
    std::int32_t money = 0;
    std::int32_t games = 0;
};
struct MASS_ROOM_INFO {
    GameRoomType roomType = ROOM_NONE;
    std::int32_t roomSubType = 0;
};

using GameEvent =
    std::variant<NOTIFY_GAME_BEGIN, MOVE_RESULT, NOTIFY_TIME_OUT, NOTIFY_GAME_OVER, NOTIFY_GAME_END,
                 NOTIFY_GAME_CONTINUE, NOTIFY_ROOM_TYPE, GAME_USER_READY, SHOW_SIDE_CHESS, GAME_CONTEXT_DATA,
                 SIGN_CONTEXT_DATA, SO_MSG_INFO, STAT_INFO, NOTIFY_SCORE, NOTIFY_LEFT_TIME,
                 NOTIFY_OFFLINE_INFO, GAME_PEACE_REASON, REQ_PEACE, DENY_PEACE, SAVE_GAME_CHUNK, SAVED_GAME,
                 NOTIFY_DEADCOUNT, ANSWER_GIVE_UP, DENY_GIVE_UP, REQ_GIVE_UP, GIVE_UP_STATUS,
                 RECONNECT_FINISH, PLAYER_INFO, USER_ENTER, USER_EXIT, USER_KICKED, KICKED_OUT,
                 GAME_PLAYER_INFO, MASS_ROOM_INFO, CHAT_MSG>;

std::optional<GameEvent> readGameMsg(std::span<const std::uint8_t> frame);

}  // namespace game

// What the room server tells the players of the flip variant, read from its frames:
//
//     if (auto event = readFFGameMsg(frame)) std::visit(handler, *event);
//
// A frame has a head of 4 bytes (message id, zero, its whole length), then the message. One that is too short, or names a
// cell, a colour, a piece or a chair that cannot be, is logged and gives no event. So whoever gets one need not check it.
#pragma once

#include <optional>
#include <span>
#include <variant>

#include "game/board/messages/GameEvents.h"
#include "game/flip/board/CXGameRule.h"

namespace game::inline ZankJQFFQ_NAMESPACE {

enum FFGameMsgID : std::uint8_t {
    FF_MSG_SETTING = 51,
    FF_MSG_STATE_INFO,
    FF_MSG_CHESS_STEP,
    FF_MSG_START_INFO,
    FF_MSG_SIDE_RESOLVE,
    FF_MSG_OPEN_CHESS,   // also to the server
    FF_MSG_MOVE_CHESS,   // also
    FF_MSG_GAME_ACTION,  // also
    FF_MSG_END_INFO,
    FF_MSG_READY,
    FF_MSG_GAME_INFO,  // only to the server
    FF_MSG_OFFLINE,
    FF_MSG_RECONNECT_INFO,
};
inline constexpr std::size_t FFHeadSize = 4;
inline constexpr std::size_t FFMaxPath = 33;

using FFSidesOfChairs = std::array<eChessSide, FFChairs>;

// The two latest flips of a chair, the newest first. Nothing exists where there was none.
using FFLatestOpen = std::array<stChessNode, 2>;

struct FF_STATE_INFO {
    static constexpr std::int32_t TurnSeconds = 20;

    std::int32_t secondsLeft = 0;
    eFFGameState state = FF_STATE_NONE;
    std::uint8_t firstChair = 0;
    std::uint8_t curChair = 0;
    FFSidesOfChairs sides{};
    std::array<stChessNode, FFCells.size()> nodes{};  // in the order of FFCells
    CXGameRule::Counts openCount{};
    CXGameRule::Counts deadCount{};
    std::array<bool, FFChairs> offline{};
    std::array<FFLatestOpen, FFChairs> latestOpen{};
};

struct FF_CHESS_STEPS {
    static constexpr std::int32_t Most = 100;

    std::vector<stChessStep> steps;
    bool refresh = false;  // the number of steps on the screen
};

struct FF_START_INFO {
    std::uint8_t firstChair = 0;
};

struct FF_SIDE_RESOLVE {
    FFSidesOfChairs sides{};
};

// Of a refused flip or move nothing else is known.
struct FF_OPEN_CHESS {
    bool success = false;
    std::int32_t sequence = 0;
    stBoardPos cell{};
    eChessSide side = FF_SIDE_UNKNOWN;
    eChessType type = FF_CHESS_UNKNOWN;
};
struct FF_MOVE_CHESS {
    bool success = false;
    std::int32_t sequence = 0;
    stChessStep step{};
    FFPath path{};
};

enum eFFAction : std::uint8_t {
    FF_ACTION_PASS = 1,
    FF_ACTION_TIMEOUT,      // the parameter: how often he has let it come to that
    FF_ACTION_OFFER_DRAW,   // 1
    FF_ACTION_ANSWER_DRAW,  // 1 agreed, 0 refused
    FF_ACTION_SURRENDER,    // 1
};
struct FF_GAME_ACTION {
    std::uint8_t chair = 0;
    eFFAction action{};
    std::uint8_t param = 0;
};

struct FF_END_INFO {
    static constexpr std::uint8_t FlagTaken = 0;
    bool isDraw() const;

    std::uint8_t reason = 0;                            // eGameEndReason
    std::uint8_t loserChair = 0;                        // unless it is a draw
    std::array<std::int64_t, FFChairs> lPlayerMoney{};  // what the game has brought
    std::array<std::int64_t, FFChairs> lPlayerExp{};
    std::array<std::int64_t, FFChairs> lPlayerMilitaryRankScore{};
    std::array<std::int64_t, FFChairs> lWinFlag{};
    std::array<GAME_REWARD, FFChairs> rewards{};
    std::array<GameBonuses, FFChairs> bonuses{};
    std::uint32_t notice = 0;
};

struct FF_READY {
    std::uint8_t chair = 0;
};

struct FF_OFFLINE {
    std::array<bool, FFChairs> offline{};
};

struct FF_RECONNECT_INFO {
    bool isGameOver = false;
};

using FFGameEvent = std::variant<tagXSettingData, FF_STATE_INFO, FF_CHESS_STEPS, FF_START_INFO,
                                 FF_SIDE_RESOLVE, FF_OPEN_CHESS, FF_MOVE_CHESS, FF_GAME_ACTION, FF_END_INFO,
                                 FF_READY, FF_OFFLINE, FF_RECONNECT_INFO>;

std::optional<FFGameEvent> readFFGameMsg(std::span<const std::uint8_t> frame);

}  // namespace game::inline ZankJQFFQ_NAMESPACE

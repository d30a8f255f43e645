// The words of the board game: sides and seats, cells, pieces.
//
// A side is the server's number of a player, a seat the arm of the board on which he is drawn here: 0 bottom
// (always the local player), 1 top, 2 left, 3 right. ChessLogic turns one into the other, and likewise a cell as
// the server counts it (WndCell) into a cell of the board as it is drawn (Tuple).
#pragma once

#include <cstdint>

namespace game {

using SIDE = std::uint8_t;
inline constexpr SIDE NoSide = 255;
inline constexpr std::uint8_t NoSeat = 255;
inline constexpr int SideCount = 4;

inline constexpr int BoardSize = 17;
inline constexpr int CellCount = BoardSize * BoardSize;

// Column i from the left, row j from the top; -1 in either means no cell.
struct Tuple {
    std::int8_t i = -1;
    std::int8_t j = -1;

    constexpr bool onBoard() const { return i >= 0 && i < BoardSize && j >= 0 && j < BoardSize; }
    constexpr int number() const { return j * BoardSize + i; }  // of a cell on the board
    static constexpr Tuple of(int number) {
        return {std::int8_t(number % BoardSize), std::int8_t(number / BoardSize)};
    }
    bool operator==(const Tuple&) const = default;
};

struct WndCell {
    std::uint8_t x = 0;
    std::uint8_t y = 0;
    bool operator==(const WndCell&) const = default;
};

enum CHESS_TYPE : std::uint8_t {
    CHESS_EMPTY,
    CHESS_UNKNOWN,  // face-down: only the server knows what it is
    CHESS_FLAG,
    CHESS_MINE,
    CHESS_BOMB,
    CHESS_MARSHAL,
    CHESS_GENERAL,
    CHESS_DIVISION,
    CHESS_BRIGADE,
    CHESS_REGIMENT,
    CHESS_BATTALION,
    CHESS_COMPANY,
    CHESS_PLATOON,
    CHESS_ENGINEER,
};
inline constexpr int ChessTypes = CHESS_ENGINEER + 1;

constexpr bool isPiece(CHESS_TYPE type) {
    return type > CHESS_EMPTY && type < ChessTypes;
}
constexpr bool canMove(CHESS_TYPE type) {
    return type >= CHESS_BOMB && type < ChessTypes;
}

struct Chess {
    SIDE side = NoSide;
    CHESS_TYPE type = CHESS_EMPTY;
    bool inUse = false;  // laid on the board; a free record may be laid
    bool faceDown = false;
    std::uint8_t seat = 0;
    std::uint8_t sign = 0;  // the player's mark, 0 none
    Tuple at = {};          // off the board until it is laid
};

// 25 records a seat: seat 0 owns the records 0-24, seat 1 the next, and so on.
inline constexpr int ChessPerSeat = 25;
inline constexpr int ChessCount = SideCount * ChessPerSeat;

enum GAME_STATE : std::uint8_t {
    GAME_STATE_NONE,
    GAME_STATE_UNREADY,  // seated
    GAME_STATE_LAYOUT,   // choosing a formation
    GAME_STATE_READY,    // waiting for the game
    GAME_STATE_PLAY,
    GAME_STATE_OVER,  // the local player is out
    GAME_STATE_REVIEW,
};

}  // namespace game

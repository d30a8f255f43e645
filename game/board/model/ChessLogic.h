// The board as the client knows it: which piece stands where, whose it is, and where it may go. The server decides
// fights and ends of games; this only applies what it says.
//
//     ChessLogic& board = ChessLogic::Singleton();
//     board.SetMySide(1);                          // turns the board: my arm is at the bottom
//     board.SetRoomType(ROOM_SIGUO_ANQI);          // who plays with whom; makes the pieces, none of them laid yet
//     board.LoadGameLayout();
//     board.SetGameForBegin();                     // my formation open, the others face-down
//     if (board.FindWay({8, 11}, {8, 8})) ...      // may this piece go there?
//     board.ApplyMove(result);                     // what the server made of it
//
// The table has one for the whole client, `Singleton`. A replay or a game to watch has its own, so that neither
// touches a game that goes on.
//
// Cells are those of the drawn board unless a name says WND. Nothing here fails: a cell off the board, a side
// without a seat or an empty cell gives an empty answer and changes nothing.
#pragma once

#include <bitset>
#include <optional>
#include <ranges>
#include <span>
#include <vector>

#include "game/board/model/Chess.h"
#include "game/board/model/Layout.h"
#include "game/board/model/MoveResult.h"
#include "game/board/model/Room.h"

namespace game {

// What the board asks of the player's settings.
class ChessSettings {
public:
    virtual ~ChessSettings() = default;
    // The player's formations, as last fetched with success, and the slot he chose (-1 none).
    virtual std::vector<Layout> layouts() const = 0;
    virtual int selectedLayout() const = 0;
};

// One cell of a board kept aside.
struct CHESSMAN_EX {
    std::int32_t type = CHESS_EMPTY;
    std::int32_t side = -1;
    std::int32_t sign = 0;
    bool operator==(const CHESSMAN_EX&) const = default;
};

using CellSet = std::bitset<CellCount>;  // by Tuple::number

enum MAP_TYPE : std::uint8_t;  // BoardMap.h

enum class Laid { FaceDown = 1, Open = 2 };

class ChessLogic {
public:
    static ChessLogic& Singleton();

    // Without settings: the default formation.
    void UseSettings(const ChessSettings* settings) { settings_ = settings; }

    // Kept by whoever plays on it. For the table's own board, GameModel.h changes it.
    GAME_STATE m_gameState = GAME_STATE_NONE;
    bool isIdle() const { return m_gameState == GAME_STATE_NONE || m_gameState == GAME_STATE_LAYOUT; }
    bool m_bMyTurn = false;
    Layout m_layout{};            // the player's current formation
    bool m_isRearranged = false;  // by him, on the board

    void SetMySide(int side);
    void SetRoomType(GameRoomType roomType);
    void CreatChessByRoomType();  // all pieces anew, off the board

    SIDE mySide() const { return mySide_; }
    std::span<const SIDE> sides() const { return sidesOf(roomType_); }
    bool areFriends(SIDE a, SIDE b) const { return game::areFriends(roomType_, a, b); }
    std::optional<int> GetSeatbySide(int side) const;
    std::optional<SIDE> GetSideBySeat(int seat) const;
    WndCell GetChessPosWNDByLocal(Tuple cell) const;
    Tuple GetChessPosLocalByWND(WndCell cell) const;

    std::span<Chess> chess() { return {chess_.data(), std::size_t(chessCount_)}; }  // none before SetRoomType
    // The pieces that stand on the board, of all sides or of one.
    auto standing() const {
        return chess_ |
               std::views::filter([this](const Chess& chess) { return GetChess(chess.at) == &chess; });
    }
    auto standing(SIDE side) const {
        return standing() | std::views::filter([side](const Chess& chess) { return chess.side == side; });
    }
    std::optional<int> GetChessIndex(Tuple cell) const;
    Chess* GetChess(Tuple cell);
    const Chess* GetChess(Tuple cell) const;
    std::optional<CHESS_TYPE> GetChessType(Tuple cell) const;
    std::optional<SIDE> GetChessSide(Tuple cell) const;
    bool IsChessMine(Tuple cell) const;
    static MAP_TYPE GetMapType(Tuple cell);
    bool IsSeatGameOver(int seat) const;  // both headquarters lost
    std::array<CHESSMAN_EX, CellCount> GetBoardContext() const;

    // The server's word on a move: pieces go, fall, and flags show.
    struct Fallen {
        std::optional<int> mover, target;  // the numbers of their records
        std::optional<SIDE> flagOf;  // whose flag fell; a face-down piece in a headquarters counts as one
    };
    Fallen ApplyMove(const MOVE_RESULT& result);
    bool fits(const MOVE_RESULT& result) const;  // else the server has other pieces there
    void ShowFlag(Tuple cell);  // what stands there is a flag

    // Lays a piece, or with CHESS_EMPTY frees the side's piece on the cell for the next one.
    void SetChessItem(Tuple cell, CHESS_TYPE type, int side);
    void SetChessItemByseat(Tuple cell, CHESS_TYPE type, int seat);
    bool SetChessBoardPos(int index, Tuple cell);
    std::optional<int> MoveChess(Tuple from, Tuple to);  // the piece that was taken
    std::optional<int> ClearChess(Tuple cell);           // the piece that stood there
    void clearChessIndexByIndex(int index);              // whatever stands where this piece stands
    void ClearChessItem(int side);
    void ClearAllChess();
    void SetChessSign(Tuple cell, std::uint8_t sign);

    void LoadGameLayout();
    // Lays a side's pieces in place of those it had. Face-down ones stand on every cell but the camps.
    void SetGameChess(int side, Laid how) { SetGameChess(side, how, m_layout); }
    void SetGameChess(int side, Laid how, const Layout& layout);
    void SetChessLayout(Laid how, Tuple cell, int seat, CHESS_TYPE type);  // one piece of a formation
    void SetGameForBegin();

    // Where the piece may go if it is its owner's turn. Only the server knows who wins.
    CellSet GetTargets(Tuple from) const;
    bool FindWay(Tuple from, Tuple to) const;
    // Fills in the path of a move that was made. False when there is none; the path is then left alone.
    bool GetWay(MOVE_RESULT& result) const;

private:
    std::span<Chess> chessOf(int seat);
    void place(Chess& chess, Tuple cell);
    void lift(Chess& chess);
    void clear(Chess& chess);

    CellSet reach(Tuple from) const;

    const ChessSettings* settings_ = nullptr;
    SIDE mySide_ = NoSide;
    GameRoomType roomType_ = ROOM_NONE;
    int chessCount_ = 0;
    std::array<Chess, ChessCount> chess_;
    std::array<std::uint8_t, CellCount> board_ = emptyBoard();

    static constexpr std::uint8_t Nobody = 255;
    static constexpr std::array<std::uint8_t, CellCount> emptyBoard() {
        std::array<std::uint8_t, CellCount> board{};
        board.fill(Nobody);
        return board;
    }
};

}  // namespace game

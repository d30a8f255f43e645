/*
 * Makes one board per step by copying the board before it and applying the step to the copy. The
 * starting board goes in first, so the result isn't empty even for a game without steps.
 */
#include "game/models/replays/PlayThrough.h"

#include "game/log/Log.h"

namespace game {
namespace {

ChessLogic firstBoard(const ReviewFileOneGame& game) {
    ChessLogic board;
    board.m_gameState = GAME_STATE_REVIEW;
    board.SetMySide(game.mySide);
    board.SetRoomType(ROOM_SIGUO_ANQI);  // where two have played, the others' seats are empty
    for (SIDE side = 0; side < SideCount; ++side)
        if (game.seats[side]) board.SetGameChess(side, Laid::Open, game.seats[side]->layout);
    return board;
}

}  // namespace

std::vector<ChessLogic> playThrough(const ReviewFileOneGame& game) {
    std::vector<ChessLogic> boards = {firstBoard(game)};
    for (const ReviewFileOneGame::Step& step : game.steps) {
        ChessLogic board = boards.back();
        // Other steps still add an unchanged copy, so that boards[k] goes on matching step k.
        if (const auto* move = std::get_if<MOVE_RESULT>(&step)) board.ApplyMove(*move);
        if (const auto* status = std::get_if<GAME_STATUS_x>(&step); status && status->kind == status->IsOut) {
            // The side comes from the record, so its range is tested before it indexes the seats.
            if (status->side >= SideCount || !game.seats[status->side]) {
                warn("There Must be some problems: step " + std::to_string(boards.size()) + ", chair " +
                     std::to_string(status->side));
                break;
            }
            board.ClearChessItem(status->side);
        }
        boards.push_back(std::move(board));
    }
    return boards;
}

}  // namespace game

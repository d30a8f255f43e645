/*
 * Stands in for the room server: makes events out of one fixed list of pieces and passes them to
 * GameManager, so that the table handles them as it would in a game. The calls have an order:
 * open, playGame, startTurn, takeFlag, win, and close at the end. Between them the state lives in
 * the shared models and in ChessLogic, not in this class, which is why open and close both clear
 * it.
 */
#include "game/tutorial/NewbieTable.h"

#include "game/board/messages/GameManager.h"
#include "game/models/friends/FriendModel.h"
#include "game/models/room/GameModel.h"
#include "game/shell/screens/UIManager.h"
#include "game/shell/screens/ways/AroundGame.h"
#include "game/shell/screens/ways/AtTable.h"
#include "game/shell/screens/ways/Items.h"
#include "game/shell/screens/ways/Table.h"

namespace game {
namespace {

// Partners sit two apart: 1 and 3 play against 0 and 2.
constexpr SIDE kLearner = 1, kPartner = 3, kEnemy = 0;
constexpr std::int32_t kRoom = 11087;  // by the name of which the table is called
constexpr int kSteps = 100;

// The other enemy is out already.
constexpr struct {
    // As the learner sees the board; GetChessPosWNDByLocal turns it into the cell that events use.
    Tuple cell;
    // Known for the learner's own pieces alone. Even the flag he will take is sent as unknown.
    CHESS_TYPE type;
    SIDE side;
} kPosition[] = {
    {{8, 0}, CHESS_UNKNOWN, kPartner},   {{9, 0}, CHESS_UNKNOWN, kPartner},
    {{10, 0}, CHESS_UNKNOWN, kPartner},  {{6, 1}, CHESS_UNKNOWN, kPartner},
    {{1, 7}, CHESS_UNKNOWN, kPartner},   {{15, 6}, CHESS_UNKNOWN, kEnemy},
    {{16, 6}, CHESS_UNKNOWN, kEnemy},    {{14, 7}, CHESS_UNKNOWN, kEnemy},
    {{15, 7}, CHESS_UNKNOWN, kEnemy},    {{15, 8}, CHESS_UNKNOWN, kEnemy},
    {{16, 8}, CHESS_UNKNOWN, kEnemy},    {NewbieTable::kFlag, CHESS_UNKNOWN, kEnemy},
    {{9, 16}, CHESS_UNKNOWN, kEnemy},    {NewbieTable::kEngineer, CHESS_ENGINEER, kLearner},
    {{9, 12}, CHESS_REGIMENT, kLearner}, {{9, 14}, CHESS_BATTALION, kLearner},
    {{7, 15}, CHESS_DIVISION, kLearner}, {{8, 15}, CHESS_BRIGADE, kLearner},
    {{10, 15}, CHESS_MINE, kLearner},    {{6, 16}, CHESS_MINE, kLearner},
    {{8, 16}, CHESS_MINE, kLearner},     {{7, 16}, CHESS_FLAG, kLearner},
    {{10, 16}, CHESS_COMPANY, kLearner},
};

ChessLogic& logic() {
    return ChessLogic::Singleton();
}

void tell(const GameEvent& event) {
    GameManager::GetInstance().HandleGameEvent(event);
}

// The pieces are the same each time; only turn and step count differ. Cells are stored row by row,
// y * BoardSize + x, and those not in the list keep their default.
GAME_CONTEXT_DATA position(SIDE toMove, int steps) {
    GAME_CONTEXT_DATA position;
    position.sideToMove = toMove;
    position.steps = std::uint16_t(steps);
    for (const auto& [cell, type, side] : kPosition) {
        const WndCell at = logic().GetChessPosWNDByLocal(cell);
        position.cells[at.y * BoardSize + at.x] = {type, side};
    }
    return position;
}

}  // namespace

void NewbieTable::open() {
    FriendModel::GetInstance().ClearGroupMemberInfo();
    GameModel::GetInstance().ClearTable();
    TableSession::GetInstance().m_nGameRoomType = ROOM_SIGUO_ANQI;
    TableSession::GetInstance().setCurGameSceneID(kRoom);
    // Opened last, when the old table is cleared and room type and scene are set.
    openScreen(ways::Table);
}

// Also runs when the table was closed by someone else, so it can't count on these screens being
// open.
void NewbieTable::close() {
    for (const auto type :
         {UI_TYPE_MARK_CHESS, UI_TYPE_GAME_RESULT, UI_TYPE_ITEM_GET, UI_TYPE_GAME_CONTROLLER})
        UIManager::GetInstance().Close(type);
    logic().ClearAllChess();
    GameModel::GetInstance().SetGameState(GAME_STATE_NONE);
    GameModel::GetInstance().ClearTable();
}

GameController* NewbieTable::find() const {
    return UIManager::GetInstance().GetGameController();
}

void NewbieTable::playGame() {
    tell(PLAYER_INFO{kLearner});
    // The partner is to move, so the learner has no turn before startTurn.
    tell(position(kPartner, kSteps));
}

void NewbieTable::startTurn() {
    const Chess* flag = logic().GetChess(kFlag);
    SIGN_CONTEXT_DATA signs;
    const WndCell at = logic().GetChessPosWNDByLocal(kFlag);
    // Read before the position is told again, as that may set the pieces anew. The mark the player
    // gave the flag is then sent after it.
    signs.signs[at.y * BoardSize + at.x] = flag ? flag->sign : 0;
    tell(position(kLearner, kSteps + 2));
    tell(signs);
}

void NewbieTable::takeFlag() {
    const WndCell from = logic().GetChessPosWNDByLocal(kEngineer), to = logic().GetChessPosWNDByLocal(kFlag);
    MOVE_RESULT move{
        .MoveType = MOVE_TAKES, .cCurOrder = kPartner, .x = from.x, .y = from.y, .xTo = to.x, .yTo = to.y};
    // Has to run before the move is told, while the engineer still stands at `from`.
    logic().GetWay(move);
    tell(move);
    tell(NOTIFY_GAME_OVER{.side = kEnemy, .overType = GAME_OVER_MOVE, .nextSide = kPartner});
}

void NewbieTable::win() {
    constexpr int kWon = 1, kLost = 2;
    // One entry for each side, from 0 to 3: sides 1 and 3 win. The table must be open, as find()
    // isn't checked here.
    find()->SimulateWin({.result = {kLost, kWon, kLost, kWon}});
}

}  // namespace game

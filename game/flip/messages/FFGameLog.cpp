/*
 * Turns what the player asks for and what the room answers into lines of the log. The functions
 * for requests build their line straight from the arguments, while noteEvent passes the variant to
 * Teller, whose overloads pick the line by the event's type. Enum values index the name tables
 * unchecked, so the order of each table must follow its enum, and values must have been checked
 * before they come here. Nothing here changes the game.
 */
#include "game/flip/messages/FFGameLog.h"

#include "game/log/Log.h"
#include "game/text/Format.h"

namespace game::inline ZankJQFFQ_NAMESPACE {
namespace {

// A refused flip keeps its side and type at the UNKNOWN defaults and is logged all the same, so
// this table and the next need an entry for those too.
constexpr const char* sChessTypeName[] = {"工兵", "排长", "连长", "营长", "团长", "旅长", "师长",
                                          "军长", "司令", "地雷", "炸弹", "军旗", "？"};
constexpr const char* sChessSideName[] = {"红", "蓝", "？"};
// Clockwise from straight up in eighths of a turn: 0 is up, 2 right, 4 down, 7 up and to the left.
constexpr const char* sDirectionName[] = {"上方", "右上方", "右方", "右下方",
                                          "下方", "左下方", "左方", "左上方"};
constexpr const char* sMapNodeTypeName[] = {"公路", "铁路", "兵营", "大本营"};

// Names the kind of ground the cell is on, not the piece that stands there.
const char* nameOf(stBoardPos cell) {
    return sMapNodeTypeName[ffBoardMap().at(cell).type];
}

struct Teller {
    void operator()(const FF_OPEN_CHESS& flip) const {
        note(fill(
            "CXGameLogic::OnNotifyOpenChess sucess=%d, x=%d, y=%d, chessSide=%s, chessType=%s",
            {flip.success, flip.cell.x, flip.cell.y, sChessSideName[flip.side], sChessTypeName[flip.type]}));
    }
    void operator()(const FF_MOVE_CHESS& move) const {
        // Bound by position, not by name: if from and to changed places in stChessStep, this would
        // still compile and log them the wrong way round.
        const auto& [type, result, from, to, piece, target] = move.step;
        note(fill(
            "CXGameLogic::OnNotifyMoveChess success=%d, result=%d, fromX=%d, fromY=%d, fromChessSide=%s, "
            "fromChessType=%s, toX=%d, toY=%d, toChessSide=%s, toChessType=%s",
            {move.success, result, from.x, from.y, sChessSideName[piece.nSide], sChessTypeName[piece.nType],
             to.x, to.y, sChessSideName[target.nSide], sChessTypeName[target.nType]}));
    }
    void operator()(const FF_GAME_ACTION& action) const {
        note(fill("CXGameLogic::OnNotifyGameAction ucChair=%d ucAction=%d ucParam=%d",
                  {action.chair, action.action, action.param}));
    }
    void operator()(const FF_END_INFO& end) const {
        for (int chair = 0; chair < FFChairs; ++chair)
            note("CXGameLogic::OnNotifyEndInfo chair = " + std::to_string(chair) +
                 ", lPlayerMoney = " + std::to_string(end.lPlayerMoney[chair]) +
                 ", lPlayerExp = " + std::to_string(end.lPlayerExp[chair]) +
                 ", lPlayerMilitaryRankScore = " + std::to_string(end.lPlayerMilitaryRankScore[chair]) +
                 ", lWinFlag = " + std::to_string(end.lWinFlag[chair]));
    }
    // The number logged as result is the flag isGameOver.
    void operator()(const FF_RECONNECT_INFO& reconnection) const {
        note(fill("CXGameLogic::OnGameMessage result = %d", {reconnection.isGameOver}));
    }
    // The overloads above win over this template for their own types. An event type added to the
    // variant therefore compiles without one, and is silently left out of the log.
    void operator()(const auto&) const {}
};

}  // namespace

void noteFlip(stBoardPos cell) {
    note(fill("CXGameLogic::RequestOpenChess x=%d, y=%d, %s", {cell.x, cell.y, nameOf(cell)}));
}

void noteMove(stBoardPos from, stBoardPos to, std::span<const eDirection> path) {
    std::string way;
    // Each direction brings its own space in front, so right and then down gives " 右方 下方" after
    // the final comma. An empty path leaves the line ending in that comma.
    for (const eDirection direction : path) way += std::string(" ") + sDirectionName[direction];
    note(fill("CXGameLogic::RequestMoveChess fromX=%d, fromY=%d, %s, toX=%d, toY=%d, %s,",
              {from.x, from.y, nameOf(from), to.x, to.y, nameOf(to)}) +
         way);
}

void noteAction(eFFAction action, std::uint8_t param) {
    note(fill("CXGameLogic::RequestGameAction ucAction=%d ucParam=%d", {action, param}));
}

void noteEvent(const FFGameEvent& event) {
    std::visit(Teller(), event);
}

// Compares strictly: where three of a kind exist, three face-up pass and a fourth is warned of.
// Each side and type gets its own line.
void warnOfCounts(const CXGameRule& rule) {
    for (const eChessSide side : {FF_SIDE_RED, FF_SIDE_BLUE}) {
        const auto shown = rule.CountOpenChess(side);
        for (int type = 0; type < FFChessTypes; ++type)
            if (shown[type] > rule.m_ucChessCount[type])
                warn(fill(
                    "CXGameRule::CheckChessTypeNum chessSide=%s, chessType=%s, curNum=%d, maxNum=%d",
                    {sChessSideName[side], sChessTypeName[type], shown[type], rule.m_ucChessCount[type]}));
    }
}

}  // namespace game::inline ZankJQFFQ_NAMESPACE

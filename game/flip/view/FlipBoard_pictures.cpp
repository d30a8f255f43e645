/*
 * Lists sample scenes of the flip board, each under a name. A face-down board is put on the stage
 * by show, and showGame brings it to a prepared position; the other helpers start from one of the
 * two and then play one thing, such as a move, a tap or an ending. The rule is changed first and
 * the board told afterwards. Since the game logic is a shared instance, each scene initializes it
 * anew.
 */
#include "engine/loop/Ticker.h"
#include "engine/scene/Stage.h"
#include "game/flip/view/FFChessBoardLayer.h"
#include "game/flip/view/FFChessNumTableLayer.h"
#include "game/flip/view/FanfanMenu.h"
#include "game/playing/Playing.h"
#include "game/settings/player/TableSession.h"
#include "game/shell/screens/Pictures.h"

namespace game {
namespace {

constexpr stBoardPos kMarshal{0, 6}, kRival{0, 3}, kEngineer{2, 5};

// The board alone, on felt. What is left of the screen is the table's.
struct SampleBoard : engine::Layer {
    SampleBoard() {
        const engine::Size screen = engine::stage().size();
        const auto felt = engine::make<engine::Picture>();
        felt->show("UI/Kit/felt.png");
        felt->setMargins(64, 64, 64, 64);
        felt->setSize(screen);
        felt->setAnchor({});
        add(felt);
        board->setPosition({screen.width / 2, screen.height / 2});
        add(board);
    }

    // Default member initializers run before the constructor body, so the board exists by the time
    // it is placed. The Playing object is a member so that it lasts as long as the sample.
    engine::Own<FFChessBoardLayer> board = engine::make<FFChessBoardLayer>();
    Playing upright{Play::FlipVariant};
};

CXGameLogic& game() {
    return CXGameLogic::GetInstance();
}

SampleBoard& show() {
    TableSession::GetInstance().m_adwSeatUin = {Players::GetInstance().me, 10002, 0, 0};
    game().Initialize();
    const auto sample = engine::make<SampleBoard>();
    engine::stage().scene()->add(sample);
    // The scene keeps the sample after the local handle goes out of scope, which is what makes the
    // returned reference usable.
    return *sample;
}

// Pieces have been flipped, colours are known, and it is my turn: I play blue.
SampleBoard& showGame() {
    SampleBoard& sample = show();
    CXGameRule& rule = game().m_GameRule;
    rule.StartGame(0);
    const struct {
        stBoardPos cell;
        eChessSide side;
        eChessType type;
    } flips[] = {
        {kMarshal, FF_SIDE_BLUE, FF_CHESS_MARSHAL},   {kRival, FF_SIDE_RED, FF_CHESS_GENERAL},
        {kEngineer, FF_SIDE_BLUE, FF_CHESS_ENGINEER}, {{3, 6}, FF_SIDE_RED, FF_CHESS_MINE},
        {{2, 2}, FF_SIDE_RED, FF_CHESS_FLAG},         {{1, 3}, FF_SIDE_BLUE, FF_CHESS_BOMB},
        {{4, 8}, FF_SIDE_BLUE, FF_CHESS_MINE},        {{1, 8}, FF_SIDE_RED, FF_CHESS_DIVISION},
        {{2, 10}, FF_SIDE_BLUE, FF_CHESS_COMPANY},    {{4, 3}, FF_SIDE_RED, FF_CHESS_BOMB},
    };
    for (const auto& flip : flips) rule.OpenChess(flip.cell, flip.side, flip.type);
    // Chair 0 gets blue and chair 1 red. Chair 0 is mine, as show puts my own number first among
    // the seats.
    rule.ResolveSides({FF_SIDE_BLUE, FF_SIDE_RED});
    // Emptying {0, 4} and {0, 5} frees the way from kMarshal to kRival, and {1, 6} and {2, 6} the
    // way to the right, which the move scenes below use.
    for (const stBoardPos gone :
         {stBoardPos{0, 4}, {0, 5}, {1, 5}, {3, 5}, {1, 6}, {2, 6}, {4, 5}, {4, 6}, {3, 3}})
        rule.at(gone) = {};
    rule.at({1, 4}) = {true, true, FF_SIDE_RED, FF_CHESS_COMPANY};
    // Comes last, when the rule holds the finished position.
    sample.board->InitChessBoard();
    return sample;
}

// Plays one move on the prepared position. The path holds one direction per step: from {0, 6} to
// {0, 3} it is three times FF_DIR_UP, so going up lowers the second coordinate.
void move(eChessNodeVSResult result, stBoardPos from, stBoardPos to, const FFPath& path) {
    SampleBoard& sample = showGame();
    CXGameRule& rule = game().m_GameRule;
    // Built before MoveChess, so that both nodes are read while the cells still hold what stood
    // there before the move. The board is given the same step afterwards to play it.
    const stChessStep step{FF_STEP_MOVE, result, from, to, rule.at(from), rule.at(to)};
    rule.MoveChess(step);
    sample.board->RefreshAllOpenChess();
    sample.board->DoMoveChess(step, path);
}

// The tap is put off by 0.6 s. It reaches the board as a world position, so the board has to find
// the cell by itself, as with a real click.
void touch(stBoardPos cell) {
    SampleBoard& sample = showGame();
    engine::ticker().once(&sample, "touch", 0.6f, [&sample, cell](float) {
        sample.board->OnClickChessBoard(sample.board->worldOf(cell));
    });
}

void announceFirstFlip() {
    SampleBoard& sample = show();
    game().m_GameRule.StartGame(0);
    sample.board->PlayGameStartTipAction();
}

void announceEnd(eFFResult result, std::uint8_t reason) {
    SampleBoard& sample = showGame();
    game().m_stEndInfo = {.reason = reason, .loserChair = std::uint8_t(result == FF_RESULT_LOSS ? 0 : 1)};
    sample.board->PlayGameEndTipAction(result);
}

void showCounts() {
    SampleBoard& sample = showGame();
    CXGameRule& rule = game().m_GameRule;
    // Filled in by hand, as no piece has been taken by a move in this position. Blue's dead are
    // left as they were.
    rule.m_ucDeadCount[FF_SIDE_RED] = {1, 0, 2, 0, 0, 1, 0, 0, 1, 3, 1, 0};
    // An offset from the board's position: red's table goes 480 to the left, and the end of the
    // first round sends blue's 480 to the right.
    float x = -480;
    for (const eChessSide side : {FF_SIDE_RED, FF_SIDE_BLUE}) {
        const auto table = engine::make<FFChessNumTableLayer>(side);
        table->InitView(rule.m_ucOpenCount, rule.m_ucDeadCount);
        table->setRotation(270);
        table->setPosition(sample.board->position() + engine::Vec2{x, 0});
        sample.add(table);
        x = 480;
    }
}

// By the server's numbers.
auto ended(eFFResult result, std::uint8_t reason) {
    // Nothing is built yet: the scene is made when the returned function is called. It holds
    // copies, since the arguments are gone by then.
    return [result, reason] { announceEnd(result, reason); };
}

// Reasons 1, 2 and 5 come both as a win and as a loss, because the result decides which side they
// befell.
const Pictures kFlipEndings = {
    "flip endings",
    {
        {"he surrenders", ended(FF_RESULT_WIN, 1)},
        {"I surrender", ended(FF_RESULT_LOSS, 1)},
        {"he misses five turns", ended(FF_RESULT_WIN, 2)},
        {"I miss five turns", ended(FF_RESULT_LOSS, 2)},
        {"he runs away", ended(FF_RESULT_WIN, 3)},
        {"he can move nothing", ended(FF_RESULT_WIN, 5)},
        {"I can move nothing", ended(FF_RESULT_LOSS, 5)},
        {"one move again and again", ended(FF_RESULT_LOSS, 10)},
        {"a draw is agreed upon", ended(FF_RESULT_DRAW, 4)},
        {"nothing is taken", ended(FF_RESULT_DRAW, 7)},
        {"too long", ended(FF_RESULT_DRAW, 8)},
    },
};

const Pictures kFlipBoard = {
    "flip board",
    {
        {"face-down", [] { show(); }},
        {"colours are known", [] { showGame(); }},
        {"chosen", [] { touch(kMarshal); }},
        {"engineer", [] { touch(kEngineer); }},
        {"wrong",
         [] {
             touch({3, 6});
         },
         {.after = 0.8f}},
        {"moved",
         [] {
             move(FF_VS_WIN, kMarshal, {2, 6}, FFPath(2, FF_DIR_RIGHT));
         },
         {.after = 0.9f}},
        {"taken", [] { move(FF_VS_WIN, kMarshal, kRival, FFPath(3, FF_DIR_UP)); }, {.after = 0.5f}},
        {"both gone", [] { move(FF_VS_BOTH_DIE, kMarshal, kRival, FFPath(3, FF_DIR_UP)); }, {.after = 0.5f}},
        {"first flip", announceFirstFlip},
        {"first move", [] { showGame().board->PlayGameStartTipAction(); }, {.after = 2.5f}},
        {"flag taken", [] { showGame().board->PlayFlagAnimation(FF_SIDE_RED); }},
        {"counts", showCounts},
        {"menu", [] { showGame(), openScreen<FanfanMenu>(); }},
    },
};

}  // namespace
}  // namespace game

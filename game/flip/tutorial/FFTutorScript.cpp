/*
 * Holds the tutorial's game as two constant tables. One lists the moves on the board, the other
 * the steps that explain and trigger them, referring to a move by its place counted from 1.
 * FFNewbieUILayer walks through the steps by index.
 */
#include "game/flip/tutorial/FFTutorScript.h"

namespace game {

std::span<const FFTutorAction> ffTutorActions() {
    // An entry with .to is a move, one without turns a piece over. The learner has the odd entries
    // and the girl the even ones, and the order matters: the engineer goes to {2, 10} in the 7th
    // and starts from there in the 13th. The 7th, 11th and 13th deal with the three mines before
    // the 15th goes for the flag.
    static constexpr FFTutorAction kActions[] = {
        {.from = {4, 7}, .side = FF_SIDE_BLUE, .type = FF_CHESS_COMPANY},
        {.from = {1, 3}, .side = FF_SIDE_RED, .type = FF_CHESS_FLAG},
        {.from = {3, 10}, .side = FF_SIDE_BLUE, .type = FF_CHESS_ENGINEER},
        {.from = {4, 6}, .side = FF_SIDE_RED, .type = FF_CHESS_REGIMENT},
        {.from = {4, 7}, .to = {{3, 7}}},
        {.from = {2, 10}, .side = FF_SIDE_RED, .type = FF_CHESS_MINE},
        {.from = {3, 10}, .to = {{2, 10}}},
        {.from = {0, 10}, .side = FF_SIDE_BLUE, .type = FF_CHESS_BOMB},
        {.from = {0, 3}, .side = FF_SIDE_BLUE, .type = FF_CHESS_GENERAL},
        {.from = {1, 10}, .side = FF_SIDE_RED, .type = FF_CHESS_MINE},
        {.from = {0, 10}, .to = {{1, 10}}},
        {.from = {0, 9}, .side = FF_SIDE_RED, .type = FF_CHESS_MINE},
        {.from = {2, 10}, .to = {{0, 9}}},
        {.from = {2, 2}, .side = FF_SIDE_RED, .type = FF_CHESS_MARSHAL},
        {.from = {0, 3}, .to = {{1, 3}}},
    };
    return kActions;
}

std::span<const FFTutorStep> ffTutorSteps() {
    using enum FFTutorStep::Act;
    // The first two entries are fillers, as kFirstStep is 2. With them there are 38, so kLastStep
    // is the index just past the end and has to change with the length. A learner's move takes
    // three steps: the hand on the piece, Choose with the hand on the goal, then Play.
    static constexpr FFTutorStep kSteps[] = {
        {},
        {},
        {.tip = "NodeStart1"},
        {.tip = "NodeOpen1", .act = BeginGame, .action = 1},
        {.tip = "", .act = Play, .action = 1, .seconds = 1},
        {.tip = "NodeOpen1_1", .seconds = 2},
        {.tip = "NodeOpen1_2", .act = Play, .action = 2, .seconds = 3},
        {.tip = "NodeOpen2", .action = 3},
        {.act = Play, .action = 3, .seconds = 1},
        {.tip = "NodeOpen3", .seconds = 2},
        {.tip = "NodeOpen4", .seconds = 2},
        {.tip = "NodeOpen5", .act = ResolveSides, .seconds = 3},
        {.tip = "", .act = Play, .action = 4, .seconds = 2},
        {.tip = "NodeMove1", .action = 5},
        {.act = Choose, .action = 5},
        {.tip = "", .act = Play, .action = 5, .seconds = 2},
        {.act = Play, .action = 6, .seconds = 1},
        {.tip = "NodeMove2", .action = 7},
        {.act = Choose, .action = 7},
        {.tip = "", .act = Play, .action = 7, .seconds = 2},
        {.act = Play, .action = 8, .seconds = 2},
        {.tip = "NodeGetFlag0", .action = 9},
        {.tip = "", .act = Play, .action = 9, .seconds = 2},
        {.act = Play, .action = 10, .seconds = 1},
        {.tip = "NodeMove3", .action = 11},
        {.act = Choose, .action = 11},
        {.tip = "", .act = Play, .action = 11, .seconds = 2},
        {.act = Play, .action = 12, .seconds = 1},
        {.tip = "NodeMove4", .action = 13},
        {.act = Choose, .action = 13},
        {.tip = "", .act = Play, .action = 13, .seconds = 1},
        {.tip = "NodeMove5", .seconds = 2},
        {.act = Play, .action = 14, .seconds = 1},
        {.tip = "NodeGetFlag", .action = 15},
        {.act = Choose, .action = 15},
        {.tip = "", .act = Play, .action = 15, .seconds = 1},
        {.act = Celebrate, .seconds = 0.5f},
        {.tip = "NodeWinTip", .seconds = 2},
    };
    return kSteps;
}

}  // namespace game

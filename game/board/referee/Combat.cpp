#include "game/board/referee/Combat.h"

#include <string_view>

namespace game {
namespace {

// A row for each attacker from the bomb on, a column for each defender from the flag on:
// flag, mine, bomb, marshal, general, division, brigade, regiment, battalion, company, platoon, engineer.
// + the defender is gone, - the attacker is gone, = both are
constexpr std::string_view kFights[] = {
    "============",  // bomb
    "+-==++++++++",  // marshal
    "+-=-=+++++++",  // general
    "+-=--=++++++",  // division
    "+-=---=+++++",  // brigade
    "+-=----=++++",  // regiment
    "+-=-----=+++",  // battalion
    "+-=------=++",  // company
    "+-=-------=+",  // platoon
    "++=--------=",  // engineer
};

}  // namespace

MOVE_TYPE fight(CHESS_TYPE attacker, CHESS_TYPE defender) {
    if (!canMove(attacker) || defender < CHESS_FLAG || defender >= ChessTypes) return MOVE_PLAIN;
    switch (kFights[attacker - CHESS_BOMB][defender - CHESS_FLAG]) {
        case '+':
            return MOVE_TAKES;
        case '-':
            return MOVE_LOSES;
        default:
            return MOVE_LEVELS;
    }
}

}  // namespace game

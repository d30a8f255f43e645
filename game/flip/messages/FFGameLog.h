// What the log tells of a game's course, so that it can be followed without the board: what the player asks for, and what the
// room makes of it.
#pragma once

#include "game/flip/messages/FFGameEvents.h"

namespace game::inline ZankJQFFQ_NAMESPACE {

void noteFlip(stBoardPos cell);
void noteMove(stBoardPos from, stBoardPos to, std::span<const eDirection> path);
void noteAction(eFFAction action, std::uint8_t param);
void noteEvent(const FFGameEvent& event);
void warnOfCounts(const CXGameRule& rule);  // where more pieces of a kind are face-up than there can be

}  // namespace game::inline ZankJQFFQ_NAMESPACE

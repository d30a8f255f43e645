// What the player reads once he has claimed the reward of a task: what he got, or why he didn't. The tasks are asked for anew.
#pragma once

namespace game {

void showTaskReward();

}  // namespace game

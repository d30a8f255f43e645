// Tells the player how long he has played, when the servers want him to know and he has not read it yet.
#pragma once

namespace game {

bool showPlayTimeReminder();  // whether there was something to tell

}  // namespace game

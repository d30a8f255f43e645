// This program's version. Players read it on the login screen, and the servers are told.
#pragma once

namespace game {

inline constexpr const char* kClientVersion = "1.46.2.0";

}  // namespace game

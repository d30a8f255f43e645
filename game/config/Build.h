// What is settled when the client is built: its versions, and under which numbers the servers know it.
#pragma once

#include <cstdint>

namespace game {

// This program's version. Players read it on the login screen, and the servers are told.
inline constexpr const char* kClientVersion = "1.46.2.0";

namespace Utils {

constexpr const char* getGameVersion() {  // which updates name their patches after
    return "1.4.0";
}
constexpr const char* getGameUpdateKey() {
    return "patch1.4.0";
}

constexpr std::int32_t getGameId() {  // in the hall
    return 87;
}
constexpr std::int32_t getGameFid() {  // at the messaging services
    return 1000087;
}
constexpr std::int32_t getClientType() {
    return 64;
}
constexpr std::int32_t getSystemType() {
    return 64;
}

// September 2013, when the first activity was on; in seconds since 1970.
constexpr std::int64_t activityStartTimeVer1() {
    return 1377964801;
}
constexpr std::int64_t activityEndTimeVer1() {
    return 1380556799;
}

}  // namespace Utils
}  // namespace game

// What no room tells of a player. It is the same for all, and what is set is forgotten.
#pragma once

#include <cstdint>
#include <string>
#include <string_view>

namespace game {

// The base of ZozuvUser. All is static and without data, so a getter gives its constant whatever
// was set before: after SetTeam(2), GetTeam() is still 0. Nothing is virtual; a value that is to
// be real needs its getter and setter declared in ZozuvUser, where they hide these.
struct ZozuvUserWithoutEffect {
    static bool IsPlayer() { return true; }
    static bool IsVip() { return true; }
    static bool IsVisible() { return false; }
    // False for whichever user is asked, so the player himself can't be picked out with it;
    // compare uins instead.
    static bool IsLocalUser() { return false; }
    static bool IsStanderBy() { return false; }
    static void SetStanderBy(bool) {}
    static bool GetTrusteeStatus() { return false; }
    static void SetTrusteeStatue(bool) {}
    static int GetState() { return 0; }
    static void SetState(int) {}
    static int GetTeam() { return 0; }
    static void SetTeam(int) {}
    // Says nothing of where a player is drawn. UserManager::getUserBySeat finds him by the drawn
    // seat.
    static int GetViewSeat() { return 0; }
    static void SetViewSeat(std::int16_t) {}
    static int GetIconID() { return 0; }
    static int GetEscRate() { return 0; }
    static int GetWinRate() { return 0; }
    static int GetOffRate() { return 0; }
    static int GetPoints() { return 0; }
    static int GetMoney() { return 0; }
    static int GetBean() { return 0; }
    static int GetWinGames() { return 0; }
    static int GetLoseGames() { return 0; }
    static int GetEqualGames() { return 0; }
    static std::string GetLevelName() { return {}; }
    static void SetLevel(std::uint8_t) {}
    static std::string GetCustomFace() { return {}; }
    static void SetCustomFace(std::string_view) {}
    static std::string GetUserCustomNickName() { return {}; }
    static void SetUserCustomNickName(std::string_view) {}
};

}  // namespace game

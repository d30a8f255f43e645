#include "game/bridge/Report.h"

#include "game/bridge/NetManager.h"
#include "game/playing/Playing.h"

namespace game {
namespace {

// As TCMD_NETWORK_CHANGED counts them.
constexpr const char* kNetworks[] = {"APN_UNREACHABLE", "APN_WIFI",    "APN_2G", "APN_3G",
                                     "APN_4G",          "APN_UNKNOWN", "MAX_APN"};

}  // namespace

void report(const engine::Notice<NetworkReport>& event) {
    const auto type = std::size_t(NetManager::sharedNetManager().GetNetworkType());
    engine::notices().post(event,
                           {.apnType = type < std::size(kNetworks) ? kNetworks[type] : "",
                            .gameState = isPlayed(Play::Game) ? "GAME_STATE_PLAY" : "GAME_STATE_NONE"});
}

}  // namespace game

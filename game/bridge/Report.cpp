/*
 * Posts the notice it is given with the kind of network and the state of the table, each a name
 * looked up by its number, so the lists must keep the order of those numbers.
 */
#include "game/bridge/Report.h"

#include "game/bridge/NetManager.h"
#include "game/settings/player/TableSession.h"

namespace game {
namespace {

// As TCMD_NETWORK_CHANGED counts them.
constexpr const char* kNetworks[] = {"APN_UNREACHABLE", "APN_WIFI",    "APN_2G", "APN_3G",
                                     "APN_4G",          "APN_UNKNOWN", "MAX_APN"};

constexpr const char* kGameStates[] = {"GAME_STATE_NONE",  "GAME_STATE_UNREADY", "GAME_STATE_LAYOUT",
                                       "GAME_STATE_READY", "GAME_STATE_PLAY",    "GAME_STATE_OVER",
                                       "GAME_STATE_REVIEW"};

}  // namespace

void report(const engine::Notice<NetworkReport>& event) {
    // As an unsigned number -1 becomes huge, so the one comparison below gives the empty name for
    // it as well as for 7.
    const auto type = std::size_t(NetManager::sharedNetManager().GetNetworkType());
    engine::notices().post(event, {.apnType = type < std::size(kNetworks) ? kNetworks[type] : "",
                                   .gameState = kGameStates[TableSession::GetInstance().m_eGameState]});
}

}  // namespace game

#include "game/bridge/OlderCalls.h"

#include "hall/log/Log.h"

namespace game {

void OlderCalls::requestHeadUrl(std::uint32_t uin) {
    hall::log(hall::LogLevel::Info, "Zozuv", "NetManager::requestHeadUrl " + std::to_string(uin));
}

void OlderCalls::clearPlyInfo() {
    hall::log(hall::LogLevel::Info, "Zozuv", "NetManager::clearPlyInfo");
}

}  // namespace game

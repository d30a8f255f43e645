#include "game/models/broadcasts/BroadcastManager.h"

#include <algorithm>

#include "game/log/Log.h"
#include "game/notices/Mail.h"

namespace game {

std::span<const BroadcastManager::Route> BroadcastManager::routes() {
    static constexpr Route kRoutes[] = {
        route<SC_TAMBOHALL_BROADCAST_MSG, &BroadcastManager::AddBrocastDate>,
    };
    return kRoutes;
}

void BroadcastManager::AddBrocastDate(const BrocastMsg::BrocastMessage& message) {
    constexpr std::size_t kMost = 31;
    if (m_dated.size() >= kMost) return warn("too many broadcasts at once");
    m_dated.push_back({message});
    engine::notices().post(NOTIFY_GET_BROCAST_INFO);
}

// One that stands still would never make room for the next.
std::optional<BrocastMsg::BrocastMessage> BroadcastManager::TakeDue(std::int64_t now) {
    std::erase_if(m_dated,
                  [](const Dated& dated) { return dated.message.nTimes <= 0 || dated.message.nSpeed <= 0; });
    const auto due = std::ranges::find_if(m_dated, [now](const Dated& dated) {
        return now - dated.lastShown > dated.message.nNumOfMinutes * 60;
    });
    if (due == m_dated.end()) return {};
    --due->message.nTimes;
    due->lastShown = now;
    m_dated.splice(m_dated.end(), m_dated, due);
    return due->message;
}

}  // namespace game

/*
 * Holds broadcasts until somebody takes them, in two ways that don't touch each other. Each one
 * from the server goes into the dated list, from which TakeDue picks by elapsed time; those of the
 * system are also queued for TakeQueued, which counts its pause in calls. Both count the showings
 * down.
 */
#include "game/models/broadcasts/BroadcastManager.h"

#include <algorithm>

#include "clocks/Clocks.h"
#include "game/log/Log.h"
#include "game/notices/Mail.h"

namespace game {
namespace {

constexpr std::size_t kMost = 31;

}  // namespace

std::span<const BroadcastManager::Route> BroadcastManager::routes() {
    static constexpr Route kRoutes[] = {
        route<SC_TAMBOHALL_BROADCAST_MSG, &BroadcastManager::OnBrocastMsg>,
    };
    return kRoutes;
}

void BroadcastManager::OnBrocastMsg(const BrocastMsg::BrocastMessage& message) {
    constexpr int kFromTheSystem = 1001;
    if (message.nBroType == kFromTheSystem) AddQueued(System, message);
    AddBrocastDate(message);
}

void BroadcastManager::AddBrocastDate(const BrocastMsg::BrocastMessage& message) {
    // A full list turns the new one away. Those with no showings left still take up room until
    // TakeDue sweeps them out.
    if (m_dated.size() >= kMost) return warn("too many broadcasts at once");
    note("AddBrocastDate times = " + std::to_string(message.nTimes) + ", speed = " +
         std::to_string(message.nSpeed) + ", minutes = " + std::to_string(message.nNumOfMinutes));
    m_dated.push_back({message});
    engine::notices().post(NOTIFY_GET_BROCAST_INFO);
}

// One that stands still would never make room for the next.
std::optional<BrocastMsg::BrocastMessage> BroadcastManager::TakeDue() {
    constexpr std::uint64_t kMinute = 60'000;
    std::erase_if(m_dated,
                  [](const Dated& dated) { return dated.message.nTimes <= 0 || dated.message.nSpeed <= 0; });
    const std::uint64_t now = clocks::uptime();
    // One never shown is due at once. With 2 minutes it takes more than 120,000 ms; a negative
    // number is made 0 before the cast, which would turn it into a huge pause.
    const auto due = std::ranges::find_if(m_dated, [now](const Dated& dated) {
        const auto pause = std::uint64_t(std::max<int>(dated.message.nNumOfMinutes, 0)) * kMinute;
        return !dated.lastShown || now - *dated.lastShown > pause;
    });
    if (due == m_dated.end()) return {};
    --due->message.nTimes;
    due->lastShown = now;
    // Splicing moves the node without copying it, so due can still be read below.
    m_dated.splice(m_dated.end(), m_dated, due);
    return due->message;
}

// Where no bar takes them, the oldest make room.
void BroadcastManager::AddQueued(Queue queue, const BrocastMsg::BrocastMessage& message) {
    if (message.nTimes <= 0 || message.nSpeed <= 0) return;
    if (m_queues[queue].size() == kMost) m_queues[queue].pop_front();
    m_queues[queue].push_back(message);
    // A new one ends the pause, so the system's turn doesn't have to wait for it.
    if (queue == System) m_pause = 0;
}

std::optional<BrocastMsg::BrocastMessage> BroadcastManager::TakeQueued() {
    constexpr int kTick = 2;
    const auto queue = std::ranges::find_if(m_queues, [](const auto& waiting) { return !waiting.empty(); });
    if (queue == m_queues.end()) return {};
    // The exchange gives the pause as it was before this step. After a gap of 5, calls see 5, 3
    // and 1 and get nothing; the fourth sees 0 and goes on. It only runs down while the earlier
    // queues are empty.
    if (queue == &m_queues[System] && std::exchange(m_pause, std::max(m_pause - kTick, 0)) > 0) return {};
    // Copied first, since the last showing removes it from the queue.
    BrocastMsg::BrocastMessage message = queue->front();
    if (--queue->front().nTimes <= 0) queue->pop_front();
    if (queue == &m_queues[System]) m_pause = message.nTimeGap;
    return message;
}

}  // namespace game

/*
 * Keeps the open watches in a list, each with a one-shot timer that bears the request's number as
 * its name. An answer, the owner's leaving or the timer ends a watch, and all three go through
 * `remove`, which keeps list and timers in step.
 */
#include "game/models/NetStatusWatchModel.h"

#include <algorithm>

#include "engine/loop/Ticker.h"
#include "game/log/Log.h"
#include "game/notices/Network.h"

namespace game {
namespace {

constexpr int kGameMessageSent = 300, kGameMessageCame = 150;

std::string idsOf(int request, int answer) {
    return "reqid = " + std::to_string(request) + ", resid=" + std::to_string(answer);
}

}  // namespace

template <class Test>
void NetStatusWatchModel::remove(Test test) {
    std::erase_if(watches_, [&](const WatchInfo& watch) {
        if (!test(watch)) return false;
        // Without this the timer would still fire and report a request that has been answered.
        engine::ticker().cancel(this, std::to_string(watch.request));
        return true;
    });
}

void NetStatusWatchModel::AddWatchInfo(int request, int answer, int seconds, const void* owner) {
    // Timers are named by request, so a second watch would share the name of the first.
    if (std::ranges::find(watches_, request, &WatchInfo::request) != watches_.end()) return;
    watches_.push_back({request, answer, owner});
    engine::ticker().once(this, std::to_string(request), float(seconds),
                          [=, this](float) { TimeOut(request); });
    note("NetStatusWatchModel:AddWatchInfo " + idsOf(request, answer));
}

void NetStatusWatchModel::RemoveWatchInfo(const void* owner) {
    remove([owner](const WatchInfo& watch) { return watch.owner == owner; });
}

void NetStatusWatchModel::OnRecvNetCmd(int answer) {
    remove([answer](const WatchInfo& watch) {
        if (watch.answer == answer) note("NetStatusWatchModel:OnRecvNetCmd " + idsOf(watch.request, answer));
        return watch.answer == answer;
    });
    if (answer == kGameMessageCame) engine::notices().post(NOTIFY_INGAME_WEAK_NETWORK_END);
}

void NetStatusWatchModel::TimeOut(int request) {
    note("NetStatusWatchModel:TimeOut cmdid = " + std::to_string(request));
    // Removed before the notice goes out, so an observer may drop its watches or watch the same
    // request again.
    remove([request](const WatchInfo& watch) { return watch.request == request; });
    if (request == kGameMessageSent) engine::notices().post(NOTIFY_INGAME_WEAK_NETWORK_START);
}

}  // namespace game

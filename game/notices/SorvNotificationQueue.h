// Notices that other threads post. Observers hear them on the main thread, in a later frame and in posting order:
//
//     SorvNotificationQueue::postNotification(NOTIFY_PING, 80);
//
// What a notice carries travels as a copy, so it lives as long as anybody needs it.
#pragma once

#include "engine/loop/MainQueue.h"
#include "engine/loop/Notices.h"

namespace game {

struct SorvNotificationQueue {
    static void postNotification(const engine::Notice<>& notice) {
        engine::mainQueue().post([notice] { engine::notices().post(notice); });
    }
    template <class Carried>
    static void postNotification(const engine::Notice<Carried>& notice,
                                 std::type_identity_t<Carried> carried) {
        engine::mainQueue().post(
            [notice, carried = std::move(carried)] { engine::notices().post(notice, carried); });
    }
};

}  // namespace game

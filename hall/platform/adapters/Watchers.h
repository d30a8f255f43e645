// Whoever wants to hear what a device reports. Each is told once, even if it was added twice, and may remove itself or
// others while it is told.
//
// Any thread may call. `remove` waits for a call that is under way on another thread: once it returns, none comes any
// more.
#pragma once

#include <algorithm>
#include <mutex>
#include <vector>

namespace ZKGPlatform {

template <class Watcher>
class Watchers {
public:
    void add(Watcher* watcher) {
        std::lock_guard guard(lock_);
        if (watcher && !knows(watcher)) all_.push_back(watcher);
    }
    void remove(Watcher* watcher) {
        std::lock_guard guard(lock_);
        std::erase(all_, watcher);
    }

    void clear() {
        std::lock_guard guard(lock_);
        all_.clear();
    }

    template <class... Arguments>
    void tell(void (Watcher::*event)(Arguments...), std::type_identity_t<Arguments>... arguments) {
        std::lock_guard guard(lock_);
        for (Watcher* watcher : std::vector(all_))
            if (knows(watcher)) (watcher->*event)(arguments...);
    }

private:
    bool knows(Watcher* watcher) const { return std::ranges::count(all_, watcher) > 0; }

    std::recursive_mutex lock_;
    std::vector<Watcher*> all_;
};

}  // namespace ZKGPlatform

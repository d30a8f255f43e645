// The way from other threads to the main thread.
//
//     mainQueue().post(Weak<Screen>(this), [](Screen& screen) { screen.showResult(); });
//
// What is posted runs in posting order in a later frame, also when the main thread itself posts it. When the
// owner is gone by then, nothing runs.
#pragma once

#include <functional>
#include <mutex>
#include <vector>

#include "engine/base/Ref.h"

namespace engine {

class MainQueue {
public:
    void post(std::function<void()> call);
    template <class T, class Call>
    void post(Weak<T> owner, Call call) {
        post([owner = std::move(owner), call = std::move(call)]() mutable {
            if (T* alive = owner.get()) call(*alive);
        });
    }

    void step();  // the stage calls it once a frame
    void reset();

private:
    std::mutex lock_;
    std::vector<std::function<void()>> posted_;
};

MainQueue& mainQueue();

}  // namespace engine

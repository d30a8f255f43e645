// Calls its observers again and again, or once, with so much time between. Whoever owns it calls `execute`, and all
// calls come from there; the main one belongs to ZKGSystem.
//
//     class Saver : IRunLoopObserver { void OnRunLoop(std::uint32_t, std::uint64_t) override { save(); } };
//     const std::uint32_t id = system->GetMainRunLoop().start(5000, true, &saver);
//     ...
//     system->GetMainRunLoop().stop(id);
#pragma once

#include <cstdint>
#include <map>

namespace ZKGPlatform {

class IRunLoopObserver {
public:
    virtual ~IRunLoopObserver() = default;
    virtual void OnRunLoop(std::uint32_t id,
                           std::uint64_t milliseconds) = 0;  // since the call before, or the start
};

class ZKGRunLoop {
public:
    // An id that no other entry of any loop has; 0 without an observer. An entry may be started and stopped from inside
    // a call, too.
    std::uint32_t start(std::uint64_t milliseconds, bool repeat, IRunLoopObserver* observer);
    std::uint32_t start(IRunLoopObserver* observer) { return start(0, true, observer); }  // at every pass
    void stop(std::uint32_t id) { entries_.erase(id); }

    void execute();  // one pass: calls whose time has come, the oldest entry first

private:
    struct RunLoopInfo {
        std::uint64_t lastTime;
        std::uint64_t interval;
        IRunLoopObserver* observer;
        bool repeat;
    };

    std::map<std::uint32_t, RunLoopInfo> entries_;
};

}  // namespace ZKGPlatform

/*
 * Passes each line to the one sink that is set, or drops it when there is none. Warnings and
 * errors must first get past `Complaints`, which counts by place in the code. One mutex guards
 * sink and counts, but the sink itself runs outside it.
 */
#include "hall/log/Log.h"

#include <memory>
#include <mutex>

#include "base/Single.h"
#include "hall/log/Complaints.h"

namespace hall {
namespace {

struct Log {
    std::mutex mutex;
    std::shared_ptr<const LogSink> sink;
    Complaints complaints;
};

Log& theLog() {
    return base::single<Log>();
}

}  // namespace

void setLogSink(LogSink next) {
    auto shared = next ? std::make_shared<const LogSink>(std::move(next)) : nullptr;
    auto& [mutex, sink, complaints] = theLog();
    std::lock_guard lock(mutex);
    // The old sink leaves in `shared`, which is destroyed after the lock is released.
    sink.swap(shared);
    complaints = {};
}

void log(LogLevel level, std::string_view module, std::string_view text, std::source_location where) {
    auto& [mutex, sink, complaints] = theLog();
    std::shared_ptr<const LogSink> current;
    int unheard = 0;
    {
        std::lock_guard lock(mutex);
        if (!sink) return;
        if (level >= LogLevel::Warning) {
            const auto admitted = complaints.take(where);
            if (!admitted) return;
            unheard = *admitted;
        }
        // The copy keeps the sink alive if another thread replaces it during the call.
        current = sink;
    }
    if (unheard > 0)
        (*current)({level, module, std::to_string(unheard) + " complaints from here went unheard", where});
    (*current)({level, module, text, where});
}

}  // namespace hall

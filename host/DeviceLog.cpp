/*
 * Hands each line to the printer that is set, or else to the platform's log. The printer sits in
 * one shared Log under a lock, and printTo swaps it.
 */
#include "host/DeviceLog.h"

#include <cstdio>
#include <mutex>
#include <string>
#include <utility>

#include "base/Single.h"

#ifdef __ANDROID__
#include <android/log.h>
#endif

namespace host {
namespace {

struct Log {
    std::mutex lock;
    Printer printer;
};

Log& log() {
    return base::single<Log>();
}

void write(Priority priority, std::string_view tag, std::string_view text) {
#ifdef __ANDROID__
    // Android wants closed C strings, which a string_view need not be, hence the copies.
    __android_log_write(static_cast<int>(priority), std::string(tag).c_str(), std::string(text).c_str());
#else
    const char* level = priority == Priority::debug ? "D" : "I";
    std::fprintf(stderr, "%s/%.*s: %.*s\n", level, int(tag.size()), tag.data(), int(text.size()),
                 text.data());
#endif
}

}  // namespace

void print(Priority priority, std::string_view tag, std::string_view text) {
    std::unique_lock guard(log().lock);
    // Copied under the lock and called outside it, so a printer may itself print or call printTo
    // without a deadlock.
    const Printer printer = log().printer;
    guard.unlock();
    printer ? printer(priority, tag, text) : write(priority, tag, text);
}

Printer printTo(Printer printer) {
    std::lock_guard guard(log().lock);
    return std::exchange(log().printer, std::move(printer));
}

}  // namespace host

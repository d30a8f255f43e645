#include "hall/log/Log.h"

#include <memory>
#include <mutex>

namespace hall {
namespace {

std::mutex mutex;
std::shared_ptr<const LogSink> sink;

}  // namespace

void setLogSink(LogSink next) {
    auto shared = next ? std::make_shared<const LogSink>(std::move(next)) : nullptr;
    std::lock_guard lock(mutex);
    sink.swap(shared);
}

void log(LogLevel level, std::string_view module, std::string_view text, std::source_location where) {
    std::shared_ptr<const LogSink> current;
    {
        std::lock_guard lock(mutex);
        current = sink;
    }
    if (current) (*current)({level, module, text, where});
}

}  // namespace hall

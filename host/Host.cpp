#include "host/Host.h"

#include <map>
#include <mutex>

#include "base/Single.h"

namespace host {
namespace {

struct Entry {
    Function function;
    std::optional<std::vector<Value>> early;  // the latest call that found no function
};

struct Seam {
    std::mutex lock;
    std::shared_ptr<Backend> backend;
    std::map<std::string, Entry> entries;
};

Seam& seam() {
    return base::single<Seam>();
}

std::string keyOf(std::string_view owner, std::string_view name) {
    return std::string(owner).append(".").append(name);
}

}  // namespace

std::shared_ptr<Backend> use(std::shared_ptr<Backend> backend) {
    std::lock_guard guard(seam().lock);
    return std::exchange(seam().backend, std::move(backend));
}

std::optional<Value> call(const Method& method, std::span<const Value> arguments) {
    std::unique_lock guard(seam().lock);
    const std::shared_ptr<Backend> backend = seam().backend;
    guard.unlock();
    return backend ? backend->call(method, arguments) : std::nullopt;
}

void onCall(std::string_view owner, std::string_view name, Function function) {
    std::unique_lock guard(seam().lock);
    Entry& entry = seam().entries[keyOf(owner, name)];
    // Nobody waits any more for the answer to an early question; an early report still counts. While it is
    // made up for, newer ones line up behind it, so that the newest has the last word.
    const bool reports = function.signature().ends_with(")V");
    while (reports && entry.early) {
        const std::vector<Value> arguments = *std::exchange(entry.early, std::nullopt);
        guard.unlock();
        function(arguments);
        guard.lock();
    }
    entry = {std::move(function), std::nullopt};
}

std::optional<Value> deliver(std::string_view owner, std::string_view name,
                             std::span<const Value> arguments) {
    std::unique_lock guard(seam().lock);
    Entry& entry = seam().entries[keyOf(owner, name)];
    if (!entry.function) {
        entry.early.emplace(arguments.begin(), arguments.end());
        return std::nullopt;
    }
    const Function function = entry.function;
    guard.unlock();
    return function(arguments);
}

}  // namespace host

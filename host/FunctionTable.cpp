/*
 * Keeps functions in a map under class, name and signature in one text, such as "a/B.f()Z", so
 * overloads live side by side. One lock guards the map.
 */
#include "host/FunctionTable.h"

namespace host {
namespace {

std::string keyOf(const Method& method) {
    return std::string(method.owner).append(".").append(method.name).append(method.signature);
}

}  // namespace

void FunctionTable::add(std::string_view owner, std::string_view name, Function function) {
    std::lock_guard guard(lock_);
    // Built before the move below, which takes the signature along.
    const std::string key = keyOf({owner, name, function.signature()});
    functions_[key] = std::move(function);
}

std::optional<Value> FunctionTable::call(const Method& method, std::span<const Value> arguments) {
    std::unique_lock guard(lock_);
    const auto found = functions_.find(keyOf(method));
    if (found == functions_.end()) return std::nullopt;
    // The copy lets the function run unlocked: it may add to or call this table, even replace
    // itself.
    const Function function = found->second;
    guard.unlock();
    return function(arguments);
}

}  // namespace host

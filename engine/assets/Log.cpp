#include "engine/assets/Log.h"

#include <cstdio>

namespace engine {
namespace {

std::function<void(std::string_view)>& listener() {
    static std::function<void(std::string_view)> hear;
    return hear;
}

}  // namespace

void warn(std::string_view text) {
    if (listener()) return listener()(text);
    std::fprintf(stderr, "engine: %.*s\n", int(text.size()), text.data());
}

void onWarning(std::function<void(std::string_view)> hear) {
    listener() = std::move(hear);
}

}  // namespace engine

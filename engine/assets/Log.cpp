/*
 * Hands a warning to the listener set through onWarning, or prints it to the standard error output
 * when there is none.
 */
#include "engine/assets/Log.h"

#include <cstdio>

namespace engine {
namespace {

using Hear = std::function<void(std::string_view, std::source_location)>;

Hear& listener() {
    static Hear hear;
    return hear;
}

}  // namespace

void warn(std::string_view text, std::source_location where) {
    if (listener()) return listener()(text, where);
    // The length is passed because a string_view needn't end in zero.
    std::fprintf(stderr, "engine: %.*s\n", int(text.size()), text.data());
}

void onWarning(Hear hear) {
    listener() = std::move(hear);
}

}  // namespace engine

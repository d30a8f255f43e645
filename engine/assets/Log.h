// Faults that players never see but makers want to know: a missing picture, a broken file.
#pragma once

#include <functional>
#include <source_location>
#include <string_view>

namespace engine {

void warn(std::string_view text, std::source_location where = std::source_location::current());
// Who hears the warnings; empty: they go to the standard error output.
void onWarning(std::function<void(std::string_view text, std::source_location where)> hear);

}  // namespace engine

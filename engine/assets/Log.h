// Faults that players never see but makers want to know: a missing picture, a broken file.
#pragma once

#include <functional>
#include <string_view>

namespace engine {

void warn(std::string_view text);
// Who hears the warnings; empty: they go to the standard error output.
void onWarning(std::function<void(std::string_view)> hear);

}  // namespace engine

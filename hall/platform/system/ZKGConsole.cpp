#include "hall/platform/system/ZKGConsole.h"

#include <cstdarg>
#include <cstdio>

namespace ZKGPlatform {

void ZKGConsole::Print(const char* format, ...) const {
    if (!adapter_) return;
    char text[4096];
    va_list arguments;
    va_start(arguments, format);
    std::vsnprintf(text, sizeof text, format, arguments);
    va_end(arguments);
    adapter_->Print(text);
}

}  // namespace ZKGPlatform

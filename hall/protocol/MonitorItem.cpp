#include "hall/protocol/MonitorItem.h"

#include <cstdarg>
#include <cstdio>

namespace SorvGame {

void MonitorItem::FormatMessage(const char* format, ...) {
    char text[1024] = {};
    va_list values;
    va_start(values, format);
    std::vsnprintf(text, sizeof text, format, values);
    va_end(values);
    m_strDetail = text;
}

}  // namespace SorvGame

#include "messages/runtime/PdxBufUtil.h"

#include <cstdarg>
#include <cstdio>
#include <cstring>

#include "messages/runtime/PdxError.h"

namespace gemlo_pdx {
namespace {

int append(PdxWriteBuf& out, const char* format, va_list values) {
    int length = std::vsnprintf(reinterpret_cast<char*>(out.data) + out.used, out.room(), format, values);
    if (length < 0 || static_cast<std::size_t>(length) >= out.room()) return PdxError::kNoRoom;
    out.used += static_cast<std::size_t>(length);
    return 0;
}

int indentBy(PdxWriteBuf& out, int indent) {
    for (; indent > 0; --indent) {
        if (out.room() < 4) return PdxError::kNoRoom;
        std::memset(out.data + out.used, ' ', 4);
        out.used += 4;
    }
    return 0;
}

}  // namespace

int PdxWriteBuf::textize(const char* format, ...) {
    va_list values;
    va_start(values, format);
    int result = append(*this, format, values);
    va_end(values);
    return result;
}

int PdxBufUtil::endLine(PdxWriteBuf& out, char separator) {
    if (out.room() < 2) return PdxError::kNoRoom;
    out.data[out.used++] = static_cast<std::uint8_t>(separator);
    out.data[out.used] = 0;
    return 0;
}

int PdxBufUtil::printVariable(PdxWriteBuf& out, int indent, char separator, const char* label,
                              const char* format, ...) {
    if (indentBy(out, indent) || out.textize("%s: ", label)) return PdxError::kNoRoom;
    va_list values;
    va_start(values, format);
    int result = append(out, format, values);
    va_end(values);
    return result ? result : endLine(out, separator);
}

int PdxBufUtil::printVariable(PdxWriteBuf& out, int indent, char separator, const char* label) {
    return indentBy(out, indent) ? PdxError::kNoRoom : out.textize("%s%c", label, separator);
}

int PdxBufUtil::printVariable(PdxWriteBuf& out, int indent, char separator, const char* label,
                              unsigned index) {
    return indentBy(out, indent) ? PdxError::kNoRoom : out.textize("%s[%u]%c", label, index, separator);
}

int PdxBufUtil::printArray(PdxWriteBuf& out, int indent, const char* label, long long count) {
    return indentBy(out, indent) ? PdxError::kNoRoom : out.textize("%s[0 : %lld]:", label, count - 1);
}

}  // namespace gemlo_pdx

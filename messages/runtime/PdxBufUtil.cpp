/*
 * Writes the text form of records into a PdxWriteBuf: indent, label, then value and separator. A
 * step that finds no room returns kNoRoom and its callers here pass that on at once, so the pieces
 * written before it stay in the buffer. The closing NUL isn't counted in used, so the next piece
 * overwrites it.
 */
#include "messages/runtime/PdxBufUtil.h"

#include <cstdarg>
#include <cstdio>
#include <cstring>

#include "messages/runtime/PdxError.h"

namespace gemlo_pdx {
namespace {

int append(PdxWriteBuf& out, const char* format, va_list values) {
    // vsnprintf() returns the length it wanted without the NUL, so a length equal to the room has
    // already been cut. With 5 bytes left, four characters fit and five don't; used then stays as
    // it was.
    int length = std::vsnprintf(reinterpret_cast<char*>(out.data) + out.used, out.room(), format, values);
    if (length < 0 || static_cast<std::size_t>(length) >= out.room()) return PdxError::kNoRoom;
    out.used += static_cast<std::size_t>(length);
    return 0;
}

int indentBy(PdxWriteBuf& out, int indent) {
    return PdxBufUtil::printMultiStr(out, "    ", indent);
}

int endWithValue(PdxWriteBuf& out, char separator, const char* format, va_list values) {
    const int error = append(out, format, values);
    return error ? error : PdxBufUtil::endLine(out, separator);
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
    // One byte is for the separator and one for the NUL behind it.
    if (out.room() < 2) return PdxError::kNoRoom;
    out.data[out.used++] = static_cast<std::uint8_t>(separator);
    out.data[out.used] = 0;
    return 0;
}

int PdxBufUtil::printVariable(PdxWriteBuf& out, int indent, char separator, const char* label, bool isHead) {
    if (int error = indentBy(out, indent)) return error;
    // A head stands on a line of its own; otherwise the line stays open for the value.
    return isHead ? out.textize("%s%c", label, separator) : out.textize("%s: ", label);
}

int PdxBufUtil::printVariable(PdxWriteBuf& out, int indent, char separator, const char* label, unsigned index,
                              bool isHead) {
    if (int error = indentBy(out, indent)) return error;
    return isHead ? out.textize("%s[%u]%c", label, index, separator) : out.textize("%s[%u]: ", label, index);
}

int PdxBufUtil::printVariable(PdxWriteBuf& out, int indent, char separator, const char* label,
                              const char* format, ...) {
    if (int error = printVariable(out, indent, separator, label, false)) return error;
    va_list values;
    va_start(values, format);
    const int result = endWithValue(out, separator, format, values);
    va_end(values);
    return result;
}

int PdxBufUtil::printVariable(PdxWriteBuf& out, int indent, char separator, const char* label, unsigned index,
                              const char* format, ...) {
    if (int error = printVariable(out, indent, separator, label, index, false)) return error;
    va_list values;
    va_start(values, format);
    const int result = endWithValue(out, separator, format, values);
    va_end(values);
    return result;
}

int PdxBufUtil::printArray(PdxWriteBuf& out, int indent, char, const char* label, long long count) {
    if (int error = indentBy(out, indent)) return error;
    // Prints the last index, not the count: 2 gives [0 : 1]. No separator follows, so the values
    // can go on the same line.
    return out.textize("%s[0 : %lld]:", label, count - 1);
}

int PdxBufUtil::printMultiStr(PdxWriteBuf& out, const char* text, int times) {
    if (!text) return PdxError::kNullText;
    const std::size_t length = std::strlen(text);
    // A negative number of times writes nothing, so an indent of -1 is none. No NUL is written
    // here, unlike in append().
    for (; times > 0; --times) {
        if (out.room() < length) return PdxError::kNoRoom;
        std::memcpy(out.data + out.used, text, length);
        out.used += length;
    }
    return 0;
}

std::string PdxBufUtil::dotted(std::uint32_t address) {
    char text[32];
    // A result other than 0 from the conversion gives an empty text.
    return PdxTypeUtil::pdxIp2Str(text, address) ? "" : text;
}

std::string PdxBufUtil::units(const char16_t* text) {
    std::string all;
    // A blank, 0x, four digits and the NUL take exactly 8.
    char unit[8];
    // The closing zero is printed too, so u"A" gives 0x0041 0x0000. The text has to end in a zero,
    // as nothing else stops the loop.
    do {
        std::snprintf(unit, sizeof unit, " 0x%04x", static_cast<unsigned>(*text));
        all += unit;
    } while (*text++);
    return all;
}

}  // namespace gemlo_pdx

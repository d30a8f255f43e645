// The lines of a text dump. Each ends with the separator and a NUL that is not counted, so that the next line
// overwrites it and the text is terminated at any time. All give 0, or -1 when the line does not fit.
#pragma once
#include "messages/runtime/PdxBuffers.h"
#include "messages/runtime/PdxTypeUtil.h"

namespace gemlo_pdx {

// A line "[dwUin]: 10001", and "[dwUin][2]: 10001" for an element of an array.
#define PDX_LINE_OF(name, Value, ...)                                                                \
    static int name(PdxWriteBuf& out, int indent, char separator, const char* label, Value value) {  \
        return printVariable(out, indent, separator, label, __VA_ARGS__);                            \
    }                                                                                                \
    static int name(PdxWriteBuf& out, int indent, char separator, const char* label, unsigned index, \
                    Value value) {                                                                   \
        return printVariable(out, indent, separator, label, index, __VA_ARGS__);                     \
    }

struct PdxBufUtil {
    // "[stHead]", above the lines of a nested record, and "[astItem][0]" above those of an element. What is no
    // head is the beginning of a line: "[dwUin]: ".
    static int printVariable(PdxWriteBuf& out, int indent, char separator, const char* label,
                             bool isHead = true);
    static int printVariable(PdxWriteBuf& out, int indent, char separator, const char* label, unsigned index,
                             bool isHead = true);

    [[gnu::format(printf, 5, 6)]] static int printVariable(PdxWriteBuf& out, int indent, char separator,
                                                           const char* label, const char* format, ...);
    [[gnu::format(printf, 6, 7)]] static int printVariable(PdxWriteBuf& out, int indent, char separator,
                                                           const char* label, unsigned index,
                                                           const char* format, ...);
    PDX_LINE_OF(printString, const char*, "%s", value)
    PDX_LINE_OF(printPdxIP, std::uint32_t, "%s", dotted(value).c_str())
    PDX_LINE_OF(printPdxTime, const PdxTime&, "%02d:%02d:%02d", value.hour, value.minute, value.second)
    PDX_LINE_OF(printPdxDate, const PdxDate&, "%4d-%02d-%02d", value.year, value.month, value.day)
    PDX_LINE_OF(printPdxDateTime, const PdxDateTime&, "%4d-%02d-%02d %02d:%02d:%02d", value.date.year,
                value.date.month, value.date.day, value.time.hour, value.time.minute, value.time.second)
    PDX_LINE_OF(printWString, const char16_t*, "%s", units(value).c_str())  // " 0x4e2d 0x0000"

    // "[szMsg][0 : 1]:"; the caller appends the elements and ends the line.
    static int printArray(PdxWriteBuf& out, int indent, char separator, const char* label, long long count);
    static int endLine(PdxWriteBuf& out, char separator);

    // The text alone, several times. What fitted stays when the next one does not.
    static int printMultiStr(PdxWriteBuf& out, const char* text, int times);

private:
    static std::string dotted(std::uint32_t address);
    static std::string units(const char16_t* text);
};
#undef PDX_LINE_OF

}  // namespace gemlo_pdx

// The lines of a record's text dump. Each ends with the separator and a NUL that is not counted, so that the
// next line overwrites it and the text is terminated at any time. All give 0, or -1 when the line does not
// fit.
#pragma once
#include "messages/runtime/PdxBuffers.h"

namespace gemlo_pdx {

struct PdxBufUtil {
    // "[dwUin]: 10001"
    [[gnu::format(printf, 5, 6)]] static int printVariable(PdxWriteBuf& out, int indent, char separator,
                                                           const char* label, const char* format, ...);
    // "[stHead]", above the lines of a nested record
    static int printVariable(PdxWriteBuf& out, int indent, char separator, const char* label);
    // "[astItem][0]"
    static int printVariable(PdxWriteBuf& out, int indent, char separator, const char* label, unsigned index);
    // "[szMsg][0 : 1]:"; the caller appends the elements and ends the line.
    static int printArray(PdxWriteBuf& out, int indent, const char* label, long long count);
    static int endLine(PdxWriteBuf& out, char separator);
};

}  // namespace gemlo_pdx

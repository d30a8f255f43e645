// The result codes of every record operation: 0 is success, everything else is negative.
#pragma once

namespace gemlo_pdx {

struct PdxError {
    enum ErrorType : int {
        kNone = 0,
        kNoRoom = -1,
        kNoData = -2,
        kStringTooLong = -3,
        kStringTooShort = -4,
        kStringLengthWrong = -5,
        kNegativeCount = -6,
        kCountTooLarge = -7,
        kNullText = -8,
        kInvalidTime = -13,
        kInvalidDate = -14,
        kInvalidDateTime = -15,
        kLocalTimeFailed = -16,
        kNullPointer = -19,
    };

    static const char* getErrorString(int code);
};

}  // namespace gemlo_pdx

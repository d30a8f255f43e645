#include "messages/runtime/PdxError.h"

#include <cstddef>
#include <iterator>

namespace gemlo_pdx {

const char* PdxError::getErrorString(int code) {
    static constexpr const char* kTexts[] = {
        "no error",
        "available free space in buffer is not enough",
        "available data in buffer is not enough",
        "string length surpass defined size",
        "string length smaller than min string length",
        "string sizeinfo inconsistent with real length",
        "reffer value can not be minus",
        "reffer value bigger than count or size",
        "pointer-type argument is NULL",
        "cut-version is smaller than base-version",
        "cut-version not covers entry refered by versionindicator",
        "inet_ntoa failed when parse pdx_ip_t",
        "value variable of pdx_ip_t is invalid",
        "value variable of pdx_time_t is invalid",
        "value variable of pdx_date_t is invalid",
        "value variable of pdx_datetime_t is invalid",
        "function 'localtime' or 'localtime_r' failed",
        "invalid hex-string length, must be an even number",
        "invalid hex-string format, each character must be a hex-digit",
        "NULL pointer as parameter",
        "cutVer from net-msg not in [BASEVERSION, CURRVERSION]",
        "string-formated value underflow or overflow",
        "failed to open file with read-mode",
        "failed to open file with write-mode",
        "failed to read data from file",
        "failed to write data into file",
        "failed to allocate heap memory",
        "failed to parse XML-formated data",
        "XML root-node is NOT what expected",
        "failed to parse integer or float from string",
        "specified macro name has NOT been defined",
        "function has NOT been implemented by derived class",
    };
    if (code > 0) return kTexts[0];
    auto index = -static_cast<long long>(code);
    return index < std::ssize(kTexts) ? kTexts[index] : "unknown error";
}

}  // namespace gemlo_pdx

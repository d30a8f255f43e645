#include "hall/platform/text/Amounts.h"

namespace ZKGPlatform {
namespace {

std::string InUnits(std::int64_t number, std::int64_t unit, std::size_t digits, const char* name) {
    std::string text = std::to_string(number / unit);
    if (number % unit != 0) {
        const std::string rest = std::to_string(number % unit);
        text.append(".").append(digits - rest.size(), '0').append(rest);
    }
    return text + name;
}

}  // namespace

std::string translateNum2Chinese(std::int64_t number) {
    if (number >= 100000000) return InUnits(number, 100000000, 8, "亿");
    if (number >= 10000) return InUnits(number, 10000, 4, "万");
    if (number % 1000 > 0) return std::to_string(number);
    return std::to_string(number / 1000) + "千";
}

std::string timeSecond2Chinese(int seconds) {
    if (seconds >= 86400) return std::to_string(seconds / 86400) + "天";
    if (seconds >= 3600) return std::to_string(seconds / 3600) + "小时";
    if (seconds >= 60) return std::to_string(seconds / 60) + "分钟";
    return std::to_string(seconds % 60) + "秒";
}

}  // namespace ZKGPlatform

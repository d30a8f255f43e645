// Amounts in the units that Chinese readers expect.
#pragma once

#include <cstdint>
#include <string>

namespace ZKGPlatform {

// "1234", "3千" for full thousands, "1.2345万", "1.50000000亿".
std::string translateNum2Chinese(std::int64_t number);

// The largest unit alone: "3天", "2小时", "59分钟", "7秒".
std::string timeSecond2Chinese(int seconds);

}  // namespace ZKGPlatform

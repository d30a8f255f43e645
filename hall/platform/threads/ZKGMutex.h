// The platform layer's lock: whoever holds it may take it again.
#pragma once

#include <mutex>

namespace ZKGPlatform {

using ZKGMutex = std::recursive_mutex;
using ZKGAutoLock = std::unique_lock<ZKGMutex>;

}  // namespace ZKGPlatform

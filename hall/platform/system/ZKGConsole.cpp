#include "hall/platform/system/ZKGConsole.h"

#include "host/DeviceLog.h"

namespace ZKGPlatform {

void ZKGConsole::Print(std::string_view text) {
    host::print(host::Priority::debug, "ZGameLogSDK", text.substr(0, 4095));
}

}  // namespace ZKGPlatform

#include "hall/core/texts/TamboResManager.h"

#include "hall/log/Log.h"
#include "hall/platform/device/SystemAPI.h"

namespace SorvGame {

bool CTamboResManagerImp::Initialize() {
    const std::string file =
        GetSystemFactoryInstance()->GetSystemAPI()->Relative2AbsolutePath("ZelSDKConfig/string.xml");
    texts_.Finalize();
    if (!texts_.Initialize(file)) hall::log(hall::LogLevel::Warning, "HALL", "no hall texts in " + file);
    return true;
}

std::string GetTamboHallStringByFormat(std::uint32_t id,
                                       std::initializer_list<ZKGPlatform::PlaceholderValue> values) {
    auto* module = FindHallModule<CTamboResManagerImp>();
    return module ? module->texts().LoadStringByFormat(id, values) : "";
}

}  // namespace SorvGame

/*
 * Loads the hall's texts from the app's string.xml when the part is built; a failure only leaves a
 * warning in the log.
 */
#include "hall/core/texts/TamboResManager.h"

#include "hall/log/Log.h"
#include "hall/platform/device/SystemAPI.h"

namespace SorvGame {

CTamboResManagerImp::CTamboResManagerImp() {
    const std::string file =
        GetSystemFactoryInstance()->GetSystemAPI()->Relative2AbsolutePath("ZelSDKConfig/string.xml");
    if (!texts_.Initialize(file)) hall::log(hall::LogLevel::Warning, "HALL", "no hall texts in " + file);
}

}  // namespace SorvGame

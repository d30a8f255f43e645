// Where the hall's servers and web services are.
#pragma once

#include <string>

#include "hall/core/modules/Modules.h"

namespace SorvGame {

class IMixDataManager : public ITamboObject {
public:
    static constexpr auto ModuleId = eumMODULEID::MixDataManager;

    // Scheme and host of the web services, without a path, for the account that the hall's login type names.
    virtual std::string GetLoginCGIHost() const = 0;
    virtual std::string GetGameCGIHost() const = 0;
};

}  // namespace SorvGame

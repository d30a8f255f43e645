/*
 * Holds the one ServerSettings that all callers share and may change.
 */
#include "hall/core/servers/ServerSettings.h"

namespace SorvGame {

ServerSettings& GetServerSettings() {
    static ServerSettings settings;
    return settings;
}

}  // namespace SorvGame

/*
 * Builds the one shared settings object on the first call.
 */
#include "hall/web/WebSettings.h"

namespace SorvGame {

WebSettings& GetWebSettings() {
    static WebSettings settings;
    return settings;
}

}  // namespace SorvGame

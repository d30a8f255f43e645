// What is told of the app, its screens and its updates.
#pragma once

#include "game/notices/Notices.h"

namespace game {

NOTICE(NOTIFY_ONCLIENTOFFLINE)  // to the background
NOTICE(NOTIFY_ONCLIENTONLINE)   // and back
NOTICE(NOTIFY_ON_UI_LAYER_SHOW)
NOTICE(NOTIFY_ON_UI_LAYER_HIDE)
NOTICE(NOTIFY_ON_UPDATE_END)  // nothing is left to update, and the player may log in
NOTICE(NOTIFY_ON_QUIT)        // the player ends the app
// He doesn't want the new version that is being loaded.
NOTICE(NOTIFY_CANCELDOWNLOADAPK)
NOTICE(NOTIFY_REQUESTVIPINFO)
// It is known which features are on, from the network or by default.
NOTICE(NOTIFY_ON_HTTP_DOWNLOAD_LOGIN_CGI_SUCCESS)

}  // namespace game

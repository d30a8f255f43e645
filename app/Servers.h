// Other servers than the real ones, as a small file names them. `localserver` writes it for its own:
//
//     {"web": "https://127.0.0.1:43211", "certificates": "localserver.pem",
//      "communityHost": "127.0.0.1", "communityPort": 40001,
//      "roomHost": "127.0.0.1", "roomPort": 40002, "gatewayHost": "gateway.test",
//      "logServerHost": "127.0.0.1", "logServerPort": 40003,           // none: nobody asks for logs
//      "updates": "https://127.0.0.1:43211/updates/list.json"}     // none: there is nothing to update
//
//     if (!app::useServers("servers.json")) ...      // before launch, and after the window has opened
//
// What lies beside the file goes before what is packaged: these servers have a login key and web pages of their own.
#pragma once

#include <filesystem>

namespace app {

bool useServers(const std::filesystem::path& file);  // false when it is missing, or no such file
void useRealServers();                               // back again

}  // namespace app

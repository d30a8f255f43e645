// What the app's Java class MonitorReport does on a phone: it takes the request monitor's records, and sends them to the
// game's makers. Here each goes out at once, to a web address.
#pragma once

#include <string>

namespace app {

void reportRequestsTo(const std::string& address);  // empty: no more, and nothing is measured

}  // namespace app

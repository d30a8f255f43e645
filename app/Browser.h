// Shows a web page in the browser that the player prefers:
//
//     if (!openInBrowser("https://example.org/", [] { ... there is none ... })) ...
//
// Servers name some of these addresses, hence no shell, and nothing but web pages.
#pragma once

#include <functional>
#include <string>

namespace app {

// False: no web page, or nothing that opens one. What is found later is told, on any thread.
bool openInBrowser(const std::string& address, std::function<void()> failed);

}  // namespace app

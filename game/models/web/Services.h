// The game's web services, as config/services.plist lists them.
//
//     download("notice", "10009", this, [this](const std::string& body) { ... });
//
// Only a whole answer arrives; a failure leaves a line in the log.
#pragma once

#include <functional>
#include <string>
#include <string_view>

#include "engine/base/Value.h"
#include "engine/media/Http.h"

namespace game {

engine::Value serviceSetting(std::string_view name);
// Where all of them are instead, scheme and host, for whoever plays without the real ones. Empty: back again.
void useServiceHost(std::string address);

using Body = std::function<void(const std::string& body)>;
void ask(std::string_view service, engine::HttpRequest request, engine::Ref* owner, Body done);

// The same for files that change at any time: no cache between here and there answers in their place.
void download(std::string_view service, std::string tag, engine::Ref* owner, Body done);

}  // namespace game

// Pictures from addresses that others have written. They are kept among the game's own files:
//
//     downloadPicture(activity.pic, "ActExtra2", this, [this](const std::string& path) { show(path); });
//
// The path is empty when none has come. Moving pictures are none, nor is anything above a megabyte: their addresses aren't
// asked again until the next start.
#pragma once

#include <functional>
#include <string>
#include <string_view>

#include "engine/base/Ref.h"

namespace game {

using Picture = std::function<void(const std::string& path)>;
void downloadPicture(const std::string& address, std::string name, engine::Ref* owner, Picture come);

bool isFileName(std::string_view name);  // letters, digits, "-", "_" and dots; it stays in its folder

}  // namespace game

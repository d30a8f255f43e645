// What a scene file or a style says about a node, as texts: engine/ui/Layouts.h lists the names.
#pragma once

#include <map>
#include <string_view>

#include "engine/scene/Node.h"

namespace engine {

using Attributes = std::map<std::string_view, std::string_view>;

// Gives back those that a node of this kind has no use for.
Attributes apply(Node& node, Attributes values);

}  // namespace engine

// The one object of a kind that the whole client shares (base/Single.h).
#pragma once

#include "base/Single.h"

namespace engine {

using base::single;

}  // namespace engine

// The network as the service of ApnService.h knows it. The Java side reports it in a code of its own, on a thread of its
// own; what it has reported counts, and is told, with the next `Process`.
#pragma once

#include "hall/platform/adapters/IAdapterFactory.h"

namespace SorvGame {

std::unique_ptr<ZKGPlatform::IApnAdapter> CreateApnAdapter();

}  // namespace SorvGame

// Base64 with the standard alphabet and "=" padding, without line breaks.
#pragma once

#include <string>
#include <string_view>

#include "hall/platform/crypto/Bytes.h"

std::string base64_encode(SorvGame::BytesView bytes);

// Reads up to the first "=" or foreign character; empty when nothing can be read.
SorvGame::Bytes base64_decode(std::string_view text);

namespace ZKGPlatform {
using ::base64_decode;
using ::base64_encode;
}  // namespace ZKGPlatform

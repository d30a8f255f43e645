#pragma once

#include <cstdint>
#include <string>

// A version text as a number that compares: "1.46.2.0" is 0x012E0002. The first two parts have room up to
// 255, the third up to 65535; a fourth doesn't count.
std::uint32_t versionToUint(const std::string& version);

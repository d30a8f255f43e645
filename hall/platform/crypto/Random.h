// Random bytes that nobody can guess. What must be the same at every run of a test takes a RandomSource.
#pragma once

#include <cstdint>
#include <functional>
#include <span>
#include <string>
#include <string_view>

namespace SorvGame {

using RandomSource = std::function<void(std::span<std::uint8_t>)>;

// Fills the span from the system's secure source; throws when there is none.
void SecureRandom(std::span<std::uint8_t> bytes);

// So many characters of an alphabet, each as likely as the next.
std::string SecureRandomText(std::string_view alphabet, std::size_t length);

}  // namespace SorvGame

// Bytes as this folder's functions take and give them. Texts, vectors, arrays and spans of bytes all pass as
// a BytesView; a literal passes without its closing zero.
#pragma once

#include <concepts>
#include <cstdint>
#include <span>
#include <string_view>
#include <vector>

namespace SorvGame {

using Bytes = std::vector<std::uint8_t>;

class BytesView : public std::span<const std::uint8_t> {
public:
    using span::span;
    BytesView(std::span<const std::uint8_t> bytes) : span(bytes) {}
    template <std::convertible_to<std::string_view> Text>
    BytesView(const Text& text) : BytesView(std::string_view(text)) {}
    BytesView(std::string_view text)
        : span(reinterpret_cast<const std::uint8_t*>(text.data()), text.size()) {}
};

}  // namespace SorvGame

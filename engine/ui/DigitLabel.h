// A number in large letters, such as a price or a countdown. Whatever is no digit is left out.
#pragma once

#include "engine/ui/Text.h"

namespace engine {

class DigitLabel : public Text {
public:
    explicit DigitLabel(std::string_view digits = {}, float fontSize = 28);
    explicit DigitLabel(const DigitLabel&) = default;
    void setText(std::string_view text) override;
    Own<Node> copy() const override { return make<DigitLabel>(*this); }
};

}  // namespace engine

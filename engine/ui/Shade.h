// The dark behind whatever is open: one plain colour, large enough to cover every frame from wherever it stands, unless it
// is given another size.
#pragma once

#include "engine/ui/Widget.h"

namespace engine {

class Shade : public Widget {
public:
    Shade();
    explicit Shade(const Shade&) = default;
    Own<Node> copy() const override { return make<Shade>(*this); }

protected:
    void draw(Canvas& canvas, const Transform& world, Colour colour) override;
};

}  // namespace engine

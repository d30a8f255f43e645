// A bar that shows how much is done.
#pragma once

#include "engine/ui/Skin.h"
#include "engine/ui/Widget.h"

namespace engine {

class LoadingBar : public Widget {
public:
    LoadingBar();
    explicit LoadingBar(const LoadingBar&) = default;

    void load(std::string_view picture);
    void setMargins(float left, float top, float right, float bottom) {
        skin_.setMargins(left, top, right, bottom);  // nine-slice
    }
    float percent() const { return percent_; }
    void setPercent(float percent);  // kept within 0 and 100
    Own<Node> copy() const override { return make<LoadingBar>(*this); }

protected:
    void draw(Canvas& canvas, const Transform& world, Colour colour) override;

private:
    Skin skin_;
    float percent_ = 100;
};

}  // namespace engine

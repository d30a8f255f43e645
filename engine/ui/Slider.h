// A bar with a thumb that the player moves.
//
//     slider->onSlide([this](Slider& slider, bool released) { if (released) seek(slider.percent()); });
#pragma once

#include "engine/ui/Skin.h"
#include "engine/ui/Widget.h"

namespace engine {

class Slider : public Widget {
public:
    // Called when the finger goes down, at each change, and when it lifts.
    using Slide = std::function<void(Slider&, bool released)>;

    Slider();
    explicit Slider(const Slider&) = default;

    void setBar(std::string_view picture);
    void setFilled(std::string_view picture) { filled_.load(picture); }
    void setThumb(std::string_view picture) { thumb_.load(picture); }
    float percent() const { return percent_; }
    void setPercent(float percent);  // kept within 0 and 100; tells nobody
    void onSlide(Slide slide);
    bool hit(Vec2 world) const override;  // the thumb reaches beyond the bar
    Own<Node> copy() const override { return make<Slider>(*this); }

protected:
    void feel(TouchPhase phase) override;
    void draw(Canvas& canvas, const Transform& world, Colour colour) override;

private:
    Skin bar_, filled_, thumb_;
    Handler<Slider&, bool> slide_;
    float percent_ = 0;
    bool sliding_ = false;
};

}  // namespace engine

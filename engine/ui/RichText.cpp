/*
 * Draws its runs side by side, each in the line's style with the run's own size and face put over
 * it. Whenever runs or style change, the widget is fitted to the sum of the widths and the
 * greatest height.
 */
#include "engine/ui/RichText.h"

#include <algorithm>

#include "engine/draw/Canvas.h"

namespace engine {

RichText::RichText(const TextStyle& style) : style_(style) {}

TextStyle RichText::styleOf(const Run& run) const {
    TextStyle style = style_;
    style.area = {};
    if (run.size > 0) style.size = run.size;
    if (!run.face.empty()) style.face = run.face;
    return style;
}

Size RichText::measure() const {
    Size whole;
    for (const Run& run : runs_) {
        const Size letters = measureText(run.text, styleOf(run));
        whole = {whole.width + letters.width, std::max(whole.height, letters.height)};
    }
    return whole;
}

void RichText::addRun(Run run) {
    runs_.push_back(std::move(run));
    fit(measure());
}

void RichText::clear() {
    runs_.clear();
    fit({});
}

void RichText::setStyle(const TextStyle& style) {
    style_ = style;
    fit(measure());
}

void RichText::draw(Canvas& canvas, const Transform& world, Colour colour) {
    // y grows upwards, so spare height is left below the text.
    Vec2 corner{0, size().height - measure().height};
    for (const Run& run : runs_) {
        const TextStyle style = styleOf(run);
        Colour letters = run.colour;
        // The run keeps its own colour and takes over just the widget's alpha: 128 under 128 gives
        // 64.
        letters.a = static_cast<std::uint8_t>(letters.a * colour.a / 255);
        drawText(canvas, run.text, style, world * Transform{1, 0, 0, 1, corner.x, corner.y}, letters);
        corner.x += measureText(run.text, style).width;
    }
}

}  // namespace engine

#include "engine/ui/RichText.h"

#include <algorithm>

#include "engine/draw/Canvas.h"
#include "engine/draw/Text.h"

namespace engine {
namespace {

TextStyle styleOf(const RichText::Run& run) {
    return {.face = run.face, .size = run.size};
}

Size measure(const std::vector<RichText::Run>& runs) {
    Size whole;
    for (const auto& run : runs) {
        const Size letters = measureText(run.text, styleOf(run));
        whole = {whole.width + letters.width, std::max(whole.height, letters.height)};
    }
    return whole;
}

}  // namespace

RichText::RichText() = default;

void RichText::addRun(Run run) {
    runs_.push_back(std::move(run));
    fit(measure(runs_));
}

void RichText::clear() {
    runs_.clear();
    fit({});
}

void RichText::draw(Canvas& canvas, const Transform& world, Colour colour) {
    Vec2 corner{0, size().height - measure(runs_).height};
    for (const Run& run : runs_) {
        const TextStyle style = styleOf(run);
        Colour letters = run.colour;
        letters.a = static_cast<std::uint8_t>(letters.a * colour.a / 255);
        drawText(canvas, run.text, style, world * Transform{1, 0, 0, 1, corner.x, corner.y}, letters);
        corner.x += measureText(run.text, style).width;
    }
}

Own<Node> RichText::copy() const {
    auto twin = make<RichText>();
    copyTo(*twin);
    return twin;
}

void RichText::copyTo(RichText& other) const {
    Widget::copyTo(other);
    other.runs_ = runs_;
}

}  // namespace engine

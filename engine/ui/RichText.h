// One line of text in several colours, faces and sizes.
//
//     auto line = make<RichText>(TextStyle{.size = 28});
//     line->addRun({{255, 80, 60}, "红方"});
//     line->addRun({.text = "获胜", .size = 36});
//
// It is as large as its letters. With a size of its own, the text starts in the upper left corner.
#pragma once

#include <string>
#include <vector>

#include "engine/draw/Text.h"
#include "engine/ui/Widget.h"

namespace engine {

class RichText : public Widget {
public:
    struct Run {
        Colour colour{};
        std::string text{};
        float size = 0;      // 0: the line's
        std::string face{};  // "": the line's
    };

    explicit RichText(const TextStyle& style = {});
    explicit RichText(const RichText&) = default;

    void addRun(Run run);
    void clear();
    const std::vector<Run>& runs() const { return runs_; }
    const TextStyle& style() const { return style_; }
    void setStyle(const TextStyle& style);
    Own<Node> copy() const override { return make<RichText>(*this); }

protected:
    void draw(Canvas& canvas, const Transform& world, Colour colour) override;

private:
    TextStyle styleOf(const Run& run) const;
    Size measure() const;

    std::vector<Run> runs_;
    TextStyle style_;
};

}  // namespace engine

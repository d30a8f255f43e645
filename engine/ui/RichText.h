// One line of text in several colours, faces and sizes.
//
//     line->addRun({.text = "红方", .colour = {255, 80, 60}});
//     line->addRun({.text = "获胜"});
//
// With a size of its own, the text starts in the upper left corner.
#pragma once

#include <string>
#include <vector>

#include "engine/ui/Widget.h"

namespace engine {

class RichText : public Widget {
public:
    struct Run {
        std::string text{};
        Colour colour{};
        float size = 20;
        std::string face{};
    };

    RichText();

    void addRun(Run run);
    void clear();
    const std::vector<Run>& runs() const { return runs_; }
    Own<Node> copy() const override;

protected:
    void draw(Canvas& canvas, const Transform& world, Colour colour) override;
    void copyTo(RichText& other) const;

private:
    std::vector<Run> runs_;
};

}  // namespace engine

// A node that shows a picture.
#pragma once

#include <optional>

#include "engine/draw/Texture.h"
#include "engine/scene/Node.h"

namespace engine {

class Picture : public Node {
public:
    Picture();  // shows nothing yet
    explicit Picture(const Picture&) = default;
    static Own<Picture> create(std::string_view frameOrFile);  // null when there is no such picture
    static Own<Picture> create(std::string_view file, Rect area);

    // Shows another picture and takes its size; children and position stay. Without such a picture nothing
    // changes.
    bool show(std::string_view frameOrFile);
    void show(const Frame& frame);
    const std::optional<Frame>& frame() const { return frame_; }
    void setFlip(bool x, bool y) { flipX_ = x, flipY_ = y; }
    // Nine-slice: the margins keep their size when the node is stretched.
    void setMargins(float left, float top, float right, float bottom);

    Own<Node> copy() const override { return make<Picture>(*this); }

protected:
    void draw(Canvas& canvas, const Transform& world, Colour colour) override;

private:
    struct Margins {
        float left, top, right, bottom;
    };
    std::optional<Frame> frame_;
    std::optional<Margins> margins_;
    bool flipX_ = false, flipY_ = false;
};

}  // namespace engine

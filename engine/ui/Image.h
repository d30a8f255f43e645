// A picture that can be pressed, stretched and replaced.
//
//     image->load("AtlasCommon/coin.png");   // a sheet's frame or a file
#pragma once

#include "engine/ui/Skin.h"
#include "engine/ui/Widget.h"

namespace engine {

class Image : public Widget {
public:
    explicit Image(std::string_view picture = {});
    explicit Image(const Image&) = default;

    void load(std::string_view picture);
    void fitPicture();  // as large as the picture again
    void setMargins(float left, float top, float right, float bottom) {
        skin_.setMargins(left, top, right, bottom);  // nine-slice
    }
    void setFlip(bool x, bool y) { skin_.setFlip(x, y); }
    Own<Node> copy() const override { return make<Image>(*this); }

protected:
    void draw(Canvas& canvas, const Transform& world, Colour colour) override;

private:
    Skin skin_;
};

}  // namespace engine

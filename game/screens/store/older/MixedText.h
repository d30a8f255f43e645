// A text with values and pictures in it, on as many lines as it takes:
//
//     auto text = engine::make<MixedText>(440.f);                      // so wide
//     text->addText("花费", kBrown);
//     text->addPicture("AtlasCommon/diamond.png");
//     text->addText("60兑换金币吗？", kBrown);
//
// Its size is that of what it says.
#pragma once

#include <string_view>

#include "engine/scene/Node.h"

namespace game {

class MixedText : public engine::Node {
public:
    explicit MixedText(float width);
    void addText(std::string_view text, engine::Colour colour);
    void addPicture(std::string_view picture);
    void breakLine();

private:
    void place(engine::Own<engine::Node> piece);

    const float width_;
    float next_ = 0;  // where the line goes on
};

}  // namespace game

// A box that each click selects or unselects.
//
//     box->setBox("AtlasCommon/box.png");
//     box->setTick("AtlasCommon/tick.png");
//     box->onChange([this](CheckBox&, bool selected) { agree(selected); });   // the player did it
//     box->setSelected(true);                                                // tells nobody
#pragma once

#include "engine/ui/Skin.h"
#include "engine/ui/Widget.h"

namespace engine {

class CheckBox : public Widget {
public:
    using Change = std::function<void(CheckBox&, bool selected)>;

    CheckBox();

    void setBox(std::string_view picture);
    void setTick(std::string_view picture) { tick_.load(picture); }
    // Tabs hide the box while they are selected; the tick and the children stay.
    void showBox(bool on) { showsBox_ = on; }
    bool selected() const { return selected_; }
    void setSelected(bool selected) { selected_ = selected; }
    void onChange(Change change);
    Own<Node> copy() const override;

protected:
    void clicked() override;
    void draw(Canvas& canvas, const Transform& world, Colour colour) override;
    void copyTo(CheckBox& other) const;

private:
    Skin box_, tick_;
    Change change_;
    bool selected_ = false, showsBox_ = true;
};

}  // namespace engine

// A box that each click selects or unselects. As a tab it shows another picture while it is selected: its tick takes the
// place of the box, or, without one, the first sprite or image that lies in it.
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
    explicit CheckBox(const CheckBox&) = default;

    void setBox(std::string_view picture);
    void setTick(std::string_view picture) { tick_.load(picture); }
    void setMargins(float left, float top, float right, float bottom);  // nine-slice
    void setTab(bool on);
    bool selected() const { return selected_; }
    void setSelected(bool selected);
    void onChange(Change change);
    void onChildrenChanged() override { showTab(); }
    Own<Node> copy() const override { return make<CheckBox>(*this); }

protected:
    void clicked() override;
    void draw(Canvas& canvas, const Transform& world, Colour colour) override;

private:
    void showTab();

    Skin box_, tick_;
    Handler<CheckBox&, bool> change_;
    bool selected_ = false, isTab_ = false;
};

}  // namespace engine

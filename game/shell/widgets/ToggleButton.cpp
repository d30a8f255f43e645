/*
 * Keeps a check box and the button sliding on it in step. The box alone holds the state; a tap on
 * either ends in changed(), which moves the button first and then tells the callback. Setting the
 * state from code moves the button only.
 */
#include "game/shell/widgets/ToggleButton.h"

#include "engine/ui/Ui.h"

namespace km {

void ToggleButton::setContent(engine::Node* place) {
    auto* box = engine::find<engine::CheckBox>(place, "Toggle");
    // The button is looked for below the box, and may be absent.
    setContent(box, engine::cast<engine::Button>(engine::findIfAny(box, "Button")));
}

void ToggleButton::setContent(engine::CheckBox* box, engine::Button* button) {
    box_ = box;
    button_ = button;
    if (box_) box_->onChange([this](engine::CheckBox&, bool) { changed(); });
    engine::onClick(button_, [this](engine::Widget&) {
        // A tap on the button doesn't flip the box by itself, so that is done here.
        engine::setSelected(box_, !isChecked());
        changed();
    });
    updateButtonState();
}

void ToggleButton::changed() {
    updateButtonState();
    notifyEventCallback();
}

void ToggleButton::notifyEventCallback() {
    if (callback_) callback_(isChecked());
}

void ToggleButton::setChecked(bool checked) {
    engine::setSelected(box_, checked);
    updateButtonState();
}

void ToggleButton::setEnable(bool enabled) {
    engine::setEnabled(box_, enabled);
    engine::setEnabled(button_, enabled);
}

void ToggleButton::updateButtonState() {
    slideTo(isChecked());
}

void ToggleButton::slideTo(bool right) {
    if (!box_ || !button_) return;
    const float half = button_->size().width / 2;
    // The position is taken as the button's middle: on a box 100 wide, a button 40 wide goes to 20
    // or 80.
    button_->setPosition({right ? box_->size().width - half : half, button_->position().y});
}

void ClockWiseButton::updateButtonState() {
    if (!button()) return;
    const std::string name = isChecked() ? "MainUI/Setting/btn_sshizen" : "MainUI/Setting/btn_shizen";
    button()->setPictures(name + ".png", name + "_02.png", name + "_02.png");
    // Checked is on the left here, the reverse of the plain switch.
    slideTo(!isChecked());
}

}  // namespace km

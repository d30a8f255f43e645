// A switch: a check box that holds the state, and a button on it that slides from side to side.
//
//     km::ToggleButton m_music;                                   // a member of the screen
//     .widgets = {{"Music", &m_music}}                            // holds "Toggle", and that "Button" if it slides
//     m_music.setChecked(options.getBgmusicEnable());             // tells nobody
//     m_music.setCheckBoxCallback([](bool on) { options.setBgmusicEnable(on); });
//
// It lives as long as the screen whose widgets it moves. Widgets that are missing do no harm.
#pragma once

#include <functional>

#include "engine/ui/Button.h"
#include "engine/ui/CheckBox.h"

namespace km {

class ToggleButton {
public:
    using Callback = std::function<void(bool checked)>;  // the player did it

    ToggleButton() = default;
    ToggleButton(engine::CheckBox* box, engine::Button* button) { setContent(box, button); }
    ToggleButton(const ToggleButton&) = delete;
    ToggleButton& operator=(const ToggleButton&) = delete;
    virtual ~ToggleButton() = default;

    void setContent(engine::Node* place);
    void setContent(engine::CheckBox* box, engine::Button* button);
    void setCheckBoxCallback(Callback callback) { callback_ = std::move(callback); }
    bool isChecked() const { return box_ && box_->selected(); }
    void setChecked(bool checked);
    void setEnable(bool enabled);
    bool isTriggerTarget(const engine::Node* node) const { return box_ && box_ == node; }
    void notifyEventCallback();  // as if the player had done it

protected:
    virtual void updateButtonState();
    void slideTo(bool right);
    engine::Button* button() const { return button_; }

private:
    void changed();

    engine::CheckBox* box_ = nullptr;
    engine::Button* button_ = nullptr;
    Callback callback_;
};

// The switch between clockwise (checked, on the left) and anticlockwise turns; the button shows which.
class ClockWiseButton : public ToggleButton {
protected:
    void updateButtonState() override;
};

}  // namespace km

// The device as SDL reaches it. What a phone can do only through its app, the program adds in a class derived
// from this one, and puts that in place after the window has opened.
#pragma once

#include "engine/media/Device.h"

namespace engine {

class SystemDevice : public Device {
public:
    void vibrate(float) override {}
    void showKeyboard(const Rect& field) override;
    void hideKeyboard() override;
    void openAddress(std::string_view address) override;
    void showPage(std::string_view address, const Rect&) override { openAddress(address); }
    void hidePage() override {}
    void watchTilt(bool on) override;

private:
    std::shared_ptr<void> tilt_;  // the sensor, while it is watched
};

}  // namespace engine

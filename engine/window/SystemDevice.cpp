#include "engine/window/SystemDevice.h"

#include <SDL.h>

#include "engine/assets/Log.h"
#include "engine/media/Http.h"

namespace engine {

void SystemDevice::showKeyboard(const Rect& field) {
    // Where the keyboard is on the screen, the system would move the picture for it, as the stage does already.
    if (!SDL_HasScreenKeyboardSupport()) {
        const SDL_Rect place{int(field.x), int(field.y), int(field.width), int(field.height)};
        SDL_SetTextInputRect(&place);
    }
    SDL_StartTextInput();
}

void SystemDevice::hideKeyboard() {
    SDL_StopTextInput();
}

void SystemDevice::openAddress(std::string_view address) {
    if (!isWebAddress(address)) return warn("not a web address: " + std::string(address));
    SDL_OpenURL(std::string(address).c_str());
}

// The window hears what it measures. What has no such sensor is a desktop, where the window turns by itself.
void SystemDevice::watchTilt(bool on) {
    tilt_.reset();
    if (!on) return;
    if (SDL_InitSubSystem(SDL_INIT_SENSOR) == 0)
        for (int i = 0; i < SDL_NumSensors() && !tilt_; ++i)
            if (SDL_SensorGetDeviceType(i) == SDL_SENSOR_ACCEL)
                tilt_ = {SDL_SensorOpen(i), [](SDL_Sensor* sensor) { SDL_SensorClose(sensor); }};
    if (!tilt_) notices().post(kTilted, {1, 0});
}

}  // namespace engine

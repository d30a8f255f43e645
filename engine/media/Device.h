// What the device itself can do. Until the program brings the real one it only keeps a record:
//
//     RecordedDevice& phone = recordDevice();
//     ...
//     EXPECT_EQ(phone.vibrations, ...);
#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Geometry.h"
#include "engine/loop/Notices.h"

namespace engine {

// How the phone is held, as long as somebody watches: {1, 0} upright, {0, -1} lying on its long side. What nobody holds
// says at once that it stands upright.
inline constexpr Notice<Vec2> kTilted{"tilted"};

class Device {
public:
    virtual ~Device() = default;
    virtual void vibrate(float seconds) = 0;
    // For a field at this place in the frame, in pixels. Text fields go through `keyboard()`.
    virtual void showKeyboard(const Rect& field) = 0;
    virtual void hideKeyboard() = 0;
    virtual void openAddress(std::string_view address) = 0;
    // A web page over a rectangle of the world, one at a time. A device that cannot do that opens it outside.
    virtual void showPage(std::string_view address, const Rect& world) = 0;
    virtual void hidePage() = 0;
    virtual void watchTilt(bool on) = 0;
};

Device& device();
void useDevice(std::unique_ptr<Device> device);  // null: only a record

struct RecordedDevice : Device {
    std::vector<float> vibrations;
    std::vector<std::string> addresses;
    bool keyboard = false;
    std::string page;  // shown now
    bool tiltWatched = false;

    void vibrate(float seconds) override { vibrations.push_back(seconds); }
    void showKeyboard(const Rect&) override { keyboard = true; }
    void hideKeyboard() override { keyboard = false; }
    void openAddress(std::string_view address) override { addresses.emplace_back(address); }
    void showPage(std::string_view address, const Rect&) override { page = address; }
    void hidePage() override { page.clear(); }
    void watchTilt(bool on) override { tiltWatched = on; }
};
RecordedDevice& recordDevice();  // a new one, in place

}  // namespace engine

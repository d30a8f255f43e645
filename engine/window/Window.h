// The window that the stage plays in, with the mouse as first finger and Escape as the phone's back key.
//
//     auto window = Window::open("Title", {1136, 640});   // null without a display
//     while (window && window->frame()) {
//     }
//
// While a window is open, sound, web requests and addresses are real. `savePicture` shows what a window would
// show, and needs no display.
#pragma once

#include <functional>
#include <memory>
#include <string>

#include "engine/base/Geometry.h"

namespace engine {

class Window {
public:
    // `WholeScreen`: on a phone, where nobody can make it larger or smaller. The picture stays lying when the phone is
    // turned.
    enum Extent { Free, WholeScreen };
    static std::unique_ptr<Window> open(const std::string& title, Size pixels, Extent extent = Free);
    ~Window();

    // Sleeps until the next frame is due, and hears what the player has done meanwhile; then moves the stage on and draws
    // it. False when the program shall end.
    bool frame();

    // For a desktop, which nobody can turn: the window does it, as a player turns his phone for what he holds upright.
    // One that is maximised stays as it is, and what is upright stands in its middle; a phone's screen is turned by hand.
    void turn(bool upright);

    // Called when the player leaves the program for others, and when he comes back: on a phone the app goes to the
    // background, on a desktop the window is minimised or hidden.
    void whenAway(std::function<void(bool away)> call);
    // For an app that tells it by a way of its own; from any thread.
    static void tellAway(bool away);

private:
    struct State;
    explicit Window(std::unique_ptr<State> state);
    std::unique_ptr<State> state_;
};

// Plays some seconds of the stage, frame by frame and as fast as it goes, then saves its picture.
bool savePicture(const std::string& path, float afterSeconds);

}  // namespace engine

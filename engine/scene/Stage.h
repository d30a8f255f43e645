// The stage: one scene at a time, the frame loop, and what the window and the fingers mean to it.
//
//     stage().setFrame({1920, 1080});                  // pixels, whatever the window has
//     stage().setDesign({1136, 640}, Fit::Exact);      // the units that scenes are drawn in
//     stage().run(make<MenuScene>());
//     stage().step(1 / 30.f);                          // a window does this, or a test
//
// One frame is: the other threads' posts, the nodes' actions and then their timelines, timers, the scene change that was
// asked for, and last the release of what nobody holds any more. Drawing is apart: a test draws only when it wants the
// picture.
#pragma once

#include <functional>
#include <memory>
#include <string>

#include "engine/base/Geometry.h"
#include "engine/base/Ref.h"
#include "engine/loop/Notices.h"
#include "engine/scene/Scene.h"
#include "engine/scene/Touch.h"

namespace engine {

class Canvas;

// The window has another size: whoever has fitted something to it does so again. Layers already have the new one.
inline constexpr Notice<> kFrameChanged{"frame changed"};
// A finger anywhere on the stage, told after whoever it was meant for has heard it: where it went down (world units),
// and that it is up again.
inline constexpr Notice<Vec2> kFingerDown{"finger down"};
inline constexpr Notice<> kFingerUp{"finger up"};

enum class Fit {
    Exact,       // both sides are stretched to the design size
    FixedWidth,  // the design's width; the height follows the frame's shape
};

class Stage {
public:
    Stage();
    ~Stage();

    void setFrame(Size pixels);
    Size frame() const;
    void setDesign(Size units, Fit fit);
    Size size() const;  // of the window, in design units
    // Raises the picture by so many units, so that the phone's keyboard finds room below. It glides there.
    void raise(float units);
    void setInterval(float seconds);
    float interval() const;

    // The scene changes between two frames: the old one, which may be running a handler at this moment, lives
    // on until then, and the new one may be filled before it is on stage.
    void run(Own<Scene> scene);
    Scene* scene() const;  // on stage now

    void step(float seconds);  // a long gap (a blocked frame) counts as a few frames
    void draw(Canvas& canvas);
    // While paused, nothing is drawn and all timers, actions and timelines stand still.
    void pause();
    void resume();
    bool paused() const;
    double time() const;  // seconds of all its steps

    // A finger, in pixels of the frame from its top-left corner, as windows tell it.
    void touch(TouchPhase phase, Vec2 pixel, int id = 0);
    // For who touches by program without letting time pass: the finger has rested, and the player has read what is there.
    void restFinger();
    void releaseKey(int code);
    Vec2 worldFrom(Vec2 pixel) const;
    Transform toFrame() const;  // from the world to pixels, which count from the top left

    // Saves the next drawn frame (PNG or JPEG, by the ending), then tells the owner on the main thread.
    // Without a window the stage draws that frame for the purpose.
    void capture(std::string path, Ref* owner, std::function<void(bool done, const std::string& path)> then);

    // Draws a tree that need not be on stage into a file of its own, a pixel a unit.
    bool save(Node& tree, Size size, const std::string& path);

    void end();  // asks the program to end
    bool ended() const;
    // An empty stage, as at the start: no scene, no timers, posts, or observers.
    void reset();

private:
    void fitLayers();
    void stepNodes(float seconds);
    void changeScene();
    void leaveScene();
    void drawOverdue();

    struct State;
    std::unique_ptr<State> state_;
};

Stage& stage();

}  // namespace engine
